namespace Zimoweave;

/// <summary>Shows a player's name as it was typed, and ends it with "…" where there isn't enough room.</summary>
public sealed class NameLabel : Label
{
    public NameLabel(string name = "") : base(name)
    {
        IsPlainText = true;
        MinFontSize = 28;
    }

    /// <summary>Shortens a name for use in a sentence, to this many letters at most.</summary>
    public static string Shorten(string name, int letters)
    {
        if (name.Length <= letters) return name;
        bool cutsEmoji = char.IsHighSurrogate(name[letters - 1]);
        return name[..(cutsEmoji ? letters - 1 : letters)].Trim() + "…";
    }
}
