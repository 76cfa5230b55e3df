namespace Zimoweave;

/// <summary>Six packs of coins that grow, and the offers that run.</summary>
public sealed class ShopPopup : PopupBase
{
    private const float CountersAbove = 290, DoorsBelow = 240, Tallest = 1230;
    private const int PacksInRow = 3;

    private readonly double since = App.Current.RealTime;
    private OfferBundleItem[] offers = [];

    private static PurchaseController Store => PurchaseController.Instance;
    private static BonusShopOfferController BonusShop => EventsManager.Get<BonusShopOfferController>();

    protected override void AfterOnSnow(object? param)
    {
        AudioManager.Instance.PlaySound(AudioType.ShopOpen);
        MediationEventTracker.TrackEvent("game_shop_enter");
    }

    protected override Node Build()
    {
        int room = ConfigVariables.ShopPopupOfferAmountShown;
        offers = [.. ShopOffers.Instance.Now().Where(offer => offer.isExtra || room-- > 0)
            .Select(offer => new OfferBundleItem(offer, this))];
        var shelf = new Node { Width = Length.Fill, Layout = Layout.Column(22), Children = InOrder() };
        var card = new PopupCard(Text.Shop("shop"))
        {
            Width = 960, Padding = new(36, 152, 36, 36), Ribbon = { Width = 500, Offset = new(0, -30) },
            Children =
            [
                offers.Length == 0 ? shelf
                    : new Scroll { Width = Length.Fill, Height = Tallest, Children = [shelf] },
            ],
        };
        card.Add(new Awning(), at: 0);
        card.Add(new Zimo(210) { Loose = true, Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = new(104, -26) })
            .Play(ZimoAct.Idle);
        return new Node
        {
            Width = Length.Fill, Height = Length.Fill, Padding = new(0, CountersAbove, 0, DoorsBelow),
            Children = [card],
        };
    }

    /// <summary>In the first months coins come right after one offer, later after all of them.</summary>
    private Node[] InOrder()
    {
        bool isNew = Player.DaysSinceInstall < ConfigVariables.ShopCoinBundlesFirstMaxDay;
        var first = offers.FirstOrDefault(one => isNew && one.Offer.isPromoted)
            ?? offers.FirstOrDefault(one => !one.Offer.isExtra);
        first?.Tone = Tone.Warm;
        Node[] coins = [Packs(areFirst: first == null), new AdForCoinItem(this)];
        return isNew ? [.. When(first != null, () => first!), .. coins, .. offers.Where(one => one != first)]
            : [.. offers, .. coins];
    }

    private Node Packs(bool areFirst)
    {
        string kind = EventsManager.UseElevatedSegmentation ? "ngold_new_" : "ngold_";
        string[] packs = [.. Enumerable.Range(1, 6).Select(n => kind + n)];
        string best = packs.MaxBy(id => Coins(id)[0].amount / Store.GetProductData(id)!.priceAmount)!;
        return new Node
        {
            Layout = Layout.Grid(PacksInRow, 18),
            Children = [.. packs.Select(id => Pack(id, Coins(id)))],
        };

        static List<Reward> Coins(string id) => BonusShop.IncludeBonusShopGold(id);

        ShopBundleItem Pack(string id, List<Reward> coins) =>
            new(coins, Store.GetDisplayPrice(id), isBest: id == best, isFirst: areFirst,
                BonusShop.GetBonusShopOfferBonus(id), () => PurchaseProduct(id, coins));
    }

    public void PurchaseProduct(string pack, List<Reward> coins) =>
        PurchaseManager.PurchaseProduct(pack, "shop", "shop_popup", "", 0, this, reason: "purchase_shop_",
            rewards: coins);

    /// <summary>The way here has a sign until the player sees that the packs hold more.</summary>
    protected override void Update(float delta)
    {
        if (popuper.IsTransitioning || !BonusShop.IsNew) return;
        float top = All<ShopBundleItem>().ElementAt(PacksInRow).ToScreen(default).Y;            // of the second row
        if (Find<Scroll>() is not { } list || top < list.ToScreen(list.Extent).Y) BonusShop.MarkSeen();
    }

    protected override void OnEnter()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.Shop, true);
        Listen(BottomButton.BottomButtonClicked, type => { if (type != PopupType.Shop) Close(); });
    }

    protected override void OnLeave()
    {
        BottomButton.OnPopupOpened.Raise(PopupType.Shop, false);
        int milliseconds = (int)((App.Current.RealTime - since) * 1000), order = 0;
        foreach (var offer in offers)
            new ShopInfoEvent(offer.Offer, milliseconds, order++).Send();
    }
}
