namespace Zimoweave;

/// <summary>Three bundles side by side, each worth more than the one before.</summary>
public sealed class BiggerBetter : ZimoEventConfig, IPriced
{
    public List<BiggerBetterOffer> segmentedOffers = [];
    /// <summary>Sent by the server, but not used by the game.</summary>
    public int cooldownHours;
    /// <summary>The number of the offer's look, for example for a season.</summary>
    public int variant;
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.CollectPrices(segmentedOffers);
    protected override bool AvailableDuringOnboardingDefault => true;
}

public sealed class BiggerBetterOffer : IPriced
{
    public OfferItem Small = new(), Medium = new(), Large = new();
    public SegmentationConditions? SegmentationConditions;
    public OfferItem this[BiggerBetterBundle size] => size switch
    {
        BiggerBetterBundle.Small => Small, BiggerBetterBundle.Medium => Medium, _ => Large,
    };
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.CollectPrices(Small, Medium, Large);
}
