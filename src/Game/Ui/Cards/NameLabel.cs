namespace Zimoweave;

/// <summary>What a player is called: as it was typed, and where there is no room for all of it, with "…".</summary>
public sealed class NameLabel : Label
{
    public NameLabel(string name = "") : base(name) => (Plain, Smallest) = (true, 28);

    /// <summary>For a name within a sentence: at most so many letters of it.</summary>
    public static string Short(string name, int letters) => name.Length <= letters ? name
        : name[..(char.IsHighSurrogate(name[letters - 1]) ? letters - 1 : letters)].Trim() + "…";
}
