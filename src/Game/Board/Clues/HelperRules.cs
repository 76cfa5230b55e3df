namespace Zimoweave;

/// <summary>
/// Decides when hints begin and how many there are, by the size of the board and the difficulty of the level.
/// </summary>
public static class HelperRules
{
    public const int HardLevelDailyAmount = 3, OtherLevelsDailyAmount = 5;
    public const float MostlySolvedPercent = 70;
    private const int Unlimited = -1, TriesForUnknownDifficulty = 10;

    private static readonly string[] difficulties =
        ["very easy", "easy", "fun", "challenging", "hard", "very hard", "super hard"];

    /// <summary>
    /// For each board size: its rows, the hints in a level, and the number of tries after which they begin, from the
    /// easiest difficulty to the hardest.
    /// </summary>
    private static readonly (int Rows, int Hints, int[] Tries)[] rulesBySize =
    [
        (5, 1, [2, 2, 2, 3, 3, 3, 3]),
        (10, 2, [2, 2, 3, 3, 4, 4, 4]),
        (15, 3, [3, 3, 3, 4, 4, 4, 5]),
    ];

    /// <summary>
    /// Returns the number of tries after which hints begin, and the number of hints (-1: unlimited, 0: none on boards
    /// of this size).
    /// </summary>
    public static (int Tries, int Hints) For(LevelModel level)
    {
        int rows = level.levelPattern.GetLength(0);
        foreach (var rule in rulesBySize)
        {
            if (rule.Rows != rows) continue;
            int difficulty = Array.IndexOf(difficulties, level.difficulty?.ToLowerInvariant());
            int tries = difficulty < 0 ? TriesForUnknownDifficulty : rule.Tries[difficulty];
            bool isUnlimited = rows == 15 && level.IsHardLevel;
            return (tries, isUnlimited ? Unlimited : rule.Hints);
        }
        return (0, 0);
    }
}
