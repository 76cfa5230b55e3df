/*
 * Plays the weekly leaderboard in a simulated game, with a controllable clock, network and server,
 * and checks scores, ranks, popups and prizes. A typical week begins with StartWeek and gets its
 * points from WinForPoints; AdvanceTime then carries it past its end, and Weekly.Finish or the
 * opened popup settles it with the server. Replies only arrive while the host runs, so the
 * Host.Run and RunUntil calls between the steps are part of each scenario. ReplyWithRows skips the
 * network and hands rows straight to the manager. Two tests at the top cover matchmaking by score,
 * which the weekly leaderboard shares with other events.
 */
using Newtonsoft.Json;

/// <summary>Leaderboards: who is ranked together, in which order, and how the weekly one begins and ends.</summary>
public sealed class LeaderboardTests : EventTestBase
{
    /// <summary>
    /// These properties look their object up again at each use, so an assertion after
    /// LoadFromDatabase reads what the player has then, not something remembered from before.
    /// </summary>
    private static WeeklyLeaderboardManager Week => Player.WeeklyLeaderboard;
    private static WeeklyLeaderboardController Weekly => Event<WeeklyLeaderboardController>();
    private static LeaderboardPlayerStats Stats => Player.WeeklyLeaderboard.WeeklyPlayerStats;

    /// <summary>
    /// Each pair is a bucket number and the score that must be exceeded to get into it. The wait of
    /// 10 minutes is what the matchmaking test steps over with its 11 minutes.
    /// </summary>
    private static MatchmakingConfig Buckets(params (int Bucket, int Above)[] buckets) => new()
    {
        WidenAfterMinutes = 10,
        Events = [new() { Event = EventName.RaceEvent, Buckets = buckets.ToDictionary(b => b.Bucket, b => b.Above) }],
    };

    [Theory]
    [InlineData(0, 1, "1,2,3")]
    [InlineData(50, 1, "1,2,3")]  // a score has to be above the threshold, not just equal
    [InlineData(51, 2, "2,3,1")]
    [InlineData(201, 3, "3,2,1")]
    [InlineData(-1, null, "7")]
    public void Players_are_matched_by_the_bucket_of_their_score(int score, int? bucket, string order)
    {
        // The threshold of -1 lets a score of 0 into bucket 1, while -1 itself isn't above it and
        // gets no bucket. A score of 51 exceeds both -1 and 50 and gets the higher bucket, 2.
        var config = Buckets((1, -1), (2, 50), (3, 200));
        Assert.Equal(bucket, config.ResolveBucket(EventName.RaceEvent, score));
        // The player's own bucket comes first, then the others by distance; from bucket 2, where 1
        // and 3 are equally near, 3 is tried before 1. Bucket 7 isn't in the config, so its order
        // is only itself.
        Assert.Equal(order, config.GetCategoryOrder(EventName.RaceEvent, bucket ?? 7));
        // The killswitch takes the bucket away even from scores that had one a moment ago.
        config.Killswitch = 1;
        Assert.Null(config.ResolveBucket(EventName.RaceEvent, score));
    }

    [Fact]
    public void Matchmaking_averages_the_last_three_runs_and_waits_again_in_each_new_run()
    {
        var progress = SaveSystem.GetData<EventProgressData>();
        SaveSystem.GetData<EventConfigData>().MatchmakingConfig = Buckets((1, -1));
        progress.AddScore(EventName.RaceEvent, 90);
        // The sum is divided by three even when fewer runs exist: a single run of 90 counts as 90
        // / 3 = 30.
        Assert.Equal(30, progress.GetBucketingScore(EventName.RaceEvent));
        // Three more runs push the 90 out: (20 + 30 + 40) / 3 = 30. If it still counted, the
        // result would be higher.
        foreach (int score in new[] { 20, 30, 40 }) progress.AddScore(EventName.RaceEvent, score);
        Assert.Equal(30, progress.GetBucketingScore(EventName.RaceEvent));
        Assert.True(progress.IsWaitingToJoinMatchmaking(EventName.RaceEvent, 1));
        // One minute more than WidenAfterMinutes, so the wait of run 1 is over. Run 2 has a wait
        // of its own and starts it from the beginning.
        Now = Now.AddMinutes(11);
        Assert.False(progress.IsWaitingToJoinMatchmaking(EventName.RaceEvent, 1));
        Assert.True(progress.IsWaitingToJoinMatchmaking(EventName.RaceEvent, 2));
    }

    /// <summary>
    /// Goes through several replies in a row, each building on the rows that the one before has
    /// left. The player's own row and the debug row don't come from the server and have to survive
    /// every reply.
    /// </summary>
    [Fact]
    public void A_server_reply_replaces_the_old_rows_and_a_broken_row_is_ignored()
    {
        StartWeek();
        Stats.Score = 70;
        ReplyWithRows(("a", 70), ("b", 80_000), ("c", 70));
        // The 80,000 of b is capped at 50,000. Among the three with 70 points the player comes
        // first, then a and c in the order of the reply.
        Assert.Equal(["b 50000", "me 70", "a 70", "c 70"], ShownRows());
        // Seats keep the order of arrival (me, a, b, c) whatever the scores are, so the ranks read
        // 2, 3, 1, 4 instead of ascending.
        Assert.Equal([2, 3, 1, 4], Week.Seats.Take(4).Select(seat => seat.Rank));
        Week.AddOrUpdateEntry(new() { ID = "debug_1", name = "debug", score = 71 });
        // The reply has three traps: a and b are missing and must vanish, the player's own row
        // carries an outdated 5 that must not replace the local 70, and the text of the last row
        // can't be parsed.
        ReplyWithRows(("c", 90), (Player.playerID, 5), ("bad", null));
        Assert.Equal(["c 90", "debug 71", "me 70"], ShownRows());
        // Standings also count the places without points, which ShownRows leaves out: 12 places,
        // of which three have a score.
        Assert.Equal((3, 12), (Week.GetPlayerRank(), Week.Standings.Count));
        // A row with an empty name is shown under a general name from the game's texts.
        ReplyWithRows(("", 95));
        Assert.Equal([$"{Text.LiveOps("clash_somebody")} 95", "debug 71", "me 70"], ShownRows());
        ReplyWithRows();  // the last player of the server has left
        Assert.Equal(["debug 71", "me 70"], ShownRows());
    }

    [Fact]
    public void Points_without_a_leaderboard_get_one_at_the_next_start()
    {
        // Only the request for a leaderboard fails, so the points are stored locally while the
        // week stays without an ID.
        World.Line.FaultFor = path => path == "core/getLeaderboards" ? Fault.ServerError : Fault.None;
        StartWeek();
        WinForPoints(1);
        Host.Run(1);
        Assert.Equal("", Stats.LeaderboardId);
        World.Line.FaultFor = _ => Fault.None;
        // The next regular exchange with the server has to make up for the failed request; no
        // further win is needed.
        SendRequest(Web.UpdateCompetitiveData());
        Assert.NotEqual("", Stats.LeaderboardId);
    }

    /// <summary>
    /// Gives the rows in ranking order as "name score", with "me" for the player. Rows with 0
    /// points are dropped, so the empty places of the board don't clutter the expected values.
    /// </summary>
    private static string[] ShownRows() => [.. Week.GetSortedEntries().Where(row => row.score > 0)
        .Select(row => $"{(row.me ? "me" : row.name)} {row.score}")];

    /// <summary>
    /// Builds the nested form the manager reads: "players" is a JSON text whose values are JSON
    /// texts themselves, one for each player ID. A score of null produces "{[", which isn't valid
    /// JSON, to play a damaged row.
    /// </summary>
    private static void ReplyWithRows(params (string Id, int? Score)[] rows) => Week.FromDatabaseFormat(new()
    {
        ["players"] = JsonConvert.SerializeObject(rows.ToDictionary(row => row.Id,
            row => row.Score is { } score ? JsonConvert.SerializeObject(new { name = row.Id, score }) : "{[")),
    });

    // ---- the week

    private static void StartWeek()
    {
        Player.SetLevelAndChapter(40, false);
        // UpdateRun is what begins the week; the level has to be set before it.
        Weekly.UpdateRun();
    }

    /// <summary>
    /// The map must tell the player again that the week is over, because the new week gives no points until the old one
    /// is paid.
    /// </summary>
    [Fact]
    public void The_end_of_a_week_is_shown_again_once_the_network_is_back()
    {
        StartWeek();
        WinForPoints(7);
        Host.Run(1);
        // Clears what the start and the wins have left on the map, so that the next check only
        // sees the end of the week.
        Game.ClearMapInteractions();
        Device.Instance.IsOnline = () => false;
        AdvanceTime(TimeSpan.FromDays(8));
        Assert.True(Game.HasMapInteraction());
        Assert.True(IsShownOnMap());  // the player has chosen something else before it was shown
        // Finish can't reach the server here, so nothing is paid. The result then counts as seen
        // for as long as the device stays offline, both for the popup queue and for the map.
        Weekly.Finish();  // the player has opened the leaderboard while the result was waiting for its turn
        Assert.False(PopupQueue.Instance.IsDue(PopupQueue.Instance.Get("weekly_leaderboard")!));
        Assert.False(IsShownOnMap());  // the map doesn't tell it a second time
        Device.Instance.IsOnline = () => true;
        Assert.True(IsShownOnMap());
    }

    /// <summary>
    /// Acts as well as asks: it empties the map's interactions and calls UpdateRun, so a true
    /// result means that this very call has announced the end of the week. Calling it twice in a
    /// row is therefore not the same as calling it once.
    /// </summary>
    private static bool IsShownOnMap()
    {
        Game.ClearMapInteractions();
        Weekly.UpdateRun();
        return Game.HasMapInteraction();
    }

    /// <summary>Opened with its button in the bar, the popup has no close button.</summary>
    [Theory, InlineData(Fault.NoConnection), InlineData(Fault.Silence)]
    public void The_end_of_a_week_can_be_closed_while_the_server_is_silent(Fault fault)
    {
        StartWeek();
        WinForPoints(7);
        Host.Run(1);
        AdvanceTime(TimeSpan.FromDays(8));
        // The fault begins only after the points have been sent, so the week has a proper
        // leaderboard and just its settlement fails.
        World.Line.FaultFor = _ => fault;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards, BottomButton.FromBar);
        Host.Run(5);
        // By now the popup has tried for five seconds. Escape has to work without an answer, as
        // there is no close button to fall back on.
        Host.Press(Key.Escape);
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    /// <summary>The server is slow, so the player can leave before the prize has come.</summary>
    [Theory, InlineData(1.8f), InlineData(6)]
    public void The_prize_of_a_week_is_paid_and_shown_once_if_its_result_is_closed_early(float seconds)
    {
        StartWeek();
        WinForPoints(300);
        Host.Run(1);
        AdvanceTime(TimeSpan.FromDays(8));
        // With a delay of 2 seconds, closing after 1.8 comes before the first reply can have
        // arrived, and closing after 6 comes well after it.
        World.Line.ReplyDelay = 2;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards, BottomButton.FromBar);
        Host.Run(seconds);
        Host.Press(Key.Escape);
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null, 12));
        // The coins are already there when the reward popup appears. The same check after
        // "continue" and 12 more seconds shows that neither the popup nor a late reply pays again.
        Assert.Equal(500, Coins);
        TapIn<RewardPopup>("continue");
        Host.Run(12);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.Equal(500, Coins);
    }

    /// <summary>
    /// Here the device is online but the server can't be reached. The map must stay silent until a
    /// request has succeeded, since showing the result earlier would lead to another failure.
    /// </summary>
    [Fact]
    public void The_end_of_a_week_is_shown_again_once_the_server_answers()
    {
        StartWeek();
        WinForPoints(7);
        Host.Run(1);
        AdvanceTime(TimeSpan.FromDays(8));
        World.Line.FaultFor = _ => Fault.NoConnection;
        Weekly.Finish();
        Host.Run(1);
        Assert.False(IsShownOnMap());
        Host.Run(1);
        World.Line.FaultFor = _ => Fault.None;
        Assert.False(IsShownOnMap());  // asks the server
        // The check above has sent the request, but its reply needs a running host. Only the
        // following check can therefore find the week ready to be shown.
        Host.Run(1);
        Assert.True(IsShownOnMap());
    }

    [Fact]
    public void Points_won_while_the_clock_was_a_year_ahead_count_for_the_real_week()
    {
        var realTime = Now;
        Now = Now.AddYears(1);
        StartWeek();
        WinForPoints(1);
        Host.Run(1);
        int points = Stats.Score;
        Now = realTime;
        // Back at the real time, UpdateRun has to notice that the stored week lies too far ahead.
        // It keeps the points but drops the leaderboard ID, which belonged to the week of the
        // wrong year.
        Weekly.UpdateRun();
        Assert.Equal((points, ""), (Stats.Score, Stats.LeaderboardId));
        Assert.InRange((Weekly.EndTime - realTime).TotalDays, 0, 7);
    }

    /// <summary>
    /// Raises the event of a won level without playing it. Each win is worth 10 points for the
    /// weekly leaderboard, so 7 wins give 70 and 300 give 3000. The points reach the server only
    /// once the host runs.
    /// </summary>
    private static void WinForPoints(int levels)
    {
        for (int i = 0; i < levels; i++) GameManager.OnBeforeEndGameCore.Raise(new LevelStats { passed = true });
    }

    /// <summary>
    /// The number is year * 10000 + month * 100 + week, and a new week of the month starts on
    /// Sunday. 18 December 2026 lies after the Sundays 6 and 13, so it is in week 3: 20261203.
    /// </summary>
    [Theory]
    [InlineData("2026-12-18", 20261203)]
    [InlineData("2026-08-01", 20260801)]  // a Saturday: the next day begins the second week of the month
    [InlineData("2026-08-02", 20260802)]
    public void A_weeks_version_number_consists_of_year_month_and_week(string day, int version) => Assert.Equal(version,
        WeeklyLeaderboardManager.GetNewVersion(DateTime.Parse(day, System.Globalization.CultureInfo.InvariantCulture)));

    [Fact]
    public void A_week_with_points_waits_for_the_player_and_is_paid_once()
    {
        // the end is known before the player's first week has begun
        Assert.Equal(new DateTime(2026, 3, 9), Weekly.EndTime);
        StartWeek();
        Assert.Equal(new DateTime(2026, 3, 9), Week.ResetDateTime);
        AdvanceTime(TimeSpan.FromDays(5));  // nothing was won, so the next week begins by itself
        Weekly.UpdateRun();
        Assert.Equal(new DateTime(2026, 3, 16), Week.ResetDateTime);
        WinForPoints(300);
        GameManager.OnBeforeEndGameCore.Raise(new LevelStats());  // a lost level
        Host.Run(1);
        int score = Stats.Score;
        Assert.Equal((3000, 1), (score, Week.GetPlayerRank()));

        AdvanceTime(TimeSpan.FromDays(8));
        // The week has ended but isn't paid yet, so this win may change neither the score nor the
        // state.
        WinForPoints(1);  // too late
        Assert.Equal((EventState.Ending, score), (Weekly.State, Stats.Score));
        World.Line.FaultFor = _ => Fault.NoConnection;
        // Starts as an empty list and not as null, so that the null below proves that the callback
        // was called and reported the failure.
        List<Reward>? paidRewards = [];
        Weekly.Finish(won => paidRewards = won);
        Host.Run(1);
        Assert.Null(paidRewards);
        World.Line.FaultFor = _ => Fault.None;
        Weekly.Finish(won => paidRewards = won);
        // A second Finish while the first still waits for its reply, and a third after the
        // payment, must not pay again or end the new week.
        Weekly.Finish();
        Host.Run(1);
        Weekly.Finish();
        Host.Run(1);
        Assert.Equal((4, 500, 0, EventState.InProgress), (paidRewards!.Count, Coins, Stats.Score, Weekly.State));
        // The paid week is entered as a run for matchmaking: 3000 / 3 = 1000. The week without
        // points before it adds nothing.
        Assert.Equal(1000, SaveSystem.GetData<EventProgressData>().GetBucketingScore(EventName.WeeklyLeaderboard));
    }

    /// <summary>A Sunday has the same version number as the week after it.</summary>
    [Fact]
    public void A_player_who_first_scores_on_a_Sunday_gets_a_new_leaderboard_on_Monday()
    {
        Now = new(2026, 3, 8, 12, 0, 0, DateTimeKind.Utc);
        StartWeek();
        WinForPoints(1);
        Host.Run(1);
        // 8 March is a Sunday, so its version is already 20260302, though its week ends on Monday
        // the 9th. The version stays the same across that change, so it can't tell the two weeks
        // apart, and only the leaderboard ID shows that a new one was given.
        var (board, version) = (Stats.LeaderboardId, Week.Version);
        AdvanceTime(TimeSpan.FromDays(1));
        Weekly.Finish();
        Host.Run(1);
        Game.ClearMapInteractions();
        WinForPoints(1);
        Host.Run(1);
        Assert.Equal(version, Week.Version);
        Assert.NotEqual(board, Stats.LeaderboardId);
        AdvanceTime(TimeSpan.FromDays(7));
        Assert.True(Game.HasMapInteraction());  // the map shows how the week ended
    }

    /// <summary>
    /// Positions are rounded to whole pixels. If the card's width depended on its rounded position, the card would
    /// change in every frame.
    /// </summary>
    [Fact]
    public void The_width_of_the_leaderboard_card_stays_constant_in_a_wide_window()
    {
        StartWeek();
        App.Resize(2560, 1369);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards, "bottom_bar");
        Host.Run(3);
        var card = App.Root.Find<PopupCard>()!;
        // Measured when the popup has settled; one more step and paint must not move the width at
        // all, so the comparison is exact.
        float widthBefore = card.ActualSize.X;
        Host.Step();
        Host.Paint();
        Assert.Equal(widthBefore, card.ActualSize.X);
    }

    [Fact]
    public void The_podium_is_higher_in_a_wide_window_and_then_gets_its_old_size_back()
    {
        StartWeek();
        WinForPoints(1);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards, "bottom_bar");
        Host.Run(3);
        var winner = App.Root.Find<Podium>()![1];
        // Remembers the bounds at the default size. The last resize must lead back to exactly
        // these, so nothing from the wide layout may be left over.
        var boundsBefore = winner.Bounds;
        App.Resize(1440, 900);
        Host.Run(1);
        Assert.InRange(winner.Bounds.Height, App.ScreenSize.Y / 2, App.ScreenSize.Y);
        App.Resize(450, 975);
        Host.Run(1);
        Assert.Equal(boundsBefore, winner.Bounds);
    }

    /// <summary>In half a screen, the stadium is beside the list before the server has told who stands in it.</summary>
    [Theory, InlineData(1100, 900), InlineData(958, 1040), InlineData(450, 975)]
    public void The_card_stays_as_it_is_when_the_players_come(int width, int height)
    {
        App.Resize(width, height);
        StartWeek();
        WinForPoints(1);
        // At 1 second the reply is still on its way and there is no podium; 3 seconds later it has
        // come. The bounds are taken in between, so any shift caused by the players would show.
        World.Line.ReplyDelay = 1.2f;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards, "bottom_bar");
        Host.Run(1);
        var card = App.Root.Find<PopupCard>()!;
        var (cardBefore, stadiumBefore) = (card.Bounds, card.Find<Stadium>()!.Bounds);
        Assert.Null(card.Find<Podium>());
        Host.Run(3);
        Assert.NotNull(card.Find<Podium>());
        Assert.Equal((cardBefore, stadiumBefore), (card.Bounds, card.Find<Stadium>()!.Bounds));
    }

    [Fact]
    public void The_stadium_is_beside_the_list_also_if_the_network_comes_back_later()
    {
        App.Resize(1100, 900);
        StartWeek();
        bool isOnline = false;
        // The lambda reads the local variable at each call, so changing the variable brings the
        // network back while the popup is open.
        Device.Instance.IsOnline = () => isOnline;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards, "bottom_bar");
        Host.Run(2);
        Assert.Null(App.Root.Find<Stadium>());
        isOnline = true;
        Assert.True(Host.RunUntil(() => App.Root.Find<LeaderboardUi>() != null, 15));
        Host.Run(1);
        Assert.True(App.Root.Find<Stadium>()!.Bounds.Right < App.Root.Find<LeaderboardUi>()!.Bounds.Left);
    }

    /// <summary>In a wide window the stadium lies beside the card.</summary>
    [Theory, InlineData(true, false), InlineData(false, false), InlineData(false, true)]
    public void The_back_key_or_a_tap_beside_the_card_closes_the_weekly_leaderboard(bool byKey, bool isWide)
    {
        StartWeek();
        WinForPoints(1);
        if (isWide) App.Resize(1920, 1059);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards, "bottom_bar");
        Host.Run(3);
        // the players on the podium aren't "beside the card"
        if (isWide) Host.Tap(App.Root.Find<Podium>()!.Find<Portrait>()!);
        // Gives a wrongly accepted tap on the podium time to close the popup before the check that
        // it is still open.
        Host.Run(1);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.ShowLeaderboards));
        if (byKey) Host.Press(Key.Escape);
        else Host.Click(isWide ? new Vector2(10, 10) : App.Root.Find<LeaderboardUi>()!.All<Portrait>()
            // a row that is scrolled out of sight, below the card
            .First(face => face.Bounds.Top > App.Root.Find<PopupCard>()!.Bounds.Bottom).Center);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 1));
    }

    [Fact]
    public void Enter_closes_a_weekly_leaderboard_that_has_opened_by_itself()
    {
        StartWeek();
        // No origin is passed, which stands for a popup that opened by itself; the other tests
        // pass the button in the bar.
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards);
        Host.Run(3);
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 1));
    }

    [Fact]
    public void A_week_that_ends_while_its_leaderboard_is_open_is_paid_and_closes()
    {
        StartWeek();
        WinForPoints(300);
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards, "bottom_bar");
        Host.Run(3);
        // The end comes while the popup is on screen. It has to settle the week on its own,
        // without a call of Finish.
        AdvanceTime(TimeSpan.FromDays(6));
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>()?.Find<BigButton>("continue")?.IsVisible == true));
        Assert.Equal(500, Coins);
        Assert.Equal(Text.LiveOps("event_ended"), App.Root.Find<TimePill>()!.Find<TimeLeft>()!.Text);
        Host.Tap(App.Root.Find<RewardPopup>()!.Find<BigButton>("continue")!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        Assert.False(PopupQueue.Instance.IsDue(PopupQueue.Instance.Get("weekly_leaderboard")!));
    }

    /// <summary>The next week has begun by then, in which the player has no points yet.</summary>
    [Fact]
    public void The_result_of_a_week_stays_after_another_popup_has_covered_it()
    {
        StartWeek();
        WinForPoints(300);
        AdvanceTime(TimeSpan.FromDays(6));
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards);
        TapIn<RewardPopup>("continue");
        Host.Run(1.5f);
        var result = App.Root.Find<Ranking>()!;
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(1);
        // Compares the Ranking object itself, not only its presence: a rebuilt one would show the
        // new week, which is already in progress and has no points.
        Assert.Equal((EventState.InProgress, result), (Weekly.State, App.Root.Find<Ranking>()));
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened(), 4));
    }

    [Fact]
    public void The_winner_stands_on_the_podium_before_their_prize_flies_from_there()
    {
        StartWeek();
        WinForPoints(300);
        AdvanceTime(TimeSpan.FromDays(6));
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards);
        var popup = App.Root.Find<ShowLeaderboardsPopup>()!;
        // The box of the prize is a direct child of the popup while it flies. At that moment the
        // winner must be fully visible and at rest, so that the prize has somebody to start from.
        Assert.True(Host.RunUntil(() => popup.Children.OfType<RewardBoxSkin>().Any()));
        var winner = popup.Find<Podium>()![1];
        Assert.Equal((1, 0), (winner.Opacity, winner.Translation.Y));
    }

    /// <summary>A late answer of the server shows the other players again, but must not repeat the leap.</summary>
    [Theory, InlineData(0), InlineData(5)]
    public void A_player_who_reaches_the_top_three_leaps_onto_the_podium_once(int replyDelay)
    {
        StartWeek();
        WinForPoints(300);
        Host.Run(1);
        // With 3000 points the player is first, so a remembered rank of 7 makes the climb into the
        // top three look new.
        Stats.PreviousRank = 7;
        World.Line.ReplyDelay = replyDelay;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards);
        var popup = App.Root.Find<ShowLeaderboardsPopup>()!;
        // During the leap a portrait hangs directly under the ranking, and the one on the podium
        // is hidden, so that the player isn't seen twice.
        bool IsLeaping() => popup.Find<Ranking>()?.Children.OfType<Portrait>().Any() == true;
        Node Winner() => popup.Find<Podium>()![1].Find<Portrait>()!.Parent!;
        Assert.True(Host.RunUntil(IsLeaping));
        Assert.Equal(0, Winner().Opacity);
        Host.Tap(popup.Find<TimePill>()!);
        Assert.True(Host.RunUntil(() => !IsLeaping(), .3f));  // a tap ends the leap
        // The 9 seconds reach beyond the reply delay of 5, so a leap set off by the late answer
        // would be noticed.
        Assert.False(Host.RunUntil(IsLeaping, 9));
        Assert.Equal((1, 1), (Winner().Opacity, Stats.PreviousRank));
    }

    /// <summary>The leap isn't repeated even if the player closed the board before the server had answered.</summary>
    [Fact]
    public void The_leap_to_a_better_rank_is_not_repeated_after_closing_the_leaderboard()
    {
        StartWeek();
        WinForPoints(300);
        Host.Run(1);
        Stats.PreviousRank = 7;
        World.Line.ReplyDelay = 9;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards);
        // The new rank has to be stored within 6 seconds, before the reply that takes 9. Closing
        // the popup afterwards must not bring the old rank back.
        Assert.True(Host.RunUntil(() => Stats.PreviousRank == 1, 6));
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.Equal(1, Stats.PreviousRank);
    }

    [Fact]
    public void The_badge_on_the_leaderboard_button_shows_the_rank_only_if_it_improved()
    {
        StartWeek();
        var badge = App.Root.Add(new RankChangeBadge());
        // Sets the rank of the last look and the rivals, then raises the refresh that makes the
        // badge update itself. Returns null when the badge is hidden.
        string? ReadBadge(int rankBefore, params int[] otherScores)
        {
            Stats.PreviousRank = rankBefore;
            ReplyWithRows([.. otherScores.Select(score => ($"rival {score}", (int?)score))]);
            GameManager.RefreshAttentionIndicators.Raise();
            return badge.Active ? badge.Text : null;
        }

        Stats.Score = 70;
        Assert.Null(ReadBadge(5));  // nobody to compare with is known yet
        // 70 points lie behind 90 and 80 and before 60, which is rank 3. Coming from 5 that is
        // better, coming from 3 it is equal and coming from 2 it is worse, so only the first shows
        // a badge. A previous rank of 0 means none is known.
        Assert.Equal("#3", ReadBadge(5, 90, 80, 60));
        Assert.Null(ReadBadge(3, 90, 80, 60));
        Assert.Null(ReadBadge(2, 90, 80, 60));
        // the player's first look at the board in this week
        Assert.Null(ReadBadge(0, 90, 80, 60));
    }

    [Fact]
    public void The_prize_comes_even_if_the_player_leaves_before_a_slow_server_answers()
    {
        StartWeek();
        WinForPoints(300);
        AdvanceTime(TimeSpan.FromDays(6));
        World.Line.ReplyDelay = 9;
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboards);
        var popup = App.Root.Find<ShowLeaderboardsPopup>()!;
        // While the popup settles the week it takes no touches. It gives up waiting before the 9
        // seconds of the server are over and says so, and the late reply must still bring the
        // prize after the popup is closed.
        Assert.True(Host.RunUntil(() => !popup.Touchable, 15));
        Assert.True(App.ShowsBusyPointer);
        Assert.True(Host.RunUntil(() => popup.Touchable, 6));
        Assert.Equal(Text.Misc("no_answer"), App.Root.Find<Notice>()!.Find<Label>()!.Text);
        Host.Tap(popup.Find<Button>("close")!);
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null, 6));
        Assert.Equal((500, true), (Coins, popup.Ended));
    }

    /// <summary>
    /// An older version of the game stored the week in another form, for which the server has no board.
    /// </summary>
    [Fact]
    public void A_week_saved_by_an_older_version_of_the_game_is_still_paid()
    {
        new LeaderboardSave
        {
            WeeklyLeaderboard = new() { others = [new() { ID = "a", name = "a", score = 900 }], maxPlayers = 5 },
            WeeklyStats = new() { Stats = { ["GoldEarnedInLevel"] = 800 }, resetCooldown = Now.AddDays(1) },
        }.Save();
        StartWeek();
        WinForPoints(5);
        // The old gold counts as points: 800 + 5 * 10 = 850, which is second behind the 900 of a.
        // The board keeps its 5 places from maxPlayers.
        Assert.Equal((850, 2, 5), (Stats.Score, Week.GetPlayerRank(), Week.Standings.Count));
        AdvanceTime(TimeSpan.FromDays(2));
        Weekly.Finish();
        Host.Run(1);
        Weekly.UpdateRun();
        // Second place brings 300 coins although the server doesn't know this board. UpdateRun
        // then starts a week in the current form.
        Assert.Equal((300, 0, false), (Coins, Stats.Score, Week.IsOldLeaderboard));
    }

    [Fact]
    public void The_servers_copy_brings_the_week_back()
    {
        StartWeek();
        WinForPoints(7);
        Host.Run(1);
        string copy = Week.SaveToDatabaseFormat();
        var (rowsBefore, rankBefore) = (ShownRows(), Week.GetPlayerRank());
        // An empty copy resets the player's week, so what is found after the next load can only
        // come from the copy.
        WeeklyLeaderboardManager.LoadFromDatabase("");
        Assert.Equal((0, ""), (Stats.Score, Stats.LeaderboardId));
        WeeklyLeaderboardManager.LoadFromDatabase(copy);
        Assert.Equal((70, rankBefore), (Stats.Score, Week.GetPlayerRank()));
        Assert.Equal(rowsBefore, ShownRows());
        SendRequest(Web.UpdateCompetitiveData());
        Assert.Equal(rowsBefore, ShownRows());
    }

    /// <summary>Another device has played the last week, and its copy arrives again and again.</summary>
    [Fact]
    public void Points_of_a_new_week_wait_until_the_last_one_is_paid()
    {
        StartWeek();
        WinForPoints(7);
        string lastWeek = Week.SaveToDatabaseFormat();
        WeeklyLeaderboardManager.LoadFromDatabase("");
        AdvanceTime(TimeSpan.FromDays(6));
        Weekly.UpdateRun();
        // These 20 points belong to the new week. When the unpaid last week arrives, its 70 take
        // their place, and the 20 have to wait.
        WinForPoints(2);
        // The two copies differ in the previous rank, so the second isn't identical to the first.
        // It must not overwrite the 20 points that are already waiting.
        foreach (string previousRank in new[] { "2", "1" })
            Zimoweave.Buckets.Stats.Merge(new()
            {
                ["leaderboards"] = lastWeek.Replace("\"PreviousRank\":0", "\"PreviousRank\":" + previousRank),
            });
        Assert.Equal(70, Stats.Score);
        Weekly.Finish();
        Host.Run(1);
        Assert.Equal(20, Stats.Score);
    }

    [Fact]
    public void The_introduction_shows_a_gift_box_only_for_ranks_with_a_prize()
    {
        StartOnMap(40);
        // Only rank 1 has a prize here, so a box at any other rank would make the count wrong.
        ConfigVariables.WeeklyLeaderboardRewards = [new() { RequiredRank = 1, Rewards = [new(Consumable.Coin, 900)] }];
        PopupManager.Instance.ShowPopupNow(PopupType.ShowLeaderboardsStart);
        Host.Run(1);
        Assert.Single(App.Root.All<RankBox>());
    }

    [Fact]
    public void The_trophy_button_opens_the_leaderboard_once_the_player_has_points()
    {
        // Closes popups and clears the map first, so that the popup found afterwards was opened by
        // this tap.
        void TapTrophy(PopupType expectedPopup)
        {
            PopupManager.Instance.CloseAllPopups();
            Game.ClearMapInteractions();
            Host.Run(2);
            Host.Tap(App.Root.All<BottomButton>().Single(button => button.Icon.IconName == "trophy"));
            Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(expectedPopup)), $"{expectedPopup}");
        }

        StartOnMap(40);
        TapTrophy(PopupType.ShowLeaderboardsStart);
        WinForPoints(1);
        TapTrophy(PopupType.ShowLeaderboards);
        Host.Run(2);
        // Opened from the bar, the popup has no close button, so tapping another button of the bar
        // has to be a way out.
        Assert.Null(App.Root.Find<ShowLeaderboardsPopup>()!.Find<Button>("close"));
        Host.Tap(App.Root.All<BottomButton>().Single(button => button.Icon.IconName == "desert-island"));
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
    }
}
