/*
 * Sells the reconversion controller's current sale through the shared flow of OfferPopup, adding
 * only the card.
 */
namespace Zimoweave;

public sealed class ReconversionOfferPopup() : OfferPopup("popup_reconversion_offer", "popup_reconversion_offer")
{
    protected override ShopOffer? ShownOffer => EventsManager.Get<ReconversionOfferController>().Sale;
    protected override Card MakeCard(ShopOffer offer) =>
        new ReconversionCard(Title, offer.rewards, MakePayButton(), MakeTimeLeft());
}
