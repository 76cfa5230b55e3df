/*
 * Plays the block puzzle event through its popups, scene and controller, with simulated touches
 * and keys and a clock that the tests set. Begin announces an event, a run is started through a
 * popup, Blocks.StartRun or Game.StartZimodokuLevel, StartGame waits for the shapes, and
 * PlayToTheEnd drags them into the box until the game is lost. Tests of the game alone skip Begin.
 * The tests share the wallet, the event's saved data and the level statistics, which is why many
 * of them compare the board, Data, Jello and Coins after the same step.
 */
using Newtonsoft.Json.Linq;

/// <summary>The event with the block puzzle, whose board is a toy box. Played by touches.</summary>
public sealed class ZimodokuTests : EventTestBase
{
    /// <summary>
    /// These properties look their object up at each use. That matters after KillAndRestart and
    /// after a change of scene, when a reference kept from before could be outdated.
    /// </summary>
    private static ZimodokuEventController Blocks => Event<ZimodokuEventController>();
    private static ZimodokuEventPlayerData Data => Blocks.PlayerData;
    private static int Jello => Wallet.Get(Consumable.ZimodokuJello);
    private SceneGameZimodoku? Scene => App.Root.Find<SceneGameZimodoku>();

    /// <summary>
    /// Announcing the same version again, as after a restart, continues the run with its points. A
    /// higher version waits until the old run is finished.
    /// </summary>
    private void Begin(int version = 1, double hours = 50, bool hasFreeGame = false, params int[] prizePoints)
    {
        // Only the first call sets the clock. A later Begin keeps the time that the test has moved
        // forward, for example past the end of the run.
        if (Now == default) Now = new(2026, 3, 6, 12, 0, 0, DateTimeKind.Utc);
        Player.SetLevelAndChapter(TenByTenLevel - 1, false);
        Player.Settings.onboardingCompleted = true;
        // Each prize pays as many coins as its RequiredRank, so the sum of coins tells which
        // prizes were paid. The ranks add up: with 100, 200 and 400 the prizes are reached at 100,
        // 300 and 700 points.
        Announce(EventName.Zimodoku, Config(version, hours, new
        {
            JelloCostToPlay = 3, RegularLevelJelloReward = 1, FreeAttempt = hasFreeGame, CoinsForRewind = 200,
            CoinsForRewindIncrement = 100, AdWatchJelloReward = 3, AdRewindCooldownMinutes = 15,
            Prizes = prizePoints.Select(points => new
            {
                RequiredRank = points, Rewards = new[] { new { type = Coin, amount = points } },
            }),
        }));
    }

    private void StartGame(bool knowsRules = true)
    {
        // Has to happen before the wait, or the lesson could start instead of the game. The
        // lesson's lone shape also satisfies the wait below, so tests that leave the lesson wait
        // for more than one shape afterwards.
        if (knowsRules) Player.Tutorials.Complete(TutorialType.Zimodoku);
        Assert.True(Host.RunUntil(() => Scene?.Board.Shapes.activeShapes.Count > 0));
        Host.Run(1);
    }

    /// <summary>Lays shape after shape by finger, until nothing fits or the condition holds.</summary>
    private void PlayToTheEnd(Func<bool>? isDone = null)
    {
        // The condition is checked before each shape, so a game can be left half played. Without
        // it, the loop ends when FindBestPlace returns null.
        while (isDone?.Invoke() != true
            && BlockPlayer.FindBestPlace(Scene!.Board, isCareful: false) is var (shape, row, to))
        {
            int before = Scene.Board.CurrentScore;
            var move = Scene.Start(BlockPlayer.DragToPlace(Scene, shape, row, to));
            Assert.True(Host.RunUntil(() => move.Ended));
            Host.Run(.3f);
            // A placed shape scores at least one point, so a drag that missed its cells fails here
            // instead of repeating for ever.
            Assert.True(Scene.Board.CurrentScore > before);
        }
    }

    [Fact]
    public void A_lost_game_can_be_continued_and_its_points_win_a_prize()
    {
        // The first prize is within reach of one game and the second is not. The 4 jello pay for
        // one game at 3, which leaves 1.
        Begin(prizePoints: [60, 5000]);
        Wallet.Increase([new(Consumable.ZimodokuJello, 4), new(Consumable.Coin, 500)], "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuEvent);
        Assert.True(Host.RunUntil(() => App.Root.Find<JelloTutorial>()?.Find<TapAnywhere>() != null));
        // the tutorial has darkened the screen: this tap only ends the tutorial
        Host.Tap(WaitForPopup<ZimodokuEventPopup>().Find<Button>("play")!);
        Assert.Null(App.Root.Find<JelloTutorial>());
        Host.Run(.5f);
        TapIn<ZimodokuEventPopup>("play");
        StartGame();
        Assert.Equal(1, Jello);
        PlayToTheEnd();
        int points = Scene!.Board.CurrentScore;
        // The points reach the event's data and the level statistics while the game is still
        // undecided, not only when the player quits.
        Assert.Equal((points, points), (Data.score, Game.levelStats.score));
        int coins = Coins;
        TapIn<ZimodokuLevelFailedPopup>("continue");
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        Assert.Equal((coins - 200, 1), (Coins, Game.levelStats.extraLivesPaid));
        // A continued game deals three single blocks. Since it was lost with free cells left, all
        // three can be laid, hence the 3 further points expected below.
        Assert.All(Scene.Board.Shapes.activeShapes, shape => Assert.Equal(1, shape.numberOfBlocks));
        Host.Run(1);
        PlayToTheEnd();
        Assert.True(Scene.Board.CurrentScore >= points + 3);
        WaitForPopup<ZimodokuLevelFailedPopup>();
        // One continue was bought, so the next costs 200 + 100.
        Assert.Equal(300, Game.GetRewindPrice());
        TapIn<ZimodokuLevelFailedPopup>("quit");
        WaitForPopup<RewardPopup>();
        // Quitting pays the prize for 60 points. The 200 coins for the continue stay spent, and
        // the prize for 5000 is still open.
        Assert.Equal((coins - 200 + 60, 1), (Coins, Data.rewardsCollected));
    }

    [Fact]
    public void The_clock_stops_beneath_a_menu_however_early_it_is_opened()
    {
        Player.Tutorials.Complete(TutorialType.Zimodoku);
        Game.StartZimodokuLevel();
        // The button is tapped as soon as it exists, again and again, until the menu opens.
        // StartGame would be wrong here, because it lets the game run for a second first.
        Assert.True(Host.RunUntil(() =>
        {
            if (Scene?.Find<RoundButton>("pause") is { } gear) Host.Tap(gear);
            return Game.isIngameOptionsShowing;
        }));
        // Three seconds pass beneath the menu, and none of them may be counted as time played.
        Host.Run(3);
        Assert.Equal((true, 0), (Game.isGamePaused, Game.levelStats.timePlayed));
    }

    [Fact]
    public void A_shape_dropped_outside_the_box_or_beneath_a_popup_returns_to_the_tray()
    {
        Game.StartZimodokuLevel();
        StartGame();
        var table = Scene!.Find<BlockTable>()!;
        BlockShape[] shapes = [.. table.All<BlockShape>()];
        var homePosition = shapes[0].Center;
        // Leaves the shape in the hand, so each caller decides how the drag ends. The step after
        // the press lets the game take the shape before the finger moves, and the offset makes up
        // for the shape floating above the finger.
        void Carry(BlockShape shape)
        {
            App.Input.Send(TouchPhase.Press, shape.Center);
            Host.Step();
            App.Input.Send(TouchPhase.Drag, table.Box.CenterOf(4, 4) + new Vector2(0, shape.HeightAboveFinger));
            Host.Run(.3f);
            Assert.True(shape.IsHeld);
        }
        // The second gives the shape time to glide back. A score of 0 proves that nothing was laid
        // on the way, even when the shape hung over free cells.
        void AssertIsHome()
        {
            Host.Run(1);
            Assert.Equal((false, 0), (shapes[0].IsHeld, Game.levelStats.score));
            Assert.True(Vector2.Distance(homePosition, shapes[0].Center) < 1);
        }

        Carry(shapes[0]);
        App.Input.Send(TouchPhase.Drag, new(40, 300));
        App.Input.Send(TouchPhase.Release, new(40, 300));
        AssertIsHome();
        Carry(shapes[0]);
        Carry(shapes[1]);  // another finger takes the next one
        Assert.Same(shapes[1], Assert.Single(shapes, shape => shape.IsHeld));
        AssertIsHome();
        // Only the first shape was home so far. This release lets go of the second, outside the
        // box, so that the tray is complete for the next case.
        App.Input.Send(TouchPhase.Release, new(40, 300));
        Host.Run(1);
        Carry(shapes[0]);
        // The popup opens while the shape hangs over free cells. The release that follows would
        // place it there if the popup had not ended the drag.
        PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuGamePause);
        Host.Step();
        App.Input.Send(TouchPhase.Release, table.Box.CenterOf(4, 4));
        AssertIsHome();
        TapIn<ZimodokuGamePausePopup>("play");
        Host.Press(Key.Escape);  // just after a popup has closed, the back key does nothing
        Host.Run(3);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        Carry(shapes[0]);
        Scene.Find<InGameOptionsUi>()!.OpenOptions();
        AssertIsHome();
        Host.Press(Key.Escape);  // closes only the options
        Host.Run(1);
        Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        // The same shape can still be placed after all the interrupted drags. It gains one point
        // for each of its cells.
        Host.Drag(homePosition, table.Box.CenterOf(4, 4) + new Vector2(0, shapes[0].HeightAboveFinger));
        Host.Run(1);
        Assert.Equal(shapes[0].Cells.Count, Game.levelStats.score);
    }

    /// <summary>
    /// The pause after each key lets the game react before the next one. Use Host.Press alone to
    /// see the state right after a key.
    /// </summary>
    private void Press(params Key[] keys)
    {
        foreach (var key in keys)
        {
            Host.Press(key);
            Host.Run(.3f);
        }
    }

    [Fact]
    public void Keys_can_take_move_place_and_change_shapes()
    {
        Game.StartZimodokuLevel();
        StartGame();
        BlockShape[] shapes = [.. Scene!.Find<BlockTable>()!.All<BlockShape>()];
        Press(Key.Space, Key.X);  // the first key takes a shape, whichever key it is, and X changes to the next shape
        Assert.Same(shapes[1], Scene.Shapes.HeldShape);
        // Nine steps are enough to reach the edge of the 9 by 9 board from anywhere, and further
        // steps change nothing. The shape ends in the lower left corner at row 0, column 0, so its
        // own cells are also the board's cells.
        Press([.. Enumerable.Repeat(Key.Down, 9), .. Enumerable.Repeat(Key.Left, 9), Key.Space]);
        Assert.Equal(shapes[1].Cells.Count, Game.levelStats.score);
        Assert.All(shapes[1].Cells, cell => Assert.True(Scene.Board.IsFilled(cell)));
        Press(Key.Up, Key.Down);  // the next shape doesn't fit there
        Host.Run(1);
        // Forgets the earlier sounds, so that the list below holds only the answer to the refused
        // key.
        App.Sound.Played.Clear();
        Host.Press(Key.Space);
        Assert.Same(shapes[0], Scene.Shapes.HeldShape);
        // Checked without a pause, while the refused shape is still shaking. It stays in the hand
        // and is not laid.
        Assert.NotInRange(shapes[0].Rotation, -.03f, .03f);
        Assert.Equal(["UI_ButtonClick"], App.Sound.Played);
    }

    [Fact]
    public void Keys_still_control_the_game_after_the_lesson_was_skipped_by_keys()
    {
        Game.StartZimodokuLevel();
        StartGame(knowsRules: false);
        Press(Key.Tab, Key.Left, Key.Enter);
        // More than one shape means that the lesson is over and the real game has dealt.
        Assert.True(Host.RunUntil(() => Scene!.Board.Shapes.activeShapes.Count > 1));
        Host.Run(1);
        Press(Key.Space);
        Assert.NotNull(Scene!.Shapes.HeldShape);
    }

    /// <summary>Without the click on the button, the block would land in one of the next frames.</summary>
    [Theory, InlineData(4), InlineData(5), InlineData(6)]
    public void A_lesson_skipped_while_its_block_lands_leaves_nothing_in_the_game(int framesSinceDrop)
    {
        Game.StartZimodokuLevel();
        Assert.True(Host.RunUntil(() => Scene?.Shapes.OnlyShape != null));
        Host.Run(1);
        var shape = Scene!.Shapes.OnlyShape!;
        var box = Scene.Find<BlockTable>()!.Box;
        Host.Drag(shape.Center, box.CenterOf(4, 4) + new Vector2(0, shape.HeightAboveFinger));
        Host.Step(framesSinceDrop);
        // Makes sure that the skip comes while the light is on. Otherwise the check that it goes
        // out would prove nothing.
        Assert.True(Scene.Find<BlockLight>()!.IsLit);
        Host.Tap(Scene.Find<SkipTutorialButton>()!);
        Assert.True(Host.RunUntil(() => Scene.Board.Shapes.activeShapes.Count > 1));
        Assert.False(Scene.Find<BlockLight>()!.IsLit);
        // Leaves time for a landing that was not cancelled to finish, which would put a block in
        // the box or make the hamster eat.
        Host.Run(3);
        Assert.Empty(box.All<Block>());
        Assert.NotEqual(HamsterMood.Eating, Scene.Find<Hamster>()!.Mood);
    }

    [Fact]
    public void The_hamster_stays_awake_while_it_explains_the_game()
    {
        Game.StartZimodokuLevel();
        Assert.True(Host.RunUntil(() => Scene?.Shapes.OnlyShape != null));
        // The player does nothing for a long time, yet the mood must not change during the lesson.
        Host.Run(20);
        Assert.Equal(HamsterMood.Calm, Scene!.Find<Hamster>()!.Mood);
    }

    [Fact]
    public void A_lesson_skipped_at_once_takes_its_block_away_and_asks_for_nothing()
    {
        Game.StartZimodokuLevel();
        Assert.True(Host.RunUntil(() => Scene?.Shapes.OnlyShape != null));
        // No time passes between the shape's first appearance and the tap, so the skip meets a
        // lesson that has barely begun. The shape must be gone at once, without another frame.
        Host.Tap(Scene!.Find<SkipTutorialButton>()!);
        Assert.Null(Scene.Shapes.OnlyShape);
        Assert.True(Host.RunUntil(() => Scene.Board.Shapes.activeShapes.Count > 1));
        Assert.DoesNotContain("GAMEPLAY_Hamster_Hungry", App.Sound.Played);
    }

    /// <summary>The window changes while the shape is in the hand, or just before it lands in the box.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_shape_lands_in_the_intended_cells_even_if_the_window_is_resized(bool isLanding)
    {
        Game.StartZimodokuLevel();
        StartGame();
        var table = Scene!.Find<BlockTable>()!;
        var shape = table.All<BlockShape>().First();
        // Gives the finger position that brings the shape's cell (0, 0) over the wanted cell. It
        // reads the box at each call, so after the resize the same cell yields new coordinates.
        Vector2 PositionOver(int row, int column) =>
            table.Box.CenterOf(row, column) - shape.CornerOffset + new Vector2(0, shape.HeightAboveFinger);

        App.Input.Send(TouchPhase.Press, shape.Center);
        Host.Step();
        App.Input.Send(TouchPhase.Drag, PositionOver(1, 1));
        Host.Run(.3f);
        // A release before the resize leaves the shape on its way to the box, while a release
        // after it has to use the new layout.
        if (isLanding) App.Input.Send(TouchPhase.Release, PositionOver(1, 1));
        Host.Step(2);
        App.Resize(1600, 900);
        Host.Step(2);
        if (!isLanding) App.Input.Send(TouchPhase.Release, PositionOver(1, 1));
        Host.Run(1);
        // The target was (1, 1), so the shape's cell (0, 1), for instance, must fill (1, 2).
        Assert.All(shape.Cells, cell => Assert.True(Scene.Board.IsFilled((cell.Row + 1, cell.Column + 1))));
    }

    /// <summary>Two shapes are dropped on one cell, and the second is taken again before it has landed.</summary>
    [Fact]
    public void A_shape_caught_as_it_lands_on_another_one_still_returns_to_the_tray()
    {
        Game.StartZimodokuLevel();
        StartGame();
        var table = Scene!.Find<BlockTable>()!;
        BlockShape[] shapes = [.. table.All<BlockShape>()];
        var homePosition = shapes[1].Center;
        // No time is given between the two drags, so the second shape is dropped while the first
        // has not scored yet and the cells still count as free.
        foreach (var shape in shapes[..2])
            Host.Drag(shape.Center, table.Box.CenterOf(4, 4) + new Vector2(0, shape.HeightAboveFinger));
        // Stops as soon as the first shape has landed. The second is caught right then and dropped
        // outside the box.
        Assert.True(Host.RunUntil(() => Game.levelStats.score > 0));
        Host.Drag(shapes[1].Center, new(40, 300));
        Host.Run(1);
        Assert.True(Vector2.Distance(homePosition, shapes[1].Center) < 1);
    }

    [Fact]
    public void A_lost_game_costs_nothing_in_any_other_event()
    {
        Begin(prizePoints: [500]);
        var calendar = JArray.Parse(App.Assets.ReadText("world/calendar.json")!);
        // Sets up a run of every other event in the calendar that has a config, so that a lost
        // game has records it could change.
        foreach (var line in calendar.Where(line => line["config"] != null && (string?)line["kind"] != "Zimodoku"))
        {
            var liveEvent = EventsManager.Instance.All.Single(candidate => candidate.Kind == (string?)line["kind"]);
            EventsManager.Instance.SetEvents(new Dictionary<string, List<string>>
            {
                [liveEvent.Kind] = [Config(1, 50, line["config"]!).ToString()],
            });
            liveEvent.UpdateRun();
        }
        StreakController.Instance.Init();
        Win(3);
        // Puts the records of all other timed events, the streak and the energy into one text.
        // Comparing two such texts finds a change in any of them, and a failure shows which.
        string DescribeRecords() =>
            string.Join('\n', EventRecords.Kinds(isTimed: true).Where(kind => kind != "Zimodoku")
            .SelectMany(EventRecords.WriteForServer)
            .Append(("streak", $"{StreakController.Instance.LevelsPassedCount}"))
            .Append(("energy", $"{Wallet.Get(Consumable.Energy)}")));
        Blocks.FreeAttemptUsed();
        Wallet.Increase([new(Consumable.ZimodokuJello, 3)], "test", "test");
        string recordsBefore = DescribeRecords();
        Blocks.StartRun("test");
        StartGame();
        PlayToTheEnd();
        TapIn<ZimodokuLevelFailedPopup>("quit");
        // Waits for the map, so that whatever happens on leaving the game is included in the
        // comparison.
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)));
        Assert.Equal(recordsBefore, DescribeRecords());
    }

    /// <summary>Reports a won level of the campaign.</summary>
    private static void WinLevel()
    {
        // No level is played. The handlers of the game's end receive a finished result, which is
        // enough for the event to pay its jello.
        Game.levelStats = new LevelStats { passed = true, gameMode = GameMode.Regular, gridSize = 10 };
        GameManager.OnEndGame.Raise(Game.levelStats);
    }

    [Fact]
    public void Won_levels_pay_jello_and_the_popup_opens_once_it_suffices_for_a_game()
    {
        Begin(prizePoints: [500]);
        List<bool> invitations = [];
        for (int level = 0; level < 5; level++)
        {
            WinLevel();
            invitations.Add(Game.ContainsMapInteractionType("zimodoku"));
            Game.ClearMapInteractions();
        }
        // Each win pays 1 jello and a game costs 3, so the third win invites. The fourth and fifth
        // don't, although there is still enough. The interactions are cleared after each win, or
        // the third would show up in the later ones.
        Assert.Equal([false, false, true, false, false], invitations);
        Assert.Equal(5, Jello);
        Blocks.StartRun("test");
        // Starting a run renews the invitation: the next win opens the popup again, and the one
        // after it does not.
        foreach (bool isInvited in new[] { true, false })
        {
            WinLevel();
            Assert.Equal(isInvited, Game.ContainsMapInteractionType("zimodoku"));
            Game.ClearMapInteractions();
        }
    }

    [Fact]
    public void The_free_game_is_offered_before_each_level_until_it_is_played_or_declined()
    {
        Begin(hasFreeGame: true, prizePoints: [500]);
        // Both ways of declining keep the free game: the back key, and choosing to skip but then
        // to keep it. The offer must therefore come again in the next turn and once more after the
        // loop.
        foreach (Action decline in (Action[])[() => Host.Press(Key.Escape),
            () => { TapIn<ZimodokuLevelPlayPopup>("skip"); TapIn<ZimodokuLevelSkipPopup>("keep"); }])
        {
            Assert.True(EventsManager.Instance.ResolvingQueueOrEventPopup());
            WaitForPopup<ZimodokuLevelPlayPopup>();
            decline();
            Host.Run(1);
            Assert.False(PopupManager.Instance.IsAnyPopupOpened());
        }
        EventsManager.Instance.ResolvingQueueOrEventPopup();
        TapIn<ZimodokuLevelPlayPopup>("skip");
        // Closing the question about skipping leads back to the offer, where the game can still be
        // started.
        TapIn<ZimodokuLevelSkipPopup>("close");
        TapIn<ZimodokuLevelPlayPopup>("play");
        StartGame();
        Assert.False(Data.freeAttempt);
        Assert.False(Blocks.ShouldOpenBeforeLevel);
    }

    [Fact]
    public void The_events_end_is_shown_if_time_runs_out_before_the_free_game_begins()
    {
        ZimoSceneManager.Instance.Load(Scenes.LevelSelect);
        CloseMapPopups();
        Begin(hasFreeGame: true, prizePoints: [500]);
        EventsManager.Instance.ResolvingQueueOrEventPopup();
        WaitForPopup<ZimodokuLevelPlayPopup>();
        // The run lasts 50 hours, so it ends while the offer is open. The play button then has to
        // lead to the event's popup with its finish button and not into a game.
        Now = Now.AddHours(60);
        TapIn<ZimodokuLevelPlayPopup>("play");
        TapIn<ZimodokuEventPopup>("finish");
    }

    [Fact]
    public void A_kill_loses_the_board_but_no_points_and_no_unused_jello()
    {
        Begin(prizePoints: [5000]);
        Wallet.Increase([new(Consumable.ZimodokuJello, 3)], "test", "test");
        Host.Run(.1f);
        Blocks.StartRun("test");
        Host.Run(.1f);
        // The first kill comes a tenth of a second after the start, before a game has begun, so
        // the 3 jello are still there.
        KillAndRestart();
        Assert.Equal(3, Jello);
        Begin(prizePoints: [5000]);
        Blocks.StartRun("test");
        StartGame();
        // Leaves the second game in the middle. This time the jello is spent, and the points
        // gained so far must survive the kill although the board doesn't.
        PlayToTheEnd(isDone: () => Data.score > 30);
        int points = Data.score;
        KillAndRestart();
        Assert.Equal((0, points), (Jello, Data.score));
        Data.MergeServerCopy("""{ "version": 1, "ended": false, "score": 12 }""");  // an older copy from another device
        Assert.Equal(points, Data.score);
        Begin(prizePoints: [5000]);
        Assert.Equal((EventState.InProgress, points), (Blocks.State, Data.score));
    }

    [Fact]
    public void Reached_prizes_are_paid_and_jello_is_removed_before_the_next_run_begins()
    {
        Begin(prizePoints: [100, 200, 400]);
        Wallet.Increase([new(Consumable.ZimodokuJello, 2)], "test", "test");
        Blocks.UpdateScore(310);
        // The prizes are reached at 100, 300 and 700 points. With 310 points two are reached, and
        // 700 - 310 = 390 are missing for the third.
        Assert.Equal((2, 390), (Blocks.ReachedPrizes, Blocks.PointsForNextReward));
        Now = Now.AddHours(60);
        // The next version is announced after the old run's time is up. The old run keeps its
        // state and its 310 points until its prizes are paid and it is finished.
        Begin(version: 2, prizePoints: [1000]);
        Assert.Equal((EventState.Ending, 310), (Blocks.State, Data.score));
        PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuEvent);
        Host.Run(.1f);
        // The coins for both prizes, 100 + 200, are paid and the jello is removed when the popup
        // opens, before the player has tapped anything. The reward popups only show what was
        // already paid.
        Assert.Equal((300, 0, 2), (Coins, Jello, Data.rewardsCollected));
        var finishButton = App.Root.Find<ZimodokuEventPopup>()!.Find<Button>("finish")!;
        Assert.Equal((0, false), (finishButton.Parent!.Opacity, finishButton.CanBeTouched));  // the prizes come first
        foreach (int _ in new int[2]) TapIn<RewardPopup>("continue");
        TapIn<ZimodokuEventPopup>("finish");
        // Only now, with the old run finished, can version 2 begin, and it starts from 0 points.
        Blocks.UpdateRun();
        Assert.Equal((EventState.InProgress, 0), (Blocks.State, Data.score));
        Wallet.Increase([new(Consumable.ZimodokuJello, 2)], "test", "test");
        Blocks.UpdateScore(1000);
        Blocks.TryCollectRewards("test");  // the last prize also ends the event
        Assert.Equal((EventState.Unavailable, 1300, 0), (Blocks.State, Coins, Jello));
    }

    /// <summary>
    /// The end needs no second popup, unless points from another machine have reached a prize meanwhile.
    /// </summary>
    [Theory, InlineData(0, EventState.Unavailable, 0), InlineData(5000, EventState.Ending, 2)]
    public void The_end_is_not_shown_again_to_a_player_who_saw_the_time_run_out(int points, EventState expectedState,
        int jelloLeft)
    {
        Begin(prizePoints: [5000]);
        Data.justActivated = false;
        Wallet.Increase([new(Consumable.ZimodokuJello, 2)], "test", "test");
        PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuEvent);
        WaitForPopup<ZimodokuEventPopup>();
        // Adds the points straight to the data, past UpdateScore, the way a copy from another
        // machine would bring them.
        Data.score += points;
        Now = Now.AddHours(60);
        Host.Run(1);
        TapIn<ZimodokuEventPopup>("finish");
        // Without a prize to show, finishing ends the event and takes the jello. With 5000 points
        // a prize is due, so the run stays in Ending and keeps its 2 jello until that is settled.
        Assert.Equal((expectedState, jelloLeft), (Blocks.State, Jello));
    }

    [Fact]
    public void A_prize_that_was_not_shown_yet_comes_at_the_next_visit_to_the_map()
    {
        Begin(prizePoints: [100, 400]);
        // UpdateScore adds to the total: 80 points are short of the first prize at 100, and 80 +
        // 40 = 120 reach it.
        foreach (var (points, isDue) in new[] { (80, false), (40, true) })
        {
            Blocks.UpdateScore(points);
            Game.ClearMapInteractions();
            Blocks.UpdateRun();
            Assert.Equal(isDue, Game.ContainsMapInteractionType("zimodoku"));
        }
        Host.Step();
        KillAndRestart();
        Begin(prizePoints: [100, 400]);
        // The unpaid prize survives the restart, and announcing the event is enough to bring it
        // back to the map. Once collected, it must not come again.
        Assert.True(Game.ContainsMapInteractionType("zimodoku"));
        Blocks.TryCollectRewards("test");
        Game.ClearMapInteractions();
        Blocks.UpdateRun();
        Assert.False(Game.ContainsMapInteractionType("zimodoku"));
    }

    [Fact]
    public void An_event_that_only_a_wrong_clock_had_ended_continues_with_its_jello()
    {
        Begin(prizePoints: [5000]);
        Wallet.Increase([new(Consumable.ZimodokuJello, 2)], "test", "test");
        Host.Step();
        var realTime = Now;
        // The second turn shows that the jello can be taken and given back repeatedly, without
        // being lost or doubled.
        for (int turn = 0; turn < 2; turn++)
        {
            // Nine days are well past the 50 hours, so the run ends and its jello is removed. Back
            // at the real time, a single frame must restore both.
            Now = realTime.AddDays(9);
            Blocks.UpdateRun();
            Blocks.EndEvent();
            Assert.Equal(0, Jello);
            Now = realTime;
            Host.Step();
            Assert.Equal((EventState.InProgress, 2), (Blocks.State, Jello));
        }
    }

    [Fact]
    public void A_prize_is_still_shown_after_another_popup_has_covered_the_event()
    {
        Begin(prizePoints: [100, 200, 400]);
        Data.justActivated = false;
        Blocks.UpdateScore(310);
        PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuEvent);
        Host.Run(.6f);
        PopupManager.Instance.ShowPopupNow(PopupType.Info, new InfoParam("no_internet"));
        Host.Run(2);
        // The rewards wait as long as another popup covers the event. They appear one after the
        // other when it closes, and the event's popup is still open beneath them.
        Assert.Null(App.Root.Find<RewardPopup>());
        PopupManager.Instance.ClosePopupByType(PopupType.Info);
        foreach (int _ in new int[2]) TapIn<RewardPopup>("continue");
        WaitForPopup<ZimodokuEventPopup>();
    }

    private void WatchVideoAd<T>() where T : PopupBase
    {
        Host.Tap(WaitForPopup<T>().Find<AdButton>()!);
        // The theatre has to be seen open first. Waiting only for its absence would succeed at
        // once, before the video ad has begun.
        Assert.True(Host.RunUntil(() => App.Root.Find<FilmTheatre>() != null));
        Assert.True(Host.RunUntil(() => App.Root.Find<FilmTheatre>() == null, 20));
        Host.Run(1.5f);
    }

    [Fact]
    public void Video_ads_give_jello_and_continue_a_lost_game_with_a_pause_between_ads()
    {
        Player.AcceptTC();
        Player.EventConfigData.Init();
        AdsController.Instance.Init();
        ConfigVariables.GeoAdPlacementGroupOneTestActive = ConfigVariables.GeoAdPlacementGroupTwoTestActive = false;
        Begin(prizePoints: [5000]);
        Data.justActivated = false;
        PopupManager.Instance.ShowPopupNow(PopupType.ZimodokuEvent);
        WatchVideoAd<ZimodokuEventPopup>();
        // One video ad pays 3 jello, exactly the price of the game that is started next.
        Assert.Equal((3, false), (Jello, App.Root.Find<AdButton>()!.IsEnabled));  // one video ad for each visit
        TapIn<ZimodokuEventPopup>("play");
        StartGame();
        PlayToTheEnd();
        WatchVideoAd<ZimodokuLevelFailedPopup>();
        Assert.True(Host.RunUntil(() => !PopupManager.Instance.IsAnyPopupOpened()));
        // The continue is counted as one paid by video ad, and it works without any coins.
        Assert.Equal((1, 0), (Game.levelStats.extraLivesAd, Coins));
        Host.Run(1);
        PlayToTheEnd();
        WaitForPopup<ZimodokuLevelFailedPopup>();
        Assert.Null(App.Root.Find<AdButton>());
        Assert.Equal(300, Game.GetRewindPrice());  // continues that were paid with a video ad raise the price, too
        // The pause between video ads is 15 minutes, so after 16 the offer is back. Until then the
        // popup has no button for it.
        Now = Now.AddMinutes(16);
        Assert.True(Blocks.CanContinueForVideoAd);
    }

    [Theory, InlineData("[]"), InlineData("null"), InlineData("[{ \"RequiredRank\": 0 }]")]
    public void Without_prizes_there_is_no_event(string prizes)
    {
        // A valid version 1 comes first. Version 2 with an empty list, null, or a prize for 0
        // points must be refused and leave version 1 in place.
        Begin(prizePoints: [100]);
        var config = Config(2, 50, new object());
        config["Prizes"] = JToken.Parse(prizes);
        Announce(EventName.Zimodoku, config);
        Assert.Equal(1, Blocks.EventData!.Version);
    }
}
