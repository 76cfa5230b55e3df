namespace Zimoweave;

/// <summary>Shows a player's name as it was typed, and ends it with "…" where there isn't enough room.</summary>
public sealed class NameLabel : Label
{
    public NameLabel(string name = "") : base(name) => (IsPlainText, MinFontSize) = (true, 28);

    /// <summary>Shortens a name for use in a sentence, to this many letters at most.</summary>
    public static string Shorten(string name, int letters) => name.Length <= letters ? name
        : name[..(char.IsHighSurrogate(name[letters - 1]) ? letters - 1 : letters)].Trim() + "…";
}
