namespace Zimoweave;

/// <summary>
/// Starts the services, once for each run of the app, and then brings the player's state up to date. Later lines read
/// what earlier ones set up; what fails is reported and passed over.
/// </summary>
public sealed class WaitInitServices() : ZimoLoadingInteraction("loading_game")
{
    private sealed class Started { public bool Services; }

    public override void Run()
    {
        if (!App.One<Started>().Services) Array.ForEach(Services(Player), TryInit);
        App.One<Started>().Services = true;
        Game.Start(BringUpToDate());
    }

    /// <summary>Some in each frame: the bar moves meanwhile.</summary>
    private Steps BringUpToDate()
    {
        foreach (var call in GameState(Player))
        {
            TryInit(call);
            if (!App.Current.HasTime) yield return null;
        }
        onFinish();
    }

    private static Func<Action>[] Services(MyPlayer player) =>
    [
        () => player.PurchaseHistorySave.Init,
        () => MakeGoodForReset,
        () => ReportLogin,
        () => AdsController.Instance.Init,
        () => NotificationController.Instance.Init,
        () => SupportDeskManager.Instance.Init,
        () => TimerManager.Instance.Init,
        () => HearOfReturns,
    ];

    private static void HearOfReturns()
    {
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
        () => HotStreakController.Instance.CheckActive,                 // a level may come before the map
        () => ChampionsLotteryController.Instance.RefreshState,         // new chapters may have come
        () => MapChecks.CheckForEvents,
        () => player.DailyQuests.Init,
        () => player.Currencies.InitializeEnergy,
        () => StreakController.Instance.CheckReinstall,
        () => PopupQueue.Instance.AddToEnterInteraction,
        () => Game.CheckSupportToolChanges,
        () => player.RunFullLocalSave,
        () => player.Settings.ClearFlags,
    ];

    private static void MakeGoodForReset()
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
