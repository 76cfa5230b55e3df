/// <summary>What a feature brings along is found: its testers' rows, and its reminders.</summary>
public sealed class BroughtAlongTests : EventTest
{
    [Fact]
    public void Testers_rows_of_the_race_do_what_they_say()
    {
        Announce(EventName.RaceEvent, Config(1, 50, new { }));
        PopupManager.Instance.ShowPopupNow(PopupType.Testers);
        Host.Run(1);
        var field = App.Root.Find<TextBox>("Set Race Streak Points")!;
        // Text that isn't a number leaves the score at 0, and the same field then takes a valid
        // one.
        field.OnSubmit!("many");
        Assert.Equal(0, Event<RaceEventController>().Score);
        field.OnSubmit!("7");
        Assert.Equal(7, Event<RaceEventController>().Score);
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.Testers));
    }

    [Fact]
    public void A_race_reminds_before_its_end_and_of_the_next_one()
    {
        var next = Config(2, 200, new { });
        // The second race starts in 100 hours, well after the first has ended at 20.
        next["CustomConditions"]!["DateStart"] = Now.AddHours(100);
        Announce(EventName.RaceEvent, Config(1, 20, new { }), next);
        // Reminder 23 comes two hours before the end of the first race, 21 at its end, and 20
        // shortly after the next one starts. Rounding to a tenth of an hour hides small
        // differences.
        Assert.Equal([(20, 100.1), (21, 20), (23, 18)], NotificationController.Due
            .Where(one => one.Id >= 10).Select(one => (one.Id, Math.Round((one.At!.Value - Now).TotalHours, 1))));
    }
}
