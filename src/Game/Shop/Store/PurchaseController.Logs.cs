namespace Zimoweave;

/// <summary>Log messages about the store, for testers. They never contain a receipt.</summary>
public sealed partial class PurchaseController
{
    private static void LogStorePrice(StoreProduct one) => DebugLogger.Log(LoggingTopic.Purchases,
        $"Store price -> {one.id} : {one.localizedPriceString}, availableToPurchase : {one.availableToPurchase}, "
        + $"hasReceipt : {one.receipt != ""}, transactionID : {one.transactionID}, payout : , "
        + $"localizedTitle : {one.localizedTitle}");

    private static void LogPurchaseDetails(StoreProduct bought) => DebugLogger.LogError(LoggingTopic.Purchases, $"""
        PURCHASE - {bought.id}
         availableToPurchase -> {bought.availableToPurchase}
         hasReceipt -> {bought.receipt != ""}
         transactionID -> {bought.transactionID}
         isoCurrencyCode -> {bought.isoCurrencyCode}
         localizedPrice -> {bought.localizedPrice}
         localizedPriceString -> {bought.localizedPriceString}
         localizedTitle -> {bought.localizedTitle}
        """);
}
