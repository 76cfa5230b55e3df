namespace Zimoweave;

/// <summary>
/// Everything that the server can configure, except the event calendar: the contents of offers, a new player's first
/// events, the segments of players. Where the server has sent nothing, the game's own content applies. Variants called
/// "Elevated" are for new players while that test runs.
/// </summary>
public sealed partial class EventConfigData : SaveData<EventConfigData>
{
    /// <summary>The version of the documents that were stored last, and of those on the server.</summary>
    public int Version, DatabaseVersion;
    public string? AppVersionOnPreviousUpdate;

    // ---- offers by name: an offer in the calendar refers to its content by this name
    public Dictionary<string, ChainOffer>? ChainOfferConfigs;
    public Dictionary<string, BuyOneGetOneFree>? BuyOneGetOneFreeConfigs;
    public Dictionary<string, SuperSale>? SuperSaleConfigs;
    public Dictionary<string, BiggerBetter>? BiggerBetterConfigs;
    public Dictionary<string, BonusShopOffer>? BonusShopOfferConfigs;
    public Dictionary<string, HolidayOffer>? HolidayOfferConfigs;
    public LegacyShopConfig? LegacyShopConfig;

    // ---- lists of offers: the player gets the first one whose conditions they meet
    public List<SegmentedDailyOffer>? SegmentedDailyOffers;
    /// <summary>
    /// The welcome packs by the name of their list. <see cref="ConfigVariables.WelcomePackCurrentConfig"/> and its
    /// "Elevated" variant name the list that applies.
    /// </summary>
    public Dictionary<string, List<SegmentedWelcomePack>>? SegmentedWelcomePacks, SegmentedWelcomePacksElevated;
    public List<SegmentedContextualRewindOffer>? SegmentedContextualRewindOffers,
        SegmentedContextualRewindOffersElevated;
    /// <summary>
    /// The offers by name. <see cref="ConfigVariables.ReconversionOfferCurrentConfig"/> and its "Elevated" variant name
    /// the one that applies.
    /// </summary>
    public Dictionary<string, ReconversionOffer>? ReconversionOfferConfigs;
    public FailOfferContext? FailOfferContext, FailOfferContextElevated;

    // ---- a new player's first events; some differ where levels are chosen by skill
    public TreasureChest? OnboardingTreasureChestEvent;
    public DavurezizEzir? OnboardingDavurezizEzirEvent;
    public AfterTheStorm? OnboardingAfterTheStormEvent;
    public LavaEvent? OnboardingLavaEvent, OnboardingLavaEventEloTest;
    public RaceEvent? OnboardingRaceEvent, OnboardingRaceEventEloTest;

    // ---- features without dates
    public ZimoClub? ZimoClub;
    public ZimoClubEarlyBirdBundle? ZimoClubEarlyBirdBundle;
    public ZimoClubFestivalBundle? ZimoClubFestivalBundle;
    public ZimoClubVIPBundle? ZimoClubVipBundle;
    public ZimoClubBackstageBundle? ZimoClubBackstageBundle;
    public NewUserCohortConfig? NewUserCohortConfig;
    public EloSystem? EloSystem, EloSpikeTest;
    public GeosAdPlacementConfig? GeosAdPlacementConfig;
    public InterstitialAdConfig? InterstitialAdConfig;
    public MatchmakingConfig? MatchmakingConfig;

    // ---- segments, and the variants of offers: the index in a list is the number of the segment
    public BaseSegmentation? BaseSegmentation, BaseSegmentationElevated;
    public RfmSegmentation? RfmSegmentation;
    public List<DailyOffer>? DailyOfferRfmSegmentation, DailyOfferBaseSegmentation, DailyOfferBaseSegmentationElevated;
    public ChainOffer? ChainOfferRfmSegmentation, ChainOfferBaseSegmentation, ChainOfferBaseSegmentationElevated;
    public SuperSale? SuperSaleRfmSegmentation, SuperSaleBaseSegmentation, SuperSaleBaseSegmentationElevated;
    public BuyOneGetOneFree? BuyOneGetOneFreeRfmSegmentation, BuyOneGetOneFreeBaseSegmentation,
        BuyOneGetOneFreeBaseSegmentationElevated;
    public BiggerBetter? BiggerBetterRfmSegmentation, BiggerBetterBaseSegmentation,
        BiggerBetterBaseSegmentationElevated;
}
