namespace Zimoweave;

/// <summary>Locks lines and uses boosters from the keyboard.</summary>
public sealed partial class BoardKeyboardInput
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

    /// <summary>
    /// Returns the clue strip at a position next to the cells: left of the first column or above the top row.
    /// </summary>
    private PairHolder? StripAt(Vector2Int position)
    {
        int rows = board.GridSize.x, columns = board.GridSize.y;
        bool isLeft = position.y == -1 && position.x >= 0 && position.x < rows;
        bool isAbove = position.x == rows && position.y >= 0 && position.y < columns;
        if (isLeft) return board.GetPairHolder(position.x, isRow: true);
        return isAbove ? board.GetPairHolder(position.y, isRow: false) : null;
    }

    // ---- boosters

    private void PressBoosterButton(int index)
    {
        GameCanvasManager.Current?.BoosterMenuUi.PressButton(index);
        // If the mouse points at a cell, that cell is marked already.
        if (Game.boosterActive != Consumable.None && view.PointedCell == null) ShowFrame(CurrentCell);
    }

    private void UseBooster()
    {
        if (InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        int usedBefore = Game.levelStats.boostersUsed;
        if (Game.boosterActive == Consumable.BoosterPaint)
        {
            int line = isRollerOnRows ? CurrentCell.x : CurrentCell.y;
            board.OnPairHolderTapped(board.GetPairHolder(line, isRollerOnRows));
        }
        else
        {
            board.UseBoosterOn(CurrentCell);
        }
        bool hadTarget = Game.levelStats.boostersUsed != usedBefore;
        if (!hadTarget && !Game.IsPlayingTutorial) Shake();
    }
}
