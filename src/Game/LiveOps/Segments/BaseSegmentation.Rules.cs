namespace Zimoweave;

/// <summary>Finds the player's segment, and tells which offers depend on it.</summary>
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

    /// <summary>
    /// Returns the index of the first segment whose conditions the player meets, or 0 if there is none.
    /// </summary>
    public virtual int GetCurrentSegment() =>
        Math.Max(0, Segments?.FindIndex(segment => segment?.SegmentationConditions?.PassedConditions() == true) ?? 0);

    /// <summary>
    /// Returns the player's segment for one offer, which is at least the offer's starting segment. With "Elevated"
    /// variants, offers have no starting segment.
    /// </summary>
    public virtual int GetCurrentSegment(BaseSegmentationOffer offer)
    {
        int segment = GetCurrentSegment();
        if (!IsOfferEnabled(offer) || EventsManager.UseElevatedSegmentation) return segment;
        int lowestSegment = Math.Min(GetStartingSegment(offer), Segments!.Count - 1);
        return Math.Max(segment, lowestSegment);
    }
}
