/// <summary>
/// Reminders that the desktop shows while the game is closed or in the background, and that are cancelled when the
/// player comes back.
/// </summary>
public sealed class ReminderTests : EventTestBase
{
    /// <summary>
    /// Stands in for the desktop's notifications. It keeps what was planned by number, so that a
    /// test can read the delays and texts instead of waiting for them.
    /// </summary>
    internal sealed class FakeNotifications : INotificationManager
    {
        public readonly SortedDictionary<int, (int Delay, string Text)> Planned = [];
        /// <summary>
        /// Add throws if the number is already planned. A reminder that is planned again before the
        /// old one is cancelled therefore fails the test.
        /// </summary>
        public void ScheduleNotification(string title, string message, int delay, int id) =>
            Planned.Add(id, (delay, $"{title} {message}"));
        public void CancelNotification(int id) => Planned.Remove(id);
        public void CancelAllNotifications() => Planned.Clear();
    }

    private readonly FakeNotifications notifications = new();

    private void Begin()
    {
        NotificationManager.Manager = notifications;
        // This plays the part of a reminder left by an earlier run. Init has to cancel it,
        // although this run never planned it.
        notifications.Planned[77] = (1, "from the last time");
        NotificationController.Instance.Init();
        Assert.Empty(notifications.Planned);
    }

    /// <summary>
    /// Leaves the game. Returns the planned reminders: the number of each, and the hours until it comes.
    /// </summary>
    private Dictionary<int, double> Leave()
    {
        // Gaining the focus cancels what an earlier call planned, and losing it plans everything
        // anew. Without the first step a second call would meet numbers that are still taken.
        App.SetFocus(true);
        App.SetFocus(false);
        // The delays are in seconds. They are rounded to a tenth of an hour, so 11.08 hours is
        // read as 11.1.
        return notifications.Planned.ToDictionary(one => one.Key, one => Math.Round(one.Value.Delay / 3600.0, 1));
    }

    /// <summary>
    /// Hours past 24 run into the next day: 24.5 is half past midnight on 3 March. The result is in
    /// UTC, which is what Now is set to, while the reminders follow the local time of day.
    /// </summary>
    private static DateTime Local(double hour) =>
        DateTime.SpecifyKind(new DateTime(2027, 3, 2).AddHours(hour), DateTimeKind.Local).ToUniversalTime();

    [Fact]
    public void Reminders_are_planned_when_the_player_leaves_and_cancelled_on_return()
    {
        Now = Local(10);
        Begin();
        Leave();
        Now = Local(15);
        // The delays count from the second departure, at 15:00. 17, 41 and 65 hours lead to 8:00
        // on the next three mornings, while 72 and 120 hours are three and five whole days.
        Assert.Equal(new() { [2] = 17, [3] = 41, [4] = 65, [8] = 72, [9] = 120 }, Leave());

        Player.SetLevelAndChapter(30, false);
        Player.DailyQuests.Init();
        // Leave must come first in the tuple, because it fills the plan from which number 7 is
        // then read. Six hours after 15:00 is 21:00.
        Assert.Equal((6, 30), (Leave()[6], notifications.Planned[7].Delay / 3600));
        string text = notifications.Planned[2].Text;
        Leave();
        Assert.Equal(text, notifications.Planned[2].Text);  // the words are chosen once in each run of the game
        App.SetFocus(true);
        Assert.Empty(notifications.Planned);
        Player.DisableNotifications = true;
        Assert.Empty(Leave());
        Player.DisableNotifications = false;
        // The focus isn't lost again after reminders are allowed once more, so quitting has to
        // plan them by itself.
        App.Quit();
        Assert.NotEmpty(notifications.Planned);
    }

    /// <summary>
    /// The evening's reminder comes at 21:00. A player who leaves the game just before that gets none.
    /// </summary>
    [Theory]
    [InlineData(5.5, 2.5, true)]
    [InlineData(20.92, 11.1, false)]
    public void Morning_and_evening_reminders_are_not_planned_shortly_before_their_time(
        double hour, double hoursUntilMorning, bool hasEvening)
    {
        // At 5:30 the morning reminder is 2.5 hours away, at 8:00. 20.92 is about 20:55: 8:00 is
        // then 11.1 hours away, and 21:00 is only five minutes off, so number 6 is left out.
        Now = Local(hour);
        Player.SetLevelAndChapter(30, false);
        Player.DailyQuests.Init();
        Begin();
        Assert.Equal((hoursUntilMorning, hasEvening), (Leave()[2], notifications.Planned.ContainsKey(6)));
    }

    /// <summary>The player has played past midnight, and claimed nothing.</summary>
    [Fact]
    public void No_reminder_is_planned_for_a_quest_reward_that_has_expired()
    {
        Now = Local(22);
        Player.SetLevelAndChapter(30, false);
        Player.DailyQuests.Init();
        Begin();
        var quest = Player.DailyQuests.Quests![0];
        // A full score leaves a reward to be claimed, and reminder 5 depends on that.
        quest.RaiseScoreTo(quest.requiredScore);
        Assert.True(Leave().ContainsKey(5));
        Now = Local(24.5);
        Assert.False(Leave().ContainsKey(5));
    }

    [Fact]
    public void The_full_energy_reminder_counts_energy_regained_during_a_long_level()
    {
        Begin();
        Wallet.InitializeEnergy();
        Wallet.Decrease(Consumable.Energy, 10, "", "");
        // Ten energy are spent and five periods pass before the player leaves, so five of the ten
        // periods remain. A count from the moment of spending would give ten.
        Now = Now.AddSeconds(5 * ConfigVariables.EnergyPeriod);
        Leave();
        Assert.Equal(5 * ConfigVariables.EnergyPeriod, notifications.Planned[1].Delay);
    }

    [Theory]
    [InlineData("5", 0)]                                    // the reminder is shown when it is due
    [InlineData("4 5", 40)]                                 // the computer has slept through the others
    [InlineData("", 60 * 60)]
    public void Only_the_latest_overdue_reminders_are_shown_after_the_computer_slept(string shown, int minutes)
    {
        // Numbers 1 to 6 are due at these minutes from now. Negative ones are overdue from the
        // start.
        var planned = new[] { -600, -50, -15, -10, 0, 500 }
            .Select((at, i) => new PlannedReminder(i + 1, "title", "message", Now.AddMinutes(at))).ToList();
        if (minutes == 0) planned.RemoveRange(0, 4);
        // After 40 minutes numbers 3, 4 and 5 are 55, 50 and 40 minutes late, and only 4 and 5 are
        // returned. After 60 minutes even number 5 is too late to be shown.
        var due = PlannedReminder.TakeDue(planned, Now.AddMinutes(minutes));
        Assert.Equal(shown, string.Join(' ', due.Select(one => one.Id)));
        // Overdue reminders leave the list even if they aren't shown. Only number 6, due after 500
        // minutes, stays planned.
        Assert.Equal(minutes > 500 ? 0 : 1, planned.Count);
    }

    [Fact]
    public void Every_reminder_has_its_own_number_and_those_of_events_have_a_title_and_a_message()
    {
        Player.SetLevelAndChapter(70, false);
        var sameNumber = NotificationController.Instance.All.GroupBy(reminder => reminder.Id)
            .Where(group => group.Count() > 1).Select(group => group.Key);
        Assert.Empty(sameNumber);
        // A text that comes back equal to its key counts as missing.
        foreach (var liveEvent in EventsManager.Instance.All)
            foreach (var reminder in liveEvent.Reminders)
                foreach (string key in new[] { reminder.Title, reminder.Message })
                    Assert.NotEqual(key, Text.Notifications(key));
    }
}
