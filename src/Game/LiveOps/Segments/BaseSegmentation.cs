using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The offers that come in variants, one for each segment of players.</summary>
public enum BaseSegmentationOffer { DailyOffer, ChainOffer, SuperSale, BiggerBetter, BuyOneGetOneFree }

public sealed class BaseSegment
{
    public SegmentationConditions? SegmentationConditions;
}

/// <summary>
/// Puts each player into a segment: the first whose conditions hold. A switch that is not 0 takes it, or one offer,
/// out; an offer may begin at a higher segment.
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

/// <summary>Takes the segment that the server has worked out: the place of its label in this list.</summary>
public sealed partial class RfmSegmentation : BaseSegmentation
{
    public List<string>? SegmentLabels;
    /// <summary>These keep the variant with which they began, until their next version.</summary>
    [JsonIgnore] public readonly HashSet<BaseSegmentationOffer> deferredOffers = [];

    public RfmSegmentation() => Segments = [];
}
