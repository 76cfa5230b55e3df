namespace Zimoweave;

/// <summary>A chapter's story in pages: the first is open from the start, and each solved mission opens the next.</summary>
public sealed class ChapterComicConifg
{
    public List<ComicModel> comicConfig = [];

    public string[] ExtractFrames(int mission) => comicConfig.Find(page => page.mission == mission)?.frames ?? [];
}

public sealed class ComicModel
{
    public int mission;
    /// <summary>The page's pictures, by name.</summary>
    public string[] frames = [];
}
