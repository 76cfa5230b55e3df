namespace Zimoweave;

/// <summary>One showing of a film, from the tap to its end: what all reports of it have in common.</summary>
/// <param name="limit">How often it is offered, as far as analytics asks, and how often it was seen.</param>
public sealed class AdShow(AdPlacement placement, bool isRewarded, int limit = 0, int limitCounter = 0)
{
    private readonly DateTime begun = Util.DateNow;

    public string Placement { get; } = $"{placement}";
    public bool IsRewarded => isRewarded;
    public string Type => isRewarded ? "rewarded" : "interstitial";
    public int Limit => limit;
    public int LimitCounter => limitCounter;
    /// <summary>Where the player was when it began.</summary>
    public string Scene { get; } = Screen;
    public static string Screen => ZimoSceneManager.Instance.GetActiveSceneName();
    public int SecondsWatched => (int)(Util.DateNow - begun).TotalSeconds;

    /// <summary>Who brought it.</summary>
    public string Provider { get; set; } = "";
    /// <summary>None for a film of the game's own.</summary>
    public NetworkAd? Ad { get; set; }

    /// <summary>It is over. Each sink has its own form of this.</summary>
    public void ReportWatched(bool isPaid)
    {
        if (isPaid) new AdWatchedEvent(this).Send();
        new AdWatchedTrackerEvent(this, isPaid).Send();
        if (isPaid) AdsController.Instance.OnAdStep.Raise(AdStep.Watched, this);
    }
}

/// <summary>What services want to know that measure adverts.</summary>
public enum AdStep { NetworkStarted, Opportunity, Started, Viewed, Clicked, ClickedAgain, Watched }

/// <summary>The network has paid for a view.</summary>
public sealed record AdImpression(NetworkAd Ad, AdKind Kind, AdShow? Show)
{
    /// <summary>As the backend wants to have it.</summary>
    public (string Name, object? Value)[] Parameters =>
    [
        ("ad_placement", Ad.Placement.ToLowerInvariant()), ("ad_placement_group", Show?.Scene ?? "X"),
        ("ad_provider", AdsController.Instance.BuildAdProviderName(Ad.Network)), ("ad_type", $"{Kind}"),
        ("limit", Show?.Limit ?? 0), ("limit_counter", Show?.LimitCounter ?? 0), ("crosspromo", ""),
        ("custom_ad_revenue_usd", Ad.Revenue), ("custom_precision", Ad.Precision),
        ("custom_creative_id", Ad.CreativeId), ("custom_ad_revenue_usd_lifetime", 0),
    ];
}
