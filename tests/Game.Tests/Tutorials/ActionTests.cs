/// <summary>The actions of which lessons consist: what they do, how long that lasts, and what remains of it.</summary>
public class ActionTests : LessonTest
{
    /// <summary>
    /// Keeps a step open until the player taps, so a test can look at what the other actions of
    /// that step do. GoOn makes that tap.
    /// </summary>
    private const string Tap = """{ "action": "TapToContinueTutorialAction" }""";

    /// <summary>
    /// Each string becomes one step, and may hold several actions with commas between them.
    /// Read(Tap, Tap) thus gives two steps, while Read($"{Tap}, {Tap}") would give one step with
    /// two actions.
    /// </summary>
    private static Tutorial Read(params string[] steps) => LessonFile.Read($$"""
        { "tutorialLevels": ["Tulip"], "overide": { "TutorialSteps": [
          {{string.Join(",\n", steps.Select(actions => $$"""{ "invocableActions": [{{actions}}] }"""))}}
        ] } }
        """);

    /// <summary>Shows a lesson with these steps over a level of the player.</summary>
    private Tutorial TeachInLevel(params string[] steps)
    {
        // The level has to be started and its board ready before the lesson is shown, because the
        // actions look for cells, number strips and buttons of a running level. Tests that check
        // progress rely on the 7.
        Player.Levels.currentLevel = 7;
        Game.StartLevel(7);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        return Show(Read(steps));
    }

    /// <summary>Plays a lesson with these steps on a board of its own.</summary>
    private Tutorial Teach(params string[] steps)
    {
        // Here the game shows the lesson by itself once the scene has loaded, so this waits for it
        // instead of calling Show. The extra second lets the first step settle.
        var lesson = Read(steps);
        Game.StartTutorialReplayLevel(lesson);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => lesson.isShowing));
        Host.Run(1);
        return lesson;
    }

    /// <summary>
    /// Lays a lesson over the board that is already there. A test can call it again and again
    /// without loading the scene anew.
    /// </summary>
    private Tutorial Show(Tutorial lesson)
    {
        lesson.Show(Board, lesson.End);
        Host.Run(1);
        return lesson;
    }

    /// <summary>
    /// Answers the Tap action of the current step, and gives the next step time to begin.
    /// </summary>
    private void GoOn()
    {
        Host.Run(1);
        // A spotlight that takes touches comes first. Only without one does the tap go to
        // TapAnywhere, which must then exist, or the test fails here.
        var asks = App.Root.All<SpotlightImage>().FirstOrDefault(one => one is { Shown: true, Touchable: true });
        if (asks != null) Host.Tap(asks);
        else Host.Tap(App.Root.Find<TapAnywhere>()!);
        Host.Run(.6f);
    }

    /// <summary>
    /// Half opacity is the limit, so something that is still fading counts as seen or hidden before
    /// the fade is over. The element itself must be found in either case.
    /// </summary>
    private static bool IsSeen(UiType type) => TutorialObjectIdentifier.Find(type)!.Opacity > .5f;
    private int Count<T>() where T : Node => App.Root.All<T>().Count(node => node.Shown);

    /// <summary>
    /// Actions as they stand in lesson files, with a check for the effect of each. The last value tells whether the
    /// effect outlasts its step.
    /// </summary>
    private IEnumerable<(string Action, Func<bool> IsThere, bool Stays)> Effects =>
    [
        (""" "BlockInputTutorialAction" """, () => InputBlockerController.IsInputBlocked(BlockerType.Board), true),
        (""" "BlockPairHolderInputTutorialAction", "blockAll": false, "rows": [2] """,
            () => Board.PairHolders.Count(strip => !strip.IsInteractable) == 1, false),
        (""" "BlockUiElementInputTutorialAction", "uiType": "Boosters" """,
            () => !TutorialObjectIdentifier.Find(UiType.Boosters)!.Touchable, false),
        (""" "CircleTilesTutorialAction", "tilesToCircleUp": [{ "startTile": [0,1], "endTile": [4,1] }] """,
            () => Board.Cells.Count(cell => !cell.isLockTile) == 5 && Count<TileFrameHelper>() == 1, false),
        (""" "CirclePairHolderTextTutorialAction", "rows": ["4:0"] """, () => Count<TileFrameHelper>() == 1, true),
        (""" "DarkenScreenTutorialAction" """, () => Count<SpotlightImage>() > 0, false),
        (""" "HighlightTilesTutorialAction", "tilesToHighlight": [{ "startTile": [0,0], "endTile": [1,1] }] """,
            () => Count<SpotlightImage>() > 0, false),
        (""" "ShowImageOverTileTutorialAction", "tiles": [[1,1], [2,2]], "imageToShow": "money-bag" """,
            () => App.Root.All<Icon>().Count(icon => icon.Picture == "money-bag") == 2, false),
        (""" "ShowHidePairHolderNumbersTutorialAction", "actionType": "Hide", "columns": [0] """,
            () => !Board.GetPairHolder(0, isRow: false).IsShowing, true),
        (""" "ShowHideUiElementTutorialAction", "actionType": "Hide", "uiType": "SwitchButton" """,
            () => !IsSeen(UiType.SwitchButton), true),
        (""" "ShowHideBigZimoCharacter", "actionType": "Show", "animationStateName": "Row", "worldPosition": [2, 2] """,
            () => Count<BigZimoTutorialCharacter>() == 1, true),
        (""" "SpeechBubbleTutorialAction", "message": "lives_heart" """,
            () => Count<ZiMoTutorialMessage>() == 1, false),
        (""" "SpeechBubbleTutorialAction", "identifier": "Lives", "message": "lives_heart" """,
            () => Count<SpeechBubble>() == 1, false),
        (""" "FreeHandAnimationTutorialAction", "positionsToTap": [[0.5, 0.5, 2.5, 0.5]] """,
            () => Count<TutorialHandHelper>() == 1, false),
        (""" "TileHandAnimationTutorialAction", "tilesToTap": [{ "tiles": [[0,0], [0,4]] }] """,
            () => Count<TutorialHandHelper>() == 1, false),
        (""" "UiHandAnimationTutorialAction", "identifier": "SwitchButton" """,
            () => Count<TutorialHandHelper>() == 1, false),
        (""" "ShowSkipButtonTutorialAction" """, () => App.Root.Find<SkipTutorialButton>()!.Lift != 0, false),
    ];

    /// <summary>
    /// Each effect is checked three times: it must be there in its own step, be there in the next
    /// step just if it is marked as staying, and be gone after the lesson was skipped.
    /// </summary>
    [Fact]
    public void What_an_action_does_lasts_as_long_as_it_should_and_never_longer_than_the_lesson()
    {
        // This first lesson serves only to open a level. All effects are then tried on that one
        // board, which is why every round has to leave it free for the next.
        var lesson = TeachInLevel(Tap);
        lesson.SkipTutorial();
        Host.Run(.5f);
        foreach (var (action, isThere, stays) in Effects)
        {
            // The tap beside the action holds the first step open for the first check. The second
            // step has only a tap, so whatever is still there then has outlasted its own step.
            lesson = Show(Read($$"""{ "action": {{action}} }, {{Tap}}""", Tap));
            Assert.True(isThere(), action + " does nothing");
            GoOn();
            Assert.True(isThere() == stays, action + (stays ? " has gone" : " has stayed"));
            lesson.SkipTutorial();
            Host.Run(.5f);
            Assert.False(isThere(), action + " outlives the lesson");
            AllIsFree();
        }
    }

    /// <summary>All actions that there are, in a step that the player never reaches.</summary>
    [Fact]
    public void Actions_that_never_began_have_nothing_to_take_back_however_often()
    {
        // The actions carry nothing but their names, so each must be readable without its settings
        // and must bear being cleaned up in that state. Those that load a board are left out.
        var all = Kinds.Of<InvokableTutorialActionBase>().Select(type => $$"""{ "action": "{{type.Name}}" }""")
            .Where(action => !action.Contains("LoadBoard")).ToArray();
        // A new kind of action changes this number. Whoever adds one should then also think of its
        // effect in the list above.
        Assert.Equal(38, all.Length);
        var lesson = TeachInLevel(Tap, string.Join(",", all));
        // Taken after the level has begun, so that a difference at the end can only come from
        // ending the lesson.
        string before = string.Join('\n', SaveSystem.GetAllData());
        // Three ways to end follow each other on purpose: cleaning up a second or third time must
        // not fail, block anything or change saved data.
        lesson.overide!.Cleanup();
        lesson.QuitTutorial();
        lesson.End();
        Host.Run(1);
        AllIsFree();
        Assert.Equal(before, string.Join('\n', SaveSystem.GetAllData()));
    }

    /// <summary>
    /// The number is the time in seconds after which the lesson must have gone on. The largest
    /// float marks a wait that has to hold, because its button or cell does exist.
    /// </summary>
    [Theory]
    [InlineData(""" "WaitForSecondsTutorialAction", "moveToNextStep": true, "duration": 0.5 """, .7f)]
    [InlineData(""" "WaitForUiInteractionTutorialAction", "interactionType": "ZodedeDariduriUI" """, .2f)]
    [InlineData(""" "IceBossTutorialAction" """, .2f)]
    [InlineData(""" "ZodedeDariduriReworkTutorialAction", "tilePositions": [[0,0]] """, .2f)]
    [InlineData(""" "WaitForUiInteractionTutorialAction", "interactionType": "SwitchButton" """, float.MaxValue)]
    [InlineData(""" "WaitForSolveTutorialAction", "tilesToEvaluate": [[0,0]] """, float.MaxValue)]
    public void Nobody_waits_for_what_isnt_there(string action, float atMost)
    {
        // The wait is the second of three steps. The counter starts at 1, stands at 2 during the
        // wait, and reaches 3 when the wait is over.
        var lesson = Teach(Tap, $$"""{ "action": {{action}} }""", Tap);
        GoOn();
        // With 0.7 the test runs 0.7 seconds and expects step 3. With the largest float it runs 3
        // seconds and still expects step 2. The 10 below only tells these two kinds apart.
        Host.Run(Math.Min(atMost, 3));
        Assert.Equal(atMost < 10 ? 3 : 2, lesson.stepCounter);
    }

    /// <summary>
    /// The first step waits for a button, the second for two cells, and the third stays open, so
    /// the counter shows exactly which wait has ended.
    /// </summary>
    [Fact]
    public void A_step_ends_with_what_it_waits_for_and_a_mistake_counts_as_solved()
    {
        var lesson = Teach(
            """{ "action": "WaitForUiInteractionTutorialAction", "interactionType": "SwitchButton" }""",
            """{ "action": "WaitForSolveTutorialAction", "tilesToEvaluate": [[4,1], [4,0]] }""", Tap);
        // This tap does two things: it ends the first step, and it leaves the game in cross mode,
        // in which both cells are then touched.
        Host.Tap(App.Root.Find<CrossButtonHelper>()!);
        Host.Run(.3f);
        Assert.Equal((InputMode.Cross, 2), (Game.inputMode, lesson.stepCounter));
        var view = App.Root.Find<BoardView>()!;
        // One of the two cells isn't enough, so the counter must stay at 2.
        Host.Drag(view.OnScreen(new(4, 1)));
        Assert.Equal(2, lesson.stepCounter);
        // A cross is wrong in this cell. The cell ends as Incorrect, yet the step counts it as
        // done, since otherwise a player who errs would be stuck in the lesson.
        Host.Drag(view.OnScreen(new(4, 0)));
        Host.Run(.3f);
        Assert.Equal((TileState.Incorrect, 3), (Board[new(4, 0)].State, lesson.stepCounter));
    }

    /// <summary>
    /// The same key opens the question and closes it, and closing it must leave the lesson running.
    /// Only then does a second round answer it by keys alone.
    /// </summary>
    [Fact]
    public void The_back_key_asks_before_it_skips_takes_the_question_back_and_arrows_answer_it()
    {
        var lesson = Teach(Tap);
        Host.Press(Key.Escape);
        Host.Run(.5f);
        Assert.NotNull(App.Root.Find<SkipConfirmationMessage>());
        Host.Press(Key.Escape);
        Host.Run(.5f);
        Assert.Equal((null, true), (App.Root.Find<SkipConfirmationMessage>(), lesson.isShowing));
        foreach (var key in new[] { Key.Escape, Key.Down, Key.Down, Key.Enter })         // from "play" to "skip"
        {
            Host.Press(key);
            Host.Run(.5f);
        }
        Assert.False(lesson.isShowing);
    }

    /// <summary>
    /// Also serves as a case for the lesson that ends itself, where nothing takes the cover away
    /// again before the end.
    /// </summary>
    private const string Cover = """{ "action": "ShowHideSceneCoverTutorialAction", "type": "Show" }""";

    /// <summary>
    /// Both actions that can take a cover away are tried with the same lesson.
    /// </summary>
    [Theory]
    [InlineData(""" "RevealSceneTutorialAction" """)]
    [InlineData(""" "ShowHideSceneCoverTutorialAction", "type": "Hide" """)]
    public void A_board_can_be_changed_behind_a_cover(string uncovers)
    {
        // The second step covers the scene, changes the board, uncovers it and then waits for a
        // tap. The order matters: uncovered any earlier, the player would see the board being
        // rebuilt.
        var lesson = Teach(Tap, $$"""
            {{Cover}}, { "action": "LoadBoardTutorialAction", "levelDataToLoad": "Mushroom" },
            { "action": {{uncovers}} }, {{Tap}}
            """);
        bool wasClosed = false;
        // The cover has to be looked at in the moment of the change. After the run it is gone, and
        // nothing would show whether it had been closed in time.
        Game.Listen(TileManager.OnBoardRemake, () => wasClosed = App.Root.Find<ScreenTransitionFader>()!.IsClosed);
        GoOn();
        Host.Run(2);
        Assert.True(wasClosed);
        Assert.Null(App.Root.Find<ScreenTransitionFader>());
        // The size shows that the new board has replaced the old one, and no cell may have stayed
        // hidden from the change.
        Assert.Equal((new(10, 10), true), (Board.GridSize, Board.Cells.All(cell => cell.Shown)));
        GoOn();
        Assert.False(lesson.isShowing);
    }

    /// <summary>A lesson that ends itself leads on, whether a cover lies over the board or not.</summary>
    [Theory, InlineData(Cover), InlineData(Tap)]
    public void A_lesson_can_end_itself(string action)
    {
        // The second step waits for a moment and then destroys the lesson. The last tap is never
        // asked for, so the test taps only once and must still arrive at the map.
        Teach(Tap, $$"""
            {{action}}, { "action": "WaitForSecondsTutorialAction", "moveToNextStep": true },
            { "action": "ForceTutorialObjectDestructionTutorialAction" }
            """, Tap);
        GoOn();
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)
            && !ZimoSceneManager.Instance.SceneChangeInProgress));
    }

    /// <summary>
    /// The "$" is replaced by the name of an action that deals with mistakes. The lesson says one
    /// text in general and has another for errors in the cells (4,1) to (4,3).
    /// </summary>
    private const string Mistake = """
        { "action": "SpeechBubbleTutorialAction", "message": "numbers_rest" },
        { "action": "WaitForSolveTutorialAction" },
        { "action": "$", "customMessageKey": "numbers_row", "tilesToEvaluate": [[4,1], [4,3]] }
        """;

    /// <summary>
    /// Needs a speech on the screen, and throws if there is none.
    /// </summary>
    private string Said => App.Root.Find<Speech>()!.Find<Label>()!.Text;

    /// <summary>
    /// Touches one cell of row 4, which is a mistake for the columns that the tests use. The short
    /// wait is enough for the new text, but not for its end.
    /// </summary>
    private void Err(int column)
    {
        Host.Drag(App.Root.Find<BoardView>()!.OnScreen(new(4, column)));
        Host.Run(.4f);
    }

    /// <summary>
    /// The text for the mistake gives way by itself, without a tap. The second mistake shows that
    /// the words are used again and not only once.
    /// </summary>
    [Fact]
    public void A_lesson_has_words_of_its_own_for_a_mistake_and_then_goes_on_with_what_it_said()
    {
        Teach(Mistake.Replace("$", "RegisterCustomMistakeMessage"));
        foreach (int column in new[] { 1, 3 })
        {
            Err(column);
            Assert.Equal(Text.Tutorials("numbers_row"), Said);
            Host.Run(1.2f);
            Assert.Equal(Text.Tutorials("numbers_rest"), Said);
        }
    }

    /// <summary>
    /// Unlike the message that passes by itself, this one stops play: the board is blocked and the
    /// switch hidden until the player taps or skips. Both ways have to bring the switch back.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Play_waits_where_the_lesson_wants_it_and_the_switch_comes_back(bool skips)
    {
        var lesson = Teach(Mistake.Replace("$", "RegisterFullStopMistakeTutorialAction"));
        Err(1);
        Assert.Equal((Text.Tutorials("numbers_row"), false), (Said, IsSeen(UiType.SwitchButton)));
        Assert.True(InputBlockerController.IsInputBlocked(BlockerType.Board));
        if (skips) lesson.SkipTutorial();
        else GoOn();
        Host.Run(.2f);
        Assert.True(IsSeen(UiType.SwitchButton));
        // After skipping there is no speech left to read, so the checks below hold only for a
        // lesson that goes on.
        if (skips) return;
        Assert.Equal(Text.Tutorials("numbers_rest"), Said);
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
    }

    /// <summary>
    /// The last step counts as a won level. It is carried out even if the player skips the lesson before that step.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_lesson_that_counts_as_a_level_counts_once(bool skips)
    {
        // TeachInLevel puts the player in level 7, so counting level 8 is a step forward.
        const string counts = """{ "action": "CountAsProgress", "level": 8 }""";
        int passed = 0;
        // Counts how often the game treats a level as ended, which the level numbers alone
        // wouldn't show.
        Game.Listen(GameManager.OnBeforeEndGameCore, _ => passed++);
        var lesson = TeachInLevel(Tap, counts);
        // This way runs through the remaining steps instead of dropping them, so the last one has
        // to take effect without ever being reached by a tap.
        if (skips) lesson.AutoAdvanceThroughSteps();
        else GoOn();
        Host.Run(.5f);
        Assert.Equal((8, 8, 1), (Game.currentLevel, Player.LastPassedLevel, passed));

        // The player is now beyond level 8. The same action must neither set the player back to 8
        // nor count a second win.
        Player.Levels.currentLevel = 12;
        Show(Read(counts));
        Assert.Equal((12, 1), (Game.currentLevel, passed));
    }

    /// <summary>
    /// The player has 20. A cost of 5 leaves 15, and setting to 7 leaves 7. A cost of 30 leaves 20,
    /// and two zeros also leave 20, so a zero in the last value means "don't set" and not "empty".
    /// </summary>
    [Theory]
    [InlineData(5, 0, 15)]
    [InlineData(0, 7, 7)]
    [InlineData(30, 0, 20)]  // the player has too little energy, so nothing is taken
    [InlineData(0, 0, 20)]
    public void A_lesson_may_cost_energy(int cost, int setTo, int left)
    {
        Wallet.Set(Consumable.Energy, 0);
        Wallet.Stash[Consumable.Energy] = 20;
        var lesson = TeachInLevel(Tap, $$"""
            { "action": "DecrementEnergytutorialAction", "energyCost": {{cost}}, "setEnergyTo": {{setTo}} }, {{Tap}}
            """);
        // Filled up again after the level has started, so that each sum begins at 20 whatever the
        // start did to it.
        Wallet.Stash[Consumable.Energy] = 20;
        GoOn();
        Assert.Equal(left, Wallet.Get(Consumable.Energy));
    }
}
