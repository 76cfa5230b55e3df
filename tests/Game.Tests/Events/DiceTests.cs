/*
 * Checks the dice event of a headless game in two ways. Rule tests call Begin, set the player's
 * record directly and throw chosen numbers with RollSpecificDice on a tile manager of their own.
 * Screen tests call OpenBoard, tap buttons by name and let the host run until the expected popup
 * is in front. Both read the result from the same record: dice left, tile, lap, points at risk
 * (CurrentScore) and banked points (SubmittedScore). The event has to be announced before that
 * record is touched, and OpenBoard fills it before the board opens.
 */
using Newtonsoft.Json.Linq;

/// <summary>The event with the dice board: dice from levels, throws, the bank, and the end.</summary>
public sealed class DiceTests : EventTestBase
{
    /// <summary>
    /// Fetched at each use, so the same names also work after KillAndRestart has replaced the game.
    /// </summary>
    private static VedarudoController Dice => Event<VedarudoController>();
    private static VedarudoPlayerData Data => Dice.PlayerData;

    /// <summary>
    /// Begins the event with the board of the game's calendar: 1 point on most tiles, a gift on 3, 8, 13 and 18, the
    /// bank on 5 and 15.
    /// </summary>
    private void Begin(double hours = 90, Action<JObject>? change = null)
    {
        var calendarEntry = JArray.Parse(App.Assets.ReadText("world/calendar.json")!)
            .First(one => (string?)one["kind"] == "Vedarudo");
        var config = Config(1, hours, calendarEntry["config"]!);
        // The change has to be made before the announcement, which hands the configuration to the
        // game.
        change?.Invoke(config);
        Announce(EventName.Vedarudo, config);
        // The condition is for configurations that the event refuses: it isn't active then, and
        // its record is left alone.
        if (Dice.isEventActive) Data.justActivated = false;
    }

    /// <summary>
    /// The manager works on the player's own record, so throws made with it change Data directly.
    /// </summary>
    private static VedarudoTileManager CreateBoard() => new(Dice.EventData!, Data);

    /// <summary>
    /// Each row starts with 3 dice, 4 banked points, 12 points at risk and tile 7. A win adds a die
    /// for each life left, so 2 lives make 5 dice and 3 lives make 6. A timed level changes nothing
    /// either way. A lost regular level clears dice, points and tile, but the 4 banked points stay
    /// in each row.
    /// </summary>
    [Theory]
    [InlineData(GameMode.Regular, true, 2, 5, 12, 7)]
    [InlineData(GameMode.ChampionsLottery, true, 3, 6, 12, 7)]
    [InlineData(GameMode.Timed, true, 3, 3, 12, 7)]
    [InlineData(GameMode.Timed, false, 0, 3, 12, 7)]
    [InlineData(GameMode.Regular, false, 0, 0, 0, 0)]
    public void A_won_level_gives_dice_and_a_lost_one_takes_all_that_is_not_banked(
        GameMode mode, bool passed, int lives, int dice, int points, int tile)
    {
        Begin();
        Data.SubmittedScore = 4;
        Data.CurrentScore = 12;
        Data.CurrentTileIndex = 7;
        Game.levelStats = new() { gameMode = mode };
        Game.livesCount = lives;
        // What the game shows as at stake must agree with what a loss takes: the 3 dice and the 12
        // points, or nothing in a timed level. Lines with other icons are filtered out.
        Assert.Equal(mode == GameMode.Timed ? [] : ["3", "12"], Stakes.Instance.GetLines()
            .Where(stake => stake.icon is "game-die" or VedarudoController.PointsIcon).Select(stake => stake.amount));
        if (passed) Win(mode: mode);
        else Lose(mode: mode);
        Assert.Equal((4, dice, points, tile),
            (Data.SubmittedScore, Data.DiceRolls, Data.CurrentScore, Data.CurrentTileIndex));
    }

    [Fact]
    public void A_no_mistakes_level_pays_its_own_number_of_dice_and_offline_wins_pay_none()
    {
        Begin();
        // With a single life left the usual rule would give 3 + 1 = 4 dice, so the 6 below can
        // only come from the separate reward for such levels, 3 + 3.
        Game.livesCount = 1;
        Game.levelStats = new() { noMistakeLevel = true };
        Win();
        Assert.Equal(6, Data.DiceRolls);
        Device.Instance.IsOnline = () => false;
        Win();
        Assert.Equal(6, Data.DiceRolls);
        // Being offline protects nothing: the win before it paid no dice, but this loss takes all
        // 6.
        Lose();
        Assert.Equal(0, Data.DiceRolls);
    }

    [Fact]
    public void The_card_before_a_level_stops_promising_dice_when_the_event_ends()
    {
        Begin(hours: 2);
        PopupManager.Instance.ShowPopupNow(PopupType.LevelPlay);
        Assert.True(PromisesDice());
        // The popup stays open while the clock passes the 2 hours of the event, so the card has to
        // update itself. PromisesDice searches the popup again at each call.
        AdvanceTime(TimeSpan.FromHours(3));
        Assert.False(PromisesDice());

        bool PromisesDice() =>
            App.Root.Find<LevelPlayPopup>()!.All<Icon>().Any(icon => icon.IconName == "game-die");
    }

    [Fact]
    public void Tile_points_grow_with_each_lap_and_start_over_after_banking()
    {
        Begin();
        // Plenty for the eight throws before banking. Each one costs a die, which leaves the 92
        // checked further down.
        Data.DiceRolls = 100;
        var board = CreateBoard();
        // Tile 4 is worth 2 points in the first lap. This throw neither crosses the start nor ends
        // on a bank, so banking isn't offered.
        Assert.False(Dice.RollSpecificDice(board, 4)!.mayBank);
        Assert.Equal((4, 2), (Data.CurrentTileIndex, Data.CurrentScore));
        Assert.True(Dice.RollSpecificDice(board, 1)!.mayBank);  // the bank gives no points
        Assert.Equal((5, 2), (Data.CurrentTileIndex, Data.CurrentScore));
        Data.CurrentTileIndex = 18;
        // The board has 20 tiles, so 18 + 6 = 24 ends on tile 4. Crossing the start begins lap 2,
        // which doubles the 2 points of the tile to 4, and it allows banking even though the throw
        // doesn't end on a bank.
        Assert.True(Dice.RollSpecificDice(board, 6)!.mayBank);
        Assert.Equal((4, 2, 2 + 4), (Data.CurrentTileIndex, Data.LapCount, Data.CurrentScore));
        for (int lap = 3; lap <= 7; lap++)
        {
            // From the last tile a 1 leads exactly onto the start and into the next lap. The start
            // is worth 1 point times the new lap, so the throws pay 3, 4, 5, 5 and 5: the factor
            // stops at 5 while the laps go on to 7.
            Data.CurrentTileIndex = 19;
            Assert.Equal(Math.Min(lap, 5), Dice.RollSpecificDice(board, 1)!.points);
        }
        int points = Data.CurrentScore;
        // Banking moves all points at risk to the banked ones and puts the token back on the start
        // in lap 1. The points are noted before because the call clears them.
        Assert.True(Dice.SubmitScore());
        Assert.Equal((points, 0, 0, 1), (Data.SubmittedScore, Data.CurrentScore, Data.CurrentTileIndex, Data.LapCount));
        Assert.Equal(92, Data.DiceRolls);
        // banked on the start: the high numbers stay until the next lap
        Assert.Equal(5, Dice.RollSpecificDice(board, 1)!.points);
        // Crossing the start again leads into lap 2, and only now do the tile points follow the
        // lap count, 1 × 2.
        Data.CurrentTileIndex = 19;
        Assert.Equal(2, Dice.RollSpecificDice(board, 1)!.points);
    }

    [Fact]
    public void A_throw_counts_and_pays_its_gift_even_if_the_game_is_killed_meanwhile()
    {
        // Replaces the gift on tile 3, so that a throw of 3 from the start pays a known amount
        // that can be found among the coins.
        Begin(change: config =>
            config["VedarudoTileBases"]![3]!["Rewards"] = JArray.Parse("[{ type: 10, amount: 40 }]"));
        // Writes everything that is pending first, so that what the restart finds beyond this
        // state comes from the throw alone.
        SaveSystem.ForceFlaggedSaves();
        Assert.Equal(40, Dice.RollSpecificDice(CreateBoard(), 3)!.gift.Single().amount);
        // One step is all the game gets, far too little for the token to arrive or a gift to be
        // shown. The throw must therefore be settled at once and not when its animation ends.
        Host.Step();
        KillAndRestart();
        // One of 3 dice is spent, the token is on tile 3 with its 1 point, and the 40 coins are
        // there.
        Assert.Equal((2, 3, 1, 40), (Data.DiceRolls, Data.CurrentTileIndex, Data.CurrentScore, Coins));
    }

    [Fact]
    public void A_configuration_with_too_few_tiles_is_ignored()
    {
        // A single missing tile is enough for the event to refuse the whole configuration: it then
        // has no data and isn't active.
        Begin(change: config => ((JArray)config["VedarudoTileBases"]!).RemoveAt(0));
        Assert.Null(Dice.EventData);
        Assert.False(Dice.isEventActive);
    }

    private static PopupType PopupInFront => PopupManager.Instance.GetCurrentPopupType();
    /// <summary>
    /// Runs the host until a visible node of this type and name exists, and returns the last one in
    /// the tree if there are several. If the wait times out, the assertion fails with the name as
    /// its message.
    /// </summary>
    private T WaitForNode<T>(string name) where T : Node
    {
        T? found = null;
        Assert.True(Host.RunUntil(() =>
            (found = App.Root.All<T>().LastOrDefault(node => node.Name == name && node.IsVisible)) != null), name);
        return found!;
    }

    /// <summary>There is nothing to do on the board until the next won level brings dice.</summary>
    [Fact]
    public void Without_dice_enter_leaves_the_board()
    {
        OpenBoard(dice: 0);
        // Enter would throw if there were dice. With none it has to close the board, within 3
        // seconds.
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsPopupOpened(PopupType.Vedarudo), 3));
    }

    /// <summary>
    /// Starts on the map at level 60 and clears its popups first, so that the ones found later
    /// belong to the event. The record is set after Begin, which creates the event, and before
    /// Open, so that the board is built with these numbers. The method returns when the board is in
    /// front and has run for a second.
    /// </summary>
    private void OpenBoard(int dice, int points = 0, int tile = 0)
    {
        StartOnMap(60);
        PopupManager.Instance.CloseAllPopups();
        Begin();
        Data.DiceRolls = dice;
        Data.CurrentScore = points;
        Data.CurrentTileIndex = tile;
        Dice.Open();
        Assert.True(Host.RunUntil(() => PopupInFront == PopupType.VedarudoInfo));  // the rules come first, once
        Host.Run(1);
        Host.Tap(WaitForNode<Button>("ok"));
        Assert.True(Host.RunUntil(() => PopupInFront == PopupType.Vedarudo));
        Host.Run(1);
    }

    /// <summary>
    /// Throws the dice, takes all gifts, and banks whenever the game offers it, until the condition holds.
    /// </summary>
    private void PlayOn(Func<bool> isDone)
    {
        // The limit of 300 rounds keeps a stuck game from looping forever. The assertion after the
        // loop then reports it.
        for (int taps = 0; taps < 300 && !isDone(); taps++)
        {
            // The popup in front decides which button is next. Anything that is neither a reward
            // nor the offer to bank counts as the board, where the dice are thrown.
            string next = PopupInFront switch
            {
                PopupType.Reward => "continue", PopupType.VedarudoSubmitScore => "submit", _ => "throw",
            };
            // While an animation or a change of popups hides the button, nothing is tapped and the
            // round only lets half a second pass.
            if (App.Root.All<Button>().LastOrDefault(button => button.Name == next && button.IsVisible) is { } button)
                Host.Tap(button);
            Host.Run(.5f);
        }
        Assert.True(isDone());
    }

    [Fact]
    public void A_player_can_throw_collect_points_bank_them_and_win_the_prize()
    {
        OpenBoard(dice: 30);
        PlayOn(() => Data is { DiceRolls: 0 } && PopupInFront == PopupType.Vedarudo);
        Assert.True(Data.SubmittedScore > 0);
        // the last throw may lead to a gift
        PlayOn(() => PopupInFront == PopupType.Vedarudo && !App.Input.BlockReasons.Any());
        // Set by hand because the random throws can't promise the first place. The coins are noted
        // after all gifts, so that the difference is the prize alone.
        Data.SubmittedScore = 5000;
        int coins = Coins;
        AdvanceTime(TimeSpan.FromHours(91));
        Assert.True(Host.RunUntil(() => PopupInFront == PopupType.Reward, 20));
        // The 400 coins are paid and the event has ended by the time the reward is in front. The
        // tap on its button only closes popups, the board among them.
        Assert.Equal((coins + 400, true), (Coins, Data.ended));
        Host.Run(3);
        Host.Tap(WaitForNode<Button>("continue"));
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsPopupOpened(PopupType.Vedarudo)));
        Assert.False(Dice.isEventActive);
    }

    /// <summary>The server was slow to send the ranking, but quick to answer the player's tap.</summary>
    [Fact]
    public void The_prize_is_shown_even_if_it_comes_before_the_ranking()
    {
        Begin(hours: 2);
        // With the tutorial done, the rules don't open in front of the result.
        Player.Tutorials.Complete(TutorialType.Vedarudo);
        Data.SubmittedScore = 5000;
        SendRequest(Dice.Leaderboard.UpdateLeaderboard());
        AdvanceTime(TimeSpan.FromHours(3));
        // Only what is sent in the first tenth of a second after the popup opens waits 9 seconds
        // for its reply. The delay is back at 0 before the tap, so the answer to the tap overtakes
        // the ranking.
        World.Line.ReplyDelay = 9;
        PopupManager.Instance.ShowPopupNow(PopupType.Vedarudo);
        Host.Run(.1f);
        World.Line.ReplyDelay = 0;
        TapIn<VedarudoPopup>("way on");
        TapIn<RewardPopup>("continue");
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
    }

    [Fact]
    public void Maximising_the_window_changes_the_layout_beneath_an_open_reward_popup()
    {
        OpenBoard(dice: 30);
        PlayOn(() => PopupInFront == PopupType.Reward);
        // The window becomes wide while the reward covers the board. The throw button has to move
        // to the right, beyond 60 percent of the width, and the reward must stay in front.
        App.Resize(1600, 900);
        Host.Run(3);
        Assert.True(WaitForNode<Button>("throw").Center.X > .6f * App.ScreenSize.X);
        Assert.Equal(PopupType.Reward, PopupInFront);
    }

    [Fact]
    public void Dice_for_a_video_are_shown_even_if_the_window_is_maximised_meanwhile()
    {
        // The consent and the start of the ads come before the board opens, because the board's
        // film button depends on them.
        Player.AcceptTC();
        AdsController.Instance.Init();
        OpenBoard(dice: 3);
        Host.Tap(WaitForNode<AdButton>("film"));
        Assert.True(Host.RunUntil(() => App.Root.Find<FilmTheatre>() != null));
        // Resized in the middle of the film, so the layout that shows the result differs from the
        // one with the tapped button. The badge there must show the same 5 dice as the record, 3 +
        // 2.
        App.Resize(1600, 900);
        Assert.True(Host.RunUntil(() => App.Root.Find<FilmTheatre>() == null, 30));
        Assert.Equal((5, "5"), (Data.DiceRolls, WaitForNode<Button>("throw").Find<Badge>()!.Find<Label>()!.Text));
    }

    [Fact]
    public void Quick_taps_throw_no_dice_beneath_an_open_popup()
    {
        OpenBoard(dice: 30);
        // Kept for the whole test, so that the taps keep aiming at this button even when a popup
        // lies over it.
        var throwButton = WaitForNode<Button>("throw");
        for (int popups = 0; popups < 6; popups++)
        {
            // The tap sits inside the condition, so it is repeated at each check until something
            // covers the board.
            Assert.True(Host.RunUntil(() =>
            {
                Host.Tap(throwButton);
                return PopupInFront != PopupType.Vedarudo;
            }));
            // Noted as soon as a popup is in front. If a late tap had got through, the 4 seconds
            // that follow would change the number of dice or the popup.
            var stateBefore = (PopupInFront, Data.DiceRolls);
            Host.Run(4);
            Assert.Equal(stateBefore, (PopupInFront, Data.DiceRolls));
            PopupManager.Instance.ClosePopupByType(PopupInFront);
            Host.Run(1);
        }
    }

    [Fact]
    public void The_token_still_lands_if_time_runs_out_and_nothing_more_is_offered()
    {
        OpenBoard(dice: 5, points: 9, tile: 19);  // any throw leads over the start
        Host.Tap(WaitForNode<Button>("throw"));
        Host.Run(.5f);
        // Half a second after the tap the die is already spent and lap 2 has begun, although the
        // token is still on its way.
        Assert.Equal((4, 2), (Data.DiceRolls, Data.LapCount));
        AdvanceTime(TimeSpan.FromHours(91));
        Host.Run(8);
        // Crossing the start would normally bring the offer to bank. After the 90 hours it must
        // not appear, so the board stays in front and nothing is banked.
        Assert.Equal((PopupType.Vedarudo, 0), (PopupInFront, Data.SubmittedScore));
        Host.Tap(App.Root.All<Button>().Last(button => button.Name == "way on"));
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsPopupOpened(PopupType.Vedarudo)));
        Assert.True(Data.ended);
    }

    [Fact]
    public void The_map_counts_dice_only_as_long_as_they_can_be_thrown()
    {
        Begin(hours: 2);
        Data.SubmittedScore = 50;
        Assert.Equal("3", Dice.BadgeText);
        AdvanceTime(TimeSpan.FromHours(3));
        // The 3 dice are still in the record. Only the badge becomes empty, because the event is
        // in its ending state.
        Assert.Equal((EventState.Ending, 3, ""), (Dice.State, Data.DiceRolls, Dice.BadgeText));
    }

    [Fact]
    public void The_throw_button_only_shows_a_hint_if_no_dice_are_left()
    {
        OpenBoard(dice: 0, points: 9, tile: 4);
        Host.Tap(WaitForNode<Button>("throw"));
        Host.Run(.5f);
        // The tap is answered with a bubble, while dice, points and tile keep their values.
        Assert.NotNull(App.Root.Find<SpeechBubble>());
        Assert.Equal((0, 9, 4), (Data.DiceRolls, Data.CurrentScore, Data.CurrentTileIndex));
    }

    [Fact]
    public void A_die_that_the_mouse_holds_is_not_thrown_by_leaving_the_window_nor_twice_by_a_key()
    {
        OpenBoard(dice: 5);
        TakeDie();
        // Losing the focus ends the hold without a release, which must not count as a throw: all 5
        // dice are still there.
        App.SetFocus(false);
        Host.Run(1);
        Assert.Equal(5, Data.DiceRolls);
        App.SetFocus(true);
        TakeDie();
        // Enter throws while the mouse still holds the die. The two together may cost one die,
        // from 5 to 4.
        Host.Press(Key.Enter);
        Host.Run(1);
        Assert.Equal(4, Data.DiceRolls);

        // Sends a press without a release, so the die stays held until something else ends the
        // gesture.
        void TakeDie()
        {
            App.Input.Send(TouchPhase.Press, App.Root.Find<DieThrowGesture>()!.Center);
            Host.Run(.2f);
        }
    }

    [Fact]
    public void A_message_that_comes_with_the_tap_only_delays_the_throw()
    {
        OpenBoard(dice: 5);
        Host.Tap(WaitForNode<Button>("throw"));
        // Opened straight after the tap, before the host runs on, so the throw finds the board
        // covered. It has to wait and then happen by itself within 2 seconds after the message has
        // been closed.
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(1);
        Host.Tap(WaitForNode<Button>("ok"));
        Assert.True(Host.RunUntil(() => Data.DiceRolls == 4, 2));
    }

    [Fact]
    public void After_banking_the_token_walks_home_when_nothing_covers_it()
    {
        OpenBoard(dice: 1, points: 9, tile: 7);
        // The board can hold tokens of other players too, and IsMe picks the player's own. Its
        // place is noted before banking, which sends it back to the start.
        var token = App.Root.Find<VedarudoBoard>()!.All<DiceToken>().Single(token => token.IsMe);
        var start = token.Center;
        Host.Tap(WaitForNode<Button>("bank"));
        Host.Run(1);
        Host.Tap(WaitForNode<Button>("submit"));
        // Covers the board right after the points were handed in. For the next second the token
        // must stand still, since nobody would see it walk.
        InfoPopup.ShowOffline();
        Host.Run(1);
        Assert.Equal(start, token.Center);
        Host.Tap(WaitForNode<Button>("ok"));
        Assert.True(Host.RunUntil(() => token.Center != start, 1));
    }

    [Fact]
    public void Offline_the_bank_is_closed_and_the_points_stay()
    {
        OpenBoard(dice: 1, points: 9);
        Host.Tap(WaitForNode<Button>("bank"));
        Assert.True(Host.RunUntil(() => PopupInFront == PopupType.VedarudoSubmitScore));
        Host.Run(1);
        // The network goes only when the offer to bank is already open, so the button itself has
        // to notice. The setting in the next line forbids leaderboard events offline, and without
        // it the points might be accepted.
        Device.Instance.IsOnline = () => false;
        ConfigVariables.LeaderboardEventsAvailableOffline = false;
        Host.Tap(WaitForNode<Button>("submit"));
        Assert.NotNull(App.Root.Find<Notice>());
        Assert.Equal((0, 9, PopupType.VedarudoSubmitScore), (Data.SubmittedScore, Data.CurrentScore, PopupInFront));
    }

    [Fact]
    public void The_map_waits_until_the_speech_bubble_about_a_lost_rank_has_gone()
    {
        StartOnMap(60);
        PopupManager.Instance.CloseAllPopups();
        Begin();
        // Removes what the map had planned, so that the bubble and the callback are the only two
        // interactions in the queue.
        Game.ClearMapInteractions();
        Host.Run(1);
        bool hasContinued = false;
        Game.AddMapInteraction(new InteractionVedarudoIconBubble());
        Game.AddMapInteraction(new CallbackInteraction(() => hasContinued = true));
        Game.TryRunNext();
        Host.Run(1);
        // After a second the bubble is there and the callback hasn't run. The queue goes on only
        // when the bubble reports its end, which the last line waits for.
        Assert.Equal((true, false), (App.Root.Find<ToolTipBubble>() != null, hasContinued));
        Assert.True(Host.RunUntil(() => hasContinued));
    }

    /// <summary>
    /// Runs a delegate when its turn comes, which shows how far the queue has got. It has priority
    /// 0 and doesn't tell the queue that it is done, so it belongs at the end.
    /// </summary>
    private sealed class CallbackInteraction : ZimoInteraction
    {
        private readonly Action run;
        public CallbackInteraction(Action run) => (this.run, priority) = (run, 0);
        public override void Run() => run();
    }
}
