/// <summary>Plays a board as a player would, finger down to finger up, without a screen.</summary>
public sealed class RobotHand(HeadlessHost host)
{
    public TileManager Board { get; init; } = null!;

    /// <summary>Starts a level of the campaign and waits until it can be played.</summary>
    public static RobotHand StartLevel(HeadlessHost host, int level = 1, LevelModel? model = null)
    {
        Player.Levels.currentLevel = level - 1;
        return Begin(host, level, model);
    }

    /// <summary>Continues the level that was left.</summary>
    public static RobotHand ContinueLevel(HeadlessHost host, LevelModel? model = null)
    {
        var snapshot = SaveSystem.GetData<SnapshotSave>().RegularSnapshot!;
        Assert.True(snapshot.canBeShown);
        snapshot.snapshotUsed = true;
        return Begin(host, snapshot.currentSnapshotLevel + 1, model);
    }

    private static RobotHand Begin(HeadlessHost host, int level, LevelModel? model)
    {
        Game.StartLevel(level - 1);
        if (model != null)
        {
            Game.LevelModel = model;
            Game.livesCount = model.lives;
        }
        var hand = new RobotHand(host) { Board = new TileManager() };
        hand.Board.InitAwake();
        hand.Board.Begin();
        host.RunUntil(() => TileManager.boardReadyToPlay);
        return hand;
    }

    /// <summary>Drags from one cell to another, and waits until all cells in between are played.</summary>
    public void Drag(Vector2Int from, Vector2Int to, bool crosses = false)
    {
        Board.playerInput.PressCell(from, crosses);
        Board.playerInput.DragTo(to);
        Board.playerInput.MouseRelesed();
        host.RunUntil(() => !Board.dragActive, maxSeconds: 2);
    }

    /// <summary>Fills every run that is left, row by row.</summary>
    public void Solve()
    {
        foreach (var strip in Board.PairHolders.Where(strip => strip.IsRow).ToArray())
            foreach (var run in strip.TextPairs.Where(run => run.GetNumber() > 0).ToArray())
            {
                // the first cell of the board, if all cells of the run are solved
                var unsolved = run.TileIndexes.Find(cell => !Board[cell].IsSolved());
                if (!Board[unsolved].IsSolved()) Drag(unsolved, run.TileIndexes[^1]);
            }
    }

    /// <summary>Makes a level from rows such as "##.", top row first. "x" is a cell outside the puzzle.</summary>
    public static LevelModel Level(int lives, params string[] rows) =>
        new() { lives = lives, levelPattern = Pattern(rows) };

    /// <summary>
    /// Makes a grid as levels store it: "#" is 1, "x" is -1, a digit stands for itself, and the rest is 0.
    /// </summary>
    public static int[,] Pattern(params string[] rows)
    {
        var pattern = new int[rows.Length, rows[0].Length];
        for (int row = 0; row < rows.Length; row++)
            for (int column = 0; column < rows[0].Length; column++)
                pattern[row, column] = rows[row][column] switch
                {
                    '#' => 1,
                    'x' => -1,
                    >= '0' and <= '9' and var digit => digit - '0',
                    _ => 0,
                };
        return pattern;
    }
}
