/*
 * Defines the analytics events for the life of an ad, from the request to its end. Each class only
 * maps its arguments to named values for the base class; AdShowing supplies those that belong to
 * one showing. Start and watched come in two forms, one for the Collector sink and one for the
 * Tracker, with different fields. Start events open a group of reports, and closed or watched
 * events close it.
 */
namespace Zimoweave;

/// <summary>
/// The ad_type here is the name of the AdKind member, so renaming a member changes the reported
/// value.
/// </summary>
public sealed class AdRequestEvent(string mediation, AdKind kind) : BaseAnalitycsEvent("ad_request", "1-0-0", 100,
    ("mediation", mediation), ("ad_type", $"{kind}"));

public sealed class AdLoadFailedEvent(AdError error) : BaseAnalitycsEvent("ad_load_failed", "1-0-0", 100,
    ("code", error.Code), ("description", error.Description));

public sealed class AdShowFailedEvent(AdError error) : BaseAnalitycsEvent("ad_show_failed", "1-0-0", 100,
    ("code", error.Code), ("description", error.Description));

/// <summary>
/// CollectorValues is read when the event is created, so the showing's Provider and Ad must be set
/// before that. A house ad has no Ad and sends a null creative_id.
/// </summary>
public sealed class AdStartedEvent(AdShowing show) : BaseAnalitycsEvent("ad_started", "1-0-1", 100,
    [.. show.CollectorValues, ("creative_id", show.Ad?.CreativeId)])
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.CreateNewGroup;
    public override AnalyticSinks Sinks => AnalyticSinks.Collector;
}

public sealed class AdStartedTrackerEvent(AdShowing show) : BaseAnalitycsEvent("ad_started", "1-0-2", 0,
    ("ad_placement", show.Placement), ("group_id", null), ("ad_placement_group", show.Scene),
    ("ad_provider", show.Provider), ("ad_type", show.Type), ("limit", show.Limit), ("limit_counter", show.LimitCounter),
    ("duration_seconds", 0), ("crosspromo", ""), ("custom_creative_id", show.Ad?.CreativeId),
    ("custom_revenue_usd", show.Ad?.Revenue), ("custom_background_ad_type", show.Ad?.ServedAdType))
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.CreateNewGroup;
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}

/// <summary>
/// Without a showing, placement, type and provider are null. The clicked ad's own creative id wins;
/// the showing's is used only if that one is null or empty.
/// </summary>
public sealed class AdClickedEvent(AdShowing? show, NetworkAd ad) : BaseAnalitycsEvent("ad_clicked", "1-0-0", 100,
    ("ad_placement", show?.Placement), ("ad_type", show?.Type), ("ad_provider", show?.Provider),
    ("creative_id", string.IsNullOrEmpty(ad.CreativeId) ? show?.Ad?.CreativeId : ad.CreativeId));

/// <summary>
/// Reports that an ad was closed before its end or could not be shown. Closes the group of reports about the ad.
/// </summary>
public sealed class AdClosedEvent(AdShowing show) : BaseAnalitycsEvent("ad_closed", "1-0-1", 100,
    [.. show.CollectorValues, ("ad_type", show.Type)])
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.CloseGroupAfterEvent;
}

/// <summary>
/// AdShowing.ReportWatched sends this only for a paid view, just before the Tracker's form.
/// </summary>
public sealed class AdWatchedEvent(AdShowing show) : BaseAnalitycsEvent("ad_watched", "1-0-1", 100,
    [.. show.CollectorValues, ("ad_type", show.Type), ("creative_id", show.Ad?.CreativeId)])
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.CloseGroupAfterEvent;
    public override AnalyticSinks Sinks => AnalyticSinks.Collector;
}

/// <summary>
/// Also sent when isPaid is false, with a revenue of 0: an ad worth 0.02 reports 0.02 if paid,
/// otherwise 0. A paid house ad reports 0 too. Seconds are cut to whole numbers, so 29.9 becomes
/// 29.
/// </summary>
public sealed class AdWatchedTrackerEvent(AdShowing show, bool isPaid) : BaseAnalitycsEvent("ad_watched", "1-0-5", 100,
    ("ad_placement", show.Placement.ToLowerInvariant()), ("ad_placement_group", show.Scene),
    ("ad_provider", show.Provider), ("ad_type", show.Type), ("reward_claimed", isPaid), ("limit", show.Limit),
    ("limit_counter", show.LimitCounter), ("duration_seconds", show.SecondsWatched),
    ("seconds_watched", show.SecondsWatched), ("crosspromo", ""),
    ("custom_ad_revenue_usd", isPaid ? show.Ad?.Revenue ?? 0 : 0.0), ("custom_precision", ""),
    ("custom_creative_id", show.Ad?.CreativeId), ("custom_ad_revenue_usd_lifetime", 0),
    ("custom_background_ad_type", show.Ad?.ServedAdType), PlayerEloValue("custom_player_elo"))
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.CloseGroupAfterEvent;
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}
