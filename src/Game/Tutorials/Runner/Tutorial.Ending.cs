namespace Zimoweave;

/// <summary>How a lesson ends: learnt, skipped or left.</summary>
public sealed partial class Tutorial
{
    private const float LookAtBoard = 1.4f;

    private RewardParam? gift;

    public void SkipTutorial()
    {
        isSkipped = true;
        FinishTutorial();
    }

    /// <summary>As well, but the last of its actions are carried out.</summary>
    public void AutoAdvanceThroughSteps()
    {
        isSkipped = true;
        if (overide != null) overide.TriggerAutoSkip();
        else FinishTutorial();
    }

    public void DEBUG_FinishTutorial() => SkipTutorial();

    /// <summary>Once. What it gives, and that it is over, reach the disk together.</summary>
    public void FinishTutorial()
    {
        if (isFinished) return;
        (isFinished, isShowing) = (true, false);
        new TutorialFinishEvent(tutorialType, isSkipped, stepCounter, Game.currentLevel + 1).Send();
        if (tutorialType != TutorialType.None)
        {
            AttributionManager.LogTutorialPassed(tutorialType);
            if (tutorialType is TutorialType.Intro or TutorialType.IntroOld)
                MediationEventTracker.TrackEvent("tutorial_complete");
            if (Player.Tutorials.Record(this)) GiveRewardsOnFinish();
        }
        TakeDown();
        Start(FinishActions());
    }

    /// <summary>The player leaves the level: the lesson comes again.</summary>
    public void QuitTutorial()
    {
        if (!isShowing) return;
        (isFinished, isShowing) = (true, false);
        TakeDown();
    }

    private void TakeDown()
    {
        overide?.Cleanup();
        Clear();
        SetDefaultGameValues();
    }

    protected override void OnEnd()
    {
        isFinished = true;
        overide?.Cleanup();
        if (!LeavesScene) Layer?.Remove();          // the picture that was found is seen until the scene has gone
        base.OnEnd();
    }

    /// <summary>A lesson about a booster gives some of them, when the player has it for the first time.</summary>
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
        Player.Currencies.Increase(booster, 3, "tutorial_" + tutorialType, placement);
        gift = new RewardParam([new Reward(booster, 3)]);
        onTutorialFinished += () => BoosterMenuUi.RefreshBoosterUi.Raise(booster);
    }

    /// <summary>The board and its buttons are the player's again.</summary>
    private void SetDefaultGameValues()
    {
        currentStep?.RemoveListenersForButton();
        GiveBoard();
        if (GameCanvasManager.Current is not { } canvas) return;
        canvas.SetSkipTutorialButton(null);
        if (LeavesScene) return;
        canvas.EnablePauseMenuButton(true);
        canvas.EnableCrossButton(true);
        canvas.EnableBoosterButtons(true);
    }

    /// <summary>All of it is seen, and can be played.</summary>
    internal void GiveBoard()
    {
        (Board.shouldAutoFillRow, Board.shouldAutoFillColumn) = (true, true);
        LockAllBut(null);
        foreach (var cell in Board.Cells) cell.Show(true);
        foreach (var strip in Board.PairHolders)
        {
            strip.Show(true);
            strip.IsInteractable = true;
        }
    }

    /// <summary>A locked cell stops the finger; over solved ones it may slide. None: all are free.</summary>
    internal void LockAllBut(List<Vector2Int>? open)
    {
        foreach (var cell in Board.Cells)
            cell.isLockTile = open != null && !cell.IsSolved() && !open.Contains(cell.TileIndex);
    }

    /// <summary>It has a board of its own, and leads on to a level or to the map.</summary>
    internal bool LeavesScene => IsReplay || playRegularLevelOnComplete || openSceneOnComplete != Scenes.SplashScreen;

    private Steps FinishActions()
    {
        if (gift != null) yield return Start(ShowGift(gift));
        yield return Wait.Until(() => !PopupManager.Instance.IsPopupOpened(PopupType.Reward));
        if (!isSkipped) yield return Wait.RealSeconds(finishDelay);
        bool isShovel = tutorialType == TutorialType.BoosterShovel;
        if (isShovel && !ConfigVariables.UseOldTutorials) Player.Tutorials.SetInstance("Lives");
        onTutorialFinished?.Invoke();                               // it ends this lesson: from here on nothing waits
        if (IsReplay) ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        else if (playRegularLevelOnComplete) PlayRegularLevel();
        else if (openSceneOnComplete != Scenes.SplashScreen) OpenScene();
        else TileManager.OnIngameTutorialFinished.Raise();
    }

    /// <summary>What the booster did is looked at first.</summary>
    private Steps ShowGift(RewardParam gift)
    {
        using var block = BlockInput("lessonGift");
        if (!isSkipped) yield return Wait.Seconds(LookAtBoard);
        PopupManager.Instance.ShowPopupNow(PopupType.Reward, gift);
    }

    /// <summary>The level itself begins when the lesson's board is out of sight.</summary>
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
