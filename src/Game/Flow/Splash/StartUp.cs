namespace Zimoweave;

/// <summary>
/// Defines what happens between the start of the app and the first screen in which the player can act.
/// </summary>
public static class StartUp
{
    /// <summary>The steps of the start-up, in their order. Each may depend on the ones before it.</summary>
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

    /// <summary>
    /// Initialises the state of the game again after the player's records were replaced, as at the start.
    /// </summary>
    public static void InitGameState() =>
        Array.ForEach(WaitInitServices.GameState(Player), ZimoLoadingInteraction.TryInit);

    /// <summary>
    /// Returns the scene that follows the splash screen: the level that the player continues, the map, or the player's
    /// first level. If a newcomer's first levels follow each other without the map, the next of them begins at once.
    /// </summary>
    public static Scenes Destination()
    {
        if (SaveSystem.GetData<SnapshotSave>().RegularSnapshot is { snapshotUsed: true } snapshot)
        {
            // The map hasn't been opened yet in this run. It notes its present state, so that it can later show what
            // the level has changed.
            if (Player.Chapters.GetCurrentChapter() is { } chapter)
                MapMemory.LastVisit = ChapterObject.CreateVisit(chapter);
            Game.StartLevel(snapshot.currentSnapshotLevel);
            return Scenes.GameScene;
        }
        bool isNew = !Player.IsTutorialCompleted(TutorialType.Intro)
            && !Player.IsTutorialCompleted(TutorialType.IntroOld);
        if (isNew) PrepareNewPlayer();
        else if (!EloSystemController.Instance.ShouldResumeChainOnLaunch || !Player.Currencies.HaveEnergy)
            return Scenes.LevelSelect;
        // The first tutorial comes before level 1, so it has the index -1.
        bool startsWithTutorial = isNew && !ConfigVariables.OnboardingNewChapters;
        Game.StartLevel(startsWithTutorial ? -1 : Game.currentLevel);
        return Scenes.GameScene;
    }

    private static void PrepareNewPlayer()
    {
        Player.FunnelsSave.StartFunnel(FunnelGroup.Onboarding);
        if (Player.Settings.firstInstallTriggered && ConfigVariables.EnergyABTestGroup == 1)
            Player.Currencies.Increase(Consumable.Energy, ConfigVariables.EnergyReduceBonusOnInstall,
                "reward_game_install_new_energy", "FirstOpen");
    }
}
