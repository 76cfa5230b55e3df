namespace Zimoweave;

public sealed partial class AnalyticsController
{
    private PurchaseEventParameters? startedPurchase;

    /// <summary>Reports that the player has tapped a price.</summary>
    public void LogEventPurchaseInitiated(string productId, string placement, string description, int segmentationIndex,
        int eventVersion, string customDate)
    {
        if (PurchaseController.Instance.GetProductData(productId) is not { } product) return;
        int segment = segmentationIndex >= 0 ? segmentationIndex : EventsManager.GetCurrentPlayerSegment(0);
        startedPurchase = PurchaseEventParameters.Of(productId, product, placement);
        startedPurchase.CustomOfferName = description;
        startedPurchase.CustomSegment2 = segment;
        startedPurchase.EventVersion = eventVersion;
        startedPurchase.CustomEndDate = customDate;
        CreateNewGroup();  // for reports that follow when the rewards have closed their own group
        new PurchaseInitiatedEvent(startedPurchase).Send();
        new PurchaseInitiatedTrackerEvent(startedPurchase).Send();
    }

    /// <summary>Closes the groups of a failed purchase, so that later reports aren't connected with it.</summary>
    public void LogEventPurchaseFailed(string productId)
    {
        if (startedPurchase?.PackageName != productId) return;
        CloseCurrentGroup();  // the group that the report about the tap has created
        CloseCurrentGroup();  // the group for the reports after the rewards
        Game.AnalyticsCloseCurrentGroup();  // the group of the other analytics service (AnalyticSinks.Collector)
    }

    /// <summary>Reports a purchase that was paid for. After a restart, the place where it began is unknown.</summary>
    public void LogEventPurchase(OwedPurchase purchase, string receipt)
    {
        var parameters = startedPurchase?.PackageName == purchase.product ? startedPurchase : new();
        new PurchaseEvent(parameters, purchase, receipt).Send();
        var trackerEvent = new PurchaseTrackerEvent(parameters, purchase, receipt);
        trackerEvent.Send();
        BackendSdkController.SendHybridPurchase(trackerEvent.Parameters, purchase.paid, purchase.currency);
    }
}
