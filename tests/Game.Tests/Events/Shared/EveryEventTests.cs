/*
 * Holds live events to common rules, in many tests with one case for each line of
 * world/calendar.json. Begin prepares the player and fills liveEvent and calendarEntry; Announce
 * needs both, so Begin comes first, and again after a restart. Announce then replaces the event's
 * configurations with a single run and checks it at once. From there the tests win levels, move
 * the clock, open popups or withdraw the run, and compare the event's state and the version in its
 * record. LoggedErrors reveals problems that the game has only logged.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

/// <summary>
/// Checks the rules of all live events with every event of the calendar. A new event is included by itself.
/// </summary>
public sealed class EveryEventTests : EventTestBase
{
    /// <summary>
    /// The length of a run, in hours: more than three days, because a season never begins in its last three.
    /// </summary>
    private const double LongRunHours = 75;

    /// <summary>
    /// The property is static, so it reads the file itself instead of using the App of a test. A
    /// kind may contain "NewVersion", which the enumeration's names lack. Enum.Parse throws on an
    /// unknown name, so a calendar line can't be left out unnoticed.
    /// </summary>
    public static TheoryData<EventName> EventNames => [.. JArray.Parse(File.ReadAllText(
        Path.Combine(Files.FindAssets(), "world", "calendar.json"))).Select(line => (EventName)Enum.Parse(
            typeof(EventName), ((string)line["kind"]!).Replace("NewVersion", "")))];

    /// <summary>
    /// Null until Begin or the test itself assigns it. After a restart Begin looks the event up
    /// again.
    /// </summary>
    private LiveEvent liveEvent = null!;
    /// <summary>
    /// The event's whole calendar line. Begin parses it afresh, so a test may change it without
    /// affecting other tests.
    /// </summary>
    private JObject calendarEntry = null!;

    private void Begin(EventName name)
    {
        Log.RecentLines.Clear();  // errors that other tests on this thread have left
        Player.SetLevelAndChapter(70, false);
        Player.Settings.onboardingCompleted = true;
        Player.EventConfigData.Init();  // loads what offers contain
        liveEvent = EventsManager.Instance.Find(name)!;
        calendarEntry = (JObject)JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(line => (string?)line["kind"] == liveEvent.Kind);
    }

    /// <summary>
    /// Announces a single run that began an hour ago and has so many hours left. UpdateRun makes
    /// the event notice it at once, and the short wait lets the consequences appear.
    /// </summary>
    private void Announce(int version, KillType killSwitch = KillType.None, double hours = LongRunHours)
    {
        var config = Config(version, hours, calendarEntry["config"]!);
        // Written even for None, so the result doesn't depend on a kill switch in the calendar's
        // own entry.
        config["KillSwitch"] = (int)killSwitch;
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [liveEvent.Kind] = [config.ToString()],
        });
        liveEvent.UpdateRun();
        Host.Run(.2f);
    }

    /// <summary>
    /// The errors in the log, except that the advent calendar finds the length of this run too short for its doors.
    /// </summary>
    private static IEnumerable<string> LoggedErrors =>
        Log.RecentLines.Where(l => l.StartsWith("error", StringComparison.Ordinal)
        && !l.Contains("but the window spans only", StringComparison.Ordinal));

    [Theory, MemberData(nameof(EventNames))]
    public void Each_event_continues_after_a_kill_and_makes_way_for_the_next_run(EventName name)
    {
        Begin(name);
        Announce(1);
        Assert.Equal(EventState.InProgress, liveEvent.State);
        Win(2);
        Host.Run(.5f);
        KillAndRestart();
        World = Zimoweave.LocalServices.LocalServer.Open();
        Begin(name);
        // The test announces nothing after the restart, so the run has to go on from what the game
        // still has.
        liveEvent.UpdateRun();
        Assert.Equal(EventState.InProgress, liveEvent.State);
        // Eight days are well beyond the 75 hours of the run.
        AdvanceTime(TimeSpan.FromDays(8));
        Assert.True(liveEvent.State is EventState.Ending or EventState.Unavailable, $"{liveEvent.State}");
        // Two newer versions follow each other. An event with a result to show must stay Ending
        // through both, while the others must have a run in progress.
        Announce(2);
        Announce(3);
        // These events first show the player how they ended.
        bool hasResult = name is EventName.NonStop or EventName.RaceEvent or EventName.RadiviRozo or EventName.Zimodoku
            or EventName.SeasonPass;
        Assert.Equal(hasResult ? EventState.Ending : EventState.InProgress, liveEvent.State);
        Assert.Empty(LoggedErrors);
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
        liveEvent = EventsManager.Instance.Find(kind)!;
        // Minus 40 sets the clock 40 hours before the latest start in the list. Plus 24 sets it a
        // day after the start, so there it is the low level of 16 that keeps the event from being
        // active.
        Now = liveEvent.AnnouncedConfigs.Max(run => run.CustomConditions!.DateStart).AddHours(hours);
        liveEvent.UpdateRun();
        Assert.True(liveEvent is { isEventActive: false, IsOnMap: true });
    }

    /// <summary>The server withdraws the run before its time is up, and announces no other.</summary>
    [Theory]
    [InlineData(EventName.ZodedeDariduri, "iceCreamsCollected"), InlineData(EventName.DavurezizEzir, "progress")]
    [InlineData(EventName.CoffeeCoupons, "currentCouponProgress")]
    public void Earned_prizes_can_still_be_claimed_after_the_server_withdraws_the_run(EventName name, string scoreField)
    {
        Begin(name);
        // With 99,999 points a prize is due and the event must stay active after the withdrawal;
        // with 0 points it must stop. Each round has its own version, and setting ended closes
        // version 1 so that version 2 can begin.
        foreach (int score in (int[])[99_999, 0])
        {
            Announce(version: score > 0 ? 1 : 2);
            JsonConvert.PopulateObject($$"""{"{{scoreField}}": {{score}} }""", liveEvent.Record!);
            // Called without configurations, the method of the base class announces an empty list
            // for this event and checks the run.
            EventTestBase.Announce(name);
            Assert.Equal(score > 0, liveEvent.isEventActive);
            liveEvent.Record!.ended = true;
        }
    }

    /// <summary>The player was away until the next run had begun.</summary>
    [Theory]
    [InlineData(EventName.ZodedeDariduri, "iceCreamsCollected"), InlineData(EventName.ZodedeDariduriRework, "Score")]
    [InlineData(EventName.RadizIvadure, "score"), InlineData(EventName.RadiviRozo, "Score")]
    [InlineData(EventName.Vedarudo, "SubmittedScore"), InlineData(EventName.DavurezizEzir, "progress")]
    [InlineData(EventName.CoffeeCoupons, "currentCouponProgress")]
    [InlineData(EventName.Jigsaw, "piecesForPlacement", "[1]"), InlineData(EventName.Ravudade, "petDead", "true")]
    public void Won_prizes_are_paid_before_the_next_run_begins(EventName name, string scoreField,
        string score = "99999")
    {
        Begin(name);
        Announce(1);
        // The score is inserted as raw JSON, so a case can supply an array such as [1] or the word
        // true instead of a number.
        JsonConvert.PopulateObject($$"""{"{{scoreField}}": {{score}} }""", liveEvent.Record!);
        // The game is killed shortly afterwards, so the score goes into the save now.
        liveEvent.Record!.Save();
        Host.Run(1);
        KillAndRestart();
        World = Zimoweave.LocalServices.LocalServer.Open();
        SendRequest(Web.SyncFullPlayer());
        Now = Now.AddDays(10);
        Begin(name);
        Announce(2);
        // Version 2 is announced and in time, but the record must stay at version 1 as long as its
        // prize is open.
        Assert.Equal((1, EventState.Ending), (liveEvent.Record!.version, liveEvent.State));
        List<Reward>? paid = null;
        // Ranked events hand their prize to the callback. The others are only marked as ended, so
        // paid stays null for them, and the check below expects a prize from ranked events alone.
        if (liveEvent is IRankedEvent rankedEvent) rankedEvent.Finish(prize => paid = prize);
        else liveEvent.Record!.ended = true;
        Host.Run(1);
        Assert.Equal(liveEvent is IRankedEvent, paid is { Count: > 0 });
        // The old run is closed now, so this second check may replace the record with version 2.
        liveEvent.UpdateRun();
        Assert.Equal((2, EventState.InProgress), (liveEvent.Record!.version, liveEvent.State));
        Assert.Empty(LoggedErrors);
    }

    /// <summary>
    /// Finds the concrete events that override ShowsInLevelResult: for them the property is
    /// declared by a class other than LiveEvent. A new event that overrides it joins the cases
    /// without a change here.
    /// </summary>
    public static TheoryData<string> BesideResults => [.. typeof(LiveEvent).Assembly.GetTypes().Where(type =>
        !type.IsAbstract && type.IsSubclassOf(typeof(LiveEvent))
        && type.GetProperty(nameof(LiveEvent.ShowsInLevelResult))!.DeclaringType != typeof(LiveEvent))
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
        liveEvent = EventsManager.Instance.All.First(one => one.GetType().Name == controller);
        liveEvent.Open();
        Host.Run(1);  // at the first time the event may show an explanation
        // Opening the event directly shows which popups belong to it. The popup that comes after a
        // level is compared with these types.
        Type[] ownPopups = [.. App.Root.All<PopupBase>().Select(popup => popup.GetType())];
        // The test means something only if another thing waits on the map too. It therefore tries
        // the levels from 70 to 79 until the chapter has a mission that can be completed, and
        // fails if there is none.
        for (int level = 70; level < 80; level++)
        {
            Player.SetLevelAndChapter(level, showUpgradeAnimation: true);
            PopupManager.Instance.CloseAllPopups();
            Game.StartLevel(level);
            ZimoSceneManager.Instance.Load(Scenes.GameScene);
            Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
            PopupManager.Instance.ShowPopupNow(PopupType.PlayNextLevel, new PlayNextLevelParam(Game.LevelModel!, 70));
            Host.Run(1);
            App.Root.Find<PlayNextLevelPopup>()!.ContinueToEvent(liveEvent);
            Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)
                && PopupManager.Instance.IsAnyPopupOpened()));
            // Single also fails if a second popup is open beside the event's own.
            Assert.Contains(App.Root.All<PopupBase>().Single().GetType(), ownPopups);
            if (Player.Chapters.GetCurrentChapter()!.CanAnyMissionBeCompleted()) return;
        }
        Assert.Fail("No place has waited");
    }

    /// <summary>Only the flower fest doesn't count a level that ends too late.</summary>
    [Theory]
    [InlineData(EventName.ZodedeDariduri), InlineData(EventName.ZodedeDariduriRework)]
    [InlineData(EventName.RadizIvadure), InlineData(EventName.RadiviRozo, false)]
    public void A_level_that_was_begun_in_time_counts(EventName name, bool countsLevelsBegunInTime = true)
    {
        Begin(name);
        Announce(1, hours: 1);
        liveEvent.Record!.justActivated = false;
        // Reads the score anew at each call, so each round is measured against its own beginning.
        int ReadPoints() => ((IRankedEvent)liveEvent).Leaderboard.GetPlayerScore;
        // The first round begins its level with an hour left and moves the clock two hours on
        // while the board is open. The second begins after the end and must add no points,
        // whatever the event.
        foreach (bool isInTime in (bool[])[true, false])
        {
            int pointsBefore = ReadPoints();
            var hand = RobotHand.StartLevel(Host, TenByTenLevel);
            if (isInTime) AdvanceTime(TimeSpan.FromHours(2));
            Assert.Equal(EventState.Ending, liveEvent.State);
            hand.Solve();
            Assert.True(Host.RunUntil(() => Game.levelStats.passed, 20));
            Host.Run(2);
            Assert.Equal(countsLevelsBegunInTime && isInTime, ReadPoints() > pointsBefore);
            hand.Board.End();
        }
    }

    /// <summary>
    /// The clock was 8 days ahead, and the player won points in the next run. When its days really come, they pass
    /// without a visit, but its prize is paid.
    /// </summary>
    [Theory, InlineData(EventName.RadiviRozo), InlineData(EventName.ZodedeDariduri)]
    public void Points_won_early_while_the_clock_was_ahead_are_paid_after_their_run(EventName name)
    {
        Begin(name);
        JObject nextRun = Config(2, 0, calendarEntry["config"]!), dates = (JObject)nextRun["CustomConditions"]!;
        // Both dates from Config are replaced, so the second run lasts from day 7 to day 10, while
        // the first is over after 75 hours.
        dates["DateStart"] = Now.AddDays(7);
        dates["DateEnd"] = Now.AddDays(10);
        EventTestBase.Announce(name, Config(1, LongRunHours, calendarEntry["config"]!), nextRun);
        var today = Now;
        // Day 8 lies within the second run, day 0 is the corrected clock, and day 11 comes a day
        // after the second run has ended.
        foreach (int days in new[] { 8, 0, 11 })
        {
            Now = today.AddDays(days);
            Player.UpdateServerTime(Now);
            liveEvent.UpdateRun();
            Host.Run(.2f);
            // Closes the first run, so that it has no claim left that could keep the second one
            // waiting on day 11.
            if (days == 0) liveEvent.Record!.ended = true;
            if (days != 8) continue;
            Assert.Equal(2, liveEvent.Record!.version);
            // One text serves both events, because Json.NET by default passes over names that a
            // record doesn't have.
            JsonConvert.PopulateObject("""{"Score": 99999, "score": 99999, "iceCreamsCollected": 99999}""",
                liveEvent.Record);
            liveEvent.Record.Save();
        }
        Assert.Equal((2, EventState.Ending), (liveEvent.Record!.version, liveEvent.State));
    }

    /// <summary>
    /// While the clock is wrong, the next run begins far too early. Neither run may cost the player the other.
    /// </summary>
    [Theory, MemberData(nameof(EventNames))]
    public void An_event_continues_where_it_was_left_after_a_wrong_clock_is_corrected(EventName name)
    {
        Begin(name);
        var firstRun = Config(1, LongRunHours, calendarEntry["config"]!);
        var nextRun = Config(2, 0, calendarEntry["config"]!);
        var dates = nextRun["CustomConditions"]!;
        // The second run lasts from day 7 to day 10, so a clock that is 8 days ahead falls into
        // it, after the 75 hours of the first.
        dates["DateStart"] = Now.AddDays(7);
        dates["DateEnd"] = Now.AddDays(10);
        EventTestBase.Announce(name, firstRun, nextRun);
        Win(2);
        Host.Run(.5f);
        var today = Now;
        // The clock is first wrong, then corrected, and at last day 8 really comes. Only the
        // return to day 0 is checked inside the loop: version 1 must be in progress again although
        // day 8 may have ended it.
        foreach (int days in new[] { 8, 0, 8 })
        {
            Now = today.AddDays(days);
            Player.UpdateServerTime(Now);
            liveEvent.UpdateRun();
            Host.Run(.2f);
            if (days > 0) continue;
            Assert.Equal((EventState.InProgress, 1), (liveEvent.State, liveEvent.Record!.version));
        }
        liveEvent.UpdateRun();  // for some events the check before this one has only ended the first run
        Assert.NotEqual(EventState.Unavailable, liveEvent.State);
        Assert.Empty(LoggedErrors);
    }

    [Theory]
    [InlineData(EventName.RaceEvent), InlineData(EventName.RadizIvadure), InlineData(EventName.RadiviRozo)]
    [InlineData(EventName.Vedarudo)]
    public void A_rank_prize_paid_while_the_clock_was_ahead_is_not_paid_again(EventName name)
    {
        Begin(name);
        Announce(1);
        Win(5);
        JsonConvert.PopulateObject("""{"score": 99999, "highScore": 99999, "SubmittedScore": 99999}""",
            liveEvent.Record!);  // without points there is no prize
        Host.Run(1);
        var today = Now;
        // Forty days are far beyond the end of the run, so the event can be finished although its
        // true end is still ahead.
        Now = today.AddDays(40);
        liveEvent.UpdateRun();
        Assert.Equal(EventState.Ending, liveEvent.State);
        ((IRankedEvent)liveEvent).Finish();
        Host.Run(1);
        Assert.True(liveEvent.Record!.ended);
        // Taken after the payment, so that the last check notices any further coin.
        int coins = Coins;
        Now = today;
        // One frame lets the game react to the jump back before the explicit check. If ended were
        // lost here, the same run could be finished and paid a second time.
        Host.Step();
        Assert.True(liveEvent.Record!.ended);
        liveEvent.UpdateRun();
        Host.Run(1);
        Assert.Equal((EventState.Unavailable, 1, coins), (liveEvent.State, liveEvent.Record!.version, Coins));
    }

    [Theory, MemberData(nameof(EventNames))]
    public void Opening_the_map_starts_the_event_and_its_button_opens_a_popup(EventName name)
    {
        Begin(name);
        // Unlike Announce, this leaves out UpdateRun, so it must be the map check below that
        // begins the run.
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [liveEvent.Kind] = [Config(1, LongRunHours, calendarEntry["config"]!).ToString()],
        });
        MapChecks.CheckForEvents();
        Assert.Equal(EventState.InProgress, liveEvent.State);
        if (liveEvent.IsOnMap) liveEvent.Open();
        Host.Run(1);
        // An event without a place on the map is not opened, and then no popup may appear either.
        Assert.Equal(liveEvent.IsOnMap, PopupManager.Instance.IsAnyPopupOpened());
        Assert.True(!liveEvent.IsOnMap || liveEvent.Title != "", "the list of what is on has no name for it");
        Assert.Empty(LoggedErrors);
    }

    /// <summary>Another popup covers the event's popup early or late in its opening show, and goes again.</summary>
    [Theory, MemberData(nameof(EventNames))]
    public void An_event_popup_can_be_closed_after_another_popup_has_covered_it(EventName name)
    {
        Begin(name);
        Announce(1);
        // An event that isn't on the map has no button there, so there is no popup to cover.
        if (!liveEvent.IsOnMap) return;
        foreach (float moment in (float[])[.2f, .6f, 1.2f, 2.5f])
        {
            Win(2);
            liveEvent.Open();
            Host.Run(moment);
            PopupManager.Instance.ShowPopupNow(PopupType.Settings);
            Host.Run(1);
            // The robot acts for the player and has to get the popups closed before the wait of 60
            // runs out. A popup that no longer reacts after being covered fails here.
            var robot = App.Own(new RobotPlayer());
            robot.Play();
            Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 60),
                $"{PopupManager.Instance.GetCurrentPopupType()} stays when covered after {moment} s");
            // The robot must stop before the next round, or it could tap the popup during the
            // opening show that is to be interrupted.
            robot.End();
        }
        Assert.Empty(LoggedErrors);
    }

    /// <summary>A new day brings popups that open by themselves, but not the one that the player has just closed.</summary>
    [Theory, MemberData(nameof(EventNames))]
    public void An_event_popup_left_open_over_midnight_opens_only_once(EventName name)
    {
        StartOnFreeMap(70);
        Begin(name);
        Announce(4000);
        if (!liveEvent.IsOnMap) return;
        liveEvent.Open();
        // Several popups may follow each other at the first opening. Five rounds of waiting and
        // closing clear them, so the next Open shows the popup that the test is about.
        for (int popup = 0; popup < 5; popup++)  // the introduction
        {
            Host.Run(3);
            PopupManager.Instance.CloseAllPopups();
        }
        Host.Run(1);
        liveEvent.Open();
        Host.Run(3);
        App.Input.Wheel(default, 0);  // the player is there
        Now += UntilTomorrow;
        Host.Run(2);
        PopupManager.Instance.CloseAllPopups();
        Assert.True(Host.RunUntil(() => !liveEvent.IsPopupOpen, 5));
        // This wait has to run out: the popup must not come back by itself after it was closed on
        // the new day.
        Assert.False(Host.RunUntil(() => liveEvent.IsPopupOpen, 2));
    }

    /// <summary>
    /// The window changes early or late in the popup's opening show. Some popups have another layout in a wide window.
    /// </summary>
    [Theory, MemberData(nameof(EventNames))]
    public void An_event_popup_can_be_closed_after_the_window_was_resized(EventName name)
    {
        Begin(name);
        Announce(1);
        if (!liveEvent.IsOnMap) return;
        // The moment is waited twice, once before the wide window and once before the narrow one,
        // so the second change can also fall into a layout that is still being built.
        foreach (float moment in (float[])[.2f, 1.2f, 3])
        {
            Win(2);
            liveEvent.Open();
            Host.Run(moment);
            App.Resize(1600, 900);
            Host.Run(moment);
            // This size stays for the following rounds, whose popups therefore open in a narrow
            // window and then change to a wide one.
            App.Resize(450, 975);
            var robot = App.Own(new RobotPlayer());
            robot.Play();
            Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 60),
                $"{PopupManager.Instance.GetCurrentPopupType()} stays in another window after {moment} s");
            robot.End();
        }
        Assert.Empty(LoggedErrors);
    }

    /// <summary>
    /// The server stops the event, or no longer announces it. Its screens then end as if the time were up.
    /// </summary>
    [Theory, MemberData(nameof(EventNames))]
    public void An_open_event_popup_can_be_closed_after_the_server_withdraws_the_event(EventName name)
    {
        Begin(name);
        foreach (bool isKilled in (bool[])[true, false])
        {
            // The second round uses version 2 because the first has killed version 1.
            Announce(isKilled ? 1 : 2);
            if (!liveEvent.IsOnMap) return;
            Win(2);
            liveEvent.Open();
            Host.Run(1.2f);
            // The kill comes as the same version with its switch set, while the other way leaves
            // the event with an empty list.
            if (isKilled) Announce(1, KillType.Soft);
            else EventsManager.Instance.SetEvents(new Dictionary<string, List<string>> { [liveEvent.Kind] = [] });
            // SetEvents alone doesn't check the run, so without this call the event would not yet
            // notice the empty list.
            liveEvent.UpdateRun();
            var robot = App.Own(new RobotPlayer());
            robot.Play();
            Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 60),
                $"{PopupManager.Instance.GetCurrentPopupType()} stays");
            robot.End();
        }
        Assert.Empty(LoggedErrors);
    }

    [Theory, MemberData(nameof(EventNames))]
    public void Shorter_lists_in_a_new_configuration_cause_no_errors_during_a_run(EventName name)
    {
        Begin(name);
        Announce(1);
        Win(2);
        // Drops the last entry of each list at any depth, so a list of five becomes four. Lists
        // with one entry are kept whole, so none becomes empty. ToArray is needed because the tree
        // must not change while Descendants is walking through it.
        foreach (var list in calendarEntry.Descendants().OfType<JArray>().Where(list => list.Count > 1).ToArray())
            list.Last!.Remove();
        // The version is the same, so the shorter lists reach a run that already has progress from
        // two wins.
        Announce(1);
        if (liveEvent.IsOnMap) liveEvent.Open();
        Host.Run(2);
        Assert.Empty(LoggedErrors);
    }

    /// <summary>There is a network again, but the server doesn't answer.</summary>
    [Theory]
    [InlineData(PopupType.RushHour, .6f)]
    [InlineData(PopupType.TreasureChest, 1.6f)]
    [InlineData(PopupType.Vedarudo, 1.6f)]
    public void The_screen_accepts_touches_again_soon_after_a_retry_gets_no_answer(PopupType popup,
        float secondsUntilFree)
    {
        BeginAllEvents();
        EventsManager.RushHourController.HasNeverSeenRushHour = false;
        // The popup has to open without a network to offer its retry button. The connection
        // returns only after that, just before the tap.
        Device.Instance.IsOnline = () => false;
        PopupManager.Instance.ShowPopupNow(popup);
        Host.Run(1.5f);
        Device.Instance.IsOnline = () => true;
        World.Line.FaultFor = _ => Fault.Silence;
        Host.Tap(App.Root.All<Button>().Last(button => button is { Name: "retry", IsVisible: true }));
        // Input must be blocked at first. Otherwise a tap without any effect would pass the test
        // as well.
        Assert.NotEmpty(App.Input.BlockReasons);
        Host.Run(secondsUntilFree);
        Assert.Empty(App.Input.BlockReasons);
    }

    [Theory]
    [InlineData(PopupType.RushHour)]
    [InlineData(PopupType.TreasureChest)]
    [InlineData(PopupType.Vedarudo)]
    [InlineData(PopupType.ShowLeaderboards)]
    [InlineData(PopupType.ChampionsLotteryLeaderboard)]
    [InlineData(PopupType.LegacyShop)]
    public void An_open_popup_notices_that_the_network_is_back(PopupType popup)
    {
        BeginAllEvents();
        EventsManager.RushHourController.HasNeverSeenRushHour = false;
        Device.Instance.IsOnline = () => false;
        PopupManager.Instance.ShowPopupNow(popup);
        Assert.True(Host.RunUntil(() => App.Root.Find<RetryButton>() != null, 3));
        Host.Run(1);
        Device.Instance.IsOnline = () => true;
        // Nothing is tapped here: the popup has to notice the connection by itself and take its
        // retry button away.
        Assert.True(Host.RunUntil(() => App.Root.Find<RetryButton>() == null, 3));
        // The same popup must still be in front, so closing it would not count as a recovery.
        Assert.Equal(popup, PopupManager.Instance.TypeInFront);
        Host.Run(1);
        Assert.Empty(App.Input.BlockReasons);
        Assert.Empty(LoggedErrors);
    }

    /// <summary>
    /// A minimal event whose UpdateRun only counts its calls, which shows how often a map check has
    /// reached it. Its end lies at the largest possible date, so its time is never up.
    /// </summary>
    private sealed class Unlisted() : LiveEvent((EventName)900, "unlisted", "")
    {
        public int Checked { get; private set; }
        public override DateTime EndTime => DateTime.MaxValue;
        public override void UpdateRun() => Checked++;
        protected override void OnEnabled(Owner subscriptions) { }
    }

    [Fact]
    public void An_event_outside_the_fixed_check_order_is_still_checked_on_the_map()
    {
        var unlisted = new Unlisted();
        EventsManager.Instance.Add(unlisted);
        MapChecks.CheckForEvents();
        // Exactly one call is expected, so an event that is checked twice on one visit fails as
        // well.
        Assert.Equal(1, unlisted.Checked);
    }

    [Theory, MemberData(nameof(EventNames))]
    public void Unreadable_configurations_are_ignored_and_a_hard_kill_stops_the_event(EventName name)
    {
        Begin(name);
        Announce(1);
        Win(1);
        // The first text repeats the running version. The second is valid JSON with a number where
        // the conditions should be an object, and the third is no JSON at all. Each of the two bad
        // ones must log one error and leave the run alone.
        EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
        {
            [liveEvent.Kind] =
            [
                Config(1, LongRunHours, calendarEntry["config"]!).ToString(),
                "{ \"Version\": 9, \"CustomConditions\": 7 }", "no json",
            ],
        });
        liveEvent.UpdateRun();
        Assert.Equal(EventState.InProgress, liveEvent.State);
        Assert.Equal(2, LoggedErrors.Count());
        // The two expected errors are removed, so the last check sees only what the hard kill and
        // the win after it have caused.
        Log.RecentLines.Clear();
        Announce(1, KillType.Hard);
        Assert.Equal((EventState.Unavailable, false), (liveEvent.State, liveEvent.isEventActive));
        Win(1);
        Assert.Empty(LoggedErrors);
    }

    [Theory, MemberData(nameof(EventNames))]
    public void No_event_popup_opens_over_a_level_when_the_events_time_is_up(EventName name)
    {
        Begin(name);
        Announce(1, hours: 1);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        // The map either opens a popup by itself or gives the player the turn; which of the two
        // depends on the event.
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsAnyPopupOpened()
            || Game.mapState == SelectLevelState.Player));
        // Removes what the map has opened, so a popup found at the end must have come during the
        // level.
        PopupManager.Instance.HideAllPopups();
        // The wait may have ended with a popup instead of the player's turn, so the state is set
        // by hand.
        Game.mapState = SelectLevelState.Player;
        Win(5);
        Game.StartLevel(70);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Host.Run(1);
        Game.ClearMapInteractions();
        // The run had one hour left, so it ends while the level is open.
        AdvanceTime(TimeSpan.FromHours(2));
        Assert.False(PopupManager.Instance.IsAnyPopupOpened(), $"{PopupManager.Instance.GetCurrentPopupType()}");
    }

    [Fact]
    public void Every_event_start_popup_is_listed_in_the_popup_queue()
    {
        // The queue names popups without their ending: the entry "RadizIvadureStart" matches a
        // class RadizIvadureStartPopup.
        var lines = JArray.Parse(App.Assets.ReadText("settings/PopupQueue.json")!)
            .Select(line => $"{line["popup"]}Popup");
        // Except works in one direction only: a start popup that isn't in the queue fails the
        // test, while a queue entry without such a class doesn't.
        Assert.Empty(Zimoweave.Subclasses.Of<EventStartPopup>().Select(popup => popup.Name).Except(lines));
    }

    /// <summary>Some events introduce themselves even to players who have already opened them.</summary>
    [Theory]
    [InlineData(EventName.RaceEvent, "tiny_sprint_start", false)]
    [InlineData(EventName.DavurezizEzir, "submarine_rise_start", false)]
    [InlineData(EventName.RadiviRozo, "flower_fest_start", true)]
    [InlineData(EventName.ZodedeDariduriRework, "zodede_dariduri_rework_start", true)]
    public void Some_events_skip_their_introduction_if_the_player_has_already_opened_them(EventName name,
        string introduction, bool isStillDue)
    {
        Begin(name);
        var popup = PopupQueue.Instance.Get(introduction)!;
        Announce(1);
        // The introduction must be due before the event is opened, or a false at the end would say
        // nothing about the opening.
        Assert.True(PopupQueue.Instance.IsDue(popup));
        // Version 2 is a new run, which the player opens directly without having seen its
        // introduction.
        Announce(2);
        liveEvent.Open();
        Assert.Equal(isStillDue, PopupQueue.Instance.IsDue(popup));
    }

    /// <summary>An introduction may wait for its turn until the event is over.</summary>
    [Theory]
    [InlineData(EventName.RaceEvent, "tiny_sprint_start")]
    [InlineData(EventName.NonStop, "nonstop_zimo_start")]
    public void An_event_that_is_over_no_longer_introduces_itself(EventName name, string introduction)
    {
        Begin(name);
        Announce(1);
        // Eight days outlast the 75 hours of the run, and no newer version is announced that could
        // make the introduction due again.
        AdvanceTime(TimeSpan.FromDays(8));
        Assert.False(PopupQueue.Instance.IsDue(PopupQueue.Instance.Get(introduction)!));
    }
}
