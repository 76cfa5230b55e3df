namespace Zimoweave;

/// <summary>
/// Shows interstitials: ads between levels. A popup announces each of them, and shows the coins that the player gets
/// for it.
/// </summary>
public sealed partial class AdsController
{
    /// <summary>How long the popup stands still before the ad covers it.</summary>
    private const float AdBreakHoldSeconds = .1f;
    /// <summary>The longest wait for the end of an ad, and then for the popup to close, in seconds.</summary>
    private const float AdTimeout = 60, CloseTimeout = 5;

    private AdPlacement interstitialPlacement;
    private bool isImpressionCounted;

    public static AdInterstitial Interstitials => SaveSystem.GetData<AdInterstitial>();
    public bool AreInterstitialsEnabled => IsInitialized && Interstitials.IsFeatureEnabled;
    public static bool HasWatchedInterstitial => Interstitials.HasWatchedInterstitial;
    /// <summary>The coins that the player gets for each interstitial.</summary>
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

    /// <summary>
    /// Counts a passed or a failed level. Returns true if enough of them have gone by for the next interstitial. Other
    /// limits may still forbid it.
    /// </summary>
    public bool RegisterPassedLevel() => IsInitialized && Interstitials.RegisterPassedLevel();
    public bool RegisterFailedLevel() => IsInitialized && Interstitials.RegisterFailedLevel();

    /// <summary>Everything that decides whether an interstitial may be shown, for the log.</summary>
    private string InterstitialState => $"{Interstitials} sdkLoaded={network.IsInterstitialAdReady}";

    private static void LogInterstitial(AdPlacement placement, string text) =>
        DebugLogger.Log(LoggingTopic.Ads, $"Interstitial {placement} {text}");

    /// <summary>
    /// Shows an interstitial if one is allowed and loaded. Calls back once: after the ad, or at once if there is none.
    /// </summary>
    public void TryShowInterstitialWithAdBreak(AdPlacement placement, Action onFinished)
    {
        bool isReady = IsInitialized && !DebugLogger.SkipAds && Interstitials.GetBlockReason() == null
            && network.IsInterstitialAdReady;
        LogInterstitial(placement, $"{(isReady ? "showing" : "NOT shown")} | {InterstitialState}");
        if (!isReady)
        {
            if (IsInitialized) network.EnsureInterstitialLoaded();
            onFinished();
            return;
        }
        Interstitials.OnAdBreakStarted();
        PopupManager.Instance.ShowPopupNow(PopupType.AdBreak, showOverCurrentPopup: true, popupInfo: new(
            PopupGroup.None, RemoveAdsController.InterstitialPopupPlacement, PopupPlacementType.None, "interstitial"));
        Start(AdBreakSequence(placement, onFinished));
    }

    private Steps AdBreakSequence(AdPlacement placement, Action onFinished)
    {
        var popup = PopupManager.Instance.RetrievePopupBaseByType(PopupType.AdBreak);
        yield return Wait.Until(() => !IsPopupOpen() || !popup!.popuper.IsTransitioning);
        yield return Wait.RealSeconds(AdBreakHoldSeconds);
        bool isOver = false;
        ShowInterstitial(placement, () => isOver = true);
        yield return Wait.Until(() => isOver, AdTimeout);
        if (!isOver)  // gives up after a minute; the ad still pays if it ends later
        {
            EndShowingAd();
            network.Load(AdKind.interstitial);
        }
        popup?.Close();
        yield return Wait.Until(() => !IsPopupOpen(), CloseTimeout);
        if (IsPopupOpen()) PopupManager.Instance.RemovePopupByType(PopupType.AdBreak);
        onFinished();

        bool IsPopupOpen() => popup is { Ended: false };
    }

    private void ShowInterstitial(AdPlacement placement, Action onFinished)
    {
        network.FinishInterstitial(false);  // ends an earlier ad that never reported its end
        interstitialPlacement = placement;
        isImpressionCounted = false;
        var show = new AdShowing(placement, isRewarded: false) { Ad = network.LoadedInterstitialAd };
        BeginShowingAd(show, show.Ad?.Network ?? "");
        network.ShowInterstitialAd(placement, isShown =>
        {
            EndShowingAd();
            if (isShown) GrantInterstitialReward(show);
            else new AdClosedEvent(show).Send();
            onFinished();
        });
    }

    /// <summary>
    /// Counts the interstitial as seen, once for each showing. Some networks only report at the end that it was shown.
    /// </summary>
    internal void OnInterstitialAdDisplayed()
    {
        if (isImpressionCounted) return;
        isImpressionCounted = true;
        Interstitials.OnAdShown(interstitialPlacement);
        LogInterstitial(interstitialPlacement, $"displayed | shownToday={Interstitials.dailyAdsShown} "
            + $"shownThisSession={Interstitials.sessionAdsShown}");
        OnAdStep.Raise(AdStep.Viewed, Show);
    }

    /// <summary>Gives the coins for an interstitial. The coins and the count of seen ads are saved together.</summary>
    private void GrantInterstitialReward(AdShowing show)
    {
        using var hold = SaveSystem.DelaySaving(this, "coins for a film between levels");
        OnInterstitialAdDisplayed();
        int coins = GetInterstitialCoinReward;
        if (coins > 0)
        {
            Player.Currencies.Increase(Consumable.Coin, coins, "reward_interstitial", "ad_break_popup");
            DebugLogger.Log(LoggingTopic.Ads, $"[Interstitial] granted {coins} coins");
        }
        Player.IncrementDailyAdsWatched();
        LogInterstitial(interstitialPlacement,
            $"closed | shownToday={Interstitials.dailyAdsShown} nextSlot={InterstitialState}");
        show.ReportWatched(isPaid: true);
    }

    // ---- offers that remove interstitials
    /// <summary>
    /// Returns the offers that remove interstitials. They depend on what the player's ads earn (eCPM), or else on the
    /// country.
    /// </summary>
    public static List<RemoveAdsOffer> GetRemoveAdsOffers()
    {
        if (AdInterstitial.GetConfig() is not { } config) return [];
        if (Player.FirstRewardedEcpm is { ECPM: var ecpm })
        {
            if (ecpm < ConfigVariables.RemoveAdsEcpmUnder && ConfigVariables.RemoveAdsOffersUnder is { } offersUnder)
                return offersUnder;
            if (ecpm >= ConfigVariables.RemoveAdsEcpmOver && ConfigVariables.RemoveAdsOffersOver is { } offersOver)
                return offersOver;
        }
        var offers = IsTierOneCountry(config) ? config.TierOneRemoveAdsOffers : config.DefaultRemoveAdsOffers;
        return offers ?? [];
    }

    public static bool IsTierOneCountry(InterstitialAdConfig config) =>
        InterstitialRules.ContainsText(config.TierOneCountries, Player.Settings.CountryCode);
}
