namespace Zimoweave;

/// <summary>
/// An offer that comes in variants. The player gets the first that is for them; where a segmentation rules over this
/// kind of offer, that of their segment, out of a list of its own. It stays theirs as long as the version runs.
/// </summary>
public abstract class SegmentedOffer<TConfig, TData, TOffer>(
    EventName name, string called, string icon, string popup, BaseSegmentationOffer kind)
    : TimedOffer<TConfig, TData>(name, called, icon, popup)
    where TConfig : ZimoEventConfig where TData : SegmentedOfferData, new() where TOffer : class
{
    /// <summary>Where lists of these offers are kept: by name, and for each segmentation.</summary>
    protected sealed record Shelf(Dictionary<string, TConfig>? Named, TConfig? Base, TConfig? Elevated, TConfig? Rfm);

    // ---- what differs
    protected abstract Shelf Stored(EventConfigData store);
    protected abstract List<TOffer> OffersOf(TConfig config);
    protected abstract SegmentationConditions? ConditionsOf(TOffer offer);
    protected abstract int BuycountOf(TOffer offer);
    /// <summary>Tells the catalogue what the offer's products hold.</summary>
    protected abstract void Register(TOffer offer);

    private Shelf Kept => Stored(Game.playerInfo.EventConfigData);

    public TOffer? Offer => ChooseList().Offers.ElementAtOrDefault(PlayerData.segmentedIndex);

    /// <summary>A list may stand under a name instead.</summary>
    private List<TOffer> Read(TConfig? config) => config == null ? []
        : config.existingConfig is not { Length: > 0 } key ? OffersOf(config)
        : Kept.Named?.GetValueOrDefault(key) is { } named ? OffersOf(named) : [];

    private int FirstForPlayer => Read(EventData).FindIndex(offer => ConditionsOf(offer)?.PassedConditions() == true);

    /// <summary>Who chooses, and among what.</summary>
    private (string Source, List<TOffer> Offers) ChooseList()
    {
        var by = EventsManager.BaseSegmentation;
        bool isRfm = (by as RfmSegmentation)?.UsesRfmFor(kind) == true;
        bool isElevated = EventsManager.UseElevatedSegmentation;
        var offers = by?.IsOfferEnabled(kind) != true ? []
            : Read(isRfm ? Kept.Rfm : isElevated ? Kept.Elevated : Kept.Base);
        return offers.Count == 0 ? ("own", Read(EventData)) : (isRfm ? "rfm" : isElevated ? "elevated" : "base", offers);
    }

    protected override bool CanBegin => base.CanBegin && FirstForPlayer >= 0;

    protected override void Setup(TData data)
    {
        data.buycount = BuycountOf(Read(EventData)[FirstForPlayer]);
        Choose(data);
    }

    public override void Check()
    {
        var rfm = EventsManager.BaseSegmentation as RfmSegmentation;
        rfm?.deferredOffers.Remove(kind);
        base.Check();
        if (!IsInProgress) return;
        var data = PlayerData;
        // The server's segments take over with the next version only.
        if (data.segmentSource != "rfm" && rfm?.UsesRfmFor(kind) == true) rfm.DeferUntilNextVersion(kind);
        var (source, offers) = ChooseList();
        if (offers.Count == 0)
        {
            EndEvent();
            return;
        }
        if (data.segmentSource != source || data.segmentedIndex >= offers.Count)
        {
            Choose(data);
            data.Save();
        }
        offers.ForEach(Register);
    }

    private void Choose(TData data)
    {
        var (source, offers) = ChooseList();
        int index = source == "own" ? FirstForPlayer : EventsManager.BaseSegmentation!.GetCurrentSegment(kind);
        (data.segmentSource, data.segmentedIndex) = (source, Math.Clamp(index, 0, offers.Count - 1));
    }
}

public abstract class SegmentedOfferData : OfferData
{
    /// <summary>"own" by the offer's conditions, or the segmentation that chose: "base", "elevated" or "rfm".</summary>
    public string? segmentSource;
}
