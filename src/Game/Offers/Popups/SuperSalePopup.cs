namespace Zimoweave;

public sealed class SuperSalePopup() : OfferPopup("popup_supersale", "superSalePopup")
{
    private static SuperSaleController Sale => EventsManager.Get<SuperSaleController>();

    protected override ShopOffer? Offered => Sale.Sale;
    protected override Card Lay(ShopOffer offer) =>
        new SuperSaleCard(Title, offer.rewards, Pay, Time,
            Sale.BonusPercent > 0 ? Text.Shop("percentage_more_custom", ("NUMBER", Sale.BonusPercent)) : "");
}
