namespace Zimoweave;

/// <summary>Ends a tutorial that is finished, skipped or left.</summary>
public sealed partial class Tutorial
{
    private const float SecondsToLookAtBoard = 1.4f;
    private const int BoostersInGift = 3;

    private RewardParam? gift;

    public void SkipTutorial()
    {
        isSkipped = true;
        FinishTutorial();
    }

    /// <summary>Skips the tutorial, but still runs the actions of its last step.</summary>
    public void AutoAdvanceThroughSteps()
    {
        isSkipped = true;
        if (overide != null) overide.TriggerAutoSkip();
        else FinishTutorial();
    }

    public void DEBUG_FinishTutorial() => SkipTutorial();

    /// <summary>
    /// Ends the tutorial; only the first call counts. Its reward is saved together with the fact that it is finished.
    /// </summary>
    public void FinishTutorial()
    {
        if (isFinished) return;
        isFinished = true;
        isShowing = false;
        new TutorialFinishEvent(tutorialType, isSkipped, stepCounter, Game.currentLevel + 1).Send();
        if (tutorialType != TutorialType.None)
        {
            AttributionManager.LogTutorialPassed(tutorialType);
            if (tutorialType is TutorialType.Intro or TutorialType.IntroOld)
                MediationEventTracker.TrackEvent("tutorial_complete");
            if (Player.Tutorials.MarkFinished(this)) GiveRewardsOnFinish();
        }
        CleanUp();
        Start(FinishActions());
    }

    /// <summary>Ends the tutorial because the player leaves the level. It will come again.</summary>
    public void QuitTutorial()
    {
        if (!isShowing) return;
        isFinished = true;
        isShowing = false;
        CleanUp();
    }

    private void CleanUp()
    {
        overide?.Cleanup();
        Clear();
        SetDefaultGameValues();
    }

    protected override void OnEnd()
    {
        isFinished = true;
        overide?.Cleanup();
        if (!LeavesScene) Layer?.Remove();  // on a board of its own, the picture stays until the scene changes
        base.OnEnd();
    }

    /// <summary>
    /// Gives the player some boosters after the tutorial about a booster, if it was played for the first time.
    /// </summary>
    private void GiveRewardsOnFinish()
    {
        var (booster, placement) = tutorialType switch
        {
            TutorialType.BoosterShovel => (Consumable.BoosterShovel, "tutorial_shovel_complete"),
            TutorialType.BoosterRockets => (Consumable.BoosterRocket, "tutorial_rockets_complete"),
            TutorialType.BoosterPaint => (Consumable.BoosterPaint, "tutorial_booster_paint_complete"),
            _ => (Consumable.None, ""),
        };
        if (booster == Consumable.None) return;
        Player.Currencies.Increase(booster, BoostersInGift, "tutorial_" + tutorialType, placement);
        gift = new RewardParam([new Reward(booster, BoostersInGift)]);
        onTutorialFinished += () => BoosterMenuUi.RefreshBoosterUi.Raise(booster);
    }

    /// <summary>Gives the board and its buttons back to the player.</summary>
    private void SetDefaultGameValues()
    {
        currentStep?.RemoveListenersForButton();
        UnlockBoard();
        if (GameCanvasManager.Current is not { } canvas) return;
        canvas.SetSkipTutorialButton(null);
        if (LeavesScene) return;
        canvas.EnablePauseMenuButton(true);
        canvas.EnableCrossButton(true);
        canvas.EnableBoosterButtons(true);
    }

    /// <summary>Shows the whole board, and unlocks it.</summary>
    internal void UnlockBoard()
    {
        Board.shouldAutoFillRow = true;
        Board.shouldAutoFillColumn = true;
        LockAllBut(null);
        foreach (var cell in Board.Cells) cell.Show(true);
        foreach (var strip in Board.PairHolders)
        {
            strip.Show(true);
            strip.IsInteractable = true;
        }
    }

    /// <summary>
    /// Locks all cells except these and the solved ones; null unlocks all. A drag stops at a locked cell, but may go
    /// over solved ones.
    /// </summary>
    internal void LockAllBut(List<Vector2Int>? openCells)
    {
        foreach (var cell in Board.Cells)
            cell.isLockTile = openCells != null && !cell.IsSolved() && !openCells.Contains(cell.TileIndex);
    }

    /// <summary>True if the tutorial has a board of its own, and leads on to a level or to the map.</summary>
    internal bool LeavesScene => IsReplay || playRegularLevelOnComplete || openSceneOnComplete != Scenes.SplashScreen;

    private Steps FinishActions()
    {
        if (gift != null) yield return Start(ShowGift(gift));
        yield return Wait.Until(() => !PopupManager.Instance.IsPopupOpened(PopupType.Reward));
        if (!isSkipped) yield return Wait.RealSeconds(finishDelay);
        bool isShovel = tutorialType == TutorialType.BoosterShovel;
        // The tutorial about lives always follows the one about the shovel.
        if (isShovel && !ConfigVariables.UseOldTutorials) Player.Tutorials.SetInstance("Lives");
        onTutorialFinished?.Invoke();  // ends this tutorial, so nothing below may wait
        if (IsReplay) ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        else if (playRegularLevelOnComplete) PlayRegularLevel();
        else if (openSceneOnComplete != Scenes.SplashScreen) OpenScene();
        else TileManager.OnIngameTutorialFinished.Raise();
    }

    /// <summary>Shows the reward, after some time to look at what the booster has done.</summary>
    private Steps ShowGift(RewardParam reward)
    {
        using var inputBlock = BlockInput("lessonGift");
        if (!isSkipped) yield return Wait.Seconds(SecondsToLookAtBoard);
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, reward);
    }

    /// <summary>Starts the level itself as soon as the tutorial's board is out of sight.</summary>
    private static void PlayRegularLevel() => ZimoSceneManager.Instance.ChangeSceneWhenLoaded(
        Scenes.GameScene, covered: () => Game.StartLevel(Game.currentLevel));

    private void OpenScene()
    {
        bool isIntro = tutorialType is TutorialType.Intro or TutorialType.IntroOld;
        bool isChained = isIntro && EloSystemController.Instance.ShouldChainNextLevel;
        if (isChained && Player.Currencies.HaveEnergy) PlayRegularLevel();
        else ZimoSceneManager.Instance.ChangeSceneWhenLoaded(isIntro ? Scenes.LevelSelect : openSceneOnComplete);
    }
}
