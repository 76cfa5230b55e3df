namespace Zimoweave;

/// <summary>A special look for the event: the theme that the settings name may have its own icons and texts.</summary>
public static class LavaEventTheme
{
    private const string DefaultTheme = "Lava";

    /// <summary>
    /// The name of the theme, or null for the usual look. Only letters and digits are allowed, because the theme's
    /// icons lie in a folder of that name.
    /// </summary>
    public static string? Current => EventsManager.LavaEvent?.Theme is { Length: > 0 } theme
        && !theme.Equals(DefaultTheme, StringComparison.OrdinalIgnoreCase) && theme.All(char.IsLetterOrDigit)
        ? theme : null;

    /// <summary>Returns the theme's own icon, if there is one: "fire" becomes "LavaEvent-Halloween/fire".</summary>
    public static string Sprite(string usualIcon)
    {
        if (Current == null) return usualIcon;
        string folder = $"LavaEvent-{Current}/";
        return AddressablesUtility.AssetExists("icons/" + folder, usualIcon) ? folder + usualIcon : usualIcon;
    }

    /// <summary>
    /// Returns the key of the theme's own text, if there is one: "lava_event_title" becomes
    /// "lava_event_title_halloween".
    /// </summary>
    public static string Key(LocalizationTable table, string key)
    {
        if (Current == null) return key;
        string themedKey = $"{key}_{Current.ToLowerInvariant()}";
        var texts = LanguageController.Instance.Table(Language.English, table).Texts;
        return texts.ContainsKey(themedKey) ? themedKey : key;
    }

    public static string GetText(string key, params NamedValues variables) =>
        Text.LiveOps(Key(LocalizationTable.LiveOps, key), variables);
}
