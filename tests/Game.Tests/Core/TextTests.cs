/*
 * Checks how texts are looked up, filled with values and shown. One test searches the game's
 * source code for text keys and compares them with the English tables; another formats each text
 * of every available language. The rest use small fixed examples for durations, plural forms, file
 * parsing, the choice of language and labels. The current language is state of the shared
 * LanguageController, so tests that depend on another language set it first.
 */
using System.Text.RegularExpressions;

public partial class TextTests : GameTestBase
{
    private static readonly LocalizationTable[] tables = Enum.GetValues<LocalizationTable>()[1..];

    [Fact]
    public void Every_text_key_used_in_the_code_exists_exactly_once()
    {
        // The source folder is found relative to the assets, so this test needs the repository and
        // not just the built game.
        string code = Path.Combine(Files.FindAssets(), "../src/Game");
        List<string> faults = [];
        foreach (string file in Directory.GetFiles(code, "*.cs", SearchOption.AllDirectories))
        {
            // Whole-line comments are dropped, so that examples in them don't count as uses. The
            // other lines are joined again, because a key may stand on the line after its table.
            var lines = File.ReadLines(file).Where(line => !line.TrimStart().StartsWith("//"));
            foreach (Match use in TextKeyInCode().Matches(string.Join('\n', lines)))
            {
                // The pattern also matches other members of Text. A name that is no table is
                // skipped.
                if (!Enum.TryParse<LocalizationTable>(use.Groups[1].Value, out var table)) continue;
                if (!English(table).Texts.ContainsKey(use.Groups[2].Value))
                    faults.Add($"{table}: '{use.Groups[2].Value}' is missing, used by {Path.GetFileName(file)}");
            }
        }
        faults.AddRange(
            tables.SelectMany(t => English(t).Duplicates.Select(key => $"{t}: '{key}' stands there twice")));
        // A key used several times in one file gives the same message each time, and Distinct
        // keeps one.
        Assert.Empty(faults.Distinct());
    }

    /// <summary>Finds texts that the code shows, such as Text.Misc("play"): their table and their key.</summary>
    [GeneratedRegex("""(?:\bText\.|LocalizationTable\.)(\w+)(?:\(|,\s*)"([^"{]+)"[,)]""")]
    private static partial Regex TextKeyInCode();

    private static TextTable English(LocalizationTable table) =>
        LanguageController.Instance.Table(Language.English, table);

    [Fact]
    public void Durations_show_only_their_largest_units_and_no_sign()
    {
        // Two units at most are shown: the 5 minutes beside 1 day and 3 hours are left out.
        Assert.Equal("1d 3h", Util.TimeSpanToString(new TimeSpan(1, 3, 5, 0)));
        Assert.Equal("1h 0m", Util.TimeSpanToString(TimeSpan.FromHours(1)));
        Assert.Equal("59s", Util.TimeSpanToString(TimeSpan.FromSeconds(-59)));
        // The unit of seconds is the same letter in German.
        LanguageController.Instance.ChangeLanguage(Language.German);
        Assert.Equal("59s", Util.TimeSpanToString(TimeSpan.FromSeconds(59)));
    }

    [Fact]
    public void A_missing_text_is_reported_in_its_place()
    {
        LanguageController.Instance.ChangeLanguage(Language.German);
        Assert.StartsWith("No translation found", Text.Misc("no_such_text"));
    }

    /// <summary>
    /// Only the first "=" separates the key from the text. Of two lines with the same key, the last one counts.
    /// </summary>
    [Fact]
    public void Text_files_may_contain_comments_line_breaks_and_equals_signs() =>
        Assert.Equal("a = b\nc", TextTable.Read("# x = y\nkey = old\nkey = a = b\\nc").Texts["key"]);

    /// <summary>
    /// Polish decides by the last digits: 23 ends in 3 and takes the form for few, but 12 takes the
    /// form for many, although it ends in 2.
    /// </summary>
    [Theory]
    [InlineData(Language.Czech, 1, "1 obrázek")]
    [InlineData(Language.Czech, 3, "3 obrázky")]
    [InlineData(Language.Polish, 12, "12 obrazków")]
    [InlineData(Language.Polish, 23, "23 obrazki")]
    [InlineData(Language.English, 3, "3 pictures")]
    public void Plural_forms_match_their_number(Language language, int count, string expected)
    {
        LanguageController.Instance.ChangeLanguage(language);
        Assert.Equal(expected, Text.Misc("layer", ("count", count)));
        // The number may arrive wrapped in highlighting markup, and the form must still follow the
        // number inside. The markup is then replaced by the plain number, so one expected text
        // serves both checks.
        string strong = Palette.Highlight($"{count}");
        Assert.Equal(expected, Text.Misc("layer", ("count", strong)).Replace(strong, $"{count}"));
    }

    [Fact]
    public void No_language_shows_unresolved_placeholders_or_plural_forms()
    {
        List<string> faults = [];
        foreach (var language in LanguageController.AvailableLanguages)
        {
            LanguageController.Instance.ChangeLanguage(language);
            foreach (var table in tables)
                foreach (var (key, text) in LanguageController.Instance.Table(language, table).Texts)
                {
                    // Names are read from plain placeholders and plural blocks alike, so "{count}
                    // {count|a|b}" yields count twice. Each gets the value 5.
                    var names = Placeholder().Matches(text).Select(found => found.Groups[1].Value);
                    string shown = LanguageController.GetLocalizedString(table, key,
                        [.. names.Select(name => (name, (object?)5))]);
                    // A bar or an opening brace left in the result means that a block or a value
                    // was not replaced.
                    if (shown.Contains('|') || shown.Contains('{')) faults.Add($"{language} {key}: {shown}");
                }
        }
        Assert.Empty(faults);
    }

    /// <summary>Finds the names of the values that a text contains, such as "{count".</summary>
    [GeneratedRegex(@"\{(\w+)")] private static partial Regex Placeholder();

    [Theory]
    [InlineData("pt", "BR", Language.Portuguese)]
    [InlineData("ru", "RU", Language.Spanish)]
    [InlineData("en", "GB", Language.English)]
    [InlineData("zh", "TW", Language.ChineseTraditional)]
    public void The_first_start_uses_the_device_language_and_later_starts_keep_it(
        string language, string country, Language expected)
    {
        // The device's languages are tried in order. For "ru" the first two have no table in the
        // game, so the third, "es", decides and Spanish is expected.
        Device.Instance.Locales = [(language, country), ("xx", ""), ("es", "")];
        LanguageController.Instance.Init();
        Assert.Equal(expected, LanguageController.Instance.Language);
        // The device now prefers German, but the language chosen at the first start must win.
        Device.Instance.Locales = [("de", "DE")];
        LanguageController.Instance.Init();
        Assert.Equal(expected, LanguageController.Instance.Language);
    }

    [Fact]
    public void A_localised_label_updates_when_its_bound_value_or_key_changes()
    {
        int level = 3;
        var label = App.Root.Add(new LocalizationComponent(LocalizationTable.Misc, "level_number")
        {
            Binds = [("number", () => level)],
        });
        Host.Step();
        Assert.Equal("Level 3", label.Text);
        level = 4;
        // A changed value may take about a second to appear, whereas a changed key below must show
        // at once, without a frame.
        Host.Run(1.1f);
        Assert.Equal("Level 4", label.Text);
        label.ChangeKey("date_format_day");
        Assert.Equal("d", label.Text);
    }
}
