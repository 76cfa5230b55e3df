/*
 * Drives live events through awkward moments by moving the clock, restarting the game, cutting the
 * connection or replacing the announced configurations, and then checks states, records and coins.
 * A test starts one event with Begin or all of them with BeginAllEvents. SetRecord can put a score
 * straight into the record instead of playing for it. An event takes notice of a new time or
 * configuration in UpdateRun, which a test calls itself or reaches through Announce or
 * MapChecks.CheckForEvents, and Host.Run then gives popups and payments the time to happen.
 */
using Newtonsoft.Json;

/// <summary>Events that end, restart or are withdrawn at unusual moments: nothing that was won may be lost.</summary>
public sealed class EventTimingTests : EventTestBase
{
    /// <summary>
    /// Begins a run with the configuration of the game's own calendar. Its first popup counts as seen.
    /// </summary>
    private T Begin<T>(EventName name, int version = 1, double hours = 75) where T : LiveEvent
    {
        // Level, onboarding and offer data have to be in place before the announcement, because
        // Announce calls UpdateRun and the run begins right there.
        Player.SetLevelAndChapter(70, false);
        Player.Settings.onboardingCompleted = true;
        Player.EventConfigData.Init();
        Announce(name, Config(version, hours, CalendarConfig(name)));
        var liveEvent = Event<T>();
        liveEvent.Record!.justActivated = false;
        return liveEvent;
    }

    private static void SetRecord(LiveEvent liveEvent, string record)
    {
        // Only the fields named in the JSON are overwritten, so the version and the rest of the
        // record stay as the run left them.
        JsonConvert.PopulateObject(record, liveEvent.Record!);
        liveEvent.Record!.Save();
    }

    private static int SumCoins(IEnumerable<Reward> rewards) =>
        rewards.Where(reward => reward.type == Consumable.Coin).Sum(reward => reward.amount);

    /// <summary>The player taps "Done" before the progress bar has reached the milestones.</summary>
    [Fact]
    public void Milestones_not_yet_paid_are_paid_together_with_the_rank_prize()
    {
        var iceCreams = Begin<ZodedeDariduriEventController>(EventName.ZodedeDariduri, hours: 1);
        var milestones = iceCreams.EventData!.MilestoneRewards!;
        // A score written into the record passes the milestones without paying for them, so they
        // are still owed when the hour is over.
        SetRecord(iceCreams, """{ "iceCreamsCollected": 99999 }""");
        AdvanceTime(TimeSpan.FromHours(2));
        List<Reward>? rankPrize = null;
        iceCreams.Finish(won => rankPrize = won);
        Host.Run(1);
        Assert.Equal((milestones.Count, true), (iceCreams.PlayerData.currentMilestone, iceCreams.PlayerData.ended));
        // Compares the whole balance, so the test relies on a player who starts without coins, and
        // a prize paid twice would fail it too.
        Assert.Equal(SumCoins(rankPrize!) + SumCoins(milestones.SelectMany(milestone => milestone.Rewards)), Coins);
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null));
    }

    /// <summary>The player comes back after the end. Without any win (0) there is nothing to pay.</summary>
    [Theory, InlineData(2, true), InlineData(0, false)]
    public void A_full_chest_of_the_team_is_paid_though_its_player_comes_after_the_end(int wins, bool isPaid)
    {
        // The run is announced for 120 hours, yet this event is already Ending after 73, with 47
        // hours left before DateEnd.
        var chests = Begin<TreasureChestController>(EventName.TreasureChest, hours: 120);
        chests.ChooseMode(isSolo: false);
        chests.Chests[0].RequiredRank = 2;
        for (int i = 0; i < wins; i++) GameManager.OnBeforeEndGameFeatures.Raise(new LevelStats { passed = true });
        AdvanceTime(TimeSpan.FromHours(73));
        Assert.Equal(EventState.Ending, chests.State);
        chests.Open();
        // Without a win the wait has to run out, because no popup may turn up at any time during
        // it.
        Assert.Equal(isPaid, Host.RunUntil(() => App.Root.Find<RewardPopup>() != null, 8));
        Assert.Equal(isPaid, Coins > 0);
    }

    /// <summary>The old result stayed on the screen while the computer slept, and the next run has begun.</summary>
    [Fact]
    public void The_result_of_an_old_run_does_not_end_the_next_one()
    {
        var iceCreams = Begin<ZodedeDariduriEventController>(EventName.ZodedeDariduri, hours: 1);
        iceCreams.infoPopupShowFirstTime = false;
        AdvanceTime(TimeSpan.FromHours(2));
        iceCreams.Open();
        Host.Run(4);
        // Version 2 begins while the popup of version 1 is still open, so the tap below belongs to
        // a run that the record no longer holds. It may close the popup but must not end the new
        // run.
        Begin<ZodedeDariduriEventController>(EventName.ZodedeDariduri, version: 2);
        Host.Tap(App.Root.Find<ZodedeDariduriPopup>()!.Find<BigButton>("way on")!);
        Host.Run(2);
        Assert.Equal((2, EventState.InProgress, false),
            (iceCreams.PlayerData.version, iceCreams.State, PopupManager.Instance.IsAnyPopupOpened()));
    }

    /// <summary>Otherwise the result would come after every level for as long as the server doesn't answer.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_result_without_a_server_reply_is_shown_once_and_again_with_the_reply(bool hasNetwork)
    {
        StartOnFreeMap(70);
        var cones = Begin<ZodedeDariduriReworkController>(EventName.ZodedeDariduriRework, hours: 1);
        SetRecord(cones, """{ "Score": 99999 }""");
        Host.Run(1);
        // Requests fail in both cases; in the second one the device also reports that it is
        // offline.
        World.Line.FaultFor = _ => Fault.NoConnection;
        if (!hasNetwork) Device.Instance.IsOnline = () => false;
        AdvanceTime(TimeSpan.FromHours(2));
        // Plays one return to the map: checks the run, lets the next popup open unless one is open
        // already, and notes whether it was the result. The popups are closed only after that, so
        // that the next visit starts with an empty screen.
        bool VisitMapAndCheckPopup()
        {
            cones.UpdateRun();
            if (!PopupManager.Instance.IsAnyPopupOpened()) Game.TryRunNext();
            Host.Run(5);
            bool isShown = App.Root.Find<ZodedeDariduriReworkPopup>() != null;
            PopupManager.Instance.CloseAllPopups();
            Host.Run(1);
            return isShown;
        }

        // The tuple is evaluated from left to right, so ended is read after both visits: showing
        // the result without a reply must not end the run.
        Assert.Equal((true, false, false), (VisitMapAndCheckPopup(), VisitMapAndCheckPopup(), cones.PlayerData.ended));
        World.Line.FaultFor = _ => Fault.None;
        Device.Instance.IsOnline = () => true;
        // A request has to succeed first. The wait then lasts until the game knows the events
        // bucket, without which the result would not come back.
        SendRequest(Web.CheckDatabaseAvailability());
        Assert.True(Host.RunUntil(() => Web.Knows(Buckets.Events)));
        Assert.Equal((true, true), (VisitMapAndCheckPopup(), cones.PlayerData.ended));
        Assert.True(Coins > 0);
    }

    /// <summary>The card with the goodbye can be left in several ways.</summary>
    [Theory, InlineData("play"), InlineData("close"), InlineData("")]
    public void The_honey_event_says_goodbye_only_once_to_a_player_without_a_jar(string button)
    {
        var honey = Begin<RadizIvadureController>(EventName.RadizIvadure, hours: 1);
        AdvanceTime(TimeSpan.FromHours(2));
        honey.Open();
        Host.Run(2);
        // The third way out is the back key, for which there is no button to tap.
        if (button == "") App.Input.BackKey.Raise();
        else Host.Tap(App.Root.Find<RadizIvadureStartPopup>()!.Find<Button>(button)!);
        Host.Run(2);
        Assert.Equal((EventState.Unavailable, true), (honey.State, honey.PlayerData.ended));
    }

    [Fact]
    public void A_chain_offer_that_the_server_no_longer_lists_survives_a_restart()
    {
        // The save holds version 5 when the game restarts, and afterwards only version 4 is
        // announced. The record must keep the 5 and go on running instead of falling back.
        var chain = Begin<ChainOfferController>(EventName.ChainOffer, version: 5);
        Host.Run(1);
        QuitAndRestart();
        World = LocalServer.Open();
        chain = Begin<ChainOfferController>(EventName.ChainOffer, version: 4);
        Assert.Equal((5, EventState.InProgress), (chain.PlayerData.version, chain.State));
    }

    /// <summary>After the withdrawal no event may act as if it still ran.</summary>
    [Fact]
    public void Events_withdrawn_in_the_middle_of_a_level_cause_no_errors()
    {
        BeginAllEvents();
        foreach (var liveEvent in EventsManager.Instance.All) liveEvent.Record?.justActivated = false;
        // Cleared only after the start, so that lines logged while the events began don't count in
        // the check at the end.
        Log.RecentLines.Clear();
        var hand = RobotHand.StartLevel(Host, TenByTenLevel);
        // Without event objects on the board the withdrawal would have nothing to disturb, and the
        // test would prove nothing.
        Assert.NotEmpty(hand.Board.EventObjects);
        // Each kind stays in the dictionary but gets an empty list, which withdraws its runs. The
        // map check makes the events notice this while the board is still open.
        EventsManager.Instance.SetEvents(
            EventsManager.Instance.All.ToDictionary(liveEvent => liveEvent.Kind, _ => new List<string>()));
        MapChecks.CheckForEvents();
        hand.Solve();
        Assert.True(Host.RunUntil(() => Game.levelStats.passed, 20));
        Host.Run(2);
        Assert.DoesNotContain(Log.RecentLines, line => line.StartsWith("error", StringComparison.Ordinal));
    }

    /// <summary>Events show themselves before the board opens, and then fly to their counters above it.</summary>
    [Fact]
    public void Events_in_a_level_cover_neither_each_other_nor_the_board()
    {
        App.Resize(720, 1280);
        BeginAllEvents();
        foreach (var liveEvent in EventsManager.Instance.All) liveEvent.Record?.justActivated = false;
        Event<DavurezizEzirEventController>().PlayerData.progress = 1;
        Event<ZoruzaDoduEventController>().PlayerData.Progress = 1;
        Player.Levels.currentLevel = TenByTenLevel - 1;
        Game.StartLevel(TenByTenLevel - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        // So soon after the board is ready the counters are still in flight, as children of the
        // root in the layer for flying items. A second later they must have landed.
        Host.Run(.4f);
        var flyingCounters = App.Root.Children.Where(node => node.OverlayOrder == ScreenLayers.FlyingItem)
            .Select(node => node.Bounds).ToArray();
        Assert.Equal(3, flyingCounters.Length);
        // Compares each counter with those before it, so three counters make three pairs: 1 with
        // 0, then 2 with 0 and 1.
        for (int i = 1; i < flyingCounters.Length; i++)
            Assert.DoesNotContain(flyingCounters[..i], other => other.IntersectsWith(flyingCounters[i]));

        Host.Run(1);
        Assert.Empty(App.Input.BlockReasons);
        var counters = App.Root.Find<EventCounters>()!;
        // A counter that is still fading in has an opacity below 1 and would not be counted.
        Assert.Equal(6, counters.Children.Count(counter => counter.IsVisible && counter.Opacity == 1));
        Assert.True(counters.Bounds.Bottom < App.Root.Find<BoardView>()!.Bounds.Top);
        // In the wide window the counters must also stay clear of the keys, so their bottom edge
        // is compared with the highest key.
        App.Resize(1440, 900);
        Host.Run(1);
        var keys = App.Root.Find<CrossButtonHelper>()!.All<KeyCap>();
        Assert.True(counters.Bounds.Bottom < keys.Min(key => key.Bounds.Top));
    }

    [Fact]
    public void No_event_shows_itself_over_a_lesson_in_the_level()
    {
        BeginAllEvents();
        foreach (var liveEvent in EventsManager.Instance.All) liveEvent.Record?.justActivated = false;
        // With the other lessons completed, the one about two lives is the only one that can
        // appear. Init follows so that the new list is taken up.
        Player.Tutorials.CompletedTutorialsIds =
            [.. Enum.GetValues<TutorialType>().Where(type => type != TutorialType.TwoLives)];
        Player.Tutorials.Init();
        int level = 70;
        // Searches upwards from 70 for a level with two lives, so the test doesn't depend on a
        // fixed level number.
        for (Game.LoadLevel(level); !Game.LevelModel!.IsTwoLives; Game.LoadLevel(level)) level++;
        // StartLevel takes a number one lower than LoadLevel: if LoadLevel(75) finds the two
        // lives, StartLevel(74) begins that level.
        Player.Levels.currentLevel = level - 1;
        Game.StartLevel(level - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => Player.Tutorials.Showing?.tutorialType == TutorialType.TwoLives));
        Host.Run(.4f);
        Assert.DoesNotContain(App.Root.Children, node => node.OverlayOrder == ScreenLayers.FlyingItem);
    }

    /// <summary>One reply of the server names none of the events, and the next one names them again.</summary>
    [Theory, InlineData(true, false), InlineData(true, true), InlineData(false, true)]
    public void A_single_server_reply_without_events_does_not_end_running_events(bool isInLevel, bool isNull)
    {
        BeginAllEvents();
        foreach (var liveEvent in EventsManager.Instance.All) liveEvent.Record?.justActivated = false;
        // ToList makes copies before SetEvents replaces the configurations, so that the same texts
        // can be announced again below.
        var texts = EventsManager.Instance.All.ToDictionary(liveEvent => liveEvent.Kind,
            one => EventsManager.GetConfigTexts(one).ToList());
        // Only events that are active before the empty reply have to be active after it.
        LiveEvent[] running = [.. EventsManager.Instance.All.Where(liveEvent => liveEvent.isEventActive)];
        var hand = isInLevel ? RobotHand.StartLevel(Host, TenByTenLevel) : null;
        EventsManager.Instance.SetEvents(
            texts.Keys.ToDictionary(kind => kind, _ => isNull ? null! : new List<string>()));
        MapChecks.CheckForEvents();
        hand?.Solve();
        Host.Run(3);
        hand?.Board.End();
        // The level is over by now and the events are listed again with unchanged versions. The
        // check below has to find the old runs, not begin others.
        EventsManager.Instance.SetEvents(texts);
        MapChecks.CheckForEvents();
        Assert.All(running, liveEvent => Assert.True(liveEvent.isEventActive, $"{liveEvent.Name}"));
    }

    /// <summary>The clock is wrong by less than a day, as happens with two operating systems on one computer.</summary>
    [Fact]
    public void Setting_the_clock_back_to_before_the_start_does_not_end_an_event()
    {
        var cones = Begin<ZodedeDariduriReworkController>(EventName.ZodedeDariduriRework);
        var hand = RobotHand.StartLevel(Host, TenByTenLevel);
        // The run began an hour ago, so three hours back is two hours before its start. The four
        // hours added later leave the clock one hour ahead of where it was.
        Now -= TimeSpan.FromHours(3);
        cones.UpdateRun();
        hand.Board.End();
        cones.UpdateRun();
        Now += TimeSpan.FromHours(4);
        cones.UpdateRun();
        Assert.Equal((EventState.InProgress, false), (cones.State, cones.PlayerData.ended));
    }
}
