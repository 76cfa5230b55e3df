namespace Zimoweave;

/// <summary>What happens between the app's icon and the first screen that is played.</summary>
public static class StartUp
{
    /// <summary>The steps, in their order: each may rely on those before it.</summary>
    public static ZimoLoadingInteraction[] LoadingSteps() =>
    [
        new InteractionLoadingLocalization(),
        new DatabaseGetConfig(),
        new SetActiveSeasonalitySkin(),
        new InteractionLoadingAcceptTC(),
        new InteractionGoogleConsent(),
        new WaitGetUniqueID(),
        new InteractionStartAudience(),
        new DatabaseGetNewUserCohort(),
        new InteractionLoadingABTestData(),
        new InteractionRunFullLocalSave(),
        new InteractionCheckDataDeletion(),
        new InteractionDataDeletion(),
        new CheckForcedUpdate(),
        new DatabaseLoad(),
        new WaitInitAnalytics(),
        new InitStore(),
        new WaitInitRemoteConfig(),
        new DatabaseGetEventConfigs(),
        new DatabaseGetLiveEvents(),
        new InteractionCreateChapterModelCache(),
        new DatabaseGetInGameMessages(),
        new WaitInitServices(),
        new UpdateCompetitiveData(),
        new InteractionEloStartingSkill(),
        new InteractionContinueLevel(),
    ];

    /// <summary>The player's records were replaced after the start: all begins as it would have in it.</summary>
    public static void BringUpToDate() =>
        Array.ForEach(WaitInitServices.GameState(Player), ZimoLoadingInteraction.TryInit);

    /// <summary>
    /// Where the player goes when everything is ready: on with the level they left, to the map, or into their first
    /// level.
    /// </summary>
    public static Scenes Destination()
    {
        if (SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true } snapshot)
        {
            // The map hasn't been seen yet: what the level wins is to arrive there.
            if (Player.Chapters.GetCurrentChapter() is { } chapter) MapMemory.LastVisit = ChapterObject.Look(chapter);
            Game.StartLevel(snapshot.currentSnapshotLevel);
            return Scenes.GameScene;
        }
        bool isNew = !Player.IsTutorialCompleted(TutorialType.Intro)
            && !Player.IsTutorialCompleted(TutorialType.IntroOld);
        if (!isNew && !(EloSystemController.Instance.ShouldResumeChainOnLaunch
            && Player.Currencies.HaveEnergy)) return Scenes.LevelSelect;
        if (isNew) Player.FunnelsSave.StartFunnel(FunnelGroup.Onboarding);
        if (isNew && Player.Settings.firstInstallTriggered && ConfigVariables.EnergyABTestGroup == 1)
            Player.Currencies.Increase(Consumable.Energy, ConfigVariables.EnergyReduceBonusOnInstall,
                "reward_game_install_new_energy", "FirstOpen");
        bool isBeforeFirst = isNew && !ConfigVariables.OnboardingNewChapters;    // the first lesson is no level yet
        Game.StartLevel(isBeforeFirst ? -1 : Game.currentLevel);
        return Scenes.GameScene;
    }
}
