/*
 * Sets up one fixed 10 by 10 picture with different obstacles and shows it untouched, partly
 * solved or at the moment when something happens to an obstacle. Open builds the level model, lets
 * an Add method or a lambda change it, loads the scene and waits for the board; the other helpers
 * then work on Game.tileManager. Cells are solved directly, or pressed through playerInput where
 * the board has to react to a move. Coordinates are row first, then column, both from 0.
 */
namespace Zimoweave.Gallery;

/// <summary>Boards with obstacles, untouched and half solved.</summary>
public sealed class Obstacles : Page
{
    /// <summary>
    /// Filled cells are marked #. Open reads ten rows of ten characters, and the presses below rely
    /// on this shape, such as (8, 3) being filled and (0, 0) empty.
    /// </summary>
    private static readonly string[] picture =
    [
        "..######..",
        ".########.",
        "##.####.##",
        "##########",
        "###....###",
        "##.####.##",
        ".########.",
        "..######..",
        "...####...",
        "..######..",
    ];

    public Obstacles()
    {
        PlayUntouchedAndSolved("hedge", AddHedges);
        // Columns 2 to 5 of row 5 get the values 1 to 4.
        PlayUntouchedAndSolved("frost",
            level => level.frostPattern = Grid((r, c) => r == 5 && c is > 1 and < 6 ? c - 1 : 0));
        // Two rows of four cells, and one more that sticks out below them at (6, 4).
        PlayUntouchedAndSolved("soap", level =>
            level.soapPattern = Grid((r, c) => (r is 4 or 5 && c is > 2 and < 7) || (r, c) == (6, 4) ? 1 : 0));
        PlayUntouchedAndSolved("bubbles", level => level.randomBubbles = 8);
        // Row 2 gets 1 to 4 in columns 3 to 6, and the sequence turns down to 5 at (3, 6).
        PlayUntouchedAndSolved("slime", level =>
            level.slimePattern = Grid((r, c) => r == 2 && c is > 2 and < 7 ? c - 2 : (r, c) == (3, 6) ? 5 : 0));
        PlayUntouchedAndSolved("bees", level => level.bees = [[6, 4], [2, 5]]);
        PlayUntouchedAndSolved("shells", AddShells);
        Play("obstacle hedge tapped", host =>
        {
            Open(host, AddHedges);
            // (7, 3) is a filled cell next to the hedge at (7, 2).
            Press(host, new(7, 3));
            host.Run(.5f);
        });
        Play("obstacle creatures in a locked line", host =>
        {
            Open(host, level =>
            {
                AddShells(level);
                level.bees = [[2, 3]];
                level.slimePattern = Grid((r, c) => r == 0 && c is > 2 and < 7 ? c - 2 : 0);
            });
            var board = Game.tileManager!;
            // The bee at [2, 3] and the single-cell shell at [2, 7] from AddShells both lie in
            // this row.
            board.lockController.LockTiles(board.GetPairHolder(2, isRow: true));
            host.Run(.6f);
        });
        PlayShells("half open", unsolvedCells: 3, seconds: 1);
        PlayShells("gives", unsolvedCells: 0, seconds: .75f);
        PlayShells("gives a heart", unsolvedCells: 0, seconds: .75f, lives: 1);
        Play("obstacle shells break", host =>
        {
            Open(host, AddShells);
            // The first press hits a filled cell just below the large shell, the second a cell
            // that should stay empty.
            Press(host, new(8, 3));
            Press(host, new(0, 0));
            host.Run(.75f);
        });
        Play("obstacle bee failed", host =>
        {
            Open(host, level => level.bees = [[6, 4]]);
            PopupManager.Instance.ShowPopupNow(PopupType.BeeFailed, new BeeFailedParam(new(0, 4), new(5, 5)));
            host.Run(1.5f);
        });
        Play("obstacle bee flies off", host =>
        {
            Open(host, level => level.bees = [[1, 4]]);
            // The playable cells below row 0 are solved directly. The last step is a real press on
            // the filled cell (0, 7), so that the board handles a move with those cells already
            // solved.
            var innerCells = FindCells(row => row > 0).Where(cell => cell.IsInteractableType()).ToArray();
            foreach (var cell in innerCells) cell.SolveDefaultState();
            Press(host, new(0, 7));
            host.Run(1.7f);
        });
        PlayBoss(BossType.HedgeBoss, 2);
        PlayBoss(BossType.IceBoss, 1);
        PlayBoss(BossType.SpiderBoss, 1);
        foreach (var type in new[] { BossType.HedgeBoss, BossType.IceBoss, BossType.SpiderBoss }) PlayFight(type);
        Play("obstacle worms", host => Open(host, AddWorms));
        Play("obstacle worms goes", host =>
        {
            Open(host, AddWorms);
            var board = Game.tileManager!;
            foreach (var cell in board.wormsBoard!.wormBodyList[0].wormCoordinates) board[cell].SolveDefaultState();
            host.Run(1.5f);
        });
    }

    private void PlayBoss(BossType type, int moves) => Play($"obstacle {type}", host =>
    {
        Open(host, level => level.bosses = [MakeBoss(type, moves)]);
        host.Run(3);
        var board = Game.tileManager!;
        // Columns 3 to 6 are filled in both rows, so these are two correct drags.
        foreach (int row in new[] { 9, 8 })
        {
            board.playerInput.PressCell(new(row, 3));
            board.playerInput.DragTo(new(row, 6));
            board.playerInput.MouseRelesed();
            host.Run(row == 9 ? 2 : 1.3f);
        }
    });

    private void PlayShells(string name, int unsolvedCells, float seconds,
        int lives = 3) => Play($"obstacle shells {name}", host =>
    {
        // The level starts with 3 lives, so lives: 1 takes two away before any cell is solved, and
        // the default takes none.
        Open(host, AddShells);
        while (Game.livesCount > lives) Game.LoseLife(new(0, 0));
        var board = Game.tileManager!;
        // Skip leaves the first cells around each shell unsolved: 3 leaves out three of its near
        // tiles, 0 solves them all. A tile that is near two shells is still solved if either list
        // keeps it.
        foreach (var cell in board.Shells.SelectMany(shell => shell.nearTiles.Skip(unsolvedCells)).ToArray())
            board[cell].SolveDefaultState();
        host.Run(seconds);
    });

    /// <summary>
    /// Presses and releases without a drag. The .2 it runs adds to whatever time the caller runs
    /// afterwards.
    /// </summary>
    private static void Press(HeadlessHost host, Vector2Int cell)
    {
        var input = Game.tileManager!.playerInput;
        input.PressCell(cell);
        input.MouseRelesed();
        host.Run(.2f);
    }

    private static TileStack[] FindCells(Func<int, bool> row) =>
        [.. Game.tileManager!.Cells.Where(cell => row(cell.TileIndex.x))];

    private static BossModel MakeBoss(BossType type, int moves) => new()
    {
        bossType = type, lives = 4, castAbilityOnMove = [moves, moves], abilities = [BossAbility.ThrowHedge],
    };

    private static void AddHedges(LevelModel level) =>
        level.hedgePattern = Grid((r, c) => (r, c) is (2, 3) or (2, 4) or (5, 7) or (7, 2) ? 1 : 0);

    private static void AddShells(LevelModel level) => level.shells = [[[6, 3], [6, 4], [7, 3], [7, 4]], [[2, 7]]];

    /// <summary>Adds pictures of a boss: in the middle of an attack, and at the moment when it loses a life.</summary>
    private void PlayFight(BossType type)
    {
        Play($"obstacle {type} attacks", host => MeetBoss(host, type, 1, .72f));
        Play($"obstacle {type} hurt", host =>
        {
            MeetBoss(host, type, -1, 0);
            foreach (var cell in FindCells(row => row < 3)) cell.ForceSolveAll();
            host.Run(.25f);
        });
    }

    /// <summary>
    /// Gives the boss 3 to arrive, then makes one correct move at (9, 3). With the .2 inside Press,
    /// the attack picture comes .92 after that move.
    /// </summary>
    private static void MeetBoss(HeadlessHost host, BossType type, int moves, float seconds)
    {
        Open(host, level => level.bosses = [MakeBoss(type, moves)]);
        host.Run(3);
        Press(host, new(9, 3));
        host.Run(seconds);
    }

    private static void AddWorms(LevelModel level)
    {
        level.worms = [6, 4];
        level.levelType = LevelType.Worm;
        (int, int)[] cells = [(2, 2), (2, 3), (2, 4), (3, 4), (4, 4), (4, 5), (7, 7), (7, 6), (8, 6), (8, 5)];
        // IndexOf gives -1 for cells outside the list, so they become 0 and the listed ones 1 to
        // 10 in order. The first six form one worm and the last four the other, matching worms =
        // [6, 4].
        level.wormsPattern = Grid((r, c) => Array.IndexOf(cells, (r, c)) + 1);
        level.FixWormLevelPattern();
    }

    private void PlayUntouchedAndSolved(string name, Action<LevelModel> addObstacle)
    {
        Play($"obstacle {name}", host => Open(host, addObstacle));
        Play($"obstacle {name} goes", host =>
        {
            Open(host, addObstacle);
            // Just rows 4 and 5 are solved. The cells are picked before any is solved, so one that
            // becomes interactable through the solving stays as it is.
            var openCells = FindCells(row => row is > 3 and < 6).Where(cell => cell.IsInteractableType()).ToArray();
            foreach (var cell in openCells) cell.SolveDefaultState();
            host.Run(.42f);
        });
    }

    private static int[,] Grid(Func<int, int, int> value)
    {
        var grid = new int[10, 10];
        for (int row = 0; row < 10; row++)
            for (int column = 0; column < 10; column++) grid[row, column] = value(row, column);
        return grid;
    }

    private static void Open(HeadlessHost host, Action<LevelModel> addObstacle)
    {
        Game.StartLevel(0);
        var level = new LevelModel { lives = 3, levelPattern = Grid((r, c) => picture[r][c] == '#' ? 1 : 0) };
        // The model replaces the one from StartLevel, so it is set after that call and before the
        // scene loads.
        Game.LevelModel = level;
        addObstacle(level);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        host.RunUntil(() => TileManager.boardReadyToPlay);
    }
}
