/// <summary>
/// Plays the level scene with the keyboard. Arrow keys move a frame from cell to cell, and other keys play the cell in
/// it.
/// </summary>
public class BoardKeyboardTests : LevelSceneTestBase
{
    /// <summary>Presses the keys at a usual pace, and waits until everything that they started is over.</summary>
    private void Press(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Host.Press(key);
            Host.Run(.3f);
        }
        Host.Run(2);
    }

    [Fact]
    public void Cells_and_lines_can_be_filled_and_crossed_with_the_keyboard()
    {
        Open("###", ".##", "###");
        var input = App.Input;
        Tap(Key.Up);  // the first key only shows the frame, in the middle of the board
        Tap(Key.Left);
        input.Press(Key.X);
        Host.Step(2);
        input.Release(Key.X);
        Host.Step(2);
        Assert.Equal((".??", false), (Row(1), Player.HasDrawnByKey));
        Tap(Key.Right);
        Game.ToggleInputMode();  // the switch stands on crosses, as a spider may leave it: space fills all the same
        // a click beside the board
        foreach (var phase in (TouchPhase[])[TouchPhase.Press, TouchPhase.Release]) input.Send(phase, default);
        Host.Step();
        input.Press(Key.Space);
        Host.Step();
        Tap(Key.Right);
        input.Release(Key.Space);
        Host.Step(3);
        // the player has drawn a line by keys, so no hint explains it any more
        Assert.Equal((".##", true), (Row(1), Player.HasDrawnByKey));

        void Tap(Key key)
        {
            input.Press(key);
            Host.Step();
            input.Release(key);
            Host.Step();
        }
    }

    /// <summary>
    /// With this setting a drag first marks a line, and plays it when it ends. A slip costs no heart.
    /// </summary>
    [Fact]
    public void A_held_key_marks_a_line_and_plays_it_on_release_if_marking_is_on()
    {
        Player.TileSelectionActive = true;
        Open("###", ".##", "###");
        Game.ToggleInputMode();  // space fills, whatever the switch says
        Host.Press(Key.Up);
        App.Input.Press(Key.Space);
        Host.Press(Key.Left);  // a slip to the wrong side
        Host.Press(Key.Right);
        Host.Press(Key.Right);
        Assert.Equal(("???", 2), (Row(1), Board.tileSelection.selectedTiles.Count));
        App.Input.Release(Key.Space);
        Host.Step(3);
        // the finished row crosses its first cell by itself
        Assert.Equal((".##", 3), (Row(1), Game.livesCount));

        Host.Press(Key.Up);
        App.Input.Press(Key.Space);
        Host.Step();
        App.SetFocus(false);  // another window takes the focus while the key is held
        Host.Step(3);
        Assert.Equal("???", Row(2));
    }

    /// <summary>Otherwise the release would play other cells than the player has marked, and cost a heart.</summary>
    [Fact]
    public void A_line_marked_with_a_held_key_is_dropped_when_the_next_layer_comes()
    {
        Player.TileSelectionActive = true;
        OpenCampaignLevel(LayerTests.LevelWith(3) - 1);
        Host.Press(Key.Up);
        App.Input.Press(Key.Space);
        Host.Press(Key.Right);
        foreach (var cell in Board.Cells.Where(cell => cell.ShouldBeFilled)) cell.SolveCurrentTile(true);
        Assert.True(Host.RunUntil(() =>
            Board.multilayerComponent!.CurrentLayer == 1 && TileManager.boardReadyToPlay));
        App.Input.Release(Key.Space);
        Host.Run(1);
        Assert.Equal(0, SolvedCount);
    }

    [Fact]
    public void The_clues_of_the_cell_in_the_frame_are_lit()
    {
        Open("###", "###", "###");
        Host.Press(Key.Up);
        Host.Press(Key.Left);
        AssertLitClues(new(1, 0));
        Host.Press(Key.Space);
        Host.Step(3);
        AssertLitClues(new(1, 0));
        Host.Click(View.CellToScreen(new(2, 2)));  // the player changes from keys to a touch
        AssertLitClues(null);
    }

    [Fact]
    public void Moving_the_mouse_hides_the_frame_until_the_next_arrow_key()
    {
        Open("####", "####", "####", "####");
        PointAt(new(0, 0));
        Host.Press(Key.Up);  // shows the frame, in the middle of the board
        Host.Press(Key.Space);
        MoveMouse(App.Input.Pointer + new Vector2(6));  // the mouse trembles a little: the frame stays
        App.Resize(500, 975);  // the window grows, which moves the board under the mouse: the frame stays
        Host.Step(2);
        AssertLitClues(new(2, 2));
        PointAt(new(0, 1));
        AssertLitClues(new(0, 1));
        Assert.False(App.Root.Find<BoardKeyboardInput>()!.IsVisible);
        Host.Press(Key.Left);
        AssertLitClues(new(2, 1));

        void PointAt(Vector2Int cell)
        {
            MoveMouse(View.CellToScreen(cell));
            Host.Step();
        }
    }

    [Fact]
    public void Boosters_can_be_selected_by_key_and_used_on_the_cell_in_the_frame()
    {
        Player.Levels.currentLevel = 99;
        Open("####", "####", "####", "####");
        foreach (var booster in TileManager.Boosters) Wallet.Increase(booster, 2, "test", "test");
        Press(Key.Up, Key.Digit1, Key.Space);  // uses the shovel on the middle cell
        Assert.Equal(("??#?", 1), (Row(2), SolvedCount));
        Press(Key.Digit1);
        Host.Press(Key.Space);  // this cell is solved already, so the frame shakes
        Assert.NotEqual(0, App.Root.Find<BoardKeyboardInput>()!.Translation.X);
        Press(Key.Digit2, Key.Enter);  // takes rockets instead of the shovel, and fires them
        Assert.Equal(4, SolvedCount);
        Press(
            Key.Digit3,              // selects the paint roller, for a row
            Key.Left, Key.Left,      // turns it to columns, then moves it one column to the left
            Key.Escape, Key.Digit3,  // puts it away and takes it again: it stays where it was
            Key.Space);              // paints the column
        Assert.All(Enumerable.Range(0, 4), row => Assert.Equal('#', Row(row)[1]));
    }

    [Fact]
    public void A_booster_selected_by_key_is_aimed_at_the_cell_under_the_mouse()
    {
        Player.Levels.currentLevel = 99;
        Open("####", "####", "####", "####");
        foreach (var booster in TileManager.Boosters) Wallet.Increase(booster, 2, "test", "test");
        MoveMouse(View.CellToScreen(new(1, 0)));
        Press(Key.Digit1);
        AssertLitClues(new(1, 0));
        Press(Key.Space);  // the first space only shows which cell the next one will hit
        Assert.Equal(0, SolvedCount);
        Press(Key.Space);
        Assert.True(Board[new(1, 0)].IsSolved());
        Press(Key.Digit2);  // rockets choose their cells themselves, so none is lit
        AssertLitClues(null);
    }

    [Fact]
    public void Keys_meant_for_the_board_do_not_buy_a_booster_that_has_run_out()
    {
        Player.Levels.currentLevel = 99;
        Open("####", "####", "####", "####");
        Wallet.Increase(Consumable.Coin, 9000, "test", "test");
        // 1 opens the popup that sells shovels, and the keys after it were meant for the board
        Press(Key.Up, Key.Digit1, Key.Right, Key.Space, Key.Left, Key.Space, Key.Right, Key.Space, Key.Left, Key.Space);
        Assert.Equal((9000, PopupType.BuyBoosterInGame),
            (Wallet.Get(Consumable.Coin), PopupManager.Instance.TypeInFront));
    }

    [Fact]
    public void Arrow_keys_continue_from_the_last_cell_played_with_the_mouse()
    {
        Open("####", "####", "####", "####");
        Host.Drag(View.CellToScreen(new(3, 0)), View.CellToScreen(new(3, 1)));
        Press(Key.Down, Key.Space);
        Assert.Equal("?#??", Row(2));
    }

    /// <summary>
    /// The switch beside the board shows these keys, so a player may press one of them before there is a frame.
    /// </summary>
    [Theory, InlineData(Key.Space), InlineData(Key.X), InlineData(Key.Enter)]
    public void The_first_key_press_only_shows_the_frame(Key key)
    {
        Open("####", "####", "####", "####");
        Press(key, Key.Space);
        Assert.Equal(("??#?", 3), (Row(2), Game.livesCount));
    }

    /// <summary>The hand in the first tutorial shows exactly this.</summary>
    [Fact]
    public void Holding_the_first_key_and_pressing_an_arrow_draws_a_line()
    {
        Open("####", "####", "####", "####");
        App.Input.Press(Key.Space);
        Press(Key.Right);
        App.Input.Release(Key.Space);
        Host.Step(3);
        Assert.Equal("??##", Row(2));
    }

    /// <summary>A held arrow key stops at the edge of the board. Only a new press goes on to the clues.</summary>
    [Fact]
    public void Arrow_keys_lead_to_the_clues_where_space_locks_a_line()
    {
        Player.Levels.currentLevel = 99;
        Open("####", "####", "####", "####");
        Press(Key.Up);
        for (int i = 0; i < 6; i++, Host.Run(.1f)) App.Input.Press(Key.Left);
        App.Input.Release(Key.Left);
        Assert.Equal(new(2, 0), App.Root.Find<BoardKeyboardInput>()!.VisibleCell);
        Press(Key.Left, Key.Up, Key.Space);  // goes to the clues of row 2, then of row 3, and locks that row
        Assert.Equal([Board.GetPairHolder(3, isRow: true)], Board.PairHolders.Where(clues => clues.isLocked));
        Press(Key.Space, Key.Right, Key.Space);  // unlocks the row, and fills its first cell
        Assert.Equal(("#???", false), (Row(3), Board.lockController.Active));
    }

    /// <summary>
    /// A duel can be left, and music be turned off, only with these buttons, so keys must reach them.
    /// </summary>
    [Fact]
    public void Tab_leads_to_the_buttons_around_the_board_and_back()
    {
        Open("####", "####", "####", "####");
        Press(Key.Up, Key.Tab, Key.Space);  // opens the menu of the gear
        Assert.Equal(("????", true), (Row(2), Game.isIngameOptionsShowing));
        Press(Key.Down, Key.Enter);  // turns the music off
        Assert.True(AudioManager.Instance.isMusicMuted);
        Press(Key.Tab, Key.Space);  // goes back to the board, which closes the menu, and fills the middle cell
        Assert.Equal(("??#?", false), (Row(2), Game.isIngameOptionsShowing));
        Press(Key.Tab, Key.Tab, Key.Left, Key.Space);  // goes to the buttons and back to the same cell
        Assert.Equal("?##?", Row(2));
    }

    [Fact]
    public void Returning_to_an_untouched_board_by_tab_shows_the_frame_on_a_cell()
    {
        Open("####", "####", "####", "####");
        Press(Key.Tab, Key.Tab);
        Assert.Equal(new(2, 2), View.ScreenToCell(App.Root.Find<BoardKeyboardInput>()!.Center));
        Press(Key.Left, Key.Space);
        Assert.Equal("?#??", Row(2));
    }

    /// <summary>A quick player presses one key too many after the last cell.</summary>
    [Fact]
    public void The_frame_stays_hidden_on_the_finished_picture()
    {
        Open("##", "##");
        foreach (var key in (Key[])[Key.Up, Key.Space, Key.Left, Key.Space, Key.Down, Key.Space, Key.Right, Key.Space])
        {
            Host.Press(key);
            Host.Step();
        }
        Host.Run(.1f);
        Host.Press(Key.Left);
        Host.Run(.5f);
        Assert.Equal((true, false), (Game.levelStats.passed, App.Root.Find<BoardKeyboardInput>()!.IsVisible));
    }

    [Fact]
    public void Keys_and_mouse_never_mix_in_one_drag()
    {
        Open("####", "####", "####", "####");
        var input = App.Input;
        input.Press(Key.Up);  // shows the frame on the middle cell, (2, 2)
        input.Press(Key.Space);
        Host.Step(2);
        input.Send(TouchPhase.Press, View.CellToScreen(new(0, 0)));
        Host.Step(2);
        input.Release(Key.Space);
        input.Press(Key.Left);
        input.Press(Key.X);
        input.Send(TouchPhase.Drag, View.CellToScreen(new(0, 2)));
        Host.Step(5);
        Assert.Equal(("###?", "??#?", 3), (Row(0), Row(2), Game.livesCount));
        input.Send(TouchPhase.Release, View.CellToScreen(new(0, 2)));
    }

    [Fact]
    public void Keys_play_nothing_while_input_is_blocked()
    {
        Open("####", "####", "####", "####");
        var block = App.BlockInput("three, two, one");
        PlayCell();
        Assert.Equal("????", Row(2));
        block.End();
        PlayCell();
        Assert.Equal("??#?", Row(2));

        void PlayCell()
        {
            foreach (var key in (Key[])[Key.Up, Key.Space]) Host.Press(key);
            Host.Step(3);
        }
    }

    [Theory, InlineData(.3f, "???"), InlineData(2, "?#?")]
    public void A_key_pressed_twice_on_a_popup_plays_nothing_behind_it(float pause, string expectedRow)
    {
        Open("###", "###", "###");
        Host.Press(Key.Up);
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        Host.Run(2);
        Host.Press(Key.Space);  // closes the popup
        Host.Run(pause);
        Host.Press(Key.Space);
        Host.Run(.2f);
        Assert.Equal(expectedRow, Row(1));
    }
}
