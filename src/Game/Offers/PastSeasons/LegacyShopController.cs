namespace Zimoweave;

/// <summary>
/// The shop for looks of past seasons. Every few days it offers another theme, avatar and tile set that the player
/// doesn't own, from different seasons if possible.
/// </summary>
public sealed class LegacyShopController() : TimedOffer<LegacyShopConfig, LegacyShopPlayerData>(
    EventName.LegacyShop, "legacy_shop", "artist-palette", "legacyshop"), IProductSeller
{
    private const string AllLooksProduct = "legacy_shop_all";

    public override CardColours CardColours => LegacyShopCard.Colours;
    protected override (string? Begins, string? IsOn, string? Ends) ReportNames => (null, EventId, null);

    /// <summary>The length of a day in the shop's cycles, in real days. Testers shorten it.</summary>
    public double DebugCycleMultiplier = 1;

    // ---- cycles
    private long CycleTicks => (long)(TimeSpan.TicksPerDay * DebugCycleMultiplier * (EventData?.CycleLength ?? 0));

    /// <summary>
    /// Returns when the current looks are replaced. Cycles are counted from the event's first day. The end is exact to
    /// the tick, because it identifies the cycle.
    /// </summary>
    public DateTime GetCurrentCycleEnd()
    {
        if (CycleTicks <= 0 || EventData?.CustomConditions is not { DateStart: var start }) return RunEndTime;
        return start.AddTicks(((Now - start).Ticks / CycleTicks + 1) * CycleTicks);
    }

    public bool IsLastCycle => GetCurrentCycleEnd() >= RunEndTime;
    public override DateTime EndTime => IsLastCycle ? RunEndTime : GetCurrentCycleEnd();

    // ---- the run
    protected override void Setup(LegacyShopPlayerData data) => data.ShopVisitedDate = PlayerData.ShopVisitedDate;

    /// <summary>
    /// The shop only pauses at the end: if it opens again in the same run, it still has the same looks.
    /// </summary>
    public override void RefreshState()
    {
        base.RefreshState();
        if (State == EventState.Ending) State = EventState.Unavailable;
    }

    protected override void OnEnabled(Owner subscriptions)
    {
        RefreshShopIfNeeded();
        ShopOffers.Instance.Add(ShopPlace.LegacyShop, MakeShopOffer);
    }

    private ShopOffer? MakeShopOffer()
    {
        if (!isEventActive || !HasAnyItemsToShow) return null;
        return new(AllLooksProduct, RewardsOf(Slots))
        {
            liveEvent = this, popup = PopupType.LegacyShop, button = Text.Shop("legacy_shop_open"),
            isAlwaysShown = true,
        };
    }

    protected override void ShowPopups()
    {
        RefreshShopIfNeeded();
        base.ShowPopups();
    }

    public override bool IsOnMap => base.IsOnMap && HasAnyItemsToShow;
    protected override bool IsPopupDue => base.IsPopupDue && HasAnyItemsToShow;
    /// <summary>Shows a badge until the player has visited the shop on this day.</summary>
    public override string BadgeText => PlayerData.ShopVisitedDate.Date == Now.Date ? "" : "!";

    public void MarkVisited()
    {
        PlayerData.ShopVisitedDate = Now;
        PlayerData.Save();
    }

    // ---- the looks on sale
    public IEnumerable<LegacyShopSlot> Slots =>
        Enum.GetValues<LegacyShopCosmeticType>().Select(GetSlotForType).OfType<LegacyShopSlot>();
    public bool HasAnyItemsToShow => Slots.Any();

    public LegacyShopSlot? GetSlotForType(LegacyShopCosmeticType type)
    {
        string? id = type switch
        {
            LegacyShopCosmeticType.Theme => PlayerData.selectedThemeId,
            LegacyShopCosmeticType.Avatar => PlayerData.selectedAvatarId,
            _ => PlayerData.selectedTileId,
        };
        if (string.IsNullOrEmpty(id)) return null;
        var slot = new LegacyShopSlot(type, id);
        return slot.Exists ? slot : null;
    }

    private static List<Reward> RewardsOf(IEnumerable<LegacyShopSlot> slots) => [.. slots.Select(slot => slot.Reward)];

    public ShopOffer GetSale(LegacyShopSlot slot) => MakeSale(slot.ProductId, slot);
    /// <summary>Sells all three looks together, if the player owns none of them.</summary>
    public ShopOffer? SaleOfAll
    {
        get
        {
            LegacyShopSlot[] unowned = [.. Slots.Where(slot => !slot.IsOwned)];
            return unowned.Length == 3 ? MakeSale(AllLooksProduct, unowned) : null;
        }
    }

    private ShopOffer MakeSale(string product, params LegacyShopSlot[] slots) =>
        new(product, RewardsOf(slots)) { liveEvent = this, eventName = EventId, version = PlayerData.version };

    public bool HandlesProduct(string product) => product.StartsWith(EventId);
    public bool CanDeliver(string product) => PurchaseController.Instance.GetShownRewards(product).Count > 0;
    public bool CanDeliver(OwedPurchase purchase) => purchase.rewards.Count > 0;

    /// <summary>
    /// Gives the bought looks one by one, so that analytics records each under its own name, even if all were bought
    /// together.
    /// </summary>
    public void Deliver(OwedPurchase purchase)
    {
        foreach (var look in purchase.rewards) LegacyShopSlot.Of(look).GrantCosmetic(EventId);
    }

    // ---- a new cycle
    /// <summary>Chooses new looks when a cycle has ended. Until then, a bought look stays visible.</summary>
    public void RefreshShopIfNeeded()
    {
        var data = PlayerData;
        var end = GetCurrentCycleEnd();
        if (EventData == null || data.currentCycleEnd == end) return;
        data.currentCycleStart = end.AddTicks(-CycleTicks);
        data.currentCycleEnd = end;
        HashSet<string> seasons = new(StringComparer.OrdinalIgnoreCase);
        data.selectedThemeId = PickRandomUnowned(LegacyShopCosmeticType.Theme, data.selectedThemeId, seasons);
        data.selectedAvatarId = PickRandomUnowned(LegacyShopCosmeticType.Avatar, data.selectedAvatarId, seasons);
        data.selectedTileId = PickRandomUnowned(LegacyShopCosmeticType.Tile, data.selectedTileId, seasons);
        data.Save();
        stateChanged.Raise();
    }

    /// <summary>
    /// Chooses a look that the player doesn't own. If possible, it differs from the last one, and comes from another
    /// season than the looks already chosen.
    /// </summary>
    private string? PickRandomUnowned(LegacyShopCosmeticType type, string? last, HashSet<string> seasons)
    {
        var pool = EventData!.PoolOf(type) ?? [];
        LegacyShopSlot[] unowned = [.. pool.Select(id => new LegacyShopSlot(type, id))
            .Where(slot => slot is { Exists: true, IsOwned: false })];
        var others = ExcludeIfPossible(unowned, slot => slot.ItemId == last);
        var candidates = ExcludeIfPossible(others, slot => seasons.Contains(slot.Season));
        if (candidates.Length == 0) return null;
        var picked = candidates[App.Current.Random.Next(candidates.Length)];
        seasons.Add(picked.Season);
        return picked.ItemId;
    }

    private static LegacyShopSlot[] ExcludeIfPossible(LegacyShopSlot[] all, Predicate<LegacyShopSlot> isExcluded)
    {
        var others = Array.FindAll(all, slot => !isExcluded(slot));
        return others.Length > 0 ? others : all;
    }
}
