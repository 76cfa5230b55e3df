namespace Zimoweave;

/// <summary>A cell on which a bee sits.</summary>
public sealed class TileBee : CoveredTile
{
    /// <summary>
    /// A bee goes from a cell to another; to the same one when it is caught, and to (0, 0) when it has nowhere to land.
    /// </summary>
    public static Signal<Vector2Int, Vector2Int> onBeeMovement => Events<TileBee>.Get<Signal<Vector2Int, Vector2Int>>();

    public override void AddToSnapshot(BaseSnapshot snapshot)
    {
        if (tileStack.State != TileState.Solving) (snapshot as RegularSnapshot)?.beePositions.Add(tileStack.TileIndex);
    }
}
