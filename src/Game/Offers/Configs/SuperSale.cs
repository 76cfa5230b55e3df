namespace Zimoweave;

/// <summary>An offer of one bundle that holds much more than usual.</summary>
public sealed class SuperSale : ZimoEventConfig, IPriced
{
    /// <summary>The variants of the bundle. The player gets the one for their segment.</summary>
    public List<OfferItemSegmented> segmentedOffers = [];
    /// <summary>Sent by the server, but not used by the game.</summary>
    public int cooldownHours;
    /// <summary>
    /// How much more the bundle holds than usual, for its text. 0: the variant's CustomMessage says it.
    /// </summary>
    public float bonusPercent;
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.CollectPrices(segmentedOffers);
    protected override bool AvailableDuringOnboardingDefault => true;
}
