/// <summary>
/// Rush hour: rounds of half an hour against four rivals, with the configuration of the game's own calendar.
/// </summary>
public sealed class RushHourTests : EventTestBase
{
    private static RushHourController Rush => EventsManager.RushHourController;
    private static RushHourPlayerData Data => Rush.PlayerData;

    /// <summary>
    /// Brings the player to level 60 with the onboarding done and loads the calendar from the
    /// server. The clock is set first, because UpdateRun depends on it to find the event running.
    /// Moving on by four days, as some tests do, passes the event's end.
    /// </summary>
    private void Begin()
    {
        Player.SetLevelAndChapter(60, false);
        Player.Settings.onboardingCompleted = true;
        Now = new(2026, 4, 24, 12, 0, 0, DateTimeKind.Utc);  // a Friday
        SendRequest(Web.GetLiveEvents());
        Rush.UpdateRun();
    }

    /// <summary>
    /// Plays a round in which two levels of 10 x 10 cells and one of 15 x 15 follow each other. Returns the player's
    /// place.
    /// </summary>
    /// <param name="slowness">How much longer the player needs than somebody who never makes a mistake; 1 is the
    /// fastest.</param>
    private int PlayRound(double slowness)
    {
        Begin();
        Assert.True(Rush.StartTournament());
        var end = Now.AddMinutes(30);
        // At slowness 1 the levels end at minutes 3.5, 7, 14.5, 18, 21.5 and 29. The seventh would
        // end at 32.5, after the round, so the loop stops and six levels count.
        for (int level = 1; ; level++)
        {
            bool isLarge = level % 3 == 0;
            var levelEnd = Now.AddMinutes((isLarge ? 7.5 : 3.5) * slowness);
            if (levelEnd > end) break;
            Now = levelEnd;
            // The server's time moves along with the clock, so that the jumps do not look like a
            // clock set by hand, which would end the round unpaid.
            Player.UpdateServerTime(Now);
            GameManager.OnLevelOver.Raise(new LevelStats
            {
                passed = true, gridSize = isLarge ? 15 : 10, difficulty = level % 2 == 0 ? "fun" : "hard",
            });
        }
        // The ranking is read just after the end, when the rivals have had their full half hour
        // too.
        Now = end.AddSeconds(1);
        var places = Rush.GetRankings();
        Assert.Equal(places, Rush.GetRankings());  // asking again changes nothing
        // The five players share the places 1 to 5 without ties. The first entry is the player's.
        Assert.Equal(Enumerable.Range(1, 5), places.Order());
        return places[0];
    }

    /// <summary>
    /// Places vary from round to round, so the test averages 40 rounds and accepts a band around
    /// the expected place. At slowness 1.25 the player finishes five levels, at .8 eight, and at
    /// 2.2 two, as the third would end at minute 31.9.
    /// </summary>
    [Fact]
    public void Average_players_finish_in_the_middle_and_fast_players_win()
    {
        double AverageRank(double slowness) => Enumerable.Range(0, 40).Average(_ =>
        {
            // Marked as ended and with version -1, the old data no longer fits the calendar's
            // event, so Begin starts a new one instead of carrying on with the last round.
            Data.ended = true;
            Data.version = -1;
            return PlayRound(slowness);
        });

        Assert.InRange(AverageRank(1.25), 2.3, 3.7);
        Assert.InRange(AverageRank(.8), 1, 1.5);
        Assert.InRange(AverageRank(2.2), 4, 5);
    }

    [Fact]
    public void Adaptive_bots_chase_a_player_who_is_far_ahead_and_the_other_bots_do_not()
    {
        Begin();
        Rush.StartTournament();
        // all rivals play the same levels
        foreach (var bot in Data.Bots)
        {
            // With equal seeds and completion times, a difference in score must come from the bot
            // type.
            bot.Seed = 1;
            bot.CurrentCompletionTime = 60;
        }
        Win(40);
        AdvanceTime(TimeSpan.FromMinutes(29));
        // Called for its effect: it brings the bots' scores up to minute 29. ToLookup reads them
        // at once, so it has to come afterwards.
        Rush.GetRankings();
        var scores = Data.Bots.ToLookup(bot => bot.BotType, bot => bot.Score);
        // Even the weakest adaptive bot must beat the best steady one. Both types have to occur
        // among the rivals, as an empty group would fail the test.
        Assert.True(scores[RushHourBotType.Adaptive].Min() > scores[RushHourBotType.SlowAndSteady].Max());
    }

    /// <summary>
    /// Each pass is a round, settled after 31 minutes, and a break of 3.1 hours, just longer than
    /// the pause of three hours. The sixth round uses up the last try, so no cooldown follows it
    /// and its text says that the event has ended.
    /// </summary>
    [Fact]
    public void Rounds_follow_one_another_until_tries_or_time_run_out()
    {
        Begin();
        Assert.True(Rush.HasNeverSeenRushHour);
        for (int round = 1; round <= 6; round++)
        {
            Assert.True(Rush.StartTournament());
            // A second start during a round is refused, so it cannot cost another try.
            Assert.False(Rush.StartTournament());
            AdvanceTime(TimeSpan.FromMinutes(31));
            Assert.Equal((EventState.Ending, round < 6 ? "rush_hour_round_over" : "event_ended"),
                (Rush.State, Rush.EndedText));
            // An empty list means that the round was settled without a prize; null means that
            // nothing was left to settle.
            Assert.Empty(Rush.PayFinishedRound()!);  // no points, no prize
            Assert.Null(Rush.PayFinishedRound());
            Assert.Equal((round, round < 6), (Data.TriesUsed, Rush.IsOnCooldown));
            Assert.False(Rush.StartTournament());
            AdvanceTime(TimeSpan.FromHours(3.1));
        }
        Assert.Equal((EventState.Unavailable, false), (Rush.State, Rush.isEventActive));
    }

    /// <summary>
    /// HasNeverSeenRushHour is not cleared here, which is what puts the rules between the
    /// invitation and the start button.
    /// </summary>
    [Fact]
    public void The_first_invitation_leads_to_the_rules_and_they_lead_into_the_round()
    {
        Begin();
        PopupManager.Instance.ShowPopupNow(PopupType.RushHourStart);
        TapIn<RushHourStartPopup>("continue");
        TapIn<RushHourEventInfoPopup>("ok");
        TapIn<RushHourPopup>("start");
        Assert.True(Data.IsStarted);
    }

    [Fact]
    public void The_rules_do_not_open_over_a_popup_that_the_player_closes_while_it_moves_in()
    {
        Begin();
        Rush.Open();
        // The popup is closed while it is still moving in. Rules that open after a delay would
        // then stand alone on the map.
        Host.Run(.1f);
        App.Root.Find<RushHourPopup>()!.Close();
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        // The rules were not shown the first time, so they are still due.
        Rush.Open();
        Host.Run(2);
        Assert.True(PopupManager.Instance.IsPopupOpened(PopupType.RushHourEventInfo));
    }

    /// <summary>
    /// The second click hits the button that starts a round, because it has come to the place of "Continue". There are
    /// only six rounds, so this click must not start one.
    /// </summary>
    [Fact]
    public void A_double_click_on_the_invitation_begins_no_round()
    {
        Begin();
        Rush.HasNeverSeenRushHour = false;
        PopupManager.Instance.ShowPopupNow(PopupType.RushHourStart);
        Host.Run(2);
        // The place is remembered before the first click, because the invitation gives way to the
        // next popup.
        var buttonCenter = App.Root.Find<RushHourStartPopup>()!.Find<BigButton>("continue")!.Center;
        Host.Click(buttonCenter);
        // Waits until the start button lies under the old position and takes input there.
        // Otherwise the second click could miss it, and the test would pass without proving
        // anything.
        Assert.True(Host.RunUntil(() => App.Root.Find<RushHourPopup>()?.Find<BigButton>("start") is { } start
            && App.Input.Reaches(start, buttonCenter), .4f));
        Host.Click(buttonCenter);
        Assert.False(Data.IsStarted);
    }

    [Fact]
    public void No_level_is_offered_after_the_last_one_while_a_mission_waits()
    {
        Begin();
        Rush.HasNeverSeenRushHour = false;
        Rush.StartTournament();
        // One past the last level, so the play button has no level to offer, though it can still
        // be tapped.
        Player.SetLevelAndChapter(Game.maxLevel + 1, showUpgradeAnimation: true);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(3);
        Rush.Open();
        TapIn<RushHourPopup>("play");
        Host.Run(3);
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.LevelPlay));
    }

    [Fact]
    public void An_invitation_that_is_open_when_the_event_ends_only_says_goodbye()
    {
        Begin();
        PopupManager.Instance.ShowPopupNow(PopupType.RushHourStart);
        Host.Run(2);
        AdvanceTime(TimeSpan.FromDays(4));
        // The popup stays open across the event's end and its button changes in place: it is still
        // found as "continue" but reads "finish".
        var button = App.Root.Find<RushHourStartPopup>()!.Find<BigButton>("continue")!;
        Assert.Equal(Text.Misc("finish"), button.buttonText.Text);
        Host.Tap(button);
        Host.Run(3);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Assert.False(Rush.isEventActive);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_popup_says_goodbye_if_the_event_ended_before_another_round_began(bool hasNetwork)
    {
        Begin();
        Rush.HasNeverSeenRushHour = false;
        PopupManager.Instance.ShowPopupNow(PopupType.RushHourStart);
        Host.Run(2);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(2);
        AdvanceTime(TimeSpan.FromDays(4));
        Assert.Equal(EventState.Ending, Rush.State);
        // The goodbye must come with and without a network, so it cannot depend on an answer from
        // the server.
        Device.Instance.IsOnline = () => hasNetwork;
        Rush.Open();
        Host.Run(2);
        // The event is already inactive while its popup is open, so the popup has to manage
        // without it.
        Assert.False(Rush.isEventActive);
        TapIn<RushHourPopup>("finish");
        Host.Run(3);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Fact]
    public void The_rays_of_a_prize_do_not_cover_the_tile_before()
    {
        Begin();
        Rush.HasNeverSeenRushHour = false;
        Rush.Open();
        Host.Run(2);
        Host.PaintUntilDone();
        var tile = App.Root.Find<MainRewardIcon>()!;
        // The second argument of Range is a count, so y runs from -40 to 39: 80 points in a column
        // 56 units to the right of the tile's middle.
        Assert.All(Enumerable.Range(-40, 80), y =>
        {
            // Scales from the root's width to an image 450 pixels wide. In a root 900 wide, x =
            // 600 becomes 300.
            var edge = tile.ToScreen(tile.ActualSize / 2 + new Vector2(56, y)) * 450 / App.Root.ActualSize.X;
            Assert.Equal(255, Host.ColourAt((int)edge.X, (int)edge.Y).Blue);
        });
    }

    [Fact]
    public void A_rounds_prize_is_still_shown_after_another_popup_has_covered_the_winner()
    {
        Begin();
        Rush.StartTournament();
        Win(40);
        Rush.HasNeverSeenRushHour = false;
        Now = Now.AddHours(5);
        var popups = PopupManager.Instance;
        Rush.Open();
        Host.Run(1);
        // Settings covers the winner before the prize has come up. The prize must wait below and
        // not open on top of it.
        popups.ShowPopupNow(PopupType.Settings);
        Host.Run(4);
        Assert.Equal(PopupType.Settings, popups.GetCurrentPopupType());
        popups.ClosePopupByType(PopupType.Settings);
        Assert.True(Host.RunUntil(() => popups.GetCurrentPopupType() == PopupType.Reward, 5));
    }

    /// <summary>The round ended while the game was closed. The next visit shows the result, and pays once.</summary>
    [Fact]
    public void A_round_that_was_won_is_paid_on_the_next_visit()
    {
        Begin();
        Rush.StartTournament();
        Win(40);
        Host.Run(1);
        Now = Now.AddHours(5);
        App.Quit();
        QuitAndRestart();
        LocalServer.Open();
        Player.Settings.onboardingCompleted = true;
        Rush.UpdateRun();
        // UpdateRun alone does not pay: the round waits in Ending with 0 coins until the popup is
        // opened.
        Assert.Equal((EventState.Ending, 0), (Rush.State, Coins));
        // Two visits but one payment: the win brings 140 coins and uses one try, and the second
        // visit finds nothing left to pay.
        for (int visit = 0; visit < 2; visit++)
        {
            Rush.Open();
            Host.Run(1);
            PopupManager.Instance.CloseAllPopups();
            Host.Run(3);
        }
        Assert.Equal((140, 1, false), (Coins, Data.TriesUsed, Data.IsStarted));
    }

    /// <summary>A player who joined on a level's card may see this popup first when the round is over.</summary>
    [Fact]
    public void The_rules_do_not_cover_the_result_of_the_first_round()
    {
        Begin();
        Rush.StartTournament();
        Win(40);
        Host.Run(1);
        Now = Now.AddMinutes(31);
        Rush.Open();
        Host.Run(5);
        // The whole stack is compared, so the rules would show up as an extra entry. They are
        // still due, as HasNeverSeenRushHour was not cleared.
        Assert.Equal([PopupType.RushHour, PopupType.Reward],
            PopupManager.Instance.popupStack.popupList.Select(popup => popup.type));
    }

    [Fact]
    public void Burger_layers_that_were_already_shown_do_not_fall_again_after_a_restart()
    {
        Begin();
        Rush.StartTournament();
        Win(2);
        Rush.Open();
        Host.Run(3);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        KillAndRestart();
        // The first part rules out a lost save, in which both scores would be 0 and therefore
        // equal.
        Assert.Equal((true, Data.Score), (Data.Score > 0, Data.ScoreBeforePopup));
    }

    [Fact]
    public void The_open_popup_shows_the_result_and_pays_when_the_time_is_up()
    {
        Begin();
        Rush.StartTournament();
        Win(40);
        Rush.Open();
        AdvanceTime(TimeSpan.FromMinutes(29));
        // Gives the falling layers time to settle before they are counted.
        Host.Run(10);
        int layersBefore = CountMyLayers();
        Assert.Equal(0, Coins);
        // The clock passes the round's end while the popup is open. The test neither reopens it
        // nor calls PayFinishedRound, so the popup has to bring about the payment.
        Now += TimeSpan.FromMinutes(2);
        Assert.True(Host.RunUntil(() => Rush.IsOnCooldown));
        // the player's burger has the same layers as before
        Assert.Equal((140, layersBefore), (Coins, CountMyLayers()));
        Assert.NotNull(App.Root.Find<RushHourPopup>()!.Find<BigButton>("finish"));

        // Looks the popup up at each call. Find takes the first burger in it, which is the
        // player's.
        int CountMyLayers() => App.Root.Find<RushHourPopup>()!.Find<Burger>()!.All<BurgerIngredientSprite>().Count();
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_prize_is_shown_when_the_winners_burger_is_complete_or_the_player_leaves(bool waits)
    {
        Begin();
        Rush.HasNeverSeenRushHour = false;
        Rush.StartTournament();
        Win(20);
        AdvanceTime(TimeSpan.FromMinutes(31));
        Rush.Open();
        Host.Run(2.5f);
        Assert.Equal(PopupType.RushHour, PopupManager.Instance.GetCurrentPopupType());
        // Leaving skips the rest of the winner's show, and the prize comes straight away.
        if (!waits) TapIn<RushHourPopup>("finish");
        Assert.True(Host.RunUntil(() => PopupManager.Instance.GetCurrentPopupType() == PopupType.Reward, 20));
        // False means that the burger is still there and has stopped growing; null means that the
        // winner's view has gone with the player's tap.
        Assert.Equal(waits ? false : null, App.Root.Find<AvatarWithBurger>()?.IsGrowing);
    }

    /// <summary>
    /// Both minutes count from the round's start. A 15 x 15 board brings 3 points, two layers make
    /// it 4 and four make it 5. A level begun at minute 29 counts in full although it ends at 40,
    /// while one begun at 31 brings nothing.
    /// </summary>
    [Theory]
    [InlineData(1, 5, 0, 3)]        // in time
    [InlineData(1, 5, 2, 4)]        // a level of two boards
    [InlineData(1, 5, 4, 5)]        // the longest level has four
    [InlineData(29, 40, 0, 3)]      // begun in time
    [InlineData(31, 40, 0, 0)]      // too late
    public void A_levels_points_depend_on_its_kind_and_on_when_it_was_started(int beganMinute, int endedMinute,
        int layers, int points)
    {
        Begin();
        Rush.StartTournament();
        // Worked out before the clock moves, so that it is relative to the round's start. The
        // level carries it as local ticks in a string.
        string timeStarted = Now.AddMinutes(beganMinute).ToLocalTime().Ticks.ToString();
        Now = Now.AddMinutes(endedMinute);
        Player.UpdateServerTime(Now);
        GameManager.OnLevelOver.Raise(
            new LevelStats { passed = true, gridSize = 15, layerAmount = layers, timeStarted = timeStarted });
        Assert.Equal(points, Data.Score);
    }

    [Fact]
    public void A_timed_level_promises_its_own_points()
    {
        Begin();
        Rush.StartTournament();
        // the map's next level would bring more
        Game.LevelModel = new() { difficulty = "hard", levelPattern = new int[15, 15] };
        PopupManager.Instance.ShowPopupNow(PopupType.TimedLevelPlay);
        Host.Run(1);
        // A 15 x 15 board brings 3 points in the cases above, so +1 must belong to the timed
        // level. The space keeps +10 from matching.
        Assert.Contains(App.Root.Find<RushHourWidget>()!.All<Badge>(), badge => badge.Text.StartsWith("+1 "));
    }

    [Fact]
    public void A_device_clock_that_was_set_ends_the_round_unpaid()
    {
        Begin();
        Rush.StartTournament();
        Win(9);
        // The server's time is recorded right before the clock jumps by 31 minutes, and no sleep
        // accounts for the gap. The nine wins earn nothing, yet the round is closed and its try is
        // used.
        Player.UpdateServerTime(Now);
        Now = Now.AddMinutes(31);
        Rush.UpdateRun();
        Assert.Equal((0, 1, false), (Coins, Data.TriesUsed, Data.IsStarted));
    }

    /// <summary>Nobody has changed the clock: the computer slept.</summary>
    [Fact]
    public void A_round_that_ran_out_while_the_computer_slept_is_paid()
    {
        Begin();
        Rush.StartTournament();
        Win(40);
        Player.UpdateServerTime(Now);
        Now = Now.AddHours(1);
        // The 3600 seconds of sleep match the hour by which the clock moved, so the jump is
        // accepted and the round is paid.
        App.DeviceSleepTime = 3600;
        Rush.UpdateRun();
        Rush.Open();
        Assert.Equal((140, 1, true), (Coins, Data.TriesUsed, Rush.IsOnCooldown));
    }

    [Fact]
    public void The_invitation_to_the_next_round_replaces_the_open_popup_after_the_pause()
    {
        Begin();
        Rush.HasNeverSeenRushHour = false;
        Rush.StartTournament();
        AdvanceTime(TimeSpan.FromMinutes(31));
        // The pause of three hours runs from this payment, not from the round's end a minute
        // earlier.
        Rush.PayFinishedRound();
        LanguageController.Instance.ChangeLanguage(Language.Korean);
        Rush.Open();
        AdvanceTime(TimeSpan.FromHours(1.9));
        // Three hours less 1.9 leave 1 hour, 6 minutes and 0 seconds.
        Assert.Equal("1시간 6분 0초", App.Root.Find<RushHourPopup>()!.Find<TimePill>()!.Find<Label>()!.Text);
        // After 2.9 hours the old popup still stands, with 6 minutes to go. The next .2 hours pass
        // the end of the pause, and the invitation takes its place.
        AdvanceTime(TimeSpan.FromHours(1));
        Assert.NotNull(App.Root.Find<RushHourPopup>());
        AdvanceTime(TimeSpan.FromHours(.2));
        Assert.True(Host.RunUntil(() => App.Root.Find<RushHourStartPopup>() != null));
        Assert.Null(App.Root.Find<RushHourPopup>());
    }

    /// <summary>With lists that are too short, the end of a level would throw an exception.</summary>
    [Fact]
    public void An_incomplete_configuration_is_ignored()
    {
        // Begin is not called, so no event from the calendar is loaded, and EventData stays null
        // when this configuration is turned down.
        Announce(EventName.RushHour, Config(9, 20, new { Duration = 30, ScoringSystem = new[] { 1, 2 } }));
        Assert.Equal((null, EventState.Unavailable), (Rush.EventData, Rush.State));
    }
}
