namespace Zimoweave;

/// <summary>A product of the shop that is paid for with money.</summary>
public sealed class ProductData
{
    public string storeTitle = "";
    public double priceUSD;
}
