/*
 * Checks the lava event, in which wins move the player on while rivals drop out, and a loss ends
 * the run. A run goes through fixed steps: Announce delivers the configuration, UpdateRun begins
 * the run, PlayersInitialized records that the player has been told of it, and from then on Win
 * and Lose count. ClaimRewards pays a won run, and after a loss UpdateRun can begin another one
 * when a pause is over. The tests share the controller and its player data through two static
 * properties, which are read anew after each restart. Some call the rules directly, and others tap
 * through the popups.
 */
using Newtonsoft.Json.Linq;

/// <summary>The lava event: runs from the first jump to the treasure, or to the fall.</summary>
public sealed class LavaTests : EventTestBase
{
    /// <summary>
    /// The prize totals and the expected stages below are derived from these two numbers, so
    /// changing them changes the expected amounts as well.
    /// </summary>
    private const int Levels = 4, Winners = 12;

    private static LavaEventController Lava => Event<LavaEventController>();
    private static LavaEventPlayerData Data => Lava.PlayerData;

    /// <summary>
    /// Describes a run whose results can be foretold. 95 coins are rounded up to the next 10, which
    /// makes 100 for each of the 12 winners and 1200 in total; energy stays at 4 each. The pause
    /// after a loss is given in minutes.
    /// </summary>
    private JObject RunConfig(int version = 2, double hours = 90, object? streaks = null) => Config(version, hours, new
    {
        TotalLevels = Levels, InitialPlayerCount = 100, CooldownDuration = 30,
        RewardRanges = new[]
        {
            new { CurrencyType = Coin, MinAmount = 95, MaxAmount = 95, RoundUpNearest = 10 },
            new { CurrencyType = (int)Consumable.Energy, MinAmount = 4, MaxAmount = 4, RoundUpNearest = 1 },
        },
        FinalStepPlayerRange = new { x = Winners, y = Winners + 1 },
        MinPlayerThresholds = new[] { 60, 30, 10 }, MaxPlayerThresholds = new[] { 80, 50, 20 },
        MaxEliminationPercentages = new[] { .35f, .15f, .15f, .2f }, GroupStepDivisors = new[] { 1, 5, 10 },
        CheckStepInterval = 4, RandomReductionFraction = .2f, StreakConfig = streaks ?? new { },
    });

    /// <summary>
    /// Announcing alone doesn't start the run, and the checks hold that order: it is active only
    /// after UpdateRun. Pass false for isSeen to leave the player uninformed, so that levels don't
    /// count yet.
    /// </summary>
    private void Begin(double hours = 90, bool isSeen = true)
    {
        Announce(EventName.LavaEvent, RunConfig(hours: hours));
        Assert.False(Data.IsEventActive);
        Lava.UpdateRun();
        Assert.True(Data.IsEventActive);
        Data.PlayersInitialized = isSeen;
    }

    /// <summary>The player may be led elsewhere before the event introduces itself.</summary>
    [Fact]
    public void No_level_counts_before_the_player_has_been_told_of_the_run()
    {
        Begin(isSeen: false);
        Win();
        Lose();
        // Neither the win nor the loss has touched the run: the stage is still 0, the run is still
        // active, and the event still has something to show.
        Assert.Equal((0, true, true), (Data.CurrentStage, Data.IsEventActive, Lava.HasUpdate));
        Assert.False(Lava.LoadLavaGameSkin);
    }

    /// <summary>
    /// While a run is active, the current scenery is the lava. A timed level doesn't belong to the
    /// run, so its card has to show what the level will really look like.
    /// </summary>
    [Fact]
    public void The_timed_level_card_shows_the_scenery_of_that_level_and_not_the_lava()
    {
        App.Resize(1440, 900);
        Begin();
        Assert.Equal("Lava", SceneGame.CurrentScenery.id);
        PopupManager.Instance.ShowPopupNow(PopupType.TimedLevelPlay);
        Host.Run(2);
        var card = App.Root.Find<TimedLevelPlayPopup>()!;
        // Kept before the tap, because the card is gone once the level has loaded. The comparison
        // below reads the current scenery again at that point, when it is that of the timed level.
        string shownScenery = card.Find<Backdrop>()!.Scenery.id;
        Host.Tap(card.Find<BigButton>("play")!);
        Assert.True(Host.RunUntil(() => App.Root.Find<SceneGame>() != null));
        Assert.Equal(SceneGame.CurrentScenery.id, shownScenery);
    }

    /// <summary>
    /// Follows the shared prize: 1200 coins among 100 players are 12 each, and among the last 12
    /// they are 100 each.
    /// </summary>
    [Fact]
    public void Each_win_eliminates_some_rivals_and_the_last_players_share_the_prize_once()
    {
        Begin();
        Assert.Equal((1200, 12), (Data.TotalRewards[0].amount, Data.CurrentRewards[0].amount));
        int playersBefore = Data.RemainingPlayers;
        // The iterator stores the number of players after the checks, so each round compares with
        // the one before. The range demands that at least one rival falls per win, but never more
        // than leaves the 12 winners.
        for (int stage = 1; stage <= Levels; stage++, playersBefore = Data.RemainingPlayers)
        {
            Win();
            Assert.InRange(Data.RemainingPlayers, Winners, playersBefore - 1);
            // An integer division, so a fraction of a coin is dropped: 35 players would get 34
            // each.
            Assert.Equal(1200 / Data.RemainingPlayers, Data.CurrentRewards[0].amount);
        }
        Lose();  // a player who has arrived can't fall any more
        Assert.Equal((true, Winners), (Data.IsWon, Data.RemainingPlayers));
        // Read just before the claim, so that changes of energy during the levels don't count.
        int energy = Wallet.Get(Consumable.Energy);
        Assert.NotNull(Lava.ClaimRewards());
        // The second claim finds the run already paid and returns null instead of a second prize.
        Assert.Null(Lava.ClaimRewards());
        Assert.Equal((100, energy + 4, false), (Coins, Wallet.Get(Consumable.Energy), Lava.isEventActive));
        Lava.UpdateRun();
        // The same version doesn't begin again after its prize was claimed.
        Assert.Equal((EventState.Unavailable, false), (Lava.State, Lava.HasUpdate));
    }

    [Theory]
    [InlineData(10, 15, 1)]
    [InlineData(10, 60, 2)]  // many winners, so the crowd shrinks only slowly
    [InlineData(14, 8, 3)]
    public void The_number_of_remaining_players_never_grows(int levels, int winners, int seed)
    {
        var config = RunConfig();
        config["TotalLevels"] = levels;
        // Equal bounds leave no choice, so the number of winners is exact and can be compared at
        // the end.
        config["FinalStepPlayerRange"] = new JObject { ["x"] = winners, ["y"] = winners };
        // Moves the random generator on by a different number of draws, so that each case sees
        // other eliminations and can still be repeated.
        for (int i = 0; i < seed; i++) App.Random.Next();
        Announce(EventName.LavaEvent, config);
        Lava.UpdateRun();
        Data.PlayersInitialized = true;
        List<int> remaining = [100];
        for (int i = 0; i < levels; i++)
        {
            Win();
            remaining.Add(Data.RemainingPlayers);
        }
        // Equal neighbours are allowed here: from 100 to 60 players in ten levels, a win may pass
        // without a fall. The last number still has to be met exactly.
        Assert.Equal(remaining.OrderDescending(), remaining);
        Assert.Equal(winners, remaining[^1]);
    }

    /// <summary>
    /// Goes through a whole cycle: nothing at stake before the first win, two stages at stake after
    /// two wins, then the fall, the pause and the next run.
    /// </summary>
    [Fact]
    public void A_lost_run_is_followed_by_a_pause_and_a_new_one()
    {
        Begin();
        Assert.Empty(Stakes.Instance.GetLines());
        Win(2);
        // Timed levels are no part of the run. Neither this win nor the loss after it changes the
        // stage.
        Win(mode: GameMode.Timed);
        Lose(mode: GameMode.Timed);
        Assert.Equal((2, true), (Data.CurrentStage, Data.IsEventActive));
        Assert.Equal(new(Lava.Icon, "2/4"), Stakes.Instance.GetLines().Single());
        Lose();
        Lava.UpdateRun();
        var time = App.Root.Add(new EventButton(Lava)).Find<TimeLeft>()!;
        Host.Step();
        Assert.Equal(Text.Misc("soon"), time.Text);
        // The loss has already reset the stage and the crowd, although the next run hasn't begun.
        Assert.Equal((0, 100), (Data.CurrentStage, Data.RemainingPlayers));
        Assert.Equal((false, true), (Data.IsEventActive, Lava.HasUpdate));
        // During the pause, EndTime is the end of the pause and not that of the event.
        Assert.Equal(Now.AddMinutes(30), Lava.EndTime);
        Lava.ShowRunState();
        Win();  // between two runs nothing counts
        Lava.UpdateRun();
        // After exactly 30 minutes the pause still holds, and one second later the run begins. The
        // time has to be passed, not just reached.
        AdvanceTime(TimeSpan.FromMinutes(30));
        Assert.False(Data.IsEventActive);
        AdvanceTime(TimeSpan.FromSeconds(1));
        Assert.Equal((0, true, true), (Data.CurrentStage, Data.IsEventActive, Lava.HasUpdate));
    }

    [Fact]
    public void The_pause_between_two_runs_counts_down()
    {
        Begin();
        Lose();
        Lava.JustFailedEvent = false;  // as after a restart
        Lava.ShowRunState();
        // The clock moves by 20 minutes per round while the popup stays open: 30 minutes are left,
        // then 10, and after 40 minutes the pause is over and the text invites to start.
        foreach (string expectedText in (string[])["30m", "10m", Text.LiveOps("lava_start_level")])
        {
            // The clock is set directly, so the popup needs some frames to notice the new time and
            // change its text.
            Host.Run(2);
            Assert.EndsWith(expectedText, App.Root.Find<LavaEventIntroPopup>()!.Find<PopupText>()!.Text);
            Now = Now.AddMinutes(20);
        }
    }

    /// <summary>
    /// Near the end of the event a player who loses reads that it is over. Before that, the popup says that the next
    /// run comes soon.
    /// </summary>
    [Theory, InlineData(2, true), InlineData(1, false)]
    public void Another_run_is_promised_only_if_there_is_time_for_it(double hours, bool isAnotherRunPromised)
    {
        // The pause takes 30 minutes. Of two hours, an hour and a half remains for another run,
        // which is enough; of one hour only half an hour remains, which isn't.
        StartOnFreeMap(60);
        Begin(hours);
        var play = App.Root.Find<PlayLevelButtonUi>()!;
        play.CheckButtonState();
        Assert.Equal(Tone.Lava, play.Tone);
        Lose();
        Lava.Open();
        Host.Run(1);
        string expectedText = Text.LiveOps(isAnotherRunPromised ? "lava_failed_desc_new_soon" : "lava_failed_desc");
        Assert.Contains(App.Root.Find<LavaEventIntroPopup>()!.All<Label>(), label => label.Text == expectedText);
        // Without another run the loss ends the event at once, and the play button loses its lava
        // colour with it.
        Assert.Equal(isAnotherRunPromised, Lava.isEventActive);
        if (!isAnotherRunPromised) Assert.NotEqual(Tone.Lava, play.Tone);
    }

    /// <summary>
    /// The pause runs out in the middle of a level. If the run began there, a level that was
    /// started outside it could count. It has to wait until the player is back on the map and
    /// UpdateRun is called.
    /// </summary>
    [Fact]
    public void No_run_begins_while_a_level_is_played()
    {
        Begin();
        Lose();
        Lava.ShowRunState();
        // Which scene is loaded decides whether a run may begin, so the test really changes scenes
        // instead of setting a flag.
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Host.Run(1);
        AdvanceTime(TimeSpan.FromMinutes(31));
        Assert.False(Data.IsEventActive);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        Lava.UpdateRun();
        Assert.True(Data.IsEventActive);
    }

    [Theory]
    [InlineData(false, 0, false)]  // the player never saw this run, so it ends without a word
    [InlineData(true, 2, true)]
    [InlineData(true, Levels, true)]
    public void A_run_ends_with_its_time_and_only_a_won_one_still_pays(bool wasSeen, int wins, bool hasUpdate)
    {
        Begin(hours: 5, wasSeen);
        Win(wins);
        // The run has to be known from the disk alone, as nothing is announced after the restart.
        QuitAndRestart();
        Now = Now.AddHours(6);
        Lava.UpdateRun();
        Assert.Equal((hasUpdate, hasUpdate), (Lava.HasUpdate, Lava.isEventActive));
        // ClaimRewards isn't just a question here: for the won run it pays the 100 coins that the
        // next line expects.
        Assert.Equal(wins == Levels, Lava.ClaimRewards() != null);
        Assert.Equal(wins == Levels ? 100 : 0, Coins);
    }

    /// <summary>
    /// The old run has version 2 and the new one version 3. The new one may not replace the data
    /// while a prize is unclaimed, or the prize would be lost.
    /// </summary>
    [Fact]
    public void A_winner_who_returns_late_gets_the_prize_before_the_next_run_begins()
    {
        Begin(hours: 5);
        Win(Levels);
        QuitAndRestart();
        Now = Now.AddDays(30);
        Announce(EventName.LavaEvent, RunConfig(version: 3));
        // The new version is known by now, but the data still belong to the old one.
        Assert.Equal((true, 2), (Lava.HasUpdate, Data.version));
        Assert.NotNull(Lava.ClaimRewards());
        // With the prize claimed, the same call that held back before now moves on to version 3.
        Lava.UpdateRun();
        Assert.Equal((100, 3, EventState.InProgress), (Coins, Data.version, Lava.State));
    }

    /// <summary>
    /// The player hasn't lost, so the popup only says that the run is over, and doesn't speak of a fall.
    /// </summary>
    [Fact]
    public void A_run_whose_time_is_up_shows_its_last_state_and_a_finish_button()
    {
        // The map may bring popups of its own. They are cleared first, so that the lake is what
        // the checks find.
        StartOnMap(60);
        Game.ClearMapInteractions();
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Begin(hours: 5);
        // Two of four stages are done, so the run is neither won nor lost when its time runs out.
        Win(2);
        Now = Now.AddHours(6);
        Lava.UpdateRun();
        Lava.ShowRunState();
        Assert.True(Host.RunUntil(() => App.Root.Find<LavaEventPopup>()?.Find<BigButton>("play")?.IsVisible == true));
        Assert.Equal(Text.Misc("finish"), App.Root.Find<LavaEventPopup>()!.Find<BigButton>("play")!.buttonText.Text);
        // Lets the scene come to rest, so that the tap meets a button that already reacts.
        Host.Run(6);
        Host.Tap(App.Root.Find<LavaEventPopup>()!.Find<BigButton>("play")!);
        // The run isn't ended by its time alone but when the player confirms it with this button.
        Assert.True(Host.RunUntil(() => Data.ended));
    }

    /// <summary>
    /// Both cases press play when the time is up. An unfinished run shows the intro popup with its
    /// result, and a won one the reward popup, which also pays the prize.
    /// </summary>
    [Theory, InlineData(2, PopupType.LavaEventIntro), InlineData(Levels, PopupType.LavaEventReward)]
    public void Pressing_play_after_the_end_first_shows_that_the_event_is_over(int wins, PopupType expectedPopup)
    {
        StartOnFreeMap(60);
        Begin(hours: 5);
        Win(wins);
        Now = Now.AddHours(6);
        Lava.UpdateRun();
        Assert.NotEqual(Tone.Lava, App.Root.Find<PlayLevelButtonUi>()!.Tone);
        int before = Coins;
        // True means that the event has taken over the press, so no level starts.
        Assert.True(EventsManager.Instance.ResolvingQueueOrEventPopup());
        Assert.True(Host.RunUntil(() => PopupManager.Instance.GetCurrentPopupType() == expectedPopup && Data.ended));
        Assert.Equal(wins == Levels ? 100 : 0, Coins - before);
    }

    /// <summary>
    /// Kills the game at three points: after the last win, right after the claim, and after the
    /// saved payout. The coins have to be 100 in the end, neither 0 nor 200.
    /// </summary>
    [Fact]
    public void The_prize_is_paid_exactly_once_whenever_the_game_is_killed()
    {
        Begin();
        Win(Levels);
        // Writes the wins to the disk. Otherwise the first kill would undo them, and there would
        // be no prize to lose.
        SaveSystem.ForceFlaggedSaves();
        KillAndRestart();
        Lava.UpdateRun();
        Assert.Equal((true, 0), (Lava.HasUpdate, Coins));
        Lava.ClaimRewards();
        KillAndRestart();  // either the whole payout has reached the disk, or nothing of it
        Lava.UpdateRun();
        // If the first payout was saved, this claim gives nothing; if it was lost, this one pays
        // it. Both ways lead to 100 coins, provided that the coins and the claim are saved
        // together.
        Lava.ClaimRewards();
        Assert.Equal((100, true), (Coins, Data.ended));
        SaveSystem.ForceFlaggedSaves();
        KillAndRestart();
        Lava.UpdateRun();
        Assert.Null(Lava.ClaimRewards());
        Assert.Equal(100, Coins);
    }

    /// <summary>
    /// The streak times 1.3 gives the levels: 2 becomes 2.6 and so 3 levels, 6 becomes 7.8 and so
    /// 8, and 20 would be 26 but is cut to 9. Each level adds 50 coins and 5 energy, so 9 levels
    /// would bring 450 and 45, which the limits cut to 420 and 42. A streak of 0 takes the default
    /// configuration.
    /// </summary>
    [Theory]
    [InlineData(0, 6, 5, 100, 0, 0, 0)]  // no row of wins yet: a fixed run
    [InlineData(2, 10, 3, 150, 15, 1, 0)]
    [InlineData(6, 10, 8, 400, 40, 1, 1)]
    [InlineData(20, 10, 9, 420, 42, 1, 1)]
    public void The_length_and_prizes_of_a_run_depend_on_the_players_best_win_streak(
        int bestStreak, int winners, int levels, int coins, int energy, int shovels, int rockets)
    {
        // Has to be set before the announcement, which already fixes the levels and prizes from
        // it. Yesterday is the only day with a record, so its streak counts alone.
        Player.DailyWinStreak.WinStreakRecord.DailyMaxWinStreaks =
            [new DailyWinRecord { Date = Now.Date.AddDays(-1), MaxStreak = bestStreak }];
        Announce(EventName.LavaEvent, RunConfig(streaks: new
        {
            UseStreakBaseConfig = true, PreviousDaysForAverageMaxStreak = 7, StreakMultiplier = 1.3f,
            MinStreakAllowed = 2, MaxStreakAllowed = 9, DefaultAverageStreak = 5, RewardMultiplier = 1f,
            CoinMultiplierPerLevel = 50, EnergyMultiplierStreakReward = 5, MaxCoinsStreakReward = 420,
            MaxEnergyStreakReward = 42, MaxShovelStreakReward = 1, MaxRocketStreakReward = 1,
            PossibleNumberOfWinners = new[] { 10 },
            DefaultConfigs = new[] { new { NumberOfLevels = 5, Winners = 6, PlayerCoinsReward = 100 } },
        }));
        int AmountOf(Consumable currency) => Data.InitialRewards.Find(reward => reward.type == currency).amount;
        // UpdateRun hasn't been called, so these numbers are there before the run begins.
        Assert.Equal((levels, winners), (Data.TotalLevels, Data.TargetFinalPlayerCount));
        Assert.Equal((coins, energy, shovels, rockets), (AmountOf(Consumable.Coin), AmountOf(Consumable.Energy),
            AmountOf(Consumable.BoosterShovel), AmountOf(Consumable.BoosterRocket)));
    }

    /// <summary>
    /// A player who no longer belongs to the chosen group when the next run begins gets a run like the last one.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_version_can_be_limited_to_players_with_or_without_a_win_streak(bool needsWinStreak)
    {
        void SetBestStreak(int streak) => Player.DailyWinStreak.WinStreakRecord.DailyMaxWinStreaks =
            [new DailyWinRecord { Date = Now.Date.AddDays(-1), MaxStreak = streak }];

        // The group follows from what is filled in. Numbers of winners without default
        // configurations suit only players with a streak, and default configurations alone only
        // those without one.
        var config = RunConfig(streaks: new
        {
            UseStreakBaseConfig = true, PreviousDaysForAverageMaxStreak = 7, StreakMultiplier = 1f,
            MaxStreakAllowed = 9, PossibleNumberOfWinners = needsWinStreak ? new[] { 10 } : [],
            DefaultConfigs = needsWinStreak ? [] : new[] { new { NumberOfLevels = 5, Winners = 6 } },
        });
        // Starts with the wrong group, for which the version must not be available.
        SetBestStreak(needsWinStreak ? 0 : 5);
        Announce(EventName.LavaEvent, config);
        Assert.Equal(EventState.Unavailable, Lava.State);
        SetBestStreak(needsWinStreak ? 5 : 0);
        // Announce couldn't take the version for the wrong group. The first call makes up for
        // that, and the second begins the run, as in Begin.
        Lava.UpdateRun();
        Lava.UpdateRun();
        Data.PlayersInitialized = true;
        SetBestStreak(needsWinStreak ? 0 : 5);
        Lose();
        // Both groups get 5 levels (a streak of 5 times 1, or the default of 5), so one expected
        // value fits both cases. The next run is prepared, but its pause isn't over.
        Assert.Equal((5, false, false), (Data.TotalLevels, Data.IsEventActive, Lava.IsCooldownComplete));
    }

    /// <summary>
    /// The versions have 100 players at the start, so 1000 winners are impossible. The cases are:
    /// no source of levels at all, a default without levels, too many winners in a default, one
    /// such number in a list beside a valid one, and too many in the range without streaks.
    /// </summary>
    [Theory]
    [InlineData("""{ "UseStreakBaseConfig": true }""")]
    [InlineData("""{ "UseStreakBaseConfig": true, "DefaultConfigs": [{ "Winners": 6 }] }""")]
    [InlineData("""{ "UseStreakBaseConfig": true, "DefaultConfigs": [{ "NumberOfLevels": 5, "Winners": 1000 }] }""")]
    [InlineData("""{ "UseStreakBaseConfig": true, "PossibleNumberOfWinners": [10, 1000] }""")]
    [InlineData("{}", 1000)]
    public void A_version_without_levels_or_with_an_impossible_number_of_winners_is_skipped(
        string streakConfig, int mostWinners = Winners)
    {
        var config = RunConfig(3, streaks: JObject.Parse(streakConfig));
        config["FinalStepPlayerRange"]!["y"] = mostWinners;
        // Version 2 is valid and is announced together with the broken version 3. The broken one
        // has to be passed over without harm to the other.
        Announce(EventName.LavaEvent, RunConfig(2), config);
        Assert.Equal((2, true), (Data.version, Lava.IsInProgress));
    }

    /// <summary>
    /// A theme adds its name in lower case to the key of a text. The usual lava theme and a name
    /// that isn't a theme keep the plain key.
    /// </summary>
    [Theory, InlineData("Christmas", "rewards_christmas"), InlineData("LAVA", "rewards"), InlineData("../x", "rewards")]
    public void A_theme_brings_words_of_its_own(string theme, string key)
    {
        var config = RunConfig();
        config["Theme"] = theme;
        Announce(EventName.LavaEvent, config);
        Assert.Equal(key, LavaEventTheme.Key(LocalizationTable.Misc, "rewards"));
    }

    [Fact]
    public void Repeated_taps_while_the_server_is_slow_open_the_popup_only_once()
    {
        StartOnFreeMap(60);
        Begin(isSeen: false);
        Game.ClearMapInteractions();
        Host.Run(1);
        // The reply takes two seconds, and the three taps come at intervals of half a second, so
        // all of them fall into the waiting time.
        World.Line.ReplyDelay = 2;
        App.SetFocus(false);
        Host.Run(1);
        App.SetFocus(true);
        for (int tap = 0; tap < 3; tap++, Host.Run(.5f)) Host.Tap(App.Root.Find<EventButton>($"{Lava.Name}")!);
        Assert.True(Host.RunUntil(PopupManager.Instance.IsAnyPopupOpened));
        Host.Run(1);
        // Looks through the whole stack and not just at the top, because a second copy would lie
        // hidden under the first.
        Assert.Single(PopupManager.Instance.popupStack.popupList, entry => entry.type == PopupType.LavaEventIntro);
    }

    /// <summary>If a message covers the lake, the players wait with their jump.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_play_button_works_while_other_players_still_fall(bool isCovered)
    {
        StartOnMap(25);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Begin();
        // The win before the popup opens gives it a jump to show. That jump and the falling rivals
        // are what the button has to wait for.
        Data.IsEventActivated = true;
        Win();
        Game.ClearMapInteractions();
        PopupManager.Instance.ShowPopupNow(PopupType.LavaEvent);
        Host.Run(.2f);
        // This tap has to be ignored. If it closed the popup, the lookup below would find nothing.
        Host.Tap(App.Root.Find<LavaEventPopup>()!.Find<BigButton>("play")!);  // too early: nobody has jumped yet
        Host.Run(.8f);
        if (isCovered)
        {
            PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
            Host.Run(1);
            PopupManager.Instance.ClosePopupByType(PopupType.Info);
            Host.Run(.3f);
        }
        var popup = PopupManager.Instance.RetrievePopupBaseByType(PopupType.LavaEvent)!;
        Assert.False(popup.canBeClosed);  // the players are still jumping
        // Waits for at most three seconds, so a jump that never resumes after the message makes
        // the test fail.
        Assert.True(Host.RunUntil(() => popup.canBeClosed, 3));
        Assert.Equal(1, popup.Find<LavaScene>()!.FrontPillow);
        Host.Tap(popup.Find<BigButton>("play")!);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsPopupOpened(PopupType.LavaEvent), 1));
    }

    /// <summary>
    /// Buttons that appear just before the rules would vanish again at once, and a click on "play" would close the lake.
    /// </summary>
    [Fact]
    public void The_lake_explains_itself_before_its_buttons_appear()
    {
        StartOnFreeMap(60);
        Begin(hours: 5);
        var popups = PopupManager.Instance;
        popups.ShowPopupNow(PopupType.LavaEvent, true);
        // The parent holds the buttons as a group, and its opacity tells whether they are shown.
        var controls = popups.RetrievePopupBaseByType(PopupType.LavaEvent)!.Find<BigButton>("play")!.Parent!;
        // Stops at whichever comes first, the buttons or the rules. An opacity of 0 afterwards
        // proves that the rules did.
        Assert.True(Host.RunUntil(() => controls.Opacity > 0 || popups.IsPopupOpened(PopupType.LavaEventInfo), 20));
        Assert.Equal(0, controls.Opacity);
        TapIn<LavaEventInfoPopup>("ok");
        // Being visible isn't enough: the buttons must also accept touches before the player can
        // use them.
        Assert.True(Host.RunUntil(() => controls is { Opacity: 1, Touchable: true }, 2));
        Assert.Equal(PopupType.LavaEvent, popups.GetCurrentPopupType());
    }

    [Fact]
    public void From_the_map_a_new_player_is_led_through_the_whole_run()
    {
        StartOnFreeMap(25);
        OnboardingEvents.CheckOnboardingEventStart(25);
        Lava.UpdateRun();
        Game.TryRunNext();
        var popups = PopupManager.Instance;
        // Taps a button of the topmost popup. The check of its opacity makes sure that the player
        // could see it, so the waiting times below also test that it appears soon enough.
        void TapButton(string name, float seconds = 2)
        {
            var button = popups.RetrievePopupBaseByType(popups.GetCurrentPopupType())!.Find<Button>(name)!;
            Assert.Equal(1, button.Opacity);
            Host.Tap(button);
            Host.Run(seconds);
        }
        Host.Run(2);
        TapButton("start");
        Assert.Equal(PopupType.LavaEventPlayerStatus, popups.GetCurrentPopupType());
        Host.Run(6);
        TapButton("continue", 12);
        TapButton("ok");
        // Only after the start, the crowd and the rules does the run count as introduced, and the
        // lake stays open.
        Assert.Equal((PopupType.LavaEvent, true), (popups.GetCurrentPopupType(), Data.PlayersInitialized));
        TapButton("close");
        Assert.False(popups.IsAnyPopupOpened());

        Win();
        // After a level the map does the same: UpdateRun brings the event up to date, and
        // TryRunNext opens what is due.
        Lava.UpdateRun();
        Game.TryRunNext();
        Host.Run(1);
        Host.Tap(App.Root.Find<LavaEventPopup>()!);  // a tap cuts the jump short
        Host.Run(.1f);
        // The shortened jump has to end like a full one, with the stage marked as shown and the
        // pillows moved on.
        Assert.Equal((1, 2), (Data.PreviousStage, App.Root.Find<LavaScene>()!.FrontPillow));
        TapButton("close");
        Assert.False(popups.IsAnyPopupOpened());

        int coins = Coins;
        // Nine wins are more than enough to arrive. Wins after the last stage don't count, so the
        // exact number doesn't matter.
        Win(9);
        Lava.UpdateRun();
        Game.TryRunNext();
        Host.Run(6);
        TapButton("continue", 6);
        Assert.Equal((coins + 667, false, false), (Coins, popups.IsAnyPopupOpened(), Lava.isEventActive));
    }

    /// <summary>The player deletes their progress and starts over, but the computer still knows the old run.</summary>
    [Fact]
    public void The_onboarding_run_begins_again_after_the_player_deletes_their_progress()
    {
        StartOnFreeMap(25);
        // Reaching level 25 starts a run of its own kind, without an announcement from the server.
        OnboardingEvents.CheckOnboardingEventStart(25);
        Assert.True(Lava.IsInProgress);
        Player.ClearPlayerSave();
        Lava.UpdateRun();
        // The run belonged to the deleted progress, so it must not go on for the new player.
        Assert.False(Lava.isEventActive);
        Now = Now.AddDays(2);
        Player.SetLevelAndChapter(25, false);
        OnboardingEvents.CheckOnboardingEventStart(25);
        Lava.UpdateRun();
        // The end lies one day after the new start. Had the old run been taken up again, its end
        // would already be past after two days.
        Assert.Equal((true, Now.AddDays(1)), (Lava.IsInProgress, Lava.RunEndTime));
    }
}
