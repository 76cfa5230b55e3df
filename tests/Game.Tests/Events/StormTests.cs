/// <summary>The storm event: clouds and their gifts, by the rules and on the screen.</summary>
public sealed class StormTests : EventTestBase
{
    private static StormEventController Storm => Event<StormEventController>();

    /// <summary>
    /// Builds one cloud per amount. The amounts are totals since the start, not costs per cloud:
    /// with 30 and 105, the second cloud takes 75 more. Cloud i pays 10 * (i + 1) coins, so the
    /// player's coins tell which gifts were claimed. The storm itself lasts 48 hours, which is why
    /// the tests move the clock by 49 to end it.
    /// </summary>
    private void Begin(params int[] amounts) => Announce(EventName.AfterTheStorm, Config(1, 90, new
    {
        Duration = 48,
        Clouds = amounts.Select((amount, i) => new
        {
            Amount = amount, PlayerRewards = new[] { new { type = Coin, amount = 10 * (i + 1) } },
            DummyRewards = new[] { new { type = Coin, amount = 5 } },  // fewer rewards than there are packages
        }),
    }));

    /// <summary>
    /// Spending is raised as a negative change, so the helper takes a positive amount and turns its
    /// sign.
    /// </summary>
    private static void SpendEnergy(int energy) => GameManager.OnConsumableSpent.Raise(Consumable.Energy, -energy);

    [Fact]
    public void Spending_energy_can_clear_several_clouds_that_then_pay_one_by_one()
    {
        Begin(30, 105, 225);
        SpendEnergy(60);
        GameManager.OnConsumableSpent.Raise(Consumable.Coin, -500);  // coins drive no cloud away
        // Of the 60 spent, 30 went to the first cloud, which leaves 30 of the 105 - 30 = 75 that
        // the second needs. Had the 500 coins counted, the numbers would be far off.
        Assert.Equal((30, 75), Storm.GetCurrentUiProgressData(1, 60));
        SpendEnergy(60);
        // 120 energy lies between 105 and 225, so two clouds are gone. Each claim then pays the
        // lowest waiting cloud and takes it off the list, and one claim too many yields an empty
        // list, not an error.
        Assert.Equal([0, 1], Storm.GetCloudsToCollect());
        Assert.Equal(10, Storm.Claim()[0].amount);
        Assert.Equal([1], Storm.GetCloudsToCollect());
        Assert.Equal(20, Storm.Claim()[0].amount);
        Assert.Empty(Storm.Claim());
        Assert.Equal((30, true), (Coins, Storm.IsInProgress));
    }

    [Fact]
    public void Gifts_can_be_claimed_after_the_storm_but_spent_energy_no_longer_counts()
    {
        Begin(30, 105);
        SpendEnergy(40);
        AdvanceTime(TimeSpan.FromHours(49));
        // 500 more would clear the second cloud at 105. The badge staying at 1 shows that energy
        // spent after the 48 hours is ignored.
        SpendEnergy(500);
        Storm.UpdateRun();
        Assert.Equal((EventState.Ending, true, 1), (Storm.State, Storm.isEventActive, Storm.BadgeNumber));
        Storm.Claim();
        Assert.Equal((10, EventState.Unavailable, false), (Coins, Storm.State, Storm.isEventActive));
        // Claiming the last gift has closed the event. A further update must not start the same
        // run again, as its gift could then be earned twice.
        Storm.UpdateRun();
        Assert.Empty(Storm.Claim());
    }

    /// <summary>If the server stops the storm, its end isn't reported.</summary>
    [Theory, InlineData(KillType.None, true), InlineData(KillType.Soft, false)]
    public void Analytics_reports_the_storms_end_unless_the_server_has_stopped_it(KillType killSwitch, bool isReported)
    {
        Begin(30, 105);
        SpendEnergy(40);
        bool hasReported = false;
        Game.Listen(AnalyticsController.Instance.OnSendEvent,
            (analyticsEvent, _) => hasReported |= analyticsEvent is EventEndedEvent);
        // Each case has its own way to end the storm: the switch alone for Soft, with the clock
        // left untouched, and the passing of 49 hours for None. Both reach Ending with the gift
        // still waiting, so the report is what sets them apart.
        Storm.EventData!.KillSwitch = killSwitch;
        if (killSwitch == KillType.None) AdvanceTime(TimeSpan.FromHours(49));
        Storm.UpdateRun();
        Assert.Equal((EventState.Ending, 1, isReported), (Storm.State, Storm.BadgeNumber, hasReported));
    }

    [Fact]
    public void The_storms_end_is_not_shown_again_if_the_player_saw_it_in_the_popup()
    {
        StartOnFreeMap(60);
        Storm.Open();
        Host.Run(2);
        AdvanceTime(TimeSpan.FromHours(49));
        // The popup was opened while the storm still ran, so the end arrives with it on the
        // screen. Leaving by this button has to close the event and also leave no entry for the
        // map, or the end would come up a second time.
        Host.Tap(App.Root.Find<StormEventPopup>()!.Find<BigButton>("done")!);
        Host.Run(1);
        Assert.Equal((false, false), (Storm.isEventActive, Game.ContainsMapInteractionType("after_the_storm")));
    }

    [Fact]
    public void A_tap_cannot_pick_a_gift_that_is_not_visible_yet()
    {
        Begin(30, 105);
        SpendEnergy(40);
        PopupManager.Instance.ShowPopupNow(PopupType.StormEvent);
        Host.Run(1);
        var gift = App.Root.Find<RewardPackage>()!;
        // The package is already in the tree but still fully transparent. The same object is
        // tapped twice, and the tap pays only once three more seconds have let it appear.
        Assert.Equal(0, gift.Opacity);
        Host.Tap(gift);
        Host.Run(3);
        Assert.Equal(0, Coins);
        Host.Tap(gift);
        Host.Run(3);
        Assert.Equal(10, Coins);
    }

    [Fact]
    public void A_gift_can_be_picked_even_if_other_packages_have_no_reward()
    {
        Begin(30, 105);
        SpendEnergy(40);
        PopupManager.Instance.ShowPopupNow(PopupType.StormEvent);
        Host.Run(2);
        var popup = App.Root.Find<StormEventPopup>()!;
        // Both the back key and the close button are tried, since either could be a way past the
        // unclaimed gift.
        App.Input.BackKey.Raise();
        PopupManager.Instance.PressCloseButton();
        Host.Run(1);
        foreach (int coins in (int[])[0, 10])  // the popup is still there, because a gift can't be left behind
        {
            Host.Press(Key.Enter);  // the first enter only shows the frame
            Host.Run(5);
            Assert.Equal(coins, Coins);
        }
        // The reward popup lies on top, so it has to go first. The storm popup then offers
        // "continue" and after that "play", which closes it.
        Host.Tap(App.Root.Find<RewardPopup>()!.Find<BigButton>("continue")!);
        Host.Run(5);
        Host.Tap(popup.Find<BigButton>("continue")!);
        Host.Run(2);
        Host.Tap(popup.Find<BigButton>("play")!);
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.Equal(10, Coins);
    }

    [Fact]
    public void Tapping_the_storm_beside_a_level_result_opens_it_on_the_map()
    {
        StartOnFreeMap(60);
        Assert.True(Storm.IsInProgress);  // the calendar has begun it
        Game.StartLevel(Game.currentLevel);  // costs energy, which drives the clouds away
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Game.EndGame(true);
        // A scale of 1 means that the button has finished growing. Waiting for it, and not for a
        // fixed time, keeps the tap below from coming too early.
        Assert.True(Host.RunUntil(() => App.Root.Find<BigButton>("continue") is { Scale: 1 }));
        Host.Run(1);
        Host.Tap(App.Root.Find<EventSection>()!.Find<EventButton>()!);
        Assert.True(Host.RunUntil(() => App.Root.Find<StormEventPopup>() is { IsVisible: true }, 20));
        Assert.True(ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect));
    }

    [Fact]
    public void The_progress_ring_animates_only_when_there_is_new_progress()
    {
        Begin(10);
        SpendEnergy(4);
        var ring = App.Root.Add(new EventButton(Storm)).Find<CircleProgressBar>()!;
        Host.Run(.05f);
        // A new button shows the progress made so far at once, without growing from zero, so .05
        // seconds are enough.
        Assert.Equal(Storm.Progress, ring.Progress);
        SpendEnergy(4);
        Host.Run(1.2f);
        // At 1.2 seconds the ring must be under way, so the range leaves out both ends by .01. One
        // second later it has arrived.
        Assert.InRange(ring.Progress, .01f, Storm.Progress!.Value - .01f);
        Host.Run(1);
        Assert.Equal(Storm.Progress, ring.Progress);
        float seenProgress = ring.Progress;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        SpendEnergy(4);
        Host.Run(2);
        Assert.Equal(seenProgress, ring.Progress);  // nobody would see it grow behind the popup
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(2.5f);
        Assert.Equal(Storm.Progress, ring.Progress);
    }

    [Theory, InlineData(Consumable.Coin, 40, "x40"), InlineData(Consumable.Avatar, 97, null)]
    public void An_opened_gift_shows_how_much_it_holds_but_no_number_for_an_avatar(Consumable type, int amount,
        string? text)
    {
        var package = App.Root.Add(new RewardPackage(BoxesRank.Gold, _ => { }));
        package.ShowReward(new(type, amount), isMine: true);
        // If there is no label, Find gives null and the ?. passes it on, which is what the avatar
        // case expects. A label reading x97 would fail.
        Assert.Equal(text, package.Find<Label>()?.Text);
    }
}
