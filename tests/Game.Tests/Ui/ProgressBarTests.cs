/// <summary>
/// Checks how GenericProgressBar, CircleProgressBar and FillBarHelper move to a new value, which
/// marks they report on the way and what being hidden changes. Several tests start from AddBar,
/// whose callback writes the index of a reached mark to reportedMarks. A move takes game time, so a
/// test starts it, lets the host run and only then compares the list and the final value.
/// </summary>
public class ProgressBarTests : GameTestBase
{
    private readonly List<int> reportedMarks = [];

    private GenericProgressBar AddBar()
    {
        var bar = App.Root.Add(new GenericProgressBar { percentageSections = [25, 50, 75] });
        bar.OnSectionReached = (index, _, _) => reportedMarks.Add(index);
        bar.SetProgres(.2f);
        return bar;
    }

    [Fact]
    public void A_progress_bar_reports_every_mark_that_it_passes_up_or_down()
    {
        var bar = AddBar();
        bar.ShiftProgress(.8f);
        Host.Run(1.2f);
        Assert.Equal([-1, 0, 1, 2], reportedMarks);

        reportedMarks.Clear();
        int callbacks = 0;
        bar.ShiftProgress(.2f, null, () => callbacks++, .5f);
        Host.Run(.7f);
        // The list was cleared, so this -1 comes from the move itself. On the way from .8 down to
        // .2 the marks 75, 50 and 25 follow, which are the indexes 2, 1 and 0.
        Assert.Equal([-1, 2, 1, 0], reportedMarks);
        Assert.Equal((.2f, 1), (bar.FillProgress, callbacks));
    }

    [Fact]
    public void A_smooth_move_never_exceeds_the_end_or_the_maximum_speed_of_the_bar()
    {
        var bar = AddBar();
        bar.ShiftProgressSmooth(1.5f);
        Host.Run(1);
        // From .2 the bar may gain between .1 and .41 in the first second, although its target of
        // 1.5 lies beyond the end.
        Assert.InRange(bar.FillProgress, .3f, .61f);
        Host.Run(9);
        Assert.Equal(1, bar.FillProgress);
    }

    [Fact]
    public void A_hidden_progress_bar_ignores_changes_and_a_hidden_ring_applies_them_at_once()
    {
        var bar = AddBar();
        var ring = App.Root.Add(new CircleProgressBar());
        int callbacks = 0;
        ring.ShiftProgress(.5f, null, () => callbacks++);
        bar.Active = ring.Active = false;  // hidden while they move, both arrive at once
        Assert.Equal((.5f, 1), (ring.Progress, callbacks));

        bar.ShiftProgress(1, null, () => callbacks += 10);
        ring.ShiftProgress(1, null, () => callbacks++);
        Host.Run(1);
        // The hidden bar stays at .2 and its callback doesn't run, otherwise the count would be 12
        // instead of 2.
        Assert.Equal((.2f, 1f, 2), (bar.FillProgress, ring.Progress, callbacks));
    }

    [Fact]
    public void A_fill_bar_that_reaches_two_marks_reports_only_the_higher_one()
    {
        var bar = App.Root.Add(new FillBarHelper());
        bar.SetupFillBar(10, 0, [.2f, .5f, 1]);
        bar.onSectionReached = bar.onSectionReachedAnimated = (index, _) => reportedMarks.Add(index);
        bar.AddValue(6);
        Host.Run(1);
        bar.RemovePercentage(.9f);
        Host.Run(1);
        // 6 of 10 is .6, which passes .2 and .5 but not 1, so only index 1 may appear. Both
        // callbacks write to this list.
        Assert.Equal([1, 1], reportedMarks);
        Assert.Equal(0, bar.currentValue);
    }
}
