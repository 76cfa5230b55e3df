namespace Zimoweave;

/// <summary>One showing of an ad, from the tap to its end, with the values that all reports about it share.</summary>
/// <param name="limit">The limit of the offer, as reported to analytics.</param>
/// <param name="limitCounter">How many ads were seen within that limit.</param>
public sealed class AdShowing(AdPlacement placement, bool isRewarded, int limit = 0, int limitCounter = 0)
{
    private readonly DateTime startTime = Util.DateNow;

    public string Placement { get; } = $"{placement}";
    public bool IsRewarded => isRewarded;
    public string Type => isRewarded ? "rewarded" : "interstitial";
    public int Limit => limit;
    public int LimitCounter => limitCounter;
    /// <summary>The scene in which the ad was started.</summary>
    public string Scene { get; } = CurrentScene;
    private static string CurrentScene => ZimoSceneManager.Instance.GetActiveSceneName();
    public int SecondsWatched => (int)(Util.DateNow - startTime).TotalSeconds;

    /// <summary>The name of the network that delivered the ad.</summary>
    public string Provider { get; set; } = "";
    /// <summary>The network's ad. Null for a house ad.</summary>
    public NetworkAd? Ad { get; set; }

    /// <summary>The values with which all reports to the game's own analytics begin.</summary>
    internal NamedValues CollectorValues =>
    [
        ("placement", Placement.ToLowerInvariant()), ("screen", CurrentScene), ("rewarded", IsRewarded),
        ("daily_count", Player.dailyAdsWatched), ("mediation", Provider),
    ];

    /// <summary>Reports that the ad is over. The two analytics services get different events.</summary>
    public void ReportWatched(bool isPaid)
    {
        if (isPaid) new AdWatchedEvent(this).Send();
        new AdWatchedTrackerEvent(this, isPaid).Send();
        if (isPaid) AdsController.Instance.OnAdStep.Raise(AdStep.Watched, this);
    }
}

/// <summary>The steps of an ad, for services that measure ads.</summary>
public enum AdStep { NetworkStarted, Opportunity, Started, Viewed, Clicked, ClickedAgain, Watched }

/// <summary>One view of an ad, for which the network has paid.</summary>
public sealed record AdImpression(NetworkAd Ad, AdKind Kind, AdShowing? Show)
{
    /// <summary>The values in the form that the backend expects.</summary>
    public NamedValues Parameters =>
    [
        ("ad_placement", Ad.Placement.ToLowerInvariant()), ("ad_placement_group", Show?.Scene ?? "X"),
        ("ad_provider", AdsController.Instance.BuildAdProviderName(Ad.Network)), ("ad_type", $"{Kind}"),
        ("limit", Show?.Limit ?? 0), ("limit_counter", Show?.LimitCounter ?? 0), ("crosspromo", ""),
        ("custom_ad_revenue_usd", Ad.Revenue), ("custom_precision", Ad.Precision),
        ("custom_creative_id", Ad.CreativeId), ("custom_ad_revenue_usd_lifetime", 0),
    ];
}
