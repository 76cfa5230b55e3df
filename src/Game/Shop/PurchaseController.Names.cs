namespace Zimoweave;

/// <summary>How a product is called on its banner.</summary>
public sealed partial class PurchaseController
{
    /// <summary>A part of the product's id, and the text. The first that fits holds.</summary>
    private static readonly (string Part, Func<string> Name)[] names =
    [
        ("buyonegetonefree", () => Text.Shop("buyonegetonefree_name")),
        ("supersale", () => Text.Shop("supersale_name")),
        ("holidayoffer", () => Text.Shop("holiday_offer_name")),
        ("loyalty", () => Text.Shop("reconversion_offer_name")),
        ("reconversion", () => Text.Shop("reconversion_offer_name")),
        ("florrin", () => Text.Shop("florrin_offer")),
        ("dailyoffer", () => Text.Shop("ndailyoffer_0_name")),
        ("welcome", () => Text.Shop("nwelcome_0_name")),
        ("legacy", () => Text.Shop("legacy_shop_name")),
    ];

    public static string GetProductName(string id)
    {
        if (id.StartsWith("ngold")) return Text.Shop("ngold_number_name", ("NUMBER", id.Split('_')[1]));
        foreach (var (part, name) in names)
            if (id.Contains(part)) return name().Replace("\\n", "").Replace('\n', ' ');
        return Text.Shop(id + "_name");
    }
}
