/// <summary>The place in a race is paid once, on whichever machine the player sees the end.</summary>
public sealed class PlacePaidOnceTests : MachinesTest
{
    /// <summary>
    /// The time of the last save on the server isn't the present time. The game must not conclude from it that this
    /// machine's clock is wrong.
    /// </summary>
    [Fact]
    public void A_rush_hour_that_was_won_pays_also_after_a_visit_on_another_machine()
    {
        var one = PlayEvents(new(2026, 4, 24, 12, 0, 0, DateTimeKind.Utc));     // a Friday
        var rush = EventsManager.RushHourController;
        rush.Check();
        Assert.True(rush.StartTournament());
        rush.PlayerData.Score = 999;
        rush.PlayerData.Save();
        (string id, int begin) = (Player.UniqueID!, Coins);
        all.Run(2);
        one.Close();
        all.Add(id).Start().Close();
        (all.Now, one.Lag) = (all.Now.AddMinutes(40), .1f);
        one.Open();
        EventsManager.RushHourController.Settle();  // unless its popup has already done that
        Assert.Equal(begin + 140, Coins);
    }

    /// <summary>The round ends in a window that was left open, and also before the player's eyes.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_rush_hour_that_was_left_open_pays_once(bool isSeenElsewhere)
    {
        var one = PlayEvents(new(2026, 4, 24, 12, 0, 0, DateTimeKind.Utc));
        Rush.Check();
        Assert.True(Rush.StartTournament());
        Rush.PlayerData.Score = 999;
        Rush.PlayerData.Save();
        all.Run(2);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        Rush.HasNeverSeenRushHour = false;
        PopupManager.Instance.ShowPopupNow(PopupType.RushHour);
        all.Run(3);
        one.Here.Host.App.SetFocus(false);
        int begin = Coins;
        other.Turn();
        foreach (var machine in new[] { one, other })
        {
            _ = machine.Here;
            Player.LastServerTimeUpdate = default;  // otherwise this machine's clock would seem to be wrong
        }
        all.Now = all.Now.AddMinutes(40);
        if (isSeenElsewhere)
        {
            Rush.Check();
            Assert.NotEmpty(Rush.Settle()!);
        }
        all.Run(3);
        _ = one.Here;
        Assert.Equal(begin, Coins);
        one.Host.App.SetFocus(true);
        all.Run(8);
        _ = one.Here;
        Assert.Equal(begin + 140, Coins);
    }

    private static RushHourController Rush => EventsManager.RushHourController;

    /// <summary>
    /// A laptop's network comes back while the end of the honey harvest is shown. That popup keeps the news waiting.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_place_is_paid_once_also_to_who_comes_back_before_the_news(bool isPaidElsewhere)
    {
        var one = PlayHarvest();
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Host.App.SetFocus(false);
        other.Turn();
        WebServiceController.Instance.Changed(Player.Stats);                    // so that there is news in any case
        all.Run(2);
        int begin = Coins;
        all.Now = all.Now.AddHours(24);
        if (isPaidElsewhere)
        {
            other.Turn();
            Harvest.Check();
            Harvest.Finish();
            all.Run(2);
        }
        _ = one.Here;
        bool isOnline = false;
        Device.Instance.IsOnline = () => isOnline;
        one.Host.App.SetFocus(true);
        all.Run(4);
        _ = one.Here;
        Harvest.Check();
        PopupManager.Instance.ShowPopupNow(PopupType.RadizIvadure);
        all.Run(2);
        isOnline = true;
        all.Run(5);
        one.Host.Tap(one.Here.Host.App.Root.Find<RadizIvadurePopup>()!.Find<Button>("way on")!);        // try again
        all.Run(12);
        _ = one.Here;
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.RadizIvadure));
        one.Turn();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        one.Rest();
        one.Turn();
        Assert.Equal((begin + 1350, true), (Coins, Harvest.PlayerData.ended));
    }

    /// <summary>Leaves the board of the harvest open, in a window without the focus, until its time is up.</summary>
    /// <returns>The coins that the player had.</returns>
    private int LeaveOpenUntilTheEnd(Machine one)
    {
        PopupManager.Instance.ShowPopupNow(PopupType.RadizIvadure);
        all.Run(5);
        one.Here.Host.App.SetFocus(false);
        int coins = Coins;
        all.Now = all.Now.AddHours(24);
        all.Run(15);
        return coins;
    }

    [Fact]
    public void A_board_that_was_left_open_pays_nobody_when_its_time_is_up()
    {
        var one = PlayHarvest();
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        int begin = LeaveOpenUntilTheEnd(one);
        _ = one.Here;
        Assert.Equal(begin, Coins);
        other.Turn();
        Harvest.Check();
        Harvest.Finish();
        all.Run(2);
        one.Here.Host.App.SetFocus(true);
        all.Run(8);
        one.Turn();
        Assert.Equal((begin + 1350, true), (Coins, Harvest.PlayerData.ended));
    }

    /// <summary>The server's answer about the board comes before the news.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void The_click_that_wakes_a_window_with_a_result_in_it_brings_the_prize(float lag)
    {
        var one = PlayHarvest();
        one.Turn();
        int begin = LeaveOpenUntilTheEnd(one);
        one.Lag = lag;
        one.Here.Host.App.SetFocus(true);
        one.Host.Tap(one.Host.App.Root.Find<RadizIvadurePopup>()!.Find<Button>("way on")!);
        all.Run(5);
        _ = one.Here;
        Assert.Equal((begin + 1350, true), (Coins, Harvest.PlayerData.ended));
    }

    /// <summary>Begins the honey harvest, in which the player has the first place.</summary>
    private Machine PlayHarvest()
    {
        var one = PlayEvents(new(2026, 5, 19, 19, 0, 0, DateTimeKind.Utc));
        Harvest.Check();
        Harvest.PlayerData.score = 5000;
        Harvest.PlayerData.Save();
        all.Run(1);
        return one;
    }

    private static RadizIvadureController Harvest => EventsManager.Get<RadizIvadureController>();

    [Fact]
    public void A_place_of_the_week_is_paid_once_too()
    {
        all.Now = new(2026, 5, 22, 19, 0, 0, DateTimeKind.Utc);
        var one = Play(level: 61, coins: 300);
        Weekly.Check();
        for (int i = 0; i < 90; i++)
            GameManager.OnBeforeEndGameCore.Raise(new LevelStats { passed = true, gridSize = 10 });
        all.Run(2);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn().Host.App.SetFocus(false);
        all.Now = all.Now.AddDays(4);
        other.Turn();
        Weekly.Finish();
        all.Run(2);
        _ = other.Here;
        int coins = Coins;
        _ = one.Here;
        bool isOnline = false;
        Device.Instance.IsOnline = () => isOnline;
        one.Host.App.SetFocus(true);
        all.Run(4);
        _ = one.Here;
        Weekly.Check();
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards);
        all.Run(2);
        isOnline = true;
        all.Run(5);
        one.Host.Tap(one.Here.Host.App.Root.Find<ShowLeaderboardsPopup>()!.Find<Button>("way on")!);    // try again
        all.Run(12);
        _ = one.Here;
        PopupManager.Instance.CloseAllPopups();
        one.Turn();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        one.Rest();
        one.Turn();
        Assert.Equal((coins, EventState.InProgress), (Coins, Weekly.State));
    }

    /// <summary>The old week is paid first, because points were won in it on the other machine.</summary>
    [Fact]
    public void A_new_week_that_was_begun_without_a_line_goes_on_when_the_last_one_is_paid()
    {
        all.Now = new(2026, 5, 22, 19, 0, 0, DateTimeKind.Utc);
        var one = Play(level: 61, coins: 300);
        var other = all.Add(Player.UniqueID!).Start();
        one.Turn();
        Device.Instance.IsOnline = () => false;
        other.Turn();
        int begin = Coins;
        Win(90);
        all.Run(2);
        other.Here.Host.App.SetFocus(false);
        all.Now = all.Now.AddDays(4);
        one.Turn();
        Win(20);
        int points = Player.WeeklyLeaderboard.GetPlayerScore;
        Device.Instance.IsOnline = () => true;
        one.Turn();
        Weekly.Finish();  // unless its popup has already done that
        all.Run(2);
        Assert.True(points > 0);
        foreach (var machine in new[] { one, other })
        {
            machine.Turn();
            Assert.Equal((points, begin + 520), (Player.WeeklyLeaderboard.GetPlayerScore, Coins));
            machine.Host.App.SetFocus(false);
        }

        static void Win(int levels)
        {
            for (int i = 0; i < levels; i++)
                GameManager.OnBeforeEndGameCore.Raise(new LevelStats { passed = true, gridSize = 10 });
        }
    }

    private static WeeklyLeaderboardController Weekly => EventsManager.Get<WeeklyLeaderboardController>();
}
