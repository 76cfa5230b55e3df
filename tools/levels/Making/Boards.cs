namespace LevelMaker;

/// <summary>Helpers for all boards, and boards without a picture.</summary>
static class Boards
{
    public static T[,] MakeGrid<T>(int size, Func<int, T> value)
    {
        var grid = new T[size, size];
        for (int cell = 0; cell < size * size; cell++) grid[cell / size, cell % size] = value(cell);
        return grid;
    }

    public static uint[] ToRows(int[,] pattern) =>
        [.. Enumerable.Range(0, pattern.GetLength(0)).Select(row => (uint)Enumerable.Range(0, pattern.GetLength(1))
            .Sum(column => pattern[row, column] > 0 ? 1L << column : 0))];

    /// <summary>True if a careful player can finish the level without guessing, with all its obstacles.</summary>
    public static bool IsFair(LevelModel level)
    {
        if (LevelFile.FindError(level) != null || HasCrowdedCell(level)) return false;
        // Probes are cells that the solver had to try out. To most players that is guessing, so such levels are
        // refused.
        if (LevelRating.Solve(level) is not { Solved: true, Probes: 0 }) return false;
        if (level.shells == null) return true;
        // A shell opens when the cells around it are solved, so these must be solvable without the cells under the
        // shell.
        int size = level.levelPattern.GetLength(0);
        var hidden = new uint[size];
        foreach (var cell in level.shells.SelectMany(shell => shell)) hidden[size - 1 - cell[0]] |= 1u << cell[1];
        return LineLogic.CountRounds(ToRows(level.levelPattern), out _, hidden) > 0;
    }

    /// <summary>True if a cell has two obstacles. If one of them crawled away, the other would stay behind.</summary>
    private static bool HasCrowdedCell(LevelModel level)
    {
        int size = level.levelPattern.GetLength(0);
        return Enumerable.Range(0, size * size).Any(cell => level.GetObstacles(cell / size, cell % size).Count() > 1);
    }

    /// <summary>Makes a random board without a picture, for modes in which the cells themselves are the game.</summary>
    public static LevelModel MakeScattered(string name, int size, int seed)
    {
        var random = new Random(seed);
        while (true)
        {
            double full = 0.52 + random.NextDouble() * 0.1;
            var pattern = MakeGrid(size, _ => random.NextDouble() < full ? 1 : 0);
            var level = new LevelModel { levelName = name, levelPattern = pattern };
            var rows = ToRows(level.levelPattern);
            if (Puzzle.HasFairLines(rows) && LineLogic.CountRounds(rows, out _) > 0 && IsFair(level)) return level;
        }
    }
}
