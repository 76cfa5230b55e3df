/// <summary>Checks which tutorials are due, and what is stored about them.</summary>
public class TutorialSaveTests : GameTestBase
{
    private static TutorialSave Save => Player.Tutorials;

    /// <summary>
    /// Finds the first level of each mechanic in the level files and compares it with the
    /// configuration, so moving an obstacle to an earlier level fails here until its row is changed
    /// too.
    /// </summary>
    [Fact]
    public void Each_mechanic_is_taught_at_its_first_level()
    {
        Dictionary<TutorialType, int> firstLevels = [];
        var rows = Save.GetConfig();
        // Levels are read by number from 1 until one can't be loaded, so a gap in the numbering
        // would hide the features of the levels after it.
        for (int number = 1; TextAsset.Load("Levels/Islands/Level" + number) is { } file; number++)
        {
            var level = new LevelModel();
            level.Setup(file, GameMode.Regular);
            // The numbers go up and TryAdd ignores a type it already has, so the lowest level
            // stays.
            foreach (var row in rows)
                if (HasFeatureOf(level, row.tutorialType)) firstLevels.TryAdd(row.tutorialType, number);
        }
        var rules = TutorialRules.Instance;
        // Tutorials without a feature are left out, because HasFeatureOf is false for them on any
        // level.
        Assert.Equal(rows.Where(row => rules.GetRule(row.tutorialType).Feature is not LevelFeatures.None)
            .ToDictionary(row => row.tutorialType, row => row.level), firstLevels);
        Assert.All(rows, row => Assert.Equal(row.level, TutorialSave.GetTutorialLevel(row)));
    }

    private static bool HasFeatureOf(LevelModel level, TutorialType type) =>
        TutorialRules.Instance.GetRule(type).Feature is not LevelFeatures.None and var feature
        && level.GetLevelFeatures().Contains(feature);

    [Fact]
    public void No_tutorial_is_pending_after_a_replayed_one_has_ended()
    {
        Save.ForceLoadCustomTutorial(Tutorial.Load(TutorialType.Hedge)!);
        Assert.True(Save.HasTutorial);
        Save.TutorialFinished();
        Assert.False(Save.HasTutorial);
    }

    /// <summary>
    /// Levels count from 1 here, and an empty expected text means no tutorial. First10X10 starts at
    /// level 8 and still at 20, while Hedge starts at 22 but no longer at 23.
    /// </summary>
    [Theory]
    [InlineData(1, "", "Intro")]
    [InlineData(1, "Intro", "Cross")]
    [InlineData(5, "Intro,Cross", "")]
    [InlineData(8, "Intro,Cross", "First10X10")]
    [InlineData(20, "Intro,Cross,BoosterShovel", "First10X10")]
    [InlineData(22, "Intro,Cross,First10X10", "BoosterShovel")]  // a tutorial that isn't about an obstacle comes alone
    [InlineData(22, "Intro,Cross,First10X10,BoosterShovel", "Hedge")]
    [InlineData(23, "Intro,Cross,First10X10,BoosterShovel", "")]
    public void Only_the_first_due_tutorial_starts_with_a_level(int level, string completed, string expected)
    {
        // Without RemoveEmptyEntries an empty text would give one empty name, on which Enum.Parse
        // throws.
        var completedTutorials = completed.Split(',', StringSplitOptions.RemoveEmptyEntries);
        Save.CompletedTutorialsIds = [.. completedTutorials.Select(Enum.Parse<TutorialType>)];
        Save.Init();
        // The game counts levels from 0, so level 22 is index 21.
        Player.Levels.currentLevel = level - 1;
        Game.StartLevel(level - 1);
        Assert.Equal(expected.Length > 0, Game.IsTutorial);
        Assert.Equal(expected.Length > 0 ? Enum.Parse<TutorialType>(expected) : TutorialType.None,
            Game.currentTutorial);
        Assert.Equal(expected.Length > 0 ? Game.TutorialModel : Game.LevelModel, Game.CurrentModel);
    }

    /// <summary>The server may give players different first levels and tutorials.</summary>
    [Theory]
    [InlineData(true, true, true)]
    [InlineData(false, true, false)]
    [InlineData(false, true, true)]
    [InlineData(false, false, false)]
    [InlineData(false, false, true)]
    public void Every_combination_of_first_levels_and_tutorials_can_be_played(bool hasOriginalLevels,
        bool hasOldTutorials, bool hasNewLevels)
    {
        ConfigVariables.ForceOriginalOnboardingLevels = hasOriginalLevels;
        ConfigVariables.UseOldTutorials = hasOldTutorials;
        ConfigVariables.OnboardingNewLevels = hasNewLevels;
        Save.Init();
        // Except works one way: the set in use may have rows of its own, but it needs an equal one
        // for each row of the original settings.
        Assert.Empty(TutorialSettings.Load("Tutorials/TutorialSettingsOriginalLevels")
            .Except(Save.GetConfig()));  // a new tutorial has to be added to each set
        Game.StartLevel(0);
        Assert.Equal(TutorialType.Intro, Game.currentTutorial);
        // Only Hedge is left open, so it has to be the one that starts at index 21, which is level
        // 22.
        Save.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>().Where(type => type != TutorialType.Hedge)];
        Save.Init();
        Player.Levels.currentLevel = 21;
        Game.StartLevel(21);
        Assert.Equal((TutorialType.Hedge, true), (Game.currentTutorial, Game.LevelModel!.levelPattern.Length > 0));
    }

    [Fact]
    public void Completed_tutorials_are_kept_when_server_data_is_merged()
    {
        Save.CompletedTutorialsIds = [TutorialType.Intro, TutorialType.Cross];
        Save.Init();
        Assert.Equal([1, 2, 991, 992], Save.completedTutorialsIds.Select(type => (int)type));
        Assert.Equal("""{"completedTutorialsIds":"[1,2,991,992]"}""", Save.ToDatabaseFormat());
        // Merging is a union that keeps the order: of 3, 4 and 2 only 3 and 4 are appended. Data
        // without the expected key, as in the next call, changes nothing.
        Save.FromDatabaseFormat("""{"completedTutorialsIds":"[3,4,2]"}""");
        Save.FromDatabaseFormat("""{"another":"[5]"}""");
        Assert.Equal([1, 2, 991, 992, 3, 4], Save.completedTutorialsIds.Select(type => (int)type));
        Assert.False(Save.IsTutorialAvailable(TutorialType.Hedge));
        // Level 55 divides the three types below: Frost and Avatar count as finished, Slime
        // doesn't.
        Save.MarkTutorialsCompletedUpToLevel(55);
        var types = new[] { TutorialType.Frost, TutorialType.Avatar, TutorialType.Slime };
        Assert.Equal([true, true, false], types.Select(Save.IsTutorialFinished));
    }
}
