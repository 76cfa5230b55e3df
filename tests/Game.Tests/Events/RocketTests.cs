using Newtonsoft.Json.Linq;

/// <summary>
/// The rocket event: won levels lift the rocket from safe to safe, and a lost one takes it back to the last safe.
/// </summary>
public sealed class RocketTests : EventTest
{
    private static ZoruzaDoduEventController Rocket => Event<ZoruzaDoduEventController>();
    private static ZoruzaDoduPlayerData Data => Rocket.PlayerData;

    private JObject Flight(int version = 2, double hours = 90, int[]? steps = null, int safes = 3) =>
        Config(version, hours, new
        {
            rewardsMilestones = steps ?? [2, 5, 9], milestoneTiers = new[] { 0, 1 },
            milestoneRewards = Enumerable.Range(1, safes).Select(i => new[] { new { type = Coin, amount = i * 100 } }),
        });

    private void Begin(double hours = 90)
    {
        Announce(EventName.ZoruzaDodu, Flight(hours: hours));
        Data.justActivated = false;
    }

    [Fact]
    public void Safes_pay_at_once_and_a_lost_level_leads_back_to_the_last()
    {
        List<BaseAnalitycsEvent> heard = [];
        Game.Listen(AnalyticsController.Instance.OnSendEvent, (sent, _) => heard.Add(sent));
        Begin();
        Win();
        Lose();
        Assert.Equal((0, 0), (Data.Progress, Coins));
        Win(4);
        Assert.Equal((4, 2, 100, true), (Data.Progress, Data.LastMilestoneStep, Coins, Rocket.HasNews));
        Lose(mode: GameMode.Timed);
        Win(mode: GameMode.NonStopZimo);
        Assert.Equal(4, Data.Progress);
        Lose();
        // the popup has yet to show the fall from 4 to 2
        Assert.Equal((2, 4, true), (Data.Progress, Data.ShownProgress, Data.PendingFailReveal));
        Win(7);
        Rocket.Check();
        Assert.Equal((600, 3, EventState.Ending), (Coins, Data.ClaimedMilestones, Rocket.State));
        Lose();
        Assert.Equal(9, Data.Progress);
        var reasons = heard.OfType<CurrencyChangeEvent>()
            .Select(sent => (string)sent.Parameters.First(one => one.Name == "reason").Value!);
        Assert.Equal(["bronze_0", "silver_1", "bronze_2"], reasons.Select(r => r["get_reward_rocket_rise_".Length..]));
        Assert.Equal(5, heard.OfType<RocketAttemptEvent>().Count());        // two falls and three safes
        Rocket.EndEvent();
        Rocket.Check();
        Assert.Equal((600, false, EventState.Unavailable), (Coins, Rocket.isEventActive, Rocket.State));
    }

    /// <summary>As long as another device may have opened the safe, its payment waits.</summary>
    [Fact]
    public void A_safe_that_was_reached_is_not_lost_with_the_next_level()
    {
        Begin();
        WebServiceController.Instance.ForgetAccount();
        Win(2);
        Assert.Equal(0, Coins);
        Lose();
        Assert.Equal((2, 100), (Data.Progress, Coins));
    }

    /// <summary>
    /// The safe was paid with the level, but the map's counter shows the coins only when the safe has opened.
    /// </summary>
    [Fact]
    public void The_coins_of_a_safe_are_counted_once_when_they_fly()
    {
        Begin();
        Win(2);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        var counter = App.Root.Find<CoinsUiIndicator>()!.Find<Label>()!;
        List<int> seen = [];
        Assert.Equal((100, "0"), (Coins, counter.Text));
        Rocket.Open();
        Assert.True(Host.RunUntil(() =>
        {
            seen.Add(int.Parse(counter.Text));
            if (App.Root.Find<RewardPopup>()?.Find<BigButton>("continue") is { Shown: true } next) Host.Tap(next);
            return counter.Text == "100";
        }));
        Assert.Equal(seen.Order(), seen);
    }

    [Fact]
    public void In_a_level_a_tap_on_it_leads_to_the_map_and_says_what_that_costs()
    {
        Begin();
        Win(3);
        Player.SetLevelAndChapter(TenByTen, false);
        Game.StartLevel(TenByTen);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Host.Tap(App.Root.Find<EventCounter>()!);
        Host.Run(1);
        var pause = App.Root.Find<GamePausePopup>()!;
        Assert.Contains("3 → 2", pause.All<Label>().Select(label => label.Text));
        Host.Tap(pause.Find<QuietButton>("quit")!);
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)));
    }

    [Fact]
    public void Killed_around_a_safe_the_player_has_both_the_win_and_its_prize_or_neither()
    {
        Begin();
        Win();
        SaveSystem.ForceFlaggedSaves();
        Win();
        KillAndStart();
        Rocket.Check();
        Assert.Equal(Data.ClaimedMilestones * 100, Coins);
        Assert.Equal(Data.ClaimedMilestones == 1 ? 2 : 1, Data.Progress);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(3, true)]
    public void When_its_time_ended_in_the_players_absence_one_screen_tells_it(int wins, bool hasNews)
    {
        Begin(hours: 5);
        Data.justActivated = wins == 0;
        Win(wins);
        StartAgain();
        Now = Now.AddHours(6);
        Rocket.Check();
        Assert.Equal((hasNews, hasNews), (Rocket.HasNews, Rocket.isEventActive));
        Rocket.EndEvent();
        Assert.True(Data.ended);
    }

    [Theory]
    [InlineData(new[] { 3, 2 }, 2)]
    [InlineData(new int[0], 2)]
    [InlineData(new[] { 2, 5 }, 0)]
    public void What_can_not_be_flown_is_not_announced(int[] steps, int safes)
    {
        Announce(EventName.ZoruzaDodu, Flight(steps: steps, safes: safes));
        Assert.Null(Rocket.EventData);
    }

    [Fact]
    public void Who_closed_the_game_before_a_flight_was_announced_has_it_explained_all_the_same()
    {
        Announce(EventName.ZoruzaDodu, Flight());
        StartAgain();
        Rocket.Check();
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
        Rocket.ShowInfoPopupOnFirstOpen = false;
        Data.HasSeenGrandRewardPreview = true;
        Win(9);
        Rocket.Open();
        Assert.True(Host.RunUntil(() => PopupManager.Instance.GetCurrentPopupType() == PopupType.Reward, 20));
        Host.Run(4);
        // the coins of all three safes
        Assert.Equal(600, App.Root.Find<RewardPopup>()!.All<RewardIcon>().Sum(icon => icon.ammount));
        Host.Tap(App.Root.Find<Button>("continue")!);
        Assert.True(Host.RunUntil(() => App.Root.Find<Button>("play") is { Shown: true }, 10));
        Assert.True(App.Root.Find<Button>("close")!.Shown);  // both buttons come at the same moment, after the show
        Host.Run(1);
        Host.Tap(App.Root.Find<Button>("play")!);
        Assert.True(Host.RunUntil(() => Data.ended, 5));
        Assert.Empty(App.Input.Blocks);
    }

    [Fact]
    public void Who_has_no_safe_to_open_may_play_on_while_the_rocket_climbs()
    {
        StartOnMap(60);
        PopupManager.Instance.CloseAllPopups();
        Begin();
        (Rocket.ShowInfoPopupOnFirstOpen, Data.HasSeenGrandRewardPreview) = (false, true);
        Win();
        Rocket.Open();
        Host.Run(1);
        var scene = App.Root.Find<RocketScene>()!;
        Assert.InRange(scene.Altitude, ClimbColumn.Floor, scene.Column.HeightOf(1) - 1);
        Host.Tap(App.Root.Find<ZoruzaDoduProgressPopup>()!.Find<Button>("play")!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsPopupOpened(PopupType.ZoruzaDoduProgress), 1));
    }

    [Fact]
    public void What_its_title_would_cut_is_not_seen_to_fade_while_the_climb_comes_in()
    {
        StartOnFreeMap(60);
        Begin();
        (Rocket.ShowInfoPopupOnFirstOpen, Data.HasSeenGrandRewardPreview) = (false, true);
        Win(5);
        Data.PendingMilestoneReveal = false;
        Rocket.Open();
        Host.Step(3);
        var parts = App.Root.Find<RocketScene>()!.Poles.SelectMany(pole => pole.Children);
        Assert.All(parts, part => Assert.True(part.Opacity is 0 or 1));
        Assert.Contains(parts, part => part.Opacity == 0);
    }

    [Fact]
    public void Who_looks_up_finds_the_last_safe_and_sees_what_it_holds_as_long_as_they_press_it()
    {
        StartOnMap(60);
        PopupManager.Instance.CloseAllPopups();
        Begin();
        (Rocket.ShowInfoPopupOnFirstOpen, Data.HasSeenGrandRewardPreview) = (false, true);
        Rocket.Open();
        Host.Run(3);
        var safe = App.Root.Find<RocketScene>()!.Poles[^1].safeBoxButton;
        Assert.True(safe.Center.Y < 0);
        App.Input.Wheel(App.Extent / 2, 30);
        Host.Run(1);
        App.Input.Send(Phase.Press, safe.Center);
        Host.Run(6);
        Assert.Single(App.Root.All<ToolTipBubble>());
        App.Input.Send(Phase.Release, safe.Center);
        Host.Run(1);
        Assert.Empty(App.Root.All<ToolTipBubble>());
    }

    [Fact]
    public void A_newcomer_is_told_all_before_the_first_safe_opens_and_sees_the_best_one_once()
    {
        StartOnMap(60);
        var popups = PopupManager.Instance;
        popups.CloseAllPopups();
        Begin();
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
        Assert.Equal(Rocket.EventData!.Column.MilestoneOf(1), scene.Goal, .1f);
        Host.Tap(App.Root.Find<ZoruzaDoduProgressPopup>()!);
        Host.Run(.5f);
        Assert.Equal((0, true), (scene.Preview, App.Root.Find<Button>("play")!.Shown));
        Host.Tap(App.Root.Find<ZoruzaDoduProgressPopup>()!.Find<Button>("close")!);
        Host.Run(1);
        Rocket.Open();
        Host.Run(2);
        Assert.Equal(PopupType.ZoruzaDoduProgress, popups.GetCurrentPopupType());
        Assert.True(App.Root.Find<ZoruzaDoduProgressPopup>()!.Find<Button>("play")!.Shown);
    }
}
