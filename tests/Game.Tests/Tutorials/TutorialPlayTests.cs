/// <summary>Goes through the tutorials as a player does, with a robot that does only what the hand shows.</summary>
public class TutorialPlayTests : TutorialTestBase
{
    /// <summary>
    /// Levels in the configuration count from 1, while the player's current level counts from 0:
    /// for a tutorial at level 8 the tests start level 7, and the level statistics then say 8. A
    /// tutorial without a row in the configuration makes this throw.
    /// </summary>
    private static int LevelOf(TutorialType tutorial) =>
        Tutorials.GetConfig().Find(row => row.tutorialType == tutorial)!.level;

    public static TheoryData<TutorialType> All
    {
        get
        {
            // Test data is collected before a test and its Host exist, so reading the
            // configuration takes an app of its own, which is disposed of right after. NonStop is
            // left out because it starts with the endless mode and not with a level, as
            // StartTutorial would have it.
            using var host = new HeadlessHost(new App(Files.FindAssets()));
            return [.. Tutorials.GetConfig().Select(row => row.tutorialType)
                .Where(type => type != TutorialType.NonStop)];
        }
    }

    /// <summary>Opens a tutorial at its level, for a player who has had all others.</summary>
    private void StartTutorial(TutorialType tutorial)
    {
        int level = LevelOf(tutorial);
        // Everything but the wanted tutorial counts as done, so that no other one can take its
        // place at this level. Init comes after this, so that it finds the finished list.
        Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>().Where(candidate => candidate != tutorial)];
        Tutorials.Init();
        Player.Levels.currentLevel = level - 1;
        Player.Levels.Save();
        // A tutorial that shares its name with an event needs that event to be running. For the
        // other tutorials the parse fails and nothing begins. Like the season below, the event
        // must be there before the level starts.
        if (Enum.TryParse<EventName>($"{tutorial}", out var eventName)) EventTestBase.BeginForYears(eventName);
        if (tutorial == TutorialType.TrialCosmetics) SeasonPassTestBase.BeginWithTrialCosmetics();
        Game.StartLevel(level - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        // On return the tutorial stands at its first step, which the tests take as their starting
        // point.
        Assert.True(Host.RunUntil(() => Tutorials.Showing?.stepCounter == 1));
        // The wait above would also accept the first step of a different tutorial.
        Assert.Equal(tutorial, Game.currentTutorial);
    }

    /// <summary>Waits for the tutorial's level, and checks that the player can use all of its board.</summary>
    private void AssertLevelBegins(TutorialType tutorial)
    {
        // Comparing the loaded level with the level's model matters, because the tutorial's own
        // board may still be there and ready when the tutorial ends.
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress && TileManager.boardReadyToPlay
            && !Game.IsPlayingTutorial && Game.tileManager?.loadedLevel == Game.LevelModel, 20));
        Assert.Equal(LevelOf(tutorial), Game.levelStats.levelNumber);
        // A tutorial may hide or lock cells. None of that may be left over in the level.
        Assert.All(Game.tileManager!.Cells, cell => Assert.True(cell is { IsShown: true, isLockTile: false }));
        // a boss may throw first
        Assert.True(Host.RunUntil(() => !InputBlockerController.IsInputBlocked(BlockerType.Board), 4));
    }

    /// <summary>
    /// A timeout reports the step that was showing, which tells where the robot got stuck.
    /// </summary>
    private void WaitForEnd(TutorialType tutorial) =>
        Assert.True(Host.RunUntil(() => Tutorials.IsTutorialFinished(tutorial), 60),
            $"{Tutorials.Showing?.stepCounter}");

    [Fact]
    public void Following_the_hand_wins_the_first_tutorial_without_a_mistake()
    {
        StartTutorial(TutorialType.Intro);
        var board = Game.tileManager!;
        bool isPictogramRevealed = false;
        // Has to listen before the robot begins, or the event could pass unnoticed.
        Game.Listen(board.PictogramRevealed, _ => isPictogramRevealed = true);
        FollowTheHand();
        WaitForEnd(TutorialType.Intro);
        // All three are needed: the picture was revealed, the board is solved to 100 percent, and
        // no mistake was made on the way.
        Assert.Equal((true, 100, 0), (isPictogramRevealed, board.PercentOfTableSolved(), Game.levelStats.mistakesMade));
        Host.Press(Key.Escape);
        // the game leads on by itself, so there is nothing to pause
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Dragging_over_too_many_cells_shows_which_ones_are_certain(bool marksFirst)
    {
        // Set before the tutorial starts, so that the whole of it runs in one of the two selection
        // modes.
        Player.TileSelectionActive = marksFirst;
        StartTutorial(TutorialType.First10X10);
        // At this step the certain cells in row 7 are columns 2 to 7. The first drag covers 1 to 7
        // and is refused, the second covers 2 to 8 and is accepted.
        FollowTheHandTo(5);
        var view = App.Root.Find<BoardView>()!;
        // begins a cell too early
        Host.Drag([.. Enumerable.Range(1, 7).Select(column => view.CellToScreen(new(7, column)))]);
        Host.Step(3);
        var hand = App.Root.Find<TutorialHandHelper>()!;
        // The step hasn't been passed. Instead the hand shows where the drag has to begin, at
        // column 2.
        Assert.Equal((true, view.CellToScreen(new(7, 2))), (hand.IsVisible, hand.ToScreenPosition(hand.startPos)));
        // ends a cell too late
        Host.Drag([.. Enumerable.Range(2, 8).Select(column => view.CellToScreen(new(7, column)))]);
        Assert.True(Host.RunUntil(() => Running.stepCounter == 6, 2));
        Host.Run(.4f);
        // The frame is help after a wrong attempt, so it must not be there before the player has
        // tried.
        Assert.Null(App.Root.Find<TileFrameHelper>());
        // Drags over the whole row of ten cells, which is more than can be known for certain.
        Host.Drag(view.CellToScreen(new(0, 0)), view.CellToScreen(new(0, 9)));
        Host.Step(3);
        var frame = App.Root.Find<TileFrameHelper>()!.Bounds;
        // Turns the frame's bounds back into columns by testing which cell positions lie inside.
        // The expected columns follow the overlap rule: a run of 8 in ten cells lies between 0 to
        // 7 and 2 to 9, so 2 to 7 are filled either way.
        Assert.Equal([2, 3, 4, 5, 6, 7], Enumerable.Range(0, 10).Where(column =>
            view.CellToScreen(new(0, column)) is var cell && frame.Contains(cell.X, cell.Y)));
        // Fills one cell first, so that the drag below starts on a filled one.
        Host.Click(view.CellToScreen(new(0, 2)));
        // also over cells that are already filled
        Host.Drag(view.CellToScreen(new(0, 2)), view.CellToScreen(new(0, 9)));
        Assert.True(Host.RunUntil(() => Running.stepCounter == 7, 2));
        Assert.Null(App.Root.Find<TileFrameHelper>());
    }

    /// <summary>The left button would fill the gap. That would be a mistake, so the tutorial ignores it.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void The_cross_tutorial_accepts_the_right_mouse_button_instead_of_the_switch(bool isRight)
    {
        StartTutorial(TutorialType.Cross);
        FollowTheHandTo(3);
        App.Input.Send(TouchPhase.Release, default);
        Host.Run(1);
        var gap = new Vector2Int(4, 2);
        // The same cell is clicked in both cases and only the button differs. The left click must
        // leave the cell unsolved without counting as a mistake, the right click must solve it.
        Host.Click(App.Root.Find<BoardView>()!.CellToScreen(gap), rightButton: isRight);
        Host.Run(1);
        Assert.Equal((isRight, 0), (Board[gap].IsSolved(), Game.levelStats.mistakesMade));
        Assert.Equal(isRight, Running.IsBoardFree);  // the player may finish the board alone
        // The robot has to reach the end from both states, with the gap crossed or still open.
        FollowTheHand();
        WaitForEnd(TutorialType.Cross);
    }

    /// <summary>A player who had only filled bubbles would believe that every bubble hides a filled cell.</summary>
    [Fact]
    public void The_bubble_tutorial_has_one_bubble_to_fill_and_one_to_cross()
    {
        StartTutorial(TutorialType.Bubble);
        // ToArray fixes the set now. A lazy query would run after the end, when solved cells may
        // no longer be of the bubble type.
        var bubbles = Board.Cells.Where(cell => cell.IsCurrentTileType(TileType.TileBubble)).ToArray();
        FollowTheHand();
        WaitForEnd(TutorialType.Bubble);
        // The order is that of the board's cells: the first bubble is to be filled, the second to
        // be crossed.
        Assert.Equal([true, false], bubbles.Select(cell => cell.ShouldBeFilled));
        Assert.All(bubbles, cell => Assert.Equal(TileState.Correct, cell.State));
    }

    [Fact]
    public void The_ice_boss_tutorial_freezes_a_cell_that_the_next_line_thaws()
    {
        StartTutorial(TutorialType.IceBoss);
        FollowTheHandTo(3);
        // Single also checks that exactly one cell is frozen at this step. The cell is kept, since
        // it can't be found by its type once it has thawed.
        var frozen = Board.Cells.Single(cell => cell.IsCurrentTileType(TileType.TileFrost));
        FollowTheHandTo(4);
        Assert.False(frozen.IsCurrentTileType(TileType.TileFrost));
    }

    [Fact]
    public void Zimo_stays_between_two_steps_of_the_ice_boss_tutorial()
    {
        StartTutorial(TutorialType.IceBoss);
        FollowTheHandTo(3);
        var speaker = App.Root.Find<ZiMoTutorialMessage>();
        FollowTheHandTo(4);
        // Compares the instance: a new message with the same look would mean that Zimo had left
        // and come back.
        Assert.Same(speaker, App.Root.Find<ZiMoTutorialMessage>());
    }

    [Fact]
    public void Zimo_stays_after_the_first_lesson_until_the_scene_changes()
    {
        StartTutorial(TutorialType.Intro);
        Host.Run(1.5f);
        Running.FinishTutorial();
        // The assertion sits inside the condition, so it is repeated at each check until the scene
        // change begins. A short absence in between fails the test too, which one look at the end
        // would miss.
        Assert.True(Host.RunUntil(() =>
        {
            Assert.NotNull(App.Root.Find<ZiMoTutorialMessage>());
            return ZimoSceneManager.Instance.SceneChangeInProgress;
        }));
    }

    /// <summary>A locked line would grey out the cells at which the hand points.</summary>
    [Theory, InlineData(3), InlineData(4)]
    public void No_line_can_be_locked_while_the_ice_boss_tutorial_points_at_cells(int step)
    {
        StartTutorial(TutorialType.IceBoss);
        FollowTheHandTo(step);
        // Row 2 can be locked at other times, as the next test shows, so it is the step that
        // prevents it here.
        Board.OnPairHolderTapped(Board.GetPairHolder(2, isRow: true));
        Assert.False(Board.lockController.Active);
    }

    /// <summary>The player couldn't unlock the line during the step, and couldn't do what the hand shows.</summary>
    [Theory, InlineData(3), InlineData(4)]
    public void A_line_that_is_locked_just_before_a_step_of_the_ice_boss_tutorial_is_unlocked(int step)
    {
        StartTutorial(TutorialType.IceBoss);
        var strip = Board.GetPairHolder(2, isRow: true);
        FollowTheHand();
        // Stops in the step before the wanted one, at a moment when the row can be tapped and the
        // board accepts input. Otherwise the tap below might do nothing.
        Assert.True(Host.RunUntil(() => Running.stepCounter == step - 1 && strip.IsInteractable
            && !InputBlockerController.IsInputBlocked(BlockerType.Board), 60));
        // From here the robot must not play on, so that the lock is the only thing the player
        // does.
        StopFollowing();
        Board.OnPairHolderTapped(strip);
        // Without this check the last assertion would also pass if the tap had never locked
        // anything.
        Assert.True(Board.lockController.Active);
        // The step before leads on by itself, since neither the robot nor the test makes another
        // move.
        Assert.True(Host.RunUntil(() => Running.stepCounter == step, 5));
        Assert.False(Board.lockController.Active);
    }

    [Theory, InlineData(TutorialType.ZodedeDariduriRework, 4), InlineData(TutorialType.RadizIvadure, 3)]
    public void The_light_on_an_event_counter_includes_what_the_move_has_brought(TutorialType tutorial, int step)
    {
        StartTutorial(tutorial);
        FollowTheHandTo(step);
        var counter = App.Root.Find<EventCounter>()!;
        var gain = counter.Find<Badge>()!;
        // The badge with the gain appears only some time after the step has begun, so the area
        // can't be compared at once.
        Assert.True(Host.RunUntil(() => gain.IsVisible, 3));
        // Gives the light one more frame after the badge has come into view.
        Host.Step();
        var layer = Running.Layer!;
        // The light's area is in the coordinates of the tutorial layer, so the badge's bounds are
        // converted to them first. The whole badge must lie inside, not only a part of it.
        Assert.True(layer.AreaOf(counter.Find<TutorialObject>()!).Contains(layer.LocalArea(gain.Bounds)));
    }

    /// <summary>
    /// In such a window the tools stand beside the board. The hand has to find both halves of the switch there.
    /// </summary>
    [Fact]
    public void A_tutorial_in_a_half_screen_window_uses_the_board_position_of_its_level()
    {
        App.Resize(958, 1040);
        StartTutorial(TutorialType.Cross);
        // Measured during the tutorial and compared at the end with the card in the level, so the
        // board must not jump when the level takes over.
        var boardArea = App.Root.Find<BoardView>()!.Up<Card>()!.Bounds;
        FollowTheHand();
        WaitForEnd(TutorialType.Cross);
        Assert.Equal(0, Game.levelStats.mistakesMade);
        AssertLevelBegins(TutorialType.Cross);
        Assert.Equal(boardArea, App.Root.Find<BoardView>()!.Up<Card>()!.Bounds);
    }

    /// <summary>This happens when a season begins in the middle of a level.</summary>
    [Fact]
    public void Scheduling_a_tutorial_again_does_not_disturb_the_running_one()
    {
        StartTutorial(TutorialType.Intro);
        // StartTutorial had marked this tutorial as completed. Making it due again must take
        // effect, as the last line checks, but must leave the running Intro alone until it ends.
        Tutorials.MakeDueAgain(TutorialType.TrialCosmetics);
        FollowTheHand();
        WaitForEnd(TutorialType.Intro);
        Assert.True(Tutorials.IsTutorialAvailable(TutorialType.TrialCosmetics));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_lives_tutorial_follows_the_shovel_tutorial_unless_old_ones_are_used(bool hasOldTutorials)
    {
        // Decides whether the lives tutorial follows, so it is set before anything starts.
        ConfigVariables.UseOldTutorials = hasOldTutorials;
        StartTutorial(TutorialType.BoosterShovel);
        FollowTheHand();
        WaitForEnd(TutorialType.BoosterShovel);
        // AssertLevelBegins can't be used here, because it waits until no tutorial is playing, and
        // the lives tutorial may come up over the level's board.
        Assert.True(Host.RunUntil(() => Board.loadedLevel == Game.LevelModel && TileManager.boardReadyToPlay, 20));
        Host.Step(3);
        // The pattern is false when no tutorial is showing, which is what the old tutorials lead
        // to.
        Assert.Equal(!hasOldTutorials, Tutorials.Showing is { Override: true });
        // The robot is still following the hand, so it also plays the lives tutorial to its end.
        // It must not be stopped before this wait.
        Assert.True(Host.RunUntil(() => Tutorials.Showing == null, 10));
        StopFollowing();
        Host.Run(1);
        AssertEverythingIsUsable();
    }

    [Fact]
    public void Lines_can_be_locked_in_the_level_after_the_lock_tutorial()
    {
        StartTutorial(TutorialType.Lock);
        Tutorials.Showing!.SkipTutorial();
        AssertLevelBegins(TutorialType.Lock);
        var board = Game.tileManager!;
        board.OnPairHolderTapped(board.PairHolders[0]);
        Assert.True(board.lockController.Active);
    }

    [Fact]
    public void A_tap_beside_the_board_does_not_unlock_the_line_in_the_lock_tutorial()
    {
        StartTutorial(TutorialType.Lock);
        // By the second step the robot has locked a line, which the tap must leave as it is.
        FollowTheHandTo(2);
        // A point near the edge of the board view, in the view's own coordinates, outside the
        // cells.
        Host.Click(App.Root.Find<BoardView>()!.ToScreen(new(4)));
        Assert.True(Board.lockController.Active);
    }

    [Fact]
    public void The_locked_line_stays_lit_after_a_mistake_in_it_was_explained()
    {
        StartTutorial(TutorialType.Lock);
        FollowTheHandTo(2);
        var locked = Board.PairHolders.Single(strip => strip.isLocked);
        var cell = locked.AllTiles[0];
        // Makes a mistake whatever the cell should be: the right button crosses a cell that should
        // be filled, and the left one fills a cell that should stay empty.
        Host.Click(App.Root.Find<BoardView>()!.CellToScreen(cell), rightButton: Board[cell].ShouldBeFilled);
        // Long enough for the explanation of the mistake to come and go, since the highlight has
        // to outlast it.
        Host.Run(5);
        Assert.Equal((1, true, true), (Game.levelStats.mistakesMade, locked.isLocked, locked.isHighlighted));
    }

    [Theory, InlineData(TutorialType.Lock, 1), InlineData(TutorialType.BoosterPaint, 2)]
    public void Enter_taps_the_number_at_which_the_tutorial_hand_points(TutorialType tutorial, int step)
    {
        StartTutorial(tutorial);
        FollowTheHandTo(step);
        Host.Run(1);
        Host.Press(Key.Enter);
        // A tutorial that has ended counts as well: Showing is then null, and null differs from
        // the step.
        Assert.True(Host.RunUntil(() => Tutorials.Showing?.stepCounter != step, 3));
    }

    [Theory, InlineData(TutorialType.Intro), InlineData(TutorialType.BoosterPaint)]
    public void The_tutorial_hand_rests_where_it_begins_to_touch_until_the_player_returns(TutorialType tutorial)
    {
        StartTutorial(tutorial);
        // In its first step Intro waits for a tap on Zimo's words. The hand has a cell to point at
        // from the second step on.
        if (tutorial == TutorialType.Intro) FollowTheHandTo(2);
        // No input arrives for this long, after which the hand should have come to rest.
        Host.Run(75);
        var hand = App.Root.Find<TutorialHandHelper>()!;
        // One frame wouldn't do, since a moving hand passes its starting point as well. It has to
        // stay there, fully opaque, for 60 frames in a row.
        for (int frame = 0; frame < 60; frame++)
        {
            Host.Step();
            Assert.Equal((1, hand.startPos), (hand.Opacity, hand.Translation));
        }
        var icon = hand.Find<Icon>()!;
        var placeOfRest = icon.Center;
        // Any input shows that the player is back, even a release without a touch before it. The
        // icon then has to leave its place within the limit.
        App.Input.Send(TouchPhase.Release, default);
        Assert.True(Host.RunUntil(() => icon.Center != placeOfRest, 1));
    }

    [Fact]
    public void No_praise_appears_behind_Zimos_words_in_the_endless_tutorial()
    {
        Tutorials.Init();
        // The endless tutorial belongs to no level, so it is started through its own mode and not
        // through StartTutorial.
        Game.StartEndlessLevel();
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        FollowTheHandTo(3);
        Assert.Null(App.Root.Find<TextCurveShape>());
    }

    [Fact]
    public void The_tutorial_hand_does_not_ask_for_a_booster_that_is_already_at_work()
    {
        StartTutorial(TutorialType.BoosterRockets);
        FollowTheHandTo(2);
        Host.Run(1);
        var hand = App.Root.Find<TutorialHandHelper>()!;
        // Makes sure that the hand was there before, or its absence at the end would prove
        // nothing.
        Assert.True(hand.IsVisible);
        Host.Click(hand.ToScreenPosition(hand.startPos));
        Assert.True(Game.boosterInUse);
        Assert.False(hand.IsVisible);
    }

    [Fact]
    public void The_tutorial_hand_follows_the_board_when_the_window_is_resized()
    {
        StartTutorial(TutorialType.Intro);
        FollowTheHand();
        Assert.True(Host.RunUntil(() => Tutorials.Showing?.stepCounter == 2));
        // The robot would otherwise carry out the second step, and the hand would no longer point
        // at the cell checked below.
        StopFollowing();
        Host.Run(1);
        App.Resize(960, 1280);
        Host.Run(1.5f);
        var (hand, board) = (App.Root.Find<TutorialHandHelper>()!, App.Root.Find<BoardView>()!);
        // The hand's start is converted to the screen and compared with where cell (3, 0) lies
        // after the resize, so a hand left at its old place fails.
        Assert.Equal(board.CellToScreen(new(3, 0)), hand.ToScreenPosition(hand.startPos));
        Assert.Single(App.Root.All<Zimo>(), zimo => zimo.IsVisible);
    }

    [Fact]
    public void Zimo_stays_visible_and_does_not_speak_again_while_the_window_is_resized()
    {
        StartTutorial(TutorialType.Soap);
        Host.Run(1.5f);
        // Zimo has already spoken once at the start. Clearing the list leaves only the sounds that
        // the resizing causes.
        App.Sound.Played.Clear();
        // Ten widths from 450 to 540, as when a window is dragged by its edge. The opacity is
        // checked after each, so that a short flicker is found as well.
        for (int width = 450; width < 550; width += 10)
        {
            App.Resize(width, 975);
            Host.Step(3);
            Assert.Equal(1, App.Root.All<Zimo>().Single(zimo => zimo.Name == "teacher").Parent!.Opacity);
        }
        Assert.DoesNotContain("GAMEPLAY_ZimoChat", App.Sound.Played);
        Host.Run(1.2f);
        Host.Click(App.Root.ActualSize / 2);
        // the tap for which the tutorial had asked before still leads on
        Assert.True(Host.RunUntil(() => Running.stepCounter == 2));
    }

    [Theory, MemberData(nameof(All))]
    public void Each_tutorial_leads_into_its_level(TutorialType tutorial) =>
        AssertLeadsIntoItsLevel(tutorial, cellByCell: false);

    /// <summary>Creatures and bosses react to a step of the tutorial, not to each touch.</summary>
    [Theory, MemberData(nameof(All))]
    public void Each_tutorial_can_be_finished_cell_by_cell(TutorialType tutorial) =>
        AssertLeadsIntoItsLevel(tutorial, cellByCell: true);

    [Theory, MemberData(nameof(All))]
    public void Each_tutorial_can_be_finished_by_keyboard(TutorialType tutorial)
    {
        StartTutorial(tutorial);
        // KeyHand takes the place of the robot that touches the screen, so each step must be
        // possible with keys alone.
        Assert.True(new KeyHand(Host).PlayUntil(() => Tutorials.IsTutorialFinished(tutorial), 90),
            $"{Tutorials.Showing?.stepCounter}");
    }

    [Theory, InlineData(TutorialType.Intro, 3), InlineData(TutorialType.BoosterPaint, 1)]
    public void The_keyboard_frame_starts_in_the_row_at_which_the_tutorial_points(TutorialType tutorial, int row)
    {
        StartTutorial(tutorial);
        FollowTheHandTo(2);
        // The first arrow key makes the frame appear. It must begin in column 0 of the row that
        // the step is about, which is the row in the test data.
        Host.Press(Key.Up);
        Assert.Equal(new(row, 0), App.Root.Find<BoardKeyboardInput>()!.VisibleCell);
    }

    /// <summary>When the tutorial asks for X, the key on the frame would be the wrong one.</summary>
    [Fact]
    public void The_key_hint_on_the_keyboard_frame_disappears_when_the_switch_appears()
    {
        StartTutorial(TutorialType.Cross);
        Host.Press(Key.Up);
        Host.Run(.5f);
        var keyHint = App.Root.Find<BoardKeyboardInput>()!.Find<KeyCap>()!;
        // Proves that the hint was visible at first, so that its opacity of 0 at the end means
        // something.
        Assert.Equal(1, keyHint.Opacity);
        // The switch appears with the third step. Playing there by keyboard keeps the frame in
        // use, so that it isn't hidden for lack of keys.
        Assert.True(new KeyHand(Host).PlayUntil(() => Tutorials.Showing!.stepCounter == 3, 30));
        Host.Run(1);
        Assert.Equal(0, keyHint.Opacity);
    }

    [Fact]
    public void Tab_selects_the_skip_button_while_a_tutorial_disables_the_menu_button()
    {
        StartTutorial(TutorialType.Cross);
        Assert.True(new KeyHand(Host).PlayUntil(() => Tutorials.Showing is { IsBoardFree: true }, 60));
        // the player may want to turn the music off
        Assert.True(GameCanvasManager.Current!.pauseMenuButton!.Touchable);
        // Produces the state in which the menu button is off, because at this point the tutorial
        // itself leaves it on. Tab then has to land on the skip button, and Enter must end the
        // tutorial.
        GameCanvasManager.Current.EnablePauseMenuButton(false);
        Host.Run(1);
        Host.Press(Key.Tab);
        Host.Press(Key.Enter);
        WaitForEnd(TutorialType.Cross);
    }

    [Fact]
    public void The_menu_opens_while_Zimo_waits_for_a_tap()
    {
        StartTutorial(TutorialType.Intro);
        Host.Run(2);
        var (menu, board) = (App.Root.Find<InGameOptionsUi>()!, App.Root.Find<BoardView>()!);
        Host.Tap(GameCanvasManager.Current!.pauseMenuButton!);
        Host.Run(1);
        Assert.Equal((true, 1), (menu.isOpen, Running.stepCounter));
        // The menu takes this first tap: it closes, but Zimo's step stays at 1 and the game stays
        // paused.
        Host.Tap(board);
        Host.Run(1);
        Assert.Equal((false, 1, true), (menu.isOpen, Running.stepCounter, Game.isGamePaused));
        // A popup that opens and closes in between must not end the pause that belongs to Zimo's
        // words.
        PopupManager.Instance.ShowPopupNow(PopupType.GamePause);
        Host.Run(1);
        PopupManager.Instance.CloseAllPopups();
        Host.Run(1);
        Assert.True(Game.isGamePaused);
        Host.Tap(board);
        Host.Run(1);
        // The tap leads on to step 2 without filling the cell that happens to lie under it.
        Assert.Equal((2, 0), (Running.stepCounter, Board.Cells.Count(cell => cell.IsSolved())));
    }

    /// <summary>
    /// Shared by the two tests that differ only in how the robot touches the board.
    /// </summary>
    private void AssertLeadsIntoItsLevel(TutorialType tutorial, bool cellByCell)
    {
        StartTutorial(tutorial);
        FollowTheHand(cellByCell);
        WaitForEnd(tutorial);
        AssertLevelBegins(tutorial);
        // The tutorial leads into its level but doesn't count as having won it, so the current
        // level is the one set at the start.
        Assert.Equal(LevelOf(tutorial) - 1, Game.currentLevel);
    }

    [Theory, MemberData(nameof(All))]
    public void Each_tutorial_can_be_skipped_and_gives_its_boosters_only_once(TutorialType tutorial)
    {
        StartTutorial(tutorial);
        // Kept in a variable because Showing may be empty or hold another tutorial after the tap,
        // and the second skip has to reach the same one.
        var runningTutorial = Tutorials.Showing!;
        Host.Run(.3f);
        Host.Tap(GameCanvasManager.Current!.skipTutButton!);
        // Skips a second time, as a double tap might. The boosters must not be given twice: one
        // gift is 3, so a repeated one would exceed the range below.
        runningTutorial.SkipTutorial();
        Assert.True(Tutorials.IsTutorialFinished(tutorial));
        foreach (var booster in TileManager.Boosters)
            Assert.InRange(Wallet.Get(booster), 0, 3);
        // Where skipping brings up a reward, its popup stands before the level, and the robot has
        // to tap it away.
        if (PopupManager.Instance.IsPopupOpened(PopupType.Reward)) FollowTheHand();
        AssertLevelBegins(tutorial);
    }

    [Fact]
    public void The_tutorial_board_does_not_move_before_it_is_hidden()
    {
        App.Resize(600, 800);
        StartTutorial(TutorialType.Intro);
        Host.Run(.5f);
        var card = App.Root.Find<BoardView>()!.Up<Card>()!;
        var positionBefore = card.Center;
        Tutorials.Showing!.SkipTutorial();
        // Watches for the one thing that must not happen, a card that is still visible at another
        // place, so the wait has to run out. Once hidden, the card may move.
        Assert.False(Host.RunUntil(() => card.IsVisible && card.Center != positionBefore, 3));
        // Without this the wait above would also run out if the card had simply stayed where it
        // was.
        Assert.False(card.IsVisible);
    }

    [Theory, InlineData(TutorialType.Intro), InlineData(TutorialType.NoMistake)]
    public void A_tutorial_that_was_left_starts_again_with_its_level(TutorialType tutorial)
    {
        StartTutorial(tutorial);
        // Puts something at stake, so that an empty row below is due to the tutorial and not to a
        // lack of stakes.
        Stakes.Instance.Add(StakeKind.TimedReward, () => new("wrapped-gift", "1"));
        // in a tutorial on a board of its own nothing is at stake
        Assert.Equal(Game.IsTutorial, new StakesRow().IsEmpty);
        Game.LevelQuit();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Host.Run(3);
        // Leaving has to clear all three, or the map would behave as if the tutorial were still
        // running.
        Assert.Equal((false, false, TutorialType.None), (Game.IsTutorial, Game.isGamePaused, Game.currentTutorial));
        Assert.False(Tutorials.IsTutorialFinished(tutorial));
        Assert.Empty(App.Input.BlockReasons);
        Game.StartLevel(Game.currentLevel);
        // Either kind will do: one on a board of its own, or one over the board of the level.
        Assert.True(Game.IsTutorial || Game.IsIngameTutorial);
    }

    [Fact]
    public void A_selected_booster_is_deselected_when_its_tutorial_is_skipped()
    {
        StartTutorial(TutorialType.BoosterShovel);
        FollowTheHand();
        // Waits until the robot has picked up the shovel but not used it yet, the state in which
        // the skip has to put it down.
        Assert.True(Host.RunUntil(() => Game.boosterActive == Consumable.BoosterShovel));
        Game.tileManager!.ActivateBooster(Consumable.BoosterShovel);  // a second tap doesn't put it down
        Assert.Equal(Consumable.BoosterShovel, Game.boosterActive);
        Tutorials.Showing!.SkipTutorial();
        AssertLevelBegins(TutorialType.BoosterShovel);
        int shovels = Wallet.Get(Consumable.BoosterShovel);
        // All 3 shovels of the gift are still there, so putting the booster down has not used one
        // up.
        Assert.Equal((Consumable.None, 3), (Game.boosterActive, shovels));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_tutorial_starts_again_after_a_kill_unless_it_was_over(bool isOver)
    {
        Player.AcceptTC();
        StartTutorial(TutorialType.BoosterShovel);
        if (isOver) Tutorials.Showing!.SkipTutorial();
        Host.Step(2);

        KillAndRestart();
        Tutorials.Init();
        Game.StartLevel(Game.currentLevel);
        int shovels = Wallet.Get(Consumable.BoosterShovel);
        // The gift and the end of the tutorial go together. After a skip, 3 shovels were saved and
        // no tutorial comes. Otherwise there are none, and the tutorial starts again.
        Assert.Equal((isOver ? 3 : 0, !isOver), (shovels, Game.IsTutorial));
    }

    [Fact]
    public void A_mistake_highlights_the_clue_that_it_contradicts()
    {
        StartTutorial(TutorialType.Cross);
        FollowTheHand();
        // Only on a free board can the player make a mistake, since earlier steps ignore a wrong
        // touch.
        Assert.True(Host.RunUntil(() => Tutorials.Showing is { IsBoardFree: true }, 30));
        StopFollowing();
        var board = Game.tileManager!;
        // Fills cell (2, 0), which should stay empty. Both row 2 and column 0 run through it, but
        // only the clue of column 0 may light up.
        Host.Click(App.Root.Find<BoardView>()!.CellToScreen(new(2, 0)));
        Host.Step(2);
        var highlighted = Assert.Single(board.PairHolders, strip => strip.isHighlighted);
        Assert.Equal(board.GetPairHolder(0, isRow: false), highlighted);
        Host.Run(4);
        // The highlight is an explanation and has to go out by itself.
        Assert.DoesNotContain(board.PairHolders, strip => strip.isHighlighted);
    }

    [Theory, InlineData(TutorialType.Hedge), InlineData(TutorialType.TwoLives)]
    public void A_tutorial_is_skipped_only_if_the_player_confirms_the_question(TutorialType tutorial)
    {
        StartTutorial(tutorial);
        // The order matters: play leaves the tutorial running, so the question can be asked again,
        // while skip ends it.
        foreach (string choice in new[] { "play", "skip" })
        {
            SkipConfirmationMessage.ShowMessageConfirmation();
            Host.Run(.5f);
            Host.Tap(App.Root.Find<SkipConfirmationMessage>()!.Find<Button>(choice)!);
            Host.Run(.5f);
            Assert.Null(App.Root.Find<SkipConfirmationMessage>());
            Assert.Equal(choice == "skip", Tutorials.IsTutorialFinished(tutorial));
        }
        AssertLevelBegins(tutorial);
    }
}
