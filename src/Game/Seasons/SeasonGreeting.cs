namespace Zimoweave;

/// <summary>Zimo's greeting for the season. Zimo says it only once.</summary>
public static class SeasonGreeting
{
    private const string Key = "greeting", LastGreetingKey = "seasonGreeted";

    /// <summary>
    /// Returns the greeting and remembers that it was said; null if the season has none, or if Zimo has said it
    /// already.
    /// </summary>
    public static string? Next()
    {
        string key = SkinableResourceProvider.TextKey(LocalizationTable.Misc, Key);
        if (key == Key || key == Preferences.Current.GetString(LastGreetingKey)) return null;
        Preferences.Current.Set(LastGreetingKey, key);
        return Text.Misc(key);
    }
}
