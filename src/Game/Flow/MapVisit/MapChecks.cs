namespace Zimoweave;

/// <summary>
/// What may have something to show on the map, in the order in which it is asked at every visit and after every level.
/// A feature adds its check at its place; it marks a popup of the <see cref="PopupQueue"/>, or puts itself into the
/// map's queue. One that fails stops no other.
/// </summary>
public static class MapChecks
{
    private static GameManager Game => GameManager.Instance;
    private static MyPlayerSave Settings => Game.playerInfo.Settings;

    public static void CheckFeatures()
    {
        Log.Guard(Game.CheckDeepLinkReward, nameof(MapChecks));
        // Still to come here: streak, statistics, raffle, segmented events, quests, achievements.
        CheckForEvents();
        Log.Guard(CheckForRateUsPopup, nameof(MapChecks));
        // Still to come here: the offer against ads, collection rewards.
        GameManager.RefreshAttentionIndicators.Raise();
    }

    public static void CheckForEvents()
    {
        foreach (var check in Daily.Concat(Promo).Concat(Events).Concat(Info)) Log.Guard(check, nameof(MapChecks));
    }

    // The checks of each list stand in the order in which its text names them.
    [NotBuiltYet("daily prize, weekly leaderboard")]
    private static Action[] Daily => [];

    [NotBuiltYet("free gift, two for one, super sale, chain offer, holiday offer, reconversion, daily offer, " +
        "bigger and better, the club, bonus shop, legacy shop, welcome pack")]
    private static Action[] Promo => [];

    [NotBuiltYet("submarine, endless, storm, Zimodoku, race, honey harvest, coupons, clash and its notice, pet, " +
        "treasure chest, lava, jigsaw, season pass, dice game, cohort, dice notice, meltdown, cones, rush hour, " +
        "rocket, collection, calendar, flowers")]
    private static Action[] Events => [];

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
