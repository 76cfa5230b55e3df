/// <summary>
/// Checks how the engine ends, pauses or completes work that belongs to a node: routines, tweens,
/// clips, countdowns and input blocks. A test adds nodes, starts work on them, advances time with
/// Host.Step or Host.Run, and then hides, suspends or removes a node. Local variables that the
/// callbacks write show what has run. Values are read just before and after a change, because
/// hiding finishes a tween while removal only stops it. A few tests drive the app's frames, clock
/// or time zone instead.
/// </summary>
public class LifetimeTests : EngineTestBase
{
    [Fact]
    public void Removing_a_node_ends_its_routines_tweens_countdowns_and_input_blocks()
    {
        // Counted before the node exists, so that jobs which the app runs by itself don't disturb
        // the comparison.
        int jobs = App.JobCount;
        var node = Add(new Node());
        bool hasCleanedUp = false;
        Steps Busy()
        {
            // The loop has no end of its own. Only disposing the iterator can leave it, and that
            // runs the finally block.
            try { while (true) yield return null; }
            finally { hasCleanedUp = true; }
        }
        node.Start(Busy());
        node.Tween(5, _ => { });
        node.BlockInput("busy");
        node.CountDownTo(App.UtcNow.AddHours(1));
        node.Remove();
        Host.Step();

        Assert.True(hasCleanedUp);
        Assert.Equal((jobs, 0), (App.JobCount, node.OwnedCount));
        Assert.Empty(App.Input.BlockReasons);
    }

    /// <summary>
    /// One long frame alone is only a stall. Routines that wait for something new to be painted would go on too soon if
    /// a frame had several steps then.
    /// </summary>
    [Fact]
    public void Long_frames_in_a_row_have_several_steps_unless_something_new_must_be_painted()
    {
        int steps = 0;
        App.Start(CountSteps());
        // The counts fit sixty steps a second, reckoned from the shorter of a frame and its
        // predecessor: .1 s after 1/60 s gives 1, after 1/30 s it gives 2, and after .1 s it gives
        // 6. So the order of the calls matters, and a tuple evaluates them from left to right.
        Assert.Equal((1, 1, 1), (StepsIn(1 / 60f), StepsIn(.1f), StepsIn(1 / 60f)));
        Assert.Equal((1, 2, 2, 6), (StepsIn(1 / 30f), StepsIn(1 / 30f), StepsIn(.1f), StepsIn(.1f)));
        App.Post(() => App.Root.Add(new Node { AppearsWhenPainted = true }));
        // By their length these frames could have 6 steps each. The new node holds the first two
        // at 1.
        Assert.Equal((1, 1, 6), (StepsIn(.1f), StepsIn(.1f), StepsIn(.1f)));

        int StepsIn(float seconds)
        {
            steps = 0;
            App.RunFrame(seconds);
            return steps;
        }

        Steps CountSteps()
        {
            // The count rises only when the routine is resumed, so reaching the first yield adds
            // nothing.
            for (;; steps++) yield return null;
        }
    }

    [Fact]
    public void A_routine_that_throws_releases_its_input_block()
    {
        var node = Add(new Node());
        Steps Broken()
        {
            node.BlockInput("broken");
            yield return null;
            throw new InvalidOperationException("broken");
        }
        node.Start(Broken());
        // No step has run yet: Start itself runs the routine up to its first yield.
        Assert.NotEmpty(App.Input.BlockReasons);
        Host.Step(2);
        Assert.Empty(App.Input.BlockReasons);
        Assert.True(node.IsInTree);
    }

    [Fact]
    public void A_routine_that_removes_its_own_node_still_cleans_up()
    {
        var node = Add(new Node());
        bool hasCleanedUp = false, hasContinued = false;
        Steps Selfish()
        {
            try
            {
                yield return null;
                node.Remove();
                // After the removal the routine is left at this yield. Disposing it there runs the
                // finally block but not the line after the yield.
                yield return null;
                hasContinued = true;
            }
            finally { hasCleanedUp = true; }
        }
        node.Start(Selfish());
        Host.Step(3);
        Assert.Equal((true, false), (hasCleanedUp, hasContinued));
    }

    [Fact]
    public void Hidden_nodes_stop_their_tweens_but_still_receive_signals()
    {
        var signal = new Signal();
        var icon = Add(new Node());
        int ticks = 0;
        icon.Listen(signal, () => icon.Active = true);
        icon.Tween(10, _ => ticks++);
        icon.Active = false;
        // Read after hiding, because hiding calls the tween once more with its end value.
        int ticksBefore = ticks;
        Host.Step(3);
        Assert.Equal(ticksBefore, ticks);
        signal.Raise();
        Assert.True(icon.IsVisible);
    }

    [Fact]
    public void Tweens_jump_to_their_end_when_their_node_is_hidden()
    {
        var (page, icon, other) = (Add(new Node()), new Node(), Add(new Node()));
        page.Add(icon);
        float clipProgress = 0, progressOfRemoved = 0;
        // two tweens of one value: the one that would end last decides
        icon.Tween(1, t => icon.Scale = 3 * t, delay: 1);
        // Ends after .5 s, the delayed one after 2 s. Finishing them in the order of creation
        // would leave 2, in the order of their ends it leaves 3.
        icon.Tween(.5f, t => icon.Scale = 2 * t);
        page.Play(new Clip("fades").Track(1, 2, t => clipProgress = t));
        other.Tween(1, t => progressOfRemoved = t);
        Host.Run(.1f);
        page.Active = false;
        Assert.Equal((3, 1), (icon.Scale, clipProgress));
        float progressBefore = progressOfRemoved;
        other.Remove();
        Assert.Equal(progressBefore, progressOfRemoved);
    }

    [Fact]
    public void Tweens_routines_and_input_blocks_pause_while_their_page_is_suspended()
    {
        var page = Add(new Page());
        var (gone, box) = (page.Add(new Node()), page.Add(new TextBox()));
        box.Focus();
        bool isWritten = false;
        box.OnDone = _ => isWritten = true;
        float progress = 0;
        int secondsLeft = 0;
        Steps Move()
        {
            // The routine holds this block until it ends, so the empty list during the suspension
            // shows that the engine sets the block aside meanwhile.
            using var block = page.BlockInput("it moves");
            yield return page.Tween(1, t => progress = t, Ease.Linear);
        }
        var moving = page.Start(Move());
        gone.Tween(1, t => gone.Scale = 2 * t);
        page.CountDownTo(App.UtcNow.AddHours(1), show: time => secondsLeft = (int)time.TotalSeconds);
        Host.Run(.5f);
        Assert.NotEmpty(App.Input.BlockReasons);

        page.IsSuspended = true;
        float progressBefore = progress;
        gone.Active = false;  // a hidden node ends its tweens even while its parent waits
        // Half of the hour is gone at once: about 1800 s remain, where a halted countdown would
        // still show about 3600.
        App.Clock = () => DateTime.UtcNow.AddMinutes(30);
        Host.Run(3);
        Assert.Equal(
            (progressBefore, 2, false, null), (progress, gone.Scale, page.IsVisible, App.Input.FocusedTextBox));
        Assert.InRange(secondsLeft, 1, 1900);  // countdowns go on, because time doesn't wait
        Assert.Empty(App.Input.BlockReasons);

        page.IsSuspended = false;
        Host.Step();
        // The focus comes back by itself, and losing it to the suspension didn't count as
        // finishing the input.
        Assert.Equal((box, false), (App.Input.FocusedTextBox, isWritten));
        Assert.NotEmpty(App.Input.BlockReasons);
        // The 3 s of suspension would have ended a tween of 1 s. It goes on from where it stood.
        Assert.InRange(progress, progressBefore, .99f);
        Host.Run(1);
        Assert.Equal((1, true, 1), (progress, moving.Ended, page.Shows));
        Assert.Empty(App.Input.BlockReasons);
    }

    private sealed class Page : Node
    {
        public int Shows;
        protected override void OnShow() => Shows++;
    }

    [Fact]
    public void A_clip_that_is_cut_short_runs_only_its_guaranteed_steps()
    {
        int payments = 0, effects = 0;
        Clip Pay() => new Clip("pay").Call(.5f, () => effects++).CallAlways(1, () => payments++);
        var node = Add(new Node());
        node.Play(Pay());
        Host.Run(.1f);
        node.Remove();
        // Removed at .1 s, the clip runs the call due at 1 s at once and drops the one due at .5
        // s.
        Assert.Equal((1, 0), (payments, effects));

        Add(new Node()).Play(Pay());
        Host.Run(1.2f);
        Assert.Equal((2, 1), (payments, effects));

        Add(new Node()).Play(Pay());
        App.Quit();
        Assert.Equal((3, 1), (payments, effects));
    }

    [Fact]
    public void Countdowns_follow_the_apps_clock()
    {
        var now = new DateTime(2030, 1, 1);
        App.Clock = () => now;
        var shownSeconds = new List<double>();
        bool isDone = false;
        Add(new Node()).CountDownTo(
            now.AddSeconds(2), () => isDone = true, left => shownSeconds.Add(left.TotalSeconds));
        // the countdown shows 1 until the last second is over
        foreach (double seconds in (double[])[.6, .6, .6, 86400])
        {
            now = now.AddSeconds(seconds);
            Host.Step();
        }
        // The seconds left are 2, 1.4, .8, .2 and then none. Rounded up they are 2, 2, 1, 1, 0,
        // and the callback runs only when that number changes. The jump of a day stops at 0.
        Assert.Equal([2, 1, 0], shownSeconds);
        Assert.True(isDone);
    }

    /// <summary>
    /// The time zone of the system may change while the game runs: on a journey, or because the player sets it.
    /// </summary>
    [Fact]
    public void The_time_zone_is_updated_when_the_window_gets_the_focus_again()
    {
        string? oldTimeZone = Environment.GetEnvironmentVariable("TZ");  // no other test here depends on the time zone
        try { Assert.Equal((9, -5), (HoursIn("Asia/Tokyo"), HoursIn("America/Lima"))); }
        finally { HoursIn(oldTimeZone); }

        int HoursIn(string? timeZone)
        {
            Environment.SetEnvironmentVariable("TZ", timeZone);
            App.SetFocus(false);
            // .NET keeps the local time zone in a cache, so the new variable has an effect only
            // once the app drops that cache on regaining the focus.
            App.SetFocus(true);
            return TimeZoneInfo.Local.BaseUtcOffset.Hours;
        }
    }

    [Fact]
    public void A_tween_whose_node_has_gone_can_still_be_finished()
    {
        var box = Add(new Box { Size = 100 });
        float progress = 0;
        var tween = box.Tween(1, t => progress = t);
        Host.Step();
        box.Remove();
        tween.Finish();
        Assert.Equal(1, progress);
    }
}
