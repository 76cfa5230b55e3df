namespace Zimoweave;

/// <summary>Knows the player's language, and looks texts up in its tables; what isn't translated is shown in English.</summary>
public sealed class LanguageController : PersistentSingleton<LanguageController>
{
    private readonly Dictionary<(Language, LocalizationTable), TextTable> tables = [];

    public Language Language { get; private set; }
    /// <summary>Texts on the screen have to be set anew.</summary>
    public readonly Signal<Language> Changed = new();

    public void ChangeLanguage(Language language)
    {
        Language = language;
        Changed.Raise(language);
    }

    /// <summary>The text of a key, with its {variables} filled; the key itself where there is none.</summary>
    public static string GetLocalizedString(LocalizationTable table, string key, params (string Name, object? Value)[] variables)
    {
        var text = Instance.Find(table, key);
        if (text == null)
        {
            Log.Warn($"No translation found for '{key}' in {table}");
            return key;
        }
        foreach (var (name, value) in variables) text = text.Replace("{" + name + "}", value?.ToString());
        return text;
    }

    public static string GetLocalizedString(LocalizationTable table, string key, string name, object? value) =>
        GetLocalizedString(table, key, (name, value));

    public static string GetLocalizedString(
        LocalizationTable table, string key, string name1, object? value1, string name2, object? value2) =>
        GetLocalizedString(table, key, (name1, value1), (name2, value2));

    private string? Find(LocalizationTable table, string key) =>
        Table(Language, table).Texts.GetValueOrDefault(key) ?? Table(Language.English, table).Texts.GetValueOrDefault(key);

    public TextTable Table(Language language, LocalizationTable table) =>
        tables.TryGetValue((language, table), out var known) ? known
            : tables[(language, table)] = TextTable.Read(App.Current.Assets.Text($"texts/{language}/{table}.txt"));
}
