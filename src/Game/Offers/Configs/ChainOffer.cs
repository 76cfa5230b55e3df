namespace Zimoweave;

/// <summary>Steps that are claimed in order: some are free, the others are bought.</summary>
public sealed class ChainOffer : ZimoEventConfig
{
    public List<OfferItem> items = [];
    /// <summary>How its screen is laid out.</summary>
    public int variant;
    /// <summary>For each segment, the step to which the chain goes on after its second one.</summary>
    public List<int>? segmentStartingSteps;
    protected override bool AvailableDuringOnboardingDefault => true;
}
