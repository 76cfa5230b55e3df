namespace Zimoweave;

/// <summary>What is recorded and reported about a purchase.</summary>
public sealed partial class PurchaseController
{
    private void RecordDeliveredPurchase(OwedPurchase purchase, string receipt)
    {
        var player = Player;
        var product = GetProductData(purchase.product);
        Report(() => AnalyticsController.Instance.LogEventPurchase(purchase, receipt));
        Report(() => new UserStateEvent(UserStateEvent.UserStateTriggerType.Transaction,
            AnalyticGroupUsageType.CreateNewGroup).Send());
        Report(() => AttributionManager.LogInAppPurchase($"{product?.productType}", purchase));
        Report(() => AudienceEvents.Instance.OnPurchase(purchase, product?.storeTitle ?? ""));

        if (GetProductSegmentationId(purchase.product) is > 0 and var tier) player.SetSegmentationLevel(tier);
        player.Settings.SetAsPayer();
        if (product != null && !ShouldSkipPurchaseHistory(purchase.product))
            player.PurchaseHistorySave.RecordTransaction(product);

        void Report(Action report) => Log.Guard(report, $"{ErrorPrefix}: a report of {purchase.product}");
    }
}
