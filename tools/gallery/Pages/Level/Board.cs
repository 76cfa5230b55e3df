/*
 * Pictures a level being played: filled by rows, with mistakes, with boosters, in the middle of a
 * drag and when solved. The constructor's lambdas open a level, act on it and let the host run for
 * a time that decides which moment is seen. ListRuns reads the numbers beside the rows, FillRows
 * goes through them, and Press turns one run into a drag through the board's own input.
 * MakeMistakes takes the board from Game.tileManager, so a level has to be open before it is
 * called.
 */
namespace Zimoweave.Gallery;

/// <summary>A level, from the empty board to the finished picture.</summary>
public sealed class Board : Page
{
    public Board()
    {
        Play("board new", host => OpenLevel(host, 30));
        Play("board begun", host => Begin(host, 60));
        Play("board half way", host => Begin(host, FindLevel(LevelFeatures.None, from: 90)));
        Play("board large", host => Begin(host, 38));
        Play("board mistake", host => { Begin(host, 60); MakeMistakes(host); host.Run(.12f); });
        Play("board told", host => { Begin(host, 30); MakeMistakes(host); host.Run(2); });
        Play("board hint", host => { OpenLevel(host, 60).helper!.ActivateHelper(); host.Run(.5f); });
        Play("board keys", host => { OpenLevel(host, 60); host.Press(Key.Right); host.Run(.2f); });
        Play("booster in hand", host =>
        {
            Begin(host, 150);
            TakeBooster(host, Consumable.BoosterPaint);
            host.Run(.6f);
        });
        Play("booster shovel", host =>
        {
            Begin(host, 150);
            TakeBooster(host, Consumable.BoosterShovel);
            host.Run(.75f);
        });
        Play("booster rocket", host =>
        {
            Begin(host, 150);
            TakeBooster(host, Consumable.BoosterRocket);
            host.Run(.4f);
            // Uses the rocket by a direct call, .4 after the tap that took it in hand; the picture
            // comes .5 later.
            Game.tileManager!.UseRocketBooster();
            host.Run(.5f);
        });
        Play("booster roller", host =>
        {
            Begin(host, 150);
            TakeBooster(host, Consumable.BoosterPaint);
            host.Run(.4f);
            Game.tileManager!.OnPairHolderTapped(Game.tileManager.GetPairHolder(2, isRow: true));
            host.Run(.55f);
        });
        Play("booster bought", host =>
        {
            OpenLevel(host, 150);
            TapBooster(host, Consumable.BoosterShovel);
            host.Run(1);
        });
        Play("booster for coins", host => { OpenLevel(host, 150); EnableBoosterOffer(); host.Run(.2f); });
        Play("booster locked", host =>
        {
            OpenLevel(host, 20);
            TapBooster(host, Consumable.BoosterPaint);
            host.Run(.5f);
        });
        foreach (int frame in new[] { 2, 6, 12, 20 }) Play($"drag {frame:00}", host => DragLine(host, 37, frame));
        Play("drag over many", host => DragLine(host, 31, 14));
        Play("board praise", host =>
        {
            var board = OpenLevel(host, 31);
            bool IsPraised() => host.App.Root.Find<TextCurveShape>() != null;
            // Each pass starts again at the first row: pass 3 goes over rows 1, 2 and 3. The
            // praise is looked for before a pass, so the loop ends after the pass that brought it,
            // or when all rows have been filled.
            for (int rows = 1; rows <= board.GridSize.x && !IsPraised(); rows++) FillRows(host, board, rows);
            host.Run(.45f);
        });
        Play("board bloom", host => { Solve(host, 30); host.Run(.55f); });
        Play("board done", host => { Solve(host, 31); host.Run(1.75f); });
        Play("board raffle", host => SolveRaffleLevel(host, 30));
    }

    private static void Begin(HeadlessHost host, int level)
    {
        var board = OpenLevel(host, level);
        // Whole-number division rounds down, so a board with 15 rows gets 7 of them filled.
        FillRows(host, board, board.GridSize.x / 2);
        host.Run(.6f);
    }

    private static void Solve(HeadlessHost host, int level)
    {
        var board = OpenLevel(host, level);
        FillRows(host, board, board.GridSize.x);
    }

    /// <summary>Opens a level as the raffle does, which shows old levels again with another picture.</summary>
    private static void SolveRaffleLevel(HeadlessHost host, int level)
    {
        ShowLevel(level);
        // The mode is set before the wait, so the board is in raffle mode by the time its rows are
        // filled.
        Game.levelStats.gameMode = GameMode.ChampionsLottery;
        host.RunUntil(() => TileManager.boardReadyToPlay);
        FillRows(host, Game.tileManager!, Game.tileManager!.GridSize.x);
        host.Run(1.35f);
    }

    private static void MakeMistakes(HeadlessHost host)
    {
        var board = Game.tileManager!;
        // The array is taken before the first press and serves both. The first cell should stay
        // empty and the second should be filled, so switching the input mode between them makes
        // both presses wrong, provided the board starts in filling mode.
        var cells = board.Cells.Where(cell => !cell.IsSolved()).ToArray();
        Press(host, board, [cells.First(cell => !cell.ShouldBeFilled).TileIndex]);
        Game.ToggleInputMode();
        Press(host, board, [cells.First(cell => cell.ShouldBeFilled).TileIndex]);
    }

    /// <summary>Drags over all cells that belong to the largest number, and stops after some frames.</summary>
    private static void DragLine(HeadlessHost host, int level, int frames)
    {
        Player.BoardTooltipsActive = true;
        var board = OpenLevel(host, level);
        var run = ListRuns(board).MaxBy(number => number.GetNumber())!.TileIndexes;
        host.Run(1.5f);
        // The drag is not released, so the picture catches it under way after the given number of
        // frames.
        board.playerInput.PressCell(run[0]);
        board.playerInput.DragTo(run[^1]);
        host.Step(frames);
    }

    /// <summary>Lets the player buy single boosters with coins, at the moment of using them.</summary>
    private static void EnableBoosterOffer()
    {
        ConfigVariables.IsContextualBoosterOfferEnabled = true;
        Player.Currencies.Increase(Consumable.Coin, 1000, "gallery", "gallery");
    }

    private static void TakeBooster(HeadlessHost host, Consumable booster)
    {
        // Three are handed over first, so the tap comes with the booster in stock. TapBooster
        // alone leaves the stock as it is.
        Player.Currencies.Increase(booster, 3, "gallery", "gallery");
        host.Run(.3f);
        TapBooster(host, booster);
    }

    /// <summary>
    /// The button is found by the booster's enum name, so the two have to match.
    /// </summary>
    private static void TapBooster(HeadlessHost host, Consumable booster) =>
        host.Tap(host.App.Root.Find<BoosterButton>(booster.ToString())!);

    /// <summary>Returns the numbers beside the first rows.</summary>
    private static IEnumerable<PairText> ListRuns(TileManager board, int rows = int.MaxValue) =>
        board.PairHolders.Where(strip => strip.IsRow).Take(rows).SelectMany(strip => strip.TextPairs);

    private static void FillRows(HeadlessHost host, TileManager board, int rows)
    {
        // The runs are copied to an array first, because ListRuns is lazy and would otherwise read
        // the board while the presses change it. Runs with the number 0 have nothing to fill and
        // are skipped.
        foreach (var run in ListRuns(board, rows).ToArray())
            if (run.GetNumber() > 0) Press(host, board, run.TileIndexes);
    }

    /// <summary>
    /// A run of one cell has the same first and last index, so it works as a tap. Waiting up to 1
    /// for dragActive to clear keeps the next press from starting inside this drag.
    /// </summary>
    private static void Press(HeadlessHost host, TileManager board, List<Vector2Int> run)
    {
        board.playerInput.PressCell(run[0]);
        board.playerInput.DragTo(run[^1]);
        board.playerInput.MouseRelesed();
        host.RunUntil(() => !board.dragActive, 1);
    }
}
