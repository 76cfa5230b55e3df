/*
 * Puts every value of BiggerBetterBundle on one card, each as a bundle with its own price and buy
 * action. The small bundle's sale is the one the base class keeps, so the title and the time left
 * come from it.
 */
namespace Zimoweave;

/// <summary>Sells three bundles, each with its own price. Sold bundles stay visible.</summary>
public sealed class BiggerBetterPopup() : OfferPopup("biggerBetterPopup", "biggerBetterPopup")
{
    private static BiggerBetterController Controller => EventsManager.Get<BiggerBetterController>();

    protected override ShopOffer? ShownOffer => Controller.GetSale(BiggerBetterBundle.Small);
    public override string Spec => Controller.GetPopupSpec();

    protected override Card MakeCard(ShopOffer _) => new BiggerBetterCard(Title,
        [.. Enum.GetValues<BiggerBetterBundle>().Select(MakeBundle)], Text.Shop("best_value"), MakeTimeLeft(),
        Controller.EventData!.variant);

    protected override void OnEnter() => Controller.MarkShown();

    private Bundle MakeBundle(BiggerBetterBundle size)
    {
        // A sold bundle needs its sale too, because its rewards and price are still shown; only
        // the last argument marks it as sold.
        var offer = Controller.GetSale(size)!;
        return new(offer.rewards, PriceOf(offer), () => Buy(offer), !Controller.PlayerData.IsBundleAvailable(size));
    }
}
