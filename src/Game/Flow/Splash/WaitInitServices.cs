namespace Zimoweave;

/// <summary>
/// Starts the services, once in each run of the app, and then initialises the state of the game. Later lines may depend
/// on earlier ones. If one fails, the error is reported and the others follow.
/// </summary>
public sealed class WaitInitServices() : ZimoLoadingInteraction("loading_game")
{
    private sealed class Started { public bool Services; }

    public override void Run()
    {
        if (!App.Get<Started>().Services) Array.ForEach(Services(Player), TryInit);
        App.Get<Started>().Services = true;
        Game.Start(InitGameState());
    }

    /// <summary>Does only as much in each frame as there is time for, so that the loading bar keeps moving.</summary>
    private Steps InitGameState()
    {
        foreach (var initializer in GameState(Player))
        {
            TryInit(initializer);
            if (!App.Current.HasTimeLeft) yield return null;
        }
        onFinish();
    }

    private static Func<Action>[] Services(MyPlayer player) =>
    [
        () => player.PurchaseHistorySave.Init,
        () => CompensateForReset,
        () => ReportLogin,
        () => AdsController.Instance.Init,
        () => NotificationController.Instance.Init,
        () => SupportDeskManager.Instance.Init,
        () => TimerManager.Instance.Init,
        () => ListenForReturn,
    ];

    private static void ListenForReturn()
    {
        Game.Listen(WebServiceController.Instance.PlayerReturned, Game.ForgetUnpaidGifts);
        Game.Listen(AppFocusManager.Instance.onAppFocusBack, Game.CheckSupportToolChanges);
        Game.Listen(AppFocusManager.Instance.onAppFocusBack, Game.CheckDeepLinkReward);
    }

    internal static Func<Action>[] GameState(MyPlayer player) =>
    [
        () => PopupQueue.Instance.InitializeQueue,
        () => player.Chapters.CheckChapterOnboardingNewLevels,
        () => player.AdsSave.Init,
        () => StreakController.Instance.Init,
        () => player.CustomUserHistorySave.Init,
        () => player.Tutorials.Init,
        () => player.Stats.Init,
        () => NewUserCohortController.Instance.CheckNewUserCohortConfig,
        () => ABTestController.Instance.Init,
        () => EloSystemController.Instance.LoadLevelIndex,
        () => EloSystemController.Instance.CheckActivateEloSystem,
        () => player.CreateChapterModelCache,
        () => player.FitMissionsToContent,
        () => player.DailyPrize.Init,
        () => player.Achievements.Init,
        () => player.CosmeticsSave.Init,
        () => Game.CheckResetHelper,
        () => player.Settings.CheckUpdateVersion,
        () => player.Levels.CheckHotStreakReset,
        () => HotStreakController.Instance.CheckActive,                 // here, because a level may open before the map
        () => ChampionsLotteryController.Instance.RefreshState,         // an update may have brought new chapters
        () => MapChecks.CheckForEvents,
        () => player.DailyQuests.Init,
        () => player.Currencies.InitializeEnergy,
        () => StreakController.Instance.CheckReinstall,
        () => PopupQueue.Instance.AddToEnterInteraction,
        () => Game.CheckSupportToolChanges,
        () => player.RunFullLocalSave,
        () => player.Settings.ClearFlags,
    ];

    private static void CompensateForReset()
    {
        var player = Player;
        if (!player.justResetProgress) return;
        Game.AddMapInteraction(new InteractionResetProgressRewardLater(1000));
        new ResetPlayerProgressEvent(player.levelsBeforeReset, player.coinsBeforeReset).Send();
        player.ClearResetStats();
    }

    private static void ReportLogin()
    {
        const UserStateEvent.UserStateTriggerType login = UserStateEvent.UserStateTriggerType.Login;
        new UserStateEvent(login, AnalyticGroupUsageType.UseCurrentGroup).Send();
        new UserStateEventCollector(login, AnalyticGroupUsageType.UseCurrentGroup).Send();
    }
}
