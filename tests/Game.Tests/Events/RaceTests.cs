/*
 * Tests the race for the longest win streak: scoring, bots and rivals, the drawn track, the popups
 * and the payment of prizes. Most tests announce a race, report results with Win and Lose, move
 * the clock past the end and then look at the controller or tap through the popups. World.Line
 * stands for the server, and its faults, delays and forged replies have to be set before the
 * request they should affect. Some tests build a RaceTrack by hand, without an event, to check
 * just positions, names and prize boxes.
 */
using Newtonsoft.Json.Linq;

public sealed class RaceTests : EventTestBase
{
    private static RaceEventController Race => Event<RaceEventController>();
    private static RaceEventLeaderboardSave Board => Race.Leaderboard;

    /// <summary>
    /// The prize is 100 coins for rank 1 and 500 for rank 5. A rank between them gets the row of
    /// the next listed rank, so rank 2 is paid 500, and the amount in a test tells which row was
    /// used.
    /// </summary>
    private void Begin(int version = 1, double hours = 30, int players = 5) => Announce(EventName.RaceEvent,
        Config(version, hours, new
        {
            MaxPlayersInLeaderboard = players,
            rankRewards = new[] { 1, 5 }.Select(rank => new RankRewards(rank, [new(Consumable.Coin, 100 * rank)])),
        }));

    [Fact]
    public void The_longest_win_streak_counts_and_the_next_race_starts_from_zero()
    {
        List<int> scores = [];
        Game.Listen(RaceEventController.OnScoreUpdated, scores.Add);
        Begin();
        Win(5);
        Lose();
        Win(2);
        // Five wins, a loss and two wins: the running streak is 2, while the score keeps the best
        // streak, 5.
        Assert.Equal((2, 5), (Race.PlayerData.currentScore, Race.Score));
        Begin(version: 2);
        Assert.Equal((1, 5), (Race.PlayerData.version, Race.Score));  // the old race has to be finished first
        // Ending the old race isn't enough by itself; UpdateRun then takes up version 2, which was
        // announced earlier.
        Race.EndEvent();
        Race.UpdateRun();
        Win();
        Assert.Equal((2, 1, 1), (Race.PlayerData.version, Race.PlayerData.currentScore, Race.Score));
        // Eight wins give eight reports. The loss sends none, so the list goes from 5 straight to
        // 1.
        Assert.Equal([1, 2, 3, 4, 5, 1, 2, 1], scores);
    }

    [Theory, InlineData(GameMode.Regular, 1), InlineData(GameMode.Timed, 0)]
    public void The_win_streak_is_shown_as_at_stake_only_where_a_loss_would_break_it(GameMode mode, int stakes)
    {
        Player.SetLevelAndChapter(40, false);  // beginners aren't told what is at stake
        Begin();
        // Without a streak there would be nothing to lose, so two wins come first. The same streak
        // is then at stake in a regular level and not in a timed one.
        Win(2);
        Game.levelStats = new() { gameMode = mode };
        Assert.Equal(stakes, Stakes.Instance.GetLines().Count(stake => stake.icon == Race.Icon));
    }

    /// <summary>As long as nobody has joined, bots run along. Real players later take the lanes of the bots.</summary>
    [Fact]
    public void Bots_gain_a_point_after_some_hours_and_give_their_lanes_to_real_players()
    {
        // Set before the race begins, so that no rivals can come from the server and the four
        // other lanes belong to bots.
        World.Line.FaultFor = _ => Fault.NoConnection;
        Begin();
        int[] scoresBefore = [.. Scores()];
        Assert.Equal(4, scoresBefore.Length);
        Assert.All(scoresBefore, score => Assert.InRange(score, 4, 6));
        // Reading the scores again must give the same values: they may depend on the time, but not
        // on how often somebody looks.
        Assert.Equal(scoresBefore, Scores());
        Now = Now.AddHours(20);
        Assert.Equal(scoresBefore.Select(score => score + 1), Scores());
        // If the best bot had 6 before, it now has 7, and the player's 7 wins merely draw level
        // with it.
        Win(scoresBefore.Max() + 1);
        Assert.True(Board.GetPlayerRank() > 1);  // the player ranks behind everybody with the same row of wins

        string[] lanes = [.. Lanes()];
        AddRival("a");
        // The first rival takes the second lane and the other lanes keep their racers, so nobody
        // on the track jumps. With b, c and d the bots are gone, and e finds no lane left.
        Assert.Equal([lanes[0], "a", .. lanes[2..]], Lanes());
        foreach (string id in new[] { "b", "c", "d", "e" }) AddRival(id);
        Assert.Equal(["a", "b", "c", "d"], Board.GetSortedEntries().Where(row => !row.me).Select(row => row.ID));
        Assert.Equal([100, 500, 500], new[] { 1, 2, 5 }.Select(rank => Race.PrizeAt(rank)![0].amount));
    }

    /// <summary>
    /// Sorted by rank and copied into a new list, so the result is a snapshot that later wins or
    /// hours don't change.
    /// </summary>
    private static IEnumerable<int> Scores() =>
        [.. Board.GetSortedEntries().Where(racer => !racer.me).Select(racer => racer.Score)];
    /// <summary>
    /// In the order of the lanes, not of the ranks. The query is lazy, so copy it before changing
    /// the board if the old order is needed.
    /// </summary>
    private static IEnumerable<string> Lanes() => Board.Seats.Select(seat => seat.Row.ID);
    private static void AddRival(string id) => Board.AddOrUpdateEntry(new() { ID = id, name = id, highScore = 1 });

    [Fact]
    public void The_field_spreads_out_as_time_passes()
    {
        Assert.Equal(0, RaceLane.ProgressOf(0, 8, remainingFraction: 0));
        // With 30% of the time left, the leader with 8 of 8 stands at .75 and a racer with half
        // the wins at .39. Only when the time is up does the leader reach the finish, at 1.
        Assert.Equal(.39f, RaceLane.ProgressOf(4, 8, remainingFraction: .3f), .005f);
        Assert.Equal(.75f, RaceLane.ProgressOf(8, 8, remainingFraction: .3f), .005f);
        Assert.Equal(1, RaceLane.ProgressOf(8, 8, remainingFraction: 0));
    }

    [Fact]
    public void The_longest_names_stay_readable_on_a_phone_at_every_point_of_the_track()
    {
        App.Resize(450, 975);
        // The scores 0, 2, 4, 6 and 8 spread the five racers from the start to the front, so the
        // name is tested near both ends of the track and between them.
        RaceTrack track = new([.. Enumerable.Range(0, 5).Select(i =>
            new RaceLeaderboardEntry { name = "WilhelminaWillow", currentScore = 2 * i, highScore = 2 * i })],
            .4f, _ => null);
        App.Root.Add(new PictureWindow(RaceTrack.FullHeight, track));
        Host.Run(.5f);
        // Picks the names by length, as the 16 letters of the name stand out from short texts such
        // as scores. The count of five proves that the filter caught just them.
        Label[] names = [.. track.All<Label>().Where(label => label.Text.Length > 5)];
        Assert.Equal(5, names.Length);
        Assert.All(names, name =>
        {
            // A name may shrink by a tenth at most, and its right end has to stay within the
            // track.
            Assert.InRange(name.FontScale, .9f, 1);
            Assert.InRange(name.ToScreen(name.ActualSize).X, 0, track.ToScreen(track.ActualSize).X);
        });
    }

    [Fact]
    public void The_runner_rolls_back_to_the_start_after_a_loss_and_on_to_the_new_streak()
    {
        // The current streak is 3 and the best is 8, as after a loss that the player hasn't seen
        // yet.
        RaceTrack track = new([new() { name = "Ada", me = true, currentScore = 3, highScore = 8 }], .4f, _ => null);
        App.Root.Add(new PictureWindow(RaceTrack.FullHeight, track));
        Host.Run(.5f);
        var runner = track.Find<Runner>()!;
        float startX = runner.Center.X, maxX = 0, minX = float.MaxValue;
        var loss = track.Lanes[0].Start(track.Lanes[0].PlayStreakLoss(8));
        // Steps frame by frame and keeps the extremes, because the end position equals the start
        // position and would say nothing about the way between them.
        for (int i = 0; i < 150; i++)
        {
            Host.Step();
            maxX = MathF.Max(maxX, runner.Center.X);
            minX = MathF.Min(minX, runner.Center.X);
        }
        // The runner has to get more than 50 to the right, towards the lost streak of 8, and more
        // than 50 to the left, towards the start, before it stands at 3 again.
        Assert.True(minX < startX - 50 && startX + 50 < maxX, $"{minX} {startX} {maxX}");
        Assert.Equal((startX, "3"), (runner.Center.X, runner.Find<Badge>()!.Text));
    }

    [Fact]
    public void Tapping_a_prize_box_after_the_race_shows_what_the_racer_has_won()
    {
        App.Resize(450, 975);
        // The five racers have 8 down to 4 wins, and prizes go to the first three ranks, hence
        // three boxes. Their content is hidden, so a tap has to reveal it.
        RaceTrack track = new([.. Enumerable.Range(1, 5).Select(i => new RaceLeaderboardEntry { highScore = 9 - i })],
            remainingFraction: 0, rank => rank <= 3 ? [new(Consumable.Coin, 10)] : null, hidesPrizes: true);
        App.Root.Add(new PictureWindow(RaceTrack.FullHeight, track));
        Host.Run(2);
        Assert.Equal(3, track.All<RankBox>().Count());
        Host.Tap(track.Find<RankBox>()!);
        Assert.NotNull(App.Root.Find<ToolTipBubble>());
    }

    /// <summary>A wrong clock on the computer neither ends a race nor makes it longer.</summary>
    [Fact]
    public void The_race_ends_by_the_servers_clock()
    {
        Begin(hours: 30);
        Host.Run(1);
        Player.UpdateServerTime(Now.AddHours(-2));
        // The server's clock is two hours behind, so 30 hours become 32. The tolerance of .01
        // hours, 36 seconds, absorbs the time that the test itself takes.
        Assert.Equal(32, Race.RemainingTime.TotalHours, .01);
        Player.UpdateServerTime(Now.AddHours(31));
        Assert.Equal(EventState.Ending, Race.State);
    }

    /// <summary>
    /// The first race begins when the player reaches a level, against rivals from the server. Its prize waits until
    /// there is a network.
    /// </summary>
    [Theory, InlineData(0), InlineData(.4f)]
    public void The_first_race_begins_after_level_35_and_pays_once(float replyDelay)
    {
        ConfigVariables.OnboardingEventLavaEventActive = false;
        World.Line.ReplyDelay = replyDelay;
        int joinRequests = 0;
        // Counts the requests for a leaderboard, to prove that the player joins just once, however
        // many wins follow.
        World.Line.Asked += path => joinRequests += path == "core/getLeaderboards" ? 1 : 0;
        // Level 34 is the last one that must not start the race; 35 does.
        Game.CheckForMapInteraction(34, isPassed: true);
        Assert.False(Race.isEventActive);
        Player.LastPassedLevel = 35;
        Game.CheckForMapInteraction(35, isPassed: true);
        Assert.True(Race.IsInProgress);
        Assert.False(Game.IsOnboardingCompleted);
        Device.Instance.IsOnline = () => false;
        Win(3);  // wins without a network don't count, because nobody could compare them
        Device.Instance.IsOnline = () => true;
        Win(20);
        Lose();
        Win(2, GameMode.Timed);
        Host.Run(1);
        // The three wins without a network are missing from the score of 20. After the loss the
        // two timed wins don't start a new streak, so the current score stays 0.
        Assert.Equal((20, 0, 5, 1, 1), (Race.Score, Race.PlayerData.currentScore, Race.Leaderboard.Standings.Count,
            Race.Leaderboard.GetPlayerRank(), joinRequests));

        World.Line.FaultFor = _ => Fault.NoConnection;
        AdvanceTime(TimeSpan.FromHours(25));
        Assert.Equal(EventState.Ending, Race.State);
        // Without a network nothing is paid and the race stays in Ending, so that finishing can be
        // tried again later.
        Race.Finish();
        Host.Run(1);
        Assert.Equal((0, EventState.Ending), (Coins, Race.State));
        World.Line.FaultFor = _ => Fault.None;
        List<int?> prizeCounts = [];  // every caller gets an answer, because a popup may wait for it
        // The second call comes right behind the first, before any frames have run, and the third
        // after the payment. The first gets the four prizes and the others an empty list, so the
        // coins are paid once.
        Race.Finish(won => prizeCounts.Add(won?.Count));
        Race.Finish(won => prizeCounts.Add(won?.Count));
        Host.Run(1);
        Race.Finish(won => prizeCounts.Add(won?.Count));
        Host.Run(1);
        Assert.Equal([4, 0, 0], prizeCounts);
        Assert.Equal((300, EventState.Unavailable, true), (Coins, Race.State, Game.IsOnboardingCompleted));
    }

    [Fact]
    public void A_race_that_the_server_ends_is_over_at_once()
    {
        BeginForYears(EventName.RaceEvent);
        // Puts the mark right behind the opening brace of the reply. The race has years left by
        // the clock, so nothing but this mark can end it.
        World.Line.ForgeReply = (path, reply) =>
            path.EndsWith("Leaderboards") ? reply.Insert(1, "\"ended\":\"1\",") : reply;
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        Host.Run(3);
        Assert.Equal(EventState.Ending, Race.State);
        Assert.Equal(Text.Misc("finish"), App.Root.Find<BigButton>("way on")!.buttonText.Text);
    }

    [Fact]
    public void An_open_race_track_stays_until_the_final_result_has_arrived()
    {
        Announce(EventName.RaceEvent, Config(1, 5, CalendarConfig(EventName.RaceEvent)));
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        Host.Run(2);
        var track = App.Root.Find<RaceTrack>()!;
        // The delay starts only now, when the track is already on screen, so it slows down just
        // the request for the final result.
        World.Line.ReplyDelay = 1;
        Now = Now.AddHours(6);
        Assert.True(Host.RunUntil(() => Race.State == EventState.Ending));
        // Half a second is less than the delay of one second, so the answer is still on its way
        // and the old track has to be visible.
        Host.Run(.5f);
        Assert.True(track.IsVisible);
        // The old track is kept in a variable, which tells it apart from its successor: the old
        // one must be hidden while one is still found on screen.
        Assert.True(Host.RunUntil(() => !track.IsVisible && App.Root.Find<RaceTrack>() != null));
    }

    [Fact]
    public void The_racers_are_already_visible_while_the_popup_opens()
    {
        App.Resize(450, 975);
        LocalServer.Open();
        Begin();
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        // Stops at the first frame that has a track. A fixed waiting time could run past the
        // opening, which the next check needs to catch.
        Assert.True(Host.RunUntil(() => App.Root.Find<RaceTrack>() != null, 1));
        Assert.True(App.Root.Find<RaceEventPopup>()!.popuper.IsTransitioning);
    }

    /// <summary>In a wide window the card would otherwise jump aside when the racers come.</summary>
    [Fact]
    public void The_track_is_visible_before_a_slow_server_has_sent_the_racers()
    {
        App.Resize(1440, 900);
        Begin();
        World.Line.ReplyDelay = 1;
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        Host.Run(.5f);
        Assert.Null(App.Root.Find<RaceTrack>());
        // The window of the track is in place after half a second, although the racers need a full
        // one.
        Assert.Equal(PicturePosition.OnScreen, App.Root.Find<PictureWindow>()!.Placement);
        Assert.True(Host.RunUntil(() => App.Root.Find<RaceTrack>() != null, 2));
    }

    /// <summary>Rivals with equally many wins are passed together.</summary>
    [Theory, InlineData(new[] { 3, 4, 5, 6 }), InlineData(new[] { 4, 4, 4, 6 })]
    public void The_speech_bubble_predicts_how_many_wins_are_needed_for_which_rank(int[] botScores)
    {
        World.Line.FaultFor = _ => Fault.NoConnection;
        Begin();
        Assert.Equal(botScores.Length, Scores().Count());
        // Both scores are set, so that the best and the running streak of a bot agree, whatever
        // the generated values were.
        foreach (var (bot, score) in Board.bots.Zip(botScores)) bot.highScore = bot.currentScore = score;
        Win();
        int rankBefore = Board.GetPlayerRank();
        Assert.True(rankBefore > 1);
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        Assert.True(Host.RunUntil(() => App.Root.Find<RaceBubble>() != null));
        string message = App.Root.Find<RaceBubble>()!.Message;
        // The message starts with the number of wins and ends with the rank. With bots at 3, 4, 5
        // and 6 and one win, 3 more are needed: at 3 the player only draws level, and at 4 gets
        // rank 4. With 4, 4, 4 and 6, it takes 4 more, which lead past three bots at once to rank
        // 2.
        int wins = int.Parse(message.Split(' ')[0]);
        // One win fewer than promised must leave the rank as it was, which proves that the number
        // isn't too high.
        Win(wins - 1);
        Assert.Equal(rankBefore, Board.GetPlayerRank());
        Win();
        Assert.EndsWith($"#{Board.GetPlayerRank()}!", message);
        Assert.True(Board.GetPlayerRank() < rankBefore);
    }

    [Fact]
    public void The_speech_bubble_takes_the_place_of_a_long_name_ahead_of_the_racer()
    {
        Player.PlayerName = "A name too long";
        Begin();
        Win();
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        Assert.True(Host.RunUntil(() => App.Root.Find<RaceBubble>() != null));
        Host.Run(.5f);
        var bubble = App.Root.Find<RaceBubble>()!;
        var sign = bubble.Parent!.Find<NameLabel>()!.Parent!;
        // The two really overlap, so the sign has to be invisible while the bubble is there, and
        // has to come back afterwards.
        Assert.True(sign.Bounds.IntersectsWith(bubble.Bounds));
        Assert.Equal(0, sign.Opacity);
        Assert.True(Host.RunUntil(() => sign.Opacity == 1));
    }

    /// <summary>
    /// A late answer of the server may bring other racers, and another popup may cover the track first.
    /// </summary>
    [Theory, InlineData(3, false), InlineData(0, true)]
    public void A_lost_win_streak_is_announced_despite_a_slow_server_or_another_popup(float replyDelay, bool isCovered)
    {
        Begin();
        Win(5);
        // The streak of 5 is seen on the track first and lost while the popups are hidden, so the
        // loss is news when the track opens again.
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        Host.Run(4);
        PopupManager.Instance.HideAllPopups();
        Lose();
        World.Line.ReplyDelay = replyDelay;
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        Host.Run(1);
        if (isCovered)
        {
            PopupManager.Instance.ShowPopupNow(PopupType.Settings);
            Host.Run(1);
            PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        }
        // Eight seconds leave room for the slow reply of three seconds and for the covering popup.
        Assert.True(Host.RunUntil(() =>
            App.Root.Find<RaceBubble>()?.Message == Text.LiveOps("race_event_highscore"), 8));
    }

    [Theory]
    [InlineData("way on")]
    [InlineData("close")]
    [InlineData("close", .2f)]
    [InlineData("way on", 0, 0)]  // a first place without any win, because nobody else runs
    public void A_finished_race_leads_from_the_track_to_the_podium_and_to_the_prize(string button,
        float coveredAfterSeconds = 0, int wins = 40)
    {
        // With no wins the player has to be alone to come first. Otherwise 40 wins are far more
        // than the 4 to 6 with which bots begin.
        Begin(hours: 2, players: wins > 0 ? 5 : 1);
        Win(wins);
        AdvanceTime(TimeSpan.FromHours(3));
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        TapIn<RaceEventPopup>(button);
        World.Line.ReplyDelay = 9;  // the result is complete, so a server that has become slow isn't asked again
        TapIn<RaceEventRankingsPopup>("claim");
        // The coins are already there after the claim, before the reward popup is closed. The last
        // check expects the same 100, so the popup must not pay again.
        Assert.Equal(100, Coins);
        if (coveredAfterSeconds > 0)
        {
            Host.Run(coveredAfterSeconds);  // another popup comes while the prize flies
            PopupManager.Instance.ShowPopupNow(PopupType.Settings);
            Host.Run(1);
            PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        }
        TapIn<RewardPopup>("continue");
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        Assert.Equal((100, EventState.Unavailable), (Coins, Race.State));
    }

    /// <summary>The server may give prizes to fewer ranks than the podium has places.</summary>
    [Fact]
    public void The_podium_promises_no_prize_where_there_is_none()
    {
        // Rank 1 has a row without prizes, and the player's 40 wins lead exactly there, while the
        // second place does get coins.
        RankRewards[] prizes = [new(1, []), new(2, [new(Consumable.Coin, 50)])];
        Announce(EventName.RaceEvent, Config(1, 2, new { MaxPlayersInLeaderboard = 5, rankRewards = prizes }));
        Win(40);
        AdvanceTime(TimeSpan.FromHours(3));
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        TapIn<RaceEventPopup>("way on");
        Host.Run(2);
        var popup = App.Root.Find<RaceEventRankingsPopup>()!;
        Assert.Single(popup.All<RewardBoxSkin>());
        // The button says that the race is finished instead of offering a prize, though its node
        // is still named "claim". Tapping it ends the event as usual.
        Assert.Equal(Text.Misc("finish"), popup.Find<BigButton>()!.buttonText.Text);
        TapIn<RaceEventRankingsPopup>("claim");
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        Assert.Equal((0, EventState.Unavailable), (Coins, Race.State));
    }

    [Fact]
    public void The_prize_is_paid_even_if_the_player_leaves_before_the_server_answers()
    {
        Player.SetLevelAndChapter(60, false);
        Player.Achievements.Init();
        Begin(hours: 2);
        Win(40);
        AdvanceTime(TimeSpan.FromHours(3));
        // Three seconds are long enough for the popup to be closed before the reply arrives. The
        // prize popup has to come all the same, and the victory has to count once for the
        // achievements.
        World.Line.ReplyDelay = 3;
        PopupManager.Instance.ShowPopupNow(PopupType.RaceEvent);
        TapIn<RaceEventPopup>("close");
        TapIn<RewardPopup>("continue");
        Assert.Equal((100, 1), (Coins, Player.Achievements.Stats[(int)CustomStat.SprintsWon]));
    }

    [Fact]
    public void The_start_popup_leads_to_the_track_and_on_to_the_next_level()
    {
        StartOnFreeMap(40);
        bool hasContinued = false;
        // Listens before the popups open, so that the signal for the next level can't be missed.
        Game.Listen(PlayLevelButtonUi.TriggerCurrentFlow, () => hasContinued = true);
        Begin();
        Assert.False(Game.HasMapInteraction());  // the race waits for its turn, which comes after a level at the latest
        Race.ShowAfterLevel();
        Game.TryRunNext();
        TapIn<RaceEventStartPopup>("continue");
        TapIn<RaceEventPopup>("way on");
        Assert.True(Host.RunUntil(() => hasContinued));
    }

    /// <summary>
    /// After three hours the race of 2 hours is over and the one of 48 still runs, so both a result
    /// and a running race have to stay closed.
    /// </summary>
    [Theory, InlineData(2), InlineData(48)]
    public void The_race_does_not_open_by_itself_while_the_treasure_chests_are_on(double hours)
    {
        StartOnFreeMap(40);
        BeginChest();
        Begin(hours: hours);
        // With the introduction seen and the start of the chests taken out of the queue, neither
        // can be the reason why the race doesn't open.
        Race.MarkIntroSeen();
        Game.ClearMapInteractions();
        AdvanceTime(TimeSpan.FromHours(3));
        Race.UpdateRun();
        Race.ShowAfterLevel();
        Game.RemoveMapInteractionType("treasure_chest_start");
        Game.TryRunNext();
        Host.Run(2);
        Assert.Null(App.Root.Find<RaceEventPopup>());
    }

    [Fact]
    public void Treasure_chests_that_begin_after_the_race_also_keep_it_from_opening_itself()
    {
        Begin();
        Race.MarkIntroSeen();
        Race.UpdateRun();  // as at the start of the game
        var standings = PopupQueue.Instance.Get("tiny_sprint")!;
        // Being due is worked out anew at each question: the same entry is due before the chests
        // begin and no longer afterwards.
        Assert.True(PopupQueue.Instance.IsDue(standings));
        BeginChest();
        Assert.False(PopupQueue.Instance.IsDue(standings));
    }

    /// <summary>
    /// While the chests are on, the race doesn't show itself after each level. Otherwise it would do so for two days.
    /// </summary>
    [Fact]
    public void The_calendar_runs_the_race_only_while_the_treasure_chests_are_on()
    {
        var calendar = JArray.Parse(App.Assets.ReadText("world/calendar.json")!);
        var (raceEntry, chestsEntry) = (FindCalendarEntry("RaceEvent"), FindCalendarEntry("TreasureChest"));
        Assert.Equal((chestsEntry["everyWeeks"], chestsEntry["week"]), (raceEntry["everyWeeks"], raceEntry["week"]));
        var (raceStart, chestsStart) = ((TimeSpan)raceEntry["from"]!, (TimeSpan)chestsEntry["from"]!);
        // The race may start with the chests at the earliest, and at the latest so that it ends
        // together with them. If chests began at hour 10 and lasted 72 hours, a race of 48 hours
        // could start from hour 10 to hour 34.
        Assert.InRange(raceStart, chestsStart,
            chestsStart.Add(TimeSpan.FromHours((int)chestsEntry["config"]!["Duration"]!))
            - (TimeSpan)raceEntry["length"]!);

        // First throws if the calendar lacks the kind, so a removed event fails the test at once.
        JToken FindCalendarEntry(string kind) => calendar.First(line => (string?)line["kind"] == kind);
    }

    private void BeginChest()
    {
        var chests = new[] { new { RequiredRank = 2, Rewards = new[] { new { type = Coin, amount = 10 } } } };
        Announce(EventName.TreasureChest, Config(1, 120,
            new { Duration = 72, MaxPlayersInLeaderboard = 3, soloChests = chests, teamChests = chests }));
        // The callers test what the race does while the chests are on, so a configuration that
        // doesn't start them has to fail here.
        Assert.True(Event<TreasureChestController>().isEventActive);
    }
}
