/*
 * Turns an event's name into the title that the player reads. Of first handles events whose title
 * comes from a theme, a controller or a shared constant, and then asks the two key tables, one for
 * shop texts and one for live events. A table answers null for an event it doesn't list, which
 * passes the question on.
 */
namespace Zimoweave;

/// <summary>The names of events and offers in lists. They are the same as on the ribbons of their own popups.</summary>
internal static class EventTitles
{
    /// <summary>
    /// The order of the arms matters: the chain offer with variant 1 must be caught before the shop
    /// table, which lists the same event under its usual name. In other variants the guard fails
    /// and the table's "chain_offer_name" is used. An event that no arm knows gets an empty title,
    /// not an exception.
    /// </summary>
    public static string Of(EventName name) => name switch
    {
        EventName.RadizIvadure => HarvestTheme.Current.Title,
        EventName.LavaEvent => LavaEventTheme.GetText("lava_event_title"),
        EventName.AdventCalendar => EventsManager.Get<AdventCalendarController>().GetText("title"),
        EventName.BuyOneGetOneFree => SaleOfferTitles.BuyOneGetOne,
        EventName.BiggerBetter => SaleOfferTitles.BiggerBetter,
        EventName.FreeGift => Text.Misc("birthday_gift"),
        // In variant 1 the steps of the offer are boats instead of wagons.
        EventName.ChainOffer when EventsManager.Get<ChainOfferController>().GetVariantVersion == 1 =>
            Text.Shop("chain_offer_name_boats"),
        _ when GetShopKey(name) is { } key => Text.Shop(key),
        _ when GetLiveOpsKey(name) is { } key => Text.LiveOps(key),
        _ => "",
    };

    /// <summary>
    /// A key listed here is looked up with Text.LiveOps, so it must exist among those texts, not
    /// among the shop's.
    /// </summary>
    private static string? GetLiveOpsKey(EventName name) => name switch
    {
        EventName.RaceEvent => "tiny_sprint_title",
        EventName.Zimodoku => "zimodoku_title",
        EventName.NonStop => "nonstop_zimo_title",
        EventName.AfterTheStorm => "after_the_storm_title",
        EventName.CoffeeCoupons => "coupon_mania_title",
        EventName.ZimoClash => "clash_title",
        EventName.Ravudade => "ravudade_title",
        EventName.TreasureChest => "treasure_chest_title",
        EventName.SeasonPass => "season_pass_zimo_pass",
        EventName.DavurezizEzir => "submarine_rise_title",
        EventName.Vedarudo => "vedarudo_title",
        EventName.ZimoClubEarlyBirdBundle => "zimo_club_title",
        EventName.Jigsaw => "jigsaw_title",
        EventName.ZodedeDariduri => "zodede_dariduri_title",
        EventName.ZodedeDariduriRework => "zodede_dariduri_rework_title",
        EventName.SeasonalCollectionEvent => "seasonal_collection_event_title",
        EventName.RushHour => "rush_hour_title",
        EventName.WeeklyLeaderboard => "weekly_title",
        EventName.ZoruzaDodu => "rocket_rise_title",
        EventName.RadiviRozo => "flower_fest_title",
        _ => null,
    };

    /// <summary>
    /// Asked before GetLiveOpsKey, so an event listed in both tables would get its shop title.
    /// </summary>
    private static string? GetShopKey(EventName name) => name switch
    {
        EventName.ChainOffer => "chain_offer_name",
        EventName.SuperSale => "supersale_name",
        EventName.HolidayOffer => "holiday_offer_name",
        EventName.ReconversionOffer => "reconversion_offer_name",
        EventName.LegacyShop => "legacy_shop_name",
        EventName.RemoveAds => "remove_ads_name",
        EventName.WelcomePack => "nwelcome_0_name",
        EventName.DailyOffer => "ndailyoffer_0_name",
        _ => null,
    };
}
