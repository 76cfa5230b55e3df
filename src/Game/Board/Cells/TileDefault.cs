namespace Zimoweave;

/// <summary>The plain cell: filled or crossed by the player. A mistake costs a life and shows the truth.</summary>
public sealed class TileDefault : Tile
{
    public AudioType SolvedSound { get; set; } = AudioType.GAMEPLAY_TileFilledCorrect;

    private static GameManager Game => GameManager.Instance;
    private bool OnWormBoard => Board.PlayedLevelType == LevelType.Worm;
    private Vector2 Middle => TileManager.GetMiddle(tileStack.TileIndex);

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
        else if (OnWormBoard && Board.IsLastWormDone()) return;
        else SolveWrong();
        tileStack.CurrentTileSolved(true);
    }

    private void SolveRight()
    {
        tileStack.State = TileState.Correct;
        if (TileManager.boardReadyToPlay && !tileStack.IsAutoSolved) PlaySolvedSound();
        TileManager.PopDefaultTile.Raise(Middle, tileStack.ShouldBeFilled);
    }

    /// <summary>Each cell of a drag sounds a note higher than the one before.</summary>
    private int NoteInDrag => Board.GetManualySolvedInThisMove().Count;

    private void PlaySolvedSound()
    {
        if (OnWormBoard && tileStack.ShouldBeFilled) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Worm_Tile);
        else if (SolvedSound != AudioType.GAMEPLAY_TileFilledCorrect) AudioManager.Instance.PlaySound(SolvedSound);
        else AudioManager.Instance.PlaySoundWithIndex(SolvedSound, NoteInDrag);
    }

    private void SolveWrong()
    {
        tileStack.State = TileState.Incorrect;
        if (TileManager.boardReadyToPlay) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_TileFilledIncorrect);
        Game.LoseLife(tileStack.TileIndex);
        TileManager.PopWrongTile.Raise(Middle, tileStack.ShouldBeFilled);
        Board.zimoCharacterInLevel.Raise(ZimoAct.WrongMove);
    }

    /// <summary>Puts a mistake back that was made before the level was left.</summary>
    public void SetToIncorrectState()
    {
        tileStack.State = TileState.Incorrect;
        tileStack.CurrentTileSolved(true);
        Board.zimoCharacterInLevel.Raise(ZimoAct.WrongMove);
    }

    public override void AddToSnapshot(BaseSnapshot snapshot)
    {
        if (snapshot is not RegularSnapshot regular || !tileStack.IsSolved()) return;
        var settled = tileStack.State == TileState.Correct ? regular.completedTiles : regular.incorrectTiles;
        settled.Add(tileStack.TileIndex);
    }

    /// <summary>Lets the cell light up for a moment.</summary>
    public void HighlightTile(float strength) => TileManager.FlashTile.Raise(Middle, strength);
}
