namespace Zimoweave;

/// <summary>A cell on which a bee sits.</summary>
public sealed class TileBee : CreatureTile
{
    /// <summary>
    /// Raised when a bee moves, with the old and the new cell. Both are the same if the bee was caught; the new one is
    /// (0, 0) if the bee has nowhere to land.
    /// </summary>
    public static Signal<Vector2Int, Vector2Int> onBeeMovement => Events<TileBee>.Get<Signal<Vector2Int, Vector2Int>>();

    public override void AddToSnapshot(BaseSnapshot snapshot)
    {
        if (tileStack.State != TileState.Solving) (snapshot as RegularSnapshot)?.beePositions.Add(tileStack.TileIndex);
    }
}
