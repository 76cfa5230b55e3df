namespace Zimoweave;

/// <summary>One bundle with much more in it than usual.</summary>
public sealed class SuperSale : ZimoEventConfig, IPriced
{
    /// <summary>The player gets the one of their segment.</summary>
    public List<OfferItemSegmented> segmentedOffers = [];
    public int cooldownHours;
    public float bonusPercent;
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.Of(segmentedOffers);
    protected override bool AvailableDuringOnboardingDefault => true;
}
