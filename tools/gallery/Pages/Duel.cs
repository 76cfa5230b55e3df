/*
 * Builds the screens of a duel from fixed names, scores and cells, with no opponent and no rules
 * running. The helpers AddTowers, AddStreak and AddTable add a scene to the host, give it time to
 * appear and return it. The caller then starts an animation and runs the host for just as long as
 * it takes to reach the wanted moment. The table is the exception among the simple drawings: it
 * holds a real board from Game, which is partly solved before the scene begins.
 */
using static Zimoweave.Outlines;

namespace Zimoweave.Gallery;

/// <summary>The screens of a duel, shown without playing one.</summary>
public sealed class Duel : Page
{
    public Duel()
    {
        Show("duel versus searches", () => new DuelVersus(("You", 1), "..."));
        // Both numbers play the same arrival, stopped at two moments. The first second belongs to
        // the search, before the opponent is known.
        foreach (float seconds in new[] { .85f, 1.9f }) Play($"duel versus {seconds}", host =>
        {
            var versus = host.App.Root.Add(new DuelVersus(("You", 1), "..."));
            host.Run(1);
            versus.Start(versus.ShowOpponent(("Amara", 14)));
            host.Run(seconds);
        });
        Play("duel towers", host => { AddTowers(host, 2); host.Run(1); });
        Play("duel towers rise", host =>
        {
            var towers = AddTowers(host, 0);
            towers.Play(towers.Rise());
            host.Run(.62f);
        });
        Play("duel starts again", host =>
        {
            var towers = AddTowers(host, 4);
            // Play is given the animation, which moves on while the host runs. Without the Run
            // after it, the picture would show just its start.
            towers.Play(towers.StartAgain());
            host.Run(3);
        });
        // The leap starts from three beaten players, and the fourth is passed in as the new one.
        foreach (float seconds in new[] { 1.35f, 1.82f }) Play($"duel leap {seconds}", host =>
        {
            var towers = AddTowers(host, 3);
            towers.Play(towers.Leap(("Kofi", 20)));
            host.Run(seconds);
        });
        Play("duel chest takes", host =>
        {
            var towers = AddTowers(host, 4);
            towers.Play(towers.Store("coin", "rocket"));
            host.Run(.95f);
        });
        Play("duel chest opens", host =>
        {
            var towers = AddTowers(host, 6);
            towers.Play(towers.OpenChest("coin", "rocket", "shovel", "high-voltage", "paint-roller"));
            host.Run(2);
        });
        // The sign of lead decides title and scores together: 1 gives "You win!" with 185 to 160,
        // and -1 gives "You lose" with 95 to 160.
        foreach (int lead in new[] { 1, -1 })
            Show($"duel ends {lead}", () => MakeCard(lead > 0 ? "You win!" : "You lose",
                new DuelPodium(1, 14, lead, lead > 0 ? ("185", "160") : ("95", "160"))));
        Play("duel prizes", host =>
        {
            var prizes = new DuelPrizes([("coin", "x300")], [("shovel", "x2")], [("high-voltage", "x20")]);
            host.App.Root.Add(MakeCard("You win!", new DuelPodium(1, 14, 1, ("185", "160")), prizes));
            host.Run(1.5f);
            // The prizes get 1.5 seconds to appear before one is picked, and the scene stops .7
            // seconds into what follows.
            prizes.Pick(1);
            host.Run(.7f);
        });
        Play("duel prizes in pairs", host =>
        {
            var prizes = new DuelPrizes([("coin", "x300"), ("shovel", "x2")], [("shovel", "x2"), ("rocket", "x2")],
                [("high-voltage", "x20"), ("paint-roller", "x1")]);
            host.App.Root.Add(MakeCard("You win!", new DuelPodium(1, 14, 1, ("185", "160")), prizes));
            host.Run(1.5f);
        });
        Play("duel streak at stake", host => AddStreak(host));
        Play("duel streak kept", host =>
        {
            // AddStreak has already run the scene for 1.5 seconds, so the animation begins after
            // its entrance. The same holds for the lost streak.
            var scene = AddStreak(host);
            scene.Play(scene.Keep());
            host.Run(.75f);
        });
        Play("duel streak lost", host =>
        {
            var scene = AddStreak(host);
            scene.Play(scene.Lose());
            host.Run(.95f);
        });
        Play("duel my turn", host =>
        {
            var (table, _) = AddTable(host);
            table.Begin(DuelSide.Mine, 2);
            table.Clock.Show(11.3f, 15);
            host.Run(1);
        });
        foreach (float seconds in new[] { .4f, .92f }) Play($"duel points {seconds}", host =>
        {
            var (table, view) = AddTable(host);
            table.Begin(DuelSide.Mine, 2);
            host.Run(1);
            // The points start from the place of cell (4, 4) on the screen, which the view works
            // out. The table has to be laid out by then, so this comes after AddTable and another
            // second.
            table.FlyPoints(DuelSide.Mine, 20, view.CellToScreen(new(4, 4)), 20);
            host.Run(seconds);
        });
        Play("duel players", host =>
        {
            host.App.Root.Add(new Backdrop());
            DuelPose[] poses = [DuelPose.Stand, DuelPose.Sit, DuelPose.Think, DuelPose.Reach, DuelPose.Cheer,
                DuelPose.Sorry, DuelPose.Wobble];
            // Twelve players stand in three columns, 350 apart, and four rows, 400 apart. For i =
            // 7 the number is 50, the side is 1, the pose starts again at Stand, and the offset is
            // (370, 1130).
            for (int i = 0; i < 12; i++)
                host.App.Root.Add(new DuelPlayer(1 + i * 7, (DuelSide)(i % 2), 330, poses[i % poses.Length])
                {
                    Anchor = Place.TopLeft, Offset = V(20 + i % 3 * 350, 330 + i / 3 * 400),
                });
            host.Run(1);
        });
        Play("duel rival thinks", host =>
        {
            var (table, _) = AddTable(host);
            table.Begin(DuelSide.Rival, 1);
            table.Start(table.Announce(DuelSide.Rival, "Amara begins"));
            table.Clock.Show(14, 15);
            host.Run(.9f);
        });
        Play("duel long name", host =>
        {
            var (table, _) = AddTable(host, "Christopher Robin");
            table.Begin(DuelSide.Rival, 2);
            table.Clock.Show(9, 15);
            host.Run(1);
        });
        Play("duel rival reaches", host =>
        {
            var (table, board) = AddTable(host);
            table.Begin(DuelSide.Rival, 2);
            table.Clock.Show(9, 15);
            host.Run(2);
            ReachForCell(host, table, board, FindOpenCell(filled: true));
            host.Run(.4f);
        });
        Play("duel rival errs", host =>
        {
            var (table, board) = AddTable(host);
            table.Begin(DuelSide.Rival, 1);
            table.Clock.Show(7, 15);
            host.Run(1);
            // The cell is one that should stay empty. ReachForCell still solves it correctly, and
            // the mistake is shown only by the call below.
            ReachForCell(host, table, board, FindOpenCell(filled: false));
            table.Start(table.ShowMistake());
            host.Run(.35f);
        });
        Play("duel rival is done", host =>
        {
            var (table, board) = AddTable(host);
            table.Begin(DuelSide.Rival, 1);
            ReachForCell(host, table, board, FindOpenCell(filled: true));
            table.FlyPoints(DuelSide.Rival, 10, board.CellToScreen(FindOpenCell(filled: true)), 140);
            // The hand is withdrawn after ReachForCell has run for .36 seconds, so it has reached
            // out before it goes back.
            table.Hand.Withdraw();
            host.Run(.95f);
        });
        Play("duel last seconds", host =>
        {
            var (table, board) = AddTable(host);
            table.Begin(DuelSide.Mine, 1);
            table[DuelSide.Rival].IsOffline = true;
            table.Clock.Show(5.1f, 15);
            host.Run(1);
            // The clock is set a second time, from 5.1 to 3.8, so the scene shows it after a
            // change and not just at its first value.
            table.Clock.Show(3.8f, 15);
            table.FlyPoints(DuelSide.Mine, 20, board.CellToScreen(new(4, 6)), 165);
            host.Run(.3f);
        });
    }

    /// <summary>
    /// Puts a scene on a card below a ribbon. The window takes its height from the scene, so the
    /// scene needs a height of its own before layout. Further nodes follow under the window, and
    /// without them the list just ends there.
    /// </summary>
    private static Node MakeCard(string title, Node scene, params Node[] below) => new Backdrop
    {
        Children =
        [
            new Card
            {
                Width = 920, Padding = new(40, 110, 40, 50), Layout = Layout.Column(36),
                Children = [new Ribbon(title), new PictureWindow(scene.Height.Value, new DuelSea(), scene), .. below],
            },
        ],
    };

    private static DuelStreak AddStreak(HeadlessHost host)
    {
        var scene = new DuelStreak(1, 4, "coin", "rocket", "shovel", "high-voltage");
        host.App.Root.Add(MakeCard("Keep your streak?", scene));
        host.Run(1.5f);
        return scene;
    }

    /// <summary>
    /// The number of wins also says how many names are taken from the front of the list: 2 gives
    /// Amara and Ben, 0 gives none. More than six would throw, as the list ends there.
    /// </summary>
    private static DuelTowers AddTowers(HeadlessHost host, int wins)
    {
        (string, int)[] beatenPlayers =
            [("Amara", 14), ("Ben", 22), ("WindowPlant", 31), ("Ida", 8), ("Kofi", 40), ("Mei", 52)];
        var towers = host.App.Root.Add(new DuelTowers(1, wins, beatenPlayers[..wins]));
        host.Run(.1f);
        return towers;
    }

    /// <summary>
    /// Builds a table around a real board in the middle of a game. The level must be started before
    /// the board is made, and the board must be ready before cells are solved. Returned are the
    /// table, for turns, clock and hand, and the view, which turns cells into places on the screen.
    /// </summary>
    private static (DuelTable, BoardView) AddTable(HeadlessHost host, string rival = "Amara")
    {
        Player.Levels.currentLevel = 59;
        Game.StartLevel(59);
        var board = host.App.Root.Own(new TileManager());
        var view = new BoardView(board);
        var table = host.App.Root.Add(new DuelTable(new Camera
        {
            Size = Length.Fill, GridSpacing = BoardView.CellSize, Children = [view],
        }, (Text.Misc("me"), 1), (rival, 14)));
        var tools = table.ToolArea.Add(new GameCanvasManager());
        // The table decides whether the tools go beside the board or below it. Below, they share
        // one row when the table is lower than 2100: at 2099 they do, at 2100 they don't.
        if (table.HasToolsBeside) tools.PlaceBesideBoard(isNarrow: !table.ActualSize.IsWide());
        else tools.PlaceBelowBoard(inOneRow: table.ActualSize.Y < 2100);
        board.InitAwake();
        board.Begin();
        // The board isn't ready as soon as Begin returns, so the host runs until it says so.
        // Solving cells earlier would meet an unfinished board.
        host.RunUntil(() => TileManager.boardReadyToPlay);
        // Columns up to 4 are left alone, which keeps open cells for FindOpenCell. The array fixes
        // the list before the loop changes its cells.
        foreach (var (i, cell) in board.Cells.Where(cell => cell.TileIndex.x > 4).ToArray().Index())
        {
            // Owners change every four cells: i = 0 to 3 go to side 0, 4 to 7 to side 1, 8 to 11
            // to side 0 again.
            view.SetCellOwner(cell.TileIndex, ((DuelSide)(i / 4 % 2)).Tiles());
            // Cells to be filled are all solved, and empty ones just at even places in the list.
            // An empty cell at i = 5 thus has an owner but stays unsolved.
            if (cell.ShouldBeFilled || i % 2 == 0) cell.SolveDefaultState();
        }
        host.Run(1);
        // Set after the cells are solved, so the score is 145 to 130 whatever the solving did.
        table[DuelSide.Mine].Points = 145;
        table[DuelSide.Rival].Points = 130;
        return (table, view);
    }

    /// <summary>
    /// Searches columns 0 to 2, which AddTable doesn't solve. The answer depends on the board at
    /// that moment: once a cell is solved, the next call passes over it. First throws when none is
    /// left.
    /// </summary>
    private static Vector2Int FindOpenCell(bool filled) => Game.tileManager!.Cells
        .First(cell => !cell.IsSolved() && cell.ShouldBeFilled == filled && cell.TileIndex.x < 3).TileIndex;

    private static void ReachForCell(HeadlessHost host, DuelTable table, BoardView board, Vector2Int cell)
    {
        // The action is given to the hand, which decides when the cell is touched. Owner and
        // solution change together there, so the cell doesn't change before the hand's touch.
        table.Hand.Touch(board.CellToScreen(cell), () =>
        {
            var stack = Game.tileManager![cell];
            board.SetCellOwner(cell, DuelSide.Rival.Tiles());
            // The cell's own answer is passed in, so the move is right for filled and empty cells
            // alike.
            stack.SolveCurrentTile(stack.ShouldBeFilled);
        });
        host.Run(.36f);
    }
}
