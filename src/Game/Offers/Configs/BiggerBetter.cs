namespace Zimoweave;

/// <summary>Three bundles side by side, each worth more than the one before.</summary>
public sealed class BiggerBetter : ZimoEventConfig
{
    public List<BiggerBetterOffer> segmentedOffers = [];
    public int cooldownHours;
    /// <summary>Some come in the dress of a season.</summary>
    public int variant;
    protected override bool AvailableDuringOnboardingDefault => true;
}

public sealed class BiggerBetterOffer
{
    public OfferItem Small = new(), Medium = new(), Large = new();
    public SegmentationConditions? SegmentationConditions;
}
