namespace Zimoweave;

/// <summary>What Zimo says about the season: once.</summary>
public static class SeasonGreeting
{
    private const string Key = "greeting", LastSaid = "seasonGreeted";

    /// <summary>Null when there is nothing to say, or nothing more.</summary>
    public static string? Next()
    {
        string words = SkinableResourceProvider.TextKey(LocalizationTable.Misc, Key);
        if (words == Key || words == Preferences.Current.GetString(LastSaid)) return null;
        Preferences.Current.Set(LastSaid, words);
        return Text.Misc(words);
    }
}
