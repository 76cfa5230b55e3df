/// <summary>
/// At every step of a lesson the player leaves it, pauses, or the game is killed. After that the player can use
/// everything again.
/// </summary>
public class AnyStepTests : LessonTest
{
    /// <summary>
    /// Gives one case for each step, counted from 1: 7 + 7 + 3 + 4 = 21. The numbers are written by
    /// hand, so a lesson that gets longer or shorter needs a new one here.
    /// </summary>
    public static TheoryData<string, int> Steps
    {
        get
        {
            var data = new TheoryData<string, int>();
            (string, int)[] lessons = [("First10X10", 7), ("MultipleNumbers", 7), ("Lives", 3), ("NonStop", 4)];
            foreach (var (lesson, steps) in lessons)
                for (int step = 1; step <= steps; step++) data.Add(lesson, step);
            return data;
        }
    }

    /// <summary>
    /// Starts the lesson in the way that belongs to it, then lets the robot play until the wanted
    /// step.
    /// </summary>
    private void Begin(string lesson, int step)
    {
        Player.AcceptTC();
        // All other lessons count as done, so that none of them can come up in place of this one.
        Lessons.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>().Where(other => other.ToString() != lesson)];
        Lessons.Init();
        Player.SetLevelAndChapter(lesson == "First10X10" ? 7 : 60, false);
        if (lesson == "Lives") Lessons.SetInstance(lesson);
        // One lesson belongs to the endless level and one is replayed from the menu. The other two
        // come up when a normal level starts.
        if (lesson == "NonStop") Game.StartEndlessLevel();
        else if (lesson == "MultipleNumbers")
            Game.StartTutorialReplayLevel(Tutorial.Load(TutorialType.MultipleNumbers)!);
        else Game.StartLevel(Game.currentLevel);
        if (lesson != "NonStop") ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.GameScene);
        FollowTheHandTo(step);
    }

    /// <summary>
    /// On the map it is enough that no scene change is running. On a board, the lesson must also be
    /// gone and the loaded level must be the one that the game wants, not the lesson's own board.
    /// </summary>
    private bool IsAtRest => !ZimoSceneManager.Instance.SceneChangeInProgress
        && (ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)
            || TileManager.boardReadyToPlay && Lessons.Showing == null && Board.loadedLevel == Game.LevelModel);

    /// <summary>
    /// Checks where the player lands: a replayed lesson leads back to the map, the others into a
    /// level that can be played freely.
    /// </summary>
    private void GoesOn(string lesson)
    {
        Assert.True(Host.RunUntil(() => IsAtRest, 60), $"{Lessons.Showing?.stepCounter}");
        // The robot stops only now, since the end of the lesson may still need its taps. In the
        // level it would disturb the checks.
        StopFollowing();
        Host.Run(1);
        Assert.False(Game.IsTutorial);
        bool isReplay = lesson == "MultipleNumbers";
        Assert.Equal(isReplay ? Scenes.LevelSelect : Scenes.GameScene, ZimoSceneManager.Instance.GetActiveScene());
        if (!isReplay) AllIsFree();
    }

    [Theory, MemberData(nameof(Steps))]
    public void Skipped(string lesson, int step)
    {
        Begin(lesson, step);
        Running.SkipTutorial();
        GoesOn(lesson);
    }

    [Theory, MemberData(nameof(Steps))]
    public void Resized_and_played_to_the_end(string lesson, int step)
    {
        Begin(lesson, step);
        // The window changes in the middle of the step. The hand has to point at the new places,
        // or the robot couldn't finish the lesson.
        App.Resize(960, 1280);
        Host.Run(.5f);
        Assert.Single(App.Root.All<Zimo>(), zimo => zimo.Shown);
        FollowTheHand();
        GoesOn(lesson);
    }

    [Theory, MemberData(nameof(Steps))]
    public void Left(string lesson, int step)
    {
        Begin(lesson, step);
        // The streak is set to a known value, so that leaving can be seen to take it or not.
        int streak = StreakController.Instance.LevelsPassedCount = 4;
        Game.LevelQuit();
        ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.LevelSelect);
        Assert.True(Host.RunUntil(() => Game.mapState == SelectLevelState.Player, 20));
        Assert.Equal((false, false, false), (Game.IsTutorial, Game.isGamePaused, Game.overideBackButton));
        Assert.True(Host.RunUntil(() => !InputBlockerController.IsInputBlocked(BlockerType.Ui), 2));
        if (lesson is "First10X10" or "MultipleNumbers")  // these lessons come before a level, so none had begun
            Assert.Equal(streak, StreakController.Instance.LevelsPassedCount);
    }

    /// <summary>
    /// In a lesson before a level the back key skips the lesson. In one over the level's own board it pauses.
    /// </summary>
    [Theory]
    [InlineData("NonStop", 1), InlineData("NonStop", 2), InlineData("NonStop", 3), InlineData("NonStop", 4)]
    [InlineData("Lives", 1), InlineData("Lives", 3)]
    public void Paused(string lesson, int step)
    {
        Begin(lesson, step);
        // Waits until nothing blocks the input, so that the key reaches the game.
        Assert.True(Host.RunUntil(() => !App.Input.Blocks.Any()));
        App.Input.Press(Key.Escape);
        Host.Run(1.5f);
        Host.Tap(PopupManager.Instance.popupStack.Front!.Find<BigButton>("play")!);
        Host.Run(1);
        Assert.NotNull(Lessons.Showing);
        FollowTheHand();
        GoesOn(lesson);
    }

    [Theory, MemberData(nameof(Steps))]
    public void Killed(string lesson, int step)
    {
        Begin(lesson, step);
        // Kept from before the kill, to compare it with what the new start reads from the saved
        // data.
        int level = Game.currentLevel;
        KillAndStart();
        Lessons.Init();
        Assert.Equal((level, false), (Game.currentLevel, Game.IsTutorial));
        Game.StartLevel(level);
        Assert.Equal(lesson == "First10X10", Game.IsTutorial);  // a lesson that wasn't finished comes again
    }
}
