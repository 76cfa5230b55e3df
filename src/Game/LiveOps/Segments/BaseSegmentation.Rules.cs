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

public sealed partial class RfmSegmentation
{
    private static EventConfigData Store => GameManager.Instance.playerInfo.EventConfigData;

    public override bool IsEnabled => KillSwitch == 0 && SegmentLabels is { Count: > 0 };

    /// <summary>-1 for a label that isn't in the list.</summary>
    public int GetTier(string? label) => string.IsNullOrWhiteSpace(label) ? -1
        : SegmentLabels?.FindIndex(known => known?.Trim() == label.Trim()) ?? -1;

    /// <summary>Serves the offers that have no variants of their own here.</summary>
    public static BaseSegmentation? Fallback => EventsManager.NewPlayersSegmentation;

    private static bool HasRfmRow(BaseSegmentationOffer offer) => offer switch
    {
        BaseSegmentationOffer.DailyOffer => Store.DailyOfferRfmSegmentation is { Count: > 0 },
        BaseSegmentationOffer.ChainOffer => Store.ChainOfferRfmSegmentation != null,
        BaseSegmentationOffer.SuperSale => Store.SuperSaleRfmSegmentation != null,
        BaseSegmentationOffer.BiggerBetter => Store.BiggerBetterRfmSegmentation != null,
        BaseSegmentationOffer.BuyOneGetOneFree => Store.BuyOneGetOneFreeRfmSegmentation != null,
        _ => false,
    };

    public bool IsUnlocked(BaseSegmentationOffer offer) =>
        IsEnabled && GetOfferKillSwitch(offer) == 0 && HasRfmRow(offer);
    public bool UsesRfmFor(BaseSegmentationOffer offer) => IsUnlocked(offer) && !deferredOffers.Contains(offer);
    public void DeferUntilNextVersion(BaseSegmentationOffer offer) => deferredOffers.Add(offer);

    public override bool IsOfferEnabled(BaseSegmentationOffer offer) =>
        UsesRfmFor(offer) || Fallback?.IsOfferEnabled(offer) == true;
    public override int GetCurrentSegment() =>
        Math.Max(0, GameManager.Instance.playerInfo.SegmentationMonetizationSave.GetTier());
    public override int GetCurrentSegment(BaseSegmentationOffer offer) => UsesRfmFor(offer) ? GetCurrentSegment()
        : Fallback is { IsEnabled: true } other ? other.GetCurrentSegment(offer) : 0;
}
