/// <summary>Goes through the lessons as a player does, with a robot that does only what the hand shows.</summary>
public class LessonTests : LessonTest
{
    /// <summary>
    /// The lesson must have a row in the configuration. The number there is one higher than the
    /// game's currentLevel.
    /// </summary>
    private static int LevelOf(TutorialType lesson) =>
        Lessons.GetConfig().Find(row => row.tutorialType == lesson)!.level;

    /// <summary>
    /// The cases are collected before a test has a game of its own, so a short-lived one is started
    /// just to read the configuration. NonStop is left out, as it begins in an endless level and
    /// not at a level of its own.
    /// </summary>
    public static TheoryData<TutorialType> All
    {
        get
        {
            using var host = new HeadlessHost(new App(Files.FindAssets()));
            return [.. Lessons.GetConfig().Select(row => row.tutorialType).Where(type => type != TutorialType.NonStop)];
        }
    }

    /// <summary>Opens a lesson at its level, for a player who has had all others.</summary>
    private void Open(TutorialType lesson)
    {
        // For a lesson at level 8, for example, currentLevel becomes 7. The same shift is checked
        // again when the lesson has led into its level.
        int level = LevelOf(lesson);
        Lessons.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>().Where(other => other != lesson)];
        Lessons.Init();
        Player.Levels.currentLevel = level - 1;
        Player.Levels.Save();
        // A lesson that bears the name of an event needs that event to be running, so it is begun
        // before the level starts.
        if (Enum.TryParse<EventName>($"{lesson}", out var its)) EventTest.BeginForYears(its);
        if (lesson == TutorialType.TrialCosmetics) SeasonPassTests.BeginWithLoan();
        Game.StartLevel(level - 1);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        // Returns only when the first step is showing, so tests can touch or skip the lesson at
        // once.
        Assert.True(Host.RunUntil(() => Lessons.Showing?.stepCounter == 1));
        Assert.Equal(lesson, Game.currentTutorial);
    }

    /// <summary>Waits for the lesson's level, and checks that the player can use all of its board.</summary>
    private void LevelBegins(TutorialType lesson)
    {
        // The board is ready during a lesson, too. That the loaded level is the game's own tells
        // the real level from the lesson's board.
        Assert.True(Host.RunUntil(() => !ZimoSceneManager.Instance.SceneChangeInProgress && TileManager.boardReadyToPlay
            && !Game.IsPlayingTutorial && Game.tileManager?.loadedLevel == Game.LevelModel, 20));
        Assert.Equal(LevelOf(lesson), Game.levelStats.levelNumber);
        Assert.All(Game.tileManager!.Cells, cell => Assert.True(cell is { Shown: true, isLockTile: false }));
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
    }

    /// <summary>
    /// Only waits: the robot or the test itself must already be playing. The step in the message
    /// tells where the lesson got stuck.
    /// </summary>
    private void Ends(TutorialType lesson) =>
        Assert.True(Host.RunUntil(() => Lessons.IsTutorialFinished(lesson), 60), "" + Lessons.Showing?.stepCounter);

    [Fact]
    public void Who_only_follows_the_hand_wins_the_first_picture_without_a_mistake()
    {
        Open(TutorialType.Intro);
        var board = Game.tileManager!;
        bool seen = false;
        // The picture is revealed in passing, so a listener has to be there before the robot
        // begins.
        Game.Listen(board.PictogramRevealed, _ => seen = true);
        FollowTheHand();
        Ends(TutorialType.Intro);
        Assert.Equal((true, 100, 0), (seen, board.PercentOfTableSolved(), Game.levelStats.mistakesMade));
        Host.Press(Key.Escape);
        // the game leads on by itself, so there is nothing to pause
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
    }

    /// <summary>
    /// Each slide is wrong in another way. The lesson must answer with a hint and stay in its step
    /// until the sure cells are filled.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Whoever_slides_over_the_whole_row_is_shown_which_cells_are_sure(bool marksFirst)
    {
        Player.TileSelectionActive = marksFirst;
        Open(TutorialType.First10X10);
        FollowTheHandTo(5);
        var view = App.Root.Find<BoardView>()!;
        // begins a cell too early
        Host.Drag([.. Enumerable.Range(1, 7).Select(column => view.OnScreen(new(7, column)))]);
        // The slide went over columns 1 to 7. The hand must now start at column 2, the first of
        // the cells that are wanted.
        Host.Step(3);
        var hand = App.Root.Find<TutorialHandHelper>()!;
        Assert.Equal((true, view.OnScreen(new(7, 2))), (hand.Shown, hand.ToTouch(hand.startPos)));
        Host.Drag([.. Enumerable.Range(2, 8).Select(column => view.OnScreen(new(7, column)))]);  // ends a cell too late
        Assert.True(Host.RunUntil(() => Running.stepCounter == 6, 2));
        Host.Run(.4f);
        Assert.Null(App.Root.Find<TileFrameHelper>());
        // Sliding over all ten cells fills nothing for certain, so a frame has to show which ones
        // are meant.
        Host.Drag(view.OnScreen(new(0, 0)), view.OnScreen(new(0, 9)));
        Host.Step(3);
        var frame = App.Root.Find<TileFrameHelper>()!.Bounds;
        // Turns the frame back into columns by asking which points of the row lie in it. The
        // answer must be exactly 2 to 7.
        Assert.Equal([2, 3, 4, 5, 6, 7], Enumerable.Range(0, 10).Where(column =>
            view.OnScreen(new(0, column)) is var cell && frame.Contains(cell.X, cell.Y)));
        Host.Drag(view.OnScreen(new(0, 2)));
        Host.Drag(view.OnScreen(new(0, 2)), view.OnScreen(new(0, 9)));  // also over cells that are already filled
        Assert.True(Host.RunUntil(() => Running.stepCounter == 7, 2));
        Assert.Null(App.Root.Find<TileFrameHelper>());
    }

    /// <summary>The left button would fill the gap. That would be a mistake, so the lesson ignores it.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Who_crosses_the_gap_with_the_right_mouse_button_needs_no_switch_for_it(bool isRight)
    {
        // Step 3 is where the gap has to be crossed. The robot is brought there first.
        Open(TutorialType.Cross);
        FollowTheHandTo(3);
        // Lifts the robot's finger, so that the drag below begins as a touch of its own.
        App.Input.Send(Phase.Release, default);
        Host.Run(1);
        var gap = new Vector2Int(4, 2);
        Host.Drag(isRight, App.Root.Find<BoardView>()!.OnScreen(gap));
        Host.Run(1);
        // With the right button the cell is solved. With the left one it stays open, and no
        // mistake is counted, so the lesson can still be finished by the robot.
        Assert.Equal((isRight, 0), (Board[gap].IsSolved(), Game.levelStats.mistakesMade));
        Assert.Equal(isRight, Running.IsBoardFree);                    // the player may finish the board alone
        FollowTheHand();
        Ends(TutorialType.Cross);
    }

    /// <summary>A player who had only filled bubbles would believe that every bubble hides a filled cell.</summary>
    [Fact]
    public void In_the_lesson_about_bubbles_one_is_filled_and_one_is_crossed()
    {
        Open(TutorialType.Bubble);
        // The cells are kept before the lesson starts, because afterwards they may no longer be
        // found by their type.
        var bubbles = Board.Cells.Where(cell => cell.IsCurrentTileType(TileType.TileBubble)).ToArray();
        FollowTheHand();
        Ends(TutorialType.Bubble);
        Assert.Equal([true, false], bubbles.Select(cell => cell.ShouldBeFilled));
        Assert.All(bubbles, cell => Assert.Equal(TileState.Correct, cell.State));
    }

    [Fact]
    public void In_its_lesson_the_ice_giant_freezes_a_cell_and_the_line_beside_thaws_it()
    {
        Open(TutorialType.IceBoss);
        FollowTheHandTo(3);
        // Single also demands that no more than one cell is frozen. The same cell is then watched
        // over the next step, in which it has to thaw.
        var frozen = Board.Cells.Single(cell => cell.IsCurrentTileType(TileType.TileFrost));
        FollowTheHandTo(4);
        Assert.False(frozen.IsCurrentTileType(TileType.TileFrost));
    }

    /// <summary>
    /// In such a window the tools stand beside the board. The hand has to find both halves of the switch there.
    /// </summary>
    [Fact]
    public void In_half_a_screen_a_lesson_is_played_where_the_level_will_stand()
    {
        App.Resize(958, 1040);
        Open(TutorialType.Cross);
        // Where the card lies in the lesson is compared with its place in the level, so the board
        // may not jump from one to the other.
        var place = App.Root.Find<BoardView>()!.Up<Card>()!.Bounds;
        FollowTheHand();
        Ends(TutorialType.Cross);
        Assert.Equal(0, Game.levelStats.mistakesMade);
        LevelBegins(TutorialType.Cross);
        Assert.Equal(place, App.Root.Find<BoardView>()!.Up<Card>()!.Bounds);
    }

    /// <summary>This happens when a season begins in the middle of a level.</summary>
    [Fact]
    public void A_lesson_that_is_due_once_more_leaves_the_one_that_runs_as_it_is()
    {
        // The second lesson is asked for while the first is running. It must wait, and still be
        // available after the first has ended as usual.
        Open(TutorialType.Intro);
        Lessons.TeachAgain(TutorialType.TrialCosmetics);
        FollowTheHand();
        Ends(TutorialType.Intro);
        Assert.True(Lessons.IsTutorialAvailable(TutorialType.TrialCosmetics));
    }

    [Theory, InlineData(true), InlineData(false)]
    public void After_the_shovel_comes_what_a_mistake_costs(bool hasOldTutorials)
    {
        // With the old tutorials nothing follows in the level. Without them, a lesson over the
        // level's own board comes next.
        ConfigVariables.UseOldTutorials = hasOldTutorials;
        Open(TutorialType.BoosterShovel);
        FollowTheHand();
        Ends(TutorialType.BoosterShovel);
        Assert.True(Host.RunUntil(() => Board.loadedLevel == Game.LevelModel && TileManager.boardReadyToPlay, 20));
        Host.Step(3);
        Assert.Equal(!hasOldTutorials, Lessons.Showing is { Override: true });
        // The robot still follows the hand here, and so plays this second lesson, if there is one.
        // It is stopped only afterwards.
        Assert.True(Host.RunUntil(() => Lessons.Showing == null, 10));
        StopFollowing();
        Host.Run(1);
        AllIsFree();
    }

    [Fact]
    public void What_a_lesson_teaches_works_in_its_level()
    {
        // The lesson is skipped, so the lock has to work in the level even for a player who never
        // saw it used.
        Open(TutorialType.Lock);
        Lessons.Showing!.SkipTutorial();
        LevelBegins(TutorialType.Lock);
        var board = Game.tileManager!;
        board.OnPairHolderTapped(board.PairHolders[0]);
        Assert.True(board.lockController.Active);
    }

    [Fact]
    public void A_tap_beside_the_cells_doesnt_free_the_line_of_which_the_lesson_speaks()
    {
        Open(TutorialType.Lock);
        FollowTheHandTo(2);
        // The touch lands on the view but on none of its cells. It must not count as leaving the
        // line.
        Host.Drag(App.Root.Find<BoardView>()!.ToScreen(new(4)));
        Assert.True(Board.lockController.Active);
    }

    [Theory, InlineData(TutorialType.Lock, 1), InlineData(TutorialType.BoosterPaint, 2)]
    public void A_key_taps_the_number_at_which_the_hand_points(TutorialType lesson, int step)
    {
        Open(lesson);
        FollowTheHandTo(step);
        // No arrow is pressed before Enter, so the key has to aim at the hand's target by itself.
        Host.Run(1);
        Host.Press(Key.Enter);
        Assert.True(Host.RunUntil(() => Lessons.Showing?.stepCounter != step, 3));
    }

    [Fact]
    public void The_hand_follows_the_board_when_the_window_changes()
    {
        Open(TutorialType.Intro);
        FollowTheHand();
        Assert.True(Host.RunUntil(() => Lessons.Showing?.stepCounter == 2));
        // The robot must stop, or it would go on to further steps while the window changes.
        StopFollowing();
        Host.Run(1);
        App.Resize(960, 1280);
        Host.Run(1.5f);
        var (hand, board) = (App.Root.Find<TutorialHandHelper>()!, App.Root.Find<BoardView>()!);
        // The hand has to start at the cell (3,0) in its new place, not where that cell was
        // before.
        Assert.Equal(board.OnScreen(new(3, 0)), hand.ToTouch(hand.startPos));
        Assert.Single(App.Root.All<Zimo>(), zimo => zimo.Shown);
    }

    /// <summary>
    /// Ten widths from 450 to 540 follow each other with only three frames between them, as when an
    /// edge is dragged.
    /// </summary>
    [Fact]
    public void While_an_edge_of_the_window_is_dragged_the_teacher_stands_and_says_nothing_anew()
    {
        Open(TutorialType.Soap);
        Host.Run(1.5f);
        // Forgets the greeting at the start of the lesson, so that any chat found later comes from
        // the changes in size.
        App.Sound.Played.Clear();
        for (int width = 450; width < 550; width += 10)
        {
            App.Resize(width, 975);
            Host.Step(3);
            Assert.Equal(1, App.Root.All<Zimo>().Single(zimo => zimo.Name == "teacher").Parent!.Opacity);
        }
        Assert.DoesNotContain("GAMEPLAY_ZimoChat", App.Sound.Played);
        Host.Run(1.2f);
        Host.Drag(App.Root.Extent / 2);
        // the tap for which the lesson had asked before still leads on
        Assert.True(Host.RunUntil(() => Running.stepCounter == 2));
    }

    [Theory, MemberData(nameof(All))]
    public void Each_lesson_leads_into_its_level(TutorialType lesson) => LeadsIntoItsLevel(lesson, cellByCell: false);

    /// <summary>Creatures and bosses react to a step of the lesson, not to each touch.</summary>
    [Theory, MemberData(nameof(All))]
    public void Also_who_lifts_the_finger_after_each_cell_finds_the_end(TutorialType lesson) =>
        LeadsIntoItsLevel(lesson, cellByCell: true);

    /// <summary>
    /// The robot for keys takes the place of the finger, and each lesson must be finished within 90
    /// seconds.
    /// </summary>
    [Theory, MemberData(nameof(All))]
    public void Who_has_no_mouse_does_by_keys_what_the_hand_shows(TutorialType lesson)
    {
        Open(lesson);
        Assert.True(new KeyHand(Host).PlayUntil(() => Lessons.IsTutorialFinished(lesson), 90),
            $"{Lessons.Showing?.stepCounter}");
    }

    [Theory, InlineData(TutorialType.Intro, 3), InlineData(TutorialType.BoosterPaint, 1)]
    public void The_frame_of_the_keys_begins_in_the_row_to_which_the_lesson_points(TutorialType lesson, int row)
    {
        Open(lesson);
        FollowTheHandTo(2);
        // The first arrow only brings the frame up, so its place is still where it begins: column
        // 0 of the row in question.
        Host.Press(Key.Up);
        Assert.Equal(new(row, 0), App.Root.Find<BoardKeys>()!.Cell);
    }

    /// <summary>When the lesson asks for X, the key on the frame would be the wrong one.</summary>
    [Fact]
    public void The_frame_shows_its_key_until_there_is_a_switch_that_does()
    {
        Open(TutorialType.Cross);
        Host.Press(Key.Up);
        Host.Run(.5f);
        var sign = App.Root.Find<BoardKeys>()!.Find<KeyCap>()!;
        Assert.Equal(1, sign.Opacity);
        // Plays by keys up to step 3, where the lesson has its switch. The sign on the frame must
        // then have faded out.
        Assert.True(new KeyHand(Host).PlayUntil(() => Lessons.Showing!.stepCounter == 3, 30));
        Host.Run(1);
        Assert.Equal(0, sign.Opacity);
    }

    [Fact]
    public void While_a_lesson_holds_the_menu_tab_leads_to_the_way_out_of_it()
    {
        Open(TutorialType.Cross);
        Assert.True(new KeyHand(Host).PlayUntil(() => Lessons.Showing is { IsBoardFree: true }, 60));
        // the player may want to turn the music off
        Assert.True(GameCanvasManager.Current!.pauseMenuButton!.Touchable);
        // With the menu locked, the way to skip is what remains for Tab. Enter then ends the
        // lesson.
        GameCanvasManager.Current.EnablePauseMenuButton(false);
        Host.Run(1);
        Host.Press(Key.Tab);
        Host.Press(Key.Enter);
        Ends(TutorialType.Cross);
    }

    /// <summary>
    /// Shared by both ways of touching: sliding over several cells at once, and lifting the finger
    /// after each.
    /// </summary>
    private void LeadsIntoItsLevel(TutorialType lesson, bool cellByCell)
    {
        Open(lesson);
        FollowTheHand(cellByCell);
        Ends(lesson);
        LevelBegins(lesson);
        Assert.Equal(LevelOf(lesson) - 1, Game.currentLevel);
    }

    [Theory, MemberData(nameof(All))]
    public void Each_lesson_can_be_skipped_and_pays_once(TutorialType lesson)
    {
        Open(lesson);
        var running = Lessons.Showing!;
        Host.Run(.3f);
        // Skips twice, by the button and by a direct call. A lesson that gives three boosters
        // would leave six if it paid both times.
        Host.Tap(GameCanvasManager.Current!.skipTutButton!);
        running.SkipTutorial();
        Assert.True(Lessons.IsTutorialFinished(lesson));
        foreach (var booster in TileManager.Boosters)
            Assert.InRange(Wallet.Get(booster), 0, 3);
        // A reward may lie over the screen and hold up the level. The robot taps it away.
        if (PopupManager.Instance.IsPopupOpened(PopupType.Reward)) FollowTheHand();
        LevelBegins(lesson);
    }

    [Fact]
    public void The_board_of_a_lesson_stays_where_it_lies_until_it_is_out_of_sight()
    {
        App.Resize(600, 800);
        Open(TutorialType.Intro);
        Host.Run(.5f);
        var card = App.Root.Find<BoardView>()!.Up<Card>()!;
        var before = card.Center;
        Lessons.Showing!.SkipTutorial();
        // Fails as soon as the card moves while it can still be seen. Three seconds must pass
        // without that, after which it has to be hidden.
        Assert.False(Host.RunUntil(() => card.Shown && card.Center != before, 3));
        Assert.False(card.Shown);
    }

    [Theory, InlineData(TutorialType.Intro), InlineData(TutorialType.NoMistake)]
    public void A_lesson_that_was_left_comes_again(TutorialType lesson)
    {
        Open(lesson);
        Stakes.Instance.Add(StakeKind.TimedReward, () => new("wrapped-gift", "1"));
        // in a lesson on a board of its own nothing is at stake
        Assert.Equal(Game.IsTutorial, new StakesRow().IsEmpty);
        // Leaves in the same way as the pause menu's exit to the map would be played here: quit
        // first, then change the scene. Nothing of the lesson may remain, and it must not count as
        // finished.
        Game.LevelQuit();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Host.Run(3);
        Assert.Equal((false, false, TutorialType.None), (Game.IsTutorial, Game.isGamePaused, Game.currentTutorial));
        Assert.False(Lessons.IsTutorialFinished(lesson));
        Assert.Empty(App.Input.Blocks);
        Game.StartLevel(Game.currentLevel);
        // One of the two lessons has a board of its own and the other runs within the level, so
        // either sign is accepted.
        Assert.True(Game.IsTutorial || Game.IsIngameTutorial);
    }

    [Fact]
    public void A_booster_that_was_in_the_hand_is_put_down_when_its_lesson_is_skipped()
    {
        Open(TutorialType.BoosterShovel);
        FollowTheHand();
        // Waits for the moment at which the robot has taken the shovel but not yet used it.
        Assert.True(Host.RunUntil(() => Game.boosterActive == Consumable.BoosterShovel));
        Game.tileManager!.ActivateBooster(Consumable.BoosterShovel);                // a second tap doesn't put it down
        Assert.Equal(Consumable.BoosterShovel, Game.boosterActive);
        Lessons.Showing!.SkipTutorial();
        LevelBegins(TutorialType.BoosterShovel);
        int shovels = Wallet.Get(Consumable.BoosterShovel);
        // The hand is empty again, and the player has the full three shovels, so the one that was
        // held isn't lost.
        Assert.Equal((Consumable.None, 3), (Game.boosterActive, shovels));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void A_killed_game_begins_with_the_lesson_unless_it_was_over(bool isOver)
    {
        Player.AcceptTC();
        Open(TutorialType.BoosterShovel);
        if (isOver) Lessons.Showing!.SkipTutorial();
        // Gives the game two frames before it is killed.
        Host.Step(2);

        KillAndStart();
        Lessons.Init();
        Game.StartLevel(Game.currentLevel);
        int shovels = Wallet.Get(Consumable.BoosterShovel);
        // A finished lesson has paid its three shovels and doesn't return. An unfinished one has
        // paid nothing and begins again.
        Assert.Equal((isOver ? 3 : 0, !isOver), (shovels, Game.IsTutorial));
    }

    /// <summary>
    /// Uses the part of the lesson in which the board is free, with the robot stopped, so that the
    /// mistake is the only touch.
    /// </summary>
    [Fact]
    public void A_mistake_lights_up_the_number_that_it_breaks()
    {
        Open(TutorialType.Cross);
        FollowTheHand();
        Assert.True(Host.RunUntil(() => Lessons.Showing is { IsBoardFree: true }, 30));
        StopFollowing();
        var board = Game.tileManager!;
        Host.Drag(App.Root.Find<BoardView>()!.OnScreen(new(2, 0)));
        Host.Step(2);
        var lit = Assert.Single(board.PairHolders, strip => strip.isHighlighted);
        // The wrong cell lies in row 2 and column 0, and it is the column's number that must light
        // up, alone. Four seconds later it has to be dark again.
        Assert.Equal(board.GetPairHolder(0, isRow: false), lit);
        Host.Run(4);
        Assert.DoesNotContain(board.PairHolders, strip => strip.isHighlighted);
    }

    [Theory, InlineData(TutorialType.Hedge), InlineData(TutorialType.TwoLives)]
    public void Skipping_may_ask_first(TutorialType lesson)
    {
        Open(lesson);
        // "play" comes first, as it must leave the lesson running for the second round. "skip"
        // then ends it.
        foreach (string choice in new[] { "play", "skip" })
        {
            SkipConfirmationMessage.ShowMessageConfirmation();
            Host.Run(.5f);
            Host.Tap(App.Root.Find<SkipConfirmationMessage>()!.Find<Button>(choice)!);
            Host.Run(.5f);
            Assert.Null(App.Root.Find<SkipConfirmationMessage>());
            Assert.Equal(choice == "skip", Lessons.IsTutorialFinished(lesson));
        }
        LevelBegins(lesson);
    }
}
