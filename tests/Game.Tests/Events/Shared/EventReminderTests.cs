/// <summary>Checks that the game finds what an event brings along, such as its reminders.</summary>
public sealed class EventReminderTests : EventTestBase
{
    [Fact]
    public void A_race_schedules_reminders_of_its_end_and_of_the_next_race()
    {
        // Config lets a run begin an hour ago, so the start is replaced to leave this one 100
        // hours ahead.
        var next = Config(2, 200, new { });
        next["CustomConditions"]!["DateStart"] = Now.AddHours(100);
        Announce(EventName.RaceEvent, Config(1, 20, new { }), next);
        // The first run ends after 20 hours: reminder 21 falls on the end, 23 comes two hours
        // before it, and 20 about six minutes after the next start.
        Assert.Equal([(20, 100.1), (21, 20), (23, 18)], NotificationController.Instance.All
            .Where(one => one.Id >= 10 && one.Time > Now)
            .Select(one => (one.Id, Math.Round((one.Time!.Value - Now).TotalHours, 1))));
    }

    [Theory]
    [InlineData(2, 3, 1)]
    [InlineData(2, 5, 0)]
    [InlineData(99, 0, 0)]
    public void The_start_of_an_event_is_announced_only_to_players_who_can_take_part(int requiredLevel,
        int requiredDays, int reminders)
    {
        Player.SetLevelAndChapter(40, false);
        // Installed now, the player reaches 4 days by the start: enough for a demand of 3 days,
        // too few for 5. Level 40 meets a demand of 2 but not of 99.
        Player.Settings.installTimestamp = Util.DateNow.Ticks;
        var next = Config(2, 200, new { });
        var conditions = next["CustomConditions"]!;
        conditions["DateStart"] = Now.AddDays(4);
        conditions["RequiredLevel"] = requiredLevel;
        conditions["RequiredDaysSinceInstall"] = requiredDays;
        Announce(EventName.RaceEvent, next);
        Assert.Equal(reminders, Event<RaceEventController>().Reminders.Count(reminder => reminder.Time > Now));
    }
}
