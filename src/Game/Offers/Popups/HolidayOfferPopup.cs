namespace Zimoweave;

public sealed class HolidayOfferPopup() : OfferPopup("holidayOfferPopup", "holidayOfferPopup")
{
    private static HolidayOfferController Controller => EventsManager.Get<HolidayOfferController>();

    protected override ShopOffer? ShownOffer => Controller.Sale;
    protected override Card MakeCard(ShopOffer offer)
    {
        var faces = offer.rewards.ToLookup(one => one.type == Consumable.Avatar);
        return new HolidayCard(Title, [.. faces[false]], [.. faces[true].Select(face => face.amount)], PayButton, Time,
            Controller.Holiday);
    }
}
