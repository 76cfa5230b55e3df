namespace Zimoweave;

/// <summary>A cell on which a bee sits. It can't be played until the bee has gone.</summary>
public sealed class TileBee : Tile
{
    /// <summary>
    /// A bee goes from a cell to another; to the same one when it is caught, and to (0, 0) when it has nowhere to land.
    /// </summary>
    public static Signal<Vector2Int, Vector2Int> onBeeMovement => Events<TileBee>.Get<Signal<Vector2Int, Vector2Int>>();

    public override bool CanBeAutoSolved => false;
    public override bool InteractWithShovel => false;
    public override bool InteractWithRocket => false;
    public override bool IsCorrect(InputMode inputMode) => true;
    public override bool Interact(InputMode inputMode, bool isCorrect) => false;

    public override void Solve(bool isCorrect)
    {
        tileStack.State = TileState.Solving;
        tileStack.CurrentTileSolved(false);
    }

    public override void AddToSnapshot(BaseSnapshot snapshot)
    {
        if (tileStack.State != TileState.Solving) (snapshot as RegularSnapshot)?.beePositions.Add(tileStack.TileIndex);
    }
}
