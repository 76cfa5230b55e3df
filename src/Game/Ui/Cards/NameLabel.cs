using System.Globalization;
using System.Text;

namespace Zimoweave;

/// <summary>Shows a player's name as it was typed, and ends it with "…" where there isn't enough room.</summary>
public sealed class NameLabel : Label
{
    /// <summary>A letter with more marks than this loses them all. Tibetan needs the most.</summary>
    private const int MaxMarks = 4;

    public NameLabel(string name = "") : base(name)
    {
        IsPlainText = true;
        MinFontSize = 28;
    }

    /// <summary>
    /// Takes out of a name what isn't part of its letters: line breaks, invisible characters, those that would turn the
    /// rest of a sentence, and marks that are piled up on a letter. Returns "" if nothing visible is left.
    /// </summary>
    public static string Clean(string? name)
    {
        var result = new StringBuilder();
        bool isVisible = false;
        int marks = 0, letterEnd = 0;
        foreach (var rune in (name ?? "").EnumerateRunes())
        {
            if (Rune.GetUnicodeCategory(rune) is UnicodeCategory.NonSpacingMark or UnicodeCategory.EnclosingMark)
            {
                if (++marks <= MaxMarks) result.Append(rune);
                else result.Length = letterEnd;
                continue;
            }
            if (IsInvisible(rune) && !Rune.IsWhiteSpace(rune))
            {
                if (IsJoiner(rune)) result.Append(rune);  // marks behind it still lie on the same letter
                continue;
            }
            result.Append(Rune.IsWhiteSpace(rune) ? new Rune(' ') : rune);
            isVisible |= !Rune.IsWhiteSpace(rune);
            marks = 0;
            letterEnd = result.Length;
        }
        return isVisible ? result.ToString().Trim() : "";
    }

    /// <summary>True for the invisible characters that change their neighbours: in Persian and in emojis.</summary>
    private static bool IsJoiner(Rune rune) => rune.Value is 0x200C or 0x200D or (>= 0xE0020 and <= 0xE007F);

    private static bool IsInvisible(Rune rune) =>
        Rune.GetUnicodeCategory(rune) is UnicodeCategory.Control or UnicodeCategory.Format
        || rune == Rune.ReplacementChar
        || rune.Value is 0x115F or 0x1160 or 0x2800 or 0x3164 or 0xFFA0;  // letters without a shape

    /// <summary>Shortens a name for use in a sentence, to this many letters at most.</summary>
    public static string Shorten(string name, int letters)
    {
        if (name.Length <= letters) return name;
        bool cutsEmoji = char.IsHighSurrogate(name[letters - 1]);
        return name[..(cutsEmoji ? letters - 1 : letters)].Trim() + "…";
    }
}
