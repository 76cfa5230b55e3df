namespace Zimoweave;

/// <summary>
/// Checks which features have something to show on the map, at every visit and after every level, in a fixed order.
/// Live events are checked automatically; another feature adds its check here. A check marks a popup of the <see
/// cref="PopupQueue"/>, or adds something to the map's queue. If an event fails, the others are still checked.
/// </summary>
public static class MapChecks
{
    /// <summary>
    /// The events that are checked first. Of several things with the same priority, the one that was added first
    /// appears first on the map, so this order decides between them. All other events follow, so a new one needs no
    /// line here.
    /// </summary>
    private static readonly EventName[] checkedFirst =
    [
        EventName.WeeklyLeaderboard,
        EventName.FreeGift, EventName.BuyOneGetOneFree, EventName.SuperSale, EventName.ChainOffer,
        EventName.HolidayOffer, EventName.ReconversionOffer, EventName.DailyOffer, EventName.BiggerBetter,
        EventName.ZimoClubEarlyBirdBundle, EventName.BonusShopOffer, EventName.LegacyShop, EventName.WelcomePack,
        EventName.DavurezizEzir, EventName.NonStop, EventName.AfterTheStorm, EventName.Zimodoku, EventName.RaceEvent,
        EventName.RadizIvadure, EventName.CoffeeCoupons, EventName.ZimoClash, EventName.Ravudade,
        EventName.TreasureChest, EventName.LavaEvent, EventName.Jigsaw, EventName.SeasonPass, EventName.Vedarudo,
        EventName.ZodedeDariduri, EventName.ZodedeDariduriRework, EventName.RushHour,
        EventName.ZoruzaDodu, EventName.SeasonalCollectionEvent, EventName.AdventCalendar, EventName.RadiviRozo,
    ];

    private static MyPlayerSave Settings => Player.Settings;

    public static void CheckFeatures()
    {
        Guard(() =>
        {
            Game.CheckDeepLinkReward();
            HotStreakController.Instance.CheckActive();
            // The raffle loads its next level here, but a level that is just ending still needs the old one.
            if (GameManager.IsOnMap) ChampionsLotteryController.Instance.RefreshState();
            Game.CheckForFinishedQuests();
            Game.CheckForFinishedAchievements();
            CheckForEvents();
            if (Game.currentLevel > ConfigVariables.OnboardingRateUsUnlock) CheckForRateUsPopup();
            CheckScheduled();
            EventsManager.Get<BonusShopOfferController>().RefreshIndicator();
            Player.CosmeticsSave.RefreshIndicator();
            Game.RefreshQuestsIndicator();
        });
        GameManager.RefreshAttentionIndicators.Raise();
    }

    private static void Guard(Action checks)
    {
        try { checks(); }
        catch (Exception e) { AnalyticsController.ReportError("CheckFeatures error", e, "Unknown"); }
    }

    public static void CheckForEvents()
    {
        var events = EventsManager.Instance;
        Game.EventsCheckedDay = Util.Day;
        Game.CheckForDailyPrize();
        NewUserCohortController.Instance.CheckNewUserCohortConfig();
        Guard(OnboardingEvents.ContinueFromOtherDevice);
        var names = checkedFirst.Union(events.All.Select(liveEvent => liveEvent.Name));
        foreach (var name in names) Guard(() => events.Find(name)?.UpdateRun());
        if (!Device.Instance.IsPhone) return;
        CheckForFacebookLike();
        CheckForInstagramFollow();
    }

    private static void CheckForFacebookLike()
    {
        if (!Settings.claimedFacebookLikeReward && Game.currentLevel >= ConfigVariables.OnboardingFacebookUnlockLevel)
            PopupQueue.Instance.AddToActivePopup("facebook_like");
    }

    /// <summary>Adds the popup about the Instagram page. The first time, it doesn't wait for its turn.</summary>
    private static void CheckForInstagramFollow()
    {
        const string popupId = "instagram_follow";
        if (Settings.claimedInstagramFollowReward) return;
        if (Game.currentLevel < ConfigVariables.OnboardingInstagramUnlockLevel) return;
        if (PopupQueue.LastShown(popupId) == default && PopupQueue.Instance.Get(popupId) is { } entry)
        {
            var firstTime = new InteractionQueuedPopup(entry) { popupPlacement = PopupPlacement.Enter };
            PopupQueue.Instance.ForceAddInteraction(firstTime);
        }
        else PopupQueue.Instance.AddToActivePopup(popupId);
    }

    /// <summary>
    /// Notes what becomes due once, after a certain level. It stays due until the player has seen it.
    /// </summary>
    public static void ScheduleAfterLevel(int passedLevel)
    {
        bool isAccountPromptDue = passedLevel == ConfigVariables.OnboardingAccountSyncUnlock;
        bool isAvatarTutorialDue = passedLevel == ConfigVariables.LevelsBeforeAvatars;
        if (!isAccountPromptDue && !isAvatarTutorialDue) return;
        Settings.accountPromptWaits |= isAccountPromptDue;
        Settings.avatarLessonWaits |= isAvatarTutorialDue;
        Settings.Save();
    }

    private static void CheckScheduled()
    {
        if (Settings.accountPromptWaits && Util.IsInternetEnabled && string.IsNullOrEmpty(Player.PlatformID))
            Game.AddMapInteraction(new InteractionShowAccountSyncPopupLater());
        if (Settings.avatarLessonWaits && !Player.IsTutorialCompleted(TutorialType.Avatar))
            Game.AddMapInteraction(new InteractionAvatarTutorial());
    }

    private static bool IsRatingDue => !SessionManager.isFirstSession && !Settings.hasRated
        && Util.DateUtcNow - Settings.lastTimeRateUsShown.ToUniversalTime() > TimeSpan.FromDays(7);

    public static void CheckForRateUsPopup()
    {
        if (IsRatingDue) PopupQueue.Instance.AddToActivePopup("rate_us", () => IsRatingDue);
    }
}
