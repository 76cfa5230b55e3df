/// <summary>Cones on the board of a level: what they are worth, how they melt, and when they count.</summary>
public sealed class ConesTests : EventTestBase
{
    private static ZodedeDariduriReworkController Event => Event<ZodedeDariduriReworkController>();

    private void Begin(object? configFields = null)
    {
        LocalServer.Open();
        Now = Now;  // gives the game that was just started the same clock
        // The second argument is the length in hours: the event runs for 40, so advancing the
        // clock by 41 ends it. Without configFields an empty object goes in.
        Announce(EventName.ZodedeDariduriRework, Config(1, 40, configFields ?? new { }));
    }

    /// <summary>
    /// Looked up through the board of the given hand at each call, so a hand made after a restart
    /// yields the controller of its own board. Single throws unless the board has exactly one.
    /// </summary>
    private static ZodedeDariduriReworkTileController ControllerOf(RobotHand hand) =>
        hand.Board.EventObjects.OfType<ZodedeDariduriReworkTileController>().Single();

    /// <summary>
    /// Copies cells and melting into an array of tuples. Such a snapshot keeps its values while the
    /// game goes on, and Assert.Equal can compare it with a later one by value.
    /// </summary>
    private static (Vector2Int Cell, float Melted)[] Cones(RobotHand hand) =>
        [.. ControllerOf(hand).IceCreams.Select(scoop => (scoop.Cell, scoop.Melted))];

    /// <summary>Plays the first open cell with a cone on it, or the first without one.</summary>
    private static void Play(RobotHand hand, bool onCone)
    {
        // Solved cells are skipped because a move there would change nothing. With no cones on the
        // board each open cell counts as one without a cone. First throws if no cell matches.
        var cell = hand.Board.Cells.First(cell =>
            !cell.IsSolved() && ControllerOf(hand).HasConeAt(cell.TileIndex) == onCone);
        // Dragging from a cell to itself marks just that cell. Crossing exactly the cells that
        // shouldn't be filled makes each of these moves a right one, so Play never adds a wrong
        // guess.
        hand.Drag(cell.TileIndex, cell.TileIndex, crosses: !cell.ShouldBeFilled);
    }

    [Fact]
    public void Moves_without_a_cone_melt_all_cones_until_fresh_ones_replace_them()
    {
        // The key is the board size, so 10 gives the ten by ten level its 4 cones.
        Begin(new { ConesPerBoardSize = new Dictionary<int, int> { [10] = 4 } });
        var hand = RobotHand.StartLevel(Host, TenByTenLevel);
        Assert.Equal(4, Cones(hand).Length);
        Play(hand, onCone: false);
        Play(hand, onCone: false);
        Assert.All(Cones(hand), cone => Assert.Equal(1, cone.Melted));
        // Taken after two misses, when all cones stand at 1. The third miss has to bring a new set
        // that starts at 0, and comparing the first cell shows that the cones are new ones
        // elsewhere, not old ones reset.
        var before = Cones(hand);
        Play(hand, onCone: false);
        Assert.Equal(4, Cones(hand).Length);
        Assert.All(Cones(hand), cone => Assert.Equal(0, cone.Melted));
        Assert.NotEqual(before[0].Cell, Cones(hand)[0].Cell);
        Assert.Equal(0, Event.CurrentLevelPoints);

        Play(hand, onCone: true);
        // a line that this cell has finished may have taken other cones, too
        Assert.Equal(5, Event.CurrentLevelPoints % 10);
        Assert.All(Cones(hand), cone => Assert.Equal(0, cone.Melted));

        var (cell, _) = Cones(hand)[0];
        // Deliberately wrong: it crosses a cell that should be filled and the other way round. The
        // mistake is counted, but the cone must stay where it is.
        hand.Drag(cell, cell, crosses: hand.Board[cell].ShouldBeFilled);
        Assert.Equal(1, Event.LevelStatistics.coneWrongGuess);
        Assert.True(ControllerOf(hand).HasConeAt(cell));
    }

    [Fact]
    public void A_killed_level_goes_on_with_its_cones_and_its_points()
    {
        Begin();
        var hand = RobotHand.StartLevel(Host, TenByTenLevel);
        Play(hand, onCone: true);
        Play(hand, onCone: false);
        // One hit and one miss were played before, so both the points and the melting have
        // something to lose in the restart.
        var (conesBefore, pointsBefore) = (Cones(hand), Event.CurrentLevelPoints);

        KillAndRestart();
        // The restarted game has to hear of the event again before the level continues, or there
        // would be no controller to take up the saved cones.
        Begin();
        hand = RobotHand.ContinueLevel(Host);
        // The first move may have finished a line and taken several cones, so the count is cut to
        // 1: any number from 1 up passes, and 0 fails.
        Assert.Equal((pointsBefore, 1), (Event.CurrentLevelPoints, Math.Min(1, Event.LevelStatistics.conesCollected)));
        Assert.Equal(conesBefore, Cones(hand));

        hand.Solve();
        Assert.True(Host.RunUntil(() => Game.currentLevel == TenByTenLevel));
        Assert.True(Event.Score > pointsBefore);
        // This is the first win of the event, so the single bonus line must show the whole score.
        Assert.Equal(Event.Score, LevelBonuses.Instance.GetLines().Single().amount);
    }

    [Fact]
    public void Cones_of_a_level_resumed_offline_appear_once_the_network_is_back()
    {
        Begin();
        Play(RobotHand.StartLevel(Host, TenByTenLevel), onCone: false);
        KillAndRestart();
        Begin();
        // The network goes only after the event has been announced. The event is therefore known
        // when the level continues, and the cones alone are missing.
        Device.Instance.IsOnline = () => false;
        var hand = RobotHand.ContinueLevel(Host);
        Assert.Empty(Cones(hand));
        Device.Instance.IsOnline = () => true;
        // The cones come with a move, not at the moment the network returns, so one move is needed
        // before looking again.
        Play(hand, onCone: false);
        Assert.NotEmpty(Cones(hand));
    }

    /// <summary>
    /// Each further win in a row multiplies the points more. Without a network wins and losses change nothing.
    /// </summary>
    [Fact]
    public void Points_are_multiplied_by_the_win_streak_including_the_new_win()
    {
        Begin();
        // Ends a level without playing it. The points have to be set first because the handlers of
        // the two signals bank them, and the signals are raised in this order, level over before
        // end game features.
        void EndLevel(bool passed, int points, GameMode mode = GameMode.Regular)
        {
            Event.CurrentLevelPoints = points;
            var stats = new LevelStats { passed = passed, gridSize = 10, gameMode = mode };
            GameManager.OnLevelOver.Raise(stats);
            GameManager.OnBeforeEndGameFeatures.Raise(stats);
        }

        int[] bankedPoints = [.. Enumerable.Range(0, 7).Select(_ =>
        {
            EndLevel(passed: true, 10);
            return Event.PlayerData.LastLevelBankedPoints;
        })];
        // The multiplier is the streak with the new win in it, and it stops at 5: 10 × 1, 10 × 2
        // and so on, then 50 three times. Together that is the score of 250 checked below.
        Assert.Equal([10, 20, 30, 40, 50, 50, 50], bankedPoints);
        EndLevel(passed: true, 0, GameMode.Timed);
        Assert.Empty(LevelBonuses.Instance.GetLines());  // the bonus of an earlier level isn't shown again
        Device.Instance.IsOnline = () => false;
        EndLevel(passed: true, 10);
        EndLevel(passed: false, 10);
        // The streak is still 7 after the seven regular wins: the timed win and the offline win
        // didn't raise it, and the offline loss didn't reset it.
        Assert.Equal((250, 7, 0), (Event.Score, Event.PlayerData.WinStreak, Event.PlayerData.LastLevelBankedPoints));
        Device.Instance.IsOnline = () => true;
        // A win without points still lengthens the streak, from 7 to 8.
        EndLevel(passed: true, 0);
        Assert.Equal((250, 8), (Event.Score, Event.PlayerData.WinStreak));
        EndLevel(passed: false, 10);
        Assert.Equal((250, 0), (Event.Score, Event.PlayerData.WinStreak));
    }

    /// <summary>
    /// With a prize, seeing the result is enough: the prize comes, and the event ends. Without one the result stays
    /// until the player taps the button.
    /// </summary>
    [Theory, InlineData(90_000, 100, true), InlineData(1, 0, false)]
    public void A_result_with_a_prize_ends_the_event_by_itself_and_others_wait_for_a_tap(int score, int coins,
        bool isOver)
    {
        // Only the first rank gets a prize. A score of 90,000 reaches it and a score of 1 doesn't.
        var prize = new { RequiredRank = 1, Rewards = new[] { new { type = Coin, amount = 100 } } };
        Begin(new { PlacementRewards = new[] { prize } });
        WebServiceController.Instance.Request(Event.Leaderboard.UpdateLeaderboard());
        Host.Run(1);
        Event.PlayerData.Score = score;
        Event.PlayerData.WinStreak = 2;
        AdvanceTime(TimeSpan.FromHours(41));
        Assert.Equal(EventState.Ending, Event.State);
        PopupManager.Instance.ShowPopupNow(PopupType.ZodedeDariduriRework);
        var popup = App.Root.Find<ZodedeDariduriReworkPopup>()!;
        // Reward boxes appear only in the case with a prize, so waiting for one in the other case
        // would fail.
        if (isOver)
        {
            Assert.True(Host.RunUntil(() => popup.Children.OfType<RewardBoxSkin>().Any()));
            var topBox = popup.Find<ConeTower>()!.Find<RankBox>()!.Parent!;
            // the box stands still on top of all scoops
            Assert.Equal((false, 0), (popup.popuper.IsTransitioning, topBox.Translation.Y));
        }
        // Nothing has been tapped so far. With a prize the 100 coins are paid and the event has
        // ended, otherwise both still wait.
        Host.Run(6);
        Assert.Equal((coins, isOver), (Coins, Event.PlayerData.ended));

        // The reward covers the result in the case with a prize and has to go before the button
        // beneath it can be tapped.
        PopupManager.Instance.ClosePopupByType(PopupType.Reward);
        Host.Run(2);
        Host.Tap(App.Root.Find<ZodedeDariduriReworkPopup>()!.Find<BigButton>("way on")!);
        Host.Run(2);
        Assert.Null(App.Root.Find<ZodedeDariduriReworkPopup>());
        Assert.True(Event.PlayerData.ended);
    }

    /// <summary>
    /// The drop can be taken back once: the first restore returns true, and the second returns
    /// false because nothing is left to restore.
    /// </summary>
    [Fact]
    public void The_multiplier_drops_after_a_loss_and_returns_if_the_player_continues()
    {
        var tiers = new MultiplierTiers([1, 2, 3], tier: 2);
        tiers.PlayDecrementToBaseRank();
        Assert.True(tiers.PlayRestoreToOriginalRank());
        Assert.False(tiers.PlayRestoreToOriginalRank());
    }
}
