namespace Zimoweave;

/// <summary>
/// A chapter's story in pages. In the book of the chapters popup, the first page is open from the start, and each
/// solved mission opens the next. In the popup of the island's story, pages open at certain levels.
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
    /// <summary>The number of the mission to which the page belongs.</summary>
    public int mission;
    public ComicFrame[] frames = [];
}
