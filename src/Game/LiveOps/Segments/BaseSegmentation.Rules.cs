namespace Zimoweave;

/// <summary>In which segment the player is, and which offers go by it.</summary>
public partial class BaseSegmentation
{
    public virtual bool IsEnabled => KillSwitch == 0 && Segments is { Count: > 0 };
    public virtual bool IsOfferEnabled(BaseSegmentationOffer offer) => IsEnabled && GetOfferKillSwitch(offer) == 0;

    public int GetOfferKillSwitch(BaseSegmentationOffer offer) => offer switch
    {
        BaseSegmentationOffer.DailyOffer => DailyOfferKillSwitch,
        BaseSegmentationOffer.ChainOffer => ChainOfferKillSwitch,
        BaseSegmentationOffer.SuperSale => SuperSaleKillSwitch,
        BaseSegmentationOffer.BiggerBetter => BiggerBetterKillSwitch,
        BaseSegmentationOffer.BuyOneGetOneFree => BuyOneGetOneFreeKillSwitch,
        _ => 1,
    };

    public int GetStartingSegment(BaseSegmentationOffer offer) => offer switch
    {
        BaseSegmentationOffer.DailyOffer => DailyOfferStartingSegment,
        BaseSegmentationOffer.ChainOffer => ChainOfferStartingSegment,
        BaseSegmentationOffer.SuperSale => SuperSaleStartingSegment,
        BaseSegmentationOffer.BiggerBetter => BiggerBetterStartingSegment,
        BaseSegmentationOffer.BuyOneGetOneFree => BuyOneGetOneFreeStartingSegment,
        _ => 0,
    };

    /// <summary>The first whose conditions hold; the lowest, if none do.</summary>
    public virtual int GetCurrentSegment() =>
        Math.Max(0, Segments?.FindIndex(segment => segment?.SegmentationConditions?.PassedConditions() == true) ?? 0);

    /// <summary>For one offer: it may begin at a higher segment.</summary>
    public virtual int GetCurrentSegment(BaseSegmentationOffer offer)
    {
        int segment = GetCurrentSegment();
        return !IsOfferEnabled(offer) || EventsManager.UseElevatedSegmentation ? segment
            : Math.Max(segment, Math.Min(GetStartingSegment(offer), Segments!.Count - 1));
    }
}
