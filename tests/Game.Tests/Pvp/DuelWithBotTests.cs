/*
 * Plays whole duels of the ZimoClash event in a headless game, by taps, keys and simulated time.
 * Begin puts the player on a quiet map with the event announced, SearchRival taps through to the
 * search, and StartDuel also waits until the match is in progress and creates the robot. A test
 * then plays on, or calls RemoveRival to win without playing, and checks the outcome through Data
 * and Match, which look up the current event and match on each access. WinPrizes combines these
 * steps for the tests that look at the prize popup.
 */
using Newtonsoft.Json;

/// <summary>
/// Duels against a bot (a rival played by the server), from the map's button to the tower, by touches alone.
/// </summary>
public sealed class DuelWithBotTests : EventTestBase
{
    /// <summary>
    /// Fee goes into the announced event as the energy price of a duel, and the first test expects
    /// just this amount to be gone after its second duel.
    /// </summary>
    private const int Level = 60, Fee = 10;
    /// <summary>
    /// Stays null until WaitForDuel has run, so a test that only calls SearchRival can't use it.
    /// </summary>
    private DuelRobot robot = null!;

    private static ZimoClashEventPlayerData Data => Event<ZimoClashEventController>().PlayerData;
    /// <summary>
    /// Throws on the first member access while no match exists. Waiting conditions therefore test
    /// ZimoClashMatch.Instance with a pattern, which is simply false for null.
    /// </summary>
    private static ZimoClashMatch Match => ZimoClashMatch.Instance!;

    private void Begin(bool knowsRules = true)
    {
        StartOnMap(Level);
        Player.Settings.onboardingCompleted = true;
        // Without this the duel runs as the tutorial, which the tests with knowsRules: false rely
        // on.
        if (knowsRules) Player.Tutorials.Complete(TutorialType.ZimoClash);
        Announce();
        ClearMap();
    }

    private void Announce() => Announce(EventName.ZimoClash, Config(1, 100,
        new { resetStreakCost = new[] { 20 }, costPerLevel = new { type = Consumable.Energy, amount = Fee } }));

    /// <summary>Closes everything that the map shows, so that nothing else comes.</summary>
    private void ClearMap()
    {
        PopupManager.Instance.HideAllPopups();
        Game.ClearMapInteractions();
        Game.mapState = SelectLevelState.Player;
        // Gives the map a second to settle before a test taps on it.
        Host.Run(1);
    }

    /// <summary>Waits for the towers, and closes popups that come before them on the map.</summary>
    private void WaitForTowers() => Assert.True(Host.RunUntil(() =>
    {
        // Looks at the first ready popup on each poll. The prize popup is left open, so a test
        // that forgot to finish it fails here after 30 seconds instead of having it closed
        // unnoticed.
        var popup = App.Root.All<PopupBase>().FirstOrDefault(IsReady);
        if (popup is not (null or ZimoClashEndLevelPopup or ZimoClashEventPopup)) popup.Close();
        return popup is ZimoClashEventPopup;
    }, 30));

    /// <summary>Searches for a rival, from the map. The rules are shown first.</summary>
    private void SearchRival()
    {
        Host.Tap(App.Root.Find<EventButton>("ZimoClash")!);
        TapIn<ZimoClashInfoPopup>("ok");
        // Returns while the search is still running. Whoever needs the lobby, a found match or a
        // running duel has to wait for it.
        TapIn<ZimoClashEventPopup>("play");
    }

    private void StartDuel()
    {
        SearchRival();
        WaitForDuel();
    }

    private void WaitForDuel()
    {
        Assert.True(Host.RunUntil(() => ZimoClashMatch.Instance is { IsMatchInProgress: true }, 30));
        // A second or rejoined duel gets a robot of its own, because this runs after each wait.
        robot = new DuelRobot(Host);
    }

    private void KillAndReturnToMap()
    {
        // The save is waited for before the kill, so that the restarted game can find the running
        // match again.
        World.Save().Wait();
        KillAndRestart();
        StartOnMap();
        // The order is the reverse of that in Begin: the map is cleared before the event is
        // announced, since clearing hides all popups and would take the offer to rejoin with it.
        ClearMap();
        Announce();
    }

    [Fact]
    public void A_won_duel_gives_a_prize_and_a_tower_and_the_next_one_costs_energy()
    {
        Begin();
        // Read before the first duel and compared after the second has begun. From 50 energy the
        // test must end at 40, so both starts together cost one Fee.
        int energy = Wallet.EnergyLevel;
        StartDuel();
        Assert.True(robot.Play(() => Match.MatchResult != MatchResult.None));
        Assert.Equal((MatchResult.Win, true), (Match.MatchResult, Game.levelStats.passed));
        var prizes = WaitForPopup<ZimoClashEndLevelPopup>().Find<DuelPrizes>()!;
        // The popup needs time to come to rest, or its own movement would count as a leap in the
        // comparison below.
        Host.Run(2);
        float heightBefore = prizes.Center.Y;
        Host.Press(Key.Enter);
        // One step only, because a leap would show in the very first frame after the key.
        Host.Step();
        Assert.Equal(heightBefore, prizes.Center.Y, 50f);  // the prizes don't leap away from the finger
        Host.Run(.5f);
        // goes to the first prize, takes the second one after all, and goes on
        foreach (var key in (Key[])[Key.Right, Key.Enter, Key.Down, Key.Enter])
        {
            Host.Press(key);
            Host.Run(.5f);
        }
        WaitForTowers();
        // The tower is counted, the amount tells which prize was kept, and the match id must be
        // gone so that another duel can be started.
        Assert.Equal((1, 20, null),
            (Data.passedOppenents.Count, Data.selectedTowerReward[0].amount, Data.currentMatchId));
        TapIn<ZimoClashEventPopup>("play");
        WaitForDuel();
        Assert.Equal(energy - Fee, Wallet.EnergyLevel);
    }

    /// <summary>Otherwise the rival would wait for a player who was never there.</summary>
    [Fact]
    public void The_pause_button_does_nothing_before_the_duel_has_begun()
    {
        Begin();
        SearchRival();
        // The board is ready before the match is in progress, and the tap has to fall into this
        // gap.
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay, 30));
        Host.Run(.5f);
        Host.Tap(App.Root.Find<Button>("pause")!);
        // The first value proves that the tap really came too early. Had the duel begun, a closed
        // menu would say nothing about the rule.
        Assert.Equal((false, false), (Match.IsMatchInProgress, Game.isIngameOptionsShowing));
    }

    [Fact]
    public void The_sixth_win_fills_the_chest_even_if_the_event_has_just_ended()
    {
        Begin();
        // Five wins are entered directly into the event's data, each with a chosen prize of 50
        // coins, so that only the sixth has to be a real duel.
        for (int i = 0; i < 5; i++)
        {
            Data.MatchWon(new() { name = "Amara", avatar = 3 });
            Event<ZimoClashEventController>().ChoosePrizes([new(Consumable.Coin, 50)]);
        }
        Data.hasTowerJump = false;
        StartDuel();
        // Read after the five prizes were chosen, yet they are part of the sum expected at the
        // end: 5 * 50 + 100 = 350 more coins. Choosing a prize thus doesn't pay it at once.
        int coins = Coins;
        // The event runs out while the duel is still on, and only then does the rival leave, so
        // the win falls after the end.
        AdvanceTime(TimeSpan.FromHours(101));
        RemoveRival();
        var end = WaitForPopup<ZimoClashEndLevelPopup>();
        Host.Run(2);
        Host.Tap(end.Find<DuelPrizes>()!.Children[0]);
        TapIn<ZimoClashEndLevelPopup>("continue");
        WaitForTowers();
        Assert.Equal(coins + 5 * 50 + 100, Coins);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Active_boosters_and_popups_close_when_the_rival_leaves(bool hasBooster)
    {
        Begin();
        StartDuel();
        // Waits until the player may make a move, so that the booster can be used.
        Assert.True(Host.RunUntil(() => DuelRobot.CanPlay, 60));
        Wallet.Set(Consumable.BoosterRocket, 1);
        if (hasBooster) Host.Tap(GameCanvasManager.Current!.BoosterMenuUi.GetBoosterButton(Consumable.BoosterRocket)!);
        else PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashGamePause);
        Host.Run(.5f);
        // Checks the starting point: the booster is active in one case and not in the other.
        // Otherwise the last assertion could pass without anything having been closed.
        Assert.Equal(hasBooster, Game.boosterActive == Consumable.BoosterRocket);
        RemoveRival();
        WaitForPopup<ZimoClashEndLevelPopup>();
        Assert.Equal((Consumable.None, false),
            (Game.boosterActive, PopupManager.Instance.IsPopupOpened(PopupType.ZimoClashGamePause)));
    }

    [Theory, InlineData(450, 975), InlineData(1440, 900)]
    public void Five_prizes_to_choose_from_fit_into_the_popup(int width, int height)
    {
        Begin();
        // Two plain prizes and the boosters. This makes five only as long as TileManager.Boosters
        // has three entries.
        Consumable[] prizes = [Consumable.Coin, Consumable.Energy, .. TileManager.Boosters];
        var popup = WinPrizes([.. prizes.Select(prize => new Reward(prize, 1))], (width, height));
        var card = popup.Find<PopupCard>()!.Bounds;
        Assert.All(popup.Find<DuelPrizes>()!.Children, prize => Assert.True(card.Contains(prize.Bounds)));
    }

    /// <summary>An avatar's amount is its number, and a booster that is free for a while counts minutes.</summary>
    [Fact]
    public void Prizes_that_are_no_amounts_are_shown_without_a_count()
    {
        Begin();
        // A reward carries such an effect as JSON in its third argument. The duration of 30 in
        // there, not the reward's amount of 1, is what the label has to show.
        var freeRockets = new BoosterEffect(BoosterEffectType.TimeLimitedBooster, Consumable.BoosterRocket,
            new TimeLimitedBoosterEffect { count = 1, duration = 30 });
        var popup = WinPrizes([new(Consumable.Coin, 50), new(Consumable.Avatar, 12),
            new(Consumable.TimeLimitedBooster, 1, JsonConvert.SerializeObject(freeRockets))]);
        // The labels come in the order of the prizes. The avatar has a label too, but an empty
        // one, so its 12 appears nowhere.
        Assert.Equal(["x50", "", Util.MinutesToString(30)], popup.Find<DuelPrizes>()!.All<Label>().Select(label => label.Text));
    }

    /// <summary>Wins a duel after which the player may choose one of these prizes.</summary>
    private ZimoClashEndLevelPopup WinPrizes(Reward[] prizes, (int Width, int Height)? window = null)
    {
        // Replaces an entry of the event's prize pool before the duel starts, so that the win
        // offers these prizes.
        Event<ZimoClashEventController>().EventData!.towerRowardPool[1] = [.. prizes.Select(MakeOption)];
        StartDuel();
        // The pattern doesn't match null, so without a given size the window stays as it is. The
        // resize comes before the popup opens.
        if (window is var (width, height)) App.Resize(width, height);
        RemoveRival();
        var popup = WaitForPopup<ZimoClashEndLevelPopup>();
        Host.Run(2);
        return popup;

        // Each prize becomes an option with a single reward. One list with all of them would be
        // one option, with nothing to choose.
        static List<Reward> MakeOption(Reward prize) => [prize];
    }

    /// <summary>
    /// Writes to the live database that the other seat is empty. With two seats, 1 - MyIndex is the
    /// rival's: 1 for a player at 0, and 0 for a player at 1. It needs a running match, for the id
    /// and the index.
    /// </summary>
    private static void RemoveRival() => RealtimeDatabaseController.Instance.Client.Set(
        $"zimo_clash_matches/{Data.currentMatchId}/players/{1 - Match.MyIndex}/isInMatch", false);

    [Fact]
    public void A_duel_can_be_rejoined_after_the_game_was_killed()
    {
        Begin();
        StartDuel();
        // Both sides must have points, or a score that was lost in the restart would look the same
        // as one that was restored.
        Assert.True(robot.Play(() => Match.OpponentScore > 0 && Match.MyScore > 0));
        int scoreBefore = Match.MyScore;
        var rivalBefore = Match.Opponent;
        int solvedBefore = Game.tileManager!.Cells.Count(cell => cell.IsSolved());
        KillAndReturnToMap();
        TapIn<ZimoClashMatchRejoinPopup>("play");
        // The fader must first be seen to cover the screen. Before it appears, the next condition
        // would already be true, and the board would be counted too early.
        Assert.True(Host.RunUntil(() => App.Root.Find<ScreenTransitionFader>() is { CoversScreen: true }));
        Assert.True(Host.RunUntil(() => App.Root.Find<ScreenTransitionFader>() is not { CoversScreen: true }));
        // as soon as the board is seen
        Assert.InRange(Game.tileManager!.Cells.Count(cell => cell.IsSolved()), solvedBefore, 99);
        WaitForDuel();
        Assert.Equal((scoreBefore, rivalBefore.score, rivalBefore.info!.name),
            (Match.MyScore, Match.OpponentScore, Match.Opponent.info!.name));
        Assert.True(robot.Play(() => Match.MatchResult != MatchResult.None));
        // The robot has to earn more points after the return, which shows that the rejoined duel
        // can really be played.
        Assert.True(Match.MyScore > scoreBefore);
    }

    [Fact]
    public void The_towers_open_once_if_the_event_ends_during_the_search()
    {
        Begin();
        SearchRival();
        WaitForPopup<ZimoClashMatchLobbyPopup>();
        Host.Run(1.5f);
        AdvanceTime(TimeSpan.FromHours(101));
        // The end of the event leads from the lobby to the towers. They are closed here, and two
        // seconds later they must not have come back.
        WaitForPopup<ZimoClashEventPopup>().Close();
        Host.Run(2);
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.ZimoClashEvent));
    }

    /// <summary>No other player is there, or the network lets no live connection through.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void A_search_without_a_rival_can_be_left_with_the_back_key(bool isConnected)
    {
        Begin();
        // A database of the test's own, in which no other player is looking for a duel.
        var liveDatabase = new RealtimeDatabase(() => Now);
        // Without a connection the handler drops every message, so the game gets a connection
        // object but never hears anything through it.
        ExternalServices.Instance.OpenRealtimeConnection = onMessage =>
            liveDatabase.Connect(isConnected ? onMessage : static _ => { });
        SearchRival();
        WaitForPopup<ZimoClashMatchLobbyPopup>();
        Host.Run(12);
        Host.Press(Key.Escape);
        WaitForPopup<ZimoClashEventPopup>();
    }

    [Fact]
    public void The_back_key_only_closes_the_menu_of_a_duel_and_its_last_button_gives_up()
    {
        Begin();
        StartDuel();
        Host.Tap(App.Root.Find<Button>("pause")!);
        // The notice lies over the open menu, so there are two layers for the back key to close
        // one after the other.
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        Host.Press(Key.Escape);
        Host.Run(1);
        Assert.True(Game.isIngameOptionsShowing && !PopupManager.Instance.IsAnyPopupOpened());
        // Two presses for one open menu: the second finds nothing left to close and must not open
        // a popup either.
        Host.Press(Key.Escape);
        Host.Press(Key.Escape);
        Assert.False(Game.isIngameOptionsShowing || PopupManager.Instance.IsAnyPopupOpened());
        PopupManager.Instance.ShowPopupNow(PopupType.ZimoClashGamePause);
        TapIn<ZimoClashGamePausePopup>("quit");
        WaitForPopup<ZimoClashEndLevelPopup>();
    }

    /// <summary>A rival has been found and sits down already, while a notice covers the search.</summary>
    [Theory, InlineData(.05f), InlineData(1)]
    public void A_notice_over_the_search_does_not_keep_a_found_duel_from_starting(float secondsAfterMatch)
    {
        Begin();
        SearchRival();
        // The event controller knows the match before ZimoClashMatch.Instance exists. The notice
        // is shown in between, after 0.05 or 1 second.
        Assert.True(Host.RunUntil(() => Event<ZimoClashEventController>().currentMatch != null, 30));
        Host.Run(secondsAfterMatch);
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Assert.True(Host.RunUntil(() => ZimoClashMatch.Instance != null));
    }

    [Fact]
    public void The_search_for_a_rival_stops_when_the_window_is_hidden()
    {
        Begin();
        SearchRival();
        WaitForPopup<ZimoClashMatchLobbyPopup>();
        Host.Run(2);
        App.IsHidden = true;
        Host.Run(2);
        App.IsHidden = false;
        WaitForPopup<ZimoClashEventPopup>();
        // Leaves time for a search that secretly went on to bring a match after all.
        Host.Run(8);
        Assert.Null(ZimoClashMatch.Instance);
    }

    [Fact]
    public void Hiding_the_window_for_three_turns_loses_the_duel()
    {
        Begin();
        SearchRival();
        Assert.True(Host.RunUntil(() => Event<ZimoClashEventController>().currentMatch != null, 30));
        // Hidden before the duel's first turn, so the player makes no move in it at all.
        App.IsHidden = true;
        Assert.True(Host.RunUntil(() => ZimoClashMatch.Instance is { levelQuit: true }, 200));
        App.IsHidden = false;
        TapIn<ZimoClashYouForfeitedPopup>("continue");
        TapIn<ZimoClashEndLevelPopup>("continue");
        Assert.Equal((MatchResult.Loose, null), (Match.MatchResult, Data.currentMatchId));
    }

    [Theory, InlineData(450, 975), InlineData(720, 1280), InlineData(958, 1040), InlineData(1440, 900)]
    public void The_reminder_to_play_covers_neither_the_board_nor_the_players_face(int width, int height)
    {
        Begin();
        LanguageController.Instance.ChangeLanguage(Language.French);  // it has the longest text
        StartDuel();
        App.Resize(width, height);
        string lastWarning = Text.LiveOps("zimo_clash_forfeit_warning");
        // Compares the text, since earlier bubbles may say something else and be of another size.
        Assert.True(Host.RunUntil(() => App.Root.Find<SpeechBubble>()?.Message == lastWarning, 120));
        Host.Run(1);
        var bubble = App.Root.Find<SpeechBubble>()!.Bounds;
        var table = App.Root.Find<DuelTable>()!;
        Assert.False(bubble.IntersectsWith(table.Find<BoardView>()!.Bounds));
        // The bubble has to end left of the last portrait, with an overlap of up to 10 allowed.
        Assert.InRange(bubble.Right, 0, table.All<Portrait>().Last().Bounds.Left + 10);
    }

    [Fact]
    public void The_rival_does_not_play_after_the_mistake_in_the_duel_tutorial()
    {
        Begin(knowsRules: false);
        StartDuel();
        // Hides the field of the same name. This robot follows the tutorial, and once it is ended
        // nobody plays for the player.
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        Assert.True(Host.RunUntil(() => Player.Tutorials.Showing?.stepCounter == 7, 60));
        robot.End();
        Host.Run(2);
        // The wait is expected to fail: for 12 seconds the hand must not come over the table.
        Assert.False(Host.RunUntil(() => App.Root.Find<DuelHand>()!.IsOverTable, 12));
    }

    /// <summary>
    /// No duel pauses for the menu: meanwhile the rival plays, and Zimo's tutorial asks for a tap anywhere.
    /// </summary>
    [Fact]
    public void The_menu_can_be_used_while_the_duel_tutorial_goes_on()
    {
        Begin(knowsRules: false);
        StartDuel();
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        Assert.True(Host.RunUntil(() => Player.Tutorials.Showing?.stepCounter == 6, 60));
        robot.End();
        var menu = App.Root.Find<InGameOptionsUi>()!;
        menu.OpenOptions();
        // The robot has ended and the menu is open, yet the tutorial must get from step 6 to step
        // 7 by itself.
        Assert.True(Host.RunUntil(() => Player.Tutorials.Showing?.stepCounter == 7, 60));
        Host.Run(2);
        Host.Tap(menu.Find<BigButton>("leave_level")!);
        Assert.True(PopupManager.Instance.IsPopupOpened(Game.Mode.PausePopup));
    }

    /// <summary>
    /// In a duel each key press is a move of its own. A player who fills cell by cell gets only half the points.
    /// </summary>
    [Fact]
    public void The_duel_tutorial_teaches_keyboard_players_to_fill_a_line_in_one_stroke()
    {
        Begin(knowsRules: false);
        StartDuel();
        var hand = new KeyHand(Host);
        Press(Key.Up);
        var keyHint = App.Root.Find<Button>("pause")!.Find<KeyCap>()!;
        // After one key the tutorial is still at step 1, and the pause button shows its key at
        // full opacity.
        Assert.Equal((1, 1), (Player.Tutorials.Showing!.stepCounter, keyHint.Opacity));
        Assert.True(hand.PlayUntil(() => Player.Tutorials.Showing!.stepCounter == 5, 30));
        Press(Key.Up, Key.Space);  // these keys only bring the frame, to the first cell
        Assert.Equal((false, 1), (Game.tileManager![new(4, 1)].IsSolved(), keyHint.Opacity));
        // A single stroke over several cells, which alone must bring the tutorial to step 6 within
        // a second.
        hand.Draw(new(4, 1), new(4, 3), Key.Space);
        Assert.True(Host.RunUntil(() => Player.Tutorials.Showing!.stepCounter == 6, 1));
        Assert.True(hand.PlayUntil(() => Match.MatchResult != MatchResult.None, 60));

        void Press(params Key[] keys)
        {
            foreach (var key in keys)
            {
                Host.Press(key);
                // The pause keeps the presses apart, so that each is handled before the next.
                Host.Run(.5f);
            }
        }
    }

    [Fact]
    public void The_duel_tutorial_is_won_by_following_the_hand_but_wins_no_tower()
    {
        Begin(knowsRules: false);
        // Counting begins before the duel, so that no report is missed. Exactly one is expected at
        // the end.
        int levelsReported = 0;
        Game.Listen(AnalyticsController.Instance.OnSendEvent,
            (analyticsEvent, _) => levelsReported += analyticsEvent is ClashLevelPlayed ? 1 : 0);
        StartDuel();
        // Holds null for points without a cell. OfType drops nulls and Distinct drops repeats, so
        // the final comparison fails for either: cells A, B, B give 3 against 2.
        List<Vector2Int?> earningCells = [];
        Match.Listen(Match.PointsEarned, (_, earned) => earningCells.Add(earned.Cell));
        var robot = App.Get<RobotPlayer>();
        robot.Play();
        Assert.True(Host.RunUntil(() => Match.MatchResult != MatchResult.None, 60));
        robot.End();
        Assert.Equal(MatchResult.Win, Match.MatchResult);
        Assert.True(Player.Tutorials.IsTutorialFinished(TutorialType.ZimoClash));
        TapIn<ZimoClashEndLevelPopup>("continue");
        WaitForTowers();
        // each payment flies from a cell of its own
        Assert.Equal(earningCells.Count, earningCells.OfType<Vector2Int>().Distinct().Count());
        Assert.Equal((0, 1), (Data.passedOppenents.Count, levelsReported));
    }
}
