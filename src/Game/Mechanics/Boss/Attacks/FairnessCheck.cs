namespace Zimoweave;

/// <summary>
/// Checks that a boss throws fairly. A throw hides the clues of two lines. If the board can be solved by logic alone,
/// this must still be so after the throw. If the board needs a guess anyway, any throw is allowed.
/// </summary>
internal sealed class FairnessCheck(TileManager board)
{
    /// <summary>How many cells a boss checks, one per frame, before it gives up.</summary>
    public const int MaxTries = 10;

    private readonly Dictionary<Vector2Int, int> plannedCovers = [];
    private bool? needsGuessing;

    /// <summary>
    /// True if this cell may be covered with so many layers. Later checks then count the cell as covered.
    /// </summary>
    public bool IsFair(Vector2Int cell, int layers)
    {
        if (needsGuessing == true) return true;
        int before = plannedCovers.GetValueOrDefault(cell);
        plannedCovers[cell] = layers;
        if (IsSolvableByLogic()) return true;
        if (before > 0) plannedCovers[cell] = before; else plannedCovers.Remove(cell);
        return needsGuessing ??= !IsSolvableByLogic();
    }

    private bool IsSolvableByLogic() => HumanLikeSolver.Solve(
        Grid(cell => cell.ShouldBeFilled ? 1 : 0),
        cover: Grid(cell => Math.Max(plannedCovers.GetValueOrDefault(cell.TileIndex), LayersOn(cell))),
        presolved: Grid(cell => cell.IsSolved() ? 1 : 0),
        soap: Grid(cell => cell.IsCurrentTileType(TileType.TileSoap) ? 1 : 0),
        autoFill: true) is { UnsolvedCells: 0, Probes: 0 };

    /// <summary>Returns how many layers cover a cell. A cover that is just disappearing doesn't count.</summary>
    private static int LayersOn(TileStack cell) => cell.CurrentTile switch
    {
        _ when cell.State == TileState.Solving => 0,
        TileHedge => 1,
        TileFrost frost => frost.CurrentLayerCount,
        _ => 0,
    };

    private int[][] Grid(Func<TileStack, int> value) =>
        [.. Enumerable.Range(1, board.GridSize.x).Select(row => Enumerable.Range(0, board.GridSize.y)
            .Select(column => value(board.tiles[board.GridSize.x - row, column])).ToArray())];
}
