/*
 * Builds the analytics events for the start of a purchase and for its completion.
 * PurchaseEventParameters.Of takes a snapshot of the product, the place and the player, and the
 * event classes spread its lists into their own fields. Both stages have one event for the
 * Collector sink and one for the Tracker sink, with the same name but a different version string
 * and more fields for the tracker. The completed events add what was paid, taken from the
 * OwedPurchase.
 */
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// What analytics records about a purchase: the product, and where the purchase began. After a restart this is unknown,
/// and the values are empty.
/// </summary>
public sealed class PurchaseEventParameters
{
    public string PackageName { get; private init; } = "";
    /// <summary>The values about the product.</summary>
    public NamedValues Package { get; private init; } = MakeUnknown("payment_provider", "package_name",
        "package_contents", "premium_currency", "price", "price_currency", "price_usd");
    /// <summary>The values about the place where the purchase began.</summary>
    public NamedValues Place { get; private init; } = MakeUnknown("game_mode", "shop_placement", "screen");
    /// <summary>
    /// One pair for each reward type, with the amounts added up: rewards of 100 and 50 coins become
    /// a single Coin entry of 150.
    /// </summary>
    public NamedValues PackageItems { get; private init; } = [];
    /// <summary>The player's segment before the purchase, which says how much they had spent until then.</summary>
    public int SegmentationLevel { get; private init; }
    /// <summary>
    /// Of doesn't fill in these four offer fields. They stay null or 0 unless the code that holds
    /// the object sets them.
    /// </summary>
    public string? CustomOfferName, CustomEndDate;
    public int CustomSegment2, EventVersion;

    /// <summary>
    /// Keeps each name with a null value, so an event built without a snapshot still has the same
    /// fields as one built by Of.
    /// </summary>
    private static NamedValues MakeUnknown(params string[] names) => [.. names.Select(name => (name, (object?)null))];

    /// <summary>
    /// Reads the coin balance, scene, game mode and segment at the moment of the call. It has to
    /// run before the rewards are given and the segment is raised, or the values would describe the
    /// player after the purchase.
    /// </summary>
    public static PurchaseEventParameters Of(string id, ProductData product, string placement) => new()
    {
        PackageName = id,
        Package =
        [
            ("payment_provider", $"{Util.GetStore}"), ("package_name", id),
            ("package_contents", JsonConvert.SerializeObject(product.rewards)),
            ("premium_currency", Player.Currencies.Get(Consumable.Coin)), ("price", product.priceAmount),
            ("price_currency", PurchaseController.Instance.playerCurrency), ("price_usd", (float)product.priceUSD),
        ],
        Place =
        [
            ("game_mode", $"{Mode}"), ("shop_placement", ZimoSceneManager.Instance.GetActiveSceneName()),
            ("screen", placement),
        ],
        PackageItems = [.. product.rewards.GroupBy(reward => reward.type)
            .Select(group => ($"{group.Key}", (object?)group.Sum(reward => reward.amount)))],
        SegmentationLevel = Player.SegmentationLevel,
    };

    /// <summary>
    /// Game.levelStats is read only inside a game scene; elsewhere the mode is reported as Regular.
    /// </summary>
    private static GameMode Mode =>
        ZimoSceneManager.Instance.IsOutOfGameScenes() ? GameMode.Regular : Game.levelStats.gameMode;
}

public sealed class PurchaseInitiatedEvent(PurchaseEventParameters parameters)
    : BaseAnalitycsEvent("purchase_initiated", "1-0-0", 100, [.. parameters.Package, .. parameters.Place])
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.CreateNewGroup;
    public override AnalyticSinks Sinks => AnalyticSinks.Collector;
}

public sealed class PurchaseInitiatedTrackerEvent(PurchaseEventParameters parameters)
    : BaseAnalitycsEvent("purchase_initiated", "1-0-1", 100,
    [
        .. parameters.Package, .. parameters.Place, ("group_id", null), ("package_items", parameters.PackageItems),
        ("custom_segmentation_level", parameters.SegmentationLevel),
    ])
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.CreateNewGroup;
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}

public sealed class PurchaseEvent(PurchaseEventParameters parameters, OwedPurchase purchase, string receipt)
    : BaseAnalitycsEvent("purchase", "1-0-5", 100,
        [.. Describe(parameters, purchase, receipt), .. DescribeOffer(parameters)])
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.UseCurrentGroup;
    public override AnalyticSinks Sinks => AnalyticSinks.Collector;

    /// <summary>
    /// Shared by both completed events, so a change here affects both sinks. The paid amount and
    /// currency come from the saved purchase, so they are known even when the package values are
    /// null.
    /// </summary>
    internal static NamedValues Describe(PurchaseEventParameters parameters, OwedPurchase purchase, string receipt) =>
    [
        ("transaction_id", purchase.transaction), ("payload", new Confidential(receipt)), .. parameters.Package,
        ("paid_amount", purchase.paid), ("paid_currency", purchase.currency), ("paid_usd", 0.0),
        ("transaction_country_code", ""), .. parameters.Place,
    ];

    /// <summary>
    /// An empty end date is sent as null, just like a missing one.
    /// </summary>
    internal static NamedValues DescribeOffer(PurchaseEventParameters parameters) =>
    [
        ("custom_event_db_version", parameters.EventVersion),
        ("custom_end_date", string.IsNullOrEmpty(parameters.CustomEndDate) ? null : parameters.CustomEndDate),
    ];
}

/// <summary>
/// Whether this is the first purchase follows from the segment in the snapshot: level 0 gives true,
/// level 2 gives false.
/// </summary>
public sealed class PurchaseTrackerEvent(PurchaseEventParameters parameters, OwedPurchase purchase, string receipt)
    : BaseAnalitycsEvent("purchase", "1-0-6", 100,
    [
        .. PurchaseEvent.Describe(parameters, purchase, receipt),
        ("custom_first", parameters.SegmentationLevel == 0), ("custom_current_level", Game.LastLevelPlayed),
        ("custom_segment_1", parameters.SegmentationLevel), ("custom_offer_name", parameters.CustomOfferName),
        ("custom_segment_2", parameters.CustomSegment2), .. PurchaseEvent.DescribeOffer(parameters),
        PlayerEloValue("custom_player_elo"),
    ])
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.UseCurrentGroup;
    public override AnalyticSinks Sinks => AnalyticSinks.Tracker;
}
