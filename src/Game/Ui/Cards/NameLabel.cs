namespace Zimoweave;

/// <summary>What a player is called: as it was typed, and where there is no room for all of it, with "…".</summary>
public sealed class NameLabel : Label
{
    public NameLabel(string name = "") : base(name) => (Plain, Smallest) = (true, 28);
}
