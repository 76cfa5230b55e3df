/// <summary>The event with the stamp card: its rules, and the way from the board to the prize.</summary>
public sealed class StampsTests : EventTestBase
{
    private const Consumable Shovel = Consumable.BoosterShovel, Rocket = Consumable.BoosterRocket;

    /// <summary>
    /// Looked up anew at each use, so after a restart within a test this and Card refer to the
    /// event of the restarted game.
    /// </summary>
    private static CoffeeCouponsController Stamps => Event<CoffeeCouponsController>();
    private static CoffeeCouponsPlayerData Card => Stamps.PlayerData;

    /// <summary>
    /// Without a booster in the call the pool is an empty array. A later run in the same test needs
    /// a higher version.
    /// </summary>
    private void Begin(int version = 1, double hours = 90, params Consumable[] pool) =>
        Announce(EventName.CoffeeCoupons, Config(version, hours, new
        {
            boostersPool = pool, PlayerRewards = new[] { new { type = Coin, amount = 200 } },
        }));

    /// <summary>
    /// Only tells the listeners that boosters were spent. The wallet is not touched, so tests need
    /// not own any.
    /// </summary>
    private static void UseBooster(Consumable booster, int amount) =>
        GameManager.OnConsumableSpent.Raise(booster, -amount);

    [Fact]
    public void Using_rockets_fills_the_stamp_card_which_then_pays_on_the_map()
    {
        StartOnMap(64);
        Begin(pool: Rocket);
        PopupManager.Instance.CloseAllPopups();
        Game.ClearMapInteractions();
        // Ten rockets are enough for the six that the two levels use.
        Wallet.Increase(Rocket, 10, "test", "test");
        for (int level = 0; level < 2; level++)
        {
            Game.StartLevel(Game.currentLevel);
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
            Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
            Host.Run(1);
            for (int i = 0; i < 3; i++)
            {
                Host.Tap(App.Root.Find<BoosterButton>($"{Rocket}")!);
                Host.Run(.3f);
                var view = App.Root.Find<BoardView>()!;
                // Aims at a cell that is still unsolved, as earlier rockets may have solved the
                // ones before it.
                Host.Click(view.CellToScreen(Game.tileManager!.Cells.First(cell => !cell.IsSolved()).TileIndex));
                // The next tap must wait until the rocket has done its work and is no longer
                // selected.
                Assert.True(Host.RunUntil(() => !Game.boosterInUse && Game.boosterActive == Consumable.None));
                Host.Run(1);
            }
            // The first level ends at 3/6 and the second at 6/6, so the counter has to go on from
            // the stamps of the level before.
            Assert.Equal($"{3 * level + 3}/6", App.Root.Find<StampCounter>()!.Find<Label>()!.Text);
            Game.EndGame(true);
            Assert.True(Host.RunUntil(() => App.Root.Find<BigButton>("continue") is { Scale: 1 }));
        }
        Host.Run(1);
        // The second number is still 0: the stamps are counted, but the card on the map has yet to
        // show them.
        Assert.Equal((6, 0), (Card.currentCouponProgress, Card.previousCouponProgress));
        Event<LavaEventController>().EndEvent();  // the introduction of the lava run can't be closed by the back key
        int coins = Coins;
        Host.Tap(App.Root.Find<BigButton>("continue")!);
        // The loop stops as soon as the card exists, or the next Escape could close the card
        // itself.
        for (int i = 0; i < 20 && App.Root.Find<StampCard>() == null; i++)
        {
            Host.Press(Key.Escape);  // closes other popups that come by themselves
            Host.Run(1);
        }
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() is { IsVisible: true }, 30));
        // The coins are there and the card is reset when the reward popup appears, not only after
        // its button is tapped.
        Assert.Equal((coins + 200, 0), (Coins, Card.currentCouponProgress));
        TapIn<RewardPopup>("continue");
        Assert.True(Host.RunUntil(() => App.Root.Find<StampCard>() is { Stamps: 0 }, 30));
        Host.Run(2);
        // The empty card must have replaced the full one, not joined it.
        Assert.Single(App.Root.All<StampCard>());
        Host.Tap(App.Root.Find<StampShopCard>()!.Find<BigButton>("continue")!);
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.CoffeeCoupons));
        // A block left over from the animations would keep the player from tapping anything on the
        // map.
        Assert.Empty(App.Input.BlockReasons);
    }

    /// <summary>The map has a button, and so may a popup over the map.</summary>
    [Fact]
    public void The_rings_round_both_buttons_are_empty_again_before_the_popup_closes()
    {
        Begin(pool: Rocket);
        UseBooster(Rocket, 6);
        var ringOnMap = App.Root.Add(new EventButton(Stamps)).Find<CircleProgressBar>()!;
        Host.Run(.05f);
        Assert.Equal(1, ringOnMap.Progress);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        var popup = PopupManager.Instance.popupStack.Front!;
        var ringInPopup = popup.Add(new EventButton(Stamps)).Find<CircleProgressBar>()!;
        Host.Run(.5f);
        Stamps.ClaimCoffeeCoupon();
        Host.Run(2);
        Assert.Equal((0, 0), (ringOnMap.Progress, ringInPopup.Progress));
        UseBooster(Rocket, 3);
        Host.Run(2);
        // The ring on the map is covered and waits at 0, while the one in the popup moves to 3 of
        // 6. The map's ring catches up once the popup has closed.
        Assert.Equal((0, .5f), (ringOnMap.Progress, ringInPopup.Progress));
        PopupManager.Instance.CloseAllPopups();
        Host.Run(3);
        Assert.Equal(.5f, ringOnMap.Progress);
    }

    [Fact]
    public void After_a_full_card_the_counter_goes_on_from_layer_to_layer()
    {
        Begin(pool: Rocket);
        // Five stamps before the level let its first rocket fill the card and its second begin the
        // next: 7 - 6 = 1.
        UseBooster(Rocket, 5);
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        Player.Levels.currentLevel = LayerTests.LevelWith(3) - 1;
        Game.StartLevel(Game.currentLevel);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        for (int i = 0; i < 2; i++)
        {
            // One use takes two signals: the spending adds the stamp to the player's card, and
            // BoosterUsed moves the counter on the screen.
            UseBooster(Rocket, 1);
            TileManager.BoosterUsed.Raise(Rocket);
            Host.Run(1);
        }
        Assert.Equal("1/6", App.Root.Find<StampCounter>()!.Find<Label>()!.Text);
        Game.tileManager!.multilayerComponent!.LoadNextMultilayerLevel();
        Host.Run(1);
        // The stored progress is 7 by now, and after the change of layer the counter must still
        // show it as 1/6.
        Assert.Equal("1/6", App.Root.Find<StampCounter>()!.Find<Label>()!.Text);
    }

    /// <summary>A lost level can be played again at once, but a full card is paid only on the map.</summary>
    [Theory, InlineData(6, "6/6"), InlineData(7, "1/6"), InlineData(12, "0/6")]
    public void A_level_played_again_goes_on_counting_after_a_full_card(int stamps, string expectedCount)
    {
        Begin(pool: Rocket);
        UseBooster(Rocket, stamps);
        Game.StartLevel(TenByTenLevel);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => App.Root.Find<StampCounter>() != null));
        // Exactly 6 is shown as a full card. Beyond that only the remainder counts, so 7 gives 1
        // and 12 gives 0.
        Assert.Equal(expectedCount, App.Root.Find<StampCounter>()!.Find<Label>()!.Text);
    }

    [Fact]
    public void A_card_covered_by_a_popup_during_stamping_has_no_leftovers_on_it()
    {
        StartOnMap(64);
        Begin(pool: Shovel);
        CloseMapPopups();
        UseBooster(Shovel, 3);
        Stamps.Open();
        // Waiting for the first of three stamps makes sure that the settings cover the card in the
        // middle of its animation.
        Assert.True(Host.RunUntil(() => App.Root.Find<StampCard>() is { Stamps: 1 }));
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(2);
        Host.Press(Key.Escape);
        Assert.True(Host.RunUntil(() => App.Root.Find<StampCard>() is { Stamps: 3, IsVisible: true }));
        Host.Run(1);
        // A new card with three stamps serves as the measure. Anything the interrupted animation
        // left behind would make the number of children larger.
        Assert.Equal(new StampCard(Shovel, [], 3).Children.Count, App.Root.Find<StampCard>()!.Children.Count);
    }

    [Fact]
    public void A_full_card_that_was_paid_on_one_device_is_not_full_on_another()
    {
        Begin(pool: Shovel);
        UseBooster(Shovel, 7);
        // Has to be written before the claim, to be the copy of a device that knows nothing of the
        // payment.
        string fullCard = Card.WriteForServer();
        Stamps.ClaimCoffeeCoupon();
        string paidCard = Card.WriteForServer();
        // The old copy with 7 stamps must not bring the paid card back, and the newer one must not
        // add its stamp a second time.
        foreach (string copy in (string[])[fullCard, paidCard])
        {
            Card.MergeServerCopy(copy);
            Assert.Equal(1, Card.currentCouponProgress);
        }
    }

    [Fact]
    public void A_full_card_pays_once_and_extra_stamps_carry_over_only_for_the_same_booster()
    {
        Begin(pool: Shovel);
        UseBooster(Shovel, 5);
        UseBooster(Rocket, 4);
        UseBooster(Consumable.Coin, 100);
        // Rockets and coins do not count for a shovel card, so it stands at 5 of 6 and pays
        // nothing.
        Assert.Null(Stamps.ClaimCoffeeCoupon());
        UseBooster(Shovel, 3);
        Assert.Equal(200, Stamps.ClaimCoffeeCoupon()!.Single().amount);
        // 5 + 3 = 8 stamps: six are paid for and two stay, since the pool has only shovels and the
        // next card asks for them again.
        Assert.Equal((200, 2, 0), (Coins, Card.currentCouponProgress, Card.previousCouponProgress));
        UseBooster(Shovel, 6);
        Card.currentCouponBoosterType = Rocket;  // the next card asks for another booster
        Stamps.ClaimCoffeeCoupon();
        // The card had 2 + 6 = 8 stamps and pays, but the two extra ones are dropped because the
        // booster changes. The new card takes its booster from the pool, which is the shovel.
        Assert.Equal((400, 0, Shovel), (Coins, Card.currentCouponProgress, Card.currentCouponBoosterType));
        Assert.Null(Stamps.ClaimCoffeeCoupon());
    }

    [Fact]
    public void A_kill_leaves_the_prize_and_the_new_card_or_neither()
    {
        Begin(pool: Shovel);
        UseBooster(Shovel, 8);
        Host.Step(3);
        KillAndRestart();
        World = Zimoweave.LocalServices.LocalServer.Open();
        Stamps.UpdateRun();
        // Killed before the claim, the game still has the full card with all 8 stamps and can pay
        // it.
        Assert.Equal(8, Card.currentCouponProgress);
        Stamps.ClaimCoffeeCoupon();
        Host.Step(3);
        KillAndRestart();
        // Killed after the claim, it has both the prize and the new card with the 2 extra stamps.
        // Coins without the new card would let the player claim twice.
        Assert.Equal((200, 2), (Coins, Card.currentCouponProgress));
    }

    [Fact]
    public void A_full_card_can_be_claimed_after_the_event_but_an_unfinished_one_is_lost()
    {
        Begin(pool: Shovel);
        UseBooster(Shovel, 7);
        // Five days are 120 hours, well past the 90 of the run.
        AdvanceTime(TimeSpan.FromDays(5));
        UseBooster(Shovel, 3);
        Stamps.UpdateRun();
        // The three shovels used after the end are not counted. The full card keeps the event in
        // Ending until it is claimed.
        Assert.Equal((EventState.Ending, 7), (Stamps.State, Card.currentCouponProgress));
        Assert.True(PopupQueue.Instance.IsDue(PopupQueue.Instance.Get("coupon_mania")!));
        Stamps.ClaimCoffeeCoupon();
        Assert.Equal((EventState.Unavailable, 200), (Stamps.State, Coins));

        Begin(version: 2, pool: Shovel);
        UseBooster(Shovel, 5);
        AdvanceTime(TimeSpan.FromDays(5));
        // With 5 of 6 stamps there is nothing to claim, so the event skips Ending.
        Assert.Equal(EventState.Unavailable, Stamps.State);
    }

    /// <summary>Without a booster to ask for, the last card would pay again at each start of the game.</summary>
    [Fact]
    public void The_event_does_not_begin_without_boosters_to_collect_stamps_for()
    {
        Begin();
        Assert.Equal(EventState.Unavailable, Stamps.State);
    }

    [Fact]
    public void Boosters_used_after_the_end_add_no_stamps_to_the_counter_in_the_level()
    {
        Begin(pool: Rocket);
        var counter = App.Root.Add(new StampCounter(Rocket, 2));
        TileManager.BoosterUsed.Raise(Rocket);
        Host.Run(1);
        // One hour more than the run lasts. The first rocket moved the counter from 2 to 3, and
        // the second must leave it there.
        AdvanceTime(TimeSpan.FromHours(91));
        TileManager.BoosterUsed.Raise(Rocket);
        Host.Run(1);
        Assert.Equal("3/6", counter.Find<Label>()!.Text);
    }

    [Fact]
    public void The_popup_asks_for_boosters_only_until_the_event_ends()
    {
        Begin(pool: Shovel);
        PopupManager.Instance.ShowPopupNow(PopupType.CoffeeCoupons);
        Host.Run(1);
        var caption = App.Root.Find<CoffeeCouponsPopup>()!.Find<GiftLabel>()!;
        Assert.True(caption.IsVisible);
        // The popup stays open across the end of the event, so the caption has to vanish without
        // the popup being opened again.
        AdvanceTime(TimeSpan.FromDays(5));
        Assert.False(caption.IsVisible);
    }
}
