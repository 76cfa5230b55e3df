namespace Zimoweave;

[Stored("HolidayOffer")]
public sealed class HolidayOfferPlayerData : SegmentedOfferData;

/// <summary>An offer for a holiday, with free avatars. It can be bought once.</summary>
public sealed class HolidayOfferController() : SegmentedOffer<HolidayOffer, HolidayOfferPlayerData, OfferItemSegmented>(
    EventName.HolidayOffer, "holiday_offer", "wrapped-gift", "holidayoffer")
{
    public override CardColours CardColours => HolidayBackdrop.ColoursOf(Holiday);
    protected override (string? Begins, string? IsOn, string? Ends) ReportNames => ("holidayoffer", EventId, null);
    protected override StoredLists GetStoredLists(EventConfigData store) => new(store.HolidayOfferConfigs);
    protected override List<OfferItemSegmented> OffersOf(HolidayOffer config) => config.segmentedOffers;
    protected override SegmentationConditions? ConditionsOf(OfferItemSegmented offer) => offer.SegmentationConditions;
    protected override void Register(OfferItemSegmented offer) =>
        PurchaseController.Instance.UpdateProductData(offer.name, RewardsOf(offer));

    /// <summary>
    /// Returns what the offer gives: its rewards, and the free avatars that the player doesn't own. The same ones come
    /// back every year.
    /// </summary>
    private List<Reward> RewardsOf(OfferItem offer)
    {
        var ownedAvatars = Player.CosmeticsSave.OwnedAvatars.Select(avatar => avatar.avatarType);
        var newAvatars = EventData!.freeAvatars.Select(avatar => avatar.avatarType).Except(ownedAvatars);
        return [.. newAvatars.Select(avatar => new Reward(Consumable.Avatar, (int)avatar)), .. offer.rewards];
    }

    public Holiday Holiday => EventData?.CustomConditions?.DateStart.Month switch
    {
        >= 9 and <= 11 => Holiday.Lanterns, 12 or 1 => Holiday.Snow, _ => Holiday.Hearts,
    };

    /// <summary>True in the first three days, when the shop shows this offer above all others.</summary>
    private bool IsTopPriorityPhase => Now < EventData?.CustomConditions?.DateStart.AddDays(3);

    protected override void OnEnabled(Owner subscriptions)
    {
        ShowInShop(ShopPlace.HolidayOfferInFirstDays, () => IsTopPriorityPhase ? Sale : null);
        ShowInShop(ShopPlace.HolidayOffer, () => IsTopPriorityPhase ? null : Sale);
    }

    public ShopOffer? Sale => Offer is { } offer
        ? MakeSale(offer.name, RewardsOf(offer), "holiday_offer") with
        {
            message = Text.Shop("one_time_only").ToUpperInvariant(), productDescription = offer.description,
        }
        : null;

    /// <summary>
    /// Called when the offer was bought. If these are the player's first avatars, a tutorial shows where to choose
    /// them.
    /// </summary>
    public override void OnSold(OwedPurchase purchase)
    {
        base.OnSold(purchase);
        if (Player.IsTutorialCompleted(TutorialType.Avatar)) return;
        Game.AddMapInteraction(new InteractionAvatarTutorial());
        Game.RunMapInteractionQueue();  // on the map, the tutorial starts when the rewards have been shown
    }
}
