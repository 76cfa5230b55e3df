/*
 * Compares the text tables of a language with the English ones and checks that the fonts can draw
 * what they contain. The theories take their languages from the enum, so a new language is tested
 * as soon as it has a value there. Most checks gather every fault in a list and assert once at the
 * end, so one run shows all of them. The regular expressions Part and Choice separate
 * placeholders, tags and plural blocks from the visible text. The last tests ask the font lookup
 * for letters of player names, which no text table holds.
 */
using SkiaSharp;
using System.Text.RegularExpressions;

/// <summary>Checks the text tables of all languages.</summary>
public partial class LanguagesTests : GameTestBase
{
    /// <summary>
    /// The range drops the first, lowest value of the enum, so no test here asks for a table of
    /// that value.
    /// </summary>
    private static readonly LocalizationTable[] tables = Enum.GetValues<LocalizationTable>()[1..];

    public static TheoryData<Language> All => [.. Enum.GetValues<Language>()];

    [Theory, MemberData(nameof(All))]
    public void Each_language_has_all_texts_with_all_their_placeholders(Language language)
    {
        List<string> faults = [];
        foreach (var table in tables)
        {
            // English is also compared with itself. Missing and unknown keys can't occur then, but
            // duplicates, empty texts and wrong plural blocks are still found.
            var english = LanguageController.Instance.Table(Language.English, table).Texts;
            var translated = LanguageController.Instance.Table(language, table);
            faults.AddRange(translated.Duplicates.Select(key => $"{table}: {key} stands there twice"));
            faults.AddRange(english.Keys.Except(translated.Texts.Keys).Select(key => $"{table}: {key} is missing"));
            faults.AddRange(translated.Texts.Keys.Except(english.Keys).Select(key => $"{table}: {key} is unknown"));
            // Unknown keys were reported above and are left out here, because english[key] would
            // throw for them.
            foreach (var (key, text) in translated.Texts.Where(one => english.ContainsKey(one.Key)))
            {
                if (text == "") faults.Add($"{table}: {key} is empty");
                // Both lists are distinct and sorted, so a translation may reorder or repeat its
                // values and tags, but not drop or add one.
                if (!FindPlaceholders(text).SequenceEqual(FindPlaceholders(english[key])))
                    faults.Add($"{table}: {key} has other values or tags than in English: {text}");
                // A block has one bar before each form: "{count|picture|pictures}" has two bars
                // and fits a language with two forms. The number must also stand in the text as a
                // plain "{count}", since a block alone doesn't print it.
                foreach (Match choice in Choice().Matches(text))
                    if (choice.Value.Count(character => character == '|') != CountPluralForms(language)
                        || !FindPlaceholders(text).Contains("{" + choice.Groups[1].Value + "}"))
                        faults.Add($"{table}: {key} has other forms than its number: {choice.Value}");
            }
        }
        Assert.True(!faults.Any(), string.Join('\n', faults));
    }

    /// <summary>
    /// A plural block contains bars, which Part excludes, so it isn't returned here. Ordinal order
    /// keeps the result independent of the culture of the computer.
    /// </summary>
    private static IEnumerable<string> FindPlaceholders(string text) =>
        Part().Matches(text).Select(part => part.Value).Distinct().Order(StringComparer.Ordinal);

    [GeneratedRegex(@"\{[^{}|]*\}|<[^<>]*>")] private static partial Regex Part();
    [GeneratedRegex(@"\{(\w+)\|[^{}]*\}")] private static partial Regex Choice();

    /// <summary>
    /// The number of forms that each plural block must offer. A new language falls to two unless it
    /// is named here.
    /// </summary>
    private static int CountPluralForms(Language language) => language switch
    {
        Language.Polish or Language.Czech => 3,
        Language.Japanese or Language.Korean or Language.ChineseTraditional or Language.ChineseSimplified => 1,
        _ => 2,
    };

    [Theory, MemberData(nameof(All))]
    public void Each_letter_is_in_the_fonts_of_its_language(Language language)
    {
        LanguageController.Instance.ChangeLanguage(language);
        // Languages with a single plural form are the four East Asian ones, and only they may use
        // the Round fonts as well. All others must find every letter in Baloo2-700 alone.
        string[] roundScripts = CountPluralForms(language) == 1 ? App.Assets.ScriptOrder : [];
        SKFont[] fonts = [.. roundScripts.Select(script => $"Round{script}-700").Prepend("Baloo2-700")
            .Select(name => new SKFont(App.Assets.Font(name)))];
        var texts = tables.SelectMany(table => LanguageController.Instance.Table(language, table).Texts);
        // Runes keep a surrogate pair together as one character. Placeholders and tags are cut out
        // first, but plural blocks stay, so the letters of all their forms are checked too. A line
        // break needs no glyph.
        var faults =
            from one in texts
            from letter in Part().Replace(one.Value, "").EnumerateRunes()
            where letter.Value != '\n' && !fonts.Any(font => font.ContainsGlyphs(letter.ToString()))
            select $"{one.Key}: '{letter}' ({letter.Value:X4})";
        Assert.True(!faults.Any(), string.Join('\n', faults));
    }

    /// <summary>
    /// The pattern holds ordinary spaces, at which a line may break. A no-break space in the same
    /// place doesn't match and is accepted.
    /// </summary>
    [Fact]
    public void French_has_no_break_spaces_beside_its_punctuation() =>
        Assert.DoesNotContain(
            tables.SelectMany(table => LanguageController.Instance.Table(Language.French, table).Texts.Values),
            text => Regex.IsMatch(text, " [!?:;»]|« "));

    /// <summary>
    /// Finds a single letter followed by an ordinary space, in either case. The word boundary keeps
    /// the last letter of a longer word from matching.
    /// </summary>
    [Theory, InlineData(Language.Polish), InlineData(Language.Czech)]
    public void Words_of_one_letter_do_not_end_a_line(Language language) =>
        Assert.DoesNotContain(
            tables.SelectMany(table => LanguageController.Instance.Table(language, table).Texts.Values),
            text => Regex.IsMatch(text, @"\b[aikosuvwz] ", RegexOptions.IgnoreCase));

    [Fact]
    public void Player_names_in_any_European_alphabet_can_be_displayed() =>
        Assert.All("ЩукаЂорђеЇжакҚасымΓιώργοςԱնահիտნინო", letter => Assert.NotNull(
            TextFonts.Of(App.Assets).MatchCharacter("", 800, 0, SKFontStyleSlant.Upright, [], letter)));

    [Theory, InlineData("ש"), InlineData("ไ"), InlineData("👍")]
    public void Other_letters_of_names_come_from_the_installed_fonts(string letter)
    {
        // The emoji consists of two chars, so its code point must be put together before the
        // lookup.
        int character = char.ConvertToUtf32(letter, 0);
        var font = TextFonts.Of(App.Assets).MatchCharacter("", 800, 0, SKFontStyleSlant.Upright, [], character);
        // Whether a font is found depends on the computer, so the expected result comes from the
        // system's own font manager.
        Assert.Equal(SKFontManager.Default.MatchCharacter(character) != null, font != null);
    }

    /// <summary>If an installed font contained a line break, the whole next line could be written with it.</summary>
    [Theory, InlineData('\n'), InlineData('\u2060'), InlineData('\u2003')]
    public void Blank_characters_never_come_from_installed_fonts(char blank)
    {
        // No font at all is also a valid answer. Only a font from outside the game would fail.
        var font = TextFonts.Of(App.Assets).MatchCharacter("", 700, 0, SKFontStyleSlant.Upright, [], blank);
        Assert.True(font == null || font.FamilyName.StartsWith("Zimo Round"));
    }
}
