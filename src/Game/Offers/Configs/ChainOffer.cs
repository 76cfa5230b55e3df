namespace Zimoweave;

/// <summary>Steps that are claimed in order: some are free, the others are bought.</summary>
public sealed class ChainOffer : ZimoEventConfig, IPriced
{
    public List<OfferItem> items = [];
    /// <summary>The number of the offer's look.</summary>
    public int variant;
    /// <summary>For each segment, the step at which the chain continues after the first two.</summary>
    public List<int>? segmentStartingSteps;
    IEnumerable<(string?, double?)> IPriced.Prices => IPriced.CollectPrices(items);
    protected override bool AvailableDuringOnboardingDefault => true;

    /// <summary>Returns the step at which the chain continues for a segment; 0 if it leaves out no step.</summary>
    public int GetStartingStep(int segment)
    {
        if (segmentStartingSteps is not { Count: > 0 } steps || items.Count == 0) return 0;
        int step = steps[Math.Clamp(segment, 0, steps.Count - 1)];
        return Math.Clamp(step, 0, items.Count - 1);
    }
}

/// <summary>Several chains with conditions. The player gets the first one whose conditions they meet.</summary>
public sealed class SegmentedChainOffers : ZimoEventConfig
{
    public List<SegmentedChainOffer> SegmentedOffers = [];
    public int variant;
    protected override bool AvailableDuringOnboardingDefault => true;
}

public sealed class SegmentedChainOffer
{
    public SegmentationConditions? SegmentationConditions;
    public ChainOffer? ChainOffer;
}
