/*
 * Plays the treasure chest event, in which won levels fill the chest of the day, by the player
 * alone or by a team of up to three, and checks scores, coins and popups. Announce sets the event
 * up, Begin also chooses solo or team, and WinLevels raises the event that ends a level, from
 * which the controller counts. Team tests talk to a simulated server, World.Line, whose answers
 * can be delayed or made to fail. Answers and animations arrive only while Host.Run lets time
 * pass, so the seconds between two steps matter.
 */
using Newtonsoft.Json;

/// <summary>The treasure chests: one for each day, filled alone or with a team.</summary>
public sealed class TreasureChestTests : EventTestBase
{
    private static TreasureChestController Chests => Event<TreasureChestController>();
    private static TreasureChestPlayerData Data => Chests.PlayerData;

    /// <summary>
    /// The mode can only be chosen once the event has been announced. Tests about the choice itself
    /// call Announce alone.
    /// </summary>
    private void Begin(bool isSolo, params int[] wins)
    {
        Announce(version: 1, wins);
        Chests.ChooseMode(isSolo);
    }

    /// <summary>
    /// Each number is the wins needed on one day, and day d pays 10 * (d + 1) coins, so the sum of
    /// coins tells which chests were paid. Solo and team chests are the same. A run lasts 72 hours,
    /// one day for each of the three chests, within a calendar slot of 120 hours.
    /// </summary>
    private void Announce(int version, params int[] wins)
    {
        var chests = wins.Select((neededWins, day) =>
            new { RequiredRank = neededWins, Rewards = new[] { new { type = Coin, amount = 10 * (day + 1) } } });
        Announce(EventName.TreasureChest, Config(version, 120,
            new { Duration = 72, MaxPlayersInLeaderboard = 3, soloChests = chests, teamChests = chests }));
    }

    /// <summary>
    /// Raises one event per level, as the game does. These levels carry no starting time, so they
    /// count for the current day.
    /// </summary>
    private static void WinLevels(int levels)
    {
        for (int i = 0; i < levels; i++) GameManager.OnBeforeEndGameFeatures.Raise(new LevelStats { passed = true });
    }

    [Fact]
    public void Each_day_has_its_own_chest_and_the_last_chest_ends_the_event()
    {
        Begin(isSolo: true, 2, 3, 1);
        WinLevels(5);  // a full chest takes no more
        Assert.Equal((2, 1), (Data.chestScores[0], Chests.BadgeNumber));
        Chests.HandleRewards();
        // The second call must pay nothing, so the coins stay at 10. OpenNext likewise hands out
        // the full chest once and then gives null.
        Chests.HandleRewards();
        Assert.Equal(10, Coins);
        Assert.Equal(0, Chests.OpenNext()!.ChestDay);
        Assert.Null(Chests.OpenNext());

        AdvanceTime(TimeSpan.FromDays(2.5));  // the second day is missed
        WinLevels(1);
        Assert.Equal((2, 1), (Chests.Day, Data.chestScores[2]));
        Chests.HandleRewards();
        Assert.Equal(2, Chests.OpenNext()!.ChestDay);
        // 10 + 30 coins, as the second chest's 20 were missed. The event is over after 60 of its
        // 72 hours, because its last chest is full and paid.
        Assert.Equal((40, EventState.Unavailable), (Coins, Chests.State));
    }

    /// <summary>After that, the popup has nothing new to show, so it doesn't open again by itself.</summary>
    /// <param name="hasSlept">True if the computer has slept. The return of the player then checks all events, and they
    /// notice the new day before the popup does.</param>
    [Theory, InlineData(false), InlineData(true)]
    public void The_next_chest_wakes_up_while_the_player_is_looking(bool hasSlept)
    {
        Begin(isSolo: true, 2, 3, 1);
        StartOnFreeMap(60);
        PopupManager.Instance.ShowPopupNow(PopupType.TreasureChest);
        Host.Run(3);
        Assert.Equal(2, CountLocks());
        Now = Now.AddDays(1);
        if (hasSlept)
        {
            // 86400 seconds are the day by which the clock was moved. The wheel input stands for
            // the player coming back, which sets off the check of all events.
            App.DeviceSleepTime += 86400;
            App.Input.Wheel(default, 0);
        }
        Host.Run(3);
        // One lock is left, for the third day. The new day was shown while the popup was open, so
        // nothing remains to be shown.
        Assert.Equal((1, 1, false), (Chests.Day, CountLocks(), Data.hasUnshownProgress));

        int CountLocks() => App.Root.Find<ChestRow>()!.All<Icon>().Count(icon => icon.IconName == "locked");
    }

    /// <summary>The first enter only shows the frame. It chooses nothing before an arrow key has moved it.</summary>
    [Fact]
    public void Enter_chooses_solo_or_team_only_after_an_arrow_key_was_pressed()
    {
        Announce(version: 1, 2, 3, 1);
        PopupManager.Instance.ShowPopupNow(PopupType.TreasureChestStart);
        (Key, bool)[] presses = [(Key.Enter, false), (Key.Left, false), (Key.Enter, true)];
        // Enter shows the frame, Left moves it, and the second Enter chooses, so the popup may be
        // gone only after the third key.
        foreach (var (key, isChosen) in presses)
        {
            Host.Run(1);
            Host.Press(key);
            Host.Run(1);
            Assert.Equal(isChosen, !PopupManager.Instance.IsPopupOpened(PopupType.TreasureChestStart));
        }
        Assert.True(Data.isSoloPlayer);
    }

    [Fact]
    public void Nothing_can_be_chosen_any_more_when_the_event_ends_before_the_choice()
    {
        Announce(version: 1, 2, 3, 1);
        PopupManager.Instance.ShowPopupNow(PopupType.TreasureChestStart);
        Host.Run(1);
        // Nine days go past the whole slot of 120 hours while the popup is open. Both choices must
        // give way to a single button.
        AdvanceTime(TimeSpan.FromDays(9));
        Host.Run(1);
        Assert.Equal(["finish"], App.Root.Find<TreasureChestStartPopup>()!.All<BigButton>().Select(one => one.Name));
        TapIn<TreasureChestStartPopup>("finish");
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        Assert.False(Data.optionPicked);
    }

    [Fact]
    public void A_chest_eats_only_new_points_of_the_same_day()
    {
        Begin(isSolo: true, 9, 9, 9);
        WinLevels(2);
        Assert.Equal(2, CountBites());
        Assert.Equal(0, CountBites());
        WinLevels(1);
        Assert.Equal(1, CountBites());
        WinLevels(1);
        // The win from just before midnight was never shown, but by now the popup is about the
        // next chest, which has no points to eat.
        AdvanceTime(TimeSpan.FromDays(1));
        Assert.Equal(0, CountBites());

        // Opening the popup also marks the points as shown, so each call changes what the next one
        // counts. The sounds are cleared first to leave out earlier bites.
        int CountBites()
        {
            App.Sound.Played.Clear();
            PopupManager.Instance.ShowPopupNow(PopupType.TreasureChest);
            Host.Run(2);
            PopupManager.Instance.CloseAllPopups();
            Host.Run(1);
            return App.Sound.Played.Count(sound => sound == "GAMEPLAY_Hamster_Chew");
        }
    }

    [Fact]
    public void A_win_belongs_to_the_day_on_which_its_level_was_begun()
    {
        Begin(isSolo: true, 2, 3, 1);
        AdvanceTime(TimeSpan.FromHours(23.9));
        WinLevels(1);
        // The starting time is stored as ticks in text. It is taken at 23.9 hours, still on the
        // first day, while the level ends at 24.1.
        var lateLevel = new LevelStats { passed = true, timeStarted = $"{Util.DateNow.Ticks}" };
        AdvanceTime(TimeSpan.FromHours(.2));
        GameManager.OnBeforeEndGameFeatures.Raise(lateLevel);
        GameManager.OnBeforeEndGameFeatures.Raise(lateLevel);  // that day's chest is full
        Chests.UpdateRun();
        // The first late win brings the first chest from 1 to 2 and fills it, hence the badge. The
        // second finds it full and goes to the current day, which gives chestScores[1] its 1.
        Assert.Equal((1, 1, 1), (Chests.Day, Chests.BadgeNumber, Data.chestScores[1]));
    }

    [Fact]
    public void A_full_chest_waits_though_the_next_run_has_begun()
    {
        Begin(isSolo: true, 2, 2, 2);
        WinLevels(2);
        Now = Now.AddDays(10);
        Announce(version: 2, 2, 2, 2);
        // The full chest holds the player in version 1 although version 2 is announced. Switching
        // at once would lose the unpaid 10 coins.
        Assert.Equal((1, EventState.Ending, 1), (Data.version, Chests.State, Chests.BadgeNumber));
        Chests.HandleRewards();
        Assert.Equal(10, Coins);
    }

    /// <summary>Two quick wins join the team only once. Without a network wins don't count.</summary>
    [Fact]
    public void Team_members_fill_a_chest_together_and_offline_wins_do_not_count()
    {
        // The delay keeps the first request to join open while the second win arrives, which is
        // when a second request could slip out.
        World.Line.ReplyDelay = .3f;
        int joinRequests = 0;
        World.Line.Asked += path => joinRequests += path == "core/getLeaderboards" ? 1 : 0;
        Begin(isSolo: false, 50, 50, 50);
        WinLevels(2);
        Host.Run(3);
        Device.Instance.IsOnline = () => false;
        WinLevels(3);
        Device.Instance.IsOnline = () => true;
        // The player's own score is 2 and not 5, as the three offline wins are dropped.
        // GetChestScore below adds the team mates' points, so it can rise above 2 without another
        // win.
        Assert.Equal((1, 2, 3), (joinRequests, Data.chestScores[0], Chests.Team.Entries().Count));
        AdvanceTime(TimeSpan.FromHours(12));
        SendRequest(Chests.Team.UpdateLeaderboard());
        Assert.True(Chests.GetChestScore(0) > 2);
    }

    /// <summary>Whatever the server says about team members, the end of a level and the popup must go on.</summary>
    [Fact]
    public void Broken_or_surplus_team_members_from_the_server_cause_no_errors()
    {
        Begin(isSolo: false, 9, 9, 9);
        WinLevels(1);
        Host.Run(1);
        // The rows are a member without scores, one with scores for the first day only, an empty
        // one, one that can't be parsed, and a valid one for whom the team has no room left.
        string[] rows = ["""{"milestoneScores":null}""", """{"milestoneScores":[4]}""", "null", "{{",
            """{"milestoneScores":[7,7,7]}"""];
        Chests.Team.FromDatabaseFormat(new()
        {
            ["players"] = JsonConvert.SerializeObject(
                rows.Index().ToDictionary(row => $"r{row.Index}", row => row.Item)),
        });
        // The player has 1 point, the member without scores 0 and the next one 4, which makes 5
        // for three entries. If the last row had been let in, its 7 would show.
        Assert.Equal((3, 5), (Chests.Team.Entries().Count, Chests.GetChestScore(0)));
        AdvanceTime(TimeSpan.FromDays(1.5));
        // The second day lies beyond the end of the short score list and must read as 0.
        Assert.Equal(0, Chests.GetChestScore(1));
        WinLevels(1);
        Chests.Open();
        Host.Run(6);
        Host.Tap(App.Root.Find<TreasureChestPopup>()!.Find<BigButton>("play")!);
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    /// <summary>
    /// Points come after nearly every win, so a player in a hurry needs only one click or key to leave. A chest that
    /// the points fill is still seen open.
    /// </summary>
    [Theory, InlineData(9, false), InlineData(9, true), InlineData(2, false), InlineData(2, true)]
    public void A_single_click_or_key_leaves_the_popup_while_points_still_fly(int neededWins, bool usesKey)
    {
        Begin(isSolo: false, neededWins, 9, 9);
        WinLevels(2);
        Chests.Open();
        var popup = App.Root.Find<TreasureChestPopup>()!;
        Assert.True(Host.RunUntil(() => popup.Find<BigButton>("play") != null, 5));
        // The button is there but the points are still in the air, which is the moment to be
        // tested.
        Host.Run(.2f);
        if (usesKey) Host.Press(Key.Escape);
        else Host.Tap(popup.Find<BigButton>("play")!);
        bool isFull = neededWins == 2;
        // A chest that isn't full must let the player go within a second. A full one needs the
        // longer time to open and bring up the reward.
        Host.Run(isFull ? 6 : 1);
        Assert.Equal((!isFull, isFull), (popup.Ended, PopupManager.Instance.IsPopupOpened(PopupType.Reward)));
    }

    [Fact]
    public void Play_opens_the_next_waiting_popup_while_a_mission_can_be_completed()
    {
        Begin(isSolo: true, 9, 9, 9);
        Player.SetLevelAndChapter(32, showUpgradeAnimation: true);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(3);
        Assert.True(Game.SolveMissionMode);
        // The highest priority makes this the next interaction to run. The button must take it
        // from the queue and open its popup.
        Game.AddMapInteraction(new InteractionShowAccountSyncPopupLater { priority = int.MaxValue });
        Chests.Open();
        Host.Run(3);
        Host.Tap(App.Root.Find<TreasureChestPopup>()!.Find<BigButton>("play")!);
        Host.Run(2);
        Assert.False(Game.ContainsMapInteractionType(typeof(InteractionShowAccountSyncPopupLater)));
        Assert.True(PopupManager.Instance.IsAnyPopupOpened());
    }

    /// <summary>However the player leaves the last popup, it doesn't come again.</summary>
    [Theory]
    [InlineData("finish", true)]
    [InlineData("close", true)]
    [InlineData("finish", false)]
    public void The_event_is_over_once_the_player_has_left_its_last_popup(string button, bool isSolo)
    {
        Begin(isSolo, 9, 9, 9);
        Chests.Open();
        // 73 hours are just past the run's 72. No chest is full, yet the event stays in Ending
        // until the player has left the popup.
        AdvanceTime(TimeSpan.FromHours(73));
        Assert.Equal(EventState.Ending, Chests.State);
        Host.Tap(App.Root.Find<TreasureChestPopup>()!.Find<Button>(button)!);
        Host.Run(2);
        Assert.Equal((EventState.Unavailable, false), (Chests.State, PopupManager.Instance.IsAnyPopupOpened()));
    }

    /// <summary>The others have filled it since the last answer of the server.</summary>
    [Fact]
    public void The_team_s_chest_is_paid_after_the_end_once_the_server_answers()
    {
        Begin(isSolo: false, 3, 99, 99);
        WinLevels(1);
        Host.Run(1);
        // From here on the server can't be reached, so the game knows of only 1 of the 3 wins
        // needed when the event ends.
        World.Line.FaultFor = _ => Fault.NoConnection;
        AdvanceTime(TimeSpan.FromHours(73));
        Chests.Open();
        Host.Run(8);
        TapIn<TreasureChestPopup>("finish");
        Host.Run(2);
        Assert.False(IsEndShownOnMap());  // once is enough
        // Nothing is paid, but the event isn't closed either, because the team's last score is
        // still unknown.
        Assert.Equal((0, EventState.Ending), (Coins, Chests.State));
        World.Line.FaultFor = _ => Fault.None;
        Assert.True(IsEndShownOnMap());
        Chests.Open();
        Host.Run(8);
        Assert.Equal(10, Coins);
    }

    /// <summary>
    /// Not a mere question: the update may ask the server, and the second that follows gives the
    /// answer time to arrive. Only then is the queue asked whether the popup is due, so a call can
    /// change what the next one returns.
    /// </summary>
    private bool IsEndShownOnMap()
    {
        Chests.UpdateRun();
        Host.Run(1);
        return PopupQueue.Instance.IsDue(PopupQueue.Instance.Get("treasure_chest")!);
    }

    [Fact]
    public void If_the_event_ends_below_another_popup_its_end_is_shown_after_that()
    {
        Begin(isSolo: true, 1, 99, 99);
        WinLevels(1);
        AdvanceTime(TimeSpan.FromHours(71.9));
        StartOnFreeMap(60);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);
        // Takes the clock from 71.9 to 72.1 hours, across the end of the run. The settings must
        // stay in front, and closing them is enough for the end to appear.
        AdvanceTime(TimeSpan.FromHours(.2));
        Assert.Equal(PopupType.Settings, PopupManager.Instance.TypeInFront);
        PopupManager.Instance.CloseAllPopups();
        WaitForPopup<TreasureChestPopup>();
    }

    /// <summary>The player closes the popup before it could show the end.</summary>
    [Theory, InlineData(true, false), InlineData(false, false), InlineData(false, true)]
    public void The_end_does_not_open_at_every_visit_while_there_is_no_answer(bool isSolo, bool isOnline)
    {
        Begin(isSolo, 1, 99, 99);
        WinLevels(1);
        Host.Run(1);
        AdvanceTime(TimeSpan.FromHours(73));
        Device.Instance.IsOnline = () => isOnline;
        // The server doesn't answer at all, so the popup is closed while it has nothing final to
        // show.
        World.Line.FaultFor = _ => Fault.Silence;
        Assert.True(IsEndShownOnMap());
        Chests.Open();
        Host.Run(2);
        TapIn<TreasureChestPopup>("close");
        Host.Run(1);
        Assert.False(IsEndShownOnMap());
        Device.Instance.IsOnline = () => true;
        World.Line.FaultFor = _ => Fault.None;
        IsEndShownOnMap();  // asks the server
        // The call before has fetched the answer. Now the end is due again, and the 10 coins that
        // the closed popup never paid can still be collected.
        Assert.True(IsEndShownOnMap());
        Chests.Open();
        Host.Run(8);
        Assert.Equal(10, Coins);
    }

    [Fact]
    public void The_event_ends_although_the_server_has_lost_the_team()
    {
        Begin(isSolo: false, 3, 99, 99);
        WinLevels(1);
        Host.Run(1);
        // Points to a team that the server doesn't know. Unlike a missing connection, this is an
        // answer that won't change, so waiting for it would keep the event in Ending. With 1 of 3
        // wins there is no full chest to pay.
        Data.leaderboardId = "1";
        AdvanceTime(TimeSpan.FromHours(73));
        Chests.Open();
        Host.Run(8);
        TapIn<TreasureChestPopup>("finish");
        Host.Run(1);
        Assert.Equal(EventState.Unavailable, Chests.State);
    }
}
