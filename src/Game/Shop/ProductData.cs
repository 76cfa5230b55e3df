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
            price = value.ToString(CultureInfo.InvariantCulture) + "$";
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
}
