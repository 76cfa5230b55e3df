namespace Zimoweave;

public sealed class BuyOneGetOneFreePopup() : OfferPopup("popup_bogof", "buyOneGetOneFreePopup")
{
    private static BuyOneGetOneFreeController Controller => EventsManager.Get<BuyOneGetOneFreeController>();

    protected override ShopOffer? ShownOffer => Controller.Sale;
    protected override Card MakeCard(ShopOffer offer) =>
        new BuyOneGetOneFreeCard(Title, offer.rewards, offer.freeRewards,
        Text.Shop("you_buy"), Text.Misc("free"), MakePayButton(), MakeTimeLeft(), Controller.EventData!.variant);

    protected override void OnEnter() => Controller.MarkShown();

    /// <summary>
    /// Puts the free rewards first when the purchase is shown, because they are the point of the offer.
    /// </summary>
    protected override void Buy(ShopOffer sale) =>
        base.Buy(sale with { rewards = [.. sale.freeRewards, .. sale.rewards], freeRewards = [] });
}
