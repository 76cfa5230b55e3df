/*
 * Tests how won and lost levels move the rocket, when the safes pay and what the popups show of
 * it. A test announces a configuration through FlightConfig or Begin, plays levels with Win and
 * Lose, and reads the outcome from Data, Coins or the scene. With the default steps the safes
 * stand at 2, 5 and 9 wins and hold 100, 200 and 300 coins, 600 together. Tests that open popups
 * also run the host, since taps and animations take effect as its time passes.
 */
using Newtonsoft.Json.Linq;

/// <summary>
/// The rocket event: won levels lift the rocket from safe to safe, and a lost one takes it back to the last safe.
/// </summary>
public sealed class RocketTests : EventTestBase
{
    private static ZoruzaDoduEventController Rocket => Event<ZoruzaDoduEventController>();
    /// <summary>
    /// Evaluated anew at each access, so a test that restarts the game does not hold on to player
    /// data from before.
    /// </summary>
    private static ZoruzaDoduPlayerData Data => Rocket.PlayerData;

    /// <summary>
    /// The default steps replace null but not an empty array, which the test of invalid
    /// configurations relies on. There are two tiers however many safes are asked for, so the third
    /// safe has none of its own.
    /// </summary>
    private JObject FlightConfig(int version = 2, double hours = 90, int[]? steps = null, int safes = 3) =>
        Config(version, hours, new
        {
            rewardsMilestones = steps ?? [2, 5, 9], milestoneTiers = new[] { 0, 1 },
            milestoneRewards = Enumerable.Range(1, safes).Select(i => new[] { new { type = Coin, amount = i * 100 } }),
        });

    /// <summary>
    /// Clears justActivated after the announcement, so the event counts as one that the player
    /// already knows. The test of the returning player sets the flag again.
    /// </summary>
    private void Begin(double hours = 90)
    {
        Announce(EventName.ZoruzaDodu, FlightConfig(hours: hours));
        Data.justActivated = false;
    }

    [Fact]
    public void Safes_pay_at_once_and_a_lost_level_drops_the_rocket_to_the_last_safe()
    {
        List<BaseAnalitycsEvent> sentEvents = [];
        // Listening starts before the event does, so the counts at the end cover the whole flight.
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (analyticsEvent, _) => sentEvents.Add(analyticsEvent));
        Begin();
        Win();
        Lose();
        Assert.Equal((0, 0), (Data.Progress, Coins));
        // Four wins from 0 pass the safe at 2 but not the one at 5: 100 coins are paid, and 2
        // becomes the step to fall back to.
        Win(4);
        Assert.Equal((4, 2, 100, true), (Data.Progress, Data.LastMilestoneStep, Coins, Rocket.HasUpdate));
        // Levels of these two modes leave the flight alone, so it stays at 4.
        Lose(mode: GameMode.Timed);
        Win(mode: GameMode.NonStopZimo);
        Assert.Equal(4, Data.Progress);
        Lose();
        // the popup has yet to show the fall from 4 to 2
        Assert.Equal((2, 4, true), (Data.Progress, Data.ShownProgress, Data.PendingFailReveal));
        // 2 + 7 = 9 passes the safe at 5 and reaches the last one, which adds 200 and 300 coins.
        // The flight is then complete, and the next loss cannot lower it.
        Win(7);
        Rocket.UpdateRun();
        Assert.Equal((600, 3, EventState.Ending), (Coins, Data.ClaimedMilestones, Rocket.State));
        Lose();
        Assert.Equal(9, Data.Progress);
        var reasons = sentEvents.OfType<CurrencyChangeEvent>()
            .Select(sent => (string)sent.Parameters.First(one => one.Name == "reason").Value!);
        // The range cuts off the common prefix and leaves the tier and the safe's index. Safe 2
        // has no entry in the tiers and is reported as bronze.
        Assert.Equal(["bronze_0", "silver_1", "bronze_2"], reasons.Select(r => r["get_reward_rocket_rise_".Length..]));
        Assert.Equal(5, sentEvents.OfType<RocketAttemptEvent>().Count());  // two falls and three safes
        Rocket.EndEvent();
        Rocket.UpdateRun();
        Assert.Equal((600, false, EventState.Unavailable), (Coins, Rocket.isEventActive, Rocket.State));
    }

    /// <summary>As long as another device may have opened the safe, its payment waits.</summary>
    [Fact]
    public void A_delayed_safe_payment_survives_a_lost_level()
    {
        Begin();
        // Without the account the second win still reaches the safe, but its 100 coins are held
        // back.
        WebServiceController.Instance.ForgetAccount();
        Win(2);
        Assert.Equal(0, Coins);
        // The rocket already stands at the safe, so it stays at 2, and the held payment arrives
        // with this loss instead of being dropped.
        Lose();
        Assert.Equal((2, 100), (Data.Progress, Coins));
    }

    /// <summary>
    /// The safe was paid with the level, but the map's counter shows the coins only when the safe has opened.
    /// </summary>
    [Fact]
    public void The_coin_counter_adds_a_safes_coins_once_when_the_safe_opens()
    {
        Begin();
        Win(2);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        var counter = App.Root.Find<CoinsUiIndicator>()!.Find<Label>()!;
        List<int> shownCoins = [];
        Assert.Equal((100, "0"), (Coins, counter.Text));
        Rocket.Open();
        Assert.True(Host.RunUntil(() =>
        {
            // Each check records the counter and taps the reward popup's button once it is
            // visible, so that the show can go on.
            shownCoins.Add(int.Parse(counter.Text));
            if (App.Root.Find<RewardPopup>()?.Find<BigButton>("continue") is { IsVisible: true } next) Host.Tap(next);
            return counter.Text == "100";
        }));
        // The list ends at 100, so ascending order also means that no value went above 100 or
        // jumped back.
        Assert.Equal(shownCoins.Order(), shownCoins);
    }

    /// <summary>
    /// Three wins put the rocket one step above the safe at 2, hence the label "3 → 2" in the pause
    /// popup.
    /// </summary>
    [Fact]
    public void Tapping_the_rocket_in_a_level_warns_of_the_fall_before_leaving_to_the_map()
    {
        Begin();
        Win(3);
        Player.SetLevelAndChapter(TenByTenLevel, false);
        Game.StartLevel(TenByTenLevel);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Host.Tap(App.Root.Find<EventCounter>()!);
        Host.Run(1);
        var pause = App.Root.Find<GamePausePopup>()!;
        Assert.Contains("3 → 2", pause.All<Label>().Select(label => label.Text));
        Host.Tap(pause.Find<QuietButton>("quit")!);
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)));
    }

    /// <summary>
    /// The first win is saved by force, the second may be lost in the kill. Two outcomes are
    /// allowed: progress 2 with one claimed safe and 100 coins, or progress 1 with neither. With
    /// 100 coins at progress 1, the next win could pay the same safe again.
    /// </summary>
    [Fact]
    public void A_kill_at_a_safe_saves_both_the_win_and_its_prize_or_neither()
    {
        Begin();
        Win();
        SaveSystem.ForceFlaggedSaves();
        Win();
        KillAndRestart();
        Rocket.UpdateRun();
        Assert.Equal(Data.ClaimedMilestones * 100, Coins);
        Assert.Equal(Data.ClaimedMilestones == 1 ? 2 : 1, Data.Progress);
    }

    /// <summary>
    /// The event lasts 5 hours and the clock moves on by 6, so it is over when the player returns.
    /// Without a win it disappears quietly; after three wins it stays active until EndEvent. Either
    /// way the data must end up marked as ended.
    /// </summary>
    [Theory]
    [InlineData(0, false)]
    [InlineData(3, true)]
    public void A_returning_player_sees_the_events_end_only_if_they_had_played_it(int wins, bool hasUpdate)
    {
        Begin(hours: 5);
        Data.justActivated = wins == 0;
        Win(wins);
        QuitAndRestart();
        Now = Now.AddHours(6);
        Rocket.UpdateRun();
        Assert.Equal((hasUpdate, hasUpdate), (Rocket.HasUpdate, Rocket.isEventActive));
        Rocket.EndEvent();
        Assert.True(Data.ended);
    }

    /// <summary>
    /// Each case breaks one rule: steps must ascend, there must be at least one step, and there
    /// must be a safe.
    /// </summary>
    [Theory]
    [InlineData(new[] { 3, 2 }, 2)]
    [InlineData(new int[0], 2)]
    [InlineData(new[] { 2, 5 }, 0)]
    public void A_configuration_with_invalid_steps_or_without_safes_is_ignored(int[] steps, int safes)
    {
        Announce(EventName.ZoruzaDodu, FlightConfig(steps: steps, safes: safes));
        Assert.Null(Rocket.EventData);
    }

    [Fact]
    public void The_explanation_is_still_due_after_a_restart()
    {
        // Begin would clear justActivated, so the event is announced directly and stays as a new
        // player finds it.
        Announce(EventName.ZoruzaDodu, FlightConfig());
        QuitAndRestart();
        Rocket.UpdateRun();
        Assert.True(Rocket.ShowInfoPopupOnFirstOpen);
    }

    /// <summary>
    /// Goes from the map through a whole flight: the safes open, their contents are shown, and the last screen ends the
    /// event.
    /// </summary>
    [Fact]
    public void A_player_taps_through_a_flight()
    {
        StartOnMap(60);
        PopupManager.Instance.CloseAllPopups();
        Begin();
        // These two flags keep the rules and the preview of the best safe away, which would
        // otherwise get between the taps below.
        Rocket.ShowInfoPopupOnFirstOpen = false;
        Data.HasSeenGrandRewardPreview = true;
        Win(9);
        Rocket.Open();
        Assert.True(Host.RunUntil(() => PopupManager.Instance.GetCurrentPopupType() == PopupType.Reward, 20));
        Host.Run(4);
        // the coins of all three safes
        Assert.Equal(600, App.Root.Find<RewardPopup>()!.All<RewardIcon>().Sum(icon => icon.ammount));
        Host.Tap(App.Root.Find<Button>("continue")!);
        Assert.True(Host.RunUntil(() => App.Root.Find<Button>("play") is { IsVisible: true }, 10));
        Assert.True(App.Root.Find<Button>("close")!.IsVisible);  // both buttons come at the same moment, after the show
        Host.Run(1);
        Host.Tap(App.Root.Find<Button>("play")!);
        Assert.True(Host.RunUntil(() => Data.ended, 5));
        Assert.Empty(App.Input.BlockReasons);
    }

    /// <summary>
    /// One win is short of the first safe at 2, so no safe opens. The altitude check proves that
    /// the rocket is still climbing when the button is tapped.
    /// </summary>
    [Fact]
    public void The_play_button_works_during_the_climb_if_no_safe_opens()
    {
        StartOnMap(60);
        PopupManager.Instance.CloseAllPopups();
        Begin();
        Rocket.ShowInfoPopupOnFirstOpen = false;
        Data.HasSeenGrandRewardPreview = true;
        Win();
        Rocket.Open();
        Host.Run(1);
        var scene = App.Root.Find<RocketScene>()!;
        Assert.InRange(scene.Altitude, ClimbColumn.StartHeight, scene.Column.HeightOf(1) - 1);
        Host.Tap(App.Root.Find<ZoruzaDoduProgressPopup>()!.Find<Button>("play")!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsPopupOpened(PopupType.ZoruzaDoduProgress), 1));
    }

    [Fact]
    public void Parts_behind_the_title_are_hidden_at_once_when_the_popup_opens()
    {
        StartOnFreeMap(60);
        Begin();
        Rocket.ShowInfoPopupOnFirstOpen = false;
        Data.HasSeenGrandRewardPreview = true;
        Win(5);
        Data.PendingMilestoneReveal = false;
        Rocket.Open();
        Host.Step(3);
        var parts = App.Root.Find<RocketScene>()!.Poles.SelectMany(pole => pole.Children);
        // A value between 0 and 1 would be a fade still under way. This check alone would also
        // pass with no parts or with all of them visible, so the next one demands a hidden part.
        Assert.All(parts, part => Assert.True(part.Opacity is 0 or 1));
        Assert.Contains(parts, part => part.Opacity == 0);
    }

    [Fact]
    public void Scrolling_up_reaches_the_last_safe_and_pressing_it_shows_its_contents()
    {
        StartOnMap(60);
        PopupManager.Instance.CloseAllPopups();
        Begin();
        Rocket.ShowInfoPopupOnFirstOpen = false;
        Data.HasSeenGrandRewardPreview = true;
        Rocket.Open();
        Host.Run(3);
        var safe = App.Root.Find<RocketScene>()!.Poles[^1].safeBoxButton;
        // The last safe starts above the top edge of the screen, out of reach until the wheel has
        // scrolled the scene.
        Assert.True(safe.Center.Y < 0);
        App.Input.Wheel(App.ScreenSize / 2, 30);
        Host.Run(1);
        // The press is held while the host runs; the bubble must last as long and go with the
        // release.
        App.Input.Send(TouchPhase.Press, safe.Center);
        Host.Run(6);
        Assert.Single(App.Root.All<ToolTipBubble>());
        App.Input.Send(TouchPhase.Release, safe.Center);
        Host.Run(1);
        Assert.Empty(App.Root.All<ToolTipBubble>());
    }

    [Fact]
    public void A_new_player_sees_the_rules_first_and_the_preview_of_the_best_safe_once()
    {
        StartOnMap(60);
        var popups = PopupManager.Instance;
        popups.CloseAllPopups();
        Begin();
        // Reaching the first safe adds a reward popup between the rules and the preview, so the
        // loop expects two popups in this order.
        Win(2);
        Rocket.Open();
        foreach (var (popup, button) in new[] { (PopupType.ZoruzaDoduInfo, "ok"), (PopupType.Reward, "continue") })
        {
            Assert.True(Host.RunUntil(() => popups.GetCurrentPopupType() == popup, 10));
            Host.Run(4);
            Host.Tap(popups.RetrievePopupBaseByType(popup)!.Find<Button>(button)!);
        }
        var scene = App.Root.Find<RocketScene>()!;
        Assert.True(Host.RunUntil(() => scene.Preview > .5f, 5));
        // The preview aims at milestone 1, the silver one, although the last safe holds more
        // coins.
        Assert.Equal(Rocket.EventData!.Column.MilestoneHeightOf(1), scene.GoalHeight, .1f);
        Host.Tap(App.Root.Find<ZoruzaDoduProgressPopup>()!);
        Host.Run(.5f);
        Assert.Equal((0, true), (scene.Preview, App.Root.Find<Button>("play")!.IsVisible));
        Host.Tap(App.Root.Find<ZoruzaDoduProgressPopup>()!.Find<Button>("close")!);
        Host.Run(1);
        // Neither the rules nor the preview may return at the second opening, so the play button
        // must show without a tap.
        Rocket.Open();
        Host.Run(2);
        Assert.Equal(PopupType.ZoruzaDoduProgress, popups.GetCurrentPopupType());
        Assert.True(App.Root.Find<ZoruzaDoduProgressPopup>()!.Find<Button>("play")!.IsVisible);
    }
}
