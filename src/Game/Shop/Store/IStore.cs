namespace Zimoweave;

/// <summary>Why a purchase failed, as the store says it. The names are keys of texts.</summary>
public enum StoreFailureReason
{
    PurchasingUnavailable, ExistingPurchasePending, ProductUnavailable, SignatureInvalid, UserCancelled,
    PaymentDeclined, DuplicateTransaction, Unknown,
}

/// <summary>
/// The store in which players pay with real money. It answers on the game's thread: at once, later, or never.
/// </summary>
public interface IStore
{
    /// <summary>Starts the store, which then delivers every purchase that hasn't been confirmed yet.</summary>
    void Start(IEnumerable<(string Id, StoreProductType Type)> products, IStoreListener listener);
    IReadOnlyCollection<StoreProduct> Products { get; }
    StoreProduct? Find(string id);
    void Buy(StoreProduct product);
    /// <summary>
    /// How much money the player has left in the store, written like a price. Null if the store doesn't know.
    /// </summary>
    string? BalanceText => null;
    /// <summary>
    /// True if the store itself has told the player about this failure, so that the game doesn't have to.
    /// </summary>
    bool HasShownFailure(StoreFailureReason reason) => false;
    /// <summary>Tells the store that the game has saved the purchase, so that the store can forget it.</summary>
    void Confirm(StoreProduct product);
}

public interface IStoreListener
{
    void OnInitialized(IStore store);
    void OnInitializeFailed(string reason, string? message = null);
    /// <summary>Called when something was paid for. The store keeps the purchase until it is confirmed.</summary>
    void ProcessPurchase(StoreTransaction transaction);
    void OnPurchaseFailed(StoreProduct product, StoreFailureReason reason);
}

/// <summary>A product as the store describes it. In a transaction, the price is what the player has paid.</summary>
public sealed record StoreProduct(string id, string localizedTitle, string localizedPriceString,
    decimal localizedPrice, string isoCurrencyCode)
{
    public bool availableToPurchase { get; init; } = true;
    public string transactionID { get; init; } = "";
    public string receipt { get; init; } = "";
}

public sealed record StoreTransaction(StoreProduct Product);
