using System.Globalization;

namespace Zimoweave;

// Reports to the attribution service how far players get, for the advertisers who brought them.
public sealed partial class AttributionManager
{
    private const int MaxPending = 50;

    private static readonly int[] reportedLevels =
    [
        3, 6, 9, 10, 14, 20, 21, 28, 30, 40, 47, 50, 54, 65, 75, 90, 110, 120, 135, 150, 180, 240, 308, 360, 420, 477,
        500, 600, 750, 950, 1000, 1250, 1700, 2300, 2800, 3500, 4500, 7000,
    ];
    /// <summary>Products whose purchase is not reported. All others are reported by their names.</summary>
    private static readonly string[] unreportedProducts = ["florrin_4_1", "florrin_4_2", "florrin_4_3", "florrin_5_3"];
    /// <summary>Offers whose products are reported by their full names.</summary>
    private static readonly string[] offers = ["supersale", "buyonegetonefree", "dailyoffer", "welcome"];

    /// <summary>The events from before the start of the service.</summary>
    private readonly Queue<(string Name, NamedValues Values)> pendingEvents = [];
    private int adsWatched, adsClicked;

    public bool SdkStarted { get; private set; }

    /// <summary>
    /// Reports an event. While debugging it is only logged, so that a test never looks like a player.
    /// </summary>
    private static void TrackEvent(string name, params NamedValues values)
    {
        if (unreportedProducts.Contains(name)) return;
        if (DebugLogger.IsDebugActive)
            DebugLogger.Log(LoggingTopic.Analytics, $"AF {name} - {JsonLine.Write(values)}");
        else if (Instance.SdkStarted)
            AnalyticsGateway.Send(AnalyticsService.attribution, name, values);
        else if (Instance.pendingEvents.Count < MaxPending)
            Instance.pendingEvents.Enqueue((name, values));
    }

    // ---- progress
    private static void LogLevelPassed(LevelStats level)
    {
        if (level is { passed: true, gameMode: GameMode.Regular } && reportedLevels.Contains(level.levelNumber))
            TrackEvent($"level_{level.levelNumber}");
    }

    public static void LogChapterPassed(int chapter) => TrackEvent("chapter_passed", ("chapter_number", $"{chapter}"));

    public static void LogTutorialPassed(TutorialType tutorial) => TrackEvent("tutorial_passed",
        ("tutorial_type", $"{tutorial}"), ("tutorials_passed", $"{Player.Tutorials.CompletedTutorialsIds.Count}"));

    /// <summary>Reports that a new player has played for a long time on the first day.</summary>
    public static void LogDay0Engagement() => TrackEvent("engaged_40min_chd0");

    // ---- coins
    public static void LogCoinSpendOnEnergy(int coins) => TrackEvent("coinspend_energy", ("amount_spent", $"{coins}"));

    /// <param name="kind">"regular", "timed" or "bee".</param>
    public static void LogCoinSpendOnLevelFail(int coins, string kind) => TrackEvent("coinspend_levelfail",
        ("amount_spent", $"{coins}"), ("level_number", $"{Game.currentLevel}"), ("level_type", kind));

    public static void LogCoinSpendOnBooster(int coins, Consumable booster) =>
        TrackEvent("coinspend_booster", ("amount_spent", $"{coins}"), ("booster_type", $"{booster}"));

    public static void LogCoinSpendOnEventTickets(int coins, string eventName) =>
        TrackEvent("coinspend_eventtickets", ("amount_spent", $"{coins}"), ("live_event_name", eventName));

    // ---- money
    /// <summary>
    /// Reports a purchase. Call it before the player is marked as a payer, because the first purchase is recognised by
    /// that.
    /// </summary>
    public static void LogInAppPurchase(string kind, OwedPurchase bought)
    {
        string paid = bought.paid.ToString("0.0#####", CultureInfo.InvariantCulture);
        TrackEvent("af_purchase", ("af_revenue", paid), ("af_price", paid), ("af_content_type", kind),
            ("af_content_id", bought.product), ("af_quantity", "1"), ("af_currency", bought.currency),
            ("af_order_id", bought.transaction));
        if (!Player.Settings.payer) TrackEvent("first_purchase", ("current_level", $"{Game.currentLevel + 1}"));
        const string FirstPurchaseKey = KeyPrefix + "firstPurchasePerInstall";
        if (Store.GetInt(FirstPurchaseKey) == 0)
        {
            Store.Set(FirstPurchaseKey, 1);
            TrackEvent("first_purchase_install");
        }
        var (offer, tier) = OfferOf(bought.product);
        TrackEvent(offer, ("package_tier", tier));
    }

    /// <summary>Returns the name by which the offer is reported, and its size.</summary>
    private static (string Offer, string Tier) OfferOf(string product)
    {
        string lastCharacter = product[^1..];
        if (product.Contains("holidayoffer")) return ("holidayoffer", lastCharacter);
        if (product.Contains("chainoffer"))
        {
            string digits = string.Concat(product.Where(char.IsAsciiDigit));
            return ("chainoffer", digits == "" ? "0" : digits);
        }
        if (offers.Any(product.Contains)) return (product, lastCharacter);
        if (product.Contains("gold")) return ("n_gold", lastCharacter);
        return (product, "0");
    }

    // ---- ads
    private void OnAdStep(AdStep step, AdShowing? show)
    {
        if (step == AdStep.Watched)
        {
            TrackEvent("af_ad_view", ("af_adrev_ad_type", show!.IsRewarded ? "rewarded_video" : show.Type));
            TrackEvent("ad_watched", ("placement", show.Placement));
            adsWatched++;
            ReportCount("ads_watched", adsWatched, GameConstants.adsWatchedAnalyticsTriggers);
        }
        if (step is AdStep.Clicked or AdStep.ClickedAgain)
        {
            adsClicked++;
            ReportCount("ads_clicked", adsClicked, GameConstants.adsClickedAnalyticsTriggers);
        }
    }

    private static void ReportCount(string name, int count, IEnumerable<int> triggers)
    {
        if (!triggers.Contains(count)) return;
        TrackEvent(name + "_in_session", ("count", $"{count}"));
        if (Player.DaysSinceInstall < 1) TrackEvent(name + "_in_session_first_day", ("count", $"{count}"));
    }

    private static void LogAdRevenue(AdImpression impression)
    {
        var ad = impression.Ad;
        if (ad.Revenue > 0)
            TrackEvent("ad_revenue", ("network", ad.Network), ("mediation", AdsController.Instance.AdServingName),
                ("currency", "USD"), ("revenue", ad.Revenue), ("ad_type", ad.Format));
    }
}
