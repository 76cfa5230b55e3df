namespace Zimoweave;

/// <summary>What keys do besides playing cells: they lock a line at its numbers, and use boosters.</summary>
public sealed partial class BoardKeys
{
    // ---- at the numbers

    /// <summary>Who holds the arrow down stops at the edge of the cells.</summary>
    private bool CanStand(Vector2Int next) => board.IsTileValid(next)
        || played == null && board.IsLockAvailable && Game.boosterActive == Consumable.None
            && (!Finger.IsRepeating || NumbersAt(At) != null) && NumbersAt(next) is { IsInteractable: true };

    private PairHolder? NumbersAt(Vector2Int at)
    {
        var (rows, columns) = (board.GridSize.x, board.GridSize.y);
        if (at.y == -1 && at.x >= 0 && at.x < rows) return board.GetPairHolder(at.x, true);
        return at.x == rows && at.y >= 0 && at.y < columns ? board.GetPairHolder(at.y, false) : null;
    }

    // ---- boosters

    private void TakeBooster(int which)
    {
        GameCanvasManager.Current?.BoosterMenuUi.Press(which);
        if (Game.boosterActive != Consumable.None && view.Pointed == null) Show(At);    // else the mouse shows the cell
    }

    private void UseBooster()
    {
        if (InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        int used = Game.levelStats.boostersUsed;
        if (Game.boosterActive == Consumable.BoosterPaint)
            board.OnPairHolderTapped(board.GetPairHolder(isInRows ? At.x : At.y, isInRows));
        else board.UseBoosterOn(At);
        if (Game.levelStats.boostersUsed == used && !Game.IsPlayingTutorial) Shake();       // it finds nothing there
    }
}
