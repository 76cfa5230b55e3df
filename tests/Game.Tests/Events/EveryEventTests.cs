/*
 * Puts the live events through simulated runs and asserts their state, their saved record and the
 * error log at each turn. Most tests call Begin, which fills the shared fields with an event and
 * its calendar line, and then Announce, which builds a configuration from that line, hands it to
 * the EventsManager and lets the event check itself. After that they move the clock, restart the
 * game, withdraw the run or cover its popup. Changes of time or configuration are followed by a
 * check before the state is asserted, because the check is where an event takes them in. Tests
 * that restart the game must call Begin again before they go on.
 */
using Zimoweave.LocalServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

/// <summary>
/// Checks the rules of all live events with every event of the calendar. A new event is included by itself.
/// </summary>
public sealed class EveryEventTests : EventTest
{
    /// <summary>
    /// The length of a run, in hours: more than three days, because a season never begins in its last three.
    /// </summary>
    private const double Long = 75;

    /// <summary>
    /// Reads the calendar straight from the asset folder, and makes one row of each line. The text
    /// "NewVersion" is cut out before parsing, so a line "XNewVersion" gives the enum value X. A
    /// kind that has no enum value throws here, before any test body runs.
    /// </summary>
    public static TheoryData<EventName> Kinds => [.. JArray.Parse(File.ReadAllText(
        Path.Combine(Files.FindAssets(), "world", "calendar.json"))).Select(line => (EventName)Enum.Parse(
            typeof(EventName), ((string)line["kind"]!).Replace("NewVersion", "")))];

    /// <summary>
    /// The event under test. It is null until Begin, or a test that does without Begin, looks it
    /// up.
    /// </summary>
    private LiveEvent one = null!;
    /// <summary>
    /// The calendar line of the event, whose "config" is the template for announced runs. Begin
    /// parses it anew each time, so a test may change it without harm to others.
    /// </summary>
    private JObject line = null!;

    /// <summary>
    /// Must come before Announce, which needs both fields. It also empties the log, so after a
    /// second call the error checks cover only what has happened since.
    /// </summary>
    private void Begin(EventName kind)
    {
        Log.RecentLines.Clear();  // errors that other tests on this thread have left
        Player.SetLevelAndChapter(70, false);
        Player.Settings.onboardingCompleted = true;
        Player.EventConfigData.Init();                          // loads what offers contain
        one = EventsManager.Instance.Find(kind)!;
        // Compares with the event's own Kind text, not with the enum name, because the two can
        // differ by "NewVersion". An event without a calendar line makes First throw.
        line = (JObject)JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(line => (string?)line["kind"] == one.Kind);
    }

    /// <summary>
    /// Announces a single run of the current event and checks it at once, so that callers can
    /// assert the state right away. Repeating a version changes the configuration of the same run,
    /// while a higher version stands for the next run.
    /// </summary>
    private void Announce(int version, KillType kill = KillType.None, double hours = Long)
    {
        var config = Config(version, hours, line["config"]!);
        config["KillSwitch"] = (int)kill;
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>> { [one.Kind] = [config.ToString()] });
        one.Check();
        // Gives whatever the check has set going a few frames before the caller looks at the
        // result.
        Host.Run(.2f);
    }

    /// <summary>
    /// The errors in the log, except that the advent calendar finds the length of this run too short for its doors.
    /// </summary>
    private static IEnumerable<string> Errors =>
        Log.RecentLines.Where(l => l.StartsWith("error", StringComparison.Ordinal)
        && !l.Contains("but the window spans only", StringComparison.Ordinal));

    /// <summary>
    /// Follows an event through its whole life: it starts, gets some wins, survives a restart of
    /// the game, runs out of time and meets its successors.
    /// </summary>
    [Theory, MemberData(nameof(Kinds))]
    public void Each_event_continues_after_a_kill_and_makes_way_for_the_next_run(EventName kind)
    {
        Begin(kind);
        Announce(1);
        Assert.Equal(EventState.InProgress, one.State);
        Win(2);
        Host.Run(.5f);
        KillAndRestart();
        // The restart needs a newly opened server, and Begin then finds the event again. The state
        // must be InProgress from saved data alone, as nothing is announced before the assertion.
        World = Zimoweave.LocalServices.LocalServer.Open();
        Begin(kind);
        one.Check();
        Assert.Equal(EventState.InProgress, one.State);
        // A run lasts 75 hours, a little over 3 days, so 8 days lie well past its end. Some events
        // then wait in Ending and others are gone already, so both states are accepted.
        AdvanceTime(TimeSpan.FromDays(8));
        Assert.True(one.State is EventState.Ending or EventState.Unavailable, $"{one.State}");
        // Two announcements give two checks: for some events the first check only closes the old
        // run, and the next one starts the new. Events with a result to show stay in Ending
        // through both, because nobody has finished their first run.
        Announce(2);
        Announce(3);
        // These events first show the player how they ended.
        bool hasResult = kind is EventName.NonStop or EventName.RaceEvent or EventName.RadiviRozo or EventName.Zimodoku
            or EventName.SeasonPass;
        Assert.Equal(hasResult ? EventState.Ending : EventState.InProgress, one.State);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Events can be seen on the map before they can be played: a day or more before they begin, or some levels too
    /// early. The dates are those of the game's own calendar.
    /// </summary>
    [Theory, InlineData(EventName.ZimoClash, 60, -40), InlineData(EventName.Ravudade, 16, 24)]
    public void An_upcoming_event_is_already_shown_on_the_map(EventName kind, int level, int hours)
    {
        Player.SetLevelAndChapter(level, false);
        SendRequest(Web.GetLiveEvents());
        one = EventsManager.Instance.Find(kind)!;
        // The two cases are early in different ways. ZimoClash is looked at 40 hours before its
        // latest start, whereas Ravudade has begun 24 hours ago but the player is only at level
        // 16.
        Now = one.Runs.Max(run => run.CustomConditions!.DateStart).AddHours(hours);
        one.Check();
        Assert.True(one is { isEventActive: false, IsOnMap: true });
    }

    /// <summary>The server withdraws the run before its time is up, and announces no other.</summary>
    [Theory]
    [InlineData(EventName.ZodedeDariduri, "iceCreamsCollected"), InlineData(EventName.DavurezizEzir, "progress")]
    [InlineData(EventName.CoffeeCoupons, "currentCouponProgress")]
    public void Earned_prizes_can_still_be_claimed_after_the_server_withdraws_the_run(EventName kind, string reached)
    {
        Begin(kind);
        // The first pass has a prize to claim, the second has none. The event must stay active
        // without a run only in the first, so the second proves that it isn't simply left on.
        foreach (int much in (int[])[99_999, 0])
        {
            Announce(version: much > 0 ? 1 : 2);
            // Records of different events keep their progress under different names, so it is
            // written by its JSON name instead of through a common member.
            JsonConvert.PopulateObject($$"""{"{{reached}}": {{much}} }""", one.Record!);
            // Called without a configuration, this leaves the kind with no run at all.
            EventTest.Announce(kind);
            Assert.Equal(much > 0, one.isEventActive);
            // Closes the record of version 1, so that version 2 can begin in the next pass.
            one.Record!.ended = true;
        }
    }

    /// <summary>The player was away until the next run had begun.</summary>
    [Theory]
    [InlineData(EventName.ZodedeDariduri, "iceCreamsCollected"), InlineData(EventName.ZodedeDariduriRework, "Score")]
    [InlineData(EventName.RadizIvadure, "score"), InlineData(EventName.RadiviRozo, "Score")]
    [InlineData(EventName.Vedarudo, "SubmittedScore"), InlineData(EventName.DavurezizEzir, "progress")]
    [InlineData(EventName.CoffeeCoupons, "currentCouponProgress")]
    [InlineData(EventName.Jigsaw, "piecesForPlacement", "[1]"), InlineData(EventName.Ravudade, "petDead", "true")]
    public void Won_prizes_are_paid_before_the_next_run_begins(EventName kind, string won, string much = "99999")
    {
        // The value is put into the JSON as it stands, so it can be a number, a list or a truth
        // value: Jigsaw gets {"piecesForPlacement": [1]} and Ravudade {"petDead": true}.
        Begin(kind);
        Announce(1);
        JsonConvert.PopulateObject($$"""{"{{won}}": {{much}} }""", one.Record!);
        // Without saving, the progress would exist only in memory and be lost in the restart
        // below.
        one.Record!.Save();
        Host.Run(1);
        KillAndRestart();
        World = Zimoweave.LocalServices.LocalServer.Open();
        SendRequest(Web.SyncFullPlayer());
        Now = Now.AddDays(10);
        Begin(kind);
        Announce(2);
        // Version 2 is already announced, but the record must still be that of version 1. If it
        // were replaced now, the unpaid prize would be gone.
        Assert.Equal((1, EventState.Ending), (one.Record!.version, one.State));
        List<Reward>? paid = null;
        // Ranked events pay through Finish, which hands the prize to the callback. The others are
        // only marked as ended, so for them the list stays null, and the assertion below expects
        // just that.
        if (one is IRankedEvent board) board.Finish(prize => paid = prize);
        else one.Record!.ended = true;
        Host.Run(1);
        Assert.Equal(one is IRankedEvent, paid is { Count: > 0 });
        // Only with the old record ended may this check move on to version 2.
        one.Check();
        Assert.Equal((2, EventState.InProgress), (one.Record!.version, one.State));
        Assert.Empty(Errors);
    }

    /// <summary>
    /// Finds the concrete events whose ShowsInLevelResult is declared below LiveEvent, that is,
    /// overridden by themselves or by a class between. A new event that overrides it is tested
    /// without being listed here.
    /// </summary>
    public static TheoryData<string> BesideResults => [.. typeof(LiveEvent).Assembly.GetTypes().Where(one =>
        !one.IsAbstract && one.IsSubclassOf(typeof(LiveEvent))
        && one.GetProperty(nameof(LiveEvent.ShowsInLevelResult))!.DeclaringType != typeof(LiveEvent))
        .Select(one => one.Name)];

    /// <summary>
    /// Other things that wait on the map (chests, news of other events, a place that can come alive) must not come
    /// first.
    /// </summary>
    [Theory, MemberData(nameof(BesideResults))]
    public void Tapping_an_event_beside_the_level_result_opens_it_first_on_the_map(string controller)
    {
        StartOnFreeMap(70);
        BeginAllEvents();
        one = EventsManager.Instance.All.First(one => one.GetType().Name == controller);
        one.Open();
        Host.Run(1);  // at the first time the event may show an explanation
        // Remembers which popups the event opens by itself, be it an explanation or its main
        // screen. One of these must come first later on.
        Type[] own = [.. App.Root.All<PopupBase>().Select(popup => popup.GetType())];
        // The order matters most when a place on the map is waiting too, and that depends on the
        // level. So up to ten levels are tried, from 70 to 79, until one brings this about.
        for (int level = 70; level < 80; level++)
        {
            Player.SetLevelAndChapter(level, showUpgradeAnimation: true);
            PopupManager.Instance.CloseAllPopups();
            Game.StartLevel(level);
            ZimoSceneManager.Instance.Load(Scenes.GameScene);
            Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
            PopupManager.Instance.ShowPopupNow(PopupType.PlayNextLevel, new PlayNextLevelParam(Game.LevelModel!, 70));
            Host.Run(1);
            App.Root.Find<PlayNextLevelPopup>()!.ContinueToEvent(one);
            Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)
                && PopupManager.Instance.IsAnyPopupOpened()));
            // Single also fails if a second popup lies over or under the event's own.
            Assert.Contains(App.Root.All<PopupBase>().Single().GetType(), own);
            // Ends the test successfully once the event has come first although a mission could be
            // completed. Without such a round the hard case was never tried, hence the failure
            // after the loop.
            if (Player.Chapters.GetCurrentChapter()!.CanAnyMissionBeCompleted()) return;
        }
        Assert.Fail("No place has waited");
    }

    /// <summary>Only the flower fest doesn't count a level that ends too late.</summary>
    [Theory]
    [InlineData(EventName.ZodedeDariduri), InlineData(EventName.ZodedeDariduriRework)]
    [InlineData(EventName.RadizIvadure), InlineData(EventName.RadiviRozo, false)]
    public void A_level_that_was_begun_in_time_counts(EventName kind, bool counts = true)
    {
        Begin(kind);
        // The run lasts one hour, so the two hours added during the first level take it past its
        // end.
        Announce(1, hours: 1);
        one.Record!.justActivated = false;
        int Points() => ((IRankedEvent)one).Board.GetPlayerScore;
        // In the first pass the level begins in time and ends too late. The clock isn't set back,
        // so in the second pass the run is over before the level begins, and its points must not
        // count for any event.
        foreach (bool isInTime in (bool[])[true, false])
        {
            int before = Points();
            var hand = RobotHand.StartLevel(Host, TenByTenLevel);
            if (isInTime) AdvanceTime(TimeSpan.FromHours(2));
            Assert.Equal(EventState.Ending, one.State);
            hand.Solve();
            Assert.True(Host.RunUntil(() => Game.levelStats.passed, 20));
            Host.Run(2);
            // Points may grow only in the first pass, and for RadiviRozo not even there.
            Assert.Equal(counts && isInTime, Points() > before);
            hand.Board.End();
        }
    }

    /// <summary>
    /// The clock was 8 days ahead, and the player won points in the next run. When its days really come, they pass
    /// without a visit, but its prize is paid.
    /// </summary>
    [Theory, InlineData(EventName.RadiviRozo), InlineData(EventName.ZodedeDariduri)]
    public void Points_won_early_while_the_clock_was_ahead_are_paid_after_their_run(EventName kind)
    {
        Begin(kind);
        // The length of 0 hours doesn't matter, since both dates are overwritten: the next run
        // goes from day 7 to day 10, while the first ends shortly after day 3.
        JObject next = Config(2, 0, line["config"]!), dates = (JObject)next["CustomConditions"]!;
        dates["DateStart"] = Now.AddDays(7);
        dates["DateEnd"] = Now.AddDays(10);
        EventTest.Announce(kind, Config(1, Long, line["config"]!), next);
        var today = Now;
        // Day 8 lies in the next run, day 0 is the true date in the first run, and day 11 comes
        // after both.
        foreach (int days in new[] { 8, 0, 11 })
        {
            Now = today.AddDays(days);
            Player.UpdateServerTime(Now);
            one.Check();
            Host.Run(.2f);
            // Closes the first run, so that on day 11 only the prize of the second is left to wait
            // for.
            if (days == 0) one.Record!.ended = true;
            if (days != 8) continue;
            Assert.Equal(2, one.Record!.version);
            // One text serves records that name their score differently, as Json.NET by default
            // ignores names that the record lacks.
            JsonConvert.PopulateObject("""{"Score": 99999, "score": 99999, "iceCreamsCollected": 99999}""", one.Record);
            one.Record.Save();
        }
        // Ending with version 2 means that the points from the wrong day were kept and their prize
        // is still to be had.
        Assert.Equal((2, EventState.Ending), (one.Record!.version, one.State));
    }

    /// <summary>
    /// While the clock is wrong, the next run begins far too early. Neither run may cost the player the other.
    /// </summary>
    [Theory, MemberData(nameof(Kinds))]
    public void An_event_continues_where_it_was_left_after_a_wrong_clock_is_corrected(EventName kind)
    {
        Begin(kind);
        JObject first = Config(1, Long, line["config"]!), next = Config(2, 0, line["config"]!);
        var dates = next["CustomConditions"]!;
        dates["DateStart"] = Now.AddDays(7);
        dates["DateEnd"] = Now.AddDays(10);
        EventTest.Announce(kind, first, next);
        Win(2);
        Host.Run(.5f);
        var today = Now;
        // The clock is 8 days ahead, then right, then 8 days have really passed. On day 0 the
        // first run must be in progress again with its own record, although the second had its
        // turn in between.
        foreach (int days in new[] { 8, 0, 8 })
        {
            Now = today.AddDays(days);
            Player.UpdateServerTime(Now);
            one.Check();
            Host.Run(.2f);
            if (days > 0) continue;
            Assert.Equal((EventState.InProgress, 1), (one.State, one.Record!.version));
        }
        one.Check();  // for some events the check before this one has only ended the first run
        // Events differ in whether they are still showing the first run's end or already playing
        // the second, so only Unavailable is ruled out.
        Assert.NotEqual(EventState.Unavailable, one.State);
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The ended mark in the record must outlast the clock's return, because by the dates alone the
    /// run would be open again and could pay twice.
    /// </summary>
    [Theory]
    [InlineData(EventName.RaceEvent), InlineData(EventName.RadizIvadure), InlineData(EventName.RadiviRozo)]
    [InlineData(EventName.Vedarudo)]
    public void A_rank_prize_paid_while_the_clock_was_ahead_is_not_paid_again(EventName kind)
    {
        Begin(kind);
        Announce(1);
        Win(5);
        JsonConvert.PopulateObject("""{"score": 99999, "highScore": 99999, "SubmittedScore": 99999}""",
            one.Record!);                                               // without points there is no prize
        Host.Run(1);
        var today = Now;
        // 40 days are far beyond the 75 hours of the run, so its prize is due.
        Now = today.AddDays(40);
        one.Check();
        Assert.Equal(EventState.Ending, one.State);
        ((IRankedEvent)one).Finish();
        Host.Run(1);
        Assert.True(one.Record!.ended);
        // Counted after the payment, so that any later change would be a second one.
        int coins = Coins;
        Now = today;
        Host.Step();
        Assert.True(one.Record!.ended);
        one.Check();
        Host.Run(1);
        // The time is inside the run again, but its record has ended: the event stays closed,
        // keeps version 1 and adds no coins.
        Assert.Equal((EventState.Unavailable, 1, coins), (one.State, one.Record!.version, Coins));
    }

    /// <summary>
    /// Leaves out Announce on purpose of the check: here the map's own CheckForEvents has to start
    /// the event.
    /// </summary>
    [Theory, MemberData(nameof(Kinds))]
    public void Opening_the_map_starts_the_event_and_its_button_opens_a_popup(EventName kind)
    {
        Begin(kind);
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [one.Kind] = [Config(1, Long, line["config"]!).ToString()],
        });
        MapChecks.CheckForEvents();
        Assert.Equal(EventState.InProgress, one.State);
        if (one.IsOnMap) one.Open();
        Host.Run(1);
        // Works both ways: an event on the map must open a popup, and one that isn't there must
        // not have caused any.
        Assert.Equal(one.IsOnMap, PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(!one.IsOnMap || one.Title != "", "the list of what is on has no name for it");
        Assert.Empty(Errors);
    }

    /// <summary>Another popup covers the event's popup early or late in its opening show, and goes again.</summary>
    [Theory, MemberData(nameof(Kinds))]
    public void An_event_popup_can_be_closed_after_another_popup_has_covered_it(EventName kind)
    {
        Begin(kind);
        Announce(1);
        if (!one.IsOnMap) return;
        // The moments are seconds after opening, and each round interrupts the show at a later
        // point. The robot then has 60 seconds to close both popups, and is ended so that it
        // doesn't play into the next round.
        foreach (float moment in (float[])[.2f, .6f, 1.2f, 2.5f])
        {
            Win(2);
            one.Open();
            Host.Run(moment);
            PopupManager.Instance.ShowPopupNow(PopupType.Settings);
            Host.Run(1);
            var robot = App.Own(new RobotPlayer());
            robot.Play();
            Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 60),
                $"{PopupManager.Instance.GetCurrentPopupType()} stays when covered after {moment} s");
            robot.End();
        }
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The window changes early or late in the popup's opening show. Some popups have another layout in a wide window.
    /// </summary>
    [Theory, MemberData(nameof(Kinds))]
    public void An_event_popup_can_be_closed_after_the_window_was_resized(EventName kind)
    {
        Begin(kind);
        Announce(1);
        if (!one.IsOnMap) return;
        // Each round switches to a wide window and back to a tall one, at the moment and at twice
        // the moment: for 1.2 the changes come after 1.2 and 2.4 seconds. The next round therefore
        // starts in the tall window again.
        foreach (float moment in (float[])[.2f, 1.2f, 3])
        {
            Win(2);
            one.Open();
            Host.Run(moment);
            App.Resize(1600, 900);
            Host.Run(moment);
            App.Resize(450, 975);
            var robot = App.Own(new RobotPlayer());
            robot.Play();
            Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 60),
                $"{PopupManager.Instance.GetCurrentPopupType()} stays in another window after {moment} s");
            robot.End();
        }
        Assert.Empty(Errors);
    }

    /// <summary>
    /// The server stops the event, or no longer announces it. Its screens then end as if the time were up.
    /// </summary>
    [Theory, MemberData(nameof(Kinds))]
    public void An_open_event_popup_can_be_closed_after_the_server_withdraws_the_event(EventName kind)
    {
        Begin(kind);
        // The first pass stops version 1 with a soft kill. The second starts version 2, as the
        // first run has been stopped, and then announces an empty list.
        foreach (bool isKilled in (bool[])[true, false])
        {
            Announce(isKilled ? 1 : 2);
            if (!one.IsOnMap) return;
            Win(2);
            one.Open();
            Host.Run(1.2f);
            if (isKilled) Announce(1, KillType.Soft);
            else EventsManager.Instance.SetEvents(new Dictionary<string, List<string>> { [one.Kind] = [] });
            // SetEvents alone doesn't check the event, as Announce does, so the second way needs
            // this call.
            one.Check();
            var robot = App.Own(new RobotPlayer());
            robot.Play();
            Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 60),
                $"{PopupManager.Instance.GetCurrentPopupType()} stays");
            robot.End();
        }
        Assert.Empty(Errors);
    }

    /// <summary>
    /// A run that has begun may hold positions in lists of its configuration. Announcing version 1
    /// again with shorter lists must not lead to errors.
    /// </summary>
    [Theory, MemberData(nameof(Kinds))]
    public void Shorter_lists_in_a_new_configuration_cause_no_errors_during_a_run(EventName kind)
    {
        Begin(kind);
        Announce(1);
        Win(2);
        // Takes the last item from each list of two or more, so none becomes empty. ToArray
        // finishes the search first, because removing items would disturb the walk through the
        // same tree.
        foreach (var list in line.Descendants().OfType<JArray>().Where(list => list.Count > 1).ToArray())
            list.Last!.Remove();
        Announce(1);
        if (one.IsOnMap) one.Open();
        Host.Run(2);
        Assert.Empty(Errors);
    }

    /// <summary>There is a network again, but the server doesn't answer.</summary>
    [Theory]
    [InlineData(PopupType.RushHour, .6f)]
    [InlineData(PopupType.TreasureChest, 1.6f)]
    [InlineData(PopupType.Vedarudo, 1.6f)]
    public void The_screen_accepts_touches_again_soon_after_a_retry_gets_no_answer(PopupType popup, float after)
    {
        BeginAllEvents();
        EventsManager.RushHourController.HasNeverSeenRushHour = false;
        // The popup must open without a network, for only then is there a retry button to tap.
        Device.Instance.IsOnline = () => false;
        PopupManager.Instance.ShowPopupNow(popup);
        Host.Run(1.5f);
        Device.Instance.IsOnline = () => true;
        // From here on requests get no reply at all, so the touch block has to be lifted without
        // one.
        World.Line.FaultFor = _ => Fault.Silence;
        Host.Tap(App.Root.All<Button>().Last(button => button is { Name: "retry", IsVisible: true }));
        // Makes sure that the tap has blocked the screen. Otherwise the last assertion would hold
        // even if the retry had done nothing.
        Assert.NotEmpty(App.Input.Blocks);
        Host.Run(after);
        Assert.Empty(App.Input.Blocks);
    }

    /// <summary>
    /// An event that the fixed check order doesn't know. It replaces the usual check with a
    /// counter, so the test sees whether and how often it was called.
    /// </summary>
    private sealed class Unlisted() : LiveEvent((EventName)900, "unlisted", "")
    {
        public int Checked { get; private set; }
        /// <summary>
        /// Lies beyond any date a test can set, so its time is never up.
        /// </summary>
        public override DateTime EndTime => DateTime.MaxValue;
        public override void Check() => Checked++;
        protected override void OnEnabled(Owner run) { }
    }

    [Fact]
    public void An_event_outside_the_fixed_check_order_is_still_checked_on_the_map()
    {
        var unlisted = new Unlisted();
        EventsManager.Instance.Add(unlisted);
        MapChecks.CheckForEvents();
        // Exactly one: the event must be neither left out nor checked twice.
        Assert.Equal(1, unlisted.Checked);
    }

    [Theory, MemberData(nameof(Kinds))]
    public void Unreadable_configurations_are_ignored_and_a_hard_kill_stops_the_event(EventName kind)
    {
        // One good configuration is announced with two bad ones: the first has a number where an
        // object belongs, the second isn't JSON.
        Begin(kind);
        Announce(1);
        Win(1);
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [one.Kind] =
            [
                Config(1, Long, line["config"]!).ToString(), "{ \"Version\": 9, \"CustomConditions\": 7 }", "no json",
            ],
        });
        one.Check();
        Assert.Equal(EventState.InProgress, one.State);
        // One error for each bad configuration, and none for the good one, which keeps the run
        // going.
        Assert.Equal(2, Errors.Count());
        // Drops the two expected errors, so that the last assertion sees only what the hard kill
        // and the win after it cause.
        Log.RecentLines.Clear();
        Announce(1, KillType.Hard);
        Assert.Equal((EventState.Unavailable, false), (one.State, one.isEventActive));
        Win(1);
        Assert.Empty(Errors);
    }

    [Theory, MemberData(nameof(Kinds))]
    public void No_event_popup_opens_over_a_level_when_the_events_time_is_up(EventName kind)
    {
        Begin(kind);
        Announce(1, hours: 1);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        // Opening the map may bring up popups of its own. They are awaited and hidden first, so
        // that one found at the end can only have come later.
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsAnyPopupOpened()
            || Game.mapState == SelectLevelState.Player));
        PopupManager.Instance.HideAllPopups();
        Game.mapState = SelectLevelState.Player;
        Win(5);
        Game.StartLevel(70);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Host.Run(1);
        Game.ClearMapInteractions();
        // The one-hour run ends while the level is open. Its ending must wait instead of covering
        // the board.
        AdvanceTime(TimeSpan.FromHours(2));
        Assert.False(PopupManager.Instance.IsAnyPopupOpened(), $"{PopupManager.Instance.GetCurrentPopupType()}");
    }

    /// <summary>
    /// Compares class names with the queue's names plus "Popup", so a line "X" covers the class
    /// XPopup. Only classes without a line are reported, not lines without a class.
    /// </summary>
    [Fact]
    public void Every_event_start_popup_is_listed_in_the_popup_queue()
    {
        var lines = JArray.Parse(App.Assets.ReadText("settings/PopupQueue.json")!)
            .Select(line => $"{line["popup"]}Popup");
        Assert.Empty(Zimoweave.Subclasses.Of<EventStartPopup>().Select(popup => popup.Name).Except(lines));
    }

    /// <summary>Some events introduce themselves even to players who have already opened them.</summary>
    [Theory]
    [InlineData(EventName.RaceEvent, "tiny_sprint_start", false)]
    [InlineData(EventName.DavurezizEzir, "submarine_rise_start", false)]
    [InlineData(EventName.RadiviRozo, "flower_fest_start", true)]
    [InlineData(EventName.ZodedeDariduriRework, "zodede_dariduri_rework_start", true)]
    public void Some_events_skip_their_introduction_if_the_player_has_already_opened_them(EventName kind,
        string introduction, bool comes)
    {
        Begin(kind);
        var popup = PopupQueue.Instance.Get(introduction)!;
        Announce(1);
        // The introduction must be due before the event is opened, or its absence afterwards would
        // say nothing.
        Assert.True(PopupQueue.Instance.IsDue(popup));
        Announce(2);
        one.Open();
        Assert.Equal(comes, PopupQueue.Instance.IsDue(popup));
    }
}
