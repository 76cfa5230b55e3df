namespace Zimoweave;

/// <summary>Sells three bundles, each with its own price. Sold bundles stay visible.</summary>
public sealed class BiggerBetterPopup() : OfferPopup("biggerBetterPopup", "biggerBetterPopup")
{
    private static BiggerBetterController Sale => EventsManager.Get<BiggerBetterController>();

    protected override ShopOffer? Offered => Sale.Sale(BiggerBetterBundle.Small);
    public override string Spec => Sale.GetPopupSpec();

    protected override Card Lay(ShopOffer _) => new BiggerBetterCard(Title,
        [.. Enum.GetValues<BiggerBetterBundle>().Select(Bundled)], Text.Shop("best_value"), Time,
        Sale.EventData!.variant);

    protected override void OnEnter() => Sale.MarkShown();

    private Bundle Bundled(BiggerBetterBundle size)
    {
        var offer = Sale.Sale(size)!;
        return new(offer.rewards, PriceOf(offer), () => Buy(offer), !Sale.PlayerData.IsBundleAvailable(size));
    }
}
