/// <summary>
/// At every step of a tutorial the player leaves it, pauses, or the game is killed. After that the player can use
/// everything again.
/// </summary>
public class TutorialInterruptionTests : TutorialTestBase
{
    /// <summary>
    /// One row per tutorial and step, 7 + 7 + 3 + 4 = 21 in all, with steps counted from 1. The
    /// step counts are literals, so a tutorial that gains or loses a step needs its number changed
    /// here.
    /// </summary>
    public static TheoryData<string, int> Steps
    {
        get
        {
            var data = new TheoryData<string, int>();
            (string, int)[] tutorials = [("First10X10", 7), ("MultipleNumbers", 7), ("Lives", 3), ("NonStop", 4)];
            foreach (var (tutorial, steps) in tutorials)
                for (int step = 1; step <= steps; step++) data.Add(tutorial, step);
            return data;
        }
    }

    /// <summary>
    /// Brings the game to the given step. The three ways of starting below differ in what leads to
    /// the tutorial, and the tests rely on that when they check where the player ends up.
    /// </summary>
    private void Begin(string tutorial, int step)
    {
        Player.AcceptTC();
        // With all the others marked as completed, no other tutorial can come up in place of the
        // wanted one. This has to be set before Init and before a level starts.
        Tutorials.CompletedTutorialsIds =
            [.. Enum.GetValues<TutorialType>().Where(other => other.ToString() != tutorial)];
        Tutorials.Init();
        Player.SetLevelAndChapter(tutorial == "First10X10" ? 7 : 60, false);
        // Lives shares the plain StartLevel call below with First10X10, so it has to be chosen by
        // name before that call.
        if (tutorial == "Lives") Tutorials.SetInstance(tutorial);
        if (tutorial == "NonStop") Game.StartEndlessLevel();
        else if (tutorial == "MultipleNumbers")
            Game.StartTutorialReplayLevel(Tutorial.Load(TutorialType.MultipleNumbers)!);
        else Game.StartLevel(Game.currentLevel);
        if (tutorial != "NonStop") ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        FollowTheHandTo(step);
    }

    /// <summary>
    /// `&amp;&amp;` binds tighter than `||`: either the map is active, or the board is ready, no
    /// tutorial shows and the board holds the level's own model. The last condition rules out a
    /// board that still holds a tutorial's model.
    /// </summary>
    private bool IsGameReady => !ZimoSceneManager.Instance.SceneChangeInProgress
        && (ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)
            || TileManager.boardReadyToPlay && Tutorials.Showing == null && Board.loadedLevel == Game.LevelModel);

    private void AssertGameContinues(string tutorial)
    {
        // If the wait runs out, the message names the step at which the tutorial got stuck.
        Assert.True(Host.RunUntil(() => IsGameReady, 60), $"{Tutorials.Showing?.stepCounter}");
        StopFollowing();
        Host.Run(1);
        Assert.False(Game.IsTutorial);
        // A replay ends on the map, where there is no board to try out. The other tutorials lead
        // on into the game scene.
        bool isReplay = tutorial == "MultipleNumbers";
        Assert.Equal(isReplay ? Scenes.LevelSelect : Scenes.GameScene, ZimoSceneManager.Instance.GetActiveScene());
        if (!isReplay) AssertEverythingIsUsable();
    }

    [Theory, MemberData(nameof(Steps))]
    public void The_game_continues_after_a_tutorial_is_skipped_at_any_step(string tutorial, int step)
    {
        Begin(tutorial, step);
        Running.SkipTutorial();
        AssertGameContinues(tutorial);
    }

    [Theory, MemberData(nameof(Steps))]
    public void A_tutorial_can_be_finished_after_the_window_is_resized_at_any_step(string tutorial, int step)
    {
        Begin(tutorial, step);
        App.Resize(960, 1280);
        Host.Run(.5f);
        // Fails for no visible Zimo as well as for two.
        Assert.Single(App.Root.All<Zimo>(), zimo => zimo.IsVisible);
        FollowTheHand();
        AssertGameContinues(tutorial);
    }

    [Theory, MemberData(nameof(Steps))]
    public void The_map_is_usable_after_a_tutorial_is_left_at_any_step(string tutorial, int step)
    {
        Begin(tutorial, step);
        // Any value but zero will do, so that a streak that was reset can be told from one that
        // was kept.
        int streak = StreakController.Instance.LevelsPassedCount = 4;
        Game.LevelQuit();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player, 20));
        Assert.Equal((false, false, false), (Game.IsTutorial, Game.isGamePaused, Game.overideBackButton));
        Assert.True(Host.RunUntil(() => !InputBlockerController.IsInputBlocked(BlockerType.Ui), 2));
        if (tutorial is "First10X10" or "MultipleNumbers")  // these tutorials come before a level, so none had begun
            Assert.Equal(streak, StreakController.Instance.LevelsPassedCount);
    }

    /// <summary>
    /// In a tutorial before a level the back key skips the tutorial. In one over the level's own board it pauses.
    /// </summary>
    [Theory]
    [InlineData("NonStop", 1), InlineData("NonStop", 2), InlineData("NonStop", 3), InlineData("NonStop", 4)]
    [InlineData("Lives", 1), InlineData("Lives", 3)]
    public void A_tutorial_can_be_finished_after_a_pause_at_any_step(string tutorial, int step)
    {
        Begin(tutorial, step);
        // The key is pressed only once nothing blocks input any more, because some steps begin
        // with input blocked.
        Assert.True(Host.RunUntil(() => !App.Input.BlockReasons.Any()));
        App.Input.Press(Key.Escape);
        Host.Run(1.5f);
        // Also proves that Escape has opened a popup: without one in front, or without its play
        // button, this line throws.
        Host.Tap(PopupManager.Instance.popupStack.Front!.Find<BigButton>("play")!);
        Host.Run(1);
        Assert.NotNull(Tutorials.Showing);
        FollowTheHand();
        AssertGameContinues(tutorial);
    }

    [Theory, MemberData(nameof(Steps))]
    public void The_game_can_be_restarted_after_a_kill_at_any_tutorial_step(string tutorial, int step)
    {
        Begin(tutorial, step);
        // Read before the kill, to compare it with what the restarted game has loaded.
        int level = Game.currentLevel;
        KillAndRestart();
        Tutorials.Init();
        Assert.Equal((level, false), (Game.currentLevel, Game.IsTutorial));
        Game.StartLevel(level);
        // Only First10X10 is brought on by StartLevel alone. Begin starts the others through calls
        // of their own, which aren't repeated here.
        Assert.Equal(tutorial == "First10X10", Game.IsTutorial);  // a tutorial that wasn't finished comes again
    }
}
