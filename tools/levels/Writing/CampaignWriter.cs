using System.Text.RegularExpressions;

namespace LevelMaker;

/// <summary>Writes the campaign: its levels, the chapters of the map, and the lists of levels by difficulty.</summary>
static partial class CampaignWriter
{
    /// <summary>Players of the other first levels find the campaign's own files only from this level on.</summary>
    private const int FirstCommonLevel = 143;

    public static void Write(Campaign campaign, List<ChapterList> lists)
    {
        for (int number = 1; number <= campaign.Levels.Count; number++)
        {
            var (level, _, layers) = campaign.Levels[number - 1];
            Versions.Write(number, level, layers);
        }
        for (int chapter = 1; chapter < lists.Count; chapter++)
            WriteChapter(chapter, lists[chapter], campaign.Chapters[chapter - 1]);
        WriteLessons(campaign);
        WriteDifficulties("", campaign, lists[0].Pictures.Count + 1);
        WriteDifficulties("Onboarding", campaign, FirstCommonLevel);
    }

    /// <summary>
    /// Brings the numbers in a chapter's file up to date. Names, texts and rewards in it are written by hand.
    /// </summary>
    private static void WriteChapter(int chapter, ChapterList list, Entry[][] missions)
    {
        string path = $"Chapters/Configs/Chapter{chapter}", file = Path.Combine(Workshop.Assets, path + ".json");
        if (!File.Exists(file))
            LevelWriter.Write(path, new
            {
                number = chapter,
                chapterName = list.Name,
                missions = missions.Select((_, number) =>
                    new { number, name = list.Name, scoreRequired = 0, hardLevels = Array.Empty<int>() }),
            });
        string text = File.ReadAllText(file);
        text = ReplaceEach(text, Score(), missions.Select(levels => $"{levels.Length}"));
        text = ReplaceEach(text, HardLevels(),
            missions.Select(levels => $"[{string.Join(", ", Hard(levels))}]"));
        File.WriteAllText(file, text);
    }

    /// <summary>The places of the hard levels in a mission, from 1: the map marks them.</summary>
    private static IEnumerable<int> Hard(Entry[] levels) =>
        Enumerable.Range(1, levels.Length).Where(place => levels[place - 1].Level.IsHardLevel);

    /// <summary>A lesson about large boards, or what lies on boards, comes with the first of them.</summary>
    private static void WriteLessons(Campaign campaign)
    {
        string file = Path.Combine(Workshop.Assets, "Tutorials/TutorialSettingsOriginalLevels.json");
        string text = Lesson().Replace(File.ReadAllText(file), row =>
        {
            var type = Enum.Parse<TutorialType>(row.Groups[1].Value);
            var what = new Lessons().Of(type).About;
            int first = 1 + campaign.Levels.FindIndex(entry => type == TutorialType.First10X10
                ? entry.Level.levelPattern.GetLength(0) >= 10
                : what != LevelFeatures.None && entry.Level.GetLevelFeatures().Contains(what));
            return first == 0 ? row.Value : row.Value[..^row.Groups[2].Length] + first;
        });
        File.WriteAllText(file, text);
    }

    [GeneratedRegex("\"tutorialType\": \"(\\w+)\".*\"level\": (\\d+)")] private static partial Regex Lesson();

    /// <summary>Puts one value after another where the pattern stands, a mission each.</summary>
    private static string ReplaceEach(string text, Regex key, IEnumerable<string> values)
    {
        var left = new Queue<string>(values);
        if (key.Count(text) != left.Count)
            throw new InvalidDataException($"{left.Count} missions are due, not {key.Count(text)}");
        return key.Replace(text, _ => left.Dequeue());
    }

    [GeneratedRegex("""(?<="scoreRequired": )\d+""")] private static partial Regex Score();
    [GeneratedRegex("""(?<="hardLevels": )\[[^\]]*\]""")] private static partial Regex HardLevels();

    private static void WriteDifficulties(string set, Campaign campaign, int from)
    {
        int[] Of(string word) =>
            [.. Enumerable.Range(from, campaign.Levels.Count - from + 1)
                .Where(n => campaign.Levels[n - 1].Level.difficulty == word)];
        LevelWriter.Write("Levels/LevelDifficultyList" + set, new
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
