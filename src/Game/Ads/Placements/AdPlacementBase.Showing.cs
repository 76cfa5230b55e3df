namespace Zimoweave;

/// <summary>From the tap to the answer, of which there is one.</summary>
public abstract partial class AdPlacementBase
{
    public virtual void ShowAd(Action success, Action fail)
    {
        if (terms.OpensGroup) Game.AnalyticsCreateNewGroup();
        ShowRewardedVideoAd(success, fail, terms.CountsSitting ? sessionAdsShown : 0);
    }

    protected void ShowRewardedVideoAd(Action success, Action fail, int limitCounter) =>
        AdsController.Instance.ShowRewardedAd(this, new(Placement, true, terms.Limit, limitCounter),
            show => OnSuccess(show, success), show => OnFailure(show, fail));

    /// <summary>What the film has paid, and that it was seen, reach the disk together.</summary>
    private void OnSuccess(AdShow show, Action success)
    {
        using var together = SaveSystem.Hold(AdsController.Instance, "a gift for a film");
        Log.Guard(() => Give(success), this);
        Player.IncrementDailyAdsWatched();
        show.ReportWatched(isPaid: true);
    }

    /// <summary>It counts first: what the gift brings up may ask whether there is another.</summary>
    protected virtual void Give(Action success)
    {
        OnAdVideoEnd();
        success();
    }

    /// <summary>A film of the game's own has asked whoever left it.</summary>
    private static void OnFailure(AdShow show, Action fail)
    {
        fail();
        if (show.Ad != null) Notice.Say(Text.Misc("video_without_gift"), "clapper-board");
        new AdClosedEvent(show) { Sinks = AnalyticSinks.Collector }.Send();
        show.ReportWatched(isPaid: false);
    }

    /// <summary>
    /// The club has some films spared: one less, and the gift is there at once. It counts as none, unless whoever gives
    /// it counts it.
    /// </summary>
    public void ProceedWithoutAd(Action success, string placement)
    {
        using var together = SaveSystem.Hold(AdsController.Instance, "a gift without a film");
        var club = AdsController.Instance.Club!;
        club.UseSkip();
        success();
        AnalyticsController.Instance.LogEventCurrencyChange(AnalyticGroupUsageType.CreateNewGroup, true, "Free",
            placement, club.SkipsLeft, -1, 0, 0, "ad_watch", "", 0);
    }
}
