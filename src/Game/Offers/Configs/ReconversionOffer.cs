namespace Zimoweave;

/// <summary>For players who have not bought anything for long. It has no dates: it comes back after a while.</summary>
public sealed class ReconversionOffer : IPriced
{
    public List<OfferItemReconversion> segmentedOffers = [];
    public int cooldownDays;
    /// <summary>The one among the stored offers whose content it takes.</summary>
    public string? existingConfig;
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.Of(segmentedOffers);
}
