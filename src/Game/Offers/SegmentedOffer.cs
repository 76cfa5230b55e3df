namespace Zimoweave;

/// <summary>
/// An offer that comes in variants. The player gets the first that is for them; where a segmentation rules over this
/// kind of offer, that of their segment, out of a list of its own. It stays theirs as long as the version runs.
/// </summary>
/// <param name="kind">None: no segmentation rules over it.</param>
public abstract class SegmentedOffer<TConfig, TData, TOffer>(
    EventName name, string called, string icon, string popup, BaseSegmentationOffer? kind = null)
    : TimedOffer<TConfig, TData>(name, called, icon, popup)
    where TConfig : ZimoEventConfig where TData : SegmentedOfferData, new() where TOffer : class
{
    /// <summary>Where lists of these offers are kept: by name, and for each segmentation.</summary>
    protected sealed record Shelf(Dictionary<string, TConfig>? Named, TConfig? Base = null, TConfig? Elevated = null,
        TConfig? Rfm = null);

    // ---- what differs
    protected abstract Shelf Stored(EventConfigData store);
    protected abstract List<TOffer> OffersOf(TConfig config);
    protected abstract SegmentationConditions? ConditionsOf(TOffer offer);
    protected virtual int BuycountOf(TOffer offer) => 1;
    /// <summary>Tells the catalogue what the offer's products hold.</summary>
    protected abstract void Register(TOffer offer);

    private Shelf Kept => Stored(Player.EventConfigData);

    public TOffer? Offer => ChooseList().Offers.ElementAtOrDefault(PlayerData.segmentedIndex);

    private List<TOffer> Read(TConfig? config) => Content(config, Kept.Named) is { } content ? OffersOf(content) : [];

    /// <summary>Below 0: none of them means this player, and the offer doesn't begin.</summary>
    private int FirstForPlayer =>
        Read(EventData).FindIndex(offer => ConditionsOf(offer)?.PassedConditions() == true);

    /// <summary>Who chooses, and among what.</summary>
    private (string Source, List<TOffer> Offers) ChooseList()
    {
        var offers = Read(EventsManager.ForSegments(kind, Kept.Base, Kept.Elevated, Kept.Rfm));
        return offers.Count == 0 ? ("own", Read(EventData)) : (EventsManager.GetBaseSegmentSource(kind)!, offers);
    }

    protected override bool CanBegin => base.CanBegin && FirstForPlayer >= 0;

    protected override void Setup(TData data)
    {
        data.lastShownTime = PlayerData.lastShownTime;
        data.buycount = BuycountOf(Read(EventData)[FirstForPlayer]);
        Choose(data);
    }

    public override void Check()
    {
        EventsManager.DeferRfmUnlockForRunningVersion(kind, isRunning: false);
        base.Check();
        if (!IsInProgress) return;
        EventsManager.DeferRfmUnlockForRunningVersion(kind, isRunning: true, PlayerData.segmentSource);
        if (KeepsVariant(PlayerData)) ChooseList().Offers.ForEach(Register);
        else if (Player.EventConfigData.IsFilled) EndEvent();
    }

    /// <summary>Who chooses may have changed, and the list, too. False: nothing is left for the player.</summary>
    protected virtual bool KeepsVariant(TData data)
    {
        var (source, offers) = ChooseList();
        bool isSame = data.segmentSource == source, isThere = data.segmentedIndex < offers.Count;
        if (isSame && isThere) return true;
        if (offers.Count == 0 || isSame && source == "own") return false;
        Choose(data);
        data.Save();
        return true;
    }

    private void Choose(TData data)
    {
        var (source, offers) = ChooseList();
        int index = source == "own" ? FirstForPlayer : EventsManager.BaseSegmentation!.GetCurrentSegment(kind!.Value);
        (data.segmentSource, data.segmentedIndex) = (source, Math.Clamp(index, 0, offers.Count - 1));
    }

    /// <summary>The player looks at it.</summary>
    public void MarkShown()
    {
        PlayerData.lastShownTime = Util.DateNow;
        PlayerData.Save(saveOnline: false);
    }

    // ---- buying
    protected override void MoveOn(OwedPurchase bought)
    {
        if (--PlayerData.buycount < 1) EndEvent();
        else PlayerData.Save();
    }

    /// <param name="called">The offer, as analytics calls it with a purchase.</param>
    protected ShopOffer Sells(string product, List<Reward> rewards, string called)
    {
        int variant = PlayerData.segmentedIndex;
        return new(product, rewards)
        {
            runs = this, eventName = called, version = PlayerData.version,
            segmentedIndex = kind is { } one ? EventsManager.GetCurrentOfferSegment(one, variant) : variant,
        };
    }

    /// <summary>Its banner, as long as it runs and the catalogue knows it.</summary>
    protected void ShowInShop(ShopPlace place, Func<ShopOffer?> sale) => ShopOffers.Instance.Add(place, () =>
        isEventActive && sale() is { } offer && PurchaseController.Instance.HasProductData(offer.productId)
            ? offer : null);
}

/// <summary>Which variant of an offer the player got, and how often it may still be bought.</summary>
public abstract class SegmentedOfferData : PlayerEventData
{
    public virtual int segmentedIndex { get; set; }
    public int buycount = 1;
    /// <summary>Local time at which its popup was last opened, for whoever reads the record.</summary>
    public DateTime lastShownTime;
    /// <summary>"own" by the offer's conditions, or the segmentation that chose: "base", "elevated" or "rfm".</summary>
    public string? segmentSource;
}
