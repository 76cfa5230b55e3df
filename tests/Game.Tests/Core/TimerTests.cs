/// <summary>
/// Tests the timers that count down to a date, show the rest in a label and call back at the end.
/// Each test moves the clock through Now and then runs frames, because a timer notices the new time
/// only in a frame. The callbacks write names into endedTimers, which shows both how often and in
/// which order timers ended.
/// </summary>
public class TimerTests : GameTestBase
{
    private readonly List<string> endedTimers = [];

    public TimerTests()
    {
        Now = new(2026, 3, 2, 21, 0, 0, DateTimeKind.Utc);
        TimerManager.Instance.Init();
    }

    /// <summary>
    /// The end is relative to the current test time, and negative minutes give a timer that is
    /// already due.
    /// </summary>
    private void AddTimer(TimerType type, float minutes, string name, Label? label = null, Owner? owner = null) =>
        TimerManager.Instance.AddTimer(type, Now.AddMinutes(minutes), label, () => endedTimers.Add(name), utc: true,
            owner: owner);

    [Fact]
    public void A_timer_shows_the_time_that_is_left_and_can_get_a_new_end()
    {
        var label = App.Root.Add(new Label());
        AddTimer(TimerType.RaceEventEndDate, 1, "race", label);
        Assert.Equal("1m 0s", label.Text);
        // Adding the same type again moves the end but keeps the label, although none is passed.
        // After 1.5 of 2 minutes 30 seconds remain, and the old end at 1 minute must not call
        // back.
        AddTimer(TimerType.RaceEventEndDate, 2, "race");
        Now = Now.AddMinutes(1.5);
        Host.Run(1.1f);
        Assert.Equal("30s", label.Text);
        Assert.Empty(endedTimers);
    }

    [Fact]
    public void Each_timer_ends_once_and_at_most_one_in_a_second()
    {
        AddTimer(TimerType.RaceEventEndDate, 2, "race");
        AddTimer(TimerType.LavaEventEndDate, 2, "lava");
        Now = Now.AddMinutes(2.5);
        // Both timers are due, but the first 1.1 seconds end only one of them.
        Host.Run(1.1f);
        Assert.Equal(["race"], endedTimers);
        Host.Run(2);
        Assert.Equal(["race", "lava"], endedTimers);
    }

    [Fact]
    public void A_timer_does_not_call_an_owner_that_has_ended()
    {
        var removedNode = App.Root.Add(new Node());
        AddTimer(TimerType.RaceEventEndDate, 2, "race");
        // This timer has the type of the one above but another owner, and must not replace it.
        AddTimer(TimerType.RaceEventEndDate, 2, "removed", owner: removedNode);
        removedNode.Remove();
        Now = Now.AddMinutes(2.5);
        Host.Run(1.1f);
        Assert.Equal(["race"], endedTimers);
    }

    [Fact]
    public void A_timer_that_is_due_already_ends_in_the_next_frame_and_changes_no_text()
    {
        var label = App.Root.Add(new Label("30s"));
        AddTimer(TimerType.LavaEventEndDate, -1, "lava", label);
        Assert.Empty(endedTimers);
        // Adding a due timer doesn't call back at once; that happens in the frames run here.
        Host.Step(2);
        Assert.Equal(["lava"], endedTimers);
        Assert.Equal("30s", label.Text);
    }
}
