/*
 * Writes a store product's state to the Purchases log topic, either on one line for the price list
 * or as a block for a single purchase.
 */
namespace Zimoweave;

/// <summary>Log messages about the store, for testers. They never contain a receipt.</summary>
public sealed partial class PurchaseController
{
    /// <summary>
    /// OnInitialized calls this for each product the store returns, before the store's price is
    /// copied into the catalogue entry. Of the receipt, only whether it differs from an empty
    /// string is written.
    /// </summary>
    private static void LogStorePrice(StoreProduct product) => DebugLogger.Log(LoggingTopic.Purchases,
        $"Store price -> {product.id} : {product.localizedPriceString}, "
        + $"availableToPurchase : {product.availableToPurchase}, hasReceipt : {product.receipt != ""}, "
        + $"transactionID : {product.transactionID}, payout : , localizedTitle : {product.localizedTitle}");

    private static void LogPurchaseDetails(StoreProduct product) => DebugLogger.LogError(LoggingTopic.Purchases, $"""
        PURCHASE - {product.id}
         availableToPurchase -> {product.availableToPurchase}
         hasReceipt -> {product.receipt != ""}
         transactionID -> {product.transactionID}
         isoCurrencyCode -> {product.isoCurrencyCode}
         localizedPrice -> {product.localizedPrice}
         localizedPriceString -> {product.localizedPriceString}
         localizedTitle -> {product.localizedTitle}
        """);
}
