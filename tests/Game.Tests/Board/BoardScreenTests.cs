/// <summary>The level scene: its buttons, boosters and pictures, and its answers to touches and the mouse.</summary>
public class BoardScreenTests : LevelSceneTestBase
{
    /// <summary>
    /// The rocket's hint says "Press the board". On a solved cell a tool does nothing, so the cell has to answer.
    /// </summary>
    [Theory]
    [InlineData(Consumable.BoosterShovel), InlineData(Consumable.BoosterRocket), InlineData(Consumable.BoosterPaint)]
    public void A_solved_cell_shakes_when_a_booster_is_used_on_it(Consumable booster)
    {
        // Both rows are filled cells, so the drag solves cell (0, 0) without costing a life and
        // leaves the other cells open. The level must not end before the booster is tried.
        Open("###", "###");
        Drag(new Vector2Int(0, 0));
        Wallet.Increase(booster, 1, "test", "test");
        Board.ActivateBooster(booster);
        Host.Run(1);
        Host.Click(View.CellToScreen(new(0, 0)));
        // A shake shows as a sideways translation. Single also fails if a neighbour moves, or if
        // nothing does.
        Assert.Equal(new Vector2Int(0, 0), View.All<CellView>().Single(cell => cell.Translation.X != 0).Index);
        // The booster must stay selected, because the click had no effect and the player still has
        // to choose a cell.
        Assert.Equal(booster, Game.boosterActive);
    }

    [Fact]
    public void Clue_numbers_are_as_large_on_a_wide_board_as_on_a_square_one()
    {
        // In both levels each column reads # . # . # . # from the top, so its clue is 1 1 1 1. The
        // eight empty rows added to the square board change its shape from 7 x 15 to 15 x 15, but
        // not the numbers, so a difference in length could come only from the shape.
        string full = new('#', 15), empty = new('.', 15);
        string[] rows = [full, empty, full, empty, full, empty, full];
        var wide = RobotHand.StartLevel(Host, model: RobotHand.Level(3, rows)).Board;
        float length = ClueView.LengthOf(wide, isRow: false);
        var squareLevel = RobotHand.Level(3, [.. rows, .. Enumerable.Repeat(empty, 8)]);
        var square = RobotHand.StartLevel(Host, model: squareLevel).Board;
        Assert.Equal(ClueView.LengthOf(square, isRow: false), length);
    }

    /// <summary>
    /// Popups show the surroundings of the level, which an event may have lent (the lava run, for example). The event
    /// may end while the board is still open.
    /// </summary>
    [Fact]
    public void The_scenery_of_a_level_does_not_change_until_the_level_is_left()
    {
        Open("##", "##");
        // The object itself is kept and compared by reference, so even an equal copy loaded anew
        // would fail the test.
        var scenery = SceneGame.CurrentScenery;
        Player.CosmeticsSave.cosmeticTheme = "Lava";
        Assert.Same(scenery, SceneGame.CurrentScenery);
        // Loading another scene is what lets the new theme through. The time after it gives the
        // scene change a chance to finish.
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        Host.Run(1);
        Assert.Same(CosmeticLoader.GetThemePreview("Lava"), SceneGame.CurrentScenery);
    }

    /// <summary>If the menu opened earlier, the level would begin beneath it.</summary>
    [Fact]
    public void The_gear_button_does_not_work_before_the_board_is_ready()
    {
        // The level is started step by step, because the test needs the moment when the scene has
        // changed but the board isn't ready yet.
        Game.StartLevel(0);
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => Game.tileManager != null && !ZimoSceneManager.Instance.SceneChangeInProgress));
        var gear = App.Root.Find<RoundButton>("pause")!;
        Host.Tap(gear);
        Assert.False(Game.isIngameOptionsShowing);
        // The same button is tapped again once the board is ready. Without this half, a gear that
        // never works would pass.
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        Host.Tap(gear);
        Assert.True(Game is { isIngameOptionsShowing: true, isGamePaused: true });
    }

    /// <summary>Otherwise a clock would run beneath the menu, or a boss would attack.</summary>
    [Fact]
    public void The_level_stays_paused_when_a_popup_over_the_options_closes()
    {
        Open("##", "##");
        Host.Tap(App.Root.Find<RoundButton>("pause")!);
        // Two things now hold the pause, the options and the popup over them. Closing the popup
        // may release just its own share.
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.True(Game is { isIngameOptionsShowing: true, isGamePaused: true });
        // Escape closes the options, the last thing that held the pause, so the level has to run
        // again. This shows that the pause wasn't simply stuck.
        Host.Press(Key.Escape);
        Assert.False(Game.isGamePaused);
    }

    [Fact]
    public void A_locked_booster_ignores_taps_while_its_tip_is_shown()
    {
        Open("##", "##");
        var booster = App.Root.Find<BoosterButton>()!;
        // A precondition: the level reached at the start of the test is too low for this booster.
        // Were it unlocked, the taps would select it and no tip would appear.
        Assert.True(booster.IsLocked);
        Host.Tap(booster);
        var tip = App.Root.Find<ToolTipBubble>();
        Host.Tap(booster);
        // The same bubble must still be there. A second tap that was handled would have put a new
        // one in its place.
        Assert.Same(tip, App.Root.Find<ToolTipBubble>());
        // The button may ignore taps just for as long as the tip lasts, so both conditions have to
        // come true together within the limit.
        Assert.True(Host.RunUntil(() => tip!.Ended && booster.IsEnabled, 5));
    }

    /// <summary>Players maximise the window while a level is open, and make it small again.</summary>
    [Fact]
    public void Controls_never_cover_the_board_or_leave_the_window_at_any_size()
    {
        Open("##", "##");
        // The sizes run through portrait, nearly square and very wide windows in one session, so
        // each layout also has to recover from the one before it.
        foreach (var (width, height) in new[]
        {
            (1600, 900), (450, 975), (802, 960), (958, 1040), (2560, 1080), (960, 1280), (1420, 1000),
        })
        {
            App.Resize(width, height);
            Host.Run(.5f);
            Node[] controls = [App.Root.Find<LivesUiIndicator>()!, App.Root.Find<CrossButtonHelper>()!,
                .. App.Root.All<BoosterButton>(), App.Root.Find<RoundButton>("pause")!];
            // Both rectangles are read after the resize, since each size moves them. The board
            // counts with the card around it, not just with its cells.
            var (board, window) = (View.Up<Card>()!.Bounds, App.Root.Bounds);
            Assert.All(controls, control => Assert.True(
                window.Contains(control.Bounds) && !board.IntersectsWith(control.Bounds),
                $"{control} at {width} x {height}"));
        }
    }

    [Fact]
    public void A_double_click_on_the_gear_leaves_its_menu_open()
    {
        // The centre is stored before the menu opens, so that the five clicks hit the same spot
        // even if the menu lies over the gear by then.
        Open("##", "##");
        var (gearCenter, menu) = (App.Root.Find<RoundButton>("pause")!.Center, App.Root.Find<InGameOptionsUi>()!);
        // by the fifth click the player has had time to see the menu
        foreach (bool isOpen in (bool[])[true, true, true, true, false])
        {
            // The clicks are about 0.2 apart. The fourth comes some 0.6 after the first and is
            // still ignored, while the fifth, after some 0.8, closes the menu.
            Host.Click(gearCenter);
            Host.Run(.2f);
            Assert.Equal(isOpen, menu.isOpen);
        }
    }

    /// <summary>If it ended the pause, the clock of a timed level would run on before the player is ready.</summary>
    [Fact]
    public void The_click_that_brings_the_window_to_the_front_does_not_end_a_pause()
    {
        Open("##", "##");
        var menu = App.Root.Find<InGameOptionsUi>()!;
        menu.OpenOptions();
        foreach (bool isFocusClick in (bool[])[true, false])
        {
            // The wait keeps the clicks well apart from the opening of the menu and from each
            // other. Otherwise the protection against double clicks could keep the menu open and
            // hide the effect of the focus flag.
            Host.Run(1);
            // The events are sent one by one, because the press has to carry the focus flag. The
            // first round sends true and expects an open menu, the second sends false and expects
            // a closed one.
            App.Input.Send(TouchPhase.Press, View.CellToScreen(default), isFocusClick);
            App.Input.Send(TouchPhase.Release, View.CellToScreen(default));
            Host.Step();
            Assert.Equal(isFocusClick, menu.isOpen);
        }
    }

    [Fact]
    public void Repeated_clicks_on_a_button_over_the_board_play_no_cell_behind_it()
    {
        Open("##", "##");
        var cellCenter = View.CellToScreen(new(1, 1));
        // The offset is that of the top left corner, so half of the size of 300 is taken off to
        // put the middle of the button on the cell.
        var button =
            App.Root.Add(new Button { Size = 300, Anchor = Place.TopLeft, Offset = cellCenter - new Vector2(150) });
        // The first tap removes the button, so the other eleven clicks fall on the uncovered cell.
        // They still belong to the series that began on the button and must not play.
        button.OnTap = button.Remove;
        for (int click = 0; click < 12; click++)
        {
            Host.Click(cellCenter);
            Host.Run(.2f);
        }
        Assert.DoesNotContain(Board.Cells, cell => cell.IsSolved());
        // With the 0.2 from the loop this makes a gap of about 0.7, which ends the series. The
        // next click counts as a new one and plays the cell.
        Host.Run(.5f);
        Host.Click(cellCenter);
        Assert.True(Board[new(1, 1)].IsSolved());
    }

    [Fact]
    public void Clicking_a_cell_repeatedly_while_the_board_opens_does_play_it()
    {
        Game.StartLevel(0);
        // The campaign level is replaced before the scene loads, because the scene builds its
        // board from the model it finds.
        Game.LevelModel = RobotHand.Level(3, "##", "##");
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        // The wait ends as soon as the fader uncovers the screen and doesn't ask for
        // boardReadyToPlay, so the first clicks may come while the board is still opening. Unlike
        // clicks that began on a button, this series has to get through.
        Assert.True(Host.RunUntil(() => App.Root.Find<BoardView>() != null
            && App.Root.Find<ScreenTransitionFader>() is { CoversScreen: false }));
        for (int click = 0; click < 6; click++)
        {
            Host.Click(View.CellToScreen(new(1, 1)));
            Host.Run(.3f);
        }
        Assert.True(Board[new(1, 1)].IsSolved());
    }

    [Theory, InlineData(450, 975), InlineData(1600, 900)]
    public void The_roller_can_be_used_by_tapping_the_clues_above_a_column(int width, int height)
    {
        // Seven rows of one cell make a single column with the clue 1 1 1 1. One use of the roller
        // on it covers the whole board and therefore wins.
        Open("#", ".", "#", ".", "#", ".", "#");
        App.Resize(width, height);
        Host.Run(.5f);
        Wallet.Increase(Consumable.BoosterPaint, 1, "test", "test");
        Board.ActivateBooster(Consumable.BoosterPaint);
        var cluesArea = View.ViewOf(Board.GetPairHolder(0, isRow: false)).Bounds;
        // The tap lands 5 below the upper edge of the clues' area instead of on a number, so the
        // whole strip has to react, in a portrait and in a landscape window.
        Host.Click(new Vector2(cluesArea.MidX, cluesArea.Top + 5));
        Assert.True(Host.RunUntil(() => Game.levelStats.passed));
    }

    /// <summary>The second tap unlocks the line while its cells are still turning grey.</summary>
    [Fact]
    public void After_a_double_tap_on_clues_no_cell_stays_grey()
    {
        Open("###", "#.#", "###");
        var row = Board.GetPairHolder(0, isRow: true);
        Board.lockController.LockTiles(row);
        // The time is kept short so that the second call, which unlocks the row, meets cells whose
        // fade is still running.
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
        // The signal is raised directly, so the animation runs without the board spending or using
        // a booster.
        TileManager.BoosterStarted.Raise(booster, [cell]);
        Host.Run(.2f);
        App.Resize(1600, 900);
        // Together with the 0.2 before the resize this adds up to FirstDelay, the moment at which
        // the booster should arrive.
        Host.Run(TileManager.BoosterTiming(booster).FirstDelay - .2f);
        var flyingBooster = Assert.Single(App.Root.Find<BoosterAnimation>()!.Children);
        // The target is worked out again after the resize. A flight that kept its old screen
        // position would end more than a cell away.
        Assert.InRange((flyingBooster.Center - View.CellToScreen(cell)).Length(), 0, BoardView.CellSize);
    }

    /// <summary>The slime's next move begins while it still crawls to the last cell.</summary>
    [Fact]
    public void A_slime_moves_smoothly_even_if_its_next_move_begins_early()
    {
        var level = RobotHand.Level(3, [.. Enumerable.Repeat("#####", 5)]);
        // The digits put the three parts in the middle row, so the slime has free cells around it
        // for its moves.
        level.slimePattern = RobotHand.Pattern(".....", ".....", ".123.", ".....", ".....");
        Open(level);
        var slime = App.Root.Find<SlimeView>()!;
        var lastPosition = slime.PartPositions[0];
        for (int frame = 0; frame < 60; frame++)
        {
            // Moves are raised in frames 0, 8, 16, 24 and 32. The frames after that raise none and
            // give the slime time to come to rest.
            if (frame % 8 == 0 && frame < 40) TileManager.SlimeMoveDebugSignal.Raise();
            Host.Step();
            // A step of a third of a cell is the limit. A slime that jumped to its cell when the
            // next move began would cover more than that in one frame.
            Assert.InRange((slime.PartPositions[0] - lastPosition).Length(), 0, BoardView.CellSize / 3);
            lastPosition = slime.PartPositions[0];
        }
        // Smooth movement alone isn't enough: the drawn position must also end exactly where the
        // board has the slime.
        Assert.Equal(View.MiddleOf(Board.Slime!.slimeTiles[0]), lastPosition);
    }

    [Fact]
    public void A_touch_plays_its_cell_in_the_same_frame()
    {
        Open("##", "##");
        // No release follows. The press and a single frame have to be enough, or the game would
        // feel slow to answer.
        App.Input.Send(TouchPhase.Press, View.CellToScreen(new(1, 0)));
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
        // The same key now blocks the board, so the second drag changes nothing and row 1 keeps
        // its open cell.
        InputBlockerController.BlockInput("lesson", BlockerType.Board);
        Drag(new Vector2Int(1, 1));
        Assert.Equal("#?", Row(1));
    }

    [Fact]
    public void The_clues_of_the_cell_under_the_mouse_are_lit_while_it_is_playable()
    {
        Open("###", "###", "###");
        MoveMouse(View.CellToScreen(new(1, 0)));
        AssertLitClues(new(1, 0));
        Host.Press(Key.Up);  // shows the frame, in the middle of the board
        AssertLitClues(new(1, 1));
        // The click takes the highlight from the keyboard frame back to the mouse.
        Host.Click(View.CellToScreen(new(2, 2)));
        AssertLitClues(new(2, 2));
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        Host.Step();
        AssertLitClues(null);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        // The mouse hasn't moved since the click, so the highlight has to come back by itself when
        // the popup is gone.
        AssertLitClues(new(2, 2));
        // The cell under the mouse is in row 2, so locking row 0 makes it unplayable.
        Board.lockController.LockTiles(Board.GetPairHolder(0, isRow: true));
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
        // The solved cell is missing from the list, because a click on it would do nothing.
        Assert.Equal("open, clues", HandPlaces());
        Board.lockController.LockTiles(row);
        Assert.Equal("clues", HandPlaces());  // the cell is greyed out
        Board.ActivateBooster(Consumable.BoosterShovel);
        // With the shovel in hand the cell is a target in spite of the locked row, while the clues
        // no longer react.
        Assert.Equal("open", HandPlaces());
        Board.ActivateBooster(Consumable.None);
        Board.ActivateBooster(Consumable.BoosterPaint);
        // The roller works on whole lines, so the pointer changes over the clues and not over a
        // cell.
        Assert.Equal("clues", HandPlaces());
        InputBlockerController.BlockInput("a show");
        Assert.Equal("", HandPlaces());

        // Tries three fixed places and joins the names of those with a hand in this order, so the
        // expected texts must keep it. An empty text means that none has one.
        string HandPlaces() => string.Join(", ", new (string Name, Vector2 Position)[]
        {
            ("solved", View.CellToScreen(new(0, 0))), ("open", View.CellToScreen(new(2, 1))),
            ("clues", View.ViewOf(row).Center),
        }.Where(place => IsHandAt(place.Position)).Select(place => place.Name));
    }

    [Fact]
    public void The_picture_of_a_finished_layer_disappears_before_the_next_layer()
    {
        // Campaign levels are opened by an index from zero, so one is taken off the level's
        // number.
        OpenCampaignLevel(LayerTests.LevelWith(3) - 1);
        foreach (var cell in Board.Cells.ToArray()) cell.SolveDefaultState();
        // The cells were solved directly and not by a move, so the end of the layer is checked by
        // hand.
        Game.CheckForEndgame();
        // The picture has to be seen first. Otherwise the last assertion would also hold if it had
        // never appeared.
        Assert.True(Host.RunUntil(ShowsPicture));
        Assert.True(Host.RunUntil(() => Board.multilayerComponent!.CurrentLayer == 1 && TileManager.boardReadyToPlay));
        Assert.False(ShowsPicture());

        bool ShowsPicture() => View.Children.Any(child => child is Box && child.Find<Icon>() != null);
    }

    [Fact]
    public void Solving_the_last_cell_wins_the_level_and_opens_the_win_popup()
    {
        Open("##", "..");
        // The first string is the top row, yet it has x = 1, because x counts rows from the bottom
        // and y counts columns. These two cells are the only filled ones, and the empty row needs
        // no crosses from the player.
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
        // The picture grows as it appears. A scale of exactly 1 marks the end of that, and the
        // time in which no popup may open is counted from there.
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
        // Solving the bottom row defeats the first boss. The top row stays open, so the level goes
        // on with the second.
        Board[new(0, 0)].SolveDefaultState();
        Board[new(0, 1)].SolveDefaultState();
        // Waiting for the kill alone would be too early, because theBoss could still be the fallen
        // one.
        Assert.True(Host.RunUntil(() => Board is { bossesKilled: 1, theBoss.isDead: false }));
        Host.Run(1);
        Assert.Equal(0, App.Root.Find<BossView>()!.Rotation);
    }

    /// <summary>
    /// A booster is put away long after its last cell was solved. The clues hear of that, too, and must not come
    /// back over the picture.
    /// </summary>
    [Fact]
    public void Clues_stay_hidden_after_rockets_have_finished_the_picture()
    {
        var level = RobotHand.Level(3, "##", "..");
        level.levelImage = new SkiaSharp.SKColor[2, 2];
        Open(level);
        Wallet.Increase(Consumable.BoosterRocket, 1, "test", "test");
        Board.ActivateBooster(Consumable.BoosterRocket);
        // The level has just two filled cells, so one use of the rockets finishes the picture
        // while the booster is still selected.
        Board.UseRocketBooster();
        Assert.True(Host.RunUntil(() => Game.gameEndInProgress));
        // This leaves time for the booster to be put away, the late event that could bring the
        // clues back.
        Host.Run(1);
        Assert.All(View.Children.OfType<ClueView>(), clues => Assert.Equal(0, clues.Opacity));
    }

    /// <summary>A popup may open over a booster in use, for example when the time of a level is up.</summary>
    [Fact]
    public void A_selected_booster_is_drawn_above_the_dimmed_screen_but_below_popups()
    {
        // The booster buttons are locked for a new player, so the level is raised to let the tap
        // select one.
        Player.Levels.currentLevel = 99;
        Open("##", "..");
        Wallet.Increase(Consumable.BoosterRocket, 1, "test", "test");
        var button = App.Root.Find<BoosterButton>(nameof(Consumable.BoosterRocket))!;
        Host.Tap(button);
        Assert.Equal(ScreenLayers.Counter, button.OverlayOrder);
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        Host.Run(1);
        Assert.Equal(0, button.OverlayOrder);
        PopupManager.Instance.ClosePopupByType(PopupType.GamePause);
        Host.Run(1);
        Assert.Equal(ScreenLayers.Counter, button.OverlayOrder);
        var menu = App.Root.Find<InGameOptionsUi>()!;
        menu.OpenOptions();
        // The menu is checked without running a frame: the button has to drop below it at once,
        // and return at once when it closes.
        Assert.Equal(0, button.OverlayOrder);
        menu.CloseOptions();
        Assert.Equal(ScreenLayers.Counter, button.OverlayOrder);
    }

    [Fact]
    public void A_booster_stays_bright_while_the_darkness_fades_out_but_not_while_another_is_selected()
    {
        Player.Levels.currentLevel = 99;
        Open("##", "..");
        foreach (var booster in TileManager.Boosters) Wallet.Increase(booster, 1, "test", "test");
        string[] GetBrightBoosters() => [.. App.Root.All<BoosterButton>()
            .Where(button => button.OverlayOrder == ScreenLayers.Counter).Select(button => button.Name!)];
        Host.Press(Key.Digit1);
        Host.Press(Key.Digit2);  // takes the rockets instead of the shovel
        Assert.Equal([nameof(Consumable.BoosterRocket)], GetBrightBoosters());
        Host.Press(Key.Escape);
        // Nothing is selected any more, but the darkness is still fading. Dropping the button now
        // would make it flash dark.
        Assert.Equal([nameof(Consumable.BoosterRocket)], GetBrightBoosters());
        Host.Run(1);
        Assert.Empty(GetBrightBoosters());
    }

    /// <summary>Level 121 has seven worms, the most of all levels.</summary>
    [Theory, InlineData(1300, 920), InlineData(1440, 900), InlineData(1600, 900)]
    public void The_counters_of_seven_worms_fit_beside_the_board(int width, int height)
    {
        // The window gets its size before the level opens, so the first layout already has to fit.
        App.Resize(width, height);
        // The index counts from zero, so 120 opens level 121.
        OpenCampaignLevel(120);
        var worms = App.Root.Find<WormsLevelUiIndicator>()!;
        // Makes sure that the level still has its seven worms, since fewer counters would fit too
        // easily.
        Assert.Equal(7, worms.Children.Count);
        Assert.True(App.Root.Bounds.Contains(worms.Bounds) && !View.Up<Card>()!.Bounds.IntersectsWith(worms.Bounds));
    }
}
