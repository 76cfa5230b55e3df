namespace Zimoweave;

public sealed class HolidayOfferPopup() : OfferPopup("holidayOfferPopup", "holidayOfferPopup")
{
    private static HolidayOfferController Sale => EventsManager.Get<HolidayOfferController>();

    protected override ShopOffer? Offered => Sale.Sale;
    protected override Card Lay(ShopOffer offer)
    {
        var faces = offer.rewards.ToLookup(one => one.type == Consumable.Avatar);
        return new FeastCard(Title, [.. faces[false]], [.. faces[true].Select(face => face.amount)], Pay, Time,
            Sale.Feast);
    }
}
