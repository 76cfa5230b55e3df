namespace Zimoweave;

public sealed partial class RfmSegmentation
{
    private static EventConfigData Store => Player.EventConfigData;

    public override bool IsEnabled => KillSwitch == 0 && SegmentLabels is { Count: > 0 };

    /// <summary>Returns the position of the label in the list, or −1 if it is missing.</summary>
    public int GetTier(string? label) => string.IsNullOrWhiteSpace(label) ? -1
        : SegmentLabels?.FindIndex(known => known?.Trim() == label.Trim()) ?? -1;

    /// <summary>The segmentation for offers that have no RFM variants.</summary>
    public static BaseSegmentation? Fallback => EventsManager.NewPlayersSegmentation;

    /// <summary>True if there are variants of this offer for the RFM segments.</summary>
    private static bool HasRfmRow(BaseSegmentationOffer offer) => offer switch
    {
        BaseSegmentationOffer.DailyOffer => Store.DailyOfferRfmSegmentation is { Count: > 0 },
        BaseSegmentationOffer.ChainOffer => Store.ChainOfferRfmSegmentation != null,
        BaseSegmentationOffer.SuperSale => Store.SuperSaleRfmSegmentation != null,
        BaseSegmentationOffer.BiggerBetter => Store.BiggerBetterRfmSegmentation != null,
        BaseSegmentationOffer.BuyOneGetOneFree => Store.BuyOneGetOneFreeRfmSegmentation != null,
        _ => false,
    };

    /// <summary>True if the RFM segments choose the variant of this offer, now or from its next version on.</summary>
    public bool IsUnlocked(BaseSegmentationOffer offer) =>
        IsEnabled && GetOfferKillSwitch(offer) == 0 && HasRfmRow(offer);
    /// <summary>True if the RFM segments choose the variant of this offer now.</summary>
    public bool UsesRfmFor(BaseSegmentationOffer offer) => IsUnlocked(offer) && !deferredOffers.Contains(offer);
    public void DeferUntilNextVersion(BaseSegmentationOffer offer) => deferredOffers.Add(offer);

    public override bool IsOfferEnabled(BaseSegmentationOffer offer) =>
        UsesRfmFor(offer) || Fallback?.IsOfferEnabled(offer) == true;
    public override int GetCurrentSegment() =>
        Math.Max(0, Player.SegmentationMonetizationSave.GetTier());
    public override int GetCurrentSegment(BaseSegmentationOffer offer)
    {
        if (UsesRfmFor(offer)) return GetCurrentSegment();
        return Fallback is { IsEnabled: true } other ? other.GetCurrentSegment(offer) : 0;
    }
}
