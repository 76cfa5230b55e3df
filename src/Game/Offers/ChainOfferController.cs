using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

[Stored("ChainOffer")]
public sealed class ChainOfferPlayerData : SegmentedOfferData
{
    /// <summary>The index of the step that can be taken next.</summary>
    public int step;
    /// <summary>
    /// The step at which the chain continues after the first two, which depends on the player's segment. Below 3 no
    /// step is left out.
    /// </summary>
    public int startingStep;

    internal override long RunProgress => step;
}

/// <summary>
/// An offer of gifts and bundles that are taken in order. If a segmentation decides about it, all segments share one
/// chain, and differ in the step at which the chain continues after the first two.
/// </summary>
public sealed class ChainOfferController()
    : SegmentedOffer<SegmentedChainOffers, ChainOfferPlayerData, SegmentedChainOffer>(EventName.ChainOffer,
        "chain_offer", "locomotive", "chainoffer", OfferKind)
{
    private const BaseSegmentationOffer OfferKind = BaseSegmentationOffer.ChainOffer;
    private const string SegmentedConfigKind = "SegmentedChainOffer";

    private static EventConfigData Store => Player.EventConfigData;

    private static ChainOffer? SegmentOffer => EventsManager.ChooseBySegment(OfferKind,
        Store.ChainOfferBaseSegmentation, Store.ChainOfferBaseSegmentationElevated, Store.ChainOfferRfmSegmentation);
    private static ChainOffer? SegmentContent => ResolveContent(SegmentOffer, Store.ChainOfferConfigs);

    private ChainOffer? Chain => SegmentContent ?? ContentOf(Offer);
    protected override IPriced? Content => Chain;
    /// <summary>All steps of the player's chain.</summary>
    public List<OfferItem> Items => Chain?.items ?? [];

    /// <summary>
    /// The number of the offer's look. It comes from the current run, unless a segmentation has replaced the chain by a
    /// stored one.
    /// </summary>
    public int GetVariantVersion
    {
        get
        {
            bool isStoredChain = !string.IsNullOrEmpty(SegmentOffer?.existingConfig);
            int? storedVariant = isStoredChain ? SegmentContent?.variant : null;
            return storedVariant ?? EventData?.variant ?? 0;
        }
    }
    public override string Icon => ChainCard.IconOf(GetVariantVersion);

    private static ChainOffer? ContentOf(SegmentedChainOffer? offer) =>
        ResolveContent(offer?.ChainOffer, Store.ChainOfferConfigs) ?? offer?.ChainOffer;

    // ---- configurations
    internal override IEnumerable<string> Kinds => [SegmentedConfigKind, Kind];
    /// <summary>
    /// Returns the kind of a configuration. This also works for texts that an earlier version has stored and this one
    /// can't read.
    /// </summary>
    internal override string KindOf(string json) =>
        JObject.Parse(json).GetValue(nameof(SegmentedChainOffers.SegmentedOffers), StringComparison.OrdinalIgnoreCase)
            is JArray { Count: > 0 } ? SegmentedConfigKind : Kind;

    /// <summary>
    /// Reads a configuration. A single chain is treated as a list with one chain that is meant for everybody.
    /// </summary>
    protected override SegmentedChainOffers? ReadConfig(string json)
    {
        var config = base.ReadConfig(json);
        if (config is not { SegmentedOffers.Count: 0 }) return config;
        var chain = JsonConvert.DeserializeObject<ChainOffer>(json);
        config.SegmentedOffers = [new() { SegmentationConditions = new(), ChainOffer = chain }];
        config.existingConfig = null;
        return config;
    }

    protected override StoredLists GetStoredLists(EventConfigData store) => new(null);
    protected override List<SegmentedChainOffer> OffersOf(SegmentedChainOffers config) => config.SegmentedOffers;
    protected override SegmentationConditions? ConditionsOf(SegmentedChainOffer offer) =>
        ContentOf(offer) is { items.Count: > 0 } ? offer.SegmentationConditions : null;
    protected override void Register(SegmentedChainOffer offer) { }

    // ---- the run
    protected override bool KeepsUnlistedRun => true;

    protected override void Setup(ChainOfferPlayerData data)
    {
        base.Setup(data);
        data.segmentSource = EventsManager.GetBaseSegmentSource(OfferKind) is "rfm" ? "rfm" : null;
        data.startingStep = SegmentContent is { } chain
            ? chain.GetStartingStep(EventsManager.BaseSegmentation!.GetCurrentSegment(OfferKind)) : 0;
    }

    protected override bool UpdateVariant(ChainOfferPlayerData data) => data.step < Items.Count;

    /// <summary>
    /// Keeps the steps unchanged while the player looks at the popup. An offer that the server no longer sends ends.
    /// </summary>
    public override void UpdateRun()
    {
        if (isEventActive && PopupManager.Instance.RetrievePopupBaseByType(PopupType.ChainOffer) != null) return;
        base.UpdateRun();
        if (EventData == null && EventsManager.Instance.HasEventList) EndEvent();
    }

    /// <summary>Returns the steps that are still to come, without those that the player's segment leaves out.</summary>
    public IEnumerable<int> GetUpcomingItemIndices()
    {
        int step = PlayerData.step, startingStep = PlayerData.startingStep;
        bool leavesOutSteps = step < 2 && startingStep > 2;
        return Enumerable.Range(0, Items.Count)
            .Where(i => i >= step && (!leavesOutSteps || i < 2 || i >= startingStep));
    }

    /// <summary>Returns what a step sells; null if the step is free.</summary>
    public ShopOffer? GetSale(int step)
    {
        var item = Items[step];
        if (item.name == "") return null;
        return MakeSale(item.name, item.rewards, EventId) with
        {
            productDescription = item.description,
            details = $"{step} {JsonConvert.SerializeObject(FreeStepsAfter(step))}",
        };
    }

    /// <summary>Returns the free steps between this one and the next that has a price.</summary>
    private List<OfferItem> FreeStepsAfter(int step) =>
        [.. GetUpcomingItemIndices().Where(i => i > step).Select(i => Items[i]).TakeWhile(item => item.name == "")];

    /// <summary>
    /// Pays a free step. Returns its rewards, or null if the player has already taken the step on another device.
    /// </summary>
    /// <param name="shown">The step as the player has seen it.</param>
    public List<Reward>? ClaimFreeStep(int step, int version, OfferItem shown)
    {
        if (step != PlayerData.step || version != PlayerData.version) return null;
        return Pay(shown.rewards, "reward_" + shown.description, EventId, ClaimChainOfferItem,
            AnalyticGroupUsageType.UseCurrentGroup);
    }

    /// <summary>
    /// Called when a step was bought. If the store answers only after the offer's end, the free steps behind the bought
    /// one are paid as well, because the player can no longer take them.
    /// </summary>
    public override void OnSold(OwedPurchase purchase)
    {
        string[] details = purchase.details.Split(' ', 2);  // the step, and the free steps after it
        bool isOfThisRun = purchase.version == PlayerData.version;
        bool isOver = !isOfThisRun || PlayerData.ended;
        if (isOfThisRun)
        {
            bool isTakenElsewhere = details[0] != $"{PlayerData.step}";  // on another device
            if (isTakenElsewhere) return;
            ClaimChainOfferItem();
        }
        if (!isOver || details.Length < 2) return;
        foreach (var freeStep in JsonConvert.DeserializeObject<List<OfferItem>>(details[1]) ?? [])
            Pay(freeStep.rewards, "reward_" + freeStep.description, EventId, () => { }, version: purchase.version);
    }

    /// <summary>Moves on to the next step after one has been taken.</summary>
    public void ClaimChainOfferItem()
    {
        PlayerData.step = GetUpcomingItemIndices().Skip(1).FirstOrDefault(Items.Count);
        if (PlayerData.step >= Items.Count) EndEvent();
        else PlayerData.Save();
    }

    /// <summary>
    /// Returns the product of the next step that has a price; an empty text if all steps left are free.
    /// </summary>
    public string GetFirstPayingItemProductId() =>
        GetUpcomingItemIndices().Select(i => Items[i].name).FirstOrDefault(name => name != "", "");
}
