namespace Zimoweave;

/// <summary>
/// What a countdown of the <see cref="TimerManager"/> counts down to; Home, Widget and Icon are further places that
/// show the same end. The game's own screens and live events don't use these timers, but <see
/// cref="Owner.CountDownTo"/>.
/// </summary>
public enum TimerType
{
    ChampionsLotteryEndDate, ChampionsLotteryAdCooldown, FreeEnergyAdCooldown, FreeCoinsAdCooldown, EndlessEventEndDate,
    RaceEventEndDate, ChampionsLotteryEndDateDbSync, StormEventEndDate, BuyOneGetOneFreeEndDate, SuperSaleEndDate,
    ChainOfferEndDate, ZimodokuEndDate, HolidayOfferEndDate, CoffeeCouponsEndDate, WelcomePackEndDate,
    DailyOfferEndDate, DataDeletionEndDate, RavediVovEdozorEndDate, ZimoClashStartDate, ZimoClashEndDate,
    FreeGiftEventEndDate, RavudadeEndDate, RavudadeDailyReset, TreasureChestEndDate, TreasureChestResetDate,
    ReconversionOfferEndDate, RavudadeDailyTasks, RadizIvadureEndDate, WeeklyLeaderboardEndDate, EnergyReduction,
    BiggerBetterEndDate, LavaEventEndDate, DavurezizEzirEndDate, ZoruzaDoduEndDate, VedarudoEndDate,
    VedarudoEndDateHome, SeasonPassEndDate, ZimoClubEarlyBirdBundlePerkDate, ZimoClubEarlyBirdBundleDate,
    ZimoClubEarlyBirdBundleAvailabilityDate, ZimoClubFestivalPerkDate, ZimoClubFestivalBundleDate,
    ZimoClubFestivalBundleAvailabilityDate, ZimoClubVIPPerkDate, ZimoClubVIPBundleDate,
    ZimoClubVIPBundleAvailabilityDate, ZimoClubBackstagePerkDate, ZimoClubBackstageBundleDate,
    ZimoClubBackstageBundleAvailabilityDate, RaceEventEndDateHome, BonusShopOfferEndDate, JigsawEndDate,
    JigsawEndDateHome, JigsawCommonPackBartner, JigsawRarePackBarter, JigsawEpicPackBartner, ZodedeDariduriEndDate,
    ZodedeDariduriEndDateHome, SeasonalCollectionEventEndDate, SeasonalCollectionEventEndDateHome,
    ZodedeDariduriReworkEndDate, ZodedeDariduriReworkEndDateHome, RushHourEndDate, RushHourEndDateHome,
    RushHourEndDateWidget, RushHourEndDateIcon, LegacyShopEndDate, LegacyShopEndHome, AdventCalendarEndDate,
    RadizIvadureEndDateHome, RadiviRozoEndDate, RadiviRozoEndDateHome, ZimodokuJelloAdCooldown,
}
