namespace Zimoweave;

/// <summary>
/// Shows rewarded ads: one from the ad network, or else a house ad, which is one of the game's own short films.
/// </summary>
public sealed partial class AdsController
{
    /// <summary>True while an ad is on the screen or about to appear.</summary>
    internal bool IsShowingAd { get; private set; }

    /// <summary>Shows an ad. Exactly one of the two callbacks follows, whatever happens.</summary>
    public void ShowRewardedAd(AdPlacementBase offer, AdShowing show, Action<AdShowing> onSuccess,
        Action<AdShowing> onFail)
    {
        if (DebugLogger.SkipAds)
        {
            onSuccess(show);
            return;
        }
        network.FinishRewarded();  // an earlier ad may still be waiting for its reward
        bool isHouseAd = ForceHouseAdOnce || !network.IsRewardedAdReady;
        ForceHouseAdOnce = false;
        show.Ad = isHouseAd ? null : network.LoadedRewardedAd;
        OnAdStep.Raise(AdStep.Opportunity, show);
        BeginShowingAd(show, show.Ad?.Network ?? "inhouse");
        if (isHouseAd) houseAds.ShowRewardedAd(offer.Prize, Finish);
        else network.ShowRewardedAd(offer.Placement, Finish);

        void Finish(bool isPaid)
        {
            EndShowingAd();
            if (isPaid) onSuccess(show);
            else onFail(show);
        }
    }

    /// <summary>Reports that an ad starts, and pauses the music and the count of the play time.</summary>
    private void BeginShowingAd(AdShowing show, string source)
    {
        Show = show;
        show.Provider = BuildAdProviderName(source);
        new AdStartedEvent(show).Send();
        new AdStartedTrackerEvent(show).Send();
        OnAdStep.Raise(AdStep.Started, show);
        SetShowingAd(true);
    }

    /// <summary>
    /// Pauses the music and the count of the play time when an ad begins, and resumes both at its end.
    /// </summary>
    private void SetShowingAd(bool isShowing)
    {
        if (IsShowingAd == isShowing) return;
        IsShowingAd = isShowing;
        AudioManager.Instance.PuseMusic(isShowing);
        Game.SetAdShowingForTotalTimeInGame(isShowing);
    }

    internal void EndShowingAd() => SetShowingAd(false);

    /// <summary>
    /// Returns the node from which a reward flies to its counter: the prize in the corner of a house ad, or else the
    /// given node.
    /// </summary>
    public Node GetRewardSource(Node fallback) => houseAds.TakePrize() ?? fallback;
}
