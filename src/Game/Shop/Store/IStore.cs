namespace Zimoweave;

/// <summary>Why a purchase failed, as the store says it. The names are keys of texts.</summary>
public enum StoreFailureReason
{
    PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, UserCancelled,
    PaymentDeclined, DuplicateTransaction, Unknown,
}

/// <summary>Where players pay with money. It answers on the game's thread: at once, later, or never.</summary>
public interface IStore
{
    /// <summary>Once it has started it brings every purchase that isn't confirmed.</summary>
    void Start(IEnumerable<(string Id, StoreProductType Type)> products, IStoreListener hears);
    IReadOnlyCollection<StoreProduct> Products { get; }
    StoreProduct? Find(string id);
    void Buy(StoreProduct product);
    /// <summary>What the player has left to pay with, written like a price, where the store knows.</summary>
    string? Funds => null;
    /// <summary>It has told the player itself: the game says no more about it.</summary>
    bool HasSaid(StoreFailureReason reason) => false;
    /// <summary>The purchase is safe with the game: the store forgets it.</summary>
    void Confirm(StoreProduct product);
}

public interface IStoreListener
{
    void OnInitialized(IStore store);
    void OnInitializeFailed(string reason, string? message = null);
    /// <summary>Something was paid for. The store keeps it until it is confirmed.</summary>
    void ProcessPurchase(StoreTransaction transaction);
    void OnPurchaseFailed(StoreProduct product, StoreFailureReason reason);
}

/// <summary>A product as the store knows it; in a transaction, with what was paid.</summary>
public sealed record StoreProduct(string id, string localizedTitle, string localizedPriceString,
    decimal localizedPrice, string isoCurrencyCode)
{
    public bool availableToPurchase { get; init; } = true;
    public string transactionID { get; init; } = "";
    public string receipt { get; init; } = "";
}

public sealed record StoreTransaction(StoreProduct Product);
