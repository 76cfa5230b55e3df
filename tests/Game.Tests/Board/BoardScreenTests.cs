using System.Numerics;

/// <summary>Plays the level scene with touches, mouse and keys.</summary>
public class BoardScreenTests : GameTest
{
    private static TileManager Board => Game.tileManager!;
    private BoardView View => App.Root.Find<BoardView>()!;

    private void Open(params string[] rows) => Open(RobotHand.Level(3, rows));

    private void Open(LevelModel level)
    {
        Game.StartLevel(0);
        Game.LevelModel = level;
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => Game.tileManager?.loadedLevel == level && TileManager.boardReadyToPlay));
        Assert.False(ZimoSceneManager.Instance.SceneChangeInProgress);
    }

    private void Drag(params Vector2Int[] cells)
    {
        Host.Drag([.. cells.Select(View.CellToScreen)]);
        Host.RunUntil(() => !Board.dragActive, maxSeconds: 1);
    }

    /// <summary>The state of a row's cells: "?" is open, "#" filled, "." crossed, "!" a mistake.</summary>
    private static string Row(int x) =>
        string.Concat(Enumerable.Range(0, Board.GridSize.y).Select(y => SymbolOf(Board[new(x, y)])));

    private static char SymbolOf(TileStack cell)
    {
        if (!cell.IsSolved()) return '?';
        if (cell.State == TileState.Incorrect) return '!';
        return cell.ShouldBeFilled ? '#' : '.';
    }

    /// <summary>
    /// A drag that begins on a solved cell plays nothing. If nothing answered, beginners would try it again and again.
    /// Cells of the finished picture don't shake.
    /// </summary>
    [Fact]
    public void A_solved_cell_shakes_when_a_drag_starts_on_it()
    {
        Open("###", "###");
        Drag(new Vector2Int(0, 0));
        Host.Run(1);
        Host.Drag(View.CellToScreen(new(0, 0)), View.CellToScreen(new(0, 2)));
        Assert.Equal(new Vector2Int(0, 0), View.All<CellView>().Single(cell => cell.Translation.X != 0).Index);
        Host.Run(1);
        Assert.Equal("#??", Row(0));
        Drag(new(0, 1), new(0, 2));
        Drag(new(1, 0), new(1, 2));
        Assert.True(Host.RunUntil(() => Game.gameEndInProgress));
        Host.Drag(View.CellToScreen(new(0, 0)), View.CellToScreen(new(0, 2)));
        Assert.All(View.All<CellView>(), cell => Assert.Equal(0, cell.Translation.X));
    }

    /// <summary>
    /// The rocket's hint says "Press the board". On a solved cell a tool does nothing, so the cell has to answer.
    /// </summary>
    [Theory]
    [InlineData(Consumable.BoosterShovel), InlineData(Consumable.BoosterRocket), InlineData(Consumable.BoosterPaint)]
    public void A_solved_cell_shakes_when_a_booster_is_used_on_it(Consumable booster)
    {
        Open("###", "###");
        Drag(new Vector2Int(0, 0));
        Wallet.Increase(booster, 1, "test", "test");
        Board.ActivateBooster(booster);
        Host.Run(1);
        Host.Drag(View.CellToScreen(new(0, 0)));
        Assert.Equal(new Vector2Int(0, 0), View.All<CellView>().Single(cell => cell.Translation.X != 0).Index);
        Assert.Equal(booster, Game.boosterActive);
    }

    /// <summary>
    /// Popups show the surroundings of the level, which an event may have lent (the lava run, for example). The event
    /// may end while the board is still open.
    /// </summary>
    [Fact]
    public void The_scenery_of_a_level_does_not_change_until_the_level_is_left()
    {
        Open("##", "##");
        var scenery = SceneGame.CurrentScenery;
        Player.CosmeticsSave.cosmeticTheme = "Lava";
        Assert.Same(scenery, SceneGame.CurrentScenery);
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        Assert.Same(CosmeticLoader.GetThemePreview("Lava"), SceneGame.CurrentScenery);
    }

    /// <summary>If the menu opened earlier, the level would begin beneath it.</summary>
    [Fact]
    public void The_gear_button_does_not_work_before_the_board_is_ready()
    {
        Game.StartLevel(0);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => Game.tileManager != null && !ZimoSceneManager.Instance.SceneChangeInProgress));
        var gear = App.Root.Find<RoundButton>("pause")!;
        Host.Tap(gear);
        Assert.False(Game.isIngameOptionsShowing);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Host.Tap(gear);
        Assert.True(Game is { isIngameOptionsShowing: true, isGamePaused: true });
    }

    [Fact]
    public void A_locked_booster_ignores_taps_while_its_tip_is_shown()
    {
        Open("##", "##");
        var booster = App.Root.Find<BoosterButton>()!;
        Assert.True(booster.IsLocked);
        Host.Tap(booster);
        var tip = App.Root.Find<ToolTipBubble>();
        Host.Tap(booster);
        Assert.Same(tip, App.Root.Find<ToolTipBubble>());
        Assert.True(Host.RunUntil(() => tip!.Ended && booster.IsEnabled, 5));
    }

    /// <summary>Players maximise the window while a level is open, and make it small again.</summary>
    [Fact]
    public void Controls_never_cover_the_board_or_leave_the_window_at_any_size()
    {
        Open("##", "##");
        foreach (var (width, height) in new[]
        {
            (1600, 900), (450, 975), (802, 960), (958, 1040), (2560, 1080), (960, 1280), (1420, 1000),
        })
        {
            App.Resize(width, height);
            Host.Run(.5f);
            Node[] controls = [App.Root.Find<LivesUiIndicator>()!, App.Root.Find<CrossButtonHelper>()!,
                .. App.Root.All<BoosterButton>(), App.Root.Find<RoundButton>("pause")!];
            var (board, window) = (View.Up<Card>()!.Bounds, App.Root.Bounds);
            Assert.All(controls, control => Assert.True(
                window.Contains(control.Bounds) && !board.IntersectsWith(control.Bounds),
                $"{control} at {width} x {height}"));
        }
    }

    [Fact]
    public void A_double_click_on_the_gear_leaves_its_menu_open()
    {
        Open("##", "##");
        var (gearCenter, menu) = (App.Root.Find<RoundButton>("pause")!.Center, App.Root.Find<InGameOptionsUi>()!);
        // by the fifth click the player has had time to see the menu
        foreach (bool isOpen in (bool[])[true, true, true, true, false])
        {
            Host.Drag(gearCenter);
            Host.Run(.2f);
            Assert.Equal(isOpen, menu.isOpen);
        }
    }

    /// <summary>Otherwise the clock of a timed level would run on before the player is ready.</summary>
    [Fact]
    public void The_click_that_brings_the_window_to_the_front_does_not_end_a_pause()
    {
        Open("##", "##");
        var menu = App.Root.Find<InGameOptionsUi>()!;
        menu.OpenOptions();
        foreach (bool isCall in (bool[])[true, false])
        {
            Host.Run(1);
            App.Input.Send(Phase.Press, View.CellToScreen(default), isFocusClick: isCall);
            App.Input.Send(Phase.Release, View.CellToScreen(default));
            Host.Step();
            Assert.Equal(isCall, menu.isOpen);
        }
    }

    [Fact]
    public void Repeated_clicks_on_a_button_over_the_board_play_no_cell_behind_it()
    {
        Open("##", "##");
        var cellCenter = View.CellToScreen(new(1, 1));
        var button =
            App.Root.Add(new Button { Size = 300, Anchor = Place.TopLeft, Offset = cellCenter - new Vector2(150) });
        button.OnTap = button.Remove;
        for (int click = 0; click < 12; click++)
        {
            Host.Drag(cellCenter);
            Host.Run(.2f);
        }
        Assert.DoesNotContain(Board.Cells, cell => cell.IsSolved());
        Host.Run(.5f);
        Host.Drag(cellCenter);
        Assert.True(Board[new(1, 1)].IsSolved());
    }

    [Fact]
    public void Clicking_a_cell_repeatedly_while_the_board_opens_does_play_it()
    {
        Game.StartLevel(0);
        Game.LevelModel = RobotHand.Level(3, "##", "##");
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => App.Root.Find<BoardView>() != null
            && App.Root.Find<ScreenTransitionFader>() is { IsClosed: false }));
        for (int click = 0; click < 6; click++)
        {
            Host.Drag(View.CellToScreen(new(1, 1)));
            Host.Run(.3f);
        }
        Assert.True(Board[new(1, 1)].IsSolved());
    }

    [Theory, InlineData(450, 975), InlineData(1600, 900)]
    public void The_roller_can_be_used_by_tapping_the_clue_above_a_column(int width, int height)
    {
        Open("#", ".", "#", ".", "#", ".", "#");
        App.Resize(width, height);
        Host.Run(.5f);
        Wallet.Increase(Consumable.BoosterPaint, 1, "test", "test");
        Board.ActivateBooster(Consumable.BoosterPaint);
        var clueArea = View.ViewOf(Board.GetPairHolder(0, isRow: false)).Bounds;
        Host.Drag(new Vector2(clueArea.MidX, clueArea.Top + 5));
        Assert.True(Host.RunUntil(() => Game.levelStats.passed));
    }

    /// <summary>The cell that comes under the finger is an empty one: filling it would cost a heart.</summary>
    [Fact]
    public void A_drag_plays_no_more_cells_after_the_window_was_resized()
    {
        Open("##..", "....", "....", "....");
        App.Input.Send(Phase.Press, View.CellToScreen(new(3, 0)));
        Host.Step();
        App.Resize(1600, 900);
        Host.Step();
        foreach (int y in (int[])[1, 2, 3])
        {
            App.Input.Send(Phase.Drag, View.CellToScreen(new(3, y)));
            Host.Step(2);
        }
        App.Input.Send(Phase.Release, View.CellToScreen(new(3, 3)));
        Host.Step(2);
        Assert.Equal("#???", Row(3));
        Drag(new Vector2Int(3, 1));
        Assert.Equal("##", Row(3)[..2]);
    }

    /// <summary>The second tap unlocks the line while its cells are still turning grey.</summary>
    [Fact]
    public void After_a_double_tap_on_a_clue_no_cell_stays_grey()
    {
        Open("###", "#.#", "###");
        var row = Board.GetPairHolder(0, isRow: true);
        Board.lockController.LockTiles(row);
        Host.Run(.1f);
        Board.lockController.LockTiles(row);
        Host.Run(1);
        Assert.All(View.All<CellView>(), cell => Assert.Equal(1, cell.Opacity));
    }

    [Theory, InlineData(Consumable.BoosterShovel), InlineData(Consumable.BoosterRocket)]
    public void A_flying_booster_still_hits_its_cell_after_the_window_was_resized(Consumable booster)
    {
        Open("###", "###", "###");
        Vector2Int cell = new(0, 2);
        TileManager.BoosterStarted.Raise(booster, [cell]);
        Host.Run(.2f);
        App.Resize(1600, 900);
        Host.Run(TileManager.BoosterTiming(booster).FirstDelay - .2f);
        var flyingBooster = Assert.Single(App.Root.Find<BoosterAnimation>()!.Children);
        Assert.InRange((flyingBooster.Center - View.CellToScreen(cell)).Length(), 0, BoardView.CellSize);
    }

    /// <summary>The slime's next move begins while it still crawls to the last cell.</summary>
    [Fact]
    public void A_slime_moves_smoothly_even_if_its_next_move_begins_early()
    {
        var level = RobotHand.Level(3, [.. Enumerable.Repeat("#####", 5)]);
        level.slimePattern = RobotHand.Pattern(".....", ".....", ".123.", ".....", ".....");
        Open(level);
        var slime = App.Root.Find<SlimeView>()!;
        var lastPosition = slime.PartPositions[0];
        for (int frame = 0; frame < 60; frame++)
        {
            if (frame % 8 == 0 && frame < 40) TileManager.SlimeMoveDebugSignal.Raise();
            Host.Step();
            Assert.InRange((slime.PartPositions[0] - lastPosition).Length(), 0, BoardView.CellSize / 3);
            lastPosition = slime.PartPositions[0];
        }
        Assert.Equal(View.MiddleOf(Board.Slime!.slimeTiles[0]), lastPosition);
    }

    [Fact]
    public void A_touch_plays_its_cell_in_the_same_frame()
    {
        Open("##", "##");
        App.Input.Send(Phase.Press, View.CellToScreen(new(1, 0)));
        Host.Step();
        Assert.Equal("#?", Row(1));
        Assert.True(App.NeedsRedraw);
    }

    [Fact]
    public void The_board_stays_playable_while_only_the_buttons_around_it_are_blocked()
    {
        Open("##", "##");
        InputBlockerController.BlockInput("lesson", BlockerType.Ui);
        Drag(new Vector2Int(1, 0));
        Assert.Equal("#?", Row(1));
        InputBlockerController.BlockInput("lesson", BlockerType.Board);
        Drag(new Vector2Int(1, 1));
        Assert.Equal("#?", Row(1));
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
        foreach (var phase in (Phase[])[Phase.Press, Phase.Release]) input.Send(phase, default);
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
        Assert.Equal((".##", 3), ("." + Row(1)[1..], Game.livesCount));
    }

    [Fact]
    public void The_clues_of_the_cell_with_the_keyboard_cursor_are_lit()
    {
        Open("###", "###", "###");
        Host.Press(Key.Up);
        Host.Press(Key.Left);
        AssertLitClues(new(1, 0));
        Host.Press(Key.Space);
        Host.Step(3);
        AssertLitClues(new(1, 0));
        Host.Drag(View.CellToScreen(new(2, 2)));  // the player changes from keys to a touch
        AssertLitClues(null);
    }

    [Fact]
    public void The_clues_of_the_cell_under_the_mouse_are_lit_while_it_is_playable()
    {
        Open("###", "###", "###");
        App.Input.HasMouse = true;
        App.Input.Send(Phase.Drag, View.CellToScreen(new(1, 0)));
        Host.Step();
        AssertLitClues(new(1, 0));
        Host.Press(Key.Up);  // shows the frame, in the middle of the board
        AssertLitClues(new(1, 1));
        Host.Drag(View.CellToScreen(new(2, 2)));
        AssertLitClues(new(2, 2));
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        Host.Step();
        AssertLitClues(null);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        AssertLitClues(new(2, 2));
        Board.lockController.LockTiles(Board.GetPairHolder(0, true));
        Host.Step();
        AssertLitClues(null);  // the cell is greyed out
        Board.lockController.Reset();
        Host.Step();
        AssertLitClues(new(2, 2));
        App.Input.HasMouse = false;  // the mouse has left the window
        Host.Step();
        AssertLitClues(null);
    }

    [Fact]
    public void The_mouse_pointer_is_a_hand_only_where_a_click_has_an_effect()
    {
        Player.Levels.currentLevel = 99;
        Open("###", "###", "###");
        foreach (var booster in TileManager.Boosters) Wallet.Increase(booster, 2, "test", "test");
        Drag(new Vector2Int(0, 0));
        var row = Board.GetPairHolder(1, isRow: true);
        Assert.Equal("open, numbers", HandPlaces());
        Board.lockController.LockTiles(row);
        Assert.Equal("numbers", HandPlaces());  // the cell is greyed out
        Board.ActivateBooster(Consumable.BoosterShovel);
        Assert.Equal("open", HandPlaces());
        Board.ActivateBooster(Consumable.None);
        Board.ActivateBooster(Consumable.BoosterPaint);
        Assert.Equal("numbers", HandPlaces());
        InputBlockerController.BlockInput("a show");
        Assert.Equal("", HandPlaces());

        string HandPlaces() => string.Join(", ", new (string Name, Vector2 Position)[]
        {
            ("solved", View.CellToScreen(new(0, 0))), ("open", View.CellToScreen(new(2, 1))),
            ("numbers", View.ViewOf(row).Center),
        }.Where(place => IsHandAt(place.Position)).Select(place => place.Name));
    }

    [Fact]
    public void Moving_the_mouse_hides_the_keyboard_cursor_until_the_next_arrow_key()
    {
        Open("####", "####", "####", "####");
        App.Input.HasMouse = true;
        PointAt(new(0, 0));
        Host.Press(Key.Up);  // shows the frame, in the middle of the board
        Host.Press(Key.Space);
        App.Input.Send(Phase.Drag, App.Input.Pointer + new Vector2(6));  // the mouse trembles a little: the frame stays
        Host.Step();
        App.Resize(500, 975);  // the window grows, which moves the board under the mouse: the frame stays
        Host.Step(2);
        AssertLitClues(new(2, 2));
        PointAt(new(0, 1));
        AssertLitClues(new(0, 1));
        Assert.False(App.Root.Find<BoardKeys>()!.IsVisible);
        Host.Press(Key.Left);
        AssertLitClues(new(2, 1));

        void PointAt(Vector2Int cell)
        {
            App.Input.Send(Phase.Drag, View.CellToScreen(cell));
            Host.Step(2);
        }
    }

    private void AssertLitClues(Vector2Int? cell) => Assert.All(View.All<ClueView>(),
        clue => Assert.Equal(cell is { } litCell && clue.BelongsTo(litCell), clue.IsLit));

    [Fact]
    public void Boosters_can_be_selected_by_key_and_used_at_the_keyboard_cursor()
    {
        Player.Levels.currentLevel = 99;
        Open("####", "####", "####", "####");
        foreach (var booster in TileManager.Boosters) Wallet.Increase(booster, 2, "test", "test");
        Press(Key.Up, Key.Digit1, Key.Space);  // uses the shovel on the middle cell
        Assert.Equal(("??#?", 1), (Row(2), SolvedCount));
        Press(Key.Digit1);
        Host.Press(Key.Space);  // this cell is solved already, so the frame shakes
        Assert.NotEqual(0, App.Root.Find<BoardKeys>()!.Translation.X);
        Press(Key.Digit2, Key.Enter);  // takes rockets instead of the shovel, and fires them
        Assert.Equal(4, SolvedCount);
        Press(Key.Digit3, Key.Left, Key.Left, Key.Escape, Key.Digit3, Key.Space);
        Assert.All(Enumerable.Range(0, 4), row => Assert.Equal('#', Row(row)[1]));
    }

    [Fact]
    public void A_booster_selected_by_key_is_aimed_at_the_cell_under_the_mouse()
    {
        Player.Levels.currentLevel = 99;
        Open("####", "####", "####", "####");
        foreach (var booster in TileManager.Boosters) Wallet.Increase(booster, 2, "test", "test");
        App.Input.HasMouse = true;
        App.Input.Send(Phase.Drag, View.CellToScreen(new(1, 0)));
        Host.Step();
        Press(Key.Digit1);
        AssertLitClues(new(1, 0));
        Press(Key.Space);  // the first space only shows which cell the next one will hit
        Assert.Equal(0, SolvedCount);
        Press(Key.Space);
        Assert.True(Board[new(1, 0)].IsSolved());
        Press(Key.Digit2);  // rockets choose their cells themselves, so none is lit
        AssertLitClues(null);
    }

    private static int SolvedCount => Board.Cells.Count(cell => cell.IsSolved());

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
    public void Keys_meant_for_the_board_do_not_buy_a_booster_that_has_run_out()
    {
        Player.Levels.currentLevel = 99;
        Open("####", "####", "####", "####");
        Wallet.Increase(Consumable.Coin, 9000, "test", "test");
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
    public void The_first_key_press_only_shows_the_keyboard_cursor(Key key)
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

    /// <summary>A held arrow key stops at the edge of the board. Only a new press goes on to the numbers.</summary>
    [Fact]
    public void Arrow_keys_lead_to_the_clues_where_space_locks_a_line()
    {
        Player.Levels.currentLevel = 99;
        Open("####", "####", "####", "####");
        Press(Key.Up);
        for (int i = 0; i < 6; i++, Host.Run(.1f)) App.Input.Press(Key.Left);
        App.Input.Release(Key.Left);
        Assert.Equal(new(2, 0), App.Root.Find<BoardKeys>()!.VisibleCell);
        Press(Key.Left, Key.Up, Key.Space);
        Assert.Equal([Board.GetPairHolder(3, true)], Board.PairHolders.Where(strip => strip.isLocked));
        Press(Key.Space, Key.Right, Key.Space);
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
        Press(Key.Down, Key.Enter);
        Assert.True(AudioManager.Instance.isMusicMuted);
        Press(Key.Tab, Key.Space);
        Assert.Equal(("??#?", false), (Row(2), Game.isIngameOptionsShowing));
        Press(Key.Tab, Key.Tab, Key.Left, Key.Space);
        Assert.Equal("?##?", Row(2));
    }

    [Fact]
    public void Returning_to_an_untouched_board_by_tab_shows_the_cursor_on_a_cell()
    {
        Open("####", "####", "####", "####");
        Press(Key.Tab, Key.Tab);
        Assert.Equal(new(2, 2), View.ScreenToCell(App.Root.Find<BoardKeys>()!.Center));
        Press(Key.Left, Key.Space);
        Assert.Equal("?#??", Row(2));
    }

    /// <summary>A quick player presses one key too many after the last cell.</summary>
    [Fact]
    public void The_keyboard_cursor_stays_hidden_on_the_finished_picture()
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
        Assert.Equal((true, false), (Game.levelStats.passed, App.Root.Find<BoardKeys>()!.IsVisible));
    }

    [Fact]
    public void Keys_and_mouse_never_mix_in_one_drag()
    {
        Open("####", "####", "####", "####");
        var input = App.Input;
        input.Press(Key.Up);  // shows the frame on the middle cell, (2, 2)
        input.Press(Key.Space);
        Host.Step(2);
        input.Send(Phase.Press, View.CellToScreen(new(0, 0)));
        Host.Step(2);
        input.Release(Key.Space);
        input.Press(Key.Left);
        input.Press(Key.X);
        input.Send(Phase.Drag, View.CellToScreen(new(0, 2)));
        Host.Step(5);
        Assert.Equal(("###?", "??#?", 3), (Row(0), Row(2), Game.livesCount));
        input.Send(Phase.Release, View.CellToScreen(new(0, 2)));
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
    public void A_key_pressed_twice_on_a_popup_plays_nothing_behind_it(float pause, string row)
    {
        Open("###", "###", "###");
        Host.Press(Key.Up);
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        Host.Run(2);
        Host.Press(Key.Space);
        Host.Run(pause);
        Host.Press(Key.Space);
        Host.Run(.2f);
        Assert.Equal(row, Row(1));
    }

    [Fact]
    public void A_drag_may_end_outside_the_board_and_ignores_the_other_mouse_button()
    {
        Open("####", "####", "####", "####");
        var input = App.Input;
        Host.Drag(View.CellToScreen(new(0, 0)), View.CellToScreen(new(0, 1)), new Vector2(-500, 5000));
        Host.Step(5);
        Assert.Equal(("##??", false), (Row(0), Board.dragActive));
        input.Send(Phase.Press, View.CellToScreen(new(2, 0)));
        input.Send(Phase.Press, View.CellToScreen(new(2, 1)), isRightButton: true);
        input.Send(Phase.Release, View.CellToScreen(new(2, 1)), isRightButton: true);
        input.Send(Phase.Drag, View.CellToScreen(new(2, 2)));
        Host.Step(5);
        Assert.Equal(("###?", 3), (Row(2), Game.livesCount));
    }

    [Fact]
    public void The_right_mouse_button_also_marks_a_line_before_playing_it()
    {
        Open("##", "..");
        Player.TileSelectionActive = true;
        var (from, to) = (View.CellToScreen(new(0, 0)), View.CellToScreen(new(0, 1)));
        App.Input.Send(Phase.Press, from, isRightButton: true);
        App.Input.Send(Phase.Drag, to);
        Host.Step(5);
        Assert.Equal("??", Row(0));
        App.Input.Send(Phase.Release, to, isRightButton: true);
        Host.Step(5);
        Assert.Equal("..", Row(0));
    }

    [Theory, InlineData(Consumable.BoosterShovel, 0), InlineData(Consumable.BoosterPaint, -1)]
    public void A_right_click_with_a_selected_booster_only_deselects_it(Consumable booster, int column)
    {
        Open("####", "#..#", "####", "####");
        Wallet.Increase(booster, 1, "test", "test");
        Board.ActivateBooster(booster);
        Assert.Equal(booster, Game.boosterActive);
        var cellPosition = View.CellToScreen(new(0, 0));
        var cluePosition = View.ViewOf(Board.GetPairHolder(0, isRow: true)).Center;
        Host.Drag(true, column < 0 ? cluePosition : cellPosition, View.CellToScreen(new(0, 3)));
        Host.Run(2);
        Assert.Equal(("????", 1, Consumable.None), (Row(0), Wallet.Get(booster), Game.boosterActive));
    }

    [Fact]
    public void A_marked_line_is_played_only_if_it_is_released_over_the_board()
    {
        Open("###", "###", "###");
        Player.TileSelectionActive = true;
        var (from, to) = (View.CellToScreen(new(1, 0)), View.CellToScreen(new(1, 2)));
        App.Input.Send(Phase.Press, from);
        App.Input.Send(Phase.Drag, to);
        Host.Step(5);
        Assert.Equal("???", Row(1));
        App.Input.Send(Phase.Release, to);
        Host.Step(5);
        Assert.Equal("###", Row(1));

        float cell = (to.X - from.X) / 2;
        Host.Drag(View.CellToScreen(new(2, 0)), View.CellToScreen(new(2, 0)) - new Vector2(0, 3 * cell));
        Host.Step(5);
        Assert.Equal("???", Row(2));

        App.Input.Send(Phase.Press, View.CellToScreen(new(2, 0)));
        Host.Step();
        App.SetFocus(false);  // another window takes the focus during the drag
        Host.Step(5);
        Assert.Equal("???", Row(2));

        App.Input.Send(Phase.Press, View.CellToScreen(new(2, 0)));
        Host.Step();
        InputBlockerController.BlockInput("the rival's turn", BlockerType.Board);
        App.Input.Send(Phase.Release, View.CellToScreen(new(2, 0)));
        Host.Step(5);
        Assert.Equal("???", Row(2));
    }

    [Fact]
    public void A_line_ends_the_same_whether_it_is_marked_first_or_played_at_once()
    {
        Vector2Int first = new(1, 0);
        (string Cell, char Clue, Action Prepare)[] beginnings =
        [
            ("to fill", '#', () => { }), ("to cross", '.', () => { }), ("filled", '#', () => Drag(first)),
            ("crossed by hand", '.', () => Host.Drag(true, View.CellToScreen(first))),
            ("crossed with its column", '.', () => Drag(new Vector2Int(0, 0))),
            ("a mistake", '#', () => Host.Drag(true, View.CellToScreen(first))),
            ("greyed out", '#', () => Board.lockController.LockTiles(Board.GetPairHolder(2, isRow: false))),
            ("soapy", '#', () => Board[first].InsertAsCurrentLayer(TileType.TileSoap)),
        ];
        foreach (var beginning in beginnings)
            foreach (string inputWay in (string[])["fills", "crosses", "right button"])
                foreach (int length in (int[])[1, 2, 3, 6])
                {
                    string[] results = [.. from marksFirst in (bool[])[false, true] select PlayLine(marksFirst)];
                    Assert.True(results[0] == results[1],
                        $"{beginning.Cell}, {inputWay}, {length}: {string.Join(" or ", results)}");

                    string PlayLine(bool marksFirst)
                    {
                        Player.TileSelectionActive = false;
                        Open(".#####", $"{beginning.Clue}##.#.", "######");
                        beginning.Prepare();
                        Host.Run(.3f);
                        Player.TileSelectionActive = marksFirst;
                        Game.inputMode = inputWay == "crosses" ? InputMode.Cross : InputMode.Fill;
                        Host.Drag(inputWay == "right button",
                            [.. Enumerable.Range(0, length).Select(column => View.CellToScreen(new(1, column)))]);
                        Host.Run(.3f);
                        return $"{Row(0)} {Row(1)} {Row(2)}, {Game.livesCount} lives";
                    }
                }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_quick_drag_plays_all_cells_up_to_where_it_is_released(bool marksFirst)
    {
        Open("#####", "#####");
        Player.TileSelectionActive = marksFirst;
        App.Input.Send(Phase.Press, View.CellToScreen(new(1, 0)));
        App.Input.Send(Phase.Drag, View.CellToScreen(new(1, 2)));
        App.Input.Send(Phase.Release, View.CellToScreen(new(1, 4)));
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
        Game.ToggleInputMode();
        Host.Step(10);
        Assert.Equal(("######", 3), (Row(1), Game.livesCount));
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
        App.Input.Send(Phase.Press, cell);
        var counter = View.Find<ToolTipTile>()!;
        foreach (int column in new[] { 2, 3, 0, 1 })
        {
            App.Input.Send(Phase.Drag, View.CellToScreen(new(1, column)));
            Host.Run(.3f);
            Assert.Equal($"{column + 1}", counter.Find<Label>()!.Text);
            Assert.Equal(cell.X, counter.Center.X, 1f);
            Assert.True(counter.Center.Y < cell.Y);
        }
        var offset = counter.Offset;
        App.Input.Send(Phase.Release, View.CellToScreen(new(1, 1)));
        Host.Step(3);
        Assert.Equal(offset, counter.Offset);  // the counter also shrinks at that place
    }

    [Fact]
    public void The_picture_of_a_finished_layer_disappears_before_the_next_layer()
    {
        Game.StartLevel(Player.Levels.currentLevel = LayerTests.LevelWith(3) - 1);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        foreach (var cell in Board.Cells.ToArray()) cell.SolveDefaultState();
        Game.CheckForEndgame();
        Assert.True(Host.RunUntil(ShowsPicture));
        Assert.True(Host.RunUntil(() => Board.multilayerComponent!.CurrentLayer == 1 && TileManager.boardReadyToPlay));
        Assert.False(ShowsPicture());

        bool ShowsPicture() => View.Children.Any(child => child is Box && child.Find<Icon>() != null);
    }

    [Fact]
    public void Solving_the_last_cell_wins_the_level_and_opens_the_win_popup()
    {
        Open("##", "..");
        Drag(new(1, 0), new(1, 1));
        Assert.True(Host.RunUntil(() => PopupManager.Instance.IsPopupOpened(PopupType.PlayNextLevel)));
        Assert.Equal(1, Game.currentLevel);
    }

    [Fact]
    public void The_finished_picture_is_shown_completely_before_a_popup_covers_it()
    {
        var level = RobotHand.Level(3, "##", "..");
        level.levelImage = new SkiaSharp.SKColor[2, 2];
        Open(level);
        Drag(new(1, 0), new(1, 1));
        Assert.True(Host.RunUntil(() => View.Children.OfType<Box>().Any(box => box.Find<Icon>() is { Scale: 1 })));
        Host.Run(.6f);
        Assert.False(PopupManager.Instance.IsPopupOpened(PopupType.PlayNextLevel));
    }

    [Fact]
    public void The_next_boss_stands_upright_after_the_first_one_has_fallen_over()
    {
        var level = RobotHand.Level(3, "##", "##");
        level.bosses = [new() { bossType = BossType.HedgeBoss }, new() { bossType = BossType.IceBoss }];
        Open(level);
        Host.Run(1);
        Board[new(0, 0)].SolveDefaultState();
        Board[new(0, 1)].SolveDefaultState();
        Assert.True(Host.RunUntil(() => Board is { bossesKilled: 1, theBoss.isDead: false }));
        Host.Run(1);
        Assert.Equal(0, App.Root.Find<BossView>()!.Rotation);
    }

    /// <summary>
    /// A booster is put away long after its last cell was solved. The clue strips hear of that too, and must not come
    /// back over the picture.
    /// </summary>
    [Fact]
    public void Clues_stay_hidden_after_rockets_have_finished_the_picture()
    {
        var level = RobotHand.Level(3, "##", "..");
        level.levelImage = new SkiaSharp.SKColor[2, 2];
        Open(level);
        Player.Currencies.Increase(Consumable.BoosterRocket, 1, "test", "test");
        Board.ActivateBooster(Consumable.BoosterRocket);
        Board.UseRocketBooster();
        Assert.True(Host.RunUntil(() => Game.gameEndInProgress));
        Host.Run(1);
        Assert.All(View.Children.OfType<ClueView>(), clue => Assert.Equal(0, clue.Opacity));
    }

    /// <summary>A popup may open over a booster in use, for example when the time of a level is up.</summary>
    [Fact]
    public void A_selected_booster_is_drawn_above_the_dimmed_screen_but_below_popups()
    {
        Player.Levels.currentLevel = 99;
        Open("##", "..");
        Player.Currencies.Increase(Consumable.BoosterRocket, 1, "test", "test");
        var button = App.Root.Find<BoosterButton>(nameof(Consumable.BoosterRocket))!;
        Host.Tap(button);
        Assert.Equal(Layers.Counter, button.OverlayOrder);
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        Host.Run(1);
        Assert.Equal(0, button.OverlayOrder);
        PopupManager.Instance.ClosePopupByType(PopupType.GamePause);
        Host.Run(1);
        Assert.Equal(Layers.Counter, button.OverlayOrder);
        var menu = App.Root.Find<InGameOptionsUi>()!;
        menu.OpenOptions();
        Assert.Equal(0, button.OverlayOrder);
        menu.CloseOptions();
        Assert.Equal(Layers.Counter, button.OverlayOrder);
    }

    [Fact]
    public void Praise_hidden_by_a_mistake_does_not_reappear()
    {
        Open("##.", ".#.", ".#.");
        Drag(new(2, 0), new(2, 1));
        Host.Run(.3f);
        var praise = App.Root.Find<TextCurveShape>()!;
        Assert.Equal(1, praise.Opacity);
        Drag(new Vector2Int(0, 2));
        Host.Run(.2f);
        for (; praise.IsInTree; Host.Step()) Assert.Equal(0, praise.Opacity);
    }

    /// <summary>
    /// The first column needs only the cell that is played here. Filled, it earns praise; crossed, it is a mistake.
    /// </summary>
    [Fact]
    public void Praise_appears_for_a_finished_line_but_never_for_a_mistake()
    {
        string? ReadPraise() => App.Root.Find<TextCurveShape>()?.Text;
        var level = RobotHand.Level(3, "##.", ".#.", ".##");
        Open(level);
        Host.Run(2);
        Game.ToggleInputMode();
        Drag(new Vector2Int(2, 0));
        Assert.Equal((2, null), (Game.livesCount, ReadPraise()));
        Host.Run(1.2f);
        // Zimo is still sad about the mistake: a leap of joy would be over by now
        Assert.False(App.Root.Find<Zimo>()!.IsAtRest);

        KillAndRestart();
        Open(level);
        Drag(new Vector2Int(2, 0));
        Assert.Equal("Awesome!", ReadPraise());

        KillAndRestart();
        SaveSystem.GetData<SnapshotSave>().RegularSnapshot!.snapshotUsed = true;
        Game.StartLevel(0);
        Game.LevelModel = level;
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Host.Run(3);
        Assert.Equal(".??", Row(1));
        Game.ToggleInputMode();
        Drag(new Vector2Int(1, 2));
        Assert.Equal((3, null), (Game.livesCount, ReadPraise()));
    }

    /// <summary>There is little room above the board in such a window. Level 121 has worms.</summary>
    [Theory, InlineData(70), InlineData(120)]
    public void Praise_does_not_cover_the_counters_above_the_board(int level)
    {
        App.Resize(720, 1280);
        OpenCampaignLevel(level);
        var stats = Game.levelStats;
        stats.beeSavedInLevel = 2;
        stats.slimesSolvedInLevel = 1;
        stats.rewardedShellSolved = 1;
        BonusElementUi.UpdateStats.Raise();
        Host.Run(.5f);
        Game.tileManager!.AutoFilled.Raise();
        Host.Run(.5f);
        var praise = App.Root.Find<TextCurveShape>()!;
        Assert.InRange(praise.Scale, .6f, 1.1f);
        Assert.True(App.Root.Bounds.Contains(praise.Bounds));
        Assert.False(praise.Bounds.IntersectsWith(App.Root.Find<BonusElementUi>()!.Bounds));
    }

    private void OpenCampaignLevel(int level)
    {
        Player.Levels.currentLevel = level;
        Game.StartLevel(level);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
    }

    /// <summary>Level 121 has seven worms, the most of all levels.</summary>
    [Theory, InlineData(1300, 920), InlineData(1440, 900), InlineData(1600, 900)]
    public void The_counters_of_seven_worms_fit_beside_the_board(int width, int height)
    {
        App.Resize(width, height);
        OpenCampaignLevel(120);
        var worms = App.Root.Find<WormsLevelUiIndicator>()!;
        Assert.Equal(7, worms.Children.Count);
        Assert.True(App.Root.Bounds.Contains(worms.Bounds) && !View.Up<Card>()!.Bounds.IntersectsWith(worms.Bounds));
    }
}
