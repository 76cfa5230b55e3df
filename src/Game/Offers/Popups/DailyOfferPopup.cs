/*
 * Sells the current sale of the daily offer controller, on a card that also gets the day of the
 * month. Spec comes from the player's save instead of the product id.
 */
namespace Zimoweave;

public sealed class DailyOfferPopup() : OfferPopup("popup_dailyoffer", "offer_popup")
{
    private static DailyOfferSave Today => Player.DailyOfferSave;

    public override string Spec => Today.GetPopupSpec();
    protected override ShopOffer? ShownOffer => EventsManager.Get<DailyOfferController>().Sale;

    protected override Card MakeCard(ShopOffer offer) =>
        new DailyCard(Title, offer.rewards, Util.Today.Day, MakePayButton(), MakeTimeLeft(), offer.message);
}
