namespace Zimoweave;

/// <summary>Locks lines and uses boosters from the keyboard.</summary>
public sealed partial class BoardKeys
{
    // ---- clue numbers

    /// <summary>
    /// True if the frame can move to this place. While an arrow key is held down, the frame stops at the edge of the
    /// cells; a new press moves it on to the clue numbers.
    /// </summary>
    private bool CanMoveTo(Vector2Int next)
    {
        if (board.IsTileValid(next)) return true;
        if (heldKey != null || !board.IsLockAvailable || Game.boosterActive != Consumable.None) return false;
        bool stopsAtEdge = Input.IsRepeating && StripAt(CurrentCell) == null;
        return !stopsAtEdge && StripAt(next) is { IsInteractable: true };
    }

    private PairHolder? StripAt(Vector2Int at)
    {
        var (rows, columns) = (board.GridSize.x, board.GridSize.y);
        if (at.y == -1 && at.x >= 0 && at.x < rows) return board.GetPairHolder(at.x, true);
        return at.x == rows && at.y >= 0 && at.y < columns ? board.GetPairHolder(at.y, false) : null;
    }

    // ---- boosters

    private void PressBoosterButton(int index)
    {
        GameCanvasManager.Current?.BoosterMenuUi.PressButton(index);
        // otherwise the mouse already marks a cell
        if (Game.boosterActive != Consumable.None && view.PointedCell == null) Show(CurrentCell);
    }

    private void UseBooster()
    {
        if (InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        int used = Game.levelStats.boostersUsed;
        if (Game.boosterActive == Consumable.BoosterPaint)
            board.OnPairHolderTapped(
                board.GetPairHolder(isRollerOnRows ? CurrentCell.x : CurrentCell.y, isRollerOnRows));
        else board.UseBoosterOn(CurrentCell);
        // the booster has no target there
        if (Game.levelStats.boostersUsed == used && !Game.IsPlayingTutorial) Shake();
    }
}
