namespace Zimoweave;

/// <summary>
/// What may have something to show on the map, in the order in which it is asked at every visit and after every level.
/// A feature adds its check at its place; it marks a popup of the <see cref="PopupQueue"/>, or puts itself into the
/// map's queue. One that fails stops no other.
/// </summary>
public static class MapChecks
{
    private static MyPlayerSave Settings => Player.Settings;

    public static void CheckFeatures()
    {
        Run(Game.CheckDeepLinkReward);
        Run(HotStreakController.Instance.CheckActive);
        if (ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect))        // a level that ends needs its file
            Run(ChampionsLotteryController.Instance.RefreshState);
        Run(Game.CheckForFinishedQuests);
        Run(Game.CheckForFinishedAchievements);
        CheckForEvents();
        Run(CheckForRateUsPopup);
        // Still to come here: the offer against ads, collection rewards.
        Run(Player.CosmeticsSave.RefreshIndicator);
        Run(Game.RefreshQuestsIndicator);
        GameManager.RefreshAttentionIndicators.Raise();
    }

    private static void Run(Action check)
    {
        try { check(); }
        catch (Exception e) { AnalyticsController.ReportError("CheckFeatures error", e, "Unknown"); }
    }

    public static void CheckForEvents()
    {
        foreach (var check in Daily.Concat(Promo).Concat(Events).Concat(Info)) Run(check);
    }

    // The checks of each list stand in this order on purpose. An event that isn't there yet is passed over.
    private static Action Check(EventName name) => () => EventsManager.Instance.Find(name)?.Check();

    private static Action[] Daily => [Game.CheckForDailyPrize, Check(EventName.WeeklyLeaderboard)];

    [NotBuiltYet("daily offer (behind the reconversion), the club (behind bigger and better), welcome pack (last)")]
    private static Action[] Promo =>
    [
        Check(EventName.FreeGift), Check(EventName.BuyOneGetOneFree), Check(EventName.SuperSale),
        Check(EventName.ChainOffer), Check(EventName.HolidayOffer), Check(EventName.ReconversionOffer),
        Check(EventName.BiggerBetter), Check(EventName.BonusShopOffer), Check(EventName.LegacyShop),
    ];

    [NotBuiltYet("behind the clash: its notice; behind the cohort: the notice of the dice game")]
    private static Action[] Events =>
    [
        Check(EventName.DavurezizEzir), Check(EventName.NonStop), Check(EventName.AfterTheStorm),
        Check(EventName.Zimodoku), Check(EventName.RaceEvent), Check(EventName.RadizIvadure),
        Check(EventName.CoffeeCoupons), Check(EventName.ZimoClash), Check(EventName.Ravudade),
        Check(EventName.TreasureChest), Check(EventName.LavaEvent), Check(EventName.Jigsaw),
        Check(EventName.SeasonPass), Check(EventName.Vedarudo), Check(EventName.NewUserCohortConfig),
        Check(EventName.ZodedeDariduri), Check(EventName.ZodedeDariduriRework), Check(EventName.RushHour),
        Check(EventName.ZoruzaDodu), Check(EventName.SeasonalCollectionEvent), Check(EventName.AdventCalendar),
        Check(EventName.RadiviRozo),
    ];

    private static Action[] Info => [CheckForFacebookLike, CheckForInstagramFollow];

    private static void CheckForFacebookLike()
    {
        if (!Settings.claimedFacebookLikeReward && Game.currentLevel >= ConfigVariables.OnboardingFacebookUnlockLevel)
            PopupQueue.Instance.AddToActivePopup("facebook_like");
    }

    /// <summary>The first time it doesn't wait for its turn.</summary>
    private static void CheckForInstagramFollow()
    {
        const string follow = "instagram_follow";
        if (Settings.claimedInstagramFollowReward) return;
        if (Game.currentLevel < ConfigVariables.OnboardingInstagramUnlockLevel) return;
        if (PopupQueue.LastShown(follow) == default && PopupQueue.Instance.Get(follow) is { } entry)
        {
            var firstTime = new InteractionQueuedPopup(entry) { popupPlacement = PopupPlacement.Enter };
            PopupQueue.Instance.ForceAddInteraction(firstTime);
        }
        else PopupQueue.Instance.AddToActivePopup(follow);
    }

    private static void CheckForRateUsPopup()
    {
        if (SessionManager.isFirstSession || Settings.hasRated) return;
        if (Game.currentLevel <= ConfigVariables.OnboardingRateUsUnlock) return;
        if (Util.DateUtcNow - Settings.lastTimeRateUsShown.ToUniversalTime() > TimeSpan.FromDays(7))
            PopupQueue.Instance.AddToActivePopup("rate_us");
    }
}
