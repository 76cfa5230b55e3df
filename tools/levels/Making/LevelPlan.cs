using SkiaSharp;

namespace LevelMaker;

/// <summary>
/// A line of the lists in "subjects", which describes a level, such as "87 honey-pot:10 Soap TwoLives". A level of
/// several boards has a title at the end: "112 automobile:10 bus:10 = Rush Hour".
/// </summary>
sealed record LevelPlan(int Number, Subject[] Pictures, LevelFeatures[] Features, string? Title)
{
    public string Key => Title?.ToLower().Replace(' ', '_') ?? Pictures[0].Key;
    public bool IsLayered => Title != null;
    /// <summary>
    /// The keys of the level's boards, each with the title that it gets if it is new. The last board has the name of
    /// the level.
    /// </summary>
    public (string Key, string Title)[] Names =>
        [.. Pictures[..^1].Select(picture => (picture.Key, picture.Title)), (Key, Title ?? Pictures[0].Title)];
    public Obstacles.Kind[] Kinds => [.. Obstacles.All.Where(kind => Features.Contains(kind.Feature))];
    public int Lives => Features.Contains(LevelFeatures.Bomb) ? 1 : Features.Contains(LevelFeatures.TwoLives) ? 2 : 0;

    /// <summary>Reads the chapters of a list. Each begins with a line such as "[Garden Gate]".</summary>
    public static List<(string Chapter, List<LevelPlan> Levels)> Read(string list)
    {
        List<(string, List<LevelPlan> Levels)> chapters = [];
        foreach (string line in ToolFiles.Read(list))
            if (line.StartsWith('[')) chapters.Add((line.Trim('[', ']'), []));
            else chapters[^1].Levels.Add(Parse(line));
        return chapters;
    }

    private static LevelPlan Parse(string line)
    {
        string[] halves = line.Split(" = "), words = halves[0].Split(' ', StringSplitOptions.RemoveEmptyEntries);
        return new(int.Parse(words[0]), [.. words.Where(word => word.Contains(':')).Select(Subject.Parse)],
            [.. words.Skip(1).Where(word => !word.Contains(':')).Select(Enum.Parse<LevelFeatures>)],
            halves.ElementAtOrDefault(1));
    }

    /// <summary>
    /// True if the existing level already is what this line describes. Pictures made of an icon are compared only by
    /// name and size, those drawn by hand cell by cell.
    /// </summary>
    public bool IsMetBy(FinishedLevel existing) => existing.Level.levelName == Key && (IsLayered
        ? existing.Layers.Select(board => board.levelName).SequenceEqual(Names.Select(picture => picture.Key))
            && existing.Layers.Zip(Pictures).All(two => Shows(two.First, two.Second))
        : Shows(existing.Level, Pictures[0]) && existing.Level.lives == Lives
            && KindsOf(existing.Level).SequenceEqual(Kinds));

    private static bool Shows(LevelModel level, Subject subject)
    {
        if (level.levelPattern.GetLength(0) != subject.Size) return false;
        if (!subject.IsDrawn) return true;
        var drawnLevel = PuzzlePictures.MakePlain(subject.Key, subject.Draw());
        return Boards.ToRows(level.levelPattern).SequenceEqual(Boards.ToRows(drawnLevel.levelPattern))
            && level.levelImage!.Cast<SKColor>().SequenceEqual(drawnLevel.levelImage!.Cast<SKColor>());
    }

    /// <summary>Returns the obstacles on a level. Soap around bees doesn't count: bees always have it.</summary>
    private static IEnumerable<Obstacles.Kind> KindsOf(LevelModel level)
    {
        var features = level.GetLevelFeatures();
        return Obstacles.All.Where(kind => features.Contains(kind.Feature)
            && !(kind.Feature == LevelFeatures.Soap && level.bees != null));
    }
}
