/// <summary>Plays lines of cells with the mouse or a finger.</summary>
public class BoardDragTests : LevelSceneTestBase
{
    /// <summary>
    /// A drag that begins on a solved cell plays nothing. If nothing answered, beginners would try it again and again.
    /// Cells of the finished picture don't shake.
    /// </summary>
    [Fact]
    public void A_solved_cell_shakes_when_a_drag_starts_on_it()
    {
        // In these pictures # is a cell to fill and . one to cross. Row gives the same signs for
        // solved cells and ? for the others.
        Open("###", "###");
        Drag(new Vector2Int(0, 0));
        Host.Run(1);
        Host.Drag(View.CellToScreen(new(0, 0)), View.CellToScreen(new(0, 2)));
        // Single fails unless exactly one cell is displaced, so the other cells under the drag
        // must stand still. It is read right after the drag, while the shake still runs.
        Assert.Equal(new Vector2Int(0, 0), View.All<CellView>().Single(cell => cell.Translation.X != 0).Index);
        Host.Run(1);
        // The drag passed over cells 1 and 2, yet only the cell solved before it is filled.
        Assert.Equal("#??", Row(0));
        Drag(new(0, 1), new(0, 2));
        Drag(new(1, 0), new(1, 2));
        Assert.True(Host.RunUntil(() => Game.gameEndInProgress));
        Host.Drag(View.CellToScreen(new(0, 0)), View.CellToScreen(new(0, 2)));
        Assert.All(View.All<CellView>(), cell => Assert.Equal(0, cell.Translation.X));
    }

    /// <summary>The cell that comes under the finger is an empty one: filling it would cost a heart.</summary>
    [Fact]
    public void A_drag_plays_no_more_cells_after_the_window_was_resized()
    {
        // Pictures are written from the top, but rows are counted from the bottom, so "##.." is
        // row 3 here and the last text is row 0. An index holds the row first, then the column.
        Open("##..", "....", "....", "....");
        App.Input.Send(TouchPhase.Press, View.CellToScreen(new(3, 0)));
        Host.Step();
        App.Resize(1600, 900);
        Host.Step();
        foreach (int y in (int[])[1, 2, 3])
        {
            // CellToScreen is asked again after the resize, so the finger really is over cells 1,
            // 2 and 3 of the resized board.
            App.Input.Send(TouchPhase.Drag, View.CellToScreen(new(3, y)));
            Host.Step(2);
        }
        App.Input.Send(TouchPhase.Release, View.CellToScreen(new(3, 3)));
        Host.Step(2);
        Assert.Equal("#???", Row(3));
        Drag(new Vector2Int(3, 1));
        // Only two cells are compared, since they complete the row and the game may then cross the
        // rest by itself.
        Assert.Equal("##", Row(3)[..2]);
    }

    [Fact]
    public void A_drag_may_end_outside_the_board_and_ignores_the_other_mouse_button()
    {
        Open("####", "####", "####", "####");
        var input = App.Input;
        // The last point lies far outside the board. The release there must still end the drag,
        // which dragActive shows, and keep the two cells already played.
        Host.Drag(View.CellToScreen(new(0, 0)), View.CellToScreen(new(0, 1)), new Vector2(-500, 5000));
        Host.Step(5);
        Assert.Equal(("##??", false), (Row(0), Board.dragActive));
        input.Send(TouchPhase.Press, View.CellToScreen(new(2, 0)));
        // The right button goes down and up while the left one is still held. If it played its
        // cell, it would cross one that should be filled, and cost one of the three hearts.
        input.Send(TouchPhase.Press, View.CellToScreen(new(2, 1)), isRightButton: true);
        input.Send(TouchPhase.Release, View.CellToScreen(new(2, 1)), isRightButton: true);
        input.Send(TouchPhase.Drag, View.CellToScreen(new(2, 2)));
        Host.Step(5);
        Assert.Equal(("###?", 3), (Row(2), Game.livesCount));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_quick_drag_plays_all_cells_up_to_where_it_is_released(bool marksFirst)
    {
        Open("#####", "#####");
        Player.TileSelectionActive = marksFirst;
        // No frame passes between these three events, so cells 3 and 4 are known only from the
        // position of the release.
        App.Input.Send(TouchPhase.Press, View.CellToScreen(new(1, 0)));
        App.Input.Send(TouchPhase.Drag, View.CellToScreen(new(1, 2)));
        App.Input.Send(TouchPhase.Release, View.CellToScreen(new(1, 4)));
        Host.Run(.5f);
        Assert.Equal("#####", Row(1));
    }

    /// <summary>
    /// The cells of a line are filled one per frame, so a quick thumb reaches the switch before the last of them.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Changing_the_input_mode_right_after_a_line_does_not_affect_that_line(bool marksFirst)
    {
        Open("######", "######", "######", "######", "######", "######");
        Player.TileSelectionActive = marksFirst;
        Host.Drag(View.CellToScreen(new(1, 0)), View.CellToScreen(new(1, 5)));
        // If the cells still waiting took the new mode, they would be crossed instead of filled,
        // and the hearts would fall below 3.
        Game.ToggleInputMode();
        Host.Step(10);
        Assert.Equal(("######", 3), (Row(1), Game.livesCount));
    }

    [Fact]
    public void The_right_mouse_button_also_marks_a_line_before_playing_it()
    {
        Open("##", "..");
        Player.TileSelectionActive = true;
        var (from, to) = (View.CellToScreen(new(0, 0)), View.CellToScreen(new(0, 1)));
        App.Input.Send(TouchPhase.Press, from, isRightButton: true);
        App.Input.Send(TouchPhase.Drag, to);
        Host.Step(5);
        // While the button is held the cells are only marked, and marks don't count as solved.
        Assert.Equal("??", Row(0));
        App.Input.Send(TouchPhase.Release, to, isRightButton: true);
        Host.Step(5);
        Assert.Equal("..", Row(0));
    }

    [Theory, InlineData(Consumable.BoosterShovel, false), InlineData(Consumable.BoosterPaint, true)]
    public void The_right_button_with_a_selected_booster_only_deselects_it(Consumable booster, bool startsOnClues)
    {
        Open("####", "#..#", "####", "####");
        Wallet.Increase(booster, 1, "test", "test");
        Board.ActivateBooster(booster);
        Assert.Equal(booster, Game.boosterActive);
        var cellPosition = View.CellToScreen(new(0, 0));
        // The paint case starts on the clues of row 0 instead of on a cell, so both places where a
        // press can land are covered.
        var cluesPosition = View.ViewOf(Board.GetPairHolder(0, isRow: true)).Center;
        Host.Drag(rightButton: true, startsOnClues ? cluesPosition : cellPosition, View.CellToScreen(new(0, 3)));
        Host.Run(2);
        // The row is untouched, so the drag crossed nothing. The wallet still holds its one
        // booster, so it was put away and not used.
        Assert.Equal(("????", 1, Consumable.None), (Row(0), Wallet.Get(booster), Game.boosterActive));
    }

    [Fact]
    public void A_marked_line_is_played_only_if_it_is_released_over_the_board()
    {
        Open("###", "###", "###");
        Player.TileSelectionActive = true;
        var (from, to) = (View.CellToScreen(new(1, 0)), View.CellToScreen(new(1, 2)));
        App.Input.Send(TouchPhase.Press, from);
        App.Input.Send(TouchPhase.Drag, to);
        Host.Step(5);
        Assert.Equal("???", Row(1));
        App.Input.Send(TouchPhase.Release, to);
        Host.Step(5);
        Assert.Equal("###", Row(1));

        // The two points are two columns apart, hence the division by 2.
        float cellSize = (to.X - from.X) / 2;
        var topLeft = View.CellToScreen(new(2, 0));
        // Row 2 is the top one of three, so -3 ends three cells above it, and 5 ends three cells
        // below row 0.
        foreach (int cellsDown in (int[])[-3, 5])  // ends above and below the board
        {
            Host.Drag(topLeft, topLeft + new Vector2(0, cellsDown * cellSize));
            Host.Step(5);
            Assert.Equal("???", Row(2));
        }

        App.Input.Send(TouchPhase.Press, topLeft);
        Host.Step();
        // No release follows here: losing the focus must itself drop the marked line.
        App.SetFocus(false);  // another window takes the focus during the drag
        Host.Step(5);
        Assert.Equal("???", Row(2));

        App.Input.Send(TouchPhase.Press, topLeft);
        Host.Step();
        // The block comes between press and release, so the release has to be ignored although the
        // press was accepted.
        InputBlockerController.BlockInput("the rival's turn", BlockerType.Board);
        App.Input.Send(TouchPhase.Release, topLeft);
        Host.Step(5);
        Assert.Equal("???", Row(2));
    }

    /// <summary>The first cell washes off the soap, and the next one would then be a mistake.</summary>
    [Fact]
    public void Only_the_marked_part_of_a_line_is_played_if_an_obstacle_ends_it()
    {
        // Row 0 is "#.#" with soap on its middle cell. The soap ends the marked line after cell 0,
        // so filling must stop there too: going on to cell 1 would cost a heart.
        Open("###", "#.#");
        Board[new(0, 1)].InsertAsCurrentLayer(TileType.TileSoap);
        Player.TileSelectionActive = true;
        Host.Drag(View.CellToScreen(new(0, 0)), View.CellToScreen(new(0, 2)));
        Host.Run(.3f);
        Assert.Equal(("#??", 3), (Row(0), Game.livesCount));
    }

    /// <summary>Otherwise, a release would play cells that don't look marked.</summary>
    [Fact]
    public void The_marks_grow_when_an_obstacle_disappears_from_the_line()
    {
        Open("###");
        Board[new(0, 1)].InsertAsCurrentLayer(TileType.TileHedge);
        Player.TileSelectionActive = true;
        int shownMarks = 0;
        // The number changes only when Changed is raised. The second check thus also proves that
        // removing the hedge raises it at once, with no frame or finger movement in between.
        App.Root.Listen(Board.tileSelection.Changed, () => shownMarks = Board.tileSelection.MarkedTiles.Count());
        App.Input.Send(TouchPhase.Press, View.CellToScreen(new(0, 0)));
        App.Input.Send(TouchPhase.Drag, View.CellToScreen(new(0, 2)));
        Host.Step();
        Assert.Equal(1, shownMarks);
        Board[new(0, 1)].CurrentTileSolved(false);
        // The finger still rests on column 2, so the line now reaches from column 0 to there.
        Assert.Equal(3, shownMarks);
    }

    [Fact]
    public void A_line_ends_the_same_whether_it_is_marked_first_or_played_at_once()
    {
        Vector2Int first = new(1, 0);
        (string Description, char Symbol, Action Prepare)[] firstCells =
        [
            ("to fill", '#', () => { }), ("to cross", '.', () => { }), ("filled", '#', () => Drag(first)),
            ("crossed by hand", '.', () => Host.Click(View.CellToScreen(first), rightButton: true)),
            ("crossed with its column", '.', () => Drag(new Vector2Int(0, 0))),
            ("a mistake", '#', () => Host.Click(View.CellToScreen(first), rightButton: true)),
            ("greyed out", '#', () => Board.lockController.LockTiles(Board.GetPairHolder(2, isRow: false))),
            ("soapy", '#', () => Board[first].InsertAsCurrentLayer(TileType.TileSoap)),
        ];
        // Eight first cells, three ways of input and four lengths make 96 combinations, each
        // played once with marking off and once with it on.
        foreach (var firstCell in firstCells)
            foreach (string inputWay in (string[])["fills", "crosses", "right button"])
                foreach (int length in (int[])[1, 2, 3, 6])
                {
                    string[] results = [.. from marksFirst in (bool[])[false, true] select PlayLine(marksFirst)];
                    // results[0] was played at once and results[1] was marked first. The message
                    // names the combination, as one test covers them all.
                    Assert.True(results[0] == results[1],
                        $"{firstCell.Description}, {inputWay}, {length}: {string.Join(" or ", results)}");

                    string PlayLine(bool marksFirst)
                    {
                        // Marking is off during Prepare, so both runs start from the same board.
                        // It is set to the tested value only after the prepared moves have had
                        // time to end.
                        Player.TileSelectionActive = false;
                        // With the symbol . the first column needs only its bottom cell, (0, 0).
                        // Filling that completes the column, which is how the case "crossed with
                        // its column" gets its cross.
                        Open(".#####", $"{firstCell.Symbol}##.#.", "######");
                        firstCell.Prepare();
                        Host.Run(.3f);
                        Player.TileSelectionActive = marksFirst;
                        Game.inputMode = inputWay == "crosses" ? InputMode.Cross : InputMode.Fill;
                        Host.Drag(rightButton: inputWay == "right button",
                            [.. Enumerable.Range(0, length).Select(column => View.CellToScreen(new(1, column)))]);
                        Host.Run(.3f);
                        // All rows and the lives are compared, so a side effect outside the played
                        // line counts as a difference too.
                        return $"{Row(0)} {Row(1)} {Row(2)}, {Game.livesCount} lives";
                    }
                }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_counter_of_a_drag_stays_where_it_began(bool marksFirst)
    {
        Player.TileSelectionActive = marksFirst;
        Open("####", "####", "####", "####");
        Player.BoardTooltipsActive = true;
        var cell = View.CellToScreen(new(1, 0));
        App.Input.Send(TouchPhase.Press, cell);
        var counter = View.Find<ToolTipTile>()!;
        // The drag grows, turns back to its first cell and grows again, so the counter must also
        // count down.
        foreach (int column in new[] { 2, 3, 0, 1 })
        {
            App.Input.Send(TouchPhase.Drag, View.CellToScreen(new(1, column)));
            Host.Run(.3f);
            // The drag began at column 0, so column 2 makes a line of 3 cells and column 0 a line
            // of 1.
            Assert.Equal($"{column + 1}", counter.Find<Label>()!.Text);
            Assert.Equal(cell.X, counter.Center.X, 1f);
            // Screen positions grow downwards, so a smaller Y means that the counter is above the
            // cell.
            Assert.True(counter.Center.Y < cell.Y);
        }
        var offset = counter.Offset;
        App.Input.Send(TouchPhase.Release, View.CellToScreen(new(1, 1)));
        Host.Step(3);
        Assert.Equal(offset, counter.Offset);  // the counter also shrinks at that place
    }
}
