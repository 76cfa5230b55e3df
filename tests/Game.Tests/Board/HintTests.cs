public class HintTests : GameTestBase
{
    private readonly List<Vector2Int> hintedCells = [];

    private RobotHand Play(int tries, params string[] rows)
    {
        Game.CheckResetHelper();
        Player.CurrentLevelTries = tries - 1;  // the start of the level counts one more try
        var hand = RobotHand.StartLevel(Host, model: RobotHand.Level(3, rows));
        if (!hand.Board.helper!.Ended) hand.Board.Listen(hand.Board.helper.CellHinted, hintedCells.Add);
        return hand;
    }

    private static readonly string[] board = ["##.##", "###..", "####.", ".....", "#...."];

    [Fact]
    public void A_stuck_player_is_shown_the_longest_run_not_yet_begun()
    {
        var hand = Play(tries: 11, board);
        hand.Drag(new(2, 0), new(2, 0));  // the player has begun the run of four, so the hint shows another one
        Game.PauseGame(true);
        Host.Run(31);
        Assert.Empty(hintedCells);
        Game.PauseGame(false);
        Host.Run(31);
        Assert.Equal([new(3, 0), new(3, 1), new(3, 2)], hintedCells);
        Host.Run(60);
        Assert.Equal(3, hintedCells.Count);  // a small board gets only one hint
    }

    [Fact]
    public void Each_level_with_hints_uses_up_one_of_the_daily_allowance()
    {
        Play(tries: 11, board);
        int hintsLeft = Player.Levels.OtherLevelHelpersLeft;
        Game.EndGame(false);
        Host.Run(1);
        Game.CheckResetHelper();  // as if the game was started again on the same day
        Assert.Equal(hintsLeft - 1, Player.Levels.OtherLevelHelpersLeft);
    }

    /// <summary>A hint would interrupt the line that the player is marking.</summary>
    [Fact]
    public void No_hint_comes_while_somebody_marks_a_line()
    {
        var hand = Play(tries: 11, board);
        Host.Run(29);
        hand.Board.tileSelection.Press(new(0, 0));
        Host.Run(5);
        Assert.Empty(hintedCells);
        hand.Board.tileSelection.Release();
        Host.Step(5);
        Assert.True(hand.Board[new(0, 0)].IsSolved());
    }

    [Fact]
    public void A_hint_unlocks_the_lines_because_it_may_point_at_greyed_cells()
    {
        var hand = Play(tries: 11, board);
        hand.Board.lockController.LockTiles(hand.Board.GetPairHolder(0, isRow: true));
        Host.Run(35);
        Assert.Equal(4, hintedCells.Count);
        Assert.All(hintedCells, cell => Assert.False(hand.Board[cell].lockFaded));
        Assert.DoesNotContain(hand.Board.PairHolders, strip => strip.isLocked || strip.isHighlighted);
    }

    /// <summary>A hint would point at other cells than those on which the player wants to use the booster.</summary>
    [Fact]
    public void No_hint_comes_while_a_booster_is_selected()
    {
        var hand = Play(tries: 11, board);
        Wallet.Increase(Consumable.BoosterPaint, 1, "test", "test");
        hand.Board.ActivateBooster(Consumable.BoosterPaint);
        Host.Run(35);
        Assert.Empty(hintedCells);
        hand.Board.ActivateBooster(Consumable.None);
        Host.Run(35);
        Assert.NotEmpty(hintedCells);
    }

    /// <summary>
    /// A hint comes at once when only one life is left, even while the roller is selected. The line is lit for both.
    /// </summary>
    [Fact]
    public void The_paint_roller_can_be_used_on_a_line_after_a_hint_there()
    {
        var hand = Play(tries: 11, board);
        Wallet.Increase(Consumable.BoosterPaint, 1, "test", "test");
        hand.Board.ActivateBooster(Consumable.BoosterPaint);
        var targets = hand.Board.PairHolders.Where(hand.Board.HandlesTap).ToArray();
        hand.Board.helper!.ActivateHelper();
        Host.Run(3);
        Assert.NotEmpty(hintedCells);
        Assert.Equal(targets, hand.Board.PairHolders.Where(hand.Board.HandlesTap));
    }

    [Fact]
    public void A_hint_waits_while_a_menu_covers_the_board()
    {
        var hand = Play(tries: 11, board);
        hand.Board.helper!.ActivateHelper();
        Host.Step(2);
        Game.PauseGame(true);
        Host.Run(2);
        Assert.Single(hintedCells);
        Game.PauseGame(false);
        Host.Run(2);
        Assert.Equal(4, hintedCells.Count);
    }

    /// <summary>A bee may take the last life during a hint, and the player then gives up.</summary>
    [Theory, InlineData(0), InlineData(2)]
    public void A_hint_stops_when_the_level_ends(int framesSinceHint)
    {
        var hand = Play(tries: 11, board);
        hand.Board.helper!.ActivateHelper();
        Host.Step(framesSinceHint);
        Game.EndGame(false);
        Host.Run(.5f);
        Assert.Single(hintedCells);
        Assert.DoesNotContain(hand.Board.PairHolders, strip => strip.isHighlighted);
    }

    [Fact]
    public void No_hint_is_given_if_every_run_has_been_begun()
    {
        var hand = Play(tries: 11, "#####", "#####", "#####", "#####", "#####");
        for (int i = 0; i < 5; i++) hand.Drag(new(i, i), new(i, i));
        hand.Board.helper!.ActivateHelper();
        Assert.Empty(hintedCells);
    }

    [Fact]
    public void No_hint_appears_before_the_eleventh_try()
    {
        Play(tries: 10, board);
        Host.Run(31);
        Assert.Empty(hintedCells);
    }

    [Fact]
    public void Reaching_the_last_life_shows_a_hint_and_ending_it_unblocks_the_board()
    {
        var hand = Play(tries: 11, board);
        hand.Drag(new(1, 0), new(1, 0));
        hand.Drag(new(1, 1), new(1, 1));
        Host.Step(5);
        Assert.NotEmpty(hintedCells);
        Assert.True(InputBlockerController.IsInputBlocked(BlockerType.Board));
        hand.Board.helper!.End();
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
        Assert.DoesNotContain(hand.Board.PairHolders, strip => strip.isHighlighted);
    }
}
