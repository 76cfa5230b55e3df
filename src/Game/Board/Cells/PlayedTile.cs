namespace Zimoweave;

/// <summary>
/// The base class of cells that the player fills or crosses. A mistake costs a life and reveals what was right.
/// </summary>
public abstract class PlayedTile : Tile
{
    protected Vector2 Middle => TileManager.GetMiddle(tileStack.TileIndex);

    /// <summary>
    /// The number of cells solved in the current drag: each one sounds a note higher than the one before.
    /// </summary>
    protected int DragNoteIndex => Board.GetManualySolvedInThisMove().Count;

    public override bool Interact(InputMode inputMode, bool isCorrect)
    {
        if (isCorrect && inputMode == InputMode.Cross) Game.levelStats.movesCrossMade++;
        if (isCorrect && inputMode == InputMode.Fill) Game.levelStats.movesFillMade++;
        Solve(isCorrect);
        return true;
    }

    public override void Solve(bool isCorrect)
    {
        Game.levelStats.totalTilesSolved++;
        if (isCorrect) SolveRight();
        else SolveWrong();
        tileStack.CurrentTileSolved(true);
    }

    private void SolveRight()
    {
        tileStack.State = TileState.Correct;
        if (TileManager.boardReadyToPlay) PlaySolvedSound();
        TileManager.PopDefaultTile.Raise(Middle, tileStack.ShouldBeFilled);
    }

    protected abstract void PlaySolvedSound();

    private void SolveWrong()
    {
        tileStack.State = TileState.Incorrect;
        if (TileManager.boardReadyToPlay) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_TileFilledIncorrect);
        Game.LoseLife(tileStack.TileIndex);
        TileManager.PopWrongTile.Raise(Middle, tileStack.ShouldBeFilled);
        Board.zimoCharacterInLevel.Raise(ZimoAct.WrongMove);
    }
}
