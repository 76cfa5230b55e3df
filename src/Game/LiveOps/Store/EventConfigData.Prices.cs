namespace Zimoweave;

/// <summary>An offer that says what its products cost.</summary>
public interface IPriced
{
    /// <summary>In US dollars; without a price, the catalogue's stands.</summary>
    IEnumerable<(string? Product, double? Price)> Prices { get; }

    /// <summary>A list that the server sent may have holes.</summary>
    static IEnumerable<(string?, double?)> Of(params IEnumerable<IPriced?>? offers) =>
        (offers ?? []).SelectMany(offer => offer?.Prices ?? []);
}

/// <summary>
/// Puts what offers hold and cost into the catalogue, at every start. Of two prices for one product the last one holds.
/// </summary>
public sealed partial class EventConfigData
{
    private void ResolveProductData()
    {
        var shop = PurchaseController.Instance;
        foreach (var offer in SegmentedDailyOffers ?? [])
            if (offer != null) shop.UpdateProductData(offer.ProductId, offer.Rewards);
        var priced = SegmentPrices.Concat(IPriced.Of(DailyOfferRfmSegmentation)).Concat(IPriced.Of(
            ChainOfferRfmSegmentation, SuperSaleRfmSegmentation, BiggerBetterRfmSegmentation,
            BuyOneGetOneFreeRfmSegmentation));
        foreach (var (product, price) in priced)
            if (price != null && !string.IsNullOrEmpty(product)) shop.UpdateProductPrice(product, price.Value);
    }

    /// <summary>Only new players pay these. Offers that are chosen by name never set a price.</summary>
    private IEnumerable<(string? Product, double? Price)> SegmentPrices =>
        !NewUserCohortController.Instance.IsNewUserCohort ? [] : IPriced.Of(
        [
            .. DailyOfferBaseSegmentation ?? [], .. DailyOfferBaseSegmentationElevated ?? [],
            ChainOfferBaseSegmentation, ChainOfferBaseSegmentationElevated,
            SuperSaleBaseSegmentation, SuperSaleBaseSegmentationElevated,
            BiggerBetterBaseSegmentation, BiggerBetterBaseSegmentationElevated,
            BuyOneGetOneFreeBaseSegmentation, BuyOneGetOneFreeBaseSegmentationElevated,
            FailOfferContext, FailOfferContextElevated, .. ReconversionOfferConfigs?.Values.AsEnumerable() ?? [],
        ]);
}
