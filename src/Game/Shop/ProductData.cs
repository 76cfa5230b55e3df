using System.Globalization;

namespace Zimoweave;

/// <summary>The store's kind of a product; the name travels.</summary>
public enum StoreProductType { Consumable, NonConsumable, Subscription }

/// <summary>A product that is paid for with money.</summary>
public sealed class ProductData
{
    /// <summary>With it the shown price changes, until the store names its own.</summary>
    public double priceUSD
    {
        get;
        set
        {
            field = priceAmount = value;
            price = Written(value);
        }
    }
    public StoreProductType productType;
    /// <summary>What one purchase gives. It is replaced as a whole, never changed.</summary>
    public List<Reward> rewards = [];
    /// <summary>A word beside the product: the key of a text, or none.</summary>
    public string msg = "";
    public string price = "N/A";
    public double priceAmount;
    public string storeTitle = "";

    public static string Written(double usd) => usd.ToString(CultureInfo.InvariantCulture) + "$";

    public void SetPriceFromStore(StoreProduct product)
    {
        if (product.localizedPriceString == "")
        {
            Log.Warn($"Store returned no metadata for {product.id} - keeping the default price");
            return;
        }
        (price, priceAmount) = (product.localizedPriceString, (double)product.localizedPrice);
        storeTitle = product.localizedTitle.Replace(" (Zimo Weave)", "");
    }
}
