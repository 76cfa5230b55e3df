namespace Zimoweave;

/// <summary>An offer that says what its products cost.</summary>
public interface IPriced
{
    /// <summary>The prices in US dollars. If one is null, the catalogue's price applies.</summary>
    IEnumerable<(string? Product, double? Price)> Prices { get; }

    /// <summary>Collects the prices of several offers. Lists from the server may contain null.</summary>
    static IEnumerable<(string?, double?)> CollectPrices(params IEnumerable<IPriced?>? offers) =>
        (offers ?? []).SelectMany(offer => offer?.Prices ?? []);
}

/// <summary>
/// Writes the contents and prices of the offers into the product catalogue, at every start. If a product has several
/// prices, the last one applies.
/// </summary>
public sealed partial class EventConfigData
{
    private void ResolveProductData()
    {
        var shop = PurchaseController.Instance;
        foreach (var offer in SegmentedDailyOffers ?? [])
            if (offer != null) shop.UpdateProductData(offer.ProductId, offer.Rewards);
        var priced = SegmentPrices.Concat(IPriced.CollectPrices(DailyOfferRfmSegmentation))
            .Concat(IPriced.CollectPrices(ChainOfferRfmSegmentation, SuperSaleRfmSegmentation,
                BiggerBetterRfmSegmentation, BuyOneGetOneFreeRfmSegmentation));
        foreach (var (product, price) in priced)
            if (price != null && !string.IsNullOrEmpty(product)) shop.UpdateProductPrice(product, price.Value);
    }

    /// <summary>
    /// The prices for new players; empty for all others. Offers that the calendar selects by name never set a price.
    /// </summary>
    private IEnumerable<(string? Product, double? Price)> SegmentPrices
    {
        get
        {
            if (!NewUserCohortController.Instance.IsNewUserCohort) return [];
            return IPriced.CollectPrices(
            [
                .. DailyOfferBaseSegmentation ?? [], .. DailyOfferBaseSegmentationElevated ?? [],
                ChainOfferBaseSegmentation, ChainOfferBaseSegmentationElevated,
                SuperSaleBaseSegmentation, SuperSaleBaseSegmentationElevated,
                BiggerBetterBaseSegmentation, BiggerBetterBaseSegmentationElevated,
                BuyOneGetOneFreeBaseSegmentation, BuyOneGetOneFreeBaseSegmentationElevated,
                FailOfferContext, FailOfferContextElevated, .. ReconversionOfferConfigs?.Values.AsEnumerable() ?? [],
            ]);
        }
    }
}
