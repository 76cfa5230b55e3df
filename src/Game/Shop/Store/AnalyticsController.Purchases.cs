using Newtonsoft.Json;

namespace Zimoweave;

public sealed partial class AnalyticsController
{
    private PurchaseInitiatedEvent? initiated;
    private (int Version, string Date) initiatedFrom;

    /// <summary>The player has tapped on a price.</summary>
    public void LogEventPurchaseInitiated(string productId, string placement, string description, int segmentationIndex,
        int eventVersion, string customDate)
    {
        if (PurchaseController.Instance.GetProductData(productId) is not { } product) return;
        int segment = segmentationIndex >= 0 ? segmentationIndex : EventsManager.GetCurrentPlayerSegment(0);
        initiated = new(productId, product, placement, description, segment);
        initiatedFrom = (eventVersion, customDate);
        initiated.Send();
    }

    /// <summary>It was paid for. After a restart nobody knows any more where it began.</summary>
    public void LogEventPurchase(OwedPurchase bought, string receipt)
    {
        var began = initiated?.Product == bought.product ? initiated.Parameters : [];
        new PurchaseEvent([("transaction_id", bought.transaction), ("payload", receipt), .. began,
            ("paid_amount", bought.paid), ("paid_currency", bought.currency), ("paid_usd", 0.0),
            ("transaction_country_code", ""), ("custom_event_db_version", initiatedFrom.Version),
            ("custom_end_date", initiatedFrom.Date is { Length: > 0 } date ? date : null)]).Send();
    }
}

public sealed class PurchaseInitiatedEvent : BaseAnalitycsEvent
{
    public readonly string Product;

    public PurchaseInitiatedEvent(string id, ProductData product, string placement, string description, int segment)
        : base("purchase_initiated", ("payment_provider", Util.GetStore.ToString()), ("package_name", id),
            ("package_contents", JsonConvert.SerializeObject(product.rewards)),
            ("premium_currency", Player.Currencies.Get(Consumable.Coin)), ("price", product.priceAmount),
            ("price_currency", PurchaseController.Instance.playerCurrency), ("price_usd", product.priceUSD),
            ("game_mode", $"{Mode}"), ("shop_placement", ZimoSceneManager.Instance.GetActiveSceneName()),
            ("screen", placement), ("custom_offer_name", description), ("custom_segment_2", segment)) =>
        (Product, GroupUsage) = (id, AnalyticGroupUsageType.CreateNewGroup);

    private static GameMode Mode =>
        ZimoSceneManager.Instance.IsOutOfGameScenes() ? GameMode.Regular : Game.levelStats.gameMode;
}

public sealed class PurchaseEvent : BaseAnalitycsEvent
{
    public PurchaseEvent((string, object?)[] parameters) : base("purchase", parameters) =>
        GroupUsage = AnalyticGroupUsageType.UseCurrentGroup;
}
