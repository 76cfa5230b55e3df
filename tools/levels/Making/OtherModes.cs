namespace LevelMaker;

/// <summary>Writes the boards that don't belong to the campaign: endless levels, timed levels and duels.</summary>
static class OtherModes
{
    private const int EndlessBoards = 9;

    public static IEnumerable<(string Name, LevelModel Level)> Write()
    {
        LevelVersions.ReadOldTexts();
        var lists = LevelPlan.Read("modes.txt")
            .ToDictionary(mode => mode.Chapter, mode => mode.Levels.ConvertAll(plan => plan.Pictures[0]));
        var pictures = new PuzzlePictures(lists.Values.SelectMany(subjects => subjects));
        return [.. WriteEndless(), .. WriteTimed(pictures, lists["Timed"]), .. WriteDuels(pictures, lists["Duels"])];
    }

    private static IEnumerable<(string, LevelModel)> WriteEndless()
    {
        for (int number = 1; number <= EndlessBoards; number++)
        {
            var level = FinishedLevel.Rate(FillOneRow(Boards.MakeScattered("endless", 10, number))).Level;
            LevelWriter.Write($"EndlessLevels/EndlessLevel{number}", level);
            yield return ($"endless {number}", level);
        }
    }

    /// <summary>
    /// Fills the fullest row completely, so that players see a first line to solve at once. In this mode a clock runs,
    /// and a run has only one life.
    /// </summary>
    private static LevelModel FillOneRow(LevelModel level)
    {
        var cells = level.levelPattern;
        int size = cells.GetLength(0);
        var indexes = Enumerable.Range(0, size);
        int fullest = indexes.OrderByDescending(row => indexes.Sum(column => cells[row, column]))
            .ThenBy(row => Math.Abs(2 * row - size + 1)).First();
        foreach (int column in indexes) cells[fullest, column] = 1;
        return level;
    }

    /// <summary>
    /// Harder pictures get more time. Timed levels come often, so each pays only a few coins and one booster for 15
    /// minutes, rockets and shovels in turn.
    /// </summary>
    private static IEnumerable<(string, LevelModel)> WriteTimed(PuzzlePictures pictures, List<Subject> subjects)
    {
        for (int number = 1; number <= subjects.Count; number++)
        {
            var (level, rating, _) = FinishedLevel.Rate(pictures.MakeLevel(subjects[number - 1]));
            int seconds = 90 + rating / 100 * 10;
            var booster = number % 2 == 0 ? Consumable.BoosterRocket : Consumable.BoosterShovel;
            var prize = OfferFiles.ParseRewards($"Coin 50, {booster} 15 min");
            LevelVersions.Write($"Levels/Islands/TimedLevels/Level{number}", level, ("TimedLevelTime", seconds),
                ("TimedLevelRewardsData", prize));
            yield return ($"{seconds} s", level);
        }
        LevelWriter.Write("Levels/TimedLevelModelList", new { TimedLevels = Enumerable.Range(1, subjects.Count) });
    }

    private static IEnumerable<(string, LevelModel)> WriteDuels(PuzzlePictures pictures, List<Subject> subjects)
    {
        for (int number = 0; number < subjects.Count; number++)
        {
            var level = FinishedLevel.Rate(pictures.MakeLevel(subjects[number])).Level;
            LevelWriter.Write($"ZimoClash/ClashLevel{number}", level);
            yield return ($"duel {number}", level);
        }
    }
}
