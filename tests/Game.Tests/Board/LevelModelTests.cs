/// <summary>
/// Checks how level files become a LevelModel and what happens to the model when a file can't be
/// used. Most tests pass JSON text through Load, which calls Setup on a fresh model; others read
/// shipped levels or a temporary assets folder through Game. Setup fills the patterns and obstacle
/// lists, and rotation, lives and features then work on that model.
/// </summary>
public class LevelModelTests : GameTestBase
{
    /// <summary>
    /// The names try a path out of the folder, a file extension, an empty name and an unknown
    /// number. Each must throw before a level is set, so LevelModel is still null.
    /// </summary>
    [Theory, InlineData("../../Levels/Islands/Level1"), InlineData("3.json"), InlineData(""), InlineData("999")]
    public void A_duel_can_only_start_on_a_shipped_board(string name)
    {
        Assert.Throws<LevelFileException>(() => Game.StartZimoClashLevel(name));
        Assert.Null(Game.LevelModel);
    }

    /// <summary>
    /// Patterns list their rows from the top, but bees and shells count rows from the bottom. In
    /// this board of three rows the bee [2,1] is therefore on pattern row 3 - 1 - 2 = 0, column 1,
    /// which is a cell to fill.
    /// </summary>
    private const string Square = """
        "levelPattern": [[0,1,0],[1,1,1],[1,0,0]], "hedgePattern": [[1,0,0],[0,0,0],[0,0,0]], "bees": [[2,1]],
        "shells": [[[0,0],[0,1]]]
        """;

    /// <summary>
    /// Takes the keys without the outer braces, so that tests can share and combine fragments of
    /// JSON.
    /// </summary>
    private static LevelModel Load(string keys, GameMode mode = GameMode.Regular)
    {
        var level = new LevelModel();
        level.Setup(new TextAsset("Level", "{" + keys + "}"), mode);
        return level;
    }

    [Fact]
    public void Rotating_a_level_keeps_every_obstacle_on_its_cell()
    {
        var level = Load(Square);
        // The turns add up on the same model. Each moves the bee a quarter clockwise: from (0,1)
        // to (1,2), (2,1), (1,0), and at turn 4, where 4 % 4 = 0, back to (0,1).
        for (int turn = 1; turn <= 4; turn++)
        {
            level.RandomlyRotateElements(1);
            int rows = level.levelPattern.GetLength(0);
            var bee = level.bees![0];
            // The bee sits on the middle cell of the picture's first row, next to the hedge in the corner.
            (int row, int column) = (rows - 1 - bee[0], bee[1]);
            Assert.Equal((new[] { (0, 1), (1, 2), (2, 1), (1, 0) })[turn % 4], (row, column));
            Assert.Equal(1, level.levelPattern[row, column]);
            Assert.Equal(1, level.levelPattern[rows - 1 - level.shells![0][0][0], level.shells[0][0][1]]);
        }
        // After four quarter turns the hedge must be back in the corner where it began.
        Assert.Equal(1, level.hedgePattern![0, 0]);
    }

    /// <summary>
    /// Every positive number in wormsPattern becomes a 1 in levelPattern, while 0 and -1 are kept,
    /// so the zeros of the file are replaced. In a duel the file's own levelPattern stays, and the
    /// mode decides the level type.
    /// </summary>
    [Fact]
    public void Worms_define_the_solution_except_in_modes_with_their_own_board()
    {
        const string worms = """
            "worms": [7], "wormsPattern": [[1,2,-1],[4,3,0],[5,6,7]],
            "levelPattern": [[0,0,0],[0,0,0],[0,0,0]]
            """;
        var level = Load(worms);
        Assert.Equal(LevelType.Worm, level.levelType);
        Assert.Equal(new[,] { { 1, 1, -1 }, { 1, 1, 0 }, { 1, 1, 1 } }, level.levelPattern);
        var duelLevel = Load(worms, GameMode.ZimoClash);
        Assert.Equal(LevelType.ZimoClash, duelLevel.levelType);
        Assert.Equal(0, duelLevel.levelPattern[0, 0]);
    }

    [Fact]
    public void A_level_file_cannot_set_the_game_mode_and_has_three_lives_by_default()
    {
        // The mode comes from the argument of Setup, so the 4 in the file has no effect, whereas
        // levelType 3 is taken over.
        var level = Load(""" "levelPattern": [[1]], "gameMode": 4, "levelType": 3, "difficulty": "super hard" """);
        Assert.Equal((GameMode.Regular, LevelType.Multilayered, 3), (level.gameMode, level.levelType, level.lives));
        level.SetLives(2);
        Assert.Equal([LevelFeatures.None, LevelFeatures.Hard, LevelFeatures.TwoLives], level.GetLevelFeatures());
    }

    /// <summary>
    /// Setup has to check the whole file before it changes the model: the old mode and the three
    /// rows must survive a failure. The cell [2, 0] is outside because two rows allow only 0 and 1.
    /// Reasons are compared as the start of the message, after the file's name.
    /// </summary>
    [Theory]
    [InlineData("no json at all", "can't be read")]
    [InlineData("", "is empty")]
    [InlineData("""{ "levelPattern": [[1,0],[1]] }""", "can't be read")]
    [InlineData("""{ "levelPattern": [] }""", "has no levelPattern")]
    [InlineData("""{ "levelPattern": [[1,0],[1,1]], "frostPattern": [[1,0]] }""", "frostPattern is 1 × 2")]
    [InlineData("""{ "levelPattern": [[1,0],[1,1]], "bees": [[2,0]] }""",
        "bees names a cell outside the board: [2, 0]")]
    [InlineData("""{ "levelPattern": [[1,0],[1,1]], "shells": [[[0,0],[0,-1]]] }""", "shells names a cell outside")]
    public void An_invalid_level_file_is_rejected_and_leaves_the_level_unchanged(string text, string reason)
    {
        var level = Load(Square);
        var exception = Assert.Throws<LevelFileException>(() =>
            level.Setup(new TextAsset("Levels/Level9", text), GameMode.Timed));
        Assert.StartsWith("Levels/Level9: " + reason, exception.Message);
        Assert.Equal((GameMode.Regular, 3), (level.gameMode, level.levelPattern.GetLength(0)));
    }

    [Fact]
    public void A_shipped_level_opens()
    {
        var level = new LevelModel();
        level.Setup(TextAsset.Load("Levels/Islands/Level7")!, GameMode.Regular);
        Assert.Equal(level.levelPattern.Length, level.levelImage!.Length);
        Assert.Null(TextAsset.Load("Levels/Islands/Level0"));
    }

    [Fact]
    public void The_game_keeps_its_level_when_the_next_file_is_broken()
    {
        string assets = Directory.CreateDirectory(Files.NewTempFolder()).FullName;
        Directory.CreateDirectory(Path.Combine(assets, "Levels/Islands"));
        Directory.CreateDirectory(Path.Combine(assets, "settings"));
        File.Copy(Path.Combine(Files.FindAssets(), "settings/ConfigVariables.json"),
            Path.Combine(assets, "settings/ConfigVariables.json"));
        File.WriteAllText(Path.Combine(assets, "Levels/Islands/Level1.json"),
            """{ "levelName": "first", "levelPattern": [[1]] }""");
        // The JSON breaks off in the middle of the pattern. LoadLevel must not throw here, and
        // must leave the first level in place.
        File.WriteAllText(Path.Combine(assets, "Levels/Islands/Level2.json"),
            """{ "levelName": "second", "levelPattern": [[1], """);
        using var host = new HeadlessHost(new App(assets, seed: 1));
        Game.LoadLevel(1);
        Game.LoadLevel(2);
        Assert.Equal("first", Game.LevelModel!.levelName);
        Directory.Delete(assets, recursive: true);
    }

    [Fact]
    public void Every_obstacle_has_a_picture_and_a_name()
    {
        var named = LanguageController.Instance.Table(Language.English, LocalizationTable.Mechanics).Texts;
        // These four are exempt; any other value added to LevelFeatures fails this test until it
        // has both an image and an "on_board_" text in English.
        var others = new[] { LevelFeatures.None, LevelFeatures.Hard, LevelFeatures.Bomb, LevelFeatures.Multilayer };
        foreach (var feature in Enum.GetValues<LevelFeatures>().Except(others))
        {
            Assert.True(GameConstants.GetFeatureImage(feature) != null && named.ContainsKey($"on_board_{feature}"),
                $"{feature}");
        }
    }
}
