/*
 * Sells three bundles side by side and remembers which ones the player has bought. The base class
 * supplies the player's offer; Register enters its three products with the purchase controller,
 * and GetSale turns one bundle into a shop offer whose details carry the size. After a purchase,
 * AdvanceOffer parses that size back and adds it to the saved list, which also limits when the
 * shop and the popup show the offer.
 */
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The member's name travels as text in a purchase's details, so renaming one breaks purchases that
/// are still owed.
/// </summary>
public enum BiggerBetterBundle { Small = 1, Medium = 2, Large = 3 }

[Stored("BiggerBetter")]
public sealed class BiggerBetterPlayerData : SegmentedOfferData
{
    [JsonProperty("segmentationLevel")] public override int segmentedIndex { get; set; }
    public List<BiggerBetterBundle> purchasedBundles = [];

    public bool IsBundleAvailable(BiggerBetterBundle bundle) => !purchasedBundles.Contains(bundle);
}

public sealed class BiggerBetterController() : SegmentedOffer<BiggerBetter, BiggerBetterPlayerData, BiggerBetterOffer>(
    EventName.BiggerBetter, "biggerbetter", "package", "biggerbetter", BaseSegmentationOffer.BiggerBetter)
{
    /// <summary>The name in analytics. The ids of the products begin with it, too.</summary>
    protected override string AnalyticsName => "florrin";
    public override string Icon => SaleOfferTitles.IsBiggerBetterCyberMonday ? "shooting-star" : base.Icon;
    public override CardColours CardColours => BiggerBetterCard.ColoursOf(EventData?.variant ?? 0);
    protected override StoredLists GetStoredLists(EventConfigData store) => new(store.BiggerBetterConfigs,
        store.BiggerBetterBaseSegmentation, store.BiggerBetterBaseSegmentationElevated,
        store.BiggerBetterRfmSegmentation);
    protected override List<BiggerBetterOffer> OffersOf(BiggerBetter config) => config.segmentedOffers;
    protected override SegmentationConditions? ConditionsOf(BiggerBetterOffer offer) => offer.SegmentationConditions;

    protected override void Register(BiggerBetterOffer offer)
    {
        foreach (var size in Enum.GetValues<BiggerBetterBundle>())
            PurchaseController.Instance.UpdateProductData(offer[size].name, RewardsOf(offer[size]));
    }

    private static List<Reward> RewardsOf(OfferItem item) => CurrentPrize.Of(item.description, item.rewards);

    /// <summary>
    /// Null only if the player has no offer. It doesn't check whether the bundle is already bought,
    /// so callers must ask IsBundleAvailable first.
    /// </summary>
    public ShopOffer? GetSale(BiggerBetterBundle size) => Offer?[size] is { } item
        ? MakeSale(item.name, RewardsOf(item), "biggerbetter") with
        {
            message = Text.Shop("best_value").ToUpperInvariant(), productDescription = item.description,
            details = $"{size}",
        }
        : null;

    /// <summary>Returns the popup's name for analytics: the name of its products without their size.</summary>
    public string GetPopupSpec()
    {
        int level = PlayerData.segmentedIndex;
        if (EventsManager.GetBaseSegmentSource(BaseSegmentationOffer.BiggerBetter) == null) return $"florrin_{level}";
        if (Offer?.Small.name is { Length: > 0 } name)
        {
            // Cuts the size off at the last underscore: "florrin_new_3_small" gives
            // "florrin_new_3". A name without an underscore stays whole.
            int end = name.LastIndexOf('_');
            return end > 0 ? name[..end] : name;
        }
        return $"florrin_{(EventsManager.UseElevatedSegmentation ? "newshop" : "new")}_{level}";
    }

    /// <summary>
    /// Marks a bundle as bought, because each can be bought only once. The offer ends with the third.
    /// </summary>
    protected override void AdvanceOffer(OwedPurchase purchase)
    {
        var size = Enum.Parse<BiggerBetterBundle>(purchase.details);
        // A repeated purchase of one size isn't added twice, so the count below is the number of
        // different bundles and passes 2 only when all three are bought.
        if (PlayerData.IsBundleAvailable(size)) PlayerData.purchasedBundles.Add(size);
        if (PlayerData.purchasedBundles.Count > 2) EndEvent();
        else PlayerData.Save();
    }

    private bool IsLargestAvailable => PlayerData.IsBundleAvailable(BiggerBetterBundle.Large);
    /// <summary>
    /// Once the largest bundle is bought, the popup is no longer due, even if the smaller ones are
    /// still available.
    /// </summary>
    protected override bool IsPopupDue => base.IsPopupDue && IsLargestAvailable;

    /// <summary>Shows the largest bundle in the shop.</summary>
    protected override void OnEnabled(Owner subscriptions) => ShowInShop(ShopPlace.BiggerBetter,
        () => IsLargestAvailable ? GetSale(BiggerBetterBundle.Large) : null);
}
