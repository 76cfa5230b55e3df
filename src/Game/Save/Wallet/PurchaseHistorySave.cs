using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A purchase that was paid for with money.</summary>
public struct PurchaseLogModel(string packageName, double priceUSD, DateTime purchaseDate)
{
    public string PackageName = packageName;
    public double PriceUSD = priceUSD;
    public DateTime PurchaseDate = purchaseDate;
}

/// <summary>
/// What the player ever bought with money, on any device, except for the season pass and lives in lost levels.
/// </summary>
public sealed class PurchaseHistorySave : SaveData<PurchaseHistorySave>
{
    public List<PurchaseLogModel>? PurchaseLogModels;

    public List<PurchaseLogModel> Purchases => PurchaseLogModels ?? [];

    public void Init() => PurchaseLogModels ??= [];

    /// <summary>Adds a purchase. Called once, when the store has confirmed it.</summary>
    public void RecordTransaction(ProductData package)
    {
        Init();
        PurchaseLogModels!.Add(new(package.storeTitle, package.priceUSD, Util.DateUtcNow));
        WebServiceController.Instance.Request(WebServiceController.Instance.SavePlayerSettings("purchaseHistory"));
        Save();
    }

    public string ToDatabaseFormat()
    {
        Init();
        return JsonConvert.SerializeObject(PurchaseLogModels);
    }

    /// <summary>Returns the date of the last purchase, or DateTime.MaxValue if there is none.</summary>
    public DateTime GetLatestPurchaseDate() =>
        Purchases.Select(p => p.PurchaseDate).DefaultIfEmpty(DateTime.MaxValue).Max();

    public bool IsPayer() => Purchases.Count > 0;
    public int NumberOfTransactions() => Purchases.Count;
    public double TotalMoneySpent() => Purchases.Sum(p => p.PriceUSD);

    public double GetHighestTransactionInLastDays(int days)
    {
        var since = Util.DateUtcNow.AddDays(-days);
        return Purchases.Where(p => p.PurchaseDate > since).Select(p => p.PriceUSD).DefaultIfEmpty(0).Max();
    }
}
