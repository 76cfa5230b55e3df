namespace Zimoweave;

/// <summary>Called when a purchase has ended. After a success, the receiver of this call gives the reward.</summary>
public delegate void PurchaseFinished(bool success, StoreFailureReason reason, string productId);

/// <summary>
/// The only connection to the store. It starts the store, and lets one screen at a time buy something.
/// </summary>
public sealed partial class PurchaseController : Owner, IStoreListener
{
    /// <summary>How long a store that doesn't answer is left alone before it is started again, in seconds.</summary>
    private const double StartTimeout = 30;

    /// <summary>The store, as soon as it has started.</summary>
    private IStore? controller;
    private double nextStartAttempt;
    private PurchaseFinished? onPurchaseFinished;
    private string? pendingProductId;

    /// <summary>The currency of the store's prices.</summary>
    public string? playerCurrency { get; private set; }
    public string? StoreBalance => controller?.BalanceText;
    public bool HasStoreShownFailure(StoreFailureReason reason) => controller?.HasShownFailure(reason) == true;
    public bool IsStoreInitialized => controller != null;
    /// <summary>True if the store knows the product.</summary>
    public bool HasProduct(string id) => controller?.Find(id) != null;

    /// <summary>
    /// Called at the start, and with every new screen until the store has answered. Also gives purchases that are still
    /// owed.
    /// </summary>
    public void StartInit()
    {
        WhenConfigured(GiveOwedPurchases);
        ProcessAgain(waitingForSeller);  // their events may have begun meanwhile
        if (IsStoreInitialized || ExternalServices.Instance.Store is not { } store) return;
        if (App.Current.RealTime < nextStartAttempt) return;
        nextStartAttempt = App.Current.RealTime + StartTimeout;
        Log.Guard(() =>
        {
            var products = AllProducts.Where(product => IsSoldOnThisPlatform(product.Key))
                .Select(product => (product.Key, product.Value.productType));
            store.Start(products, this);
        }, "the store's start");
    }

    public void OnInitialized(IStore store)
    {
        if (IsStoreInitialized) return;
        controller = store;
        playerCurrency = store.Products.FirstOrDefault()?.isoCurrencyCode;
        DebugLogger.Log(LoggingTopic.Purchases, $"The store sells {store.Products.Count} products");
        foreach (var product in store.Products)
        {
            LogStorePrice(product);
            GetProductData(product.id)?.SetPriceFromStore(product);
        }
    }

    public void OnInitializeFailed(string reason, string? message = null)
    {
        nextStartAttempt = 0;  // the next screen may try again at once
        DebugLogger.LogError(LoggingTopic.Purchases, $"The store didn't start: {reason} {message}");
    }

    /// <summary>
    /// Starts a purchase. The callback is called at most once: a new purchase replaces it, and a payment that arrives
    /// later is given without it. If the store takes long, the player may go on without an answer.
    /// </summary>
    /// <param name="segmentationIndex">The offer's segment for analytics. Below 0, the player's own segment is
    /// used.</param>
    /// <param name="eventId">The version of the event that sells the product, for analytics.</param>
    /// <param name="shownPurchase">What the player will get, if that might change before the store answers.</param>
    public void BuyProduct(string productId, string productDescription, int segmentationIndex, string openedFrom,
        PurchaseFinished onFinished, int eventId = 0, string customDate = "", ShownPurchase? shownPurchase = null)
    {
        Record.RememberShown(productId, shownPurchase);
        // The result counts as an answer to the tap on the price.
        var runAsUserAction = App.Current.Input.ContinueUserAction();
        onPurchaseFinished = (success, reason, id) => runAsUserAction(() => onFinished(success, reason, id));
        pendingProductId = productId;
        ZimoSceneManager.Instance.PopBlockLoader(true,
            giveUp: () => PurchaseFailed(StoreFailureReason.ExistingPurchasePending, productId));
        Log.Guard(() => AnalyticsController.Instance.LogEventPurchaseInitiated(productId, openedFrom,
            productDescription, segmentationIndex, eventId, customDate), productId);
        BuyProductID(productId);
    }

    private void BuyProductID(string id)
    {
        if (controller == null)
        {
            DebugLogger.LogError(LoggingTopic.Purchases, "Failed to buy product: " + id);
            PurchaseFailed(StoreFailureReason.PurchasingUnavailable, id);
            return;
        }
        if (controller.Find(id) is not { availableToPurchase: true } product)
        {
            PurchaseFailed(StoreFailureReason.ProductUnavailable, id);
            return;
        }
        try
        {
            controller.Buy(product);
        }
        catch (Exception e)
        {
            Log.Error(e, id);
            PurchaseFailed(StoreFailureReason.Unknown, id);
        }
    }

    public void OnPurchaseFailed(StoreProduct product, StoreFailureReason reason) => PurchaseFailed(reason, product.id);

    private void PurchaseFailed(StoreFailureReason reason, string id)
    {
        DebugLogger.Log(LoggingTopic.Purchases, $"WShopBundle.PurchaseFailed - id={id} reason={reason}");
        Log.Guard(() => TryInvokePurchaseFinished(false, id, reason), id);
    }

    /// <summary>
    /// Passes the result to the screen that waits for it. Returns false if no screen waits for this product.
    /// </summary>
    private bool TryInvokePurchaseFinished(bool success, string id,
        StoreFailureReason reason = StoreFailureReason.Unknown)
    {
        if (onPurchaseFinished != null && pendingProductId != id)
        {
            DebugLogger.Log(LoggingTopic.Purchases,
                $"Purchase result for {id} while {pendingProductId} is pending, handled as unfinished");
            return false;
        }
        ZimoSceneManager.Instance.PopBlockLoader(false);
        var callback = onPurchaseFinished;
        onPurchaseFinished = null;
        pendingProductId = null;
        if (callback != null && !success) AnalyticsController.Instance.LogEventPurchaseFailed(id);
        callback?.Invoke(success, reason, id);
        return callback != null;
    }
}
