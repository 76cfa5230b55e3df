namespace Zimoweave;

/// <summary>
/// What was paid for is given once, whenever the game is killed: what is owed reaches the disk, then the store hears
/// that it is safe, then the reward and the end of the debt reach the disk together.
/// </summary>
public sealed partial class PurchaseController
{
    /// <summary>What the log says before an error while something that was paid for is given.</summary>
    private const string Trouble = "PurchaseSuccessCallback ERROR";

    private readonly List<StoreTransaction> purchasesWaitingForConfig = [], waitingForSeller = [];
    private readonly HashSet<string> failed = [];
    private bool isGiven, isGivenBySeller;
    private StoreTransaction? debugLastPurchase;

    private static PurchasesSave Record => SaveSystem.GetData<PurchasesSave>();
    private static BonusShopOfferController BonusShop => EventsManager.Get<BonusShopOfferController>();

    /// <summary>Rewards may still change until the server's numbers hold.</summary>
    private void WhenConfigured(Action then)
    {
        if (RemoteConfigController.Instance.IsApplied) then();
        else Listen(RemoteConfigController.Instance.Applied, then);
    }

    public void ProcessPurchase(StoreTransaction transaction)
    {
        if (RemoteConfigController.Instance.IsApplied)
        {
            Log.Guard(() => PurchaseSuccessCallback(transaction), Trouble);
            return;
        }
        purchasesWaitingForConfig.Add(transaction);
        WhenConfigured(ProcessPurchasesWaitingForConfig);
    }

    /// <summary>For testers: as if the store had brought the last purchase once more. Nothing is given twice.</summary>
    public void DebugReplayLastPurchase()
    {
        if (debugLastPurchase != null) ProcessPurchase(debugLastPurchase);
    }

    private void ProcessPurchasesWaitingForConfig()
    {
        var waiting = purchasesWaitingForConfig.ToArray();
        purchasesWaitingForConfig.Clear();
        foreach (var transaction in waiting) ProcessPurchase(transaction);
    }

    private void PurchaseSuccessCallback(StoreTransaction transaction)
    {
        var product = transaction.Product;
        if (Record.IsHandled(product.transactionID))
        {
            DebugLogger.Log(LoggingTopic.Purchases,
                $"Duplicate delivery ignored - transactionID={product.transactionID}");
            Start(Confirm(product));                        // it didn't hear so the last time
            return;
        }
        debugLastPurchase = transaction;
        LogPurchaseDetails(product);
        bool isAwaited = onPurchaseFinished != null && pendingProductId == product.id;
        if (SellerOf(product.id) is { } seller ? !seller.CanDeliver(product.id)
            : !isAwaited && !HoldsRewards(product.id))
        {
            DebugLogger.Log(LoggingTopic.Purchases, $"{product.id} stays with the store until it can be given");
            waitingForSeller.Add(transaction);
            if (isAwaited) PurchaseFailed(StoreFailureReason.ExistingPurchasePending, product.id);
            return;
        }
        var owed = Record.Owe(product, BonusShop.IncludeBonusShopGold(product.id));
        Start(Confirm(product));
        Deliver(owed, product.receipt);
    }

    /// <summary>
    /// Who alone can give it: a pass, a ticket, the doors of a calendar. What was paid for before the last end comes
    /// while the game starts: until now no event may have looked at what it sells.
    /// </summary>
    private static LiveEvent? SellerOf(string id)
    {
        if (!Player.EventConfigData.IsFilled) Player.EventConfigData.Init();
        foreach (var one in EventsManager.Instance.All) Log.Guard(one.Remember, one.Name);
        return EventsManager.Instance.All.FirstOrDefault(one => one.Delivers(id));
    }

    /// <summary>What a product brings beside its rewards, in words.</summary>
    public static string Tell(string id) => SellerOf(id)?.Tell(id) ?? "";
    /// <summary>The title over what it has brought; none: the usual one.</summary>
    public static string? Thanks(string id) => SellerOf(id)?.Thanks(id);

    /// <summary>What rids the player of videos may hold nothing else: having paid is enough for that.</summary>
    private bool HoldsRewards(string id) => id.StartsWith("nap_") || HeldBy(id).Count > 0;

    /// <summary>What the player was shown at the last tap on its price.</summary>
    public List<Reward> HeldBy(string id) => Record.ShownOf(id)?.rewards ?? GetProductData(id)?.rewards ?? [];

    /// <summary>An event that sells something may have begun since.</summary>
    private void DeliverWhatWaited()
    {
        var waiting = waitingForSeller.ToArray();
        waitingForSeller.Clear();
        foreach (var transaction in waiting) ProcessPurchase(transaction);
    }

    /// <summary>
    /// The store forgets the purchase, as soon as the disk knows it. If the disk takes nothing, the store brings it
    /// again.
    /// </summary>
    private Steps Confirm(StoreProduct product)
    {
        SaveSystem.ForceFlaggedSaves();
        while (SaveSystem.WritesDisabled || SaveSystem.HasUnsaved || !Preferences.Current.Written.IsCompleted)
            yield return null;
        if (Preferences.Current.Trouble == StoreTrouble.None) controller?.Confirm(product);
    }

    private void Deliver(OwedPurchase owed, string receipt = "")
    {
        using var together = SaveSystem.Hold(this, "a purchase");
        isGiven = isGivenBySeller = false;
        if (SellerOf(owed.product) is { } seller && !TryDeliver(seller, owed)) return;
        if (owed.seller is { } offer) Log.Guard(() => TellSold(EventsManager.Instance.Find(offer), owed), offer);
        try
        {
            isGiven |= TryInvokePurchaseFinished(true, owed.product);
        }
        catch (Exception e)                                 // the screen failed, before or after it gave the reward
        {
            Log.Error(e, $"{Trouble}: {owed.product}");
        }
        if (!isGiven)
        {
            DebugLogger.Log(LoggingTopic.Purchases, $"Give reward for unfinished purchase - id={owed.product}");
            Give([.. owed.rewards.Select(ForLater)], "purchase_shop_" + owed.product, "app_start_purchase_finished",
                group: AnalyticGroupUsageType.CreateNewGroup);
        }
        isGivenBySeller = false;
        RecordDeliveredPurchase(owed, receipt);
        Record.Settle(owed);
    }

    /// <summary>While the game starts, the offer may not know yet that its time is up.</summary>
    private static void TellSold(LiveEvent? offer, OwedPurchase owed)
    {
        offer?.Check();
        offer?.Sold(owed);
    }

    /// <summary>What fails stays owed, and is tried again at the next start.</summary>
    private bool TryDeliver(LiveEvent seller, OwedPurchase owed)
    {
        try
        {
            if (seller.CanDeliver(owed)) seller.Deliver(owed);
            else return false;
        }
        catch (Exception e)
        {
            Log.Error(e, $"{Trouble}: {owed.product}");
            failed.Add(owed.transaction);
            PurchaseFailed(StoreFailureReason.Unknown, owed.product);
            return false;
        }
        return isGiven = isGivenBySeller = true;
    }

    /// <summary>The level for which a life was bought is gone: it lets the player go on in another one.</summary>
    private static Reward ForLater(Reward reward) =>
        reward.type == Consumable.Life ? new(Consumable.FreeExtraLives, reward.amount) : reward;

    /// <summary>
    /// Gives what was bought. Screens give it with this, before they show anything; what its seller has given already
    /// isn't given again.
    /// </summary>
    /// <param name="group">Analytics sees it together with the tap on the price, unless that was long ago.</param>
    public void Give(List<Reward> rewards, string reason, string location, string eventName = "", int eventVersion = 0,
        AnalyticGroupUsageType group = AnalyticGroupUsageType.UseCurrentGroup)
    {
        if (isGivenBySeller) return;
        isGiven = true;
        Player.Currencies.Increase(rewards, reason, location, group, eventName: eventName,
            eventVersion: eventVersion);
    }

    /// <summary>
    /// The game was killed between the payment and the reward. What its seller can't give yet comes with a later
    /// screen.
    /// </summary>
    private void PayWhatIsOwed()
    {
        foreach (var owed in Record.owed.Where(one => !failed.Contains(one.transaction)).ToArray()) Deliver(owed);
    }
}
