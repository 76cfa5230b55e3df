namespace Zimoweave;

/// <summary>
/// What the offers hold, how the first events are played, who belongs to which segment: whatever the server may tell
/// apart from the calendar. What it has not told is the game's own. Of some things there is a second form, "Elevated",
/// for new players while that test runs.
/// </summary>
public sealed partial class EventConfigData : SaveData<EventConfigData>
{
    /// <summary>Of the data that were taken last, and of those that the server has.</summary>
    public int Version, DatabaseVersion;
    public string? AppVersionOnPreviousUpdate;

    // ---- offers by name: an offer in the calendar names the one whose content it takes
    public Dictionary<string, ChainOffer>? ChainOfferConfigs;
    public Dictionary<string, BuyOneGetOneFree>? BuyOneGetOneFreeConfigs;
    public Dictionary<string, SuperSale>? SuperSaleConfigs;
    public Dictionary<string, BiggerBetter>? BiggerBetterConfigs;
    public Dictionary<string, BonusShopOffer>? BonusShopOfferConfigs;
    public Dictionary<string, HolidayOffer>? HolidayOfferConfigs;
    public LegacyShopConfig? LegacyShopConfig;

    // ---- offers of which the player gets the first that is for them
    public List<SegmentedDailyOffer>? SegmentedDailyOffers;
    public Dictionary<string, List<SegmentedWelcomePack>>? SegmentedWelcomePacks, SegmentedWelcomePacksElevated;
    public List<SegmentedContextualRewindOffer>? SegmentedContextualRewindOffers,
        SegmentedContextualRewindOffersElevated;
    public Dictionary<string, ReconversionOffer>? ReconversionOfferConfigs;
    public FailOfferContext? FailOfferContext, FailOfferContextElevated;

    // ---- a new player's first events; some differ where levels are chosen by skill
    public TreasureChest? OnboardingTreasureChestEvent;
    public DavurezizEzir? OnboardingDavurezizEzirEvent;
    public AfterTheStorm? OnboardingAfterTheStormEvent;
    public LavaEvent? OnboardingLavaEvent, OnboardingLavaEventEloTest;
    public RaceEvent? OnboardingRaceEvent, OnboardingRaceEventEloTest;

    // ---- what has no dates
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

    // ---- segments, and the variants of the offers for each: the entry of a list is that of the segment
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
