using System.Globalization;

namespace Zimoweave;

/// <summary>The store's kind of a product; the name travels.</summary>
public enum StoreProductType { Consumable, NonConsumable, Subscription }

/// <summary>A product that is paid for with money.</summary>
public sealed class ProductData
{
    public double priceUSD;
    public StoreProductType productType;
    /// <summary>What one purchase gives. It is replaced as a whole, never changed.</summary>
    public List<Reward> rewards = [];
    /// <summary>A word beside the product: the key of a text, or none.</summary>
    public string msg = "";
    /// <summary>As it is shown: the store's own, once it has told it.</summary>
    public string price = "N/A";
    public double priceAmount;
    public string storeTitle = "";

    public void SetPrice(double usd)
    {
        priceUSD = priceAmount = usd;
        price = usd.ToString(CultureInfo.InvariantCulture) + "$";
    }
}
