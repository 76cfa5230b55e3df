/// <summary>
/// Checks the counters, timers and labels around the board and on the map by what a player would
/// see. A test adds one element to the app's root or opens a whole scene with its popups, runs the
/// host so that layout and animations happen, and then reads texts, bounds or amounts. Tests of
/// timers also set the clock: running the host doesn't move it, and a new time shows only once the
/// host has run.
/// </summary>
public class HudTests : GameTestBase
{
    [Fact]
    public void Creatures_freed_before_a_level_is_resumed_are_counted_but_not_paid_again()
    {
        Game.levelStats.rewardedShellSolved = 2;
        Game.levelStats.beeSavedInLevel = 1;
        var strip = App.Root.Add(new BonusElementUi());
        // The strip has to be in the tree before the event is raised, so that it can take over the
        // counts made earlier.
        BonusElementUi.UpdateStats.Raise();
        Assert.Equal([(LevelFeatures.Shell, 2, 6), (LevelFeatures.Bee, 1, 5)], Game.levelStats.Extras);

        int landed = 0;
        // The callback must run once when the creature lands. The shells then go from the 2 of
        // before to 3.
        BonusElementUi.BonusElementEvent.Raise(App.Root, () => landed++, LevelFeatures.Shell);
        Host.Run(1);
        Assert.Equal((1, 3), (landed, strip.Find<IconWithText>()!.count));
    }

    /// <summary>
    /// An empty popup that reports 50 coins as won but not yet shown.
    /// </summary>
    private sealed class Giving : PopupBase
    {
        protected override Node Build() => new();
        public override IEnumerable<Reward> UnshownRewards => [new(Consumable.Coin, 50)];
    }

    [Fact]
    public void The_coin_counter_includes_unseen_rewards_while_another_popup_covers_them()
    {
        NodeFactory.Instance.Add("ComicPopup", () => new Giving());
        // The calls run from left to right, and each builds on the popups the last one left open.
        // The 50 coins are held back while their own popup is on top, not while the shop covers
        // it, and again once the shop has closed.
        Assert.Equal([50, 0, 50], [Held(PopupType.Comic), Held(PopupType.Shop), Back()]);

        int Held(PopupType popup)
        {
            PopupManager.Instance.ShowPopupNow(popup);
            Host.Run(1);
            return ArrivingRewards.HiddenAmountOf(Consumable.Coin);
        }

        int Back()
        {
            PopupManager.Instance.ClosePopupByType(PopupType.Shop);
            Host.Run(1);
            return ArrivingRewards.HiddenAmountOf(Consumable.Coin);
        }
    }

    [Fact]
    public void A_tap_on_the_label_at_the_edge_of_a_button_presses_the_button()
    {
        int taps = 0;
        var button =
            App.Root.Add(new RoundButton("coin", () => taps++) { Children = [new EventButtonTag(new Label("2 h"))] });
        Host.Step(2);
        var edge = new Vector2(button.Bounds.MidX, button.Bounds.Bottom);
        // The label hangs over the lower edge: 20 below the button still hits it, while 50 below
        // misses both and leaves the count at 1.
        Host.Click(edge + new Vector2(0, 20));
        Assert.Equal(1, taps);
        Host.Click(edge + new Vector2(0, 50));
        Assert.Equal(1, taps);
    }

    [Fact]
    public void A_damaged_save_file_is_reported_to_the_player()
    {
        string folder = Directory.CreateDirectory(Files.NewTempFolder()).FullName;
        // Text of this kind is no database, so opening the file fails although it exists and isn't
        // empty.
        File.WriteAllText(Path.Combine(folder, "preferences.db"), new string('?', 5000));
        using var host = new HeadlessHost(new App(Files.FindAssets(), dataFolder: folder));
        ZimoweaveGame.Start(host.App);
        Preferences.Current.Set("new", 1);
        Preferences.Current.Commit();  // this works, because a new file is begun
        Assert.True(host.RunUntil(() => host.App.Root.Find<StorageErrorCard>() != null, 3));
    }

    [Fact]
    public void The_energy_timer_counts_down_to_the_next_point_and_disappears_when_full()
    {
        Now = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
        var wallet = Wallet;
        wallet.InitializeEnergy();
        var energy = App.Root.Add(new EnergyUiIndicator());
        // The missing point comes back after 120 seconds. With 25 of them gone, 95 are left, which
        // is 01:35.
        wallet.Decrease(Consumable.Energy, 1, "test", "map");
        Now = Now.AddSeconds(25);
        Host.Run(1.1f);
        Assert.Equal(["01:35", "99/100"], Texts());
        // Now 121 seconds have passed, so the point is back. The timer's label is hidden, and
        // Texts leaves it out.
        Now = Now.AddSeconds(96);
        Host.Run(1.1f);
        Assert.Equal(["100/100"], Texts());

        IEnumerable<string> Texts() => energy.All<Label>().Where(l => l.IsVisible).Select(l => l.Text);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Lives_energy_and_coins_are_side_by_side_above_the_lost_level_popup(bool hasCoinsWhilePlaying)
    {
        ConfigVariables.IsContextualBoosterOfferEnabled = hasCoinsWhilePlaying;
        Player.Levels.currentLevel = 59;
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        PopupManager.Instance.ShowPopupNow(PopupType.LevelFailedConfirm, new LevelFailedParam(null, null));
        Host.Run(2);
        var (lives, energy, coins) = (App.Root.Find<LivesUiIndicator>()!.Bounds,
            App.Root.Find<EnergyUiIndicator>()!.Bounds, App.Root.Find<CoinsUiIndicator>()!.Bounds);
        // The comparisons are strict: the counters may neither touch each other nor reach the
        // upper edge of the screen.
        Assert.True(lives.Top > 0 && energy.Top > 0 && coins.Top > 0);
        Assert.True(lives.Right < energy.Left && energy.Right < coins.Left, $"{lives} {energy} {coins}");
    }

    [Fact]
    public void An_unpaid_price_disappears_from_the_energy_counter_after_its_popup_closes()
    {
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseMapPopups();
        var energy = App.Root.Find<EnergyUiIndicator>()!;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        // This only shows a price of 10 and takes nothing from the wallet, which is why the
        // counter can return to 100 by itself.
        energy.Start(energy.ShowPayment(10));
        Host.Run(1);
        Assert.Equal("90/100", Shown());
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        Assert.Equal("90/100", Shown());  // the price may still be paid in the next popup
        Host.Run(1);
        Assert.Equal("100/100", Shown());

        // The slash tells the label with the amount from the one with the time.
        string Shown() => energy.All<Label>().First(label => label.Text.Contains('/')).Text;
    }

    [Fact]
    public void The_coin_counter_shows_a_payment_before_it_disappears_with_the_popup()
    {
        Wallet.Increase(Consumable.Coin, 1000, "test", "test");
        Game.StartLevel(59);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        PopupManager.Instance.ShowPopupNow(PopupType.TimeIsUp, new TimeIsUpParam(() => { }));
        Host.Run(2);
        Host.Tap(App.Root.Find<TimeIsUpPopup>()!.Find<BigButton>("continue")!);
        var counter = App.Root.Find<CoinsUiIndicator>()!;
        string seen = "";
        // Goes frame by frame and keeps the last text seen before the counter hides. Had it not
        // been shown at all, the text would stay empty and the test would fail.
        for (; counter.PopupInteraction.IsShown; Host.Step()) seen = counter.Find<Label>()!.Text;
        Assert.Equal((200, "200"), (Coins, seen));
    }

    [Theory]
    [InlineData(PopupType.NoEnergy, true, false)]
    [InlineData(PopupType.DailyPrize, true, true)]
    [InlineData(PopupType.ShowQuests, true, true)]
    [InlineData(PopupType.Shop, false, false)]
    public void The_plus_button_of_a_counter_works_over_every_popup_that_shows_it(PopupType above, bool coins,
        bool energy)
    {
        Player.SetLevelAndChapter(60, false);
        Player.DailyQuests.Init();
        Player.DailyQuests.ShowDailyQuestTutorial = false;
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseMapPopups();
        Wallet.Decrease(Consumable.Energy, 60, "test", "map");
        PopupManager.Instance.ShowPopupNow(above);
        Host.Run(8);  // until today's gift has flown to its counters
        Leads(App.Root.Find<CoinsUiIndicator>()!, coins, PopupType.Shop);
        Leads(App.Root.Find<EnergyUiIndicator>()!, energy, PopupType.NoEnergy);

        // Where no plus button is expected, it must be hidden or off the screen, and nothing is
        // tapped. Otherwise each tap has to open the target over the current popup, and closing
        // the target has to bring that popup back, or the second tap would start from the wrong
        // place.
        void Leads(Node counter, bool isExpected, PopupType to)
        {
            var plus = counter.Find<PlusButton>()!;
            Assert.Equal(isExpected, plus.IsVisible && App.Root.Bounds.Contains(plus.Bounds));
            if (!isExpected) return;
            foreach (var button in new[] { plus, counter })  // the number leads there, too
            {
                Host.Tap(button);
                Host.Run(2);
                Assert.Equal(to, PopupManager.Instance.GetCurrentPopupType());
                PopupManager.Instance.ClosePopupByType(to);
                Host.Run(2);
                Assert.Equal(above, PopupManager.Instance.GetCurrentPopupType());
            }
        }
    }

    /// <summary>
    /// The first number is the seconds left of 180 minutes. With 61 left the timer still shows
    /// minutes, with 60 it shows seconds, so the change comes at exactly one minute.
    /// </summary>
    [Theory, InlineData(119 * 60, "119M"), InlineData(61, "1M"), InlineData(60, "60S")]
    public void The_free_booster_timer_shows_minutes_and_in_the_last_minute_seconds(int left, string shown)
    {
        Now = new(2026, 5, 4, 12, 0, 0, DateTimeKind.Utc);
        var effect = new TimeLimitedBoosterEffect { count = 1, duration = 180 };
        Wallet.GiveBoosterEffect(new(BoosterEffectType.TimeLimitedBooster, Consumable.BoosterShovel, effect),
            "test", "", 0, "");
        Now = Now.AddSeconds(180 * 60 - left);
        var timer = App.Root.Add(new TimeLimitedBoosterTimer());
        Host.Step(2);
        Assert.Equal(shown, timer.Find<Label>()!.Text);
    }
}
