namespace Zimoweave;

/// <summary>
/// An offer for players who haven't bought anything for a long time. It has no dates, but comes back after a pause.
/// </summary>
public sealed class ReconversionOffer : IPriced
{
    public List<OfferItemReconversion> segmentedOffers = [];
    public int cooldownDays;
    /// <summary>The name of a stored offer whose content is used instead.</summary>
    public string? existingConfig;
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.CollectPrices(segmentedOffers);
}
