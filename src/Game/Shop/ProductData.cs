using System.Globalization;

namespace Zimoweave;

/// <summary>How the store sells a product. The names appear in reports.</summary>
public enum StoreProductType { Consumable, NonConsumable, Subscription }

/// <summary>A product that is paid for with money.</summary>
public sealed class ProductData
{
    /// <summary>
    /// The price in US dollars. Setting it also changes the price that is shown, until the store names its own.
    /// </summary>
    public double priceUSD
    {
        get;
        set
        {
            field = value;
            priceAmount = value;
            price = FormatPrice(value);
        }
    }
    public StoreProductType productType;
    /// <summary>What one purchase gives. Always replace the whole list, and never change it.</summary>
    public List<Reward> rewards = [];
    /// <summary>The key of a text beside the product; empty if there is none.</summary>
    public string msg = "";
    /// <summary>The price as text, with its currency.</summary>
    public string price = "N/A";
    /// <summary>The price as a number, in the currency of the store.</summary>
    public double priceAmount;
    public string storeTitle = "";

    public static string FormatPrice(double usd) => usd.ToString(CultureInfo.InvariantCulture) + "$";

    public void SetPriceFromStore(StoreProduct product)
    {
        if (product.localizedPriceString == "")
        {
            Log.Warn($"Store returned no metadata for {product.id} - keeping the default price");
            return;
        }
        price = product.localizedPriceString;
        priceAmount = (double)product.localizedPrice;
        storeTitle = product.localizedTitle.Replace(" (Zimo Weave)", "");  // some stores add the name of the game
    }
}
