/// <summary>
/// Plays small boards with a robot hand and collects in `pointed` the cells that the helper's hint
/// shows. Each test starts its level through Play, then lets the host's time run or calls the
/// helper directly. At the eleventh try waiting brings a hint, at the tenth it doesn't.
/// </summary>
public class HelperTests : GameTest
{
    private readonly List<Vector2Int> pointed = [];

    /// <summary>
    /// A helper that has already ended isn't listened to, so `pointed` then stays empty.
    /// </summary>
    private RobotHand Play(int tries, params string[] rows)
    {
        Game.CheckResetHelper();
        Player.CurrentLevelTries = tries - 1;      // the start of the level counts one more try
        var hand = RobotHand.Play(Host, model: RobotHand.Level(3, rows));
        if (!hand.Board.helper!.Ended) hand.Board.Listen(hand.Board.helper.Pointed, pointed.Add);
        return hand;
    }

    /// <summary>
    /// The first row is the top one, but x counts from the bottom: "####." is x = 2 and "###.." is
    /// x = 3.
    /// </summary>
    private static readonly string[] board = ["##.##", "###..", "####.", ".....", "#...."];

    [Fact]
    public void Who_is_stuck_is_shown_the_longest_untouched_run()
    {
        var hand = Play(tries: 11, board);
        hand.Drag(new(2, 0), new(2, 0));  // the player has begun the run of four, so the hint shows another one
        Game.PauseGame(true);
        Host.Run(31);
        Assert.Empty(pointed);
        Game.PauseGame(false);
        Host.Run(31);
        Assert.Equal([new(3, 0), new(3, 1), new(3, 2)], pointed);
        Host.Run(60);
        Assert.Equal(3, pointed.Count);                     // a small board gets only one hint
    }

    [Fact]
    public void It_helps_in_so_many_lost_levels_a_day()
    {
        Play(tries: 11, board);
        int left = Player.Levels.OtherLevelHelpersLeft;
        Game.EndGame(false);
        Host.Run(1);
        Assert.Equal(left - 1, Player.Levels.OtherLevelHelpersLeft);
    }

    /// <summary>A hint would interrupt the line that the player is marking.</summary>
    [Fact]
    public void No_hint_comes_while_somebody_marks_a_line()
    {
        var hand = Play(tries: 11, board);
        // 29 + 5 is longer than the 31 that bring a hint elsewhere, so only the held press keeps
        // it back.
        Host.Run(29);
        hand.Board.tileSelection.Press(new(0, 0));
        Host.Run(5);
        Assert.Empty(pointed);
        hand.Board.tileSelection.Release();
        Host.Step(5);
        Assert.True(hand.Board[new(0, 0)].IsSolved());
    }

    [Fact]
    public void Where_every_run_is_begun_there_is_nothing_to_show()
    {
        var hand = Play(tries: 11, "#####", "#####", "#####", "#####", "#####");
        // The diagonal touches each row and column once, so all ten runs are begun.
        for (int i = 0; i < 5; i++) hand.Drag(new(i, i), new(i, i));
        hand.Board.helper!.ActivateHelper();
        Assert.Empty(pointed);
    }

    [Fact]
    public void Who_has_not_failed_often_thinks_alone()
    {
        Play(tries: 10, board);
        Host.Run(31);
        Assert.Empty(pointed);
    }

    [Fact]
    public void The_last_life_brings_a_hint_and_what_ends_it_frees_the_board()
    {
        var hand = Play(tries: 11, board);
        // Row 1 has no cell to fill, so these drags cost two of the three lives and the hint comes
        // without the long wait.
        hand.Drag(new(1, 0), new(1, 0));
        hand.Drag(new(1, 1), new(1, 1));
        Host.Step(5);
        Assert.NotEmpty(pointed);
        Assert.True(InputBlockerController.IsInputBlocked(BlockerType.Board));
        hand.Board.helper!.End();
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
        Assert.DoesNotContain(hand.Board.PairHolders, strip => strip.isHighlighted);
    }
}
