namespace LevelMaker;

/// <summary>
/// Orders a chapter so that it goes in waves: an easier level stands between two hard ones, and a breather after the
/// hardest.
/// </summary>
static class Waves
{
    /// <summary>A chapter has so many.</summary>
    public const int Levels = 25;
    private const int Breather = 4;
    /// <summary>The step of a mission's hardest level.</summary>
    public const int Hardest = 4;

    /// <summary>A line a mission: 0 to 3 are its levels from easy to hard.</summary>
    private static readonly int[][] missions =
    [
        [0, 2, 1, 3, Breather],
        [0, 2, 1, 3, Breather],
        [1, 2, 0, 3, Breather],
        [0, 3, Breather, 2, 1],
        [0, 2, 1, Breather, 3],         // the hardest of all ends the chapter
    ];

    /// <summary>
    /// Splits 25 levels into five missions. Each level comes with its step, from 0 (breather) to 4 (hardest).
    /// </summary>
    /// <param name="isLearning">The missions themselves grow harder; later each has something of everything.</param>
    public static IEnumerable<(T Level, int Step)[]> Order<T>(IEnumerable<T> levels, Func<T, int> rating,
        bool isLearning)
    {
        T[] sorted = [.. levels.OrderBy(rating)];
        if (sorted.Length != Levels)
            throw new InvalidDataException($"A chapter has {Levels} levels, not {sorted.Length}");
        T Level(int mission, int i) => sorted[5 + (isLearning ? mission * 4 + i : i * 5 + mission)];
        // The further the way, the lighter the rest.
        return missions.Select((order, mission) =>
            order.Select(i => i == Breather ? (sorted[4 - mission], 0) : (Level(mission, i), i + 1)).ToArray());
    }
}
