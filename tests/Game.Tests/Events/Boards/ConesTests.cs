/*
 * Plays levels with a robot hand while the cone event runs, and checks how cones melt, what they
 * add to the points and how the event ends. Begin opens the world and announces the event. It
 * comes before a level is played, and comes again after the game was killed. On, Cones and Play
 * read the board of the hand they are given, while Event gives the points and counts of the
 * running level. The streak test raises the end of a level itself, and the prize test sets a score
 * and lets the time run out, so neither needs a board.
 */
using Zimoweave.LocalServices;

/// <summary>Cones on the board of a level: what they are worth, how they melt, and when they count.</summary>
public sealed class ConesTests : EventTest
{
    private static ZodedeDariduriReworkController Event => Event<ZodedeDariduriReworkController>();

    /// <summary>
    /// Without an argument the event gets an empty set of extra settings. The tests that kill the
    /// game call this again before they continue the level.
    /// </summary>
    private void Begin(object? more = null)
    {
        World.Open();
        Now = Now;                                              // gives the game that was just started the same clock
        Announce(EventName.ZodedeDariduriRework, Config(1, 40, more ?? new { }));
    }

    /// <summary>
    /// Single makes a test fail if the board has no cone controller or more than one.
    /// </summary>
    private static ZodedeDariduriReworkTileController On(RobotHand hand) =>
        hand.Board.EventThings.OfType<ZodedeDariduriReworkTileController>().Single();

    /// <summary>
    /// Copies cells and melting into a new array, so a result that was kept from before a move can
    /// be compared with the state after it.
    /// </summary>
    private static (Vector2Int Cell, float Melted)[] Cones(RobotHand hand) =>
        [.. On(hand).Scoops.Select(scoop => (scoop.Cell, scoop.Melted))];

    /// <summary>Plays the first open cell with a cone on it, or the first without one.</summary>
    private static void Play(RobotHand hand, bool onCone)
    {
        // Solved cells are skipped, so each call makes a new move. First throws if no open cell of
        // the wanted kind is left.
        var cell = hand.Board.Cells.First(cell => !cell.IsSolved() && On(hand).HasConeAt(cell.TileIndex) == onCone);
        // The drag starts and ends on the same cell, so it marks just that one. A cell that should
        // stay empty gets a cross, so the move is right in either case.
        hand.Drag(cell.TileIndex, cell.TileIndex, crosses: !cell.ShouldBeFilled);
    }

    [Fact]
    public void A_move_that_takes_none_melts_all_and_the_last_state_gives_way_to_a_fresh_one()
    {
        Begin(new { ConesPerBoardSize = new Dictionary<int, int> { [10] = 4 } });
        var hand = RobotHand.Play(Host, TenByTen);
        Assert.Equal(4, Cones(hand).Length);
        // Two moves beside the cones bring Melted to 1, which is the last state. The third
        // replaces all four with cones at 0 on other cells, and no points are given for those that
        // melted.
        Play(hand, onCone: false);
        Play(hand, onCone: false);
        Assert.All(Cones(hand), cone => Assert.Equal(1, cone.Melted));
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
        // Here the mark is wrong on purpose: a cross where the cell should be filled, or a fill
        // where it should be empty. The mistake is counted, and the cone stays.
        hand.Drag(cell, cell, crosses: hand.Board[cell].ShouldBeFilled);
        Assert.Equal(1, Event.LevelCounts.coneWrongGuess);
        Assert.True(On(hand).HasConeAt(cell));
    }

    [Fact]
    public void A_killed_level_goes_on_with_its_cones_and_its_points()
    {
        Begin();
        var hand = RobotHand.Play(Host, TenByTen);
        Play(hand, onCone: true);
        Play(hand, onCone: false);
        // Taken after one move on a cone and one beside it, so both kinds of move must survive the
        // kill.
        var (cones, points) = (Cones(hand), Event.CurrentLevelPoints);

        KillAndStart();
        Begin();
        hand = RobotHand.Continue(Host);
        // The number of collected cones depends on whether a line was finished, too. Math.Min
        // turns any count above zero into 1, so this only asks for at least one.
        Assert.Equal((points, 1), (Event.CurrentLevelPoints, Math.Min(1, Event.LevelCounts.conesCollected)));
        Assert.Equal(cones, Cones(hand));

        hand.Solve();
        Assert.True(Host.RunUntil(() => Game.currentLevel == TenByTen));
        Assert.True(Event.Score > points);
        // This is the first win, whose points are multiplied by one, so the bonus shown equals the
        // whole score.
        Assert.Equal(Event.Score, LevelBonuses.Instance.Now().Single().amount);
    }

    [Fact]
    public void A_level_that_goes_on_without_a_network_has_its_cones_when_there_is_one()
    {
        Begin();
        Play(RobotHand.Play(Host, TenByTen), onCone: false);
        KillAndStart();
        Begin();
        // The event is announced while there is still a network. Only the level is continued
        // without one.
        Device.Instance.IsOnline = () => false;
        var hand = RobotHand.Continue(Host);
        Assert.Empty(Cones(hand));
        Device.Instance.IsOnline = () => true;
        // The board has no cones yet, so only a cell without one can be found. This move, made
        // with the network back, brings them.
        Play(hand, onCone: false);
        Assert.NotEmpty(Cones(hand));
    }

    /// <summary>
    /// Each further win in a row multiplies the points more. Without a network wins and losses change nothing.
    /// </summary>
    [Fact]
    public void Points_are_banked_by_the_new_streak()
    {
        Begin();
        // Sets the points of the level directly and raises the two events in this order, as one
        // finished level.
        void End(bool passed, int points, GameMode mode = GameMode.Regular)
        {
            Event.CurrentLevelPoints = points;
            var stats = new LevelStats { passed = passed, gridSize = 10, gameMode = mode };
            GameManager.OnLevelOver.Raise(stats);
            GameManager.OnBeforeEndGameFeatures.Raise(stats);
        }

        // Seven wins of 10 points are multiplied by 1, 2, 3, 4, 5, 5 and 5, which makes 250 in
        // all. The factor stops at five.
        int[] banked = [.. Enumerable.Range(0, 7).Select(_ =>
        {
            End(passed: true, 10);
            return Event.PlayerData.LastLevelBankedPoints;
        })];
        Assert.Equal([10, 20, 30, 40, 50, 50, 50], banked);
        End(passed: true, 0, GameMode.Timed);
        Assert.Empty(LevelBonuses.Instance.Now());              // the bonus of an earlier level isn't shown again
        Device.Instance.IsOnline = () => false;
        End(passed: true, 10);
        End(passed: false, 10);
        // The streak is still 7, so neither the timed win nor the two levels without a network
        // have changed it. Nothing was banked for the last of them.
        Assert.Equal((250, 7, 0), (Event.Score, Event.PlayerData.WinStreak, Event.PlayerData.LastLevelBankedPoints));
        Device.Instance.IsOnline = () => true;
        // A win without points still lengthens the streak, from 7 to 8.
        End(passed: true, 0);
        Assert.Equal((250, 8), (Event.Score, Event.PlayerData.WinStreak));
        // A lost level banks none of its 10 points and sets the streak back to 0.
        End(passed: false, 10);
        Assert.Equal((250, 0), (Event.Score, Event.PlayerData.WinStreak));
    }

    /// <summary>
    /// With a prize, seeing the result is enough: the prize comes, and the event ends. Without one the result stays
    /// until the player taps the button.
    /// </summary>
    [Theory, InlineData(90_000, 100, true), InlineData(1, 0, false)]
    public void A_prize_needs_no_tap(int score, int coins, bool isOver)
    {
        var prize = new { RequiredRank = 1, Rewards = new[] { new { type = Coin, amount = 100 } } };
        Begin(new { PlacementRewards = new[] { prize } });
        WebServiceController.Instance.Request(Event.Leaderboard.UpdateLeaderboard());
        Host.Run(1);
        (Event.PlayerData.Score, Event.PlayerData.WinStreak) = (score, 2);
        // 41 hours outlast the 40 that Begin gives to the event.
        Pass(TimeSpan.FromHours(41));
        Assert.Equal(EventState.Ending, Event.State);
        PopupManager.Instance.ShowPopupNow(PopupType.ZodedeDariduriRework);
        var popup = App.Root.Find<ZodedeDariduriReworkPopup>()!;
        if (isOver)
        {
            Assert.True(Host.RunUntil(() => popup.Children.OfType<RewardBoxSkin>().Any()));
            var top = popup.Find<ConeTower>()!.Find<RankBox>()!.Parent!;
            // the box stands still on top of all scoops
            Assert.Equal((false, 0), (popup.popuper.IsTransitioning, top.Shift.Y));
        }
        // Nothing has been tapped so far. With the prize, the coins have come and the event has
        // ended by now; without it, both still wait.
        Host.Run(6);
        Assert.Equal((coins, isOver), (Coins, Event.PlayerData.ended));

        // The reward popup has to go first, so that the tap reaches the button of the event's
        // popup.
        PopupManager.Instance.ClosePopupByType(PopupType.Reward);
        Host.Run(2);
        Host.Tap(App.Root.Find<ZodedeDariduriReworkPopup>()!.Find<BigButton>("way on")!);
        Host.Run(2);
        Assert.Null(App.Root.Find<ZodedeDariduriReworkPopup>());
        Assert.True(Event.PlayerData.ended);
    }

    [Fact]
    public void A_streak_falls_before_the_players_eyes_and_comes_back_when_they_go_on()
    {
        var tiers = new MultiplierTiers([1, 2, 3], tier: 2);
        tiers.PlayDecrementToBaseRank();
        // Restoring succeeds once after the fall. The second call returns false, as the streak is
        // already back.
        Assert.True(tiers.PlayRestoreToOriginalRank());
        Assert.False(tiers.PlayRestoreToOriginalRank());
    }
}
