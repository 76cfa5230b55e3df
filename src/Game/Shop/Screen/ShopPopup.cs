namespace Zimoweave;

/// <summary>The shop: six packs of coins, each larger than the last, and the offers that are running.</summary>
public sealed partial class ShopPopup : PopupBase
{
    private const float CountersAbove = 290, MapButtonsBelow = 240, TitleHeight = 152, Edge = 36, Gap = 22;
    private const float PacksWidth = 888;
    private const int PacksInRow = 3;

    private readonly double openedAt = App.Current.RealTime;
    private OfferBundleItem[] offers = [];
    private AdForCoinItem videoAdItem = null!;
    private Node shelf = null!, packs = null!;
    private Node? list;

    private static PurchaseController Store => PurchaseController.Instance;
    private static BonusShopOfferController BonusShop => EventsManager.Get<BonusShopOfferController>();

    protected override ZimoInteraction ReopenAfterSync => new InteractionShowAgain(PopupType.Shop, () => true);

    protected override void AfterOnSnow(object? param)
    {
        if (!BonusShop.IsNew) Game.AttentionIndicatorSpawner.RemoveIndicator(AttentionIndicatorType.ShopIndicator);
        AudioManager.Instance.PlaySound(AudioType.ShopOpen);
        MediationEventTracker.TrackEvent("game_shop_enter");
    }

    protected override Node Build()
    {
        var shownOffers = Offers();
        videoAdItem = new AdForCoinItem(this);
        var (wide, taller) = SizeOf(shownOffers);
        List<OfferBundleItem> banners = [];  // an offer that fails is left out, and the others are still shown
        foreach (var offer in shownOffers)
            Log.Guard(() => banners.Add(new(offer, this, wide, taller)), offer.productId);
        offers = [.. banners];
        hasTwoColumns = WidthBeside > 0 && offers.Length > 0;
        var items = InOrder();
        Node[] secondColumn = hasTwoColumns ? [.. items.Where(item => item is not OfferBundleItem)] : [];
        shelf = MakeShelf(items.Except(secondColumn), hasTwoColumns ? wide : PacksWidth);
        list = offers.Length == 0 ? null : new Scroll { Width = wide, Children = [shelf] };
        var card = new PopupCard(Text.Shop("shop"), closes: !IsFromBar)
        {
            VerticalMargin = (CountersAbove + MapButtonsBelow) / 2,
            Width = (hasTwoColumns ? wide + Edge : 0) + PacksWidth + 2 * Edge,
            Padding = new(Edge, hasTwoColumns ? TitleHeight + Edge : TitleHeight, Edge, Edge),
            Ribbon = { Width = 500, Offset = new(0, -30) },
            Children =
            [
                new Node
                {
                    Layout = Layout.Row(Edge),
                    Children = [list ?? shelf, .. When(hasTwoColumns, () => MakeShelf(secondColumn, PacksWidth))],
                },
            ],
        };
        card.Add(new Awning(), at: 0);
        card.Add(new Zimo(210) { Loose = true, Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = new(104, -26) })
            .Play(ZimoAct.Idle);
        popuper.fillsScreen = IsWide;
        return new Node
        {
            Width = Length.Fill, Height = Length.Fill, Padding = new(0, CountersAbove, 0, MapButtonsBelow),
            Children =
            [
                .. When(IsWide, () => new MarketStreet(card.Width.Value)
                {
                    Loose = true, Width = Length.Fill, Height = Length.Fill,
                }),
                card,
            ],
        };
    }

    private static List<ShopOffer> Offers()
    {
        ShopOffer[] all = [.. ShopOffers.Instance.GetLines()];
        List<ShopOffer> shown =
            [.. all.Where(offer => !offer.isAlwaysShown).Take(ConfigVariables.ShopPopupOfferAmountShown)];
        int pass = shown.FindIndex(offer => offer.productId == SeasonPassController.ProductId);
        shown.InsertRange(pass < 0 ? shown.Count : pass + 1, all.Where(offer => offer.isAlwaysShown));
        return shown;
    }

    private static Node MakeShelf(IEnumerable<Node> wares, float wide) => new()
    {
        Width = wide, Anchor = Place.Top, Layout = Layout.Column(Gap), Children = [.. wares],
    };

    /// <summary>
    /// Returns the content of the shop in order. During the player's first months, the coins follow right after one
    /// offer; later they follow after all of them.
    /// </summary>
    private Node[] InOrder()
    {
        bool isNew = Player.DaysSinceInstall < ConfigVariables.ShopCoinBundlesFirstMaxDay;
        var first = isNew ? offers.FirstOrDefault(item => item.Offer.isPromoted) : null;
        first ??= offers.FirstOrDefault(item => !item.Offer.isAlwaysShown);
        first?.Tone = Tone.Warm;
        packs = MakePacks(areFirst: first == null);
        Node[] coins = [packs, videoAdItem];
        if (!isNew) return [.. offers, .. coins];
        if (first == null) return [.. coins, .. offers];
        return [first, .. coins, .. offers.Where(item => item != first)];
    }

    private Node MakePacks(bool areFirst)
    {
        string kind = EventsManager.UseElevatedSegmentation ? "ngold_new_" : "ngold_";
        string[] packIds = [.. Enumerable.Range(1, 6).Select(n => kind + n)];
        string best = packIds.MaxBy(id => Coins(id)[0].amount / Store.GetProductData(id)!.priceAmount)!;
        return new Node
        {
            Layout = Layout.Grid(PacksInRow, 18),
            Children = [.. packIds.Select(id => Pack(id, Coins(id)))],
        };

        static List<Reward> Coins(string id) => BonusShop.IncludeBonusShopGold(id);

        ShopBundleItem Pack(string id, List<Reward> coins) =>
            new(coins, Store.GetDisplayPrice(id), isBest: id == best, isFirst: areFirst,
                BonusShop.GetBonusShopOfferBonus(id), () => PurchaseProduct(id, coins));
    }

    public void PurchaseProduct(string pack, List<Reward> coins) =>
        PurchaseManager.PurchaseProduct(pack, "shop", "shop_popup", "", 0, this, reason: "purchase_shop_",
            rewards: coins);

    /// <summary>Removes the sign on the shop's button when the player has seen that the packs contain more.</summary>
    protected override void Update(float delta)
    {
        base.Update(delta);
        if (popuper.IsTransitioning || !BonusShop.IsNew) return;
        var second = All<ShopBundleItem>().ElementAt(PacksInRow);                 // the first pack in the second row
        if (Find<Scroll>() is not { } list
            || second.ToScreen(second.ActualSize / 2).Y < list.ToScreen(list.ActualSize).Y)
            BonusShop.MarkSeen();
    }

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.Shop, true);
        Listen(BottomButton.BottomButtonClicked, type => { if (type != PopupType.Shop) Close(); });
    }

    protected override void OnLeave()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.Shop, false);
        int milliseconds = (int)((App.Current.RealTime - openedAt) * 1000);
        foreach (var (order, item) in offers.Where(item => !item.Offer.isAlwaysShown).Index())
            new ShopInfoEvent(item.Offer, milliseconds, order).Send();
    }
}
