/// <summary>What the desktop is asked to say, and when it is taken back.</summary>
public sealed class ReminderTests : EventTest
{
    private sealed class Desk : INotificationManager
    {
        public readonly SortedDictionary<int, (int Delay, string Words)> Planned = [];
        public void ScheduleNotification(string title, string message, int delay, int id) =>
            Planned.Add(id, (delay, $"{title} {message}"));
        public void CancelNotification(int id) => Planned.Remove(id);
        public void CancelAllNotifications() => Planned.Clear();
    }

    private readonly Desk desk = new();

    private void Begin()
    {
        NotificationManager.Manager = desk;
        desk.Planned[77] = (1, "from the last time");
        NotificationController.Instance.Init();
        Assert.Empty(desk.Planned);
    }

    /// <summary>Hours from now, by number.</summary>
    private Dictionary<int, double> Leave()
    {
        App.SetFocus(true);
        App.SetFocus(false);
        return desk.Planned.ToDictionary(one => one.Key, one => Math.Round(one.Value.Delay / 3600.0, 1));
    }

    [Fact]
    public void Moments_are_those_of_the_players_day_whenever_they_leave()
    {
        var noon = DateTime.SpecifyKind(new DateTime(2027, 3, 2, 15, 0, 0), DateTimeKind.Local);
        Now = noon.ToUniversalTime();
        Begin();
        Assert.Equal(new() { [2] = 17, [3] = 41, [4] = 65, [8] = 72, [9] = 120 }, Leave());
        Now = noon.AddHours(-10).ToUniversalTime();                     // at 5:00 the morning is today's
        Assert.Equal(3, Leave()[2]);

        Player.SetLevelAndChapter(30, false);
        Player.DailyQuests.Init();
        Assert.Equal((16, 40), (Leave()[6], desk.Planned[7].Delay / 3600));
        string words = desk.Planned[2].Words;
        Leave();
        Assert.Equal(words, desk.Planned[2].Words);                     // drawn once in a run
        App.SetFocus(true);
        Assert.Empty(desk.Planned);
        Player.DisableNotifications = true;
        Assert.Empty(Leave());
        Player.DisableNotifications = false;
        App.Quit();
        Assert.NotEmpty(desk.Planned);
    }

    [Fact]
    public void Who_leaves_in_the_middle_of_a_long_level_hears_when_the_energy_is_full()
    {
        Begin();
        Player.Currencies.InitializeEnergy();
        Player.Currencies.Decrease(Consumable.Energy, 10, "", "");
        Now = Now.AddSeconds(5 * ConfigVariables.EnergyPeriod);
        Leave();
        Assert.Equal(5 * ConfigVariables.EnergyPeriod, desk.Planned[1].Delay);
    }

    [Fact]
    public void Every_reminder_of_every_event_has_its_words()
    {
        Player.SetLevelAndChapter(70, false);
        foreach (var one in EventsManager.Instance.All)
            foreach (var reminder in one.Reminders)
                foreach (string key in new[] { reminder.Title, reminder.Message })
                    Assert.NotEqual(key, Text.Notifications(key));
    }
}
