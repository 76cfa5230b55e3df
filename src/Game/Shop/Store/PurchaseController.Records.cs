/*
 * Reports a delivered purchase to analytics and attribution, then updates the player's own data:
 * segment, payer mark and purchase history. The reports run first, so one that reads the player's
 * segment there still sees the level from before this purchase.
 */
namespace Zimoweave;

/// <summary>What is recorded and reported about a purchase.</summary>
public sealed partial class PurchaseController
{
    private void RecordDeliveredPurchase(OwedPurchase purchase, string receipt)
    {
        // Null if the catalogue has no such product. The reports then get an empty type and title,
        // and no history is recorded.
        var product = GetProductData(purchase.product);
        Report(() => AnalyticsController.Instance.LogEventPurchase(purchase, receipt));
        Report(() => new UserStateEvent(UserStateEvent.UserStateTriggerType.Transaction,
            AnalyticGroupUsageType.CreateNewGroup).Send());
        Report(() => AttributionManager.LogInAppPurchase($"{product?.productType}", purchase));
        Report(() => AudienceEvents.Instance.OnPurchase(purchase, product?.storeTitle ?? ""));

        int segment = GetProductSegmentationId(purchase.product);
        if (segment > 0) Player.SetSegmentationLevel(segment);
        Player.Settings.SetAsPayer();
        if (product != null && !ShouldSkipPurchaseHistory(purchase.product))
            Player.PurchaseHistorySave.RecordTransaction(product);

        void Report(Action report) => Log.Guard(report, $"{ErrorPrefix}: a report of {purchase.product}");
    }
}
