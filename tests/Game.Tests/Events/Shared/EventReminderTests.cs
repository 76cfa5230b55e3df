/// <summary>Checks that the game finds what an event brings along, such as its reminders.</summary>
public sealed class EventReminderTests : EventTestBase
{
    [Fact]
    public void A_race_schedules_reminders_of_its_end_and_of_the_next_race()
    {
        var next = Config(2, 200, new { });
        next["CustomConditions"]!["DateStart"] = Now.AddHours(100);
        Announce(EventName.RaceEvent, Config(1, 20, new { }), next);
        Assert.Equal([(20, 100.1), (21, 20), (23, 18)], NotificationController.Instance.All
            .Where(one => one.Id >= 10 && one.Time > Now)
            .Select(one => (one.Id, Math.Round((one.Time!.Value - Now).TotalHours, 1))));
    }
}
