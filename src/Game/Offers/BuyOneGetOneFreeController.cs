/*
 * Sells one bundle and adds a second one free. The base class supplies the offer for the player's
 * segment, Register enters its product with the purchase controller, and Sale builds what the shop
 * shows, or null without an offer. Both get the free part from FreeRewardsOf, so the two agree on
 * it.
 */
namespace Zimoweave;

[Stored("BuyOneGetOneFree")]
public sealed class BuyOneGetOneFreePlayerData : SegmentedOfferData;

public sealed class BuyOneGetOneFreeController()
    : SegmentedOffer<BuyOneGetOneFree, BuyOneGetOneFreePlayerData, BuyOneGetOneFreeOffer>(EventName.BuyOneGetOneFree,
        "bogof", "shopping-bags", "buyonegetonefree", BaseSegmentationOffer.BuyOneGetOneFree)
{
    public override string Icon => SaleOfferTitles.IsBogofBlackFriday ? "shopping-cart" : base.Icon;
    public override CardColours CardColours => BuyOneGetOneFreeCard.ColoursOf(EventData?.variant ?? 0);
    protected override (string? Begins, string? IsOn, string? Ends) ReportNames => (null, EventId, null);
    protected override StoredLists GetStoredLists(EventConfigData store) => new(store.BuyOneGetOneFreeConfigs,
        store.BuyOneGetOneFreeBaseSegmentation, store.BuyOneGetOneFreeBaseSegmentationElevated,
        store.BuyOneGetOneFreeRfmSegmentation);
    protected override List<BuyOneGetOneFreeOffer> OffersOf(BuyOneGetOneFree config) => config.segmentedOffers;
    protected override SegmentationConditions? ConditionsOf(BuyOneGetOneFreeOffer offer) =>
        offer.SegmentationConditions;
    protected override int BuycountOf(BuyOneGetOneFreeOffer offer) => offer.Buycount;
    /// <summary>
    /// The product's data holds paid and free rewards in one list, paid ones first, whereas Sale
    /// keeps the free ones apart in freeRewards.
    /// </summary>
    protected override void Register(BuyOneGetOneFreeOffer offer) =>
        PurchaseController.Instance.UpdateProductData(
            offer.paidItem.name, [.. offer.paidItem.rewards, .. FreeRewardsOf(offer)], "free");

    public ShopOffer? Sale => Offer is { } offer
        ? MakeSale(offer.paidItem.name, offer.paidItem.rewards, "bogof") with { freeRewards = FreeRewardsOf(offer) }
        : null;

    protected override void OnEnabled(Owner subscriptions) => ShowInShop(ShopPlace.BuyOneGetOneFree, () => Sale);

    /// <summary>
    /// The free rewards have no product name of their own, so they are resolved under the paid
    /// item's name.
    /// </summary>
    private static List<Reward> FreeRewardsOf(BuyOneGetOneFreeOffer offer) =>
        CurrentPrize.Of(offer.paidItem.name, offer.freeItem);
}
