namespace Zimoweave;

/// <summary>A cell beneath a shell. The shell frees it when it opens or breaks.</summary>
public sealed class TileShell : CreatureTile
{
    public override bool CanBeSnapshot => false;
}
