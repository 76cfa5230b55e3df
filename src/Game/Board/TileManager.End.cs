namespace Zimoweave;

/// <summary>
/// The end of a level: notices that the board is solved, shows its picture, and leads to the next level.
/// </summary>
public sealed partial class TileManager
{
    private const float SecondsToSeePicture = .7f;

    /// <summary>Raised when the solved picture appears. It unfolds from the given cell.</summary>
    public readonly Signal<Vector2Int> PictogramRevealed = new();
    /// <summary>The animation of the solved picture, or null if no view shows one.</summary>
    public Routine? PictureAnimation;

    /// <summary>
    /// Returns true if the board is solved and lives are left, and then raises <see cref="OnBoardSolved"/>.
    /// </summary>
    public bool CheckGameDone()
    {
        if (Game.Mode.RefillsBoard) return false;
        bool isDone = filledInRow.All(count => count <= 0)
            && filledInColumn.All(count => count <= 0)
            && Game.livesCount != 0;
        if (isDone) OnBoardSolved.Raise();
        return isDone;
    }

    public void RevealPictogram() => PictogramRevealed.Raise(lastAutoFillTile ?? new(GridSize.x / 2, GridSize.y / 2));

    /// <summary>Lets Zimo celebrate a won level, and opens the popup that leads to the next one.</summary>
    private void OnGameEnd(LevelStats stats)
    {
        DebugLogger.Log(LoggingTopic.GamePlay, $"stats {stats.gameMode}, GetGameMode{Game.GetGameMode()}");
        if (stats.Mode.EndsAtOnce || !stats.passed) return;
        zimoCharacterInLevel.Raise(ZimoAct.LevelWin);
        boardReadyToPlay = false;
        if (!stats.Mode.OffersNextLevel) return;
        Start(ShowNextLevel(new PlayNextLevelParam(loadedLevel, stats.levelNumber, StockPicture)));
    }

    /// <summary>Waits until the solved picture has appeared, and lets the player look at it for a moment.</summary>
    public Steps WaitForPicture()
    {
        yield return PictureAnimation;
        yield return Wait.Seconds(SecondsToSeePicture);
    }

    private Steps ShowNextLevel(PlayNextLevelParam passedLevel)
    {
        using var inputBlock = InputBlockerController.Block(this, "picture", BlockerType.Ui);
        using (new FastForward(this)) yield return Start(WaitForPicture());
        PopupManager.Instance.ShowPopupNow(PopupType.PlayNextLevel, passedLevel,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Level, PopupPlacementType.Info, "PlayNextLevel"));
    }
}
