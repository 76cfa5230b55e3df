/*
 * Sells the current super sale on a card that can also advertise a bonus percentage.
 */
namespace Zimoweave;

public sealed class SuperSalePopup() : OfferPopup("popup_supersale", "superSalePopup")
{
    private static SuperSaleController Controller => EventsManager.Get<SuperSaleController>();

    protected override ShopOffer? ShownOffer => Controller.Sale;
    protected override Card MakeCard(ShopOffer offer)
    {
        float percent = Controller.BonusPercent;
        // At 0 percent or below the card gets an empty text, so no "0 % more" is promised.
        string bonus = percent > 0 ? Text.Shop("percentage_more_custom", ("NUMBER", percent)) : "";
        return new SuperSaleCard(Title, offer.rewards, MakePayButton(), MakeTimeLeft(), bonus);
    }
}
