/*
 * Tests the helpers that the rest of the game builds on: dates and versions, input blocks, timers,
 * the main thread dispatcher and list functions. The constructor sets a fixed time, which the
 * tests move by hand through Now. Running the host is a separate step that gives the timers and
 * the dispatcher the frames in which they do their work.
 */
using Newtonsoft.Json;

public class CoreTests : GameTest
{
    /// <summary>A Monday.</summary>
    public CoreTests() => Now = new(2026, 3, 2, 21, 0, 0, DateTimeKind.Utc);

    [Fact]
    public void The_next_weekday_is_found_and_only_developers_can_shift_the_clock()
    {
        // Today is a Monday, and asking for Monday gives the one a week later, not today.
        Assert.Equal(new DateTime(2026, 3, 9), Util.GetUtcDateByDayOfWeek(DayOfWeek.Monday));
        Assert.Equal(new DateTime(2026, 3, 3), Util.GetUtcDateByDayOfWeek(DayOfWeek.Tuesday));
        Assert.Equal(new TimeSpan(2, 30, 0), Util.ConvertToTimeSpan(2.5f));
        DebugLogger.DateOffsetDays = 3;
        // The offset is already set but has no effect until the debug settings are unlocked.
        Assert.Equal(Now, Util.DateUtcNow);
        DebugLogger.GetDebugSettings().Unlocked = true;
        Assert.Equal(Now.AddDays(3), Util.DateUtcNow);
    }

    [Theory, InlineData("2026-03-08T11:30:00+02:00"), InlineData("2026-03-08T09:30:00")]
    public void Dates_in_any_time_zone_are_read_as_UTC(string date)
    {
        DateTime[] dates =
        [
            Read<ZimoEventConditions>("DateEnd").DateEnd, Read<SeasonalitySave>("endDate").endDate,
            Read<Survey>("endTime").endTime, Read<SegmentationConditions>("CreatedAfterUtc").CreatedAfterUtc!.Value,
        ];
        // K prints Z only for a date whose kind is UTC, so the kind is tested along with the time.
        // 11:30 at +02:00 is 09:30 UTC, and a text without an offset is taken as UTC.
        Assert.All(dates, moment => Assert.Equal("2026-03-08T09:30:00Z", $"{moment:yyyy-MM-ddTHH:mm:ssK}"));

        T Read<T>(string name) => JsonConvert.DeserializeObject<T>($$"""{"{{name}}": "{{date}}"}""")!;
    }

    /// <summary>
    /// Where both numbers are valid, the full one is the number without patch times 100 plus the
    /// patch: 1010 * 100 + 1 = 101001. A text that cannot be read gives -1, but "1.2a" still yields
    /// 1 when the patch is not asked for.
    /// </summary>
    [Theory]
    [InlineData("1.10.2", 1102, 11)]
    [InlineData("10.10.00", 101000, 1010)]
    [InlineData("10.10.1", 101001, 1010)]
    [InlineData("11.0.0", 110000, 1100)]
    [InlineData("1.2a", -1, 1)]
    [InlineData("", -1, -1)]
    [InlineData(null, -1, -1)]
    public void Version_texts_are_parsed_to_comparable_numbers(string? version, int expectedVersion, int withoutPatch)
    {
        Assert.Equal(expectedVersion, Util.ParseVersionString(version));
        Assert.Equal(withoutPatch, Util.ConvertAppVersionWithoutPatch(version));
    }

    /// <summary>A version without a patch number, such as 11.0, would count as 1100, and so as older.</summary>
    [Fact]
    public void This_version_counts_as_no_older_than_10_10_00() =>
        Assert.InRange(Util.ParseVersionString(Util.GetAppVersion), 101000, int.MaxValue);

    [Fact]
    public void Input_stays_blocked_until_every_named_block_is_removed()
    {
        InputBlockerController.BlockInput("a");
        // Blocks are kept by name and not counted, so a single UnblockInput removes both calls for
        // "a".
        InputBlockerController.BlockInput("a");
        InputBlockerController.BlockInput("b", BlockerType.Ui);
        InputBlockerController.UnblockInput("a");
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
        Assert.True(InputBlockerController.IsInputBlocked(BlockerType.Ui));
        Assert.Single(App.Input.Blocks);
        InputBlockerController.ForceUnblock();
        Assert.Empty(App.Input.Blocks);
    }

    [Fact]
    public void Timers_fire_once_at_most_one_per_second_and_not_for_removed_owners()
    {
        List<string> endedTimers = [];
        var label = App.Root.Add(new Label());
        var removedNode = App.Root.Add(new Node());
        var timers = TimerManager.Instance;
        timers.Init();
        timers.AddTimer(TimerType.RaceEventEndDate, Now.AddMinutes(1), label, () => endedTimers.Add("race"), utc: true);
        // Has the same type as the timer before it but belongs to a node that is removed below, so
        // its callback must never run.
        timers.AddTimer(TimerType.RaceEventEndDate, Now.AddMinutes(2), callback: () => endedTimers.Add("gone"),
            owner: removedNode);
        timers.AddTimer(TimerType.LavaEventEndDate, Now.AddMinutes(2), callback: () => endedTimers.Add("lava"),
            utc: true);
        Assert.Equal("1m 0s", label.Text);
        removedNode.Remove();
        Now = Now.AddMinutes(1.5);
        Host.Run(1.1f);
        // One and a half minutes have passed, so 30 seconds remain until the two minutes of the
        // second call, which has moved the end for this type.
        Assert.Equal("30s", label.Text);
        Now = Now.AddMinutes(1);
        Host.Run(1);
        // Both remaining timers are overdue by now, but only one may end per second. The other
        // follows in the next run.
        Assert.Equal(["race"], endedTimers);
        Host.Run(2);
        Assert.Equal(["race", "lava"], endedTimers);

        timers.AddTimer(TimerType.LavaEventEndDate, Now.AddSeconds(-1), label, () => endedTimers.Add("late"),
            utc: true);
        // A timer that is already over does not call back from within AddTimer, but in one of the
        // next frames. It leaves the text of its label as it was.
        Assert.Equal(2, endedTimers.Count);
        Host.Step(2);
        Assert.Equal("late", endedTimers[^1]);
        Assert.Equal("30s", label.Text);
    }

    [Fact]
    public async Task Work_from_other_threads_runs_on_the_main_thread_and_returns_exceptions()
    {
        var dispatcher = MainThreadDispatcher.Instance;
        List<int> steps = [];
        // The worker waits for an action that runs only during a frame, so the loop below has to
        // keep running frames or the task would never complete. The inner Enqueue shows that an
        // action may add another one.
        var workingTask =
            Task.Run(() => dispatcher.EnqueueAsync(() => { steps.Add(1); dispatcher.Enqueue(() => steps.Add(2)); }));
        while (!workingTask.IsCompleted) App.RunFrame(0.01f);
        Assert.Equal([1, 2], steps);
        // The exception must not escape from the frame that runs the action. It is kept in the
        // task and thrown when the task is awaited.
        var failingTask = dispatcher.EnqueueAsync(() => throw new InvalidOperationException());
        App.RunFrame(0.01f);
        await Assert.ThrowsAsync<InvalidOperationException>(() => failingTask);
    }

    [Fact]
    public void Icons_are_split_into_balanced_rows_and_seeded_shuffles_repeat()
    {
        // No row exceeds 4 icons and the longer rows come first: 10 needs three rows, filled with
        // 4, 3 and 3 instead of 4, 4 and 2.
        Assert.Equal([4, 3, 3], Extensions.PyramidSort(10, 4));
        Assert.Equal([4, 3], Extensions.PyramidSort(7, 4));
        Assert.Empty(Extensions.PyramidSort(0, 4));
        List<int> numbers = [.. Enumerable.Range(0, 10)];
        // Asking for three items gives the first three of the full shuffle with the same seed.
        Assert.Equal(numbers.ShuffleList(3, seed: 7), numbers.ShuffleList(seed: 7)[..3]);
        Assert.Equal(numbers, numbers.ShuffleList().Order());
    }
}
