/// <summary>Buys things in the shop by touches, from the price to the thanks.</summary>
public sealed class ShopTests : ShopTestBase
{
    /// <summary>
    /// With the bonus, packs hold more. The player gets what was shown with the price, even if the bonus has ended
    /// before the tap.
    /// </summary>
    [Theory, InlineData(false, 1500), InlineData(true, 1950)]
    public void A_coin_pack_gives_the_coins_that_were_shown_with_its_price(bool hasBonus, int coins)
    {
        StartOnMapWithoutOffers();
        int coinsBefore = Coins;
        var bonus = EventsManager.Get<BonusShopOfferController>();
        // The bonus case expects 1500 × 1.3 = 1950 coins. EndEvent below is called in both cases,
        // after the shop has shown its price and before the tap on it.
        if (hasBonus) Begin(EventName.BonusShopOffer, "bonusshopoffer_30");
        Tap<BottomButton>();
        bonus.EndEvent();
        Tap<BigButton>("buy");
        Tap<BigButton>("pay");
        // The coins are compared while the reward popup is still open, so they must not depend on
        // the tap on "continue".
        Assert.Equal(coinsBefore + coins, Coins);
        Assert.Equal(PopupType.Reward, PopupManager.Instance.GetCurrentPopupType());
        Tap<BigButton>("continue");
        Assert.True(IsScreenFree);
    }

    [Fact]
    public void A_click_on_the_store_balance_leaves_the_shop_open()
    {
        StartOnMapWithoutOffers();
        OpenShop();
        Host.Tap(App.Root.Find<StoreBalance>()!);
        // Gives a shop that closes by mistake the time to disappear, or the check could still find
        // it.
        Host.Run(1);
        Assert.Equal(PopupType.Shop, PopupManager.Instance.GetCurrentPopupType());
    }

    [Fact]
    public void The_bonus_offer_counts_as_seen_after_scrolling_to_the_coin_packs()
    {
        StartOnMapWithoutOffers();
        ConfigVariables.ShopCoinBundlesFirstMaxDay = 0;  // offers stand above the coins
        // These four offers fill the space above the coin packs, so the packs are out of sight
        // when the shop opens. That is why IsNew must still be true before the scrolling.
        Begin(EventName.BonusShopOffer, "bonusshopoffer_30");
        Begin(EventName.SuperSale, "supersale_default");
        Begin(EventName.BuyOneGetOneFree, "buyonegetonefree_default");
        Begin(EventName.BiggerBetter, "florrin_default");
        OpenShop();
        var bonus = EventsManager.Get<BonusShopOfferController>();
        Assert.True(bonus.IsNew);
        // Position 1 is the far end of the scroll. The short run after it gives the shop some
        // frames in which to notice.
        App.Root.Find<ShopPopup>()!.Find<Scroll>()!.NormalizedPosition = 1;
        Host.Run(.1f);
        Assert.False(bonus.IsNew);
    }

    /// <summary>In later months all offers stand above the coins, each in its place.</summary>
    [Theory, InlineData(120, "no films, coins, sale"), InlineData(0, "sale, no films, coins")]
    public void Only_one_offer_stands_above_the_coin_packs_in_the_first_months(int days, string expected)
    {
        StartOnMapWithoutOffers();
        ConfigVariables.ShopCoinBundlesFirstMaxDay = days;
        Begin(EventName.SuperSale, "supersale_default");
        // The promoted flag is what tells this banner from the sale when the lines are named
        // below.
        ShopOffers.Instance.Add(ShopPlace.RemoveAds, () => new("nap_low_1", []) { isPromoted = true });
        OpenShop();
        // Each node becomes a word, and nodes of no interest become an empty one that is filtered
        // out. Distinct keeps the first occurrence, so several coin packs count once: "sale, no
        // films, coins, coins" becomes "sale, no films, coins".
        var shownLines = App.Root.Find<ShopPopup>()!.All<Node>().Select(node => node switch
        {
            OfferBundleItem banner => banner.Offer.isPromoted ? "no films" : "sale",
            ShopBundleItem => "coins",
            _ => "",
        });
        Assert.Equal(expected, string.Join(", ", shownLines.Where(line => line != "").Distinct()));
    }

    /// <summary>
    /// The first number says how many places hold an offer, the second how many rewards each offer
    /// lists, so that both few and many banners of different sizes are compared with the coins.
    /// </summary>
    [Theory, InlineData(1, 3), InlineData(2, 3), InlineData(2, 6), InlineData(3, 6), InlineData(5, 3), InlineData(5, 6)]
    public void Offers_and_coin_packs_side_by_side_end_at_the_same_height(int offers, int rewards)
    {
        StartOnMapWithoutOffers();
        foreach (var place in Enum.GetValues<ShopPlace>())
        {
            ShopOffers.Instance.Add(place, () =>
            {
                // A factory is added for every place, but those from the given number upwards
                // return null. With offers = 2, only the places with the values 0 and 1 yield an
                // offer.
                if ((int)place >= offers) return null;
                return new("supersale_default", [.. Enumerable.Repeat(new Reward(Consumable.Energy, 5), rewards)]);
            });
        }
        OpenShop();
        var shop = App.Root.Find<ShopPopup>()!;
        foreach (var (width, height) in ((int, int)[])[(1600, 900), (958, 1040)])
        {
            App.Resize(width, height);
            Host.Run(.1f);
            // The type pattern covers both kinds of item, and visibility is required of either.
            // The last match in tree order is taken as the lower end of the coins.
            var lastItem = shop.All<Node>().Last(node => node is ShopBundleItem or AdForCoinItem && node.IsVisible);
            // Makes sure that the offers really stand to the left of the coins, since equal lower
            // ends mean something only in that layout.
            Assert.True(shop.Find<Scroll>()!.Bounds.Right < lastItem.Bounds.Left);
            // The two ends may differ by up to 5 units.
            Assert.Equal(BottomOf(shop.Find<Scroll>()!), BottomOf(lastItem), 5f);
        }

        // Converts the node's lower right corner to screen coordinates, because the two nodes
        // compared can have different parents and so different local ones.
        static float BottomOf(Node node) => node.ToScreen(node.ActualSize).Y;
    }

    /// <summary>The offer's price is at its lower end, far below the prices of the first coins.</summary>
    [Fact]
    public void Arrow_keys_lead_from_the_coin_packs_to_the_offer_beside_them()
    {
        StartOnMapWithoutOffers();
        App.Resize(1366, 768);
        ShopOffers.Instance.Add(ShopPlace.SuperSale, () =>
            new("supersale_default", [new Reward(Consumable.Energy, 5)]));
        App.Input.RunAsUserAction(() => OpenShop());
        // The first keys move about among the coin packs, and the Left keys then lead over to the
        // offer.
        foreach (var key in (Key[])[Key.Down, Key.Right, Key.Up, Key.Left, Key.Left, Key.Left])
        {
            Host.Press(key);
            Host.Run(.3f);
        }
        // The root's last child must enclose the offer's buy button. Its place shows where the
        // keys have arrived.
        Assert.True(App.Root.Children[^1].Bounds.Contains(App.Root.Find<OfferBundleItem>()!.Find<BuyButton>()!.Bounds));
    }

    [Fact]
    public void Resizing_the_window_rebuilds_the_shop_only_when_its_layout_changes()
    {
        StartOnMapWithoutOffers();
        ShopOffers.Instance.Add(ShopPlace.SuperSale, () =>
            new("supersale_default", [new Reward(Consumable.Energy, 5)]));
        OpenShop();
        // A rebuilt shop has a new PopupCard, and the set keeps each instance once, so its size is
        // the number of different builds seen.
        HashSet<Node> cards = [];
        for (int width = 600; width < 1600; width += 4)
        {
            App.Resize(width, 900);
            Host.Step();
            cards.Add(App.Root.Find<ShopPopup>()!.Find<PopupCard>()!);
        }
        // The loop tries 250 widths. At least 2 cards prove that the layout changes somewhere, and
        // at most 5 that it isn't rebuilt at each step.
        Assert.InRange(cards.Count, 2, 5);
    }

    /// <summary>The looks of past seasons come behind the pass, or last. They take no other offer's place.</summary>
    [Theory]
    [InlineData(5, ShopPlace.SeasonPassInLastDays, "season_pass, past, sale")]
    [InlineData(5, ShopPlace.SeasonPass, "sale, season_pass, past")]
    [InlineData(1, ShopPlace.SeasonPass, "sale, past")]
    public void The_legacy_shop_offer_comes_after_the_season_pass_or_last(int maxOffers, ShopPlace pass,
        string expected)
    {
        StartOnMapWithoutOffers();
        // With a limit of 1 the sale takes the only place and the season pass is dropped, yet
        // "past" still appears, because its offer is marked as always shown and doesn't count
        // against the others.
        ConfigVariables.ShopPopupOfferAmountShown = maxOffers;
        ShopOffers.Instance.Add(ShopPlace.SuperSale, () => new("sale", []));
        ShopOffers.Instance.Add(pass, () => new("season_pass", []));
        ShopOffers.Instance.Add(ShopPlace.LegacyShop, () => new("past", []) { isAlwaysShown = true });
        OpenShop();
        Assert.Equal(expected, string.Join(", ", App.Root.All<OfferBundleItem>().Select(item => item.Offer.productId)));
    }

    [Fact]
    public void An_offer_that_cannot_be_shown_does_not_close_the_shop()
    {
        StartOnMapWithoutOffers();
        // This reward's data is an empty JSON object, so its banner can't be shown. The second
        // offer proves that the shop goes on with the rest.
        ShopOffers.Instance.Add(ShopPlace.SuperSale, () => new("sale", [new(Consumable.TimeLimitedBooster, 1, "{}")]));
        ShopOffers.Instance.Add(ShopPlace.DailyOffer, () => new("today", []));
        OpenShop();
        Assert.Equal(["today"], App.Root.All<OfferBundleItem>().Select(item => item.Offer.productId));
    }

    [Fact]
    public void The_shop_has_no_close_button_if_it_was_opened_from_the_bottom_bar()
    {
        StartOnMapWithoutOffers();
        Tap<BottomButton>();
        Assert.Null(App.Root.Find<ShopPopup>()!.Find<Button>("close"));
        // Index 3 is the fourth button of the bottom bar. It leads away from the shop, so that the
        // shop can be opened a second time by the other way, which does give it a close button.
        Host.Tap(App.Root.All<BottomButton>().ElementAt(3));
        Host.Run(2);
        Assert.True(IsScreenFree);
        OpenShop();
        Assert.NotNull(App.Root.Find<ShopPopup>()!.Find<Button>("close"));
    }

    [Fact]
    public void A_tap_on_the_awning_does_not_close_the_shop()
    {
        StartOnMapWithoutOffers();
        OpenShop();
        var awning = App.Root.Find<Awning>()!.Bounds;
        // Clicks on a point inside the awning, 200 from its left and 15 below its top, and not on
        // a node.
        Host.Click(new Vector2(awning.Left + 200, awning.Top + 15));
        Host.Run(1);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.Shop));
    }

    [Fact]
    public void A_purchase_tapped_while_the_offline_shop_still_opens_blocks_nothing()
    {
        StartOnMapWithoutOffers();
        Device.Instance.IsOnline = () => false;
        // After .1 seconds the shop is still opening when the purchase begins. The final check
        // also covers the input blocker, which could stay behind even when all popups are gone.
        OpenShop(seconds: .1f);
        App.Root.Find<ShopPopup>()!.PurchaseProduct("ngold_1", []);
        Host.Run(2);
        Tap<BigButton>("ok");
        Assert.True(IsScreenFree);
    }

    [Fact]
    public void The_screen_stays_dimmed_between_the_payment_and_the_reward()
    {
        StartOnMapWithoutOffers();
        OpenShop();
        App.Root.Find<ShopPopup>()!.PurchaseProduct("ngold_1", []);
        Host.Run(1);
        // Host.Tap is used here because Tap would run on for 2.5 seconds and miss the moment.
        // RunUntil stops as soon as the shop is gone, and in that very state the cover must be
        // fully opaque.
        Host.Tap(App.Root.Find<Button>("pay")!);
        Assert.True(Host.RunUntil(() => App.Root.Find<ShopPopup>() == null, 1));
        Assert.Equal(1, App.Root.Find<ScreenCover>()!.Opacity);
    }

    /// <summary>
    /// A player without enough money has already read that on the store's own card, and may choose something else.
    /// </summary>
    [Theory, InlineData("ngold_1", "cancel", PopupType.Info), InlineData("ngold_6", "ok", PopupType.Shop)]
    public void The_reason_for_a_failed_purchase_is_shown_only_once(string pack, string answer, PopupType expectedPopup)
    {
        StartOnMapWithoutOffers();
        OpenShop();
        // A refusal by the player ends in an Info popup with the shop closed. A pack that is too
        // expensive leads straight back to the open shop.
        App.Root.Find<ShopPopup>()!.PurchaseProduct(pack, []);
        Host.Run(1);
        Tap<Button>(answer);
        Assert.Equal((expectedPopup, expectedPopup == PopupType.Shop),
            (PopupManager.Instance.GetCurrentPopupType(), PopupManager.Instance.IsPopupOpened(PopupType.Shop)));
        if (expectedPopup != PopupType.Shop) return;
        // Buying again must bring up the payment card, which proves that the shop still works
        // after the failure.
        Tap<BigButton>("buy");
        Assert.NotNull(App.Root.Find<PlayMoneyCard>());
    }

    /// <summary>A sale ends when it has been bought as often as it may.</summary>
    [Fact]
    public void An_offer_gives_all_its_rewards_and_ends_after_the_last_purchase()
    {
        StartOnMapWithoutOffers();
        Begin(EventName.SuperSale, "supersale_default");
        var sale = EventsManager.Get<SuperSaleController>();
        // With one purchase already counted, the next is the last one allowed, so the sale must be
        // inactive after it.
        sale.PlayerData.buycount = 1;
        Now += TimeSpan.FromDays(4);  // the purse of play money fills
        var (coins, rockets) = (Coins, Wallet.Get(Consumable.BoosterRocket));
        OpenShop();
        Tap<BigButton>("buy offer");
        Tap<BigButton>("pay");
        // Rewards and the end of the sale are compared in one go, before the reward popup is
        // dismissed.
        Assert.Equal((coins + 3000, rockets + 2, false),
            (Coins, Wallet.Get(Consumable.BoosterRocket), sale.isEventActive));
        Tap<BigButton>("continue");
        OpenShop();
        Assert.DoesNotContain(App.Root.All<OfferBundleItem>(), banner => banner.Offer.liveEvent == sale);
    }

    /// <summary>With the first avatar, the player is also shown where to choose it.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_holiday_offer_gives_an_avatar_and_explains_the_first_one(bool isFirst)
    {
        StartOnMapWithoutOffers();
        // Makes the avatar lesson due, as for a player who has no avatar yet. Otherwise no lesson
        // may appear.
        if (isFirst) Player.Tutorials.MakeDueAgain(TutorialType.Avatar);
        Begin(EventName.HolidayOffer, "holidayoffer_default");
        Now += TimeSpan.FromDays(11);
        OpenShop();
        Game.ClearMapInteractions();  // events that have begun in these days, and would open after the shop
        Tap<BigButton>("buy offer");
        Tap<BigButton>("pay");
        Assert.Contains((AvatarType)12, Player.CosmeticsSave.avatarSave);
        Tap<BigButton>("continue");
        // One purchase ends this offer. The screen counts as free even while the lesson is shown,
        // so the lesson is looked for separately.
        Assert.Equal((false, true, isFirst), (EventsManager.Get<HolidayOfferController>().isEventActive, IsScreenFree,
            App.Root.Find<AvatarTutorial>() != null));
    }

    /// <summary>
    /// Takes lives until none is left, then waits 4 seconds for the popup of the lost level.
    /// </summary>
    private void LoseAllLives()
    {
        while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
        Host.Run(4);
    }

    /// <summary>
    /// Levels are numbered from 1, but StartLevel counts from 0: level 80 is started as 79. Returns
    /// only when the board can be played, so callers may lose lives at once.
    /// </summary>
    private void BeginLevel(int number)
    {
        StartOnMap(number);
        Game.StartLevel(number - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
    }

    [Fact]
    public void A_level_that_is_lost_again_offers_the_same_help_pack()
    {
        Player.LastPassedLevel = 79;
        BeginLevel(80);
        Now += TimeSpan.FromDays(4);  // the purse of play money fills
        LoseAllLives();
        var (coins, shovels) = (Coins, Wallet.Get(Consumable.BoosterShovel));
        // Remembered before the purchase, to be compared with the offer after the second loss.
        string offeredProduct = Game.CurrentSegmentedFailOffer!.ProductID;
        Tap<BigButton>("buy help");
        Tap<BigButton>("pay");
        Host.Run(2);
        // the popup stays, because the life comes last
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.LevelFailed));
        Tap<BigButton>("continue");
        // Exactly one life comes back, and no rewind is left over.
        Assert.Equal((1, true, 0), (Game.livesCount, IsScreenFree, Game.GetLevelRewindAmount()));
        Assert.Equal((coins + 1000, shovels + 1), (Coins, Wallet.Get(Consumable.BoosterShovel)));

        LoseAllLives();  // by now the player would get another offer, but this level keeps the first one
        Assert.Equal(offeredProduct, Game.CurrentSegmentedFailOffer.ProductID);
        // Going to the map ends the attempt, and with it the reason to keep the same offer.
        Game.EnterMap();
        Assert.False(Game.ShouldKeepFailContext);
    }

    [Fact]
    public void A_help_pack_bought_in_the_endless_level_restores_its_time()
    {
        Player.LastPassedLevel = 79;
        StartOnMap(80);
        Game.StartEndlessLevel();
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        // Uses up some of the level's time, so that the check at the end can tell a restored clock
        // from an untouched one.
        Host.Run(5);
        LoseAllLives();
        Tap<BigButton>("buy help");
        Tap<BigButton>("pay");
        Host.Run(2);
        Tap<BigButton>("continue");
        Assert.Equal((1, true), (Game.livesCount, IsScreenFree));
        // The clock may be up to 2 below its full value, since the level goes on before it is
        // read.
        Assert.InRange(Game.tileManager!.nonStop!.timer.endlessTimer, Game.NonStop.Timer - 2, Game.NonStop.Timer);
    }

    /// <summary>The level is gone after the kill, so the life is kept for another one.</summary>
    [Fact]
    public void A_life_bought_just_before_a_kill_is_kept_for_another_level()
    {
        Player.LastPassedLevel = 79;
        BeginLevel(80);
        LoseAllLives();
        string offeredProduct = Game.CurrentSegmentedFailOffer!.ProductID;
        // Only opens the payment. The game is killed before "pay" is tapped, and the purchase is
        // delivered by hand after the restart.
        Tap<BigButton>("buy help");
        KillAndReopenStore();
        // Read after the restart, so the comparison starts from what the restarted game holds.
        var (coins, lives) = (Coins, Wallet.Get(Consumable.FreeExtraLives));
        // The product is copied with its own transaction ID and handed over as a late delivery.
        // With no level to continue, the life must go to the wallet as a FreeExtraLives item.
        PurchaseController.Instance.ProcessPurchase(
            new(World.Shop.Find(offeredProduct)! with { transactionID = "late" }));
        Assert.Equal((coins + 1000, lives + 1), (Coins, Wallet.Get(Consumable.FreeExtraLives)));
    }

    [Fact]
    public void The_plus_button_in_a_lost_level_leads_to_the_shop_and_back()
    {
        BeginLevel(60);
        LoseAllLives();
        Host.Tap(App.Root.Find<CoinsUiIndicator>()!.Find<PlusButton>()!);
        Host.Run(2);
        Assert.Equal(PopupType.Shop, PopupManager.Instance.GetCurrentPopupType());
        Tap<ZimoButton>("close");
        // Tap has already waited, and this further second lets the popup of the lost level come
        // back.
        Host.Run(1);
        Assert.Equal(PopupType.LevelFailed, PopupManager.Instance.GetCurrentPopupType());
    }

    [Fact]
    public void A_life_bought_for_money_continues_the_level()
    {
        // The steps of BeginLevel are written out here, because the settings and the clock are
        // changed between opening the map and starting the level.
        StartOnMap(60);
        ConfigVariables.IsContextualRewindOfferEnabled = true;
        Player.Settings.installTimestamp = Now.AddDays(-40).Ticks;
        Now += TimeSpan.FromDays(4);
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Dictionary<object, object?> prices = [];
        // Listens before the lives are lost, so the popup's first appearance is caught. TryAdd
        // keeps the first price for each popup, and the later return of the popup doesn't replace
        // it.
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (analyticsEvent, _) =>
        {
            if (analyticsEvent is ShowPopupEvent) prices.TryAdd(analyticsEvent.Parameters[0].Value!,
                analyticsEvent.Parameters.First(parameter => parameter.Name == "rewind_money_price").Value);
        });
        while (Game.livesCount > 0) Game.LoseLife(new(0, 0));
        Host.Run(4);
        Assert.Equal(3, prices["LevelFailed"]);  // the price in dollars
        int coins = Coins;
        Tap<BigButton>("refill");
        Tap<Button>("cancel");
        Tap<BigButton>("ok");
        Tap<BigButton>("refill");  // the popup came back after the refusal
        Tap<BigButton>("pay");
        Host.Run(2);
        Tap<BigButton>("continue");
        Assert.Equal((1, true), (Game.livesCount, IsScreenFree));
        // The coins are added once: the cancelled attempt gives nothing.
        Assert.Equal(coins + 2200, Coins);
    }

    private void RunOutOfBooster(Consumable booster)
    {
        // The value is dropped, so this read matters only for what the getter does, and it comes
        // before the clock moves.
        _ = World.Shop.AvailableMoney;
        Now += TimeSpan.FromDays(50);  // the purse of play money fills
        ConfigVariables.IsContextualBoosterOfferEnabled = true;
        BeginLevel(60);
        // Coins and boosters are brought to exactly zero, so callers can compare with whole
        // amounts instead of differences. Activating a booster of which none is left then opens
        // the offer, and shopInUse confirms it.
        Wallet.Decrease(Consumable.Coin, Coins, "test", "test");
        Wallet.Decrease(booster, Wallet.Get(booster), "test", "test");
        Game.tileManager!.ActivateBooster(booster);
        Host.Run(3);
        Assert.True(Game.shopInUse);
    }

    [Theory]
    [InlineData(Consumable.BoosterShovel, 10, 5000)]
    [InlineData(Consumable.BoosterPaint, 10, 5000)]
    public void A_booster_that_has_run_out_is_offered_in_a_pack_with_coins(Consumable booster, int boosters, int coins)
    {
        RunOutOfBooster(booster);
        // Takes the last button called "buy", where Tap would take the first visible one.
        Host.Tap(App.Root.All<BigButton>().Last(button => button.Name == "buy"));
        Host.Run(1);
        Tap<BigButton>("pay");
        // The wallet began at zero, so these are the pack's full contents.
        Assert.Equal((boosters, coins, false), (Wallet.Get(booster), Coins, Game.shopInUse));
        Tap<BigButton>("continue");
        Assert.True(IsScreenFree);
    }

    /// <summary>
    /// A player who comes back from the shop with coins can pay for a shovel, so that offer closes, and the clock goes
    /// on.
    /// </summary>
    [Theory, InlineData(Consumable.BoosterShovel, false), InlineData(Consumable.BoosterRocket, true)]
    public void The_shovel_offer_closes_once_the_player_has_coins_from_the_shop(Consumable booster, bool staysOpen)
    {
        RunOutOfBooster(booster);
        Tap<PlusButton>();
        Tap<BigButton>("buy");
        Tap<BigButton>("pay");
        Tap<BigButton>("continue");
        // One flag gives all three values: the shovel's false expects no offer, no shop in use and
        // a free screen, and the rocket's true the opposite.
        Assert.Equal((staysOpen, staysOpen, !staysOpen),
            (PopupManager.Instance.IsPopupOpened(PopupType.ContextualOffer), Game.shopInUse, IsScreenFree));
    }
}
