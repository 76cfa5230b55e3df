using System.Collections.Concurrent;
using System.Globalization;
using System.Text;
using Topten.RichTextKit;

namespace Engine;

/// <summary>
/// Chooses the font for each character. If Baloo, the main font, lacks it, the round fonts are tried: first the one for
/// Europe's other alphabets, in which players write their names, then that of the player's language, because Chinese
/// and Japanese draw the same character differently. Fonts installed on the computer are only used for characters that
/// none of these has: people write their names in all alphabets, and with emojis.
/// </summary>
internal sealed class TextFonts(Assets assets) : FontMapper, ICharacterMatcher
{
    /// <summary>The fonts of the app that runs on this thread.</summary>
    [ThreadStatic] private static TextFonts? current;
    /// <summary>The installed font for a character and a weight, or null if the computer has none.</summary>
    private static readonly ConcurrentDictionary<(int Character, int Weight), SKTypeface?> installedFonts = [];
    private readonly Assets assets = assets;

    public static TextFonts Of(Assets assets)
    {
        if (current?.assets == assets) return current;
        current = new TextFonts(assets);
        FontFallback.CharacterMatcher = current;
        return current;
    }

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants)
    {
        string name = style.FontWeight switch
        {
            >= 800 => "Baloo2-800",
            >= 700 => "Baloo2-700",
            _ => "Baloo2-600",
        };
        return assets.Font(name)!;
    }

    /// <summary>
    /// Called by the text library for a character that Baloo lacks. The library has one matcher for the whole process,
    /// so this object may belong to an app on another thread: the fonts are those of the app on this one.
    /// </summary>
    public SKTypeface? MatchCharacter(
        string family, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character)
    {
        string text = char.ConvertFromUtf32(character);
        var ownAssets = (current ?? this).assets;
        string[] scripts = ["EU", .. ownAssets.ScriptOrder];
        int[] weights = weight >= 800 ? [800, 700] : [700];
        foreach (string script in scripts)
            foreach (int fontWeight in weights)
                if (ownAssets.Font($"Round{script}-{fontWeight}") is { } font && HasLetter(font, text)) return font;
        if (IsBlank(new Rune(character))) return null;
        return installedFonts.GetOrAdd((character, weight),
            static key => FindInstalledFont(key, ["und-Zsye"]) ?? FindInstalledFont(key, []));
    }

    /// <summary>
    /// True for line breaks, spaces and invisible characters. Some installed fonts contain them, and the text library
    /// would write the letters after them with the same font, even in the game's own texts.
    /// </summary>
    private static bool IsBlank(Rune character) =>
        Rune.IsWhiteSpace(character)
        || Rune.GetUnicodeCategory(character) is UnicodeCategory.Control or UnicodeCategory.Format;

    /// <param name="languages">"und-Zsye" asks for emojis: else a hand and its colour come from two fonts, and a brown
    /// square stands beside the hand.</param>
    private static SKTypeface? FindInstalledFont((int Character, int Weight) wanted, string[] languages)
    {
        var style = new SKFontStyle(wanted.Weight, (int)SKFontStyleWidth.Normal, SKFontStyleSlant.Upright);
        return SKFontManager.Default.MatchCharacter(null, style, languages, wanted.Character);
    }

    private static bool HasLetter(SKTypeface font, string letter)
    {
        using var letters = new SKFont(font);
        return letters.ContainsGlyphs(letter);
    }
}
