namespace Zimoweave;

[Stored("BuyOneGetOneFree")]
public sealed class BuyOneGetOneFreePlayerData : SegmentedOfferData;

public sealed class BuyOneGetOneFreeController()
    : SegmentedOffer<BuyOneGetOneFree, BuyOneGetOneFreePlayerData, BuyOneGetOneFreeOffer>(EventName.BuyOneGetOneFree,
        "bogof", "shopping-bags", "buyonegetonefree", BaseSegmentationOffer.BuyOneGetOneFree)
{
    protected override Shelf Stored(EventConfigData store) => new(store.BuyOneGetOneFreeConfigs,
        store.BuyOneGetOneFreeBaseSegmentation, store.BuyOneGetOneFreeBaseSegmentationElevated,
        store.BuyOneGetOneFreeRfmSegmentation);
    protected override List<BuyOneGetOneFreeOffer> OffersOf(BuyOneGetOneFree config) => config.segmentedOffers;
    protected override SegmentationConditions? ConditionsOf(BuyOneGetOneFreeOffer offer) =>
        offer.SegmentationConditions;
    protected override int BuycountOf(BuyOneGetOneFreeOffer offer) => offer.Buycount;
    protected override void Register(BuyOneGetOneFreeOffer offer) =>
        PurchaseController.Instance.UpdateProductData(
            offer.paidItem.name, [.. offer.paidItem.rewards, .. Free(offer)], "free");

    protected override void OnEnabled(Owner run) => ShopOffers.Instance.Add(ShopPlace.BuyOneGetOneFree, () =>
        Offer is { paidItem: var paid } offer
            && Banner(paid.name, paid.rewards, "", "bogof") is { } banner ? banner with { free = Free(offer) } : null);

    private static List<Reward> Free(BuyOneGetOneFreeOffer offer) =>
        JigsawEventController.WithPacks(offer.paidItem.name, offer.freeItem);
}
