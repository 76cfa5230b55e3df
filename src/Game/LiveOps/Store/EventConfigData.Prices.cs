namespace Zimoweave;

/// <summary>
/// Puts what offers hold and cost into the catalogue, at every start. Of two prices for one product the last one holds.
/// </summary>
public sealed partial class EventConfigData
{
    private static PurchaseController Shop => PurchaseController.Instance;

    private void ResolveProductData()
    {
        foreach (var offer in SegmentedDailyOffers ?? [])
            if (offer != null) Shop.UpdateProductData(offer.ProductId, offer.Rewards);
        if (NewUserCohortController.Instance.IsNewUserCohort) ResolveBaseSegmentationPrices();
        ResolveRfmSegmentationPrices();
    }

    private void ResolveBaseSegmentationPrices()
    {
        ResolveDailyOfferPrices(DailyOfferBaseSegmentation);
        ResolveDailyOfferPrices(DailyOfferBaseSegmentationElevated);
        ResolveOfferItemPrices(ChainOfferBaseSegmentation?.items);
        ResolveOfferItemPrices(ChainOfferBaseSegmentationElevated?.items);
        ResolveOfferItemPrices(SuperSaleBaseSegmentation?.segmentedOffers);
        ResolveOfferItemPrices(SuperSaleBaseSegmentationElevated?.segmentedOffers);
        ResolveBiggerBetterPrices(BiggerBetterBaseSegmentation);
        ResolveBiggerBetterPrices(BiggerBetterBaseSegmentationElevated);
        ResolveBuyOneGetOneFreePrices(BuyOneGetOneFreeBaseSegmentation);
        ResolveBuyOneGetOneFreePrices(BuyOneGetOneFreeBaseSegmentationElevated);
        ResolveFailOfferPrices(FailOfferContext);
        ResolveFailOfferPrices(FailOfferContextElevated);
        foreach (var (_, offer) in ReconversionOfferConfigs ?? []) ResolveOfferItemPrices(offer?.segmentedOffers);
    }

    private void ResolveRfmSegmentationPrices()
    {
        ResolveDailyOfferPrices(DailyOfferRfmSegmentation);
        ResolveOfferItemPrices(ChainOfferRfmSegmentation?.items);
        ResolveOfferItemPrices(SuperSaleRfmSegmentation?.segmentedOffers);
        ResolveBiggerBetterPrices(BiggerBetterRfmSegmentation);
        ResolveBuyOneGetOneFreePrices(BuyOneGetOneFreeRfmSegmentation);
    }

    // ---- a list that the server sent may have holes

    private static void ResolveDailyOfferPrices(IEnumerable<DailyOffer?>? offers)
    {
        foreach (var offer in offers ?? []) ResolveOfferPrice(offer?.ProductId, offer?.Price);
    }

    private static void ResolveOfferItemPrices(IEnumerable<OfferItem?>? items)
    {
        foreach (var item in items ?? []) ResolveOfferPrice(item?.name, item?.Price);
    }

    private static void ResolveBiggerBetterPrices(BiggerBetter? sale) =>
        ResolveOfferItemPrices(sale?.segmentedOffers?.SelectMany(o => new[] { o?.Small, o?.Medium, o?.Large }));

    private static void ResolveBuyOneGetOneFreePrices(BuyOneGetOneFree? sale) =>
        ResolveOfferItemPrices(sale?.segmentedOffers?.Select(offer => offer?.paidItem));

    private static void ResolveFailOfferPrices(FailOfferContext? context)
    {
        foreach (var offer in context?.SegmentedFailOfferList ?? []) ResolveOfferPrice(offer?.ProductID, offer?.Price);
    }

    private static void ResolveOfferPrice(string? product, double? price)
    {
        if (price != null && !string.IsNullOrEmpty(product)) Shop.UpdateProductPrice(product, price.Value);
    }
}
