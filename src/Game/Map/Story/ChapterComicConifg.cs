namespace Zimoweave;

/// <summary>
/// A chapter's story in pages: the first is open from the start, and each solved mission opens the next.
/// </summary>
public sealed class ChapterComicConifg
{
    public List<ComicModel> comicConfig = [];
    /// <summary>
    /// The level at which each page opens by itself, in the order of the pages. Several pages may share a level.
    /// </summary>
    public List<int> pageLevels = [];

    public ComicFrame[] ExtractFrames(int mission) => comicConfig.Find(page => page.mission == mission)?.frames ?? [];
}

public sealed class ComicModel
{
    public int mission;
    public ComicFrame[] frames = [];
}
