namespace Zimoweave;

public sealed class SuperSalePopup() : OfferPopup("popup_supersale", "superSalePopup")
{
    private static SuperSaleController Controller => EventsManager.Get<SuperSaleController>();

    protected override ShopOffer? ShownOffer => Controller.Sale;
    protected override Card MakeCard(ShopOffer offer) =>
        new SuperSaleCard(Title, offer.rewards, PayButton, Time,
            Controller.BonusPercent > 0
                ? Text.Shop("percentage_more_custom", ("NUMBER", Controller.BonusPercent)) : "");
}
