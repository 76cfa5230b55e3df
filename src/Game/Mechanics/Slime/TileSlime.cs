namespace Zimoweave;

/// <summary>A cell beneath the slime. It comes free when the slime moves on.</summary>
public sealed class TileSlime : CreatureTile;
