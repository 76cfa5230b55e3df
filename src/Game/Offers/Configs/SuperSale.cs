namespace Zimoweave;

/// <summary>An offer of one bundle that holds much more than usual.</summary>
public sealed class SuperSale : ZimoEventConfig, IPriced
{
    /// <summary>The variants of the bundle. The player gets the one for their segment.</summary>
    public List<OfferItemSegmented> segmentedOffers = [];
    public int cooldownHours;
    public float bonusPercent;
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.CollectPrices(segmentedOffers);
    protected override bool AvailableDuringOnboardingDefault => true;
}
