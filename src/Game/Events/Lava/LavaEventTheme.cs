namespace Zimoweave;

/// <summary>Another dress for the event: a configuration's theme may have icons and words of its own.</summary>
public static class LavaEventTheme
{
    private const string Usual = "Lava";

    /// <summary>None: it looks as always. A theme is one word, since its icons lie in a folder of that name.</summary>
    public static string? Current => EventsManager.LavaEvent?.Theme is { Length: > 0 } theme
        && !theme.Equals(Usual, StringComparison.OrdinalIgnoreCase) && theme.All(char.IsLetterOrDigit) ? theme : null;

    /// <summary>"fire" becomes "LavaEvent-Halloween/fire", where there is such an icon.</summary>
    public static string Sprite(string usual)
    {
        string folder = $"LavaEvent-{Current}/";
        return Current != null && AddressablesUtility.AssetExists("icons/" + folder, usual) ? folder + usual : usual;
    }

    /// <summary>"lava_event_title" becomes "lava_event_title_halloween", where there is such a text.</summary>
    public static string Key(LocalizationTable table, string key)
    {
        string themed = $"{key}_{Current?.ToLowerInvariant()}";
        var texts = LanguageController.Instance.Table(Language.English, table).Texts;
        return Current != null && texts.ContainsKey(themed) ? themed : key;
    }

    public static string Text(string key, params Variables with) =>
        Zimoweave.Text.LiveOps(Key(LocalizationTable.LiveOps, key), with);
}
