namespace Zimoweave;

/// <summary>Something that was paid for and is still to be given.</summary>
public sealed record OwedPurchase(string transaction, string product, List<Reward> rewards, double paid,
    string currency);

/// <summary>
/// What the store was told is safe. An entry is written before the store hears so, and goes with the reward: whenever
/// the game ends in between, the next start finds either the entry or the reward.
/// </summary>
public sealed class PurchasesSave : SaveData<PurchasesSave>
{
    private const int MostKept = 500;

    public List<OwedPurchase> owed = [];
    /// <summary>The store may bring a purchase again, also after a restart. Newest last.</summary>
    public List<string> handledTransactions = [];

    public bool IsHandled(string transaction) => transaction != "" && handledTransactions.Contains(transaction);

    public OwedPurchase Owe(StoreProduct product, List<Reward> rewards)
    {
        var entry = new OwedPurchase(product.transactionID, product.id, [.. rewards], (double)product.localizedPrice,
            product.isoCurrencyCode);
        owed.Add(entry);
        if (entry.transaction != "") handledTransactions.Add(entry.transaction);
        if (handledTransactions.Count > MostKept) handledTransactions.RemoveAt(0);
        Save();
        return entry;
    }

    public void Settle(OwedPurchase entry)
    {
        owed.RemoveAll(one => ReferenceEquals(one, entry));
        Save();
    }
}
