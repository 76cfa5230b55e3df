using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The offers that come in variants, one for each segment of players.</summary>
public enum BaseSegmentationOffer { DailyOffer, ChainOffer, SuperSale, BiggerBetter, BuyOneGetOneFree }

public sealed class BaseSegment
{
    public SegmentationConditions? SegmentationConditions;
}

/// <summary>
/// Divides players into segments: each player belongs to the first one whose conditions they meet. A kill switch that
/// is not 0 turns off the whole segmentation, or its use for one offer. A starting segment is the lowest that an offer
/// uses, except in the test with "Elevated" variants.
/// </summary>
public partial class BaseSegmentation
{
    public int KillSwitch;
    public List<BaseSegment>? Segments;
    public int DailyOfferKillSwitch, ChainOfferKillSwitch, SuperSaleKillSwitch, BiggerBetterKillSwitch,
        BuyOneGetOneFreeKillSwitch;
    public int DailyOfferStartingSegment, ChainOfferStartingSegment, SuperSaleStartingSegment,
        BiggerBetterStartingSegment, BuyOneGetOneFreeStartingSegment;
}

/// <summary>
/// Uses the segment that the server has calculated from the player's purchases (RFM: recency, frequency, monetary
/// value). The segment's number is the position of its label in the list.
/// </summary>
public sealed partial class RfmSegmentation : BaseSegmentation
{
    public List<string>? SegmentLabels;
    /// <summary>
    /// Offers that were running when this segmentation took over. They keep their variant until their next version.
    /// </summary>
    [JsonIgnore] public readonly HashSet<BaseSegmentationOffer> deferredOffers = [];

    public RfmSegmentation() => Segments = [];
}
