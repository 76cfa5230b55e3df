namespace Zimoweave;

/// <summary>
/// The one door to all films: it knows what the player can have for one, shows it, and says when one is due between
/// levels.
/// </summary>
public sealed partial class AdsController : PersistentSingleton<AdsController>
{
    private readonly AdServiceOptimizer network;
    private readonly AdServiceHouseAd house;

    /// <summary>For testers: the next film is one of the game's own.</summary>
    public bool ForceHouseAdOnce;

    /// <summary>The showing that began last.</summary>
    public AdShow? Show { get; private set; }
    /// <summary>For whoever measures adverts. Nothing is shown when the network has just started.</summary>
    public readonly Signal<AdStep, AdShow?> OnAdStep = new();
    public readonly Signal<AdImpression> OnAdImpression = new();

    public bool IsInitialized { get; private set; }

    public AdsController() => (network, house) = (Own(new AdServiceOptimizer()), new AdServiceHouseAd());

    public void Init()
    {
        if (IsInitialized) return;
        network.Init();
        BeginInterstitials();
        IsInitialized = true;
        if (UsesCountryLimits) Log.Guard(ApplyGeosAdConfig, "limits of adverts");
    }

    /// <summary>The offer of this kind; none before the start of the game has come so far.</summary>
    public T? GetAdPlacement<T>() where T : AdPlacementBase, new()
    {
        if (IsInitialized) return SaveSystem.GetData<T>();
        DebugLogger.LogError(LoggingTopic.Ads, "AdsController is not initialized");
        return null;
    }

    private static IEnumerable<AdPlacementBase> AdPlacements =>
        Kinds.Of<AdPlacementBase>().Select(type => (AdPlacementBase)SaveSystem.RecordOf(type));

    // ---- how often
    /// <summary>Limits are set for countries, and take the place of each offer's own rule.</summary>
    public static bool UsesCountryLimits =>
        ConfigVariables.GeoAdPlacementGroupOneTestActive || ConfigVariables.GeoAdPlacementGroupTwoTestActive;

    private void ApplyGeosAdConfig()
    {
        if (Player.EventConfigData.GeosAdPlacementConfig is not { } limits) return;
        foreach (var offer in AdPlacements)
            if (limits.GetAdSpecificPlacementConfig(offer) is { } config)
                offer.ApplyConfig(config, limits.GetUpdateRequired());
    }

    /// <summary>Tests have changed how often films may be offered.</summary>
    public void ReapplyPlacementConfigs()
    {
        if (!IsInitialized) return;
        foreach (var offer in AdPlacements) offer.ReapplyConfig();
    }

    // ---- without a film
    /// <summary>The club, while it spares the player a film.</summary>
    public ISparesFilms? Club =>
        EventsManager.Instance.All.OfType<ISparesFilms>().FirstOrDefault(club => club.SkipsLeft > 0);
    public bool IsSkipAdPerkAvailable => Util.IsInternetEnabled && Club != null;

    // ---- who brings them
    /// <summary>Empty until the network has started.</summary>
    public string AdServingName => network.LoadedAdUserGroup == null ? "" : Outside.Instance.AdNetwork!.Name;
    public string BuildAdProviderName(string source) => AdServingName == "" ? source : $"{source}_{AdServingName}";
}

/// <summary>An event that lets the player have gifts without the film, so many times.</summary>
public interface ISparesFilms
{
    int SkipsLeft { get; }
    void UseSkip();
}
