namespace Zimoweave;

/// <summary>Looks texts up in the player's language; what isn't translated is shown in English.</summary>
public sealed class LanguageController : PersistentSingleton<LanguageController>
{
    private const string NotFound = "No translation found";
    private readonly Dictionary<(Language, LocalizationTable), TextTable> tables = [];

    public Language Language { get; private set; }
    /// <summary>Raised when the language has changed: all texts on the screen must be set again.</summary>
    public readonly Signal<Language> Changed = new();

    /// <summary>The languages for which there are texts.</summary>
    public static IEnumerable<Language> AvailableLanguages =>
        Enum.GetValues<Language>().Where(l => App.Current.Assets.Has($"texts/{l}/{LocalizationTable.Misc}.txt"));

    /// <summary>
    /// Sets the language that the player has chosen. At the very first start, that is the first of the device's
    /// languages that the game knows.
    /// </summary>
    public void Init()
    {
        if (string.IsNullOrEmpty(Player.SelectedLanguage)) SetLanguageFromDevice();
        else SetLanguageFromLocalSave();
    }

    public void SetLanguageFromDevice()
    {
        var preferred = Device.Instance.Locales.Select(FindLanguage).FirstOrDefault(language => language != null);
        ChangeLanguage(preferred ?? Language.English);
    }

    private static Language? FindLanguage((string Language, string Country) locale) => locale switch
    {
        ("en", _) => Language.English,
        ("cs", _) => Language.Czech,
        ("nl", _) => Language.Dutch,
        ("fr", _) => Language.French,
        ("de", _) => Language.German,
        ("it", _) => Language.Italian,
        ("ja", _) => Language.Japanese,
        ("ko", _) => Language.Korean,
        ("pl", _) => Language.Polish,
        ("pt", _) => Language.Portuguese,
        ("es", _) => Language.Spanish,
        ("zh", "CN" or "SG") => Language.ChineseSimplified,
        ("zh", "TW" or "HK" or "MO") => Language.ChineseTraditional,
        _ => null,
    };

    /// <summary>Sets the stored language. If the stored name isn't a language, nothing changes.</summary>
    public void SetLanguageFromLocalSave()
    {
        bool isKnown = Enum.TryParse<Language>(Player.SelectedLanguage, out var stored) && Enum.IsDefined(stored);
        if (isKnown) ChangeLanguage(stored);
        else Log.Error($"'{Player.SelectedLanguage}' is no language");
    }

    public void ChangeLanguage(Language lang)
    {
        Language = lang;
        // Chinese, Japanese and Korean share many characters, but draw them differently.
        App.Current.Assets.ScriptOrder = lang switch
        {
            Language.ChineseSimplified => ["SC", "TC", "JP", "KR"],
            Language.ChineseTraditional => ["TC", "SC", "JP", "KR"],
            Language.Korean => ["KR", "TC", "JP", "SC"],
            _ => ["JP", "TC", "SC", "KR"],
        };
        if (Player.SelectedLanguage != lang.ToString()) Player.SelectedLanguage = lang.ToString();
        Changed.Raise(lang);
    }

    /// <summary>
    /// Returns the text for a key, with its {variables} filled in. If there is none, returns a message that says so.
    /// </summary>
    public static string GetLocalizedString(LocalizationTable table, string key, params NamedValues variables)
    {
        if (Instance.Find(table, key) is not { } text)
        {
            string message = $"{NotFound} for '{key}' in {table}";
            Log.Warn(message);
            return message;
        }
        foreach (var (name, value) in variables)
            text = Plurals.Fill(text.Replace("{" + name + "}", $"{value}"), name, $"{value}", Instance.Language);
        return text;
    }

    public static string GetLocalizedString(LocalizationTable table, string key, string name, object? value) =>
        GetLocalizedString(table, key, (name, value));

    public static string GetLocalizedString(
        LocalizationTable table, string key, string name1, object? value1, string name2, object? value2) =>
        GetLocalizedString(table, key, (name1, value1), (name2, value2));

    // In debug mode, missing translations aren't replaced by English, so that developers notice them.
    private string? Find(LocalizationTable table, string key)
    {
        if (Table(Language, table).Texts.GetValueOrDefault(key) is { } text) return text;
        return DebugLogger.IsDebugActive ? null : Table(Language.English, table).Texts.GetValueOrDefault(key);
    }

    public TextTable Table(Language language, LocalizationTable table)
    {
        if (tables.TryGetValue((language, table), out var cached)) return cached;
        var texts = TextTable.Read(App.Current.Assets.ReadText($"texts/{language}/{table}.txt"));
        tables[(language, table)] = texts;
        return texts;
    }
}
