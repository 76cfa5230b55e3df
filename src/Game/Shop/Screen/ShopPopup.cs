/*
 * Builds the shop popup and keeps it up to date while it is open. Build chooses the offers, turns
 * them into banners and hands them to MakeCard, which lets ArrangeItems put banners, coin packs
 * and video ad in order and then splits them into one or two columns. The fields that Build fills
 * are read later by OnArranged for the heights and by OnLeave for the reports, so they must
 * describe the nodes currently shown. Update watches whether the second row of packs has come into
 * view.
 */
namespace Zimoweave;

/// <summary>The shop: six packs of coins, each larger than the last, and the offers that are running.</summary>
public sealed partial class ShopPopup : PopupBase
{
    /// <summary>
    /// The card's margins and the list height in OnArranged both use these, so the two stay in
    /// step.
    /// </summary>
    private const float CountersAbove = 290, MapButtonsBelow = 240, TitleHeight = 152, Edge = 36, Gap = 22;
    /// <summary>
    /// Three packs of 284 and two gaps of 18 make 888. Change it together with the pack width or
    /// the grid's gap.
    /// </summary>
    private const float PacksWidth = 888;
    private const int PacksInRow = 3;

    /// <summary>
    /// Set once per popup and not in Build, so a rebuild after resizing doesn't restart the
    /// measured visit.
    /// </summary>
    private readonly double openedAt = App.Current.RealTime;
    private OfferBundleItem[] offers = [];
    private AdForCoinItem adItem = null!;
    private Node mainColumn = null!, packs = null!;
    /// <summary>
    /// Null if there are no banners; the column then stands in the card without scrolling.
    /// </summary>
    private Node? offerList;

    private static PurchaseController Store => PurchaseController.Instance;
    private static BonusShopOfferController BonusShop => EventsManager.Get<BonusShopOfferController>();

    protected override ZimoInteraction ReopenAfterSync => new InteractionShowAgain(PopupType.Shop, () => true);

    protected override void AfterOnSnow(object? param)
    {
        // While the bonus is new, the indicator stays until Update has seen the second row.
        if (!BonusShop.IsNew) Game.AttentionIndicatorSpawner.RemoveIndicator(AttentionIndicatorType.ShopIndicator);
        AudioManager.Instance.PlaySound(AudioType.ShopOpen);
        MediationEventTracker.TrackEvent("game_shop_enter");
    }

    protected override Node Build()
    {
        var shownOffers = ChooseOffers();
        // Must exist before GetBannerSize, which adds the ad's height only if this item is active.
        adItem = new AdForCoinItem(this);
        var (width, extraHeight) = GetBannerSize(shownOffers);
        List<OfferBundleItem> banners = [];  // an offer that fails is left out, and the others are still shown
        foreach (var offer in shownOffers)
            Log.Guard(() => banners.Add(new(offer, this, width, extraHeight)), offer.productId);
        offers = [.. banners];
        // Counts the banners that were really made: if all of them failed, the shop has one
        // column.
        hasTwoColumns = WidthBesidePacks > 0 && offers.Length > 0;
        var card = MakeCard(width);
        popuper.fillsScreen = IsWide;
        return new Node
        {
            Size = Length.Fill, Padding = new(0, CountersAbove, 0, MapButtonsBelow),
            Children =
            [
                .. When(IsWide, () => new MarketStreet(card.Width.Value) { IgnoresLayout = true, Size = Length.Fill }),
                card,
            ],
        };
    }

    private PopupCard MakeCard(float offersWidth)
    {
        var items = ArrangeItems();
        // Packs and ad move to the second column, so only banners scroll. With one column this is
        // empty and everything scrolls together.
        Node[] secondColumn = hasTwoColumns ? [.. items.Where(item => item is not OfferBundleItem)] : [];
        mainColumn = MakeColumn(items.Except(secondColumn), hasTwoColumns ? offersWidth : PacksWidth);
        offerList = offers.Length == 0 ? null : new Scroll { Width = offersWidth, Children = [mainColumn] };
        var columns = new Node { Layout = Layout.Row(Edge), Children = [offerList ?? mainColumn] };
        if (hasTwoColumns) columns.Add(MakeColumn(secondColumn, PacksWidth));
        // With offers 714 wide, the card is 714 + 36 + 888 + 72 = 1710 wide; with one column it is
        // 960. WidthBesidePacks reserves the same three edges.
        var card = new PopupCard(Text.Shop("shop"), closes: !IsFromBar)
        {
            VerticalMargin = (CountersAbove + MapButtonsBelow) / 2,
            Width = (hasTwoColumns ? offersWidth + Edge : 0) + PacksWidth + 2 * Edge,
            Padding = new(Edge, hasTwoColumns ? TitleHeight + Edge : TitleHeight, Edge, Edge),
            Ribbon = { Width = 500, Offset = new(0, -30) },
            Children = [columns],
        };
        card.Add(new Awning(), at: 0);
        card.Add(new Zimo(210)
        {
            IgnoresLayout = true, Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = new(104, -26),
        })
            .Play(ZimoAct.Idle);
        return card;
    }

    /// <summary>
    /// Returns the offers to show: only some of the usual ones, and all that are always shown. These follow right after
    /// the season pass, or last.
    /// </summary>
    private static List<ShopOffer> ChooseOffers()
    {
        ShopOffer[] allOffers = [.. ShopOffers.Instance.GetLines()];
        List<ShopOffer> shownOffers =
            [.. allOffers.Where(offer => !offer.isAlwaysShown).Take(ConfigVariables.ShopPopupOfferAmountShown)];
        // The index is -1 if the pass isn't running or was cut off by the limit. With A, pass, B
        // and the always shown X, the result is A, pass, X, B; without the pass, X comes last.
        int passIndex = shownOffers.FindIndex(offer => offer.productId == SeasonPassController.ProductId);
        int nextIndex = passIndex < 0 ? shownOffers.Count : passIndex + 1;
        shownOffers.InsertRange(nextIndex, allOffers.Where(offer => offer.isAlwaysShown));
        return shownOffers;
    }

    private static Node MakeColumn(IEnumerable<Node> items, float width) => new()
    {
        Width = width, Anchor = Place.Top, Layout = Layout.Column(Gap), Children = [.. items],
    };

    /// <summary>
    /// Returns the content of the shop in order. During the player's first months, the coins follow right after one
    /// offer; later they follow after all of them.
    /// </summary>
    private Node[] ArrangeItems()
    {
        bool isNewPlayer = Player.DaysSinceInstall < ConfigVariables.ShopCoinBundlesFirstMaxDay;
        var highlighted = isNewPlayer ? offers.FirstOrDefault(item => item.Offer.isPromoted) : null;
        // Also the fallback for a new player without a promoted offer. If this finds nothing
        // either, the best pack gets the warm button instead.
        highlighted ??= offers.FirstOrDefault(item => !item.Offer.isAlwaysShown);
        highlighted?.Tone = Tone.Warm;
        packs = MakeCoinPacks(areFirst: highlighted == null);
        Node[] coinItems = [packs, adItem];
        if (!isNewPlayer) return [.. offers, .. coinItems];
        if (highlighted == null) return [.. coinItems, .. offers];
        // With offers A, B, C and B promoted, the order is B, packs, ad, A, C.
        return [highlighted, .. coinItems, .. offers.Where(item => item != highlighted)];
    }

    private Node MakeCoinPacks(bool areFirst)
    {
        string idPrefix = EventsManager.UseElevatedSegmentation ? "ngold_new_" : "ngold_";
        string[] packIds = [.. Enumerable.Range(1, 6).Select(n => idPrefix + n)];
        // Compares coins per price with the bonus included, so a bonus can change which pack is
        // best. On a tie the smaller number wins. Each id needs product data from the store.
        string bestId = packIds.MaxBy(id => GetContent(id)[0].amount / Store.GetProductData(id)!.priceAmount)!;
        return new Node
        {
            Layout = Layout.Grid(PacksInRow, 18),
            Children = [.. packIds.Select(id => MakePack(id, GetContent(id)))],
        };

        static List<Reward> GetContent(string id) => BonusShop.IncludeBonusShopGold(id);

        // The purchase gets the very list that the pack displays.
        ShopBundleItem MakePack(string id, List<Reward> rewards) =>
            new(rewards, Store.GetDisplayPrice(id), isBest: id == bestId, areFirst,
                BonusShop.GetBonusShopOfferBonus(id), () => PurchaseProduct(id, rewards));
    }

    public void PurchaseProduct(string id, List<Reward> rewards) =>
        PurchaseManager.PurchaseProduct(id, "shop", "shop_popup", "", 0, this, reason: "purchase_shop_",
            rewards: rewards);

    /// <summary>Removes the sign on the shop's button when the player has seen that the packs contain more.</summary>
    protected override void Update(float delta)
    {
        base.Update(delta);
        if (popuper.IsTransitioning || !BonusShop.IsNew) return;
        // Index 3 is the fourth pack, the first of the second row.
        var secondRowPack = All<ShopBundleItem>().ElementAt(PacksInRow);
        // Without a scrolling list the row counts as seen at once; otherwise the pack's centre
        // must be above the list's lower edge.
        if (Find<Scroll>() is not { } scroll
            || secondRowPack.ToScreen(secondRowPack.ActualSize / 2).Y < scroll.ToScreen(scroll.ActualSize).Y)
            BonusShop.MarkSeen();
    }

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.Shop, true);
        // A tap on the shop's own button leaves the popup open.
        Listen(BottomButton.BottomButtonClicked, type => { if (type != PopupType.Shop) Close(); });
    }

    protected override void OnLeave()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.Shop, false);
        int milliseconds = (int)((App.Current.RealTime - openedAt) * 1000);
        // Numbered after filtering, so A, always shown X, B are reported as A 0 and B 1. The order
        // is that of ChooseOffers, even if ArrangeItems moved an offer above the coins.
        foreach (var (order, item) in offers.Where(item => !item.Offer.isAlwaysShown).Index())
            new ShopInfoEvent(item.Offer, milliseconds, order).Send();
    }
}
