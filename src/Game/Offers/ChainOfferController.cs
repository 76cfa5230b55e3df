using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Zimoweave;

[Stored("ChainOffer")]
public sealed class ChainOfferPlayerData : SegmentedOfferData
{
    /// <summary>The next one to take.</summary>
    public int step;
    /// <summary>The chain goes on here after its second step, unless that is the third anyway.</summary>
    public int startingStep;

    internal override long Reached => step;
}

/// <summary>
/// Gifts and bundles that are taken in order. A segmentation has one chain for all its segments: they differ in where
/// it goes on after the first steps.
/// </summary>
public sealed class ChainOfferController()
    : SegmentedOffer<SegmentedChainOffers, ChainOfferPlayerData, SegmentedChainOffer>(EventName.ChainOffer,
        "chain_offer", "locomotive", "chainoffer", Segmented)
{
    private const BaseSegmentationOffer Segmented = BaseSegmentationOffer.ChainOffer;

    private static EventConfigData Store => Player.EventConfigData;

    private static ChainOffer? ForSegments => EventsManager.ForSegments(Segmented,
        Store.ChainOfferBaseSegmentation, Store.ChainOfferBaseSegmentationElevated, Store.ChainOfferRfmSegmentation);
    private static ChainOffer? OfSegmentation => Content(ForSegments, Store.ChainOfferConfigs);

    private ChainOffer? Chain => OfSegmentation ?? ContentOf(Offer);
    /// <summary>All steps of the player's chain.</summary>
    public List<OfferItem> Items => Chain?.items ?? [];

    /// <summary>How it looks: the run says so, unless a segmentation puts a stored chain in its place.</summary>
    public int GetVariantVersion =>
        (ForSegments?.existingConfig is { Length: > 0 } ? OfSegmentation?.variant : null) ?? EventData?.variant ?? 0;
    public override string Icon => ChainCard.IconOf(GetVariantVersion);

    private static ChainOffer? ContentOf(SegmentedChainOffer? offer) =>
        Content(offer?.ChainOffer, Store.ChainOfferConfigs) ?? offer?.ChainOffer;

    // ---- its configurations
    private const string Several = "SegmentedChainOffer";
    internal override IEnumerable<string> Kinds => [Several, Kind];
    /// <summary>Also of what an earlier version has stored, and this one can't read.</summary>
    internal override string KindOf(string text) =>
        JObject.Parse(text).GetValue(nameof(SegmentedChainOffers.SegmentedOffers), StringComparison.OrdinalIgnoreCase)
            is JArray { Count: > 0 } ? Several : Kind;

    /// <summary>A single chain is one for everybody.</summary>
    protected override SegmentedChainOffers? ReadConfig(string text)
    {
        var config = base.ReadConfig(text);
        if (config is not { SegmentedOffers.Count: 0 }) return config;
        var chain = JsonConvert.DeserializeObject<ChainOffer>(text);
        config.SegmentedOffers = [new() { SegmentationConditions = new(), ChainOffer = chain }];
        config.existingConfig = null;
        return config;
    }

    protected override Shelf Stored(EventConfigData store) => new(null);
    protected override List<SegmentedChainOffer> OffersOf(SegmentedChainOffers config) => config.SegmentedOffers;
    protected override SegmentationConditions? ConditionsOf(SegmentedChainOffer offer) =>
        ContentOf(offer) is { items.Count: > 0 } ? offer.SegmentationConditions : null;
    protected override void Register(SegmentedChainOffer offer) { }

    // ---- the run
    protected override bool OutlastsOlder => true;

    protected override void Setup(ChainOfferPlayerData data)
    {
        base.Setup(data);
        data.segmentSource = EventsManager.GetBaseSegmentSource(Segmented) is "rfm" ? "rfm" : null;
        data.startingStep = OfSegmentation is not { } chain ? 0
            : chain.GetStartingStep(EventsManager.BaseSegmentation!.GetCurrentSegment(Segmented));
    }

    protected override bool KeepsVariant(ChainOfferPlayerData data) => data.step < Items.Count;

    /// <summary>Who looks at it keeps its steps until the popup has gone. One that was withdrawn is over.</summary>
    public override void Check()
    {
        if (isEventActive && PopupManager.Instance.RetrievePopupBaseByType(PopupType.ChainOffer) != null) return;
        base.Check();
        if (EventData == null && EventsManager.Instance.HasNews) EndEvent();
    }

    /// <summary>The steps still ahead, without those that the player's segment leaves out.</summary>
    public IEnumerable<int> GetUpcomingItemIndices()
    {
        var (step, goesOn) = (PlayerData.step, PlayerData.startingStep);
        bool isWhole = step > 1 || goesOn < 3;
        return Enumerable.Range(0, Items.Count).Where(i => i >= step && (isWhole || i < 2 || i >= goesOn));
    }

    /// <summary>What a step sells; none, if it is free.</summary>
    public ShopOffer? Sale(int step) => Items[step] is not { name: not "" } item ? null
        : Sells(item.name, item.rewards, Called) with
        {
            productDescription = item.description, details = $"{step} {JsonConvert.SerializeObject(FreeBehind(step))}",
        };

    /// <summary>The gifts between this step and the next one that has a price.</summary>
    private List<OfferItem> FreeBehind(int step) =>
        [.. GetUpcomingItemIndices().Where(i => i > step).Select(i => Items[i]).TakeWhile(item => item.name == "")];

    /// <summary>What the step gives. None: another game of the player has gone on with it.</summary>
    /// <param name="shown">What the player was shown.</param>
    public List<Reward>? TakeFree(int step, int version, OfferItem shown) =>
        (step, version) != (PlayerData.step, PlayerData.version) ? null
            : Pay(shown.rewards, "reward_" + shown.description, Called, version, ClaimChainOfferItem,
                AnalyticGroupUsageType.UseCurrentGroup);

    /// <summary>
    /// A step that was paid for isn't asked for again. When the store answers only after the end, nobody can take the
    /// gifts behind it any more: they come with it.
    /// </summary>
    public override void Sold(OwedPurchase bought)
    {
        string[] told = bought.details.Split(' ', 2);
        bool isOfThisRun = bought.version == PlayerData.version, isOver = !isOfThisRun || PlayerData.ended;
        if (isOfThisRun && told[0] != $"{PlayerData.step}") return;         // another game has gone on with it
        if (isOfThisRun) ClaimChainOfferItem();
        if (!isOver || told.Length < 2) return;
        foreach (var gift in JsonConvert.DeserializeObject<List<OfferItem>>(told[1]) ?? [])
            Pay(gift.rewards, "reward_" + gift.description, Called, bought.version, () => { });
    }

    /// <summary>The player has what is in the step.</summary>
    public void ClaimChainOfferItem()
    {
        PlayerData.step = GetUpcomingItemIndices().Skip(1).FirstOrDefault(Items.Count);
        if (PlayerData.step >= Items.Count) EndEvent();
        else PlayerData.Save();
    }

    /// <summary>Empty, if all that comes is free.</summary>
    public string GetFirstPayingItemProductId() =>
        GetUpcomingItemIndices().Select(i => Items[i].name).FirstOrDefault(name => name != "", "");
}
