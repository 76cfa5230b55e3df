namespace Zimoweave;

/// <summary>Log messages about the store, for testers. They never contain a receipt.</summary>
public sealed partial class PurchaseController
{
    private static void LogStorePrice(StoreProduct product) => DebugLogger.Log(LoggingTopic.Purchases,
        $"Store price -> {product.id} : {product.localizedPriceString}, "
        + $"availableToPurchase : {product.availableToPurchase}, hasReceipt : {product.receipt != ""}, "
        + $"transactionID : {product.transactionID}, payout : , localizedTitle : {product.localizedTitle}");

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
