namespace Zimoweave;

public sealed class WelcomePackPopup() : OfferPopup("popup_welcome", "welcomePackPopup")
{
    protected override ShopOffer? Offered => EventsManager.Get<WelcomePackController>().Sale;
    protected override Card Lay(ShopOffer offer) => new WelcomeCard(Title, offer.rewards, Pay, Time);
}
