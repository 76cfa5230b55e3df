/*
 * Turns a product's id into its name in three steps: gold packs by their number, then the table of
 * id parts, then a text key made from the id itself. The table holds functions, so each call looks
 * the text up anew.
 */
namespace Zimoweave;

/// <summary>The names of products on their banners.</summary>
public sealed partial class PurchaseController
{
    /// <summary>The names of products, by a part of their id. The first match is used.</summary>
    private static readonly (string Part, Func<string> Name)[] productNames =
    [
        ("buyonegetonefree", () => SaleOfferTitles.BuyOneGetOne),
        ("supersale", () => Text.Shop("supersale_name")),
        ("holidayoffer", () => Text.Shop("holiday_offer_name")),
        ("loyalty", () => Text.Shop("reconversion_offer_name")),
        ("reconversion", () => Text.Shop("reconversion_offer_name")),
        ("florrin", () => SaleOfferTitles.BiggerBetter),
        ("dailyoffer", () => Text.Shop("ndailyoffer_0_name")),
        ("welcome", () => Text.Shop("nwelcome_0_name")),
        ("seasonal_collection", () => Text.LiveOps("seasonal_collection_event_double_title")),
        ("season_pass", () => Text.LiveOps("season_pass_zimo_pass")),
        ("club_offer", () => Text.LiveOps("zimo_club_title")),
        ("jigsaw", () => Text.Shop("jigsaw_bundle_name")),
        ("advent", () => Text.Shop("advent_offer_name")),
        ("legacy", () => Text.Shop("legacy_shop_name")),
        ("chainoffer", () => EventsManager.Get<ChainOfferController>().Title),
        ("continue_pack", () => Text.Shop("quick_refill_name")),
        ("quick_refill", () => Text.Shop("quick_refill_name")),
        ("nap_", () => Text.Shop("remove_ads_name")),
    ];

    public static string GetProductName(string id)
    {
        // "ngold_3" gives the number "3". An id that starts like this but has no underscore would
        // throw here.
        if (id.StartsWith("ngold")) return Text.Shop("ngold_number_name", ("NUMBER", id.Split('_')[1]));
        // Order matters if an id contains two parts. A written-out \n is dropped, while a real
        // line break becomes a space.
        foreach (var (part, name) in productNames)
            if (id.Contains(part)) return name().Replace("\\n", "").Replace('\n', ' ');
        // An id without a match, such as "abc", uses the key "abc_name".
        return Text.Shop(id + "_name");
    }
}
