namespace Zimoweave;

/// <summary>
/// An offer with several variants. The player gets the first variant whose conditions they meet. If a segmentation
/// decides about this kind of offer, the player gets the variant of their segment from a separate list. The variant
/// stays the same as long as this version of the offer runs, unless the lists or the segmentation change.
/// </summary>
/// <param name="kind">The offer's name in the segmentation; null if none decides about it.</param>
public abstract class SegmentedOffer<TConfig, TData, TOffer>(
    EventName name, string eventId, string icon, string popup, BaseSegmentationOffer? kind = null)
    : TimedOffer<TConfig, TData>(name, eventId, icon, popup)
    where TConfig : ZimoEventConfig where TData : SegmentedOfferData, new() where TOffer : class
{
    /// <summary>The stored lists of these offers: by name, and for each segmentation.</summary>
    protected sealed record StoredLists(Dictionary<string, TConfig>? Named, TConfig? Base = null,
        TConfig? Elevated = null, TConfig? Rfm = null);

    // ---- what subclasses define
    protected abstract StoredLists GetStoredLists(EventConfigData store);
    protected abstract List<TOffer> OffersOf(TConfig config);
    protected abstract SegmentationConditions? ConditionsOf(TOffer offer);
    protected virtual int BuycountOf(TOffer offer) => 1;
    /// <summary>Tells the catalogue what the offer's products contain.</summary>
    protected abstract void Register(TOffer offer);

    private StoredLists CurrentLists => GetStoredLists(Player.EventConfigData);

    public TOffer? Offer => ChooseList().Offers.ElementAtOrDefault(PlayerData.segmentedIndex);

    private List<TOffer> ReadOffers(TConfig? config) =>
        ResolveContent(config, CurrentLists.Named) is { } content ? OffersOf(content) : [];

    /// <summary>
    /// The index of the first variant whose conditions the player meets. Below 0 there is none, and the offer doesn't
    /// begin.
    /// </summary>
    private int FirstMatchingIndex =>
        ReadOffers(EventData).FindIndex(offer => ConditionsOf(offer)?.PassedConditions() == true);

    /// <summary>
    /// Returns the variants to choose from, and who chooses: a segmentation, or "own" for the offer's conditions.
    /// </summary>
    private (string Source, List<TOffer> Offers) ChooseList()
    {
        var offers =
            ReadOffers(EventsManager.ChooseBySegment(kind, CurrentLists.Base, CurrentLists.Elevated, CurrentLists.Rfm));
        return offers.Count == 0 ? ("own", ReadOffers(EventData)) : (EventsManager.GetBaseSegmentSource(kind)!, offers);
    }

    protected override bool CanBegin => base.CanBegin && FirstMatchingIndex >= 0;

    protected override void Setup(TData data)
    {
        data.lastShownTime = PlayerData.lastShownTime;
        data.buycount = BuycountOf(ReadOffers(EventData)[FirstMatchingIndex]);
        ChooseVariant(data);
    }

    public override void UpdateRun()
    {
        // RFM is a segmentation by purchases. It applies to a new version at once, but never to one that is running.
        EventsManager.DeferRfmUnlockForRunningVersion(kind, isRunning: false);
        base.UpdateRun();
        if (!IsInProgress) return;
        EventsManager.DeferRfmUnlockForRunningVersion(kind, isRunning: true, PlayerData.segmentSource);
        if (UpdateVariant(PlayerData)) ChooseList().Offers.ForEach(Register);
        else if (Player.EventConfigData.IsFilled) EndEvent();
    }

    /// <summary>
    /// Checks whether the player's variant is still valid, and chooses another one if the lists have changed. Returns
    /// false if there is none for the player.
    /// </summary>
    protected virtual bool UpdateVariant(TData data)
    {
        var (source, offers) = ChooseList();
        bool isSameSource = data.segmentSource == source, hasVariant = data.segmentedIndex < offers.Count;
        if (isSameSource && hasVariant) return true;
        if (offers.Count == 0 || isSameSource && source == "own") return false;
        ChooseVariant(data);
        data.Save();
        return true;
    }

    private void ChooseVariant(TData data)
    {
        var (source, offers) = ChooseList();
        int index = source == "own" ? FirstMatchingIndex
            : EventsManager.BaseSegmentation!.GetCurrentSegment(kind!.Value);
        data.segmentSource = source;
        data.segmentedIndex = Math.Clamp(index, 0, offers.Count - 1);
    }

    /// <summary>Remembers that the popup was opened now.</summary>
    public void MarkShown()
    {
        PlayerData.lastShownTime = Util.DateNow;
        PlayerData.Save(saveOnline: false);
    }

    // ---- the button and the popup
    /// <summary>The products and prices of the player's variant.</summary>
    protected virtual IPriced? Content => Offer as IPriced;
    /// <summary>
    /// False if the game can't name a price. True if the variant is about to be chosen again: the map asks only once.
    /// </summary>
    private bool HasPrices => Content?.Prices.All(item =>
        string.IsNullOrEmpty(item.Product) || PurchaseController.Instance.HasPrice(item.Product)) != false;
    public override bool IsOnMap => base.IsOnMap && HasPrices;
    protected override bool IsPopupDue => base.IsPopupDue && HasPrices;

    // ---- buying
    protected override void AdvanceOffer(OwedPurchase purchase)
    {
        PlayerData.buycount--;
        if (PlayerData.buycount < 1) EndEvent();
        else PlayerData.Save();
    }

    /// <param name="nameInReports">The offer's name in the reports about its purchase.</param>
    protected ShopOffer MakeSale(string product, List<Reward> rewards, string nameInReports)
    {
        int variant = PlayerData.segmentedIndex;
        return new(product, rewards)
        {
            liveEvent = this, eventName = nameInReports, version = PlayerData.version,
            segmentedIndex = kind == null ? variant : EventsManager.GetCurrentOfferSegment(kind.Value, variant),
        };
    }

    /// <summary>
    /// Adds the offer's banner to the shop. The banner is visible while the offer runs and the catalogue knows its
    /// product.
    /// </summary>
    protected void ShowInShop(ShopPlace place, Func<ShopOffer?> getSale) => ShopOffers.Instance.Add(place, () =>
    {
        if (!isEventActive || getSale() is not { } offer) return null;
        return PurchaseController.Instance.HasProductData(offer.productId) ? offer : null;
    });
}

/// <summary>The player's variant of an offer, and how often it can still be bought.</summary>
public abstract class SegmentedOfferData : PlayerEventData
{
    public virtual int segmentedIndex { get; set; }
    /// <summary>How often the offer can still be bought.</summary>
    public int buycount = 1;
    /// <summary>
    /// When the popup was last opened, in local time. The game itself doesn't use this value; it is kept for those who
    /// read the record.
    /// </summary>
    public DateTime lastShownTime;
    /// <summary>
    /// How the variant was chosen: by the offer's conditions ("own"), or by a segmentation ("base", "elevated" or
    /// "rfm").
    /// </summary>
    public string? segmentSource;
}
