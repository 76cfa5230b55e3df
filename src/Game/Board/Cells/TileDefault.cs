namespace Zimoweave;

/// <summary>The plain cell of most boards.</summary>
public sealed class TileDefault : PlayedTile
{
    public AudioType SolvedSound { get; set; } = AudioType.GAMEPLAY_TileFilledCorrect;

    private bool IsOnWormBoard => Board.PlayedLevelType == LevelType.Worm;

    public override void Solve(bool isCorrect)
    {
        if (isCorrect || !IsOnWormBoard || !Board.IsLastWormDone()) base.Solve(isCorrect);
        else Game.levelStats.totalTilesSolved++;  // the level is won: wrong presses on the remaining cells cost nothing
    }

    protected override void PlaySolvedSound()
    {
        if (tileStack.IsAutoSolved) return;
        if (IsOnWormBoard && tileStack.ShouldBeFilled) AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_Worm_Tile);
        else if (SolvedSound != AudioType.GAMEPLAY_TileFilledCorrect) AudioManager.Instance.PlaySound(SolvedSound);
        else AudioManager.Instance.PlaySoundWithIndex(SolvedSound, DragNoteIndex);
    }

    /// <summary>Restores a mistake that was made before the level was left.</summary>
    public void SetToIncorrectState()
    {
        tileStack.State = TileState.Incorrect;
        tileStack.CurrentTileSolved(true);
        Board.zimoCharacterInLevel.Raise(ZimoAct.WrongMove);
    }

    public override void AddToSnapshot(BaseSnapshot snapshot)
    {
        if (snapshot is not RegularSnapshot regular || !tileStack.IsSolved()) return;
        var cells = tileStack.State == TileState.Correct ? regular.completedTiles : regular.incorrectTiles;
        cells.Add(tileStack.TileIndex);
    }

    /// <summary>Lights up the cell for a moment.</summary>
    public void HighlightTile(float strength) => TileManager.FlashTile.Raise(Middle, strength);
}
