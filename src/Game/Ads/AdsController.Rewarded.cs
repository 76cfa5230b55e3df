namespace Zimoweave;

/// <summary>A film for a gift: the network's, or one of the game's own. One answer follows, whatever happens.</summary>
public sealed partial class AdsController
{
    /// <summary>A film is on, or is still waited for.</summary>
    internal bool IsCovered { get; private set; }

    public void ShowRewardedAd(AdPlacementBase offer, AdShow show, Action<AdShow> onSuccess, Action<AdShow> onFail)
    {
        if (DebugLogger.SkipAds)
        {
            onSuccess(show);
            return;
        }
        network.FinishRewarded();                       // an earlier one may still wait for its gift
        bool isHouseAd = ForceHouseAdOnce || !network.IsRewardedAdReady;
        ForceHouseAdOnce = false;
        show.Ad = isHouseAd ? null : network.LoadedRewardedAd;
        OnAdStep.Raise(AdStep.Opportunity, show);
        Begin(show, show.Ad?.Network ?? "inhouse");
        if (isHouseAd) house.ShowRewardedAd(offer.Prize, Answer);
        else network.ShowRewardedAd(offer.Placement, Answer);

        void Answer(bool isPaid)
        {
            Uncover();
            (isPaid ? onSuccess : onFail)(show);
        }
    }

    private void Begin(AdShow show, string source)
    {
        (Show, show.Provider) = (show, BuildAdProviderName(source));
        new AdStartedEvent(show).Send();
        new AdStartedTrackerEvent(show).Send();
        OnAdStep.Raise(AdStep.Started, show);
        Cover(true);
    }

    /// <summary>A film has the screen and the loudspeakers; afterwards the music goes on where it was.</summary>
    private void Cover(bool covers)
    {
        if (IsCovered == covers) return;
        IsCovered = covers;
        AudioManager.Instance.PuseMusic(covers);
        Game.SetAdShowingForTotalTimeInGame(covers);
    }

    internal void Uncover() => Cover(false);

    /// <summary>
    /// Where a gift begins its flight: in the corner in which it has waited for the film's end; else there.
    /// </summary>
    public Node TakePrize(Node otherwise) => house.TakePrize() ?? otherwise;
}
