namespace Zimoweave;

/// <summary>The board's entry animation, the play time, and the shine while the player is idle.</summary>
public sealed partial class TileManager
{
    private const float LazyShineInterval = 6;

    /// <summary>The seconds since the last move or shine, and those that the player has played on this board.</summary>
    private float lazyElapsedTime, currentTime;

    private sealed class Readiness { public bool Ready; }

    /// <summary>
    /// True from the end of the board's entry until the level is won, or the board is rebuilt or left. Solved cells
    /// make sounds only during that time.
    /// </summary>
    public static bool boardReadyToPlay
    {
        get => App.Get<Readiness>().Ready;
        set => App.Get<Readiness>().Ready = value;
    }

    /// <summary>
    /// True if this board was played on before, and the scene restores its cells after the entry (rejoined duels).
    /// </summary>
    public bool IsRejoined { get; set; }

    /// <summary>
    /// Closes all popups and blocks input while the scene of a board opens. Input is free again when the board has
    /// entered.
    /// </summary>
    public static void PrepareForLevelScene()
    {
        InputBlockerController.BlockInput("scene_load");
        PopupManager.Instance.HideAllPopups();
        PopupManager.Instance.RemoveQueuedPopups();
    }

    /// <summary>
    /// Uncovers the new board, lets Zimo greet the player, and then allows the first move. A board that was played on
    /// before is uncovered last, when its cells are restored.
    /// </summary>
    /// <param name="isRemade">True for the next layer of a level or the next step of a tutorial.</param>
    private Steps PlayEntryAnim(float startDelay, bool isRemade = false)
    {
        bool tutorialUncovers = isRemade && Player.Tutorials.HasTutorialOverride;
        bool isContinued = IsResumed || IsRejoined;
        bool isUncoveredFirst = !tutorialUncovers && !isContinued;
        InputBlockerController.BlockInput("EntryAnim", BlockerType.Board);
        if (isUncoveredFirst) ZimoSceneManager.Instance.ActionFadeOut.Raise();
        yield return Wait.Seconds(startDelay);
        if (isUncoveredFirst) yield return Start(WaitUntilUncovered());
        else yield return null;
        if (levelIsMultilayer && !isContinued) yield return multilayerComponent!.Start(multilayerComponent.Enter());
        zimoCharacterInLevel.Raise(ZimoAct.EnterLevel);
        Start(LazyShine());
        using (new FastForward(this)) yield return Wait.Seconds(.3f);
        currentTime = 0;
        GameManager.OnEnterLevelAnimationFinished.Raise();  // listeners restore the cells of a resumed board
        if (isContinued) ZimoSceneManager.Instance.ActionFadeOut.Raise();  // shown only now, with the restored cells
        boardSettled = !Game.IsTutorial;
        Settled.Raise();
        LandJelly();
        boardReadyToPlay = true;
        InputBlockerController.UnblockInput("EntryAnim", BlockerType.Board);
        InputBlockerController.UnblockInput("scene_load");
        CheckIngametutorials();
    }

    private void CheckIngametutorials()
    {
        if (!Game.IsTutorial && (Game.Mode.HasTutorials || Game.Mode.RefillsBoard))
            Player.Tutorials.RunIngameTutorials(this);
    }

    private static Steps WaitUntilUncovered()
    {
        var scenes = ZimoSceneManager.Instance;
        if (!scenes.SceneChangeInProgress) yield break;
        bool isUncovered = false;
        scenes.ActionFadeOutFinished += () => isUncovered = true;
        scenes.ActionFadeOut.Raise();  // has no effect if the scene is being uncovered already
        yield return Wait.Until(() => isUncovered);
    }

    private Steps CountTime()
    {
        while (true)
        {
            yield return null;
            if (!Game.isGamePaused)
            {
                currentTime += App.Current.Delta;
                Game.levelStats.timePlayed = (int)currentTime;
            }
            lazyElapsedTime += App.Current.Delta;
            if (lazyElapsedTime < LazyShineInterval || App.Current.IsAsleep) continue;
            lazyElapsedTime = 0;
            Start(LazyShine());
        }
    }

    /// <summary>Starts the time until the next shine again.</summary>
    public void ResetLazyShine() => lazyElapsedTime = 0;

    /// <summary>Runs a gleam over the solved cells, from the top right to the bottom left.</summary>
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

    /// <summary>Opens the pause popup.</summary>
    public void SetPause() => PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
}
