using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Which pages of the story the player has seen.</summary>
public sealed class ChapterComicSave : SaveData<ChapterComicSave>
{
    /// <summary>For each chapter, the levels whose page was shown.</summary>
    public Dictionary<int, List<int>>? comicSave;
    public bool introSeen;

    [JsonIgnore]
    public Dictionary<int, List<int>> ComicSave
    {
        get => comicSave ??= [];
        set { comicSave = value; Save(); }
    }

    public bool CheckForComicWatched(int chapter, int level) =>
        ComicSave.GetValueOrDefault(chapter)?.Contains(level) == true;

    /// <summary>Remembers that the page of this level was shown.</summary>
    public void SaveComic(int chapter, int level)
    {
        if (!ComicSave.TryGetValue(chapter, out var levels))
        {
            levels = [];
            ComicSave[chapter] = levels;
        }
        levels.Add(level);
        Save();
    }
}
