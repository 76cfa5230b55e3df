using System.Text.RegularExpressions;

namespace LevelMaker;

/// <summary>Writes the campaign: its levels, the chapters of the map, and the lists of levels by difficulty.</summary>
static partial class CampaignWriter
{
    /// <summary>Players with the other set of first levels play the campaign's files only from this level on.</summary>
    private const int FirstCommonLevel = 143;

    /// <param name="chapters">The name of each chapter and its number of levels. The first entry is the easy levels at
    /// the very beginning, which belong to no chapter.</param>
    public static void Write(List<FinishedLevel> levels, List<(string Name, int Levels)> chapters)
    {
        int firstIndex = chapters[0].Levels;
        foreach (var (number, (name, count)) in chapters.Index().Skip(1))
        {
            WriteChapter(number, name, [.. levels.GetRange(firstIndex, count).Chunk(count / 5)]);
            firstIndex += count;
        }
        WriteTutorialLevels(levels);
    }

    /// <summary>Updates the numbers in a chapter's file, but not its names, texts and rewards.</summary>
    private static void WriteChapter(int chapter, string name, FinishedLevel[][] missions)
    {
        string path = $"Chapters/Configs/Chapter{chapter}", file = Path.Combine(ToolFiles.Assets, path + ".json");
        if (!File.Exists(file))
            LevelWriter.Write(path, new
            {
                number = chapter,
                chapterName = name,
                missions = missions.Select((_, number) =>
                    new { number, name = name, scoreRequired = 0, hardLevels = Array.Empty<int>() }),
            });
        string text = File.ReadAllText(file);
        text = ReplaceEach(text, Score(), missions.Select(levels => $"{levels.Length}"));
        text = ReplaceEach(text, HardLevels(),
            missions.Select(levels => $"[{string.Join(", ", FindHardLevels(levels))}]"));
        File.WriteAllText(file, text);
    }

    /// <summary>Returns the positions of the hard levels in a mission, counted from 1. The map marks them.</summary>
    private static IEnumerable<int> FindHardLevels(FinishedLevel[] levels) =>
        Enumerable.Range(1, levels.Length).Where(place => levels[place - 1].Level.IsHardLevel);

    /// <summary>Moves tutorials about large boards and obstacles to the first level that has them.</summary>
    private static void WriteTutorialLevels(List<FinishedLevel> levels)
    {
        foreach (string file in Directory.GetFiles(
            Path.Combine(ToolFiles.Assets, "Tutorials"), "TutorialSettings*.json"))
            File.WriteAllText(file, TutorialLevel().Replace(File.ReadAllText(file), row =>
            {
                var type = Enum.Parse<TutorialType>(row.Groups[1].Value);
                var feature = new TutorialRules().GetRule(type).Feature;
                int first = 1 + levels.FindIndex(entry => type == TutorialType.First10X10
                    ? entry.Level.levelPattern.GetLength(0) >= 10
                    : feature != LevelFeatures.None && entry.Level.GetLevelFeatures().Contains(feature));
                return first == 0 ? row.Value : row.Value[..^row.Groups[2].Length] + first;
            }));
    }

    [GeneratedRegex("\"tutorialType\": \"(\\w+)\".*\"level\": (\\d+)")] private static partial Regex TutorialLevel();

    /// <summary>Replaces each match of the pattern by the next value. There is one for each mission.</summary>
    private static string ReplaceEach(string text, Regex key, IEnumerable<string> values)
    {
        var remainingValues = new Queue<string>(values);
        if (key.Count(text) != remainingValues.Count)
            throw new InvalidDataException($"{remainingValues.Count} missions are due, not {key.Count(text)}");
        return key.Replace(text, _ => remainingValues.Dequeue());
    }

    [GeneratedRegex("""(?<="scoreRequired": )\d+""")] private static partial Regex Score();
    [GeneratedRegex("""(?<="hardLevels": )\[[^\]]*\]""")] private static partial Regex HardLevels();

    /// <summary>
    /// Writes the lists from which the raffle draws its levels: all levels after the easy first ones, and those outside
    /// the campaign.
    /// </summary>
    public static void WriteDifficulties(List<FinishedLevel> levels, List<FinishedLevel> pool, int firstSteps)
    {
        Write("", firstSteps + 1);
        Write("Onboarding", FirstCommonLevel);

        void Write(string listSuffix, int firstLevel)
        {
            (int Number, FinishedLevel Entry)[] numberedLevels =
                [.. levels.Select((level, i) => (i + 1, level)).Skip(firstLevel - 1),
                .. pool.Select((level, i) => (PoolWriter.FirstLevel + i, level))];
            int[] Of(string difficulty) =>
                [.. numberedLevels.Where(numbered => numbered.Entry.Level.difficulty == difficulty)
                    .Select(numbered => numbered.Number)];
            LevelWriter.Write("Levels/LevelDifficultyList" + listSuffix, new
            {
                veryEasyLevels = Of("very easy"),
                easyLevels = Of("easy"),
                funLevels = Of("fun"),
                challengingLevels = Of("challenging"),
                hardLevels = Of("hard"),
                veryHardLevels = Of("very hard"),
                superHardLevels = Of("super hard"),
            });
        }
    }
}
