/// <summary>
/// Checks the rules of play: drags, mistakes, crosses, clue numbers, locked lines and winning. Play
/// starts a small level drawn as text, the tests act through the RobotHand or directly through
/// playerInput, and Row turns a line of cells back into text for comparison. The first string is
/// the top row but has the highest x, because x counts rows from the bottom, while y counts columns
/// from the left. A drag is played one cell per frame, so tests that use playerInput directly
/// decide themselves how many frames pass before they look.
/// </summary>
public class BoardTests : GameTestBase
{
    [Theory, InlineData(1), InlineData(30), InlineData(210)]
    public void A_level_is_won_by_filling_its_runs(int level)
    {
        var hand = RobotHand.StartLevel(Host, level);
        // Read before the level is solved, because the reward is checked as a gain and not as a
        // fixed amount.
        int coins = Coins;
        hand.Solve();
        Assert.True(Host.RunUntil(() => Game.currentLevel == level));
        Assert.True(Game.levelStats.passed);
        Assert.Equal(3, Game.livesCount);
        Assert.Equal(0, Game.levelStats.mistakesMade);
        Assert.True(Coins > coins);
    }

    /// <summary>
    /// The 3 is the number of lives, so a single mistake leaves 2.
    /// </summary>
    private RobotHand Play(params string[] rows) => RobotHand.StartLevel(Host, model: RobotHand.Level(3, rows));
    /// <summary>
    /// An open cell gives '?' and a mistake '!'. Any other state counts as solved and shows what
    /// the cell should be, so crosses made automatically read '.' as well.
    /// </summary>
    private static string Row(RobotHand hand, int x) => string.Concat(Enumerable.Range(0, hand.Board.GridSize.y)
        .Select(y => hand.Board[new(x, y)]).Select(cell => cell.State switch
        {
            TileState.Default => '?', TileState.Incorrect => '!', _ => cell.ShouldBeFilled ? '#' : '.',
        }));

    [Fact]
    public void A_mistake_ends_the_drag_costs_a_life_and_reveals_the_cell()
    {
        var hand = Play("###.#", "#####");
        hand.Drag(new(1, 0), new(1, 4));
        // The cell at y = 3 is empty in the puzzle, so filling it is the mistake. The drag stops
        // there and y = 4 stays open.
        Assert.Equal("###!?", Row(hand, 1));
        // The moves are three right cells and the wrong one.
        Assert.Equal((2, 1, 4), (Game.livesCount, Game.levelStats.mistakesMade, Game.levelStats.movesMade));
    }

    [Fact]
    public void A_drag_stays_in_its_row_or_column_and_plays_a_cell_per_frame()
    {
        var hand = Play("#####", "#####", "#####");
        var input = hand.Board.playerInput;
        input.PressCell(new(0, 0));
        input.DragTo(new(1, 2));  // further across than up, so the drag follows the row
        input.DragTo(new(2, 3));
        input.DragTo(new(0, 1));  // going back undoes nothing and adds nothing
        // The drag has reached y = 3, so four cells are due. Two frames play two of them, and the
        // rest must still be played after the release.
        Host.Step(2);
        Assert.Equal("##???", Row(hand, 0));
        input.MouseRelesed();
        Host.Step(3);
        Assert.Equal("####?", Row(hand, 0));
        Assert.Equal("?????", Row(hand, 1));
        Assert.Equal(1, Game.levelStats.dragsMade);
    }

    /// <summary>A cell is played per frame, so a quick player presses again before a long line is done.</summary>
    [Fact]
    public void The_next_press_first_finishes_the_move_before_it()
    {
        var hand = Play("#####", "#.###", "#####");
        var input = hand.Board.playerInput;
        DrawLine(2);
        // No frame has run since the line was drawn, so this press itself has to play its five
        // cells. Dropping them would lose a move the player has made.
        input.PressCell(new(0, 0));
        Assert.Equal(("#####", 1), (Row(hand, 2), Game.levelStats.dragsMade));
        input.MouseRelesed();

        DrawLine(1);
        input.PressCell(new(0, 4));  // doesn't count, because the mistake couldn't be seen yet
        input.MouseRelesed();
        Host.Step(3);
        // Row 1 has an empty cell at y = 1, so its line stops there and costs a life. The first
        // cell of row 0 comes from the earlier press, and the ignored press would have filled its
        // last one.
        Assert.Equal((2, "#!???", "#????"), (Game.livesCount, Row(hand, 1), Row(hand, 0)));

        void DrawLine(int row)
        {
            input.PressCell(new(row, 0));
            input.DragTo(new(row, 4));
            input.MouseRelesed();
        }
    }

    [Fact]
    public void The_right_mouse_button_crosses_cells_without_changing_the_input_mode()
    {
        var hand = Play("#..#.", "#####");
        hand.Drag(new(1, 1), new(1, 2), crosses: true);
        Assert.Equal(("?..??", InputMode.Fill, 3), (Row(hand, 1), Game.inputMode, Game.livesCount));
        // A normal drag still fills, which shows that the crosses didn't switch the mode.
        hand.Drag(new(1, 0), new(1, 0));
        Assert.Equal("#..??", Row(hand, 1));
    }

    [Theory]
    [InlineData("##.##", "2 2")]
    [InlineData("#x#..", "1 1")]  // a cell that isn't part of the puzzle (x) separates two runs
    [InlineData(".....", "0")]
    public void Clue_numbers_match_the_runs_of_filled_cells_in_their_line(string row, string numbers)
    {
        var strip = Play(row, "#####").Board.GetPairHolder(1, isRow: true);
        Assert.Equal(numbers, string.Join(' ', strip.TextPairs.Select(number => number.GetNumber())));
    }

    [Fact]
    public void Clue_numbers_turn_grey_from_the_ends_of_their_line()
    {
        var hand = Play("##.#.#", "######");
        bool[] ReadSolvedNumbers() =>
            [.. hand.Board.GetPairHolder(1, isRow: true).TextPairs.Select(number => number.isSolved)];
        hand.Drag(new(1, 3), new(1, 3));
        // found, but there are still open cells on both sides
        Assert.Equal([false, false, false], ReadSolvedNumbers());
        hand.Drag(new(1, 0), new(1, 1));
        // The 2 is certain because its run touches the edge. The 1 at y = 3 stays unsolved,
        // because y = 2 is still open between them.
        Assert.Equal([true, false, false], ReadSolvedNumbers());
        hand.Drag(new(1, 5), new(1, 5));
        // the line is finished, and its empty cells were crossed automatically
        Assert.Equal([true, true, true], ReadSolvedNumbers());
    }

    [Fact]
    public void Locking_a_row_and_a_column_leaves_only_their_crossing_playable()
    {
        var hand = Play("###", "###", "###");
        var (board, row, column) = (hand.Board, hand.Board.GetPairHolder(1, true), hand.Board.GetPairHolder(2, false));
        board.lockController.LockTiles(row);
        Assert.Equal(3, board.Cells.Count(cell => !cell.lockFaded));
        board.lockController.LockTiles(column);
        Assert.Equal(new Vector2Int(1, 2), Assert.Single(board.Cells, cell => !cell.lockFaded).TileIndex);
        // This cell is in the locked column but not in the locked row, so it can't be played.
        hand.Drag(new(0, 2), new(0, 2));
        Assert.Equal("???", Row(hand, 0));
        // The drag solves the crossing, the only cell that isn't locked. That ends the lock, and the other cells of the
        // drag aren't played.
        hand.Drag(new(1, 2), new(1, 0));
        Assert.Equal("??#", Row(hand, 1));
        Assert.All(board.Cells, cell => Assert.False(cell.lockFaded));
        Assert.False(board.lockController.Active);
        board.lockController.LockTiles(row);
        // no open cell is left where they cross, so only the column stays locked
        board.lockController.LockTiles(column);
        Assert.Equal(3, board.Cells.Count(cell => !cell.lockFaded));
    }

    [Fact]
    public void A_drag_in_a_locked_row_continues_past_a_cell_that_is_already_solved()
    {
        var hand = Play("##.##", "#####");
        hand.Board.lockController.LockTiles(hand.Board.GetPairHolder(0, isRow: true));
        hand.Drag(new(0, 2), new(0, 2));
        Host.Run(1);
        hand.Drag(new(0, 0), new(0, 3));
        // The cell at y = 2 was solved before. A drag that stopped at it would leave "###??".
        Assert.Equal("####?", Row(hand, 0));
    }

    [Fact]
    public void Tapping_a_clue_again_unlocks_its_line_and_ends_its_highlight()
    {
        var board = Play("##", "##").Board;
        var row = board.GetPairHolder(1, isRow: true);
        // The first tap locks the row and the second, on the same row, releases it. The highlight
        // has to follow both times.
        foreach (bool isLocked in (bool[])[true, false])
        {
            board.lockController.LockTiles(row);
            Assert.Equal((isLocked, isLocked), (board.lockController.Active, row.isHighlighted));
        }
    }

    [Fact]
    public void In_cross_mode_faint_crosses_appear_only_in_the_locked_line()
    {
        var board = RobotHand.StartLevel(Host, 73, RobotHand.Level(3, "#.#", "###", "#.#")).Board;
        Game.ToggleInputMode();
        // Row 2 is tapped while row 0 is still locked, so the second round also checks that the
        // crosses leave the old line.
        foreach (int row in new[] { 0, 2 })
        {
            board.OnPairHolderTapped(board.GetPairHolder(row, isRow: true));
            Assert.All(board.Cells, cell => Assert.Equal(cell.TileIndex.x == row, cell.crossModeHelper));
        }
    }
}
