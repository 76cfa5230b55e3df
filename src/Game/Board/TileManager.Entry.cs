namespace Zimoweave;

/// <summary>From the finished board to the first move, and what goes on by itself while the player thinks.</summary>
public sealed partial class TileManager
{
    private const float LazyShineInterval = 6, PictureSeconds = .7f;

    private float lazyElapsedTime, currentTime;

    /// <summary>Who shows it puts back what was played on it before, when it has entered.</summary>
    public bool GoesOn { get; set; }

    /// <summary>The scene of a board opens: nothing lies over it, and nobody touches it until it has entered.</summary>
    public static void ClearTheWay()
    {
        InputBlockerController.BlockInput("scene_load");
        PopupManager.Instance.HideAllPopups();
        PopupManager.Instance.RemoveQueuedPopups();
    }

    private Steps PlayEntryAnim(float startDelay, bool isRemade = false)
    {
        bool lessonUncovers = isRemade && Player.Tutorials.HasTutorialOverride, wasLeft = IsResumed || GoesOn;
        InputBlockerController.BlockInput("EntryAnim", BlockerType.Board);
        if (!lessonUncovers && !wasLeft) ZimoSceneManager.Instance.ActionFadeOut.Raise();
        yield return Wait.Seconds(startDelay);
        if (wasLeft || lessonUncovers) yield return null;
        else yield return Start(Uncover());
        if (levelIsMultilayer && !wasLeft) yield return multilayerComponent!.Start(multilayerComponent.Enter());
        zimoCharacterInLevel.Raise(ZimoAct.EnterLevel);
        Start(LazyShine());
        using (new Haste(this)) yield return Wait.Seconds(.3f);
        currentTime = 0;
        GameManager.OnEnterLevelAnimationFinished.Raise();          // a resumed board puts its cells back here
        if (wasLeft) ZimoSceneManager.Instance.ActionFadeOut.Raise();       // and is not seen before
        boardSettled = !Game.IsTutorial;
        Settled.Raise();
        LandJelly();
        boardReadyToPlay = true;
        InputBlockerController.UnblockInput("EntryAnim", BlockerType.Board);
        InputBlockerController.UnblockInput("creating_board");
        InputBlockerController.UnblockInput("scene_load");
        CheckIngametutorials();
    }

    private void CheckIngametutorials()
    {
        if (!Game.IsTutorial && (Game.Mode.HasLessons || Game.Mode.RefillsBoard))
            Player.Tutorials.RunIngameTutorials(this);
    }

    private static Steps Uncover()
    {
        var scenes = ZimoSceneManager.Instance;
        if (!scenes.SceneChangeInProgress) yield break;
        bool open = false;
        scenes.ActionFadeOutFinished += () => open = true;
        scenes.ActionFadeOut.Raise();
        yield return Wait.Until(() => open);
    }

    private Steps CountTime()
    {
        for (;; )
        {
            yield return null;
            if (!Game.isGamePaused) Game.levelStats.timePlayed = (int)(currentTime += App.Current.Delta);
            if ((lazyElapsedTime += App.Current.Delta) < LazyShineInterval || App.Current.IsAsleep) continue;
            lazyElapsedTime = 0;
            Start(LazyShine());
        }
    }

    public void ResetLazyShine() => lazyElapsedTime = 0;

    /// <summary>A gleam runs over the solved cells, from the top right to the bottom left.</summary>
    private Steps LazyShine()
    {
        for (int i = GridSize.x + GridSize.y - 2; i >= 0; i--)
        {
            foreach (var cell in Cells)
                if (cell.TileIndex.x + cell.TileIndex.y == i && cell.State == TileState.Correct)
                    (cell.CurrentTile as TileDefault)?.HighlightTile(.45f);
            yield return Wait.Seconds(.05f);
        }
    }

    public void SetPause() => PopupManager.Instance.ShowPopupNow(PopupType.GamePause);

    private void OnGameEnd(LevelStats stats)
    {
        DebugLogger.Log(LoggingTopic.GamePlay, $"stats {stats.gameMode}, GetGameMode{Game.GetGameMode()}");
        if (stats.Mode.EndsAtOnce || !stats.passed) return;
        zimoCharacterInLevel.Raise(ZimoAct.LevelWin);
        boardReadyToPlay = false;
        if (!stats.Mode.LeadsOn) return;
        Start(ShowNextLevel(new PlayNextLevelParam(loadedLevel, stats.levelNumber, StockPicture)));
    }

    /// <summary>What the player has uncovered is seen whole for a moment, before something else comes.</summary>
    public Steps SeePicture()
    {
        yield return Picture;
        yield return Wait.Seconds(PictureSeconds);
    }

    private Steps ShowNextLevel(PlayNextLevelParam passed)
    {
        using var quiet = InputBlockerController.Block(this, "picture", BlockerType.Ui);
        using (new Haste(this)) yield return Start(SeePicture());
        PopupManager.Instance.ShowPopupNow(PopupType.PlayNextLevel, passed,
            popupInfo: new(PopupGroup.Basic, PopupPlacement.Level, PopupPlacementType.Info, "PlayNextLevel"));
    }
}
