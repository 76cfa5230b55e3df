namespace Zimoweave;

/// <summary>Rates how hard a level is, including everything on its board.</summary>
public static class LevelRating
{
    /// <summary>The difficulty names of levels, each with the highest rating that it covers.</summary>
    public static readonly IReadOnlyList<(string Name, int MaxRating)> DifficultyNames =
    [
        ("very easy", 200), ("easy", 470), ("fun", 780), ("challenging", 1000),
        ("hard", 1220), ("very hard", 1450), ("super hard", int.MaxValue),
    ];

    /// <summary>
    /// Boards of at most 25 cells are never rated above 470, because nobody gets stuck on them for long.
    /// </summary>
    private const int SmallBoardCells = 25, MaxSmallBoardRating = 470;

    public static string GetDifficultyName(int rating) =>
        DifficultyNames.First(difficulty => rating <= difficulty.MaxRating).Name;

    public static int Rate(LevelModel level) => Rate(level, Solve(level));

    public static int Rate(LevelModel level, HumanLikeSolver.Result result)
    {
        var hedgeBoss = level.bosses?.Find(boss => boss.bossType == BossType.HedgeBoss);
        var iceBoss = level.bosses?.Find(boss => boss.bossType == BossType.IceBoss);
        int rating = HumanLikeSolver.Elo(result, level.levelPattern.GetLength(1), level.levelPattern.GetLength(0),
            level.randomBubbles, level.GetSlimesCount(), hedgeBoss?.lives ?? 0, AttackMoves(hedgeBoss, result),
            iceBoss?.lives ?? 0, AttackMoves(iceBoss, result));
        return level.levelPattern.Length <= SmallBoardCells ? Math.Min(rating, MaxSmallBoardRating) : rating;
    }

    /// <summary>
    /// Returns the least and most moves between two attacks of a boss. If the boss counts solved cells, they are
    /// converted to moves.
    /// </summary>
    public static int[]? AttackMoves(BossModel? boss, HumanLikeSolver.Result result)
    {
        if (boss?.castAbilityOnTileSolved is not [> 0, ..] cells) return boss?.castAbilityOnMove;
        return [.. cells.Select(count => (int)Math.Ceiling((double)count * result.Gestures / result.CellsWritten))];
    }

    /// <summary>
    /// Solves the level with the solver. The picture makes the random seed, so the result is always the same. The
    /// level doesn't count as solved if its obstacles have a fault.
    /// </summary>
    public static HumanLikeSolver.Result Solve(LevelModel level)
    {
        var pattern = level.levelPattern;
        int rows = pattern.GetLength(0), columns = pattern.GetLength(1);
        var spider = level.bosses?.Find(boss => boss.bossType == BossType.SpiderBoss);
        int beeRow = -1, beeColumn = -1;
        if (level.bees is [[var rowFromBottom, var column], ..])
        {
            beeRow = rows - 1 - rowFromBottom;
            beeColumn = column;
        }
        int seed = 17;
        foreach (int value in pattern) seed = unchecked(seed * 31 + value);
        var result = HumanLikeSolver.Solve(
            Grid((r, c) => Math.Max(0, pattern[r, c])),
            cover: Grid((r, c) => (level.hedgePattern?[r, c] == 1 ? 1 : 0) + (level.frostPattern?[r, c] ?? 0)),
            presolved: Grid((r, c) => pattern[r, c] < 0 ? 1 : 0),
            soap: Grid((r, c) => level.soapPattern?[r, c] ?? 0),
            bubbles: level.randomBubbles,
            seed: seed,
            shells: Grid(GetShellNumber),
            wormLevel: level.levelType == LevelType.Worm,
            slime: Grid((r, c) => level.slimePattern?[r, c] ?? 0),
            beeRow: beeRow, beeColumn: beeColumn,
            autoFill: true,
            spiderLives: spider?.lives ?? 0, spiderCastMoves: spider?.castAbilityOnMove);
        result.Problems.AddRange(FindFaults(level));
        result.Solved &= result.Problems.Count == 0;
        return result;

        // Returns 0 for a cell without a shell. Shells count their rows from the bottom.
        int GetShellNumber(int row, int column)
        {
            int index = Array.FindIndex(level.shells ?? [], shell =>
                shell.Any(cell => cell[0] == rows - 1 - row && cell[1] == column));
            return index + 1;
        }

        int[][] Grid(Func<int, int, int> getValue)
        {
            var grid = new int[rows][];
            for (int row = 0; row < rows; row++)
            {
                grid[row] = new int[columns];
                for (int column = 0; column < columns; column++) grid[row][column] = getValue(row, column);
            }
            return grid;
        }
    }

    /// <summary>
    /// Returns what keeps players from finishing the level, or the game from drawing it, and what the solver doesn't
    /// notice: it takes shells for open, and doesn't know worms.
    /// </summary>
    private static IEnumerable<string> FindFaults(LevelModel level)
    {
        int wormCells = level.wormsPattern?.Cast<int>().Count(number => number > 0) ?? 0;
        int wormLength = level.worms?.Sum() ?? 0;
        if (wormLength != wormCells) yield return $"worms: {wormLength} cells long, but wormsPattern has {wormCells}";
        if (level.worms?.Any(length => length < 1) == true) yield return "worms: one has no length";
        if (level.shells?.Any(shell => shell.Length == 0) == true) yield return "shells: one is empty";
        if (level.bosses?.Exists(boss => boss.bossType == BossType.None) == true)
            yield return "bosses: one has no type";

        var slime = (level.slimePattern?.Cast<int>() ?? []).Where(number => number != 0).Order().ToArray();
        if (!slime.SequenceEqual(Enumerable.Range(1, slime.Length)))
            yield return "slimePattern: its parts must be numbered from 1, each once";
        var shellCells = (level.shells ?? []).SelectMany(shell => shell).Select(cell => (cell[0], cell[1]));
        if (slime.Length + shellCells.Distinct().Count() >= level.levelPattern.Length)
            yield return "slime and shells leave no free cell";
    }
}
