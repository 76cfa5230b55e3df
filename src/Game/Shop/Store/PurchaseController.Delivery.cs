namespace Zimoweave;

/// <summary>
/// Gives every purchase exactly once, even if the game is killed at any moment. First the debt is saved to disk, then
/// the store is told that the purchase is safe, and then the reward and the end of the debt are saved together.
/// </summary>
public sealed partial class PurchaseController
{
    /// <summary>The start of log messages about errors while a purchase is given.</summary>
    private const string ErrorPrefix = "PurchaseSuccessCallback ERROR";

    /// <summary>Purchases that can't be given yet: the server's settings or their event are missing.</summary>
    private readonly List<StoreTransaction> purchasesWaitingForConfig = [], waitingForSeller = [];
    private readonly HashSet<string> failedTransactions = [];
    /// <summary>
    /// Whether the rewards of the purchase that is being delivered have been given, and whether its event gave them.
    /// </summary>
    private bool isGiven, isGivenBySeller;
    private StoreTransaction? debugLastPurchase;

    private static PurchasesSave Record => SaveSystem.GetData<PurchasesSave>();
    private static BonusShopOfferController BonusShop => EventsManager.Get<BonusShopOfferController>();

    /// <summary>
    /// Calls an action as soon as the server's settings apply, because these may still change rewards.
    /// </summary>
    private void WhenConfigured(Action action)
    {
        if (RemoteConfigController.Instance.IsApplied) action();
        else Listen(RemoteConfigController.Instance.Applied, action);
    }

    public void ProcessPurchase(StoreTransaction transaction)
    {
        if (RemoteConfigController.Instance.IsApplied)
        {
            Log.Guard(() => PurchaseSuccessCallback(transaction), ErrorPrefix);
            return;
        }
        purchasesWaitingForConfig.Add(transaction);
        WhenConfigured(ProcessPurchasesWaitingForConfig);
    }

    /// <summary>
    /// For testers: behaves as if the store had delivered the last purchase again. Nothing must be given twice.
    /// </summary>
    public void DebugReplayLastPurchase()
    {
        if (debugLastPurchase != null) ProcessPurchase(debugLastPurchase);
    }

    private void ProcessPurchasesWaitingForConfig() => ProcessAgain(purchasesWaitingForConfig);

    /// <summary>Processes purchases that had to wait. Those that still can't be given return to their list.</summary>
    private void ProcessAgain(List<StoreTransaction> waiting)
    {
        var transactions = waiting.ToArray();
        waiting.Clear();
        foreach (var transaction in transactions) ProcessPurchase(transaction);
    }

    private void PurchaseSuccessCallback(StoreTransaction transaction)
    {
        var product = transaction.Product;
        if (Record.IsHandled(product.transactionID))
        {
            DebugLogger.Log(LoggingTopic.Purchases,
                $"Duplicate delivery ignored - transactionID={product.transactionID}");
            Start(Confirm(product));  // the store hasn't received the last confirmation
            return;
        }
        debugLastPurchase = transaction;
        LogPurchaseDetails(product);
        bool isAwaited = onPurchaseFinished != null && pendingProductId == product.id;
        var seller = FindSeller(product.id);
        bool canBeGiven = seller?.CanDeliver(product.id) ?? (isAwaited || CanGive(product.id));
        if (!canBeGiven)
        {
            DebugLogger.Log(LoggingTopic.Purchases, $"{product.id} stays with the store until it can be given");
            waitingForSeller.Add(transaction);
            if (isAwaited) PurchaseFailed(StoreFailureReason.ExistingPurchasePending, product.id);
            return;
        }
        var purchase = Record.AddOwed(product, BonusShop.IncludeBonusShopGold(product.id));
        Start(Confirm(product));
        Deliver(purchase, product.receipt);
    }

    /// <summary>
    /// Returns the event that has to deliver a product itself, such as a pass, a ticket, or the doors of a calendar.
    /// Null if the product consists of rewards only. Purchases from before the last exit arrive while the game is
    /// starting, so the events first have to load what they sell.
    /// </summary>
    private static IProductSeller? FindSeller(string id)
    {
        if (!Player.EventConfigData.IsFilled) Player.EventConfigData.Init();
        foreach (var liveEvent in EventsManager.Instance.All) Log.Guard(liveEvent.EnsureLoaded, liveEvent.Name);
        return EventsManager.Instance.All.OfType<IProductSeller>().FirstOrDefault(seller => seller.HandlesProduct(id));
    }

    /// <summary>Returns a text about what a product brings besides its rewards.</summary>
    public static string DescribeProduct(string id) => FindSeller(id)?.DescribeProduct(id) ?? "";
    /// <summary>Returns the title over the rewards of a product; null for the usual title.</summary>
    public static string? GetThanksTitle(string id) => FindSeller(id)?.GetThanksTitle(id);

    /// <summary>
    /// True if the product can be given. Products that remove ads ("nap_") may have no rewards, because paying for them
    /// is enough.
    /// </summary>
    private bool CanGive(string id) => id.StartsWith("nap_") || GetShownRewards(id).Count > 0;

    /// <summary>Returns what the product contained when the player last tapped its price.</summary>
    public List<Reward> GetShownRewards(string id) =>
        Record.FindShown(id)?.rewards ?? GetProductData(id)?.rewards ?? [];

    /// <summary>
    /// Confirms a purchase to the store as soon as it has been saved to disk. If nothing can be saved, the store will
    /// deliver the purchase again.
    /// </summary>
    private Steps Confirm(StoreProduct product)
    {
        SaveSystem.WriteFlagged();
        while (SaveSystem.WritesDisabled || SaveSystem.HasUnsaved || !Preferences.Current.WhenWritten.IsCompleted)
            yield return null;
        if (Preferences.Current.Trouble == StorageTrouble.None) controller?.Confirm(product);
    }

    private void Deliver(OwedPurchase purchase, string receipt = "")
    {
        using var hold = SaveSystem.DelaySaving(this, "a purchase");
        isGiven = false;
        isGivenBySeller = false;
        if (FindSeller(purchase.product) is { } seller && !TryDeliver(seller, purchase)) return;
        if (purchase.seller is { } offerName)
            Log.Guard(() => NotifySold(EventsManager.Instance.Find(offerName), purchase), offerName);
        try
        {
            isGiven |= TryInvokePurchaseFinished(true, purchase.product);
        }
        catch (Exception e)  // the screen failed, before or after it gave the reward
        {
            Log.Error(e, $"{ErrorPrefix}: {purchase.product}");
        }
        if (!isGiven)
        {
            DebugLogger.Log(LoggingTopic.Purchases, $"Give reward for unfinished purchase - id={purchase.product}");
            GiveRewards([.. purchase.rewards.Select(ConvertLife)], "purchase_shop_" + purchase.product,
                "app_start_purchase_finished", group: AnalyticGroupUsageType.CreateNewGroup);
        }
        isGivenBySeller = false;
        RecordDeliveredPurchase(purchase, receipt);
        Record.RemoveOwed(purchase);
    }

    /// <summary>
    /// Tells the event that made an offer that the offer was sold. This needn't be the event that delivers the product
    /// (see <see cref="FindSeller" />). The event is checked first, because while the game is starting it may not have
    /// noticed yet that its time is over.
    /// </summary>
    private static void NotifySold(LiveEvent? offer, OwedPurchase purchase)
    {
        offer?.UpdateRun();
        offer?.OnSold(purchase);
    }

    /// <summary>
    /// Lets the event deliver a purchase. If this fails, the purchase is still owed, and is tried again at the next
    /// start.
    /// </summary>
    private bool TryDeliver(IProductSeller seller, OwedPurchase purchase)
    {
        try
        {
            if (!seller.CanDeliver(purchase)) return false;
            seller.Deliver(purchase);
        }
        catch (Exception e)
        {
            Log.Error(e, $"{ErrorPrefix}: {purchase.product}");
            failedTransactions.Add(purchase.transaction);
            PurchaseFailed(StoreFailureReason.Unknown, purchase.product);
            return false;
        }
        isGiven = true;
        isGivenBySeller = true;
        return true;
    }

    /// <summary>
    /// Converts a life into one for any later level, because the level for which it was bought is gone.
    /// </summary>
    private static Reward ConvertLife(Reward reward) =>
        reward.type == Consumable.Life ? new(Consumable.FreeExtraLives, reward.amount) : reward;

    /// <summary>
    /// Gives the rewards of a purchase. Screens call this before they show anything. If the event has already delivered
    /// the purchase, nothing is given.
    /// </summary>
    /// <param name="group">Analytics connects the rewards with the tap on the price, unless the tap was long
    /// ago.</param>
    public void GiveRewards(List<Reward> rewards, string reason, string place, string eventName = "",
        int eventVersion = 0, AnalyticGroupUsageType group = AnalyticGroupUsageType.UseCurrentGroup)
    {
        if (isGivenBySeller) return;
        isGiven = true;
        Player.Currencies.Increase(rewards, reason, place, group, eventName: eventName, eventVersion: eventVersion);
    }

    /// <summary>
    /// Gives purchases that were paid for before the game was killed. Those that their event can't deliver yet are
    /// tried again with a later screen.
    /// </summary>
    private void GiveOwedPurchases()
    {
        var purchases = Record.owed.FindAll(purchase => !failedTransactions.Contains(purchase.transaction));
        foreach (var purchase in purchases) Deliver(purchase);
    }
}
