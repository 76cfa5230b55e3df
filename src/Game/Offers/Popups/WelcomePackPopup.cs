/*
 * Sells the welcome pack controller's current sale through OfferPopup, adding only its own card.
 */
namespace Zimoweave;

public sealed class WelcomePackPopup() : OfferPopup("popup_welcome", "welcomePackPopup")
{
    protected override ShopOffer? ShownOffer => EventsManager.Get<WelcomePackController>().Sale;
    protected override Card MakeCard(ShopOffer offer) =>
        new WelcomeCard(Title, offer.rewards, MakePayButton(), MakeTimeLeft());
}
