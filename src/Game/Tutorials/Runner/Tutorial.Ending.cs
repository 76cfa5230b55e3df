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

    public void DEBUG_FinishTutorial() => SkipTutorial();

    /// <summary>Once. What it gives, and that it is over, reach the disk together.</summary>
    public void FinishTutorial()
    {
        if (isFinished) return;
        (isFinished, isShowing) = (true, false);
        new TutorialFinishEvent(tutorialType, isSkipped, stepCounter, Game.currentLevel + 1).Send();
        AttributionManager.LogTutorialPassed(tutorialType);
        if (tutorialType is TutorialType.Intro or TutorialType.IntroOld)
            MediationEventTracker.TrackEvent("tutorial_complete");
        GiveRewardsOnFinish();
        Player.Tutorials.Record(this);
        Clear();
        SetDefaultGameValues();
        Start(FinishActions());
    }

    /// <summary>The player leaves the level: the lesson comes again.</summary>
    public void QuitTutorial()
    {
        if (!isShowing) return;
        (isFinished, isShowing) = (true, false);
        Clear();
        SetDefaultGameValues();
    }

    /// <summary>A lesson about a booster gives some of them.</summary>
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
        (Board.shouldAutoFillRow, Board.shouldAutoFillColumn) = (true, true);
        foreach (var cell in Board.Cells)
        {
            cell.isLockTile = false;
            cell.Show(true);
        }
        foreach (var strip in Board.PairHolders)
        {
            strip.Show(true);
            strip.IsInteractable = true;
        }
        if (GameCanvasManager.Current is not { } canvas) return;
        canvas.SetSkipTutorialButton(null);
        if (LeavesScene) return;
        canvas.EnablePauseMenuButton(true);
        canvas.EnableCrossButton(true);
        canvas.EnableBoosterButtons(true);
    }

    private bool LeavesScene => playRegularLevelOnComplete || openSceneOnComplete != Scenes.SplashScreen;

    private Steps FinishActions()
    {
        if (gift != null) yield return Start(ShowGift(gift));
        yield return Wait.Until(() => !PopupManager.Instance.IsPopupOpened(PopupType.Reward));
        if (!isSkipped) yield return Wait.RealSeconds(finishDelay);
        onTutorialFinished?.Invoke();                               // it ends this lesson: from here on nothing waits
        if (playRegularLevelOnComplete) PlayRegularLevel();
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
