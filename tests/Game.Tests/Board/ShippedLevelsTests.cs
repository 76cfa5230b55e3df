/// <summary>Every level that the game ships can be played to its end by thinking.</summary>
public class ShippedLevelsTests : GameTestBase
{
    [Fact]
    public void The_preview_of_coming_obstacles_ends_with_the_last_level()
    {
        Player.Levels.currentLevel = 30;
        Assert.NotEqual(LevelFeatures.None, Game.FindFirstNextIngredient());
        Assert.NotEmpty(Game.GetNextLevelFeatures());
        // Nothing lies ahead of the last level, yet loading the next model must still deliver a
        // playable level instead of null.
        Player.Levels.currentLevel = Game.maxLevel;
        Game.LoadNextLevelModel();
        Assert.Equal((Game.maxLevel, true), (Game.LoadedLevelNumber, Game.LevelModel != null));
        Assert.Equal((0, LevelFeatures.None), (Game.GetNextLevelFeatures().Count, Game.FindFirstNextIngredient()));
    }

    /// <summary>
    /// Loads prefix + number with rising numbers and stops at the first one that has no asset. A
    /// gap therefore cuts the list short without an error: if number 50 were missing, only 49
    /// levels would come back from a start at 1. That is why the callers also check the count.
    /// </summary>
    private static List<(string Path, LevelModel Level)> Load(string prefix, int from, GameMode mode = GameMode.Regular)
    {
        List<(string, LevelModel)> levels = [];
        for (int number = from; TextAsset.Load(prefix + number) is { } asset; number++)
        {
            var level = new LevelModel();
            level.Setup(asset, mode);
            levels.Add((asset.Name, level));
        }
        return levels;
    }

    [Fact]
    public void Hard_levels_rarely_follow_each_other_and_the_first_one_life_level_is_easy()
    {
        // Zipping the list with itself shifted by one gives the neighbouring pairs. Three hard
        // levels in a row count as two pairs, which is the most that is allowed.
        var levels = Load("Levels/Islands/Level", 1).Select(item => item.Level).ToArray();
        Assert.InRange(levels.Zip(levels.Skip(1))
            .Count(pair => pair is { First.IsHardLevel: true, Second.IsHardLevel: true }), 0, 2);
        Assert.Equal("easy", levels.First(level => level.IsNoMistake).difficulty);
    }

    private static void CheckAll(List<(string Path, LevelModel Level)> levels, int count)
    {
        Assert.Equal(count, levels.Count);
        var names = TextTable.Read(App.Current.Assets.ReadText("texts/English/Levels.txt")).Texts;
        Assert.All(levels, item =>
        {
            // A level must be solved with no probes at all. One that the solver finishes only by
            // probing fails here, although it has a solution.
            var solved = LevelRating.Solve(item.Level);
            Assert.True(solved is { Solved: true, Probes: 0 }, $"{item.Path}: {solved}");
            var obstacleCells = Obstacles(item.Level).ToList();
            Assert.True(obstacleCells.Count == obstacleCells.Distinct().Count(),
                $"{item.Path} has two obstacles on a cell");
            Assert.True(names.ContainsKey(item.Level.levelName), $"{item.Path} has no name");
            Assert.True(item.Level.levelImage == null
                || App.Current.Assets.Has($"icons/{LevelIcons.Of(item.Level.levelName)}.webp"),
                $"{item.Path} has no picture");
            // The stored difficulty must equal the one computed from the solver's result.
            // Multilayered levels are exempt, and their layers are loaded and checked as levels of
            // their own.
            if (item.Level.levelType != LevelType.Multilayered)
                Assert.Equal(LevelRating.GetDifficultyName(LevelRating.Rate(item.Level, solved)),
                    item.Level.difficulty);
        });
    }

    /// <summary>The cells with obstacles, as rows and columns from the top left.</summary>
    private static IEnumerable<(int Row, int Column)> Obstacles(LevelModel level)
    {
        int rows = level.levelPattern.GetLength(0), columns = level.levelPattern.GetLength(1);
        // A null grid means that the level lacks this kind of obstacle, and zero marks a free
        // cell. A cell used by two grids is listed twice, and CheckAll relies on this to find
        // overlaps.
        var onGrids = from grid in level.GetObstacleGrids().Select(one => one.Grid)
                      where grid != null
                      from row in Enumerable.Range(0, rows)
                      from column in Enumerable.Range(0, columns)
                      where grid[row, column] > 0
                      select (row, column);
        var placed = (level.bees ?? []).Concat((level.shells ?? []).SelectMany(shell => shell));
        // Bees and shells count their rows from the bottom, the grids from the top. With 10 rows,
        // a bee in row 0 becomes row 9. Without the flip, overlaps between the two kinds would be
        // missed.
        return onGrids.Concat(placed.Select(p => (rows - 1 - p[0], p[1])));
    }

    /// <summary>The solver alone accepts these levels, but nobody could finish or even see them.</summary>
    [Fact]
    public void Levels_with_faulty_obstacles_do_not_pass_as_solvable()
    {
        // The unchanged ring has to be free of faults, or the checks below would prove nothing
        // about the obstacles they add.
        Assert.Empty(FindFaults(_ => { }));
        // Nine different numbers, one on every cell, including the centre that stays empty in the
        // picture.
        int[,] everyCell = { { 1, 2, 3 }, { 4, 5, 6 }, { 7, 8, 9 } };
        Assert.NotEmpty(FindFaults(level => level.slimePattern = everyCell));
        Assert.NotEmpty(FindFaults(level => level.slimePattern = new[,] { { 1, 1, 0 }, { 0, 0, 0 }, { 0, 0, 0 } }));
        // Turns the numbers 0 to 8 into row and column: 5 gives [1, 2].
        int[][] allPositions = [.. Enumerable.Range(0, 9).Select(cell => new[] { cell / 3, cell % 3 })];
        Assert.NotEmpty(FindFaults(level => level.shells = [allPositions]));
        Assert.NotEmpty(FindFaults(level => level.shells = [[]]));
        Assert.NotEmpty(FindFaults(level => level.bosses = [new()]));
        // The clone gives the level a grid of its own, so that work on the worms cannot alter the
        // shared array.
        Assert.NotEmpty(FindFaults(level => (level.worms, level.wormsPattern) = ([2, 2], (int[,])everyCell.Clone())));

        static List<string> FindFaults(Action<LevelModel> change)
        {
            var level = new LevelModel { levelPattern = new[,] { { 1, 1, 1 }, { 1, 0, 1 }, { 1, 1, 1 } } };
            change(level);
            var solved = LevelRating.Solve(level);
            // Problems and the verdict must agree: a level counts as solved exactly when no
            // problem is reported.
            Assert.Equal(solved.Problems.Count == 0, solved.Solved);
            return solved.Problems;
        }
    }

    [Fact]
    public void All_campaign_levels_are_solvable_by_logic_and_match_the_chapters()
    {
        var chapters = ChapterAssets.Load("Chapters/Configs");
        Assert.Equal(16, chapters.Count);
        var levels = Load("Levels/Islands/Level", 1);
        // The campaign has six levels more than the chapter configurations add up to.
        CheckAll(levels, 6 + chapters.Sum(chapter => chapter.LevelCount));
        Assert.Distinct(levels.Take(100).Select(item => item.Level.levelName));  // later levels may repeat a picture
        var byDifficulty = LevelDifficultyList.Load("Levels/LevelDifficultyList")!;
        // The list holds level numbers from one, so number 1 is found at index 0. Numbers beyond
        // the campaign are left out because the array of levels ends there.
        Assert.All(byDifficulty["fun"]!.Where(number => number <= levels.Count),
            number => Assert.Equal("fun", levels[number - 1].Level.difficulty));

        var layered = levels.FindAll(item => item.Level.levelType == LevelType.Multilayered);
        Assert.Equal(12, layered.Count);
        foreach (var (path, _) in layered)
        {
            // The layers of a level lie in a folder named after its number: Islands/Level50 leads
            // to Islands/MultilayeredLevels/50/, where Load appends 1, 2 and so on.
            var layers = Load(path.Replace("Islands/Level", "Islands/MultilayeredLevels/") + "/", 1);
            Assert.InRange(layers.Count, 2, 4);
            CheckAll(layers, layers.Count);
        }
    }

    [Fact]
    public void All_levels_outside_the_campaign_are_solvable_by_logic()
    {
        // These numbers start at 1001, far behind the campaign. Since Load stops at the first gap,
        // they need a call of their own.
        var levels = Load("Levels/Islands/Level", 1001);
        CheckAll(levels, 181);
        Assert.Equal(Game.maxLevel + 181,
            LevelDifficultyList.Load("Levels/LevelDifficultyList")!.GetTotalAmountOfLevels());
    }

    [Theory]
    [InlineData("EndlessLevels/EndlessLevel", 1, 9, GameMode.NonStopZimo)]
    [InlineData("ZimoClash/ClashLevel", 1, 12, GameMode.ZimoClash)]
    [InlineData("Levels/Islands/TimedLevels/Level", 1, 15, GameMode.Timed)]
    public void All_boards_of_the_other_game_modes_are_solvable_by_logic(string prefix, int from, int count,
        GameMode mode)
    {
        var levels = Load(prefix, from, mode);
        CheckAll(levels, count);
        // Length counts the cells of both dimensions together, so 100 fits a board of 10 by 10.
        Assert.All(levels, item => Assert.Equal(100, item.Level.levelPattern.Length));
    }
}
