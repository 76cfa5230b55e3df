/// <summary>
/// The actions of which tutorials consist: what they do, how long that lasts, and what remains of it.
/// </summary>
public class TutorialActionTests : TutorialTestBase
{
    /// <summary>
    /// A step with this action stays open until TapToContinue is called, so the tests can look at
    /// its effects in the meantime.
    /// </summary>
    private const string Tap = """{ "action": "TapToContinueTutorialAction" }""";

    /// <summary>
    /// Each argument becomes one step and is pasted between the brackets of its action list, so one
    /// string may hold several actions separated by commas. Read("A, B", "C") gives two steps, the
    /// first with two actions.
    /// </summary>
    private static Tutorial Read(params string[] steps) => TutorialFile.Read($$"""
        { "tutorialLevels": ["Tulip"], "overide": { "TutorialSteps": [
          {{string.Join(",\n", steps.Select(actions => $$"""{ "invocableActions": [{{actions}}] }"""))}}
        ] } }
        """);

    /// <summary>Shows a tutorial with these steps over a level of the player.</summary>
    private Tutorial StartTutorialInLevel(params string[] steps)
    {
        Player.Levels.currentLevel = 7;
        Game.StartLevel(7);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        // The board has to be ready first, because Show hands it to the tutorial.
        Assert.True(Host.RunUntil(() => TileManager.boardReadyToPlay));
        return Show(Read(steps));
    }

    /// <summary>Plays a tutorial with these steps on a board of its own.</summary>
    private Tutorial StartTutorial(params string[] steps)
    {
        var tutorial = Read(steps);
        // The scene shows this tutorial by itself once loaded, so Show is not called here. The
        // test only waits until it is showing.
        Game.StartTutorialReplayLevel(tutorial);
        ZimoSceneManager.Instance.Load(Scenes.GameScene);
        Assert.True(Host.RunUntil(() => tutorial.isShowing));
        Host.Run(1);
        return tutorial;
    }

    private Tutorial Show(Tutorial tutorial)
    {
        // The tutorial gets its own End as the callback, as no level flow stands behind it here.
        tutorial.Show(Board, tutorial.End);
        Host.Run(1);
        return tutorial;
    }

    /// <summary>
    /// Taps whatever currently waits for the player: a spotlight that is visible and touchable, or
    /// else the TapAnywhere node. The second before the tap lets the step settle, and the .6
    /// seconds after it let the next step begin, so callers must count that time in.
    /// </summary>
    private void TapToContinue()
    {
        Host.Run(1);
        var spotlight = App.Root.All<SpotlightImage>()
            .FirstOrDefault(spotlightImage => spotlightImage is { IsVisible: true, Touchable: true });
        if (spotlight != null) Host.Tap(spotlight);
        else Host.Tap(App.Root.Find<TapAnywhere>()!);
        Host.Run(.6f);
    }

    /// <summary>
    /// Judges by opacity, so an element that is faded out but still in the tree counts as hidden.
    /// The element must exist.
    /// </summary>
    private static bool IsShown(UiType type) => TutorialObjectIdentifier.Find(type)!.Opacity > .5f;
    /// <summary>
    /// Nodes that are in the tree but not visible are left out, so an effect that was merely hidden
    /// counts as gone.
    /// </summary>
    private int CountVisible<T>() where T : Node => App.Root.All<T>().Count(node => node.IsVisible);

    /// <summary>
    /// Actions as they stand in tutorial files, with a check for the effect of each. The last value tells whether the
    /// effect outlasts its step.
    /// </summary>
    private IEnumerable<(string Action, Func<bool> IsActive, bool OutlastsStep)> Effects =>
    [
        (""" "BlockInputTutorialAction" """, () => InputBlockerController.IsInputBlocked(BlockerType.Board), true),
        (""" "BlockPairHolderInputTutorialAction", "blockAll": false, "rows": [2] """,
            () => Board.PairHolders.Count(strip => !strip.IsInteractable) == 1, false),
        (""" "BlockUiElementInputTutorialAction", "uiType": "Boosters" """,
            () => !TutorialObjectIdentifier.Find(UiType.Boosters)!.Touchable, false),
        (""" "CircleTilesTutorialAction", "tilesToCircleUp": [{ "startTile": [0,1], "endTile": [4,1] }] """,
            () => Board.Cells.Count(cell => !cell.isLockTile) == 5 && CountVisible<TileFrameHelper>() == 1, false),
        (""" "CirclePairHolderTextTutorialAction", "rows": ["4:0"] """,
            () => CountVisible<TileFrameHelper>() == 1, true),
        (""" "DarkenScreenTutorialAction" """, () => CountVisible<SpotlightImage>() > 0, false),
        (""" "HighlightTilesTutorialAction", "tilesToHighlight": [{ "startTile": [0,0], "endTile": [1,1] }] """,
            () => CountVisible<SpotlightImage>() > 0, false),
        (""" "ShowImageOverTileTutorialAction", "tiles": [[1,1], [2,2]], "imageToShow": "money-bag" """,
            () => App.Root.All<Icon>().Count(icon => icon.IconName == "money-bag") == 2, false),
        (""" "ShowHidePairHolderNumbersTutorialAction", "actionType": "Hide", "columns": [0] """,
            () => !Board.GetPairHolder(0, isRow: false).IsShowing, true),
        (""" "ShowHideUiElementTutorialAction", "actionType": "Hide", "uiType": "SwitchButton" """,
            () => !IsShown(UiType.SwitchButton), true),
        (""" "ShowHideBigZimoCharacter", "actionType": "Show", "animationStateName": "Row", "worldPosition": [2, 2] """,
            () => CountVisible<BigZimoTutorialCharacter>() == 1, true),
        (""" "SpeechBubbleTutorialAction", "message": "lives_heart" """,
            () => CountVisible<ZiMoTutorialMessage>() == 1, false),
        (""" "SpeechBubbleTutorialAction", "identifier": "Lives", "message": "lives_heart" """,
            () => CountVisible<SpeechBubble>() == 1, false),
        (""" "FreeHandAnimationTutorialAction", "positionsToTap": [[0.5, 0.5, 2.5, 0.5]] """,
            () => CountVisible<TutorialHandHelper>() == 1, false),
        (""" "TileHandAnimationTutorialAction", "tilesToTap": [{ "tiles": [[0,0], [0,4]] }] """,
            () => CountVisible<TutorialHandHelper>() == 1, false),
        (""" "UiHandAnimationTutorialAction", "identifier": "SwitchButton" """,
            () => CountVisible<TutorialHandHelper>() == 1, false),
        (""" "ShowSkipButtonTutorialAction" """, () => App.Root.Find<SkipTutorialButton>()!.OverlayOrder != 0, false),
    ];

    [Fact]
    public void Effects_of_tutorial_actions_last_as_intended_and_end_with_the_tutorial()
    {
        // One level serves all effects: the first tutorial is skipped at once, and the loop then
        // shows a new one over the same board for each action. An effect left behind would
        // therefore disturb the next pass, which is why each pass ends with a check that
        // everything is usable.
        var tutorial = StartTutorialInLevel(Tap);
        tutorial.SkipTutorial();
        Host.Run(.5f);
        foreach (var (action, isActive, outlastsStep) in Effects)
        {
            // The Tap beside the action holds the first step open while the effect is checked. The
            // second step, another Tap, keeps the tutorial alive after the first has ended, so
            // that an effect that outlasts its step can be told from one that outlasts the
            // tutorial.
            tutorial = Show(Read($$"""{ "action": {{action}} }, {{Tap}}""", Tap));
            Assert.True(isActive(), action + " does nothing");
            TapToContinue();
            Assert.True(isActive() == outlastsStep, action + (outlastsStep ? " has gone" : " has stayed"));
            tutorial.SkipTutorial();
            Host.Run(.5f);
            // Effects of both kinds must be gone by now, even those that were expected to outlast
            // their step.
            Assert.False(isActive(), action + " outlives the lesson");
            AssertEverythingIsUsable();
        }
    }

    /// <summary>All actions that there are, in a step that the player never reaches.</summary>
    [Fact]
    public void Cleaning_up_tutorial_actions_that_never_started_changes_nothing()
    {
        // The actions are found by their type, so a new subclass joins the test by itself. They
        // are written without parameters, so each must be readable with its defaults.
        var allActions = Subclasses.Of<InvokableTutorialActionBase>()
            .Select(type => $$"""{ "action": "{{type.Name}}" }""")
            .Where(action => !action.Contains("LoadBoard")).ToArray();
        // The fixed number guards against a search that finds too little. It has to be adapted
        // when an action is added or removed.
        Assert.Equal(38, allActions.Length);
        // The first step waits for a tap that never comes, so the actions of the second are read
        // but not started.
        var tutorial = StartTutorialInLevel(Tap, string.Join(",", allActions));
        string dataBefore = string.Join('\n', SaveSystem.GetAllData());
        // Cleanup, quitting and ending follow one another on purpose: repeated cleaning must also
        // leave the saved data and the controls as they were.
        tutorial.overide!.Cleanup();
        tutorial.QuitTutorial();
        tutorial.End();
        Host.Run(1);
        AssertEverythingIsUsable();
        Assert.Equal(dataBefore, string.Join('\n', SaveSystem.GetAllData()));
    }

    /// <summary>
    /// The number is the time allowed for the step to pass by itself. float.MaxValue marks the
    /// cases where the awaited thing exists, so the step must still be waiting.
    /// </summary>
    [Theory]
    [InlineData(""" "WaitForSecondsTutorialAction", "moveToNextStep": true, "duration": 0.5 """, .7f)]
    [InlineData(""" "WaitForUiInteractionTutorialAction", "interactionType": "ZodedeDariduriUI" """, .2f)]
    [InlineData(""" "IceBossTutorialAction" """, .2f)]
    [InlineData(""" "ZodedeDariduriReworkTutorialAction", "tilePositions": [[0,0]] """, .2f)]
    [InlineData(""" "WaitForUiInteractionTutorialAction", "interactionType": "SwitchButton" """, float.MaxValue)]
    [InlineData(""" "WaitForSolveTutorialAction", "tilesToEvaluate": [[0,0]] """, float.MaxValue)]
    public void A_tutorial_step_does_not_wait_for_things_that_are_missing(string action, float maxSeconds)
    {
        var tutorial = StartTutorial(Tap, $$"""{ "action": {{action}} }""", Tap);
        TapToContinue();
        Host.Run(Math.Min(maxSeconds, 3));
        // The counter stands at 1 in the first step and at 2 after the tap. It reaches 3 only if
        // the tested step has ended by itself, as when .5 seconds of waiting run out within the .6
        // of TapToContinue and the .7 given here.
        Assert.Equal(maxSeconds < 10 ? 3 : 2, tutorial.stepCounter);
    }

    [Fact]
    public void A_tutorial_step_ends_after_the_awaited_input_even_if_it_was_a_mistake()
    {
        var tutorial = StartTutorial(
            """{ "action": "WaitForUiInteractionTutorialAction", "interactionType": "SwitchButton" }""",
            """{ "action": "WaitForSolveTutorialAction", "tilesToEvaluate": [[4,1], [4,0]] }""", Tap);
        // This tap ends the first step and also switches to cross mode, so the clicks below place
        // crosses.
        Host.Tap(App.Root.Find<CrossButtonHelper>()!);
        Host.Run(.3f);
        Assert.Equal((InputMode.Cross, 2), (Game.inputMode, tutorial.stepCounter));
        var view = App.Root.Find<BoardView>()!;
        Host.Click(view.CellToScreen(new(4, 1)));
        // One of the two awaited cells is not enough to end the step.
        Assert.Equal(2, tutorial.stepCounter);
        Host.Click(view.CellToScreen(new(4, 0)));
        Host.Run(.3f);
        // The second cell is answered wrongly, yet the step moves on to 3, because it waits for an
        // answer and not for a correct one.
        Assert.Equal((TileState.Incorrect, 3), (Board[new(4, 0)].State, tutorial.stepCounter));
    }

    [Fact]
    public void The_back_key_opens_and_closes_the_skip_question_and_arrow_keys_answer_it()
    {
        var tutorial = StartTutorial(Tap);
        Host.Press(Key.Escape);
        Host.Run(.5f);
        Assert.NotNull(App.Root.Find<SkipConfirmationMessage>());
        Host.Press(Key.Escape);
        Host.Run(.5f);
        // Closing the question with the same key must leave the tutorial running.
        Assert.Equal((null, true), (App.Root.Find<SkipConfirmationMessage>(), tutorial.isShowing));
        // Escape opens the question once more, since it was closed above. Each key gets half a
        // second to take effect before the next.
        foreach (var key in new[] { Key.Escape, Key.Down, Key.Down, Key.Enter })  // from "play" to "skip"
        {
            Host.Press(key);
            Host.Run(.5f);
        }
        Assert.False(tutorial.isShowing);
    }

    private const string Cover = """{ "action": "ShowHideSceneCoverTutorialAction", "type": "Show" }""";

    [Theory]
    [InlineData(""" "RevealSceneTutorialAction" """)]
    [InlineData(""" "ShowHideSceneCoverTutorialAction", "type": "Hide" """)]
    public void A_tutorial_can_replace_the_board_while_a_cover_hides_it(string uncoveringAction)
    {
        var tutorial = StartTutorial(Tap, $$"""
            {{Cover}}, { "action": "LoadBoardTutorialAction", "levelDataToLoad": "Mushroom" },
            { "action": {{uncoveringAction}} }, {{Tap}}
            """);
        bool wasCovered = false;
        // The state is recorded at the moment the board is remade, because the cover is gone by
        // the time the test can look. Listening starts after StartTutorial, so the making of the
        // first board is not recorded.
        Game.Listen(TileManager.OnBoardRemake, () => wasCovered = App.Root.Find<ScreenTransitionFader>()!.CoversScreen);
        TapToContinue();
        Host.Run(2);
        Assert.True(wasCovered);
        Assert.Null(App.Root.Find<ScreenTransitionFader>());
        // The size of 10 by 10 belongs to the Mushroom board and so proves that the Tulip board
        // was replaced.
        Assert.Equal((new(10, 10), true), (Board.GridSize, Board.Cells.All(cell => cell.IsShown)));
        TapToContinue();
        Assert.False(tutorial.isShowing);
    }

    /// <summary>A tutorial that ends itself leads on, whether a cover lies over the board or not.</summary>
    [Theory, InlineData(Cover), InlineData(Tap)]
    public void A_tutorial_can_end_itself_and_return_to_the_map(string action)
    {
        // The test taps only once, to leave the first step. The last step would wait for another
        // tap, so the return to the map has to come from the step between them.
        StartTutorial(Tap, $$"""
            {{action}}, { "action": "WaitForSecondsTutorialAction", "moveToNextStep": true },
            { "action": "ForceTutorialObjectDestructionTutorialAction" }
            """, Tap);
        TapToContinue();
        // The map must be active and the scene change finished, as the change may still be in
        // progress when the scene is already active.
        Assert.True(Host.RunUntil(() => ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)
            && !ZimoSceneManager.Instance.SceneChangeInProgress));
    }

    /// <summary>
    /// One step that shows a resting text, waits for a solution and registers a reaction to
    /// mistakes. Each test replaces the "$" with the name of the action it examines.
    /// </summary>
    private const string Mistake = """
        { "action": "SpeechBubbleTutorialAction", "message": "numbers_rest" },
        { "action": "WaitForSolveTutorialAction" },
        { "action": "$", "customMessageKey": "numbers_row", "tilesToEvaluate": [[4,1], [4,3]] }
        """;

    private string ShownMessage => App.Root.Find<TutorialBubble>()!.Find<Label>()!.Text;

    /// <summary>
    /// Clicks a cell in row 4, where columns 1 and 3 are among the cells that the Mistake step
    /// evaluates. The wait is long enough for the mistake message to appear and short enough for it
    /// to be still there.
    /// </summary>
    private void MakeMistake(int column)
    {
        Host.Click(App.Root.Find<BoardView>()!.CellToScreen(new(4, column)));
        Host.Run(.4f);
    }

    [Fact]
    public void A_tutorial_shows_its_own_mistake_message_and_then_the_previous_text()
    {
        StartTutorial(Mistake.Replace("$", "RegisterCustomMistakeMessage"));
        // The second mistake shows that the reaction stays registered after the first. It needs
        // another column, as the first cell has been answered.
        foreach (int column in new[] { 1, 3 })
        {
            MakeMistake(column);
            Assert.Equal(Text.Tutorials("numbers_row"), ShownMessage);
            // The custom message is still there .4 seconds after the click and must have given way
            // to the resting text 1.2 seconds later.
            Host.Run(1.2f);
            Assert.Equal(Text.Tutorials("numbers_rest"), ShownMessage);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void A_mistake_can_block_the_board_until_the_player_continues_or_skips(bool skips)
    {
        var tutorial = StartTutorial(Mistake.Replace("$", "RegisterFullStopMistakeTutorialAction"));
        MakeMistake(1);
        Assert.Equal((Text.Tutorials("numbers_row"), false), (ShownMessage, IsShown(UiType.SwitchButton)));
        Assert.True(InputBlockerController.IsInputBlocked(BlockerType.Board));
        if (skips) tutorial.SkipTutorial();
        else TapToContinue();
        Host.Run(.2f);
        Assert.True(IsShown(UiType.SwitchButton));
        // After a skip no tutorial is left whose text could be compared, so the rest applies only
        // to the player who continues.
        if (skips) return;
        Assert.Equal(Text.Tutorials("numbers_rest"), ShownMessage);
        Assert.False(InputBlockerController.IsInputBlocked(BlockerType.Board));
    }

    /// <summary>
    /// The last step counts as a won level. It is carried out even if the player skips the tutorial before that step.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void A_tutorial_that_counts_as_a_level_counts_only_once(bool skips)
    {
        const string countAsProgress = """{ "action": "CountAsProgress", "level": 8 }""";
        int levelsPassed = 0;
        Game.Listen(GameManager.OnBeforeEndGameCore, _ => levelsPassed++);
        var tutorial = StartTutorialInLevel(Tap, countAsProgress);
        // Both ways lead to the second step: a tap reaches it normally, while the automatic
        // advance carries out the steps without the player.
        if (skips) tutorial.AutoAdvanceThroughSteps();
        else TapToContinue();
        Host.Run(.5f);
        Assert.Equal((8, 8, 1), (Game.currentLevel, Player.LastPassedLevel, levelsPassed));

        // The same action runs again with the player at level 12. The level must stay 12 instead
        // of falling back to 8, and no second win may be reported.
        Player.Levels.currentLevel = 12;
        Show(Read(countAsProgress));
        Assert.Equal((12, 1), (Game.currentLevel, levelsPassed));
    }

    /// <summary>
    /// Starting from 20, a cost of 5 leaves 15, and a new value of 7 replaces the 20. Zero means
    /// that the parameter has no effect, so two zeros leave 20.
    /// </summary>
    [Theory]
    [InlineData(5, 0, 15)]
    [InlineData(0, 7, 7)]
    [InlineData(30, 0, 20)]  // the player has too little energy, so nothing is taken
    [InlineData(0, 0, 20)]
    public void A_tutorial_step_can_take_or_set_the_players_energy(int cost, int newEnergy, int expectedEnergy)
    {
        Wallet.Set(Consumable.Energy, 0);
        Wallet.Stash[Consumable.Energy] = 20;
        var tutorial = StartTutorialInLevel(Tap, $$"""
            { "action": "DecrementEnergytutorialAction", "energyCost": {{cost}}, "setEnergyTo": {{newEnergy}} }, {{Tap}}
            """);
        // The stash is filled again after the level has started, so that the expected numbers
        // count from 20 whatever the start did to it.
        Wallet.Stash[Consumable.Energy] = 20;
        TapToContinue();
        Assert.Equal(expectedEnergy, Wallet.Get(Consumable.Energy));
    }
}
