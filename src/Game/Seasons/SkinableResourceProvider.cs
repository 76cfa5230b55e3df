using Newtonsoft.Json.Linq;

namespace Zimoweave;

/// <summary>
/// Knows the season for which the game is dressed, and what the season replaces: icons, scenery, texts, and the weather
/// on the map. Everything that a season doesn't name stays as it is.
/// </summary>
public static class SkinableResourceProvider
{
    /// <summary>The season's skin file, and the assets that were read from it.</summary>
    private sealed class SeasonSkin
    {
        public ActiveSeasonality Season;
        public JObject Json = [];
        public readonly Dictionary<string, object?> Assets = [];
        public readonly Signal Changed = new();
    }

    /// <summary>Raised when everything that depends on the season has to change its look.</summary>
    public static Signal ForceLoadActiveSkin => App.Get<SeasonSkin>().Changed;

    /// <summary>The season. After changing it, raise <see cref="ForceLoadActiveSkin"/> to show it.</summary>
    public static ActiveSeasonality ActiveSeasonality
    {
        get => App.Get<SeasonSkin>().Season;
        set
        {
            var current = App.Get<SeasonSkin>();
            // The file is read first. If that throws, the old season stays, with its own look.
            var json = ChapterAssets.Read<JObject>($"Seasons/{value}Skin") ?? [];
            current.Season = value;
            current.Json = json;
            current.Assets.Clear();
        }
    }

    /// <summary>True if the season has something of its own under this name.</summary>
    public static bool AssetExists(string name) => App.Get<SeasonSkin>().Json.ContainsKey(name);

    /// <summary>Returns what the season has under this name; null if it has nothing of its own.</summary>
    public static T? AssetFetch<T>(string name) where T : class
    {
        var current = App.Get<SeasonSkin>();
        if (!current.Assets.TryGetValue(name, out var asset))
        {
            asset = current.Json[name]?.ToObject<T>();
            current.Assets[name] = asset;
        }
        return (T?)asset;
    }

    /// <summary>Returns the season's icon in place of the usual one; if it has none, the usual one.</summary>
    public static string Icon(string defaultIcon) => AssetFetch<string>(defaultIcon) ?? defaultIcon;

    /// <summary>
    /// Returns the key of the season's text, if the player's language has one: "rewards" becomes "rewards_christmas".
    /// If it has none, returns the key as it is.
    /// </summary>
    public static string TextKey(LocalizationTable table, string key)
    {
        string seasonalKey = $"{key}_{ActiveSeasonality.ToString().ToLowerInvariant()}";
        var languages = LanguageController.Instance;
        return languages.Table(languages.Language, table).Texts.ContainsKey(seasonalKey) ? seasonalKey : key;
    }
}
