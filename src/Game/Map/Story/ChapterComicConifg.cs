namespace Zimoweave;

/// <summary>
/// A chapter's story in pages: the first is open from the start, and each solved mission opens the next.
/// </summary>
public sealed class ChapterComicConifg
{
    public List<ComicModel> comicConfig = [];
    /// <summary>Levels at which pages are shown by themselves, in page order; a level may open several.</summary>
    public List<int> pageLevels = [];

    public ComicFrame[] ExtractFrames(int mission) => comicConfig.Find(page => page.mission == mission)?.frames ?? [];
}

public sealed class ComicModel
{
    public int mission;
    public ComicFrame[] frames = [];
}

/// <summary>One picture of the story: where it happens, who is there, and what is told.</summary>
public sealed class ComicFrame
{
    /// <summary>A theme of the board.</summary>
    public string theme = CosmeticsSave.Default;
    /// <summary>A key of the table Chapters.</summary>
    public string text = "";
    /// <summary>Icon, place across and down, and size, in a room of 900 × 600.</summary>
    public List<ComicActor> actors = [];
    /// <summary>What Zimo does there; without it, Zimo isn't there.</summary>
    public string? zimo;
    public float zimoX = 450, zimoSize = 260;
}

public sealed record ComicActor(string icon, float x, float y, float size, float turn = 0);
