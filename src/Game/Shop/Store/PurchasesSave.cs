namespace Zimoweave;

/// <summary>
/// What the player saw at the tap. It holds however long the store takes, and whatever has changed by then.
/// </summary>
/// <param name="version">Of the event that sells it.</param>
/// <param name="details">What else its seller has to know.</param>
/// <param name="seller">The event that moves on when it is sold.</param>
public sealed record ShownPurchase(string product, List<Reward> rewards, int version = 0, string details = "",
    EventName? seller = null);

/// <summary>Something that was paid for and is still to be given.</summary>
public sealed record OwedPurchase(string transaction, string product, List<Reward> rewards, double paid,
    string currency, int version = 0, string details = "", EventName? seller = null);

/// <summary>
/// What the store was told is safe. An entry is written before the store hears so, and goes with the reward: whenever
/// the game ends in between, the next start finds either the entry or the reward.
/// </summary>
public sealed class PurchasesSave : SaveData<PurchasesSave>
{
    private const int MostKept = 500;

    public List<OwedPurchase> owed = [];
    /// <summary>The last offer of each product that the store was asked for.</summary>
    public List<ShownPurchase> shown = [];
    /// <summary>The store may bring a purchase again, also after a restart. Newest last.</summary>
    public List<string> handledTransactions = [];

    public bool IsHandled(string transaction) => transaction != "" && handledTransactions.Contains(transaction);

    public ShownPurchase? ShownOf(string product) => shown.Find(one => one.product == product);

    /// <summary>None: it holds what the catalogue says when it comes.</summary>
    public void Show(string product, ShownPurchase? offer)
    {
        if (shown.RemoveAll(one => one.product == product) == 0 && offer == null) return;
        if (offer != null) shown.Add(offer with { rewards = [.. offer.rewards] });
        Save();
    }

    public OwedPurchase Owe(StoreProduct product, List<Reward> rewards)
    {
        var offer = ShownOf(product.id);
        var entry = new OwedPurchase(product.transactionID, product.id, [.. offer?.rewards ?? rewards],
            (double)product.localizedPrice, product.isoCurrencyCode, offer?.version ?? 0, offer?.details ?? "",
            offer?.seller);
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
