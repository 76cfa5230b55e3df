namespace Zimoweave;

/// <summary>
/// The entry point for all ads: knows the rewards that the player can get for watching one, shows the ads, and decides
/// when an interstitial is due.
/// </summary>
public sealed partial class AdsController : PersistentSingleton<AdsController>
{
    private readonly AdServiceOptimizer network;
    private readonly AdServiceHouseAd houseAds;

    /// <summary>Makes the next rewarded ad a house ad. For the debug menu.</summary>
    public bool ForceHouseAdOnce;

    /// <summary>The ad that was started last.</summary>
    public AdShowing? Show { get; private set; }
    /// <summary>
    /// Raised at each step of an ad, for services that measure ads. The second value is null when the network has just
    /// started, because there is no ad yet.
    /// </summary>
    public readonly Signal<AdStep, AdShowing?> OnAdStep = new();
    public readonly Signal<AdImpression> OnAdImpression = new();

    public bool IsInitialized { get; private set; }

    public AdsController()
    {
        network = Own(new AdServiceOptimizer());
        houseAds = new AdServiceHouseAd();
    }

    public void Init()
    {
        if (IsInitialized) return;
        network.Init();
        BeginInterstitials();
        IsInitialized = true;
        if (UsesCountryLimits) Log.Guard(ApplyGeosAdConfig, "limits of adverts");
    }

    /// <summary>Returns the ad offer of this type, or null if the ads have not been initialised yet.</summary>
    public T? GetAdPlacement<T>() where T : AdPlacementBase, new()
    {
        if (IsInitialized) return SaveSystem.GetData<T>();
        DebugLogger.LogError(LoggingTopic.Ads, "AdsController is not initialized");
        return null;
    }

    private static IEnumerable<AdPlacementBase> AllPlacements =>
        Subclasses.Of<AdPlacementBase>().Select(type => (AdPlacementBase)SaveSystem.RecordOf(type));

    // ---- limits
    /// <summary>True if limits for each country replace the offers' own rules.</summary>
    public static bool UsesCountryLimits =>
        ConfigVariables.GeoAdPlacementGroupOneTestActive || ConfigVariables.GeoAdPlacementGroupTwoTestActive;

    private void ApplyGeosAdConfig()
    {
        if (Player.EventConfigData.GeosAdPlacementConfig is not { } limits) return;
        foreach (var offer in AllPlacements)
            if (limits.GetAdSpecificPlacementConfig(offer) is { } config)
                offer.ApplyConfig(config, limits.GetUpdateRequired());
    }

    /// <summary>Applies the limits again, after A/B tests have changed them.</summary>
    public void ReapplyPlacementConfigs()
    {
        if (!IsInitialized) return;
        foreach (var offer in AllPlacements) offer.ReapplyConfig();
    }

    // ---- rewards without an ad
    /// <summary>The club event, if it lets the player skip ads at the moment; otherwise null.</summary>
    public IAdSkipPerk? Club =>
        EventsManager.Instance.All.OfType<IAdSkipPerk>().FirstOrDefault(perk => perk.SkipsLeft > 0);
    public bool IsSkipAdPerkAvailable => Util.IsInternetEnabled && Club != null;

    // ---- the ad network
    /// <summary>The name of the ad network, for analytics. Empty until the network has started.</summary>
    public string AdServingName => network.LoadedAdUserGroup == null ? "" : ExternalServices.Instance.AdNetwork!.Name;
    public string BuildAdProviderName(string source) => AdServingName == "" ? source : $"{source}_{AdServingName}";
}

/// <summary>An event that lets the player skip a number of ads and still get the rewards.</summary>
public interface IAdSkipPerk
{
    int SkipsLeft { get; }
    void UseSkip();
}
