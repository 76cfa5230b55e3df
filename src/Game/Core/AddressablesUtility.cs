namespace Zimoweave;

/// <summary>Loads images and texts from the assets by a key, such as those of a theme.</summary>
public static class AddressablesUtility
{
    private static readonly string[] extensions = [".webp", ".png", ".json"];

    public static bool AssetExists(string path, string assetName) => FindFile(path + assetName) != null;

    /// <summary>Returns an <see cref="SKImage"/> or a <see cref="TextAsset"/>, or null if there is none.</summary>
    public static T? AssetFetch<T>(string path, string assetName) where T : class
    {
        string key = path + assetName;
        if (FindFile(key) is not { } file) return null;
        object? asset = typeof(T) == typeof(TextAsset) ? TextAsset.Load(key) : App.Current.Assets.LoadImage(file);
        if (asset != null) DebugLogger.Log(LoggingTopic.Misc, "Object Load Successful " + key);
        return asset as T;
    }

    public static T? AssetFetchTheme<T>(string group, string theme, string assetName) where T : class =>
        AssetFetch<T>($"{group}-{theme}/", assetName);

    // Part of a key may come from a server, so a path that leads out of the assets is refused.
    private static string? FindFile(string key) => key.Contains("..") || Path.IsPathRooted(key) ? null
        : extensions.Select(extension => key + extension).FirstOrDefault(App.Current.Assets.Has);
}
