using System.Numerics;
using Zimoweave.LocalServices;

/// <summary>Buys things in the shop by touches, from the price to the thanks.</summary>
public sealed class ShopTests : ShopTest
{
    /// <summary>
    /// With the bonus, packs hold more. The player gets what was shown with the price, even if the bonus has ended
    /// before the tap.
    /// </summary>
    [Theory, InlineData(false, 1500), InlineData(true, 1950)]
    public void A_pack_is_bought_and_shown_and_the_map_is_free_again(bool hasBonus, int coins)
    {
        OnQuietMap();
        int before = Coins;
        var bonus = EventsManager.Get<BonusShopOfferController>();
        if (hasBonus) Begin(EventName.BonusShopOffer, "bonusshopoffer_30");
        Tap<BottomButton>();
        bonus.EndEvent();
        Tap<BigButton>("buy");
        Tap<BigButton>("pay");
        Assert.Equal(before + coins, Coins);
        Assert.Equal(PopupType.Reward, PopupManager.Instance.GetCurrentPopupType());
        Tap<BigButton>("continue");
        Assert.True(IsClear);
    }

    [Fact]
    public void A_click_on_the_purse_leaves_the_shop_open()
    {
        OnQuietMap();
        OpenShop();
        Host.Tap(App.Root.Find<Purse>()!);
        Host.Run(1);
        Assert.Equal(PopupType.Shop, PopupManager.Instance.GetCurrentPopupType());
    }

    [Fact]
    public void Fuller_packs_have_been_seen_when_the_list_was_moved_to_them()
    {
        OnQuietMap();
        ConfigVariables.ShopCoinBundlesFirstMaxDay = 0;                 // offers stand above the coins
        Begin(EventName.BonusShopOffer, "bonusshopoffer_30");
        Begin(EventName.SuperSale, "supersale_default");
        Begin(EventName.BuyOneGetOneFree, "buyonegetonefree_default");
        Begin(EventName.BiggerBetter, "florrin_default");
        OpenShop();
        var bonus = EventsManager.Get<BonusShopOfferController>();
        Assert.True(bonus.IsNew);
        App.Root.Find<ShopPopup>()!.Find<Scroll>()!.Position = 1;
        Host.Run(.1f);
        Assert.False(bonus.IsNew);
    }

    /// <summary>In later months all offers stand above the coins, each in its place.</summary>
    [Theory, InlineData(120, "no films, coins, sale"), InlineData(0, "sale, no films, coins")]
    public void In_the_first_months_one_offer_stands_above_the_coins(int days, string expected)
    {
        OnQuietMap();
        ConfigVariables.ShopCoinBundlesFirstMaxDay = days;
        Begin(EventName.SuperSale, "supersale_default");
        ShopOffers.Instance.Add(ShopPlace.RemoveAds, () => new("nap_low_1", []) { isPromoted = true });
        OpenShop();
        var seen = App.Root.Find<ShopPopup>()!.All<Node>().Select(one => one switch
        {
            OfferBundleItem banner => banner.Offer.isPromoted ? "no films" : "sale",
            ShopBundleItem => "coins",
            _ => "",
        });
        Assert.Equal(expected, string.Join(", ", seen.Where(one => one != "").Distinct()));
    }

    [Theory, InlineData(1, 3), InlineData(2, 3), InlineData(2, 6), InlineData(3, 6), InlineData(5, 3), InlineData(5, 6)]
    public void Where_offers_stand_beside_the_coins_both_end_at_the_same_height(int offers, int things)
    {
        OnQuietMap();
        foreach (var place in Enum.GetValues<ShopPlace>())
            ShopOffers.Instance.Add(place, () => (int)place >= offers ? null
                : new("supersale_default", [.. Enumerable.Repeat(new Reward(Consumable.Energy, 5), things)]));
        OpenShop();
        var shop = App.Root.Find<ShopPopup>()!;
        foreach (var (width, height) in ((int, int)[])[(1600, 900), (958, 1040)])
        {
            App.Resize(width, height);
            Host.Run(.1f);
            var last = shop.All<Node>().Last(one => one is ShopBundleItem or AdForCoinItem && one.Shown);
            Assert.True(shop.Find<Scroll>()!.Bounds.Right < last.Bounds.Left);
            Assert.Equal(Foot(shop.Find<Scroll>()!), Foot(last), 5f);
        }

        static float Foot(Node node) => node.ToScreen(node.Extent).Y;
    }

    /// <summary>The offer's price is at its lower end, far below the prices of the first coins.</summary>
    [Fact]
    public void From_the_coins_an_arrow_leads_to_the_offer_beside_them()
    {
        OnQuietMap();
        App.Resize(1366, 768);
        ShopOffers.Instance.Add(ShopPlace.SuperSale, () => new("supersale_default", [new Reward(Consumable.Energy, 5)]));
        App.Input.Answer(() => OpenShop());
        foreach (var key in (Key[])[Key.Down, Key.Right, Key.Up, Key.Left, Key.Left, Key.Left])
        {
            Host.Press(key);
            Host.Run(.3f);
        }
        Assert.True(App.Root.Children[^1].Bounds.Contains(App.Root.Find<OfferBundleItem>()!.Find<BuyButton>()!.Bounds));
    }

    [Fact]
    public void While_one_drags_the_window_s_edge_the_shop_is_only_built_anew_where_its_plan_changes()
    {
        OnQuietMap();
        ShopOffers.Instance.Add(ShopPlace.SuperSale, () => new("supersale_default", [new Reward(Consumable.Energy, 5)]));
        OpenShop();
        HashSet<Node> built = [];
        for (int width = 600; width < 1600; width += 4)
        {
            App.Resize(width, 900);
            Host.Step();
            built.Add(App.Root.Find<ShopPopup>()!.Find<PopupCard>()!);
        }
        Assert.InRange(built.Count, 2, 5);
    }

    /// <summary>The looks of past seasons come behind the pass, or last. They take no other offer's place.</summary>
    [Theory]
    [InlineData(5, ShopPlace.SeasonPassInLastDays, "season_pass, past, sale")]
    [InlineData(5, ShopPlace.SeasonPass, "sale, season_pass, past")]
    [InlineData(1, ShopPlace.SeasonPass, "sale, past")]
    public void Past_seasons_stand_beside_the_pass(int most, ShopPlace pass, string expected)
    {
        OnQuietMap();
        ConfigVariables.ShopPopupOfferAmountShown = most;
        ShopOffers.Instance.Add(ShopPlace.SuperSale, () => new("sale", []));
        ShopOffers.Instance.Add(pass, () => new("season_pass", []));
        ShopOffers.Instance.Add(ShopPlace.LegacyShop, () => new("past", []) { isExtra = true });
        OpenShop();
        Assert.Equal(expected, string.Join(", ", App.Root.All<OfferBundleItem>().Select(one => one.Offer.productId)));
    }

    [Fact]
    public void An_offer_that_cannot_be_shown_does_not_close_the_shop()
    {
        OnQuietMap();
        ShopOffers.Instance.Add(ShopPlace.SuperSale, () => new("sale", [new(Consumable.TimeLimitedBooster, 1, "{}")]));
        ShopOffers.Instance.Add(ShopPlace.DailyOffer, () => new("today", []));
        OpenShop();
        Assert.Equal(["today"], App.Root.All<OfferBundleItem>().Select(one => one.Offer.productId));
    }

    [Fact]
    public void Opened_from_the_bar_below_the_shop_has_no_cross_and_the_bar_leads_away()
    {
        OnQuietMap();
        Tap<BottomButton>();
        Assert.Null(App.Root.Find<ShopPopup>()!.Find<Button>("close"));
        Host.Tap(App.Root.All<BottomButton>().ElementAt(3));
        Host.Run(2);
        Assert.True(IsClear);
        OpenShop();
        Assert.NotNull(App.Root.Find<ShopPopup>()!.Find<Button>("close"));
    }

    [Fact]
    public void A_tap_on_its_roof_does_not_close_the_shop()
    {
        OnQuietMap();
        OpenShop();
        var roof = App.Root.Find<Awning>()!.Bounds;
        Host.Drag(new Vector2(roof.Left + 200, roof.Top + 15));
        Host.Run(1);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Shop));
    }

    [Fact]
    public void A_tap_while_the_shop_still_comes_in_offline_blocks_nothing()
    {
        OnQuietMap();
        Device.Instance.IsOnline = () => false;
        OpenShop(after: .1f);
        App.Root.Find<ShopPopup>()!.PurchaseProduct("ngold_1", []);
        Host.Run(2);
        Tap<BigButton>("ok");
        Assert.True(IsClear);
    }

    [Fact]
    public void From_the_payment_to_the_thanks_the_shop_does_not_light_up()
    {
        OnQuietMap();
        OpenShop();
        App.Root.Find<ShopPopup>()!.PurchaseProduct("ngold_1", []);
        Host.Run(1);
        Host.Tap(App.Root.Find<Button>("pay")!);
        Assert.True(Host.RunUntil(() => App.Root.Find<ShopPopup>() == null, 1));
        Assert.Equal(1, App.Root.Find<ScreenCover>()!.Opacity);
    }

    /// <summary>
    /// A player without enough money has already read that on the store's own card, and may choose something else.
    /// </summary>
    [Theory, InlineData("ngold_1", "cancel", PopupType.Info), InlineData("ngold_6", "ok", PopupType.Shop)]
    public void A_purchase_that_fails_closes_the_shop_and_says_why_once(string pack, string answer, PopupType says)
    {
        OnQuietMap();
        OpenShop();
        App.Root.Find<ShopPopup>()!.PurchaseProduct(pack, []);
        Host.Run(1);
        Tap<Button>(answer);
        Assert.Equal((says, says == PopupType.Shop),
            (PopupManager.Instance.GetCurrentPopupType(), PopupManager.Instance.IsPopupOpened(PopupType.Shop)));
        if (says != PopupType.Shop) return;
        Tap<BigButton>("buy");
        Assert.NotNull(App.Root.Find<PlayMoneyCard>());
    }

    /// <summary>A sale ends when it has been bought as often as it may.</summary>
    [Fact]
    public void An_offer_is_sold_with_all_that_is_in_it()
    {
        OnQuietMap();
        Begin(EventName.SuperSale, "supersale_default");
        var sale = EventsManager.Get<SuperSaleController>();
        sale.PlayerData.buycount = 1;
        Now += TimeSpan.FromDays(4);                                    // the purse of play money fills
        var (coins, rockets) = (Coins, Wallet.Get(Consumable.BoosterRocket));
        OpenShop();
        Tap<BigButton>("buy offer");
        Tap<BigButton>("pay");
        Assert.Equal((coins + 3000, rockets + 2, false),
            (Coins, Wallet.Get(Consumable.BoosterRocket), sale.isEventActive));
        Tap<BigButton>("continue");
        OpenShop();
        Assert.DoesNotContain(App.Root.All<OfferBundleItem>(), banner => banner.Offer.runs == sale);
    }

    /// <summary>With the first avatar, the player is also shown where to choose it.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void An_avatar_comes_with_the_offer_of_a_feast(bool isFirst)
    {
        OnQuietMap();
        if (isFirst) Player.Tutorials.TeachAgain(TutorialType.Avatar);
        Begin(EventName.HolidayOffer, "holidayoffer_default");
        Now += TimeSpan.FromDays(11);
        OpenShop();
        Tap<BigButton>("buy offer");
        Tap<BigButton>("pay");
        Assert.Contains((AvatarType)12, Player.CosmeticsSave.avatarSave);
        Tap<BigButton>("continue");
        Assert.Equal((false, true, isFirst), (EventsManager.Get<HolidayOfferController>().isEventActive, IsClear,
            App.Root.Find<AvatarLesson>() != null));
    }

    private void Lose()
    {
        while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
        Host.Run(4);
    }

    private void BeginLevel(int number)
    {
        StartOnMap(number);
        Game.StartLevel(number - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
    }

    [Fact]
    public void Who_bought_help_for_a_lost_level_finds_the_same_when_it_is_lost_again()
    {
        Player.LastPassedLevel = 79;
        BeginLevel(80);
        Now += TimeSpan.FromDays(4);                                    // the purse of play money fills
        Lose();
        var (coins, shovels) = (Coins, Player.Currencies.Get(Consumable.BoosterShovel));
        string offered = Game.CurrentSegmentedFailOffer!.ProductID;
        Tap<BigButton>("buy help");
        Tap<BigButton>("pay");
        Host.Run(2);
        // the popup stays, because the life comes last
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.LevelFailed));
        Tap<BigButton>("continue");
        Assert.Equal((1, true, 0), (Game.livesCount, IsClear, Game.GetLevelRewindAmount()));
        Assert.Equal((coins + 1000, shovels + 1), (Coins, Player.Currencies.Get(Consumable.BoosterShovel)));

        Lose();  // by now the player would get another offer, but this level keeps the first one
        Assert.Equal(offered, Game.CurrentSegmentedFailOffer.ProductID);
        Game.EnterMap();
        Assert.False(Game.ShouldKeepFailContext);
    }

    [Fact]
    public void On_the_board_without_an_end_bought_help_brings_new_time()
    {
        Player.LastPassedLevel = 79;
        StartOnMap(80);
        Game.StartEndlessLevel();
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Host.Run(5);
        Lose();
        Tap<BigButton>("buy help");
        Tap<BigButton>("pay");
        Host.Run(2);
        Tap<BigButton>("continue");
        Assert.Equal((1, true), (Game.livesCount, IsClear));
        Assert.InRange(Game.tileManager!.nonStop!.timer.endlessTimer, Game.NonStop.Timer - 2, Game.NonStop.Timer);
    }

    /// <summary>The level is gone after the kill, so the life is kept for another one.</summary>
    [Fact]
    public void Killed_while_the_store_asks_the_life_is_kept()
    {
        Player.LastPassedLevel = 79;
        BeginLevel(80);
        Lose();
        string offered = Game.CurrentSegmentedFailOffer!.ProductID;
        Tap<BigButton>("buy help");
        ComeBackToTheStore();
        var (coins, lives) = (Coins, Wallet.Get(Consumable.FreeExtraLives));
        PurchaseController.Instance.ProcessPurchase(new(World.Shop.Find(offered)! with { transactionID = "late" }));
        Assert.Equal((coins + 1000, lives + 1), (Coins, Wallet.Get(Consumable.FreeExtraLives)));
    }

    [Fact]
    public void From_a_lost_level_the_plus_leads_to_the_shop_and_back()
    {
        BeginLevel(60);
        Lose();
        Host.Tap(App.Root.Find<CoinsUiIndicator>()!.Find<PlusButton>()!);
        Host.Run(2);
        Assert.Equal(PopupType.Shop, PopupManager.Instance.GetCurrentPopupType());
        Tap<ZimoButton>("close");
        Host.Run(1);
        Assert.Equal(PopupType.LevelFailed, PopupManager.Instance.GetCurrentPopupType());
    }

    [Fact]
    public void A_life_for_money_lets_the_level_go_on()
    {
        StartOnMap(60);
        ConfigVariables.IsContextualRewindOfferEnabled = true;
        Player.Settings.installTimestamp = Now.AddDays(-40).Ticks;
        Now += TimeSpan.FromDays(4);
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Dictionary<object, object?> prices = [];
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (sent, _) =>
        {
            if (sent is ShowPopupEvent) prices.TryAdd(sent.Parameters[0].Value!,
                sent.Parameters.First(one => one.Name == "rewind_money_price").Value);
        });
        while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
        Host.Run(4);
        Assert.Equal(3, prices["LevelFailed"]);                         // the price in dollars
        int coins = Coins;
        Tap<BigButton>("refill");
        Tap<Button>("cancel");
        Tap<BigButton>("ok");
        Tap<BigButton>("refill");                                       // the popup came back after the refusal
        Tap<BigButton>("pay");
        Host.Run(2);
        Tap<BigButton>("continue");
        Assert.Equal((1, true), (Game.livesCount, IsClear));
        Assert.Equal(coins + 2200, Coins);
    }

    private void RunOut(Consumable booster)
    {
        _ = World.Shop.Purse;
        Now += TimeSpan.FromDays(50);                                   // the purse of play money fills
        ConfigVariables.IsContextualBoosterOfferEnabled = true;
        BeginLevel(60);
        Wallet.Decrease(Consumable.Coin, Coins, "test", "test");
        Wallet.Decrease(booster, Wallet.Get(booster), "test", "test");
        Game.tileManager!.ActivateBooster(booster);
        Host.Run(3);
        Assert.True(Game.shopInUse);
    }

    [Theory]
    [InlineData(Consumable.BoosterShovel, 10, 5000)]
    [InlineData(Consumable.BoosterPaint, 10, 5000)]
    public void A_booster_that_has_run_out_is_sold_with_coins(Consumable booster, int boosters, int coins)
    {
        RunOut(booster);
        Host.Tap(App.Root.All<BigButton>().Last(button => button.Name == "buy"));
        Host.Run(1);
        Tap<BigButton>("pay");
        Assert.Equal((boosters, coins, false), (Wallet.Get(booster), Coins, Game.shopInUse));
        Tap<BigButton>("continue");
        Assert.True(IsClear);
    }

    /// <summary>
    /// A player who comes back from the shop with coins can pay for a shovel, so that offer closes, and the clock goes
    /// on.
    /// </summary>
    [Theory, InlineData(Consumable.BoosterShovel, false), InlineData(Consumable.BoosterRocket, true)]
    public void With_coins_from_the_shop_no_shovels_are_offered_any_more(Consumable booster, bool stays)
    {
        RunOut(booster);
        Tap<PlusButton>();
        Tap<BigButton>("buy");
        Tap<BigButton>("pay");
        Tap<BigButton>("continue");
        Assert.Equal((stays, stays, !stays),
            (PopupManager.Instance.IsPopupOpened(PopupType.ContextualOffer), Game.shopInUse, IsClear));
    }
}
