namespace Zimoweave;

/// <summary>Shows the ad and gives the reward. Each tap has exactly one result.</summary>
public abstract partial class AdPlacementBase
{
    public virtual void ShowAd(Action success, Action fail)
    {
        if (terms.OpensAnalyticsGroup) Game.AnalyticsCreateNewGroup();
        ShowRewardedVideoAd(success, fail, terms.ReportsSessionCount ? sessionAdsShown : 0);
    }

    protected void ShowRewardedVideoAd(Action success, Action fail, int limitCounter) =>
        AdsController.Instance.ShowRewardedAd(this, new(Placement, true, terms.Limit, limitCounter),
            show => OnSuccess(show, success), show => OnFailure(show, fail));

    /// <summary>Gives the reward. The reward and the count of seen ads are saved together.</summary>
    private void OnSuccess(AdShowing show, Action success)
    {
        using var hold = SaveSystem.DelaySaving(AdsController.Instance, "a gift for a film");
        Log.Guard(() => GiveReward(success), this);
        Player.IncrementDailyAdsWatched();
        show.ReportWatched(isPaid: true);
    }

    /// <summary>
    /// Counts the ad before giving the reward, because a screen that the reward opens may ask whether another ad is
    /// available.
    /// </summary>
    protected virtual void GiveReward(Action success)
    {
        OnAdVideoEnd();
        success();
    }

    /// <summary>
    /// Tells the player that there is no reward. A house ad needs no message, because it has asked before the player
    /// left.
    /// </summary>
    private static void OnFailure(AdShowing show, Action fail)
    {
        fail();
        if (show.Ad != null) Notice.Show(Text.Misc("video_without_gift"), "clapper-board");
        new AdClosedEvent(show) { Sinks = AnalyticSinks.Collector }.Send();
        show.ReportWatched(isPaid: false);
    }

    /// <summary>
    /// Uses up one of the ads that the club lets the player skip, and gives the reward at once. The skipped ad does not
    /// count against the limits, unless the success action counts it.
    /// </summary>
    public void ProceedWithoutAd(Action success, string placement)
    {
        using var hold = SaveSystem.DelaySaving(AdsController.Instance, "a gift without a film");
        var club = AdsController.Instance.Club!;
        club.UseSkip();
        success();
        AnalyticsController.Instance.LogEventCurrencyChange(AnalyticGroupUsageType.CreateNewGroup, true, "Free",
            placement, club.SkipsLeft, -1, 0, 0, "ad_watch", "", 0);
    }
}
