namespace LevelMaker;

/// <summary>A level of several boards, played one after the other.</summary>
sealed record LayerList(string Title, Subject[] Layers)
{
    public string Key => Title.ToLower().Replace(' ', '_');
}

/// <summary>What the list of the campaign says of one chapter.</summary>
sealed class ChapterList(string name)
{
    public string Name => name;
    public readonly List<Subject> Pictures = [];
    public readonly List<LayerList> Layered = [];
    public IEnumerable<Subject> AllPictures => Pictures.Concat(Layered.SelectMany(list => list.Layers));

    /// <summary>Reads a list: "[Chapter]", "layers Title: icon:size ...", and lines of pictures.</summary>
    public static List<ChapterList> Read(string list)
    {
        List<ChapterList> chapters = [];
        foreach (string line in Workshop.Read(list))
        {
            if (line.StartsWith('['))
            {
                chapters.Add(new ChapterList(line.Trim('[', ']')));
                continue;
            }
            string rest = line[(line.IndexOf(": ") + 1)..].Trim();
            if (line.StartsWith("layers "))
                chapters[^1].Layered.Add(new(line[7..line.IndexOf(": ")], Subject.ParseAll(rest)));
            else chapters[^1].Pictures.AddRange(Subject.ParseAll(line));
        }
        return chapters;
    }
}
