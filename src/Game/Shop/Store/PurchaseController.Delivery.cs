namespace Zimoweave;

/// <summary>
/// What was paid for is given once, whenever the game is killed: what is owed reaches the disk, then the store hears
/// that it is safe, then the reward and the end of the debt reach the disk together.
/// </summary>
public sealed partial class PurchaseController
{
    private readonly List<StoreTransaction> purchasesWaitingForConfig = [];
    private bool isGiven, isOwedPaid;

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
            Log.Guard(() => PurchaseSuccessCallback(transaction.Product), "a purchase");
            return;
        }
        purchasesWaitingForConfig.Add(transaction);
        WhenConfigured(ProcessPurchasesWaitingForConfig);
    }

    private void ProcessPurchasesWaitingForConfig()
    {
        var waiting = purchasesWaitingForConfig.ToArray();
        purchasesWaitingForConfig.Clear();
        foreach (var transaction in waiting) ProcessPurchase(transaction);
    }

    private void PurchaseSuccessCallback(StoreProduct product)
    {
        if (Record.IsHandled(product.transactionID))
        {
            DebugLogger.Log(LoggingTopic.Purchases,
                $"Duplicate delivery ignored - transactionID={product.transactionID}");
            Start(Confirm(product));                        // it didn't hear so the last time
            return;
        }
        bool isAwaited = onPurchaseFinished != null && pendingProductId == product.id;
        if (!isAwaited && !CanGive(product.id))
        {
            DebugLogger.Log(LoggingTopic.Purchases, $"{product.id} stays with the store until it can be given");
            return;
        }
        var owed = Record.Owe(product, BonusShop.IncludeBonusShopGold(product.id));
        Start(Confirm(product));
        Deliver(owed, product.receipt);
    }

    /// <summary>Some products open a part of the game: without a screen that does so, they wait.</summary>
    [NotBuiltYet("what gives a pass, a club or a game without videos after a restart: the store keeps them")]
    private bool CanGive(string id) => !id.StartsWith("nap_") && GetProductData(id) is { rewards.Count: > 0 };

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
        isGiven = false;
        try
        {
            isGiven |= TryInvokePurchaseFinished(true, owed.product);
        }
        catch (Exception e)                                 // the screen failed, before or after it gave the reward
        {
            Log.Error(e, owed.product);
        }
        if (!isGiven)
            Give([.. owed.rewards.Select(ForLater)], "purchase_shop_" + owed.product, "app_start_purchase_finished");
        RecordDeliveredPurchase(owed, receipt);
        Record.Settle(owed);
    }

    /// <summary>The level for which a life was bought is gone: it lets the player go on in another one.</summary>
    private static Reward ForLater(Reward reward) =>
        reward.type == Consumable.Life ? new(Consumable.FreeExtraLives, reward.amount) : reward;

    /// <summary>Gives what was bought. Screens give it with this, before they show anything.</summary>
    public void Give(List<Reward> rewards, string reason, string location, string eventName = "", int eventVersion = 0)
    {
        isGiven = true;
        Player.Currencies.Increase(rewards, reason, location, eventName: eventName,
            eventVersion: eventVersion);
    }

    /// <summary>The game was killed between the payment and the reward.</summary>
    private void PayWhatIsOwed()
    {
        if (isOwedPaid) return;
        isOwedPaid = true;
        foreach (var owed in Record.owed.ToArray()) Deliver(owed);
    }
}
