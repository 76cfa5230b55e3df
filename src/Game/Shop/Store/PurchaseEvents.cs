using Newtonsoft.Json;
using Value = (string Name, object? Value);

namespace Zimoweave;

/// <summary>
/// What analytics records about a purchase: the product, and where the purchase began. After a restart this is unknown,
/// and the values are empty.
/// </summary>
public sealed class PurchaseEventParameters(string packageName = "", params object?[] values)
{
    private static readonly string[] names =
    [
        "payment_provider", "package_name", "package_contents", "premium_currency", "price", "price_currency",
        "price_usd", "game_mode", "shop_placement", "screen",
    ];

    public static PurchaseEventParameters Of(string id, ProductData product, string placement) =>
        new(id, $"{Util.GetStore}", id, JsonConvert.SerializeObject(product.rewards),
            Player.Currencies.Get(Consumable.Coin), product.priceAmount, PurchaseController.Instance.playerCurrency,
            (float)product.priceUSD, $"{Mode}", ZimoSceneManager.Instance.GetActiveSceneName(), placement)
        {
            SegmentationLevel = Player.SegmentationLevel,
            PackageItems = [.. product.rewards.GroupBy(reward => reward.type)
                .Select(kind => ($"{kind.Key}", (object?)kind.Sum(reward => reward.amount)))],
        };

    private static GameMode Mode =>
        ZimoSceneManager.Instance.IsOutOfGameScenes() ? GameMode.Regular : Game.levelStats.gameMode;

    public string PackageName => packageName;
    public Value[] PackageItems { get; init; } = [];
    /// <summary>The player's segment before the purchase, which says how much they had spent until then.</summary>
    public int SegmentationLevel { get; init; }
    public string? CustomOfferName, CustomEndDate;
    public int CustomSegment2, EventVersion;

    private readonly Value[] all = [.. names.Select((name, i) => (name, values.ElementAtOrDefault(i)))];
    /// <summary>The values about the product. The last three, in Place, say where the purchase began.</summary>
    public Value[] Package => all[..7];
    public Value[] Place => all[7..];
}

public sealed class PurchaseInitiatedEvent : BaseAnalitycsEvent
{
    public PurchaseInitiatedEvent(PurchaseEventParameters parameters)
        : base("purchase_initiated", "1-0-0", 100, [.. parameters.Package, .. parameters.Place]) =>
        (GroupUsage, Sinks) = (AnalyticGroupUsageType.CreateNewGroup, AnalyticSinks.Collector);
}

public sealed class PurchaseInitiatedTrackerEvent : BaseAnalitycsEvent
{
    public PurchaseInitiatedTrackerEvent(PurchaseEventParameters parameters) : base("purchase_initiated", "1-0-1", 100,
        [
            .. parameters.Package, .. parameters.Place, ("group_id", null), ("package_items", parameters.PackageItems),
            ("custom_segmentation_level", parameters.SegmentationLevel),
        ]) => (GroupUsage, Sinks) = (AnalyticGroupUsageType.CreateNewGroup, AnalyticSinks.Tracker);
}

public sealed class PurchaseEvent : BaseAnalitycsEvent
{
    public PurchaseEvent(PurchaseEventParameters parameters, OwedPurchase purchase, string receipt)
        : base("purchase", "1-0-5", 100, [.. Describe(parameters, purchase, receipt), .. Origin(parameters)]) =>
        (GroupUsage, Sinks) = (AnalyticGroupUsageType.UseCurrentGroup, AnalyticSinks.Collector);

    internal static Value[] Describe(PurchaseEventParameters parameters, OwedPurchase purchase, string receipt) =>
    [
        ("transaction_id", purchase.transaction), ("payload", new Confidential(receipt)), .. parameters.Package,
        ("paid_amount", purchase.paid), ("paid_currency", purchase.currency), ("paid_usd", 0.0),
        ("transaction_country_code", ""), .. parameters.Place,
    ];

    internal static Value[] Origin(PurchaseEventParameters parameters) =>
    [
        ("custom_event_db_version", parameters.EventVersion),
        ("custom_end_date", parameters.CustomEndDate is { Length: > 0 } date ? date : null),
    ];
}

public sealed class PurchaseTrackerEvent : BaseAnalitycsEvent
{
    public PurchaseTrackerEvent(PurchaseEventParameters parameters, OwedPurchase purchase, string receipt)
        : base("purchase", "1-0-6", 100,
        [
            .. PurchaseEvent.Describe(parameters, purchase, receipt), ("custom_first",
                parameters.SegmentationLevel == 0),
            ("custom_current_level", Game.LastLevelPlayed), ("custom_segment_1", parameters.SegmentationLevel),
            ("custom_offer_name", parameters.CustomOfferName), ("custom_segment_2", parameters.CustomSegment2),
            .. PurchaseEvent.Origin(parameters), PlayerEloValue("custom_player_elo"),
        ]) => (GroupUsage, Sinks) = (AnalyticGroupUsageType.UseCurrentGroup, AnalyticSinks.Tracker);
}
