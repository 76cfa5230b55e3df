namespace Zimoweave;

/// <summary>Another dress for the event: the icons and words that a configuration's theme has in place of the usual.</summary>
public static class LavaEventTheme
{
    /// <summary>None: it looks as always.</summary>
    public static string? Current =>
        EventsManager.LavaEvent?.Theme is { Length: > 0 } theme && !theme.Equals("Lava", StringComparison.OrdinalIgnoreCase)
            ? theme : null;

    /// <summary>"fire" becomes "LavaEvent-Halloween/fire", where there is such an icon.</summary>
    public static string Sprite(string usual) =>
        $"LavaEvent-{Current}/{usual}" is var themed && Current != null && App.Current.Assets.Has($"icons/{themed}.webp")
            ? themed : usual;

    /// <summary>"lava_event_title" becomes "lava_event_title_halloween", where there is such a text.</summary>
    public static string Key(LocalizationTable table, string key) =>
        $"{key}_{Current?.ToLowerInvariant()}" is var themed && Current != null && key != ""
            && LanguageController.Instance.Table(Language.English, table).Texts.ContainsKey(themed) ? themed : key;

    public static string Text(string key, params Variables with) =>
        Zimoweave.Text.LiveOps(Key(LocalizationTable.LiveOps, key), with);
}
