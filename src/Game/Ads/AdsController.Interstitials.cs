namespace Zimoweave;

/// <summary>Films between levels. Each is announced, and pays coins.</summary>
public sealed partial class AdsController
{
    private const float AdBreakHoldSeconds = .1f, LongestBreak = 60, LongestGoodbye = 5;

    private AdPlacement interstitialPlacement;
    private bool isImpressionCounted;

    public static AdInterstitial Interstitials => SaveSystem.GetData<AdInterstitial>();
    public bool AreInterstitialsEnabled => IsInitialized && Interstitials.IsFeatureEnabled;
    public static bool HasWatchedInterstitial => Interstitials.HasWatchedInterstitial;
    /// <summary>Coins for each film that was seen.</summary>
    public static int GetInterstitialCoinReward => AdInterstitial.GetConfig()?.CoinReward ?? 0;

    private void BeginInterstitials()
    {
        Interstitials.RegisterSession(SessionManager.Instance.GetSessionID);
        Listen(SessionManager.Instance.onSessionStarted, () =>
        {
            Interstitials.RegisterSession(SessionManager.Instance.GetSessionID);
            network.EnsureInterstitialLoaded();
        });
        Listen(AppFocusManager.Instance.onAppFocusLost, () => Interstitials.RegisterBackgrounded());
        Listen(AppFocusManager.Instance.onAppQuit, () => Interstitials.RegisterBackgrounded());
    }

    /// <summary>A level was passed, or lost: is it time for a film?</summary>
    public bool RegisterPassedLevel() => IsInitialized && Interstitials.RegisterPassedLevel();
    public bool RegisterFailedLevel() => IsInitialized && Interstitials.RegisterFailedLevel();

    /// <summary>All that decides, for the log.</summary>
    private string InterstitialState => $"{Interstitials} sdkLoaded={network.IsInterstitialAdReady}";

    private static void Note(AdPlacement placement, string what) =>
        DebugLogger.Log(LoggingTopic.Ads, $"Interstitial {placement} {what}");

    /// <summary>Shows a film between levels if one may come, and calls back once: when it is over, or now.</summary>
    public void TryShowInterstitialWithAdBreak(AdPlacement placement, Action finished)
    {
        bool isReady = IsInitialized && !DebugLogger.SkipAds && Interstitials.GetBlockReason() == null
            && network.IsInterstitialAdReady;
        Note(placement, $"{(isReady ? "showing" : "NOT shown")} | {InterstitialState}");
        if (!isReady)
        {
            if (IsInitialized) network.EnsureInterstitialLoaded();
            finished();
            return;
        }
        Interstitials.OnAdBreakStarted();
        PopupManager.Instance.ShowPopupNow(PopupType.AdBreak, showOverCurrentPopup: true, popupInfo: new(
            PopupGroup.None, RemoveAdsController.InterstitialPopupPlacement, PopupPlacementType.None, "interstitial"));
        Start(AdBreakSequence(placement, finished));
    }

    private Steps AdBreakSequence(AdPlacement placement, Action finished)
    {
        var popup = PopupManager.Instance.RetrievePopupBaseByType(PopupType.AdBreak);
        yield return Wait.Until(() => popup is not { Ended: false, popuper.IsTransitioning: true });
        yield return Wait.RealSeconds(AdBreakHoldSeconds);
        bool isOver = false;
        ShowInterstitial(placement, () => isOver = true);
        double latest = App.Current.RealTime + LongestBreak;
        yield return Wait.Until(() => isOver || App.Current.RealTime > latest);
        if (!isOver)                                    // it pays when it ends after all
        {
            Uncover();
            network.Load(AdKind.interstitial);
        }
        popup?.Close();
        latest = App.Current.RealTime + LongestGoodbye;
        yield return Wait.Until(() => popup is not { Ended: false } || App.Current.RealTime > latest);
        if (popup is { Ended: false }) PopupManager.Instance.RemovePopupByType(PopupType.AdBreak);
        finished();
    }

    private void ShowInterstitial(AdPlacement placement, Action finished)
    {
        network.FinishInterstitial(false);              // an earlier one that never ended
        (interstitialPlacement, isImpressionCounted) = (placement, false);
        var show = new AdShow(placement, isRewarded: false) { Ad = network.LoadedInterstitialAd };
        Begin(show, show.Ad?.Network ?? "");
        network.ShowInterstitialAd(placement, isShown =>
        {
            Uncover();
            if (isShown) GrantInterstitialReward(show);
            else new AdClosedEvent(show).Send();
            finished();
        });
    }

    /// <summary>Once for each showing; some networks say only at the end that there was one.</summary>
    internal void OnInterstitialAdDisplayed()
    {
        if (isImpressionCounted) return;
        isImpressionCounted = true;
        Interstitials.OnAdShown(interstitialPlacement);
        Note(interstitialPlacement, $"displayed | shownToday={Interstitials.dailyAdsShown} "
            + $"shownThisSession={Interstitials.sessionAdsShown}");
        OnAdStep.Raise(AdStep.Viewed, Show);
    }

    /// <summary>The coins, and that the film was seen, reach the disk together.</summary>
    private void GrantInterstitialReward(AdShow show)
    {
        using var together = SaveSystem.Hold(this, "coins for a film between levels");
        OnInterstitialAdDisplayed();
        if (GetInterstitialCoinReward is > 0 and var coins)
        {
            Player.Currencies.Increase(Consumable.Coin, coins, "reward_interstitial", "ad_break_popup");
            DebugLogger.Log(LoggingTopic.Ads, $"[Interstitial] granted {coins} coins");
        }
        Player.IncrementDailyAdsWatched();
        Note(interstitialPlacement, $"closed | shownToday={Interstitials.dailyAdsShown} nextSlot={InterstitialState}");
        show.ReportWatched(isPaid: true);
    }

    // ---- who would rather pay than see them
    /// <summary>What ends the films between levels: the price goes by what such films are worth.</summary>
    public static List<RemoveAdsOffer> GetRemoveAdsOffers()
    {
        if (AdInterstitial.GetConfig() is not { } config) return [];
        if (Player.FirstRewardedEcpm is { ECPM: var worth })
        {
            if (worth < ConfigVariables.RemoveAdsEcpmUnder && ConfigVariables.RemoveAdsOffersUnder is { } low)
                return low;
            if (worth >= ConfigVariables.RemoveAdsEcpmOver && ConfigVariables.RemoveAdsOffersOver is { } high)
                return high;
        }
        return (IsTierOneCountry(config) ? config.TierOneRemoveAdsOffers : config.DefaultRemoveAdsOffers) ?? [];
    }

    public static bool IsTierOneCountry(InterstitialAdConfig config) =>
        InterstitialRules.Holds(config.TierOneCountries, Player.Settings.CountryCode);
}
