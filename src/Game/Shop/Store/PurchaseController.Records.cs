namespace Zimoweave;

/// <summary>What is recorded and reported about a purchase.</summary>
public sealed partial class PurchaseController
{
    private void RecordDeliveredPurchase(OwedPurchase bought, string receipt)
    {
        var player = Player;
        var product = GetProductData(bought.product);
        Report(() => AnalyticsController.Instance.LogEventPurchase(bought, receipt));
        Report(() => new UserStateEvent(UserStateEvent.UserStateTriggerType.Transaction,
            AnalyticGroupUsageType.CreateNewGroup).Send());
        Report(() => AttributionManager.LogInAppPurchase($"{product?.productType}", bought));
        Report(() => AudienceEvents.Instance.OnPurchase(bought, product?.storeTitle ?? ""));

        if (GetProductSegmentationId(bought.product) is > 0 and var tier) player.SetSegmentationLevel(tier);
        player.Settings.SetAsPayer();
        if (product != null && !ShouldSkipPurchaseHistory(bought.product))
            player.PurchaseHistorySave.RecordTransaction(product);

        void Report(Action tell) => Log.Guard(tell, $"{ErrorPrefix}: a report of {bought.product}");
    }
}
