namespace Zimoweave;

/// <summary>
/// Handles the ad network: keeps an ad of each kind loaded, and makes exactly one result out of all that the network
/// reports, or fails to report, about a showing.
/// </summary>
public sealed class AdServiceOptimizer : Owner, IAdNetworkListener
{
    /// <summary>How long a request for an interstitial may stay unanswered before it is sent again.</summary>
    public const double InterstitialLoadRetrySeconds = 15;
    /// <summary>How long the reward may arrive after the end of an ad, in seconds.</summary>
    private const float RewardTimeout = 2;
    /// <summary>After this many seconds the game stops waiting for an ad that never ends.</summary>
    private const float AdTimeout = 120;

    /// <summary>The state of loading one kind of ad.</summary>
    private sealed class LoadState
    {
        public int FailureCount;
        public NetworkAd? Ad;
        public double RequestedAt = double.NegativeInfinity;
    }

    /// <summary>One showing of a rewarded ad, from the tap to its result.</summary>
    private sealed class RewardedShowing(Action<bool> onFinished)
    {
        public bool IsPaid, IsClosed;
        public Action<bool>? OnFinished = onFinished;
    }

    private readonly Dictionary<AdKind, LoadState> loadStates =
        new() { [AdKind.rewarded] = new(), [AdKind.interstitial] = new() };
    private bool isInitialized, isClickTracked;
    private RewardedShowing? rewardedShowing;
    private Action<bool>? onInterstitialClosed;

    private static AdsController Ads => AdsController.Instance;
    private static IAdNetwork? Network => ExternalServices.Instance.AdNetwork;
    private static InterstitialAdConfig? Interstitials => AdInterstitial.GetConfig();

    /// <summary>The group into which the network has put the player. Null until the network has started.</summary>
    public string? LoadedAdUserGroup { get; private set; }
    public NetworkAd? LoadedRewardedAd => loadStates[AdKind.rewarded].Ad;
    public NetworkAd? LoadedInterstitialAd => loadStates[AdKind.interstitial].Ad;
    public bool IsRewardedAdReady => IsReady(AdKind.rewarded);
    public bool IsInterstitialAdReady => IsReady(AdKind.interstitial);

    private bool IsReady(AdKind kind)
    {
        if (!isInitialized) return false;
        try { return Network!.IsReady(kind); }
        catch (Exception e)
        {
            Log.Error(e, "the advert network");
            return false;
        }
    }

    public void Init()
    {
        if (Network is not { } network) return;
        Log.Guard(() => network.Start(Player.AnonymousID, Player.GoogleConsentAnswered, this), "the advert network");
    }

    public void OnInitialized(string userGroup)
    {
        if (isInitialized) return;
        isInitialized = true;
        LoadedAdUserGroup = userGroup;
        new ABTestGroupEvent(userGroup, Network!.Name).Send();
        Ads.OnAdStep.Raise(AdStep.NetworkStarted, null);
        Load(AdKind.rewarded);
        Load(AdKind.interstitial);
    }

    // ---- loading: an ad of each kind is kept ready
    public void Load(AdKind kind)
    {
        if (Network == null) return;
        if (kind == AdKind.interstitial && Interstitials is { KillSwitch: true })
        {
            DebugLogger.Log(LoggingTopic.Ads, "[Interstitial] killswitch on, skipping load");
            return;
        }
        loadStates[kind].RequestedAt = App.Current.RealTime;
        DebugLogger.Log(LoggingTopic.Ads, $"{Tag(kind)} load requested");
        new AdRequestEvent(Ads.AdServingName.ToLowerInvariant(), kind).Send();
        Log.Guard(() => Network.Load(kind), "the advert network");
    }

    /// <summary>Returns the tag by which the log can be searched for this kind of ad.</summary>
    private static string Tag(AdKind kind) => kind == AdKind.interstitial ? "[Interstitial]" : "[Rewarded]";

    /// <summary>Requests an interstitial, unless one is loaded or was requested a moment ago.</summary>
    public void EnsureInterstitialLoaded()
    {
        if (Ads.IsShowingAd || IsInterstitialAdReady) return;
        if (App.Current.RealTime - loadStates[AdKind.interstitial].RequestedAt >= InterstitialLoadRetrySeconds)
            Load(AdKind.interstitial);
    }

    public void OnLoaded(AdKind kind, NetworkAd ad)
    {
        loadStates[kind].FailureCount = 0;
        loadStates[kind].Ad = ad;
        DebugLogger.Log(LoggingTopic.Ads, $"{Tag(kind)} LOADED | network={ad.Network} unit={ad.Unit}");
        if (kind == AdKind.rewarded) Log.Guard(() => Player.RegisterRewardedAdLoaded(ad.Revenue, ad.Network), ad);
    }

    /// <summary>Repeats the request after 2, 4, 8 … 64 seconds, and never gives up.</summary>
    public void OnLoadFailed(AdKind kind, AdError error)
    {
        loadStates[kind].FailureCount++;
        int failures = loadStates[kind].FailureCount;
        int delay = 1 << Math.Min(6, failures);
        DebugLogger.LogWarning(LoggingTopic.Ads, $"{Tag(kind)} load FAILED | {error.Description} | retry in {delay}s "
            + $"(attempt {failures})");
        new AdLoadFailedEvent(error).Send();
        Start(Retry());

        Steps Retry()
        {
            yield return Wait.RealSeconds(delay);
            Load(kind);
        }
    }

    // ---- rewarded ads
    /// <param name="onFinished">Called once, whatever happens. True if the reward was earned.</param>
    public void ShowRewardedAd(AdPlacement placement, Action<bool> onFinished)
    {
        var showing = new RewardedShowing(onFinished);
        rewardedShowing = showing;
        isClickTracked = false;
        Start(EndAfterTimeout());
        try { Network!.Show(AdKind.rewarded, $"{placement}"); }
        catch (Exception e)
        {
            Log.Error(e, "the advert network");
            ReportResult(showing, false);
        }

        Steps EndAfterTimeout()
        {
            yield return Wait.RealSeconds(AdTimeout);
            if (showing.OnFinished == null) yield break;
            ReportResult(showing, showing.IsPaid);
            Load(AdKind.rewarded);
        }
    }

    /// <summary>Stops waiting for the reward of the last ad, and counts it as not earned.</summary>
    public void FinishRewarded() => ReportResult(rewardedShowing, false);

    private void ReportResult(RewardedShowing? showing, bool isPaid)
    {
        if (showing?.OnFinished is not { } onFinished) return;
        showing.OnFinished = null;
        if (rewardedShowing == showing) rewardedShowing = null;
        onFinished(isPaid);
    }

    public void OnRewarded(NetworkAd ad)
    {
        if (rewardedShowing is not { } showing) return;
        showing.IsPaid = true;
        Ads.Show?.Ad = ad;
        if (showing.IsClosed) ReportResult(showing, true);
    }

    // ---- interstitials
    /// <param name="onFinished">Called once, with true if the ad was shown. If the ad never reports its end, this is
    /// called when the next interstitial begins.</param>
    public void ShowInterstitialAd(AdPlacement placement, Action<bool> onFinished)
    {
        onInterstitialClosed = onFinished;
        isClickTracked = false;
        try { Network!.Show(AdKind.interstitial, $"{placement}"); }
        catch (Exception e)
        {
            Log.Error(e, "the advert network");
            FinishInterstitial(false);
        }
    }

    public void FinishInterstitial(bool isShown)
    {
        var onFinished = onInterstitialClosed;
        onInterstitialClosed = null;
        onFinished?.Invoke(isShown);
    }

    // ---- both kinds
    public void OnDisplayed(AdKind kind)
    {
        if (kind == AdKind.interstitial) Ads.OnInterstitialAdDisplayed();
    }

    public void OnDisplayFailed(AdKind kind, AdError error)
    {
        new AdShowFailedEvent(error).Send();
        if (kind == AdKind.rewarded) ReportResult(rewardedShowing, false);
        else FinishInterstitial(false);
        Load(kind);
    }

    public void OnHidden(AdKind kind)
    {
        Player.IncrementLifetimeAdsWatched();
        Ads.EndShowingAd();
        if (kind == AdKind.rewarded) CloseRewarded();
        else FinishInterstitial(true);
        Load(kind);
    }

    private void CloseRewarded()
    {
        AdsController.Interstitials.RegisterRewardedAdClosed();
        if (rewardedShowing is not { } showing) return;
        showing.IsClosed = true;
        if (showing.IsPaid) ReportResult(showing, true);
        else Start(EndWithoutReward());

        Steps EndWithoutReward()
        {
            yield return Wait.Seconds(RewardTimeout);
            ReportResult(showing, false);
        }
    }

    public void OnClicked(NetworkAd ad)
    {
        new AdClickedEvent(Ads.Show, ad).Send();
        Ads.OnAdStep.Raise(isClickTracked ? AdStep.ClickedAgain : AdStep.Clicked, Ads.Show);
        isClickTracked = true;
    }

    public void OnRevenuePaid(AdKind kind, NetworkAd ad)
    {
        Ads.Show?.Ad = ad;
        if (ad.Revenue != null) Ads.OnAdImpression.Raise(new(ad, kind, Ads.Show));
    }
}
