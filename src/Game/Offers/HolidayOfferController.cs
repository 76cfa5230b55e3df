namespace Zimoweave;

[Stored("HolidayOffer")]
public sealed class HolidayOfferPlayerData : SegmentedOfferData;

/// <summary>Something for a feast, with avatars that come free. It can be bought once.</summary>
public sealed class HolidayOfferController() : SegmentedOffer<HolidayOffer, HolidayOfferPlayerData, OfferItemSegmented>(
    EventName.HolidayOffer, "holiday_offer", "wrapped-gift", "holidayoffer")
{
    protected override Shelf Stored(EventConfigData store) => new(store.HolidayOfferConfigs);
    protected override List<OfferItemSegmented> OffersOf(HolidayOffer config) => config.segmentedOffers;
    protected override SegmentationConditions? ConditionsOf(OfferItemSegmented offer) => offer.SegmentationConditions;
    protected override void Register(OfferItemSegmented offer) =>
        PurchaseController.Instance.UpdateProductData(offer.name, RewardsOf(offer));

    private List<Reward> RewardsOf(OfferItem offer) =>
        [.. EventData!.freeAvatars.Select(a => new Reward(Consumable.Avatar, (int)a.avatarType)), .. offer.rewards];

    /// <summary>So long the shop shows it before all others.</summary>
    private bool IsTopPriorityPhase => Now < EventData?.CustomConditions?.DateStart.AddDays(3);

    protected override void OnEnabled(Owner run)
    {
        ShopOffers.Instance.Add(ShopPlace.HolidayOfferInFirstDays, () => IsTopPriorityPhase ? Banner() : null);
        ShopOffers.Instance.Add(ShopPlace.HolidayOffer, () => IsTopPriorityPhase ? null : Banner());
    }

    private ShopOffer? Banner() => Offer is not { } offer ? null
        : Banner(offer.name, RewardsOf(offer), Text.Shop("one_time_only"), "holiday_offer");
}
