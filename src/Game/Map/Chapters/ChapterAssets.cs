using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Reads the authored chapters and their story pages from the game's assets.</summary>
public static class ChapterAssets
{
    /// <summary>
    /// Returns the chapters of a folder such as "Chapters/Configs", in ascending order. Damaged ones are left out.
    /// </summary>
    public static List<ChapterModel> Load(string folder)
    {
        List<ChapterModel> models = [];
        for (int number = 0; ; number++)
        {
            string path = $"{folder}/Chapter{number}";
            if (Read<ChapterModel>(path) is { } model) models.Add(model);
            // Some folders begin at 1, so a missing chapter 0 isn't the end.
            else if (number > 0 && !App.Current.Assets.Has(path + ".json")) return models;
        }
    }

    /// <summary>
    /// Reads one asset, such as "Chapters/LegacyConfigs/Chapter1Legacy". Returns null if it is missing or damaged.
    /// </summary>
    public static T? Read<T>(string path) where T : class
    {
        T? asset = null;
        if (App.Current.Assets.ReadText(path + ".json") is { } text)
            Log.Guard(() => asset = JsonConvert.DeserializeObject<T>(text), path);
        return asset;
    }

    /// <summary>Returns the story of a chapter; null for most chapters, which have none.</summary>
    public static ChapterComicConifg? Comic(int chapter) =>
        Read<ChapterComicConifg>($"Images/ChapterComic/Chapter{chapter}/Chapter{chapter}");
}
