namespace Zimoweave;

/// <summary>An offer that adds a free bundle to a bought one.</summary>
public sealed class BuyOneGetOneFree : ZimoEventConfig, IPriced
{
    public List<BuyOneGetOneFreeOffer> segmentedOffers = [];
    /// <summary>Sent by the server, but not used by the game.</summary>
    public int cooldownHours;
    /// <summary>The number of the offer's look, for example for a season.</summary>
    public int variant;
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.CollectPrices(segmentedOffers);
    protected override bool AvailableDuringOnboardingDefault => true;
}

public sealed class BuyOneGetOneFreeOffer : IPriced
{
    public List<Reward> freeItem = [];
    public OfferItem paidItem = new();
    public SegmentationConditions? SegmentationConditions = new();
    /// <summary>How often the player may buy it.</summary>
    public int Buycount;
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.CollectPrices(paidItem);
}
