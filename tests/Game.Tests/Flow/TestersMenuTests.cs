/// <summary>The testers' menu: a held corner opens it, and a row does what it says.</summary>
public sealed class TestersMenuTests : EventTest
{
    /// <summary>
    /// Sends press and release separately and lets the game run in between, because the time
    /// between them decides whether the menu opens.
    /// </summary>
    private void Hold(Node corner, float seconds)
    {
        App.Input.Send(Phase.Press, corner.Center);
        Host.Run(seconds);
        App.Input.Send(Phase.Release, corner.Center);
        Host.Run(.1f);
    }

    /// <summary>
    /// Has to run before DebugTool.Instance is first used in a test, as the corner is looked up
    /// right after that.
    /// </summary>
    private static void Unlock() =>
        (DebugLogger.GetDebugSettings().Unlocked, DebugLogger.GetDebugSettings().IsDebugActive) = (true, true);

    [Fact]
    public void Players_have_none()
    {
        // Only the access matters: it creates the tool, here without Unlock, and no corner may
        // appear.
        _ = DebugTool.Instance;
        Assert.Null(App.Root.Find<Node>("testers"));
    }

    [Fact]
    public void A_held_corner_opens_it_and_a_row_acts_and_closes_it()
    {
        Unlock();
        Announce(EventName.RaceEvent, Config(1, 50, new { }));
        var tool = DebugTool.Instance;
        Host.Step(2);
        var corner = App.Root.Find<Node>("testers")!;
        // Half a second is too short and 1.2 seconds are enough, so the limit lies somewhere
        // between.
        Hold(corner, .5f);
        Assert.False(tool.IsOpen);
        Host.Run(4);
        Hold(corner, 1.2f);
        Assert.True(tool.IsOpen);
        Host.Tap(App.Root.Find<Button>("LIVEOPS")!);
        Host.Step(2);

        var field = App.Root.Find<TextBox>("Set Race Streak Points")!;
        // Text that is no number leaves the score at 0 and the menu open, with a warning in its
        // console. The 7 below is accepted and closes the menu.
        field.OnSubmit!("many");
        Assert.Equal((0, true), (Event<RaceEventController>().Score, tool.IsOpen));
        Assert.Contains(tool.GetConsoleListByType(LogKind.Warning), line => line.Message.Contains("many is no number"));
        field.OnSubmit!("7");
        Assert.Equal((7, false), (Event<RaceEventController>().Score, tool.IsOpen));
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Ui));
    }

    [Fact]
    public void No_two_rows_of_a_page_have_one_place()
    {
        Unlock();
        Log.Heard.Clear();
        // Building the pages is the whole test: a place used twice is expected to show up as an
        // error in the log, which was emptied just before.
        _ = new TestersPages();
        Assert.DoesNotContain(Log.Heard, line => line.StartsWith("error", StringComparison.Ordinal));
    }
}
