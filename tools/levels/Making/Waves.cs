namespace LevelMaker;

/// <summary>
/// Orders a chapter so that it grows harder in waves: after the hardest level of a mission comes a breather.
/// </summary>
static class Waves
{
    private const int Breather = 4;

    /// <summary>A line a mission: 0 to 3 are its levels from easy to hard.</summary>
    private static readonly int[][] missions =
    [
        [0, 1, 2, 3, Breather],
        [0, 1, 3, Breather, 2],
        [1, 0, 2, 3, Breather],
        [0, 2, 3, Breather, 1],
        [1, 0, Breather, 2, 3],
    ];

    /// <summary>
    /// Splits 25 levels into five missions. Each level comes with its step, from 0 (breather) to 4 (hardest).
    /// </summary>
    public static IEnumerable<(T Level, int Step)[]> Order<T>(IEnumerable<T> levels, Func<T, int> rating)
    {
        T[] sorted = [.. levels.OrderBy(rating)];
        if (sorted.Length != 25) throw new InvalidDataException($"A chapter has 25 levels, not {sorted.Length}");
        return missions.Select((order, mission) =>
            order.Select(i => i == Breather ? (sorted[mission], 0) : (sorted[5 + mission * 4 + i], i + 1)).ToArray());
    }
}
