/// <summary>
/// Plays the player's turns of a duel by touches. This robot knows only the clues and the solved cells.
/// </summary>
public sealed class DuelRobot(HeadlessHost host, int strength = 90)
{
    private DuelMind? mind;
    private DuelBoard? board;

    private static ZimoClashMatch Match => ZimoClashMatch.Instance!;
    private static TileManager Tiles => Game.tileManager!;
    private BoardView View => host.App.Root.Find<BoardView>()!;

    public static bool CanPlay => ZimoClashMatch.Instance is { IsMatchInProgress: true, IsMyTurn: true }
        && !InputBlockerController.IsInputBlocked(BlockerType.Board);

    /// <summary>Makes one move: a stroke over cells that are certain, or likely.</summary>
    public void Move()
    {
        board ??= new DuelBoard(Tiles.loadedLevel.levelPattern);
        mind ??= new DuelMind(board, DuelHabits.Of(strength), new(1));
        foreach (var cell in Tiles.Cells)
            if (cell.IsSolved()) board.Settle(cell.TileIndex);
        var stroke = mind.Next(Match.TimeLeft, mustPlay: true)!;
        if (stroke.Fills == (Game.inputMode == InputMode.Cross)) host.Tap(GameCanvasManager.Current!.CrossButtonHelper);
        host.Drag([.. stroke.Cells.Select(View.CellToScreen)]);
    }

    /// <summary>Plays until the condition holds. False if that takes more than so many seconds.</summary>
    public bool Play(Func<bool> isOver, float maxSeconds = 400)
    {
        for (double end = host.App.RealTime + maxSeconds; !isOver() && host.App.RealTime < end;)
            if (CanPlay) Move();
            else host.Step();
        return isOver();
    }
}
