using Topten.RichTextKit;

namespace Engine;

/// <summary>
/// Chooses the font for each character. If Baloo, the main font, lacks it, the round fonts are tried: first the one for
/// Europe's other alphabets, in which players write their names, then that of the player's language, because Chinese
/// and Japanese draw the same character differently. Fonts installed on the computer are never used.
/// </summary>
internal sealed class TextFonts(Assets assets) : FontMapper, ICharacterMatcher
{
    [ThreadStatic] private static TextFonts? current;
    private readonly Assets assets = assets;

    public static TextFonts Of(Assets assets)
    {
        if (current?.assets == assets) return current;
        FontFallback.CharacterMatcher = current = new TextFonts(assets);
        return current;
    }

    public override SKTypeface TypefaceFromStyle(IStyle style, bool ignoreFontVariants) =>
        assets.Font(style.FontWeight >= 800 ? "Baloo2-800" : style.FontWeight >= 700 ? "Baloo2-700" : "Baloo2-600")!;

    public SKTypeface? MatchCharacter(
        string family, int weight, int width, SKFontStyleSlant slant, string[] bcp47, int character)
    {
        string text = char.ConvertFromUtf32(character);
        foreach (string script in (string[])["EU", .. assets.ScriptOrder])
            foreach (int like in weight >= 800 ? (int[])[800, 700] : [700])
                if (assets.Font($"Round{script}-{like}") is { } font && HasLetter(font, text)) return font;
        return null;
    }

    private static bool HasLetter(SKTypeface font, string letter)
    {
        using var letters = new SKFont(font);
        return letters.ContainsGlyphs(letter);
    }
}
