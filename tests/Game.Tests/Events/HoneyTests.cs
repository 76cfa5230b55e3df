/*
 * Checks the honey harvest on a real board and through its controller. Begin announces a small
 * configuration; solved cells of the lit line then give honey, full portions of honey become jars,
 * and a won level banks those jars multiplied by the win streak tier. The board tests play cells
 * with a robot hand, while the scoring test raises the level-over event and hands over the honey
 * itself. The popup tests set the score directly and move the clock past the 40 hours, to check
 * the ranking, the prize and the farewell with a quick, slow or silent server.
 */
using Newtonsoft.Json.Linq;

/// <summary>The honey harvest: which line is lit, what it gives, and how jars are banked.</summary>
public sealed class HoneyTests : EventTestBase
{
    private static RadizIvadureController Event => Event<RadizIvadureController>();

    /// <summary>
    /// The quest is written as JSON with a type name, so that a test can also name a class that
    /// doesn't exist. In this raw string only doubled braces insert a value, and single ones are
    /// part of the JSON.
    /// </summary>
    private static object Task(int type, int required, string className = nameof(RadizIvadureCurrencyTask)) => new
    {
        QuestType = type, Quest = JObject.Parse($$"""
            { "$type": "Game.{{className}}, Game", "RequiredScore": {{required}}, "IconType": 9, "currency": 21 }
            """),
    };

    /// <summary>
    /// The parameter honey is the amount that fills one jar, and threshold says how far the board
    /// must be solved before a line lights up, where 0 lights one from the start. Only rank 1 wins
    /// a prize, so tests about the prize need a score that leads the board.
    /// </summary>
    private void Begin(int honey = 5, int threshold = 10, int version = 1)
    {
        LocalServer.Open();
        Now = Now;
        Announce(EventName.RadizIvadure, Config(version, 40, new
        {
            BoardCompletionThreshold = threshold, PointsPerPairHolderTile = 1, MultiplierScores = new[] { 1, 5, 10 },
            MaxPlayersInLeaderboard = 5,
            PlayerRewards = new[] { new { RequiredRank = 1, Rewards = new[] { new { type = Coin, amount = 100 } } } },
            CompletionPriorityThresholds = new[] { new { x = 20, y = 30 }, new { x = 1, y = 20 } },
            QuestsPerMilestone = new[]
            {
                new { quests = new[] { Task(3, honey), Task(0, 1), Task(1, 0), Task(2, 1, "SomethingElse") } },
            },
        }));
    }

    /// <summary>
    /// Single also checks that the level has exactly one honey object; it throws if the event
    /// didn't join the board.
    /// </summary>
    private static RadizIvadureTileController HoneyOf(RobotHand hand) =>
        hand.Board.EventObjects.OfType<RadizIvadureTileController>().Single();

    private void PlayCell(RobotHand hand, TileStack cell, bool isCorrect = true)
    {
        // A correct move fills a cell that should be filled and crosses one that should stay
        // empty. If isCorrect is false the comparison turns round, so a cell that should be filled
        // gets a cross.
        hand.Drag(cell.TileIndex, cell.TileIndex, crosses: cell.ShouldBeFilled != isCorrect);
        Host.Run(.1f);
    }

    [Fact]
    public void A_line_lights_up_after_some_solved_cells_and_another_one_after_it()
    {
        Begin();
        var hand = RobotHand.StartLevel(Host, TenByTenLevel);
        var board = hand.Board;
        var honeyEvent = HoneyOf(hand);
        // The pattern checks the number of solved cells and keeps it for the comparison after the
        // move. Begin's threshold of 10 is reached with ten solved cells here, and no line may be
        // lit before.
        while (board.Cells.Count(cell => cell.IsSolved()) is < 10 and var solvedBefore)
        {
            Assert.Null(honeyEvent.Lit);
            PlayCell(hand, board.Cells.First(cell => !cell.IsSolved()));
            Assert.True(board.Cells.Count(cell => cell.IsSolved()) > solvedBefore);
        }
        var litLine = honeyEvent.Lit!;
        Assert.True(litLine.completedPercentage is > 0 and < 100);

        // The function reads the variable litLine at each call, so it follows the new line that is
        // assigned after the restart. First throws once the line has no open cell left.
        TileStack NextOpenCell() => litLine.GetMyTileStacks().First(cell => !cell.IsSolved());
        Assert.True(board.IsReservedByEvent(NextOpenCell().TileIndex));
        int honeyBefore = honeyEvent.honeyCollectedInLevel;
        PlayCell(hand, NextOpenCell(), isCorrect: false);
        Assert.Equal(honeyBefore, honeyEvent.honeyCollectedInLevel);
        PlayCell(hand, NextOpenCell());
        Assert.True(honeyEvent.honeyCollectedInLevel > honeyBefore);

        // The booster is taken from the wallet, so one has to be there first.
        Wallet.Increase(Consumable.BoosterShovel, 1, "test", "test");
        board.UseShovelBooster(board.Cells.First(cell => !cell.IsSolved()).TileIndex);
        Host.Run(2);
        // One jar comes from the shovel, and the rest from honey at 5 a jar. The division drops
        // the remainder: 7 honey would give one jar, 2 in all.
        Assert.Equal(1 + honeyEvent.honeyCollectedInLevel / 5, honeyEvent.jarsCollectedInLevel);

        var (honeyBeforeKill, jarsBeforeKill) = (honeyEvent.honeyCollectedInLevel, honeyEvent.jarsCollectedInLevel);
        KillAndRestart();
        // The same version is announced again, so the restarted game goes on with the same run,
        // and the stored board must bring back its honey and jars.
        Begin();
        hand = RobotHand.ContinueLevel(Host);
        Host.Run(.5f);
        honeyEvent = HoneyOf(hand);
        Assert.Equal((honeyBeforeKill, jarsBeforeKill),
            (honeyEvent.honeyCollectedInLevel, honeyEvent.jarsCollectedInLevel));
        litLine = honeyEvent.Lit!;
        while (litLine.GetMyTileStacks().Any(cell => !cell.IsSolved())) PlayCell(hand, NextOpenCell());
        // Once its last cell is solved, the line must not stay lit.
        Assert.NotEqual(litLine, honeyEvent.Lit);

        hand.Solve();
        Assert.True(Host.RunUntil(() => Game.currentLevel == TenByTenLevel));
        var bonus = LevelBonuses.Instance.GetLines().Single();
        // The first win already counts at the second of the multipliers 1, 5 and 10. The bonus
        // line must multiply out to exactly what was banked.
        Assert.Equal((Event.Score, 5), (bonus.amount * bonus.multiplier, bonus.multiplier));
        Assert.True(Event.Score > 0);
    }

    /// <summary>Honey that arrives while a full jar leaves is counted in the next jar.</summary>
    [Fact]
    public void The_jar_above_the_board_shows_how_much_honey_is_missing()
    {
        Begin(honey: 3, threshold: 0);
        Player.Levels.currentLevel = TenByTenLevel - 1;
        Game.StartLevel(TenByTenLevel - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Host.Run(1);
        var hand = new RobotHand(Host) { Board = Game.tileManager! };
        var honeyEvent = HoneyOf(hand);
        // The four cells are copied to an array first, because each press changes which cells are
        // solved and may change the lit line.
        foreach (var cell in honeyEvent.Lit!.GetMyTileStacks().Where(cell => !cell.IsSolved()).Take(4).ToArray())
        {
            // The second argument asks for a cross. The presses follow each other without running
            // the host, so the fourth honey arrives before the full jar has left.
            hand.Board.playerInput.PressCell(cell.TileIndex, !cell.ShouldBeFilled);
            hand.Board.playerInput.MouseRelesed();
        }
        Host.Run(4);
        Assert.Equal(4, honeyEvent.honeyCollectedInLevel);
        var row = App.Root.Find<RadizIvadureTaskIndicator>()!.Find<TaskProgressUI>()!;
        // Three of the four honey fill the first jar and one goes into the next, so 3 - 1 = 2 are
        // missing.
        Assert.Equal("2", row.Find<Label>()!.Text);
        Game.EndGame(false);
        Host.Run(1);
        Assert.Equal(0, Event.Score);  // a lost level brings no jar
    }

    /// <summary>The jar covers some cells for a moment, but players click at the cells.</summary>
    [Fact]
    public void Clicks_reach_the_cell_behind_the_jar_while_it_introduces_itself()
    {
        Begin(honey: 3, threshold: 0);
        Player.Levels.currentLevel = TenByTenLevel - 1;
        Game.StartLevel(TenByTenLevel - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        // Input is blocked for this reason while the jar introduces itself, so this is the moment
        // to click.
        Assert.True(Host.RunUntil(() => App.Input.BlockReasons.Contains("an event shows itself")));
        Host.Run(.4f);
        // The introducing jar is taken to be the widest one. Its centre is read once, and the
        // clicks stay at that spot even if the jar moves on.
        var jarPosition = App.Root.All<TaskProgressUI>().MaxBy(jar => jar.Bounds.Width)!.Center;
        for (int i = 0; i < 3; i++)
        {
            Host.Click(jarPosition);
            Host.Run(.3f);
        }
        // The spot must lie on the board, or ScreenToCell gives no cell and the test fails here.
        Assert.True(Game.tileManager![App.Root.Find<BoardView>()!.ScreenToCell(jarPosition)!.Value].IsSolved());
    }

    /// <summary>
    /// With the numbers of the game's own calendar, even a player who doesn't look where the honey is fills a jar.
    /// </summary>
    [Fact]
    public void A_usual_level_fills_a_jar()
    {
        // Uses the calendar's configuration instead of Begin's small numbers, so a change to the
        // calendar can make this test fail.
        Announce(EventName.RadizIvadure, Config(1, 40, CalendarConfig(EventName.RadizIvadure)));
        for (int level = TenByTenLevel; level < TenByTenLevel + 6; level++)
        {
            int scoreBefore = Event.Score;
            Assert.Null(new CarefulHand(Host, RobotHand.StartLevel(Host, level).Board).Play());
            // The score must rise in each of the six levels, and the message names the level that
            // brought no jar.
            Assert.True(Host.RunUntil(() => Event.Score > scoreBefore), $"level {level}");
        }
    }

    /// <summary>
    /// Honey that doesn't fill a whole jar is lost. Each further win in a row multiplies the jars more.
    /// </summary>
    [Fact]
    public void Jars_are_multiplied_by_the_win_streak_tier_including_the_new_win()
    {
        Begin(honey: 30);
        Assert.Equal(3, Event.Tasks.quests.Count);  // a quest whose class doesn't exist is left out
        int questJars = 0;
        Game.Listen(RadizIvadureController.OnScoreUpdated, jars => questJars += jars);
        void EndLevel(bool passed, int honey, int shovels = 0)
        {
            var stats = new LevelStats
            {
                passed = passed, gameMode = GameMode.Regular, shovelBoostersUsed = shovels, rocketBoostersUsed = 4,
            };
            GameManager.OnLevelOver.Raise(stats);
            // A lost level only raises the event. A won one also hands over its honey here, as no
            // board is played.
            if (passed) Event.ConvertToJars(stats, honey);
        }

        // 45 honey at 30 a jar fill one jar, and 15 are lost. The first win counts × 5, so 5 are
        // banked, and the four rockets add nothing.
        EndLevel(passed: true, 45);
        Assert.Equal((5, 3), (Event.Score, Event.PlayerData.boostersSpent));
        // 29 honey fill no jar, but the two shovels bring 2 jars. At × 10 that is 20 more, which
        // makes 25.
        EndLevel(passed: true, 29, shovels: 2);
        Assert.Equal((25, false), (Event.Score, Event.PlayerData.multiplierFull));
        // One jar × 10 makes 35. The tier can't rise further, and the multiplier now counts as
        // full. The listener must have heard the same 35 in total.
        EndLevel(passed: true, 30);
        Assert.Equal((35, true, 35), (Event.Score, Event.PlayerData.multiplierFull, questJars));
        Device.Instance.IsOnline = () => false;
        // A loss without a connection leaves the tier at 2, while giving up a stored board resets
        // it even then.
        EndLevel(passed: false, 0);
        Assert.Equal(2, Event.PlayerData.multiplierTier);
        GameManager.ResetEventData.Raise();  // the player gives up a stored board on the map
        Assert.Equal(0, Event.PlayerData.multiplierTier);
        Device.Instance.IsOnline = () => true;
        // A win without honey banks nothing, and the loss after it, now with a connection, takes
        // the tier back to 0.
        EndLevel(passed: true, 0);
        EndLevel(passed: false, 0);
        Assert.Equal((0, false, 35), (Event.PlayerData.multiplierTier, Event.PlayerData.multiplierFull, Event.Score));

        Begin(version: 2);  // the player never finished the first run
        // 35 / 3 is a whole-number division, so 11 is expected. The score of the unfinished run
        // must be used before the new version sets it to 0.
        Assert.Equal((0, 35 / 3),
            (Event.Score, SaveSystem.GetData<EventProgressData>().GetBucketingScore(EventName.RadizIvadure)));
    }

    /// <summary>
    /// Follows the event from the rules, which open while the score is 0, to the board and the
    /// prize. The popup types tell which of them the player gets.
    /// </summary>
    [Fact]
    public void A_player_without_a_jar_sees_the_rules_and_the_winner_gets_the_prize()
    {
        Begin();
        PopupType OpenEvent()
        {
            Event.Open();
            Host.Run(6);
            return PopupManager.Instance.GetCurrentPopupType();
        }

        Assert.Equal(PopupType.RadizIvadureStart, OpenEvent());
        Event.ShowAfterLevel();  // after a level that brought no jar
        Assert.False(Game.ContainsMapInteractionType("radiz_ivadure"));
        PopupManager.Instance.HideAllPopups();
        Event.PlayerData.score = 90_000;
        Assert.Equal(PopupType.RadizIvadure, OpenEvent());
        // Opening the board marks the jars as seen but pays nothing while the event still runs.
        Assert.Equal((90_000, 0), (Event.PlayerData.collectedJarsBeforePopup, Coins));
        AdvanceTime(TimeSpan.FromHours(41));  // the event ends while the player looks at its board
        Host.Run(8);
        Assert.Equal((100, true), (Coins, Event.PlayerData.ended));
        PopupManager.Instance.ClosePopupByType(PopupType.Reward);
        Host.Run(2);
        PopupManager.Instance.ShowPopupNow(PopupType.Settings);  // covers the result for a moment
        Host.Run(1);
        PopupManager.Instance.ClosePopupByType(PopupType.Settings);
        Host.Run(2);
        // The result must come back after being covered, and stays until the player taps its
        // button.
        Assert.Equal(PopupType.RadizIvadure, PopupManager.Instance.GetCurrentPopupType());
        var button = App.Root.Find<RadizIvadurePopup>()!.Find<BigButton>("way on")!;
        Assert.Equal("Done", button.buttonText.Text);
        Host.Tap(button);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
    }

    [Fact]
    public void The_final_ranking_is_shown_before_the_prize_is_paid()
    {
        Begin();
        Event.PlayerData.score = 90_000;
        // All jars count as seen already, so the popup has none to count up before it shows the
        // ranking.
        Event.PlayerData.collectedJarsBeforePopup = 90_000;
        SendRequest(Event.Leaderboard.UpdateLeaderboard());
        AdvanceTime(TimeSpan.FromHours(41));
        PopupManager.Instance.ShowPopupNow(PopupType.RadizIvadure);
        Assert.True(Host.RunUntil(() => App.Root.Find<Pantry>() != null));
        Host.Run(1.7f);
        // The prize must not come within 1.7 seconds after the pantry appears, but has to follow
        // within 2 more.
        Assert.Equal(0, Coins);
        Assert.True(Host.RunUntil(() => Coins > 0, 2));
    }

    /// <summary>
    /// While the server is slow, a second tap leaves the board. The prize comes when the server answers.
    /// </summary>
    [Fact]
    public void A_second_tap_leaves_the_leaderboard_while_a_slow_server_has_not_answered()
    {
        Begin();
        Event.PlayerData.score = 90_000;
        SendRequest(Event.Leaderboard.UpdateLeaderboard());
        Now = Now.AddHours(41);
        // The answer takes 9 seconds. The second tap comes 5.5 seconds after the first, and the
        // check one second later, when the popup has ended but nothing is paid.
        World.Line.ReplyDelay = 9;
        PopupManager.Instance.ShowPopupNow(PopupType.RadizIvadure);
        var popup = App.Root.Find<RadizIvadurePopup>()!;
        var button = popup.Find<Button>("way on")!;
        Assert.True(Host.RunUntil(() => button.Touchable, 5));
        Host.Tap(button);
        Host.Run(5.5f);
        Host.Tap(button);
        Host.Run(1);
        Assert.Equal((true, 0), (popup.Ended, Coins));
        Assert.True(Host.RunUntil(() => App.Root.Find<RewardPopup>() != null, 6));
        Assert.True(Coins > 0);
    }

    /// <summary>The server hasn't answered since the game was started.</summary>
    [Fact]
    public void A_result_stays_while_the_server_is_silent_and_says_why()
    {
        Begin();
        Event.PlayerData.score = 90_000;
        // The score reaches the server and the disk before the restart, so what is missing
        // afterwards is only the server's final answer.
        SendRequest(Event.Leaderboard.UpdateLeaderboard());
        Event.PlayerData.Save();
        QuitAndRestart();
        LocalServer.Open().Line.FaultFor = _ => Fault.NoConnection;
        Now = Now.AddHours(41);
        Event.UpdateRun();
        PopupManager.Instance.ShowPopupNow(PopupType.RadizIvadure);
        Assert.True(Host.RunUntil(() => App.Root.Find<Notice>() != null));
        Host.Run(1);
        // The ranking stays open and the event waits in Ending, unpaid, while the notice tells the
        // player about it.
        Assert.Equal((PopupType.RadizIvadure, EventState.Ending, 0),
            (PopupManager.Instance.GetCurrentPopupType(), Event.State, Coins));
    }

    [Fact]
    public void New_jars_are_counted_up_from_the_number_seen_last()
    {
        Begin();
        Event.PlayerData.score = 4;
        Event.PlayerData.collectedJarsBeforePopup = 2;
        Event.Open();
        List<string> shownCounts = [];
        // The condition returns false on purpose, so the host runs for the full 5 seconds and the
        // callback notes the label whenever it changes. A skipped or repeated number would show up
        // in the list.
        Host.RunUntil(() =>
        {
            var ownRow = App.Root.All<AvatarWithHoneyUI>().FirstOrDefault(row => row.Standing.IsMe);
            string? count = ownRow?.Find<Label>()?.Text;
            if (count != null && count != shownCounts.LastOrDefault()) shownCounts.Add(count);
            return false;
        }, 5);
        Assert.Equal(["2", "3", "4"], shownCounts);
    }

    /// <summary>
    /// The time is up while the player is in a level and has no jar yet. A farewell then waits on the map, but the level
    /// brings the first jar.
    /// </summary>
    [Fact]
    public void The_first_jar_still_counts_if_the_time_is_up_during_the_level()
    {
        StartOnFreeMap(60);
        Begin();
        // Removes the introduction and whatever else waits on the map, so that the popup at the
        // end can only come from the steps below.
        Event.PlayerData.justActivated = false;
        Game.ClearMapInteractions();
        Now = Now.AddHours(41);
        // Finds the time up and no jar, which queues the farewell.
        Event.UpdateRun();
        // 30 honey at 5 a jar fill six jars, so there is now a ranking to show. The next UpdateRun
        // has to put it in place of the farewell.
        Event.ConvertToJars(new LevelStats { passed = true, gameMode = GameMode.Regular }, honey: 30);
        Event.UpdateRun();
        Game.TryRunNext();
        Assert.True(Host.RunUntil(PopupManager.Instance.IsAnyPopupOpened));
        Assert.Equal(PopupType.RadizIvadure, PopupManager.Instance.GetCurrentPopupType());
    }

    /// <summary>
    /// Without a jar there is no leaderboard to see and nothing to win, so the event says goodbye and ends.
    /// </summary>
    [Fact]
    public void A_player_without_a_jar_gets_a_farewell_popup_when_the_time_is_up()
    {
        Begin();
        AdvanceTime(TimeSpan.FromHours(41));
        Event.UpdateRun();
        Event.Open();
        Host.Run(2);
        var popup = App.Root.Find<RadizIvadureStartPopup>()!;
        // The farewell uses the same popup as the rules, so only its text tells them apart.
        Assert.Contains(Text.LiveOps("ravedi_vov_edozor_success"), popup.All<PopupText>().Select(label => label.Text));
        // The button closes the run for good, which shows in the record's ended flag.
        Host.Tap(popup.Find<BigButton>("play")!);
        Assert.True(Host.RunUntil(() => Event.PlayerData.ended));
    }
}
