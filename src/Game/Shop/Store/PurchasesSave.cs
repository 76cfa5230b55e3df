namespace Zimoweave;

/// <summary>
/// What the player was shown when they tapped a price. They get exactly this, however long the store takes, and
/// whatever has changed by then.
/// </summary>
/// <param name="version">The version of the event that sells the product.</param>
/// <param name="details">What else the seller needs to know.</param>
/// <param name="seller">The event that is told when the product has been sold.</param>
public sealed record ShownPurchase(string product, List<Reward> rewards, int version = 0, string details = "",
    EventName? seller = null);

/// <summary>A purchase that was paid for and still has to be given.</summary>
public sealed record OwedPurchase(string transaction, string product, List<Reward> rewards, double paid,
    string currency, int version = 0, string details = "", EventName? seller = null);

/// <summary>
/// Purchases that were paid for and still have to be given, and what is needed to give exactly what the player bought.
/// A purchase is saved here before the store is told that it has arrived, and removed together with giving the reward.
/// So the next start always finds either the purchase or the reward, whenever the game was killed.
/// </summary>
public sealed class PurchasesSave : SaveData<PurchasesSave>
{
    private const int MaxHandledTransactions = 500;

    public List<OwedPurchase> owed = [];
    /// <summary>For each product, what the player was shown at the last tap on its price.</summary>
    public List<ShownPurchase> shown = [];
    /// <summary>
    /// The transactions that the game already knows, newest last. The store may deliver them again, even after a
    /// restart.
    /// </summary>
    public List<string> handledTransactions = [];

    public bool IsHandled(string transaction) => transaction != "" && handledTransactions.Contains(transaction);

    public ShownPurchase? FindShown(string product) => shown.Find(offer => offer.product == product);

    /// <summary>
    /// Remembers what the player was shown. Null forgets it: the product then gives what the catalogue says when the
    /// purchase arrives.
    /// </summary>
    public void RememberShown(string product, ShownPurchase? offer)
    {
        int removed = shown.RemoveAll(old => old.product == product);
        if (removed == 0 && offer == null) return;
        if (offer != null) shown.Add(offer with { rewards = [.. offer.rewards] });
        Save();
    }

    public OwedPurchase AddOwed(StoreProduct product, List<Reward> rewards)
    {
        var offer = FindShown(product.id);
        var entry = new OwedPurchase(product.transactionID, product.id, [.. offer?.rewards ?? rewards],
            (double)product.localizedPrice, product.isoCurrencyCode, offer?.version ?? 0, offer?.details ?? "",
            offer?.seller);
        owed.Add(entry);
        if (entry.transaction != "") handledTransactions.Add(entry.transaction);
        if (handledTransactions.Count > MaxHandledTransactions) handledTransactions.RemoveAt(0);
        Save();
        return entry;
    }

    public void RemoveOwed(OwedPurchase entry)
    {
        owed.RemoveAll(purchase => ReferenceEquals(purchase, entry));
        Save();
    }
}
