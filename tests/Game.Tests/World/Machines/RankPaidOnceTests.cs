/// <summary>The place in a race is paid once, on whichever machine the player sees the end.</summary>
public sealed class RankPaidOnceTests : MachinesTestBase
{
    /// <summary>
    /// The time of the last save on the server isn't the present time. The game must not conclude from it that this
    /// machine's clock is wrong.
    /// </summary>
    [Fact]
    public void A_won_rush_hour_pays_even_after_a_visit_on_another_device()
    {
        var first = StartWithEvents(new(2026, 4, 24, 12, 0, 0, DateTimeKind.Utc));  // a Friday
        var rush = EventsManager.RushHourController;
        rush.UpdateRun();
        Assert.True(rush.StartTournament());
        rush.PlayerData.Score = 999;
        rush.PlayerData.Save();
        (string id, int startCoins) = (Player.UniqueID!, Coins);
        machines.Run(2);
        first.Close();
        machines.Add(id).Start().Close();
        machines.Now = machines.Now.AddMinutes(40);
        first.ReplyDelay = .1f;
        first.Open();
        EventsManager.RushHourController.PayFinishedRound();  // unless its popup has already done that
        Assert.Equal(startCoins + 140, Coins);
    }

    /// <summary>The round ends in a window that was left open, and also before the player's eyes.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_rush_hour_left_open_in_a_window_pays_once(bool isSeenElsewhere)
    {
        var first = StartWithEvents(new(2026, 4, 24, 12, 0, 0, DateTimeKind.Utc));
        Rush.UpdateRun();
        Assert.True(Rush.StartTournament());
        Rush.PlayerData.Score = 999;
        Rush.PlayerData.Save();
        machines.Run(2);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        Rush.HasNeverSeenRushHour = false;
        PopupManager.Instance.ShowPopupNow(PopupType.RushHour);
        machines.Run(3);
        first.MakeCurrent().App.SetFocus(false);
        int startCoins = Coins;
        second.SwitchTo();
        foreach (var machine in new[] { first, second })
        {
            machine.MakeCurrent();
            Player.LastServerTimeUpdate = default;  // otherwise this machine's clock would seem to be wrong
        }
        machines.Now = machines.Now.AddMinutes(40);
        if (isSeenElsewhere)
        {
            Rush.UpdateRun();
            Assert.NotEmpty(Rush.PayFinishedRound()!);
        }
        machines.Run(3);
        first.MakeCurrent();
        Assert.Equal(startCoins, Coins);
        first.App.SetFocus(true);
        machines.Run(8);
        first.MakeCurrent();
        Assert.Equal(startCoins + 140, Coins);
    }

    private static RushHourController Rush => EventsManager.RushHourController;

    /// <summary>
    /// A laptop's network comes back while the end of the honey harvest is shown. Newer data can't be loaded before
    /// that popup is closed.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_harvest_rank_is_paid_once_even_if_its_end_is_seen_before_the_sync(bool isPaidElsewhere)
    {
        var first = StartHarvest();
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo().App.SetFocus(false);
        second.SwitchTo();
        // so that there is newer data in any case
        WebServiceController.Instance.Upload(Player.Stats);
        machines.Run(2);
        int startCoins = Coins;
        machines.Now = machines.Now.AddHours(24);
        if (isPaidElsewhere)
        {
            second.SwitchTo();
            Harvest.UpdateRun();
            Harvest.Finish();
            machines.Run(2);
        }
        OpenOfflineAndRetry(first, PopupType.RadizIvadure, () => Harvest.UpdateRun());
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.RadizIvadure));
        first.SwitchTo();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        first.ClearMap();
        first.SwitchTo();
        Assert.Equal((startCoins + 1350, true), (Coins, Harvest.PlayerData.ended));
    }

    /// <summary>
    /// Lets the player come back to a machine before its network does, and open a leaderboard whose time is up. Then the
    /// network comes back.
    /// </summary>
    private void OpenOfflineAndRetry(Machine machine, PopupType leaderboard, Action updateRun)
    {
        machine.MakeCurrent();
        bool isOnline = false;
        Device.Instance.IsOnline = () => isOnline;
        machine.App.SetFocus(true);
        machines.Run(4);
        machine.MakeCurrent();
        updateRun();
        PopupManager.Instance.ShowPopupNow(leaderboard);
        machines.Run(2);
        isOnline = true;
        machines.Run(5);
        machine.MakeCurrent();
        // The result is shown by itself now. Some events wait for a tap before they pay.
        var button = PopupManager.Instance.RetrievePopupBaseByType(leaderboard)?.Find<Button>("way on");
        if (button != null) machine.Host.Tap(button);
        machines.Run(12);
        machine.MakeCurrent();
    }

    /// <summary>Leaves the board of the harvest open, in a window without the focus, until its time is up.</summary>
    /// <returns>The coins that the player had.</returns>
    private int LeaveOpenUntilTheEnd(Machine machine)
    {
        PopupManager.Instance.ShowPopupNow(PopupType.RadizIvadure);
        machines.Run(5);
        machine.MakeCurrent().App.SetFocus(false);
        int coins = Coins;
        machines.Now = machines.Now.AddHours(24);
        machines.Run(15);
        return coins;
    }

    /// <summary>Nobody is there who could see the prize.</summary>
    /// <param name="isOffline">True if the network comes back only after the end. The popup then tries again by
    /// itself.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void An_unattended_leaderboard_does_not_pay_when_its_time_is_up(bool isOffline)
    {
        var first = StartHarvest();
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        if (isOffline) Device.Instance.IsOnline = () => !isOffline;
        int begin = LeaveOpenUntilTheEnd(first);
        isOffline = false;
        machines.Run(15);
        first.MakeCurrent();
        Assert.Equal(begin, Coins);
        second.SwitchTo();
        Harvest.UpdateRun();
        Harvest.Finish();
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(true);
        machines.Run(8);
        first.SwitchTo();
        Assert.Equal((begin + 1350, true), (Coins, Harvest.PlayerData.ended));
    }

    /// <summary>The server answers the request for the leaderboard before the one for newer data.</summary>
    [Theory, InlineData(0), InlineData(1)]
    public void The_click_that_brings_a_finished_leaderboard_to_the_front_pays_the_prize(float replyDelay)
    {
        var first = StartHarvest();
        first.SwitchTo();
        int begin = LeaveOpenUntilTheEnd(first);
        first.ReplyDelay = replyDelay;
        first.MakeCurrent().App.SetFocus(true);
        first.Host.Tap(first.App.Root.Find<RadizIvadurePopup>()!.Find<Button>("way on")!);
        machines.Run(5);
        first.MakeCurrent();
        Assert.Equal((begin + 1350, true), (Coins, Harvest.PlayerData.ended));
    }

    /// <summary>Begins the honey harvest, in which the player has the first place.</summary>
    private Machine StartHarvest()
    {
        var first = StartWithEvents(new(2026, 5, 19, 19, 0, 0, DateTimeKind.Utc));
        Harvest.UpdateRun();
        Harvest.PlayerData.score = 5000;
        Harvest.PlayerData.Save();
        machines.Run(1);
        return first;
    }

    private static RadizIvadureController Harvest => EventsManager.Get<RadizIvadureController>();

    [Fact]
    public void The_weekly_leaderboard_prize_is_paid_once_on_two_devices()
    {
        machines.Now = new(2026, 5, 22, 19, 0, 0, DateTimeKind.Utc);
        var first = StartAccount(level: 61, coins: 300);
        Weekly.UpdateRun();
        Win(90);
        machines.Run(2);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo().App.SetFocus(false);
        machines.Now = machines.Now.AddDays(4);
        second.SwitchTo();
        Weekly.Finish();
        machines.Run(2);
        second.MakeCurrent();
        int coins = Coins;
        OpenOfflineAndRetry(first, PopupType.ShowLeaderboards, () => Weekly.UpdateRun());
        PopupManager.Instance.CloseAllPopups();
        first.SwitchTo();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        first.ClearMap();
        first.SwitchTo();
        Assert.Equal((coins, EventState.InProgress), (Coins, Weekly.State));
    }

    /// <summary>The old week is paid first, because points were won in it on the other machine.</summary>
    [Fact]
    public void Points_won_offline_in_the_new_week_stay_when_the_last_week_is_paid()
    {
        machines.Now = new(2026, 5, 22, 19, 0, 0, DateTimeKind.Utc);
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo();
        Device.Instance.IsOnline = () => false;
        second.SwitchTo();
        int startCoins = Coins;
        Win(90);
        machines.Run(2);
        second.MakeCurrent().App.SetFocus(false);
        machines.Now = machines.Now.AddDays(4);
        first.SwitchTo();
        Win(20);
        int points = Player.WeeklyLeaderboard.GetPlayerScore;
        Device.Instance.IsOnline = () => true;
        first.SwitchTo();
        Weekly.Finish();  // unless its popup has already done that
        machines.Run(2);
        Assert.True(points > 0);
        foreach (var machine in new[] { first, second })
        {
            machine.SwitchTo();
            Assert.Equal((points, startCoins + 520), (Player.WeeklyLeaderboard.GetPlayerScore, Coins));
            machine.App.SetFocus(false);
        }
    }

    /// <summary>
    /// The player has been paid on the other machine, and goes on there. The first one was asking for the final order
    /// of the last week when it loaded the new one.
    /// </summary>
    [Fact]
    public void A_late_answer_about_the_last_week_does_not_bring_it_back()
    {
        machines.Now = new(2026, 5, 24, 19, 0, 0, DateTimeKind.Utc);
        var first = StartAccount(level: 61, coins: 300);
        Win(90);
        machines.Run(2);
        var second = machines.Add(Player.UniqueID!).Start();
        first.SwitchTo().App.SetFocus(false);
        machines.Now = machines.Now.AddHours(6);  // the new week has the same version
        second.SwitchTo();
        Weekly.Finish();
        machines.Run(2);
        second.MakeCurrent();
        Win(20);
        machines.Run(2);
        second.MakeCurrent().App.SetFocus(false);
        var (coins, points) = (Coins, Player.WeeklyLeaderboard.GetPlayerScore);
        first.MakeCurrent();
        first.OnRequest = path => first.ReplyDelay = path == "core/updateLeaderboards" ? 4 : 0;
        Weekly.Finish();
        first.App.SetFocus(true);
        machines.Run(8);
        first.MakeCurrent();
        Assert.Equal((coins, points), (Coins, Player.WeeklyLeaderboard.GetPlayerScore));
    }

    /// <summary>
    /// The version of a week depends on the day on which a machine has begun it. Here it changes with the points of the
    /// other machine, while the final order is on its way.
    /// </summary>
    [Fact]
    public void A_week_that_was_begun_in_two_months_pays_its_prize()
    {
        machines.Now = new(2026, 6, 27, 12, 0, 0, DateTimeKind.Utc);
        var first = StartAccount(level: 61, coins: 300);
        var second = machines.Add(Player.UniqueID!).Start();
        Device.Instance.IsOnline = () => false;
        machines.Now = new(2026, 6, 29, 12, 0, 0, DateTimeKind.Utc);
        first.SwitchTo();
        Win(10);
        machines.Run(2);
        first.MakeCurrent().App.SetFocus(false);
        machines.Now = new(2026, 7, 1, 12, 0, 0, DateTimeKind.Utc);
        second.SwitchTo();
        Win(90);
        Device.Instance.IsOnline = () => true;
        second.SwitchTo().App.SetFocus(false);
        int coins = Coins;
        machines.Now = new(2026, 7, 6, 12, 0, 0, DateTimeKind.Utc);
        first.MakeCurrent();
        first.OnRequest = path => first.ReplyDelay = path == "core/updateLeaderboards" ? 4 : 0;
        Weekly.Finish();
        first.App.SetFocus(true);
        machines.Run(12);
        first.SwitchTo();
        Assert.Equal((coins + 520, EventState.InProgress), (Coins, Weekly.State));
    }

    private static void Win(int levels)
    {
        for (int i = 0; i < levels; i++)
            GameManager.OnBeforeEndGameCore.Raise(new LevelStats { passed = true, gridSize = 10 });
    }

    private static WeeklyLeaderboardController Weekly => EventsManager.Get<WeeklyLeaderboardController>();
}
