namespace Zimoweave;

/// <summary>Looks texts up in the player's language; what isn't translated is shown in English.</summary>
public sealed class LanguageController : PersistentSingleton<LanguageController>
{
    private const string NotFound = "No translation found";
    private readonly Dictionary<(Language, LocalizationTable), TextTable> tables = [];

    public Language Language { get; private set; }
    /// <summary>Texts on the screen have to be set anew.</summary>
    public readonly Signal<Language> Changed = new();

    /// <summary>Those that have texts of their own.</summary>
    public static IEnumerable<Language> AvailableLanguages =>
        Enum.GetValues<Language>().Where(l => App.Current.Assets.Has($"texts/{l}/{LocalizationTable.Misc}.txt"));

    /// <summary>The player's choice; at the very first start the device's language that is known.</summary>
    public void Init()
    {
        if (string.IsNullOrEmpty(Player.SelectedLanguage)) SetLanguageFromDevice();
        else SetLanguageFromLocalSave();
    }

    public void SetLanguageFromDevice() =>
        ChangeLanguage(Device.Instance.Locales.Select(Of).FirstOrDefault(known => known != null) ?? Language.English);

    private static Language? Of((string Language, string Country) locale) => locale switch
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

    /// <summary>A stored name that is no language changes nothing.</summary>
    public void SetLanguageFromLocalSave()
    {
        bool isKnown = Enum.TryParse<Language>(Player.SelectedLanguage, out var stored) && Enum.IsDefined(stored);
        if (isKnown) ChangeLanguage(stored);
        else Log.Error($"'{Player.SelectedLanguage}' is no language");
    }

    public void ChangeLanguage(Language lang)
    {
        Language = lang;
        App.Current.Assets.Scripts = lang switch
        {
            Language.ChineseSimplified => ["SC", "TC", "JP", "KR"],
            Language.ChineseTraditional => ["TC", "SC", "JP", "KR"],
            Language.Korean => ["KR", "TC", "JP", "SC"],
            _ => ["JP", "TC", "SC", "KR"],
        };
        if (Player.SelectedLanguage != lang.ToString()) Player.SelectedLanguage = lang.ToString();
        Changed.Raise(lang);
    }

    /// <summary>The text of a key, with its {variables} filled in. Where there is none, it says so.</summary>
    public static string GetLocalizedString(LocalizationTable table, string key, params Variables variables)
    {
        if (Instance.Find(table, key) is not { } text)
        {
            string says = $"{NotFound} for '{key}' in {table}";
            Log.Warn(says);
            return says;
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

    // A developer sees what isn't translated yet.
    private string? Find(LocalizationTable table, string key) => Table(Language, table).Texts.GetValueOrDefault(key)
        ?? (DebugLogger.IsDebugActive ? null : Table(Language.English, table).Texts.GetValueOrDefault(key));

    public TextTable Table(Language language, LocalizationTable table) =>
        tables.TryGetValue((language, table), out var known) ? known
            : tables[(language, table)] = TextTable.Read(App.Current.Assets.Text($"texts/{language}/{table}.txt"));
}
