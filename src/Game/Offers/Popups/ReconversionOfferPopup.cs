namespace Zimoweave;

public sealed class ReconversionOfferPopup() : OfferPopup("popup_reconversion_offer", "popup_reconversion_offer")
{
    protected override ShopOffer? Offered => EventsManager.Get<ReconversionOfferController>().Sale;
    protected override Card Lay(ShopOffer offer) => new ReunionCard(Title, offer.rewards, Pay, Time);
}
