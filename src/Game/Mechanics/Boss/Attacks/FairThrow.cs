namespace Zimoweave;

/// <summary>
/// What a boss throws hides the clues of two lines. Nobody has to guess because of it: a board that can be thought
/// through still can be afterwards. On one that asks for a guess anyway it throws as it likes.
/// </summary>
internal sealed class FairThrow(TileManager board)
{
    /// <summary>Places that a boss looks at before it gives up, one a frame.</summary>
    public const int Tries = 10;

    private readonly Dictionary<Vector2Int, int> chosen = [];
    private bool? asksForGuess;

    /// <summary>May so many layers lie on this cell? Then it is counted for the next ones.</summary>
    public bool IsFair(Vector2Int cell, int layers)
    {
        if (asksForGuess == true) return true;
        int before = chosen.GetValueOrDefault(cell);
        chosen[cell] = layers;
        if (CanBeThoughtThrough()) return true;
        if (before > 0) chosen[cell] = before; else chosen.Remove(cell);
        return asksForGuess ??= !CanBeThoughtThrough();
    }

    private bool CanBeThoughtThrough() => HumanLikeSolver.Solve(
        Grid(cell => cell.ShouldBeFilled ? 1 : 0),
        cover: Grid(cell => Math.Max(chosen.GetValueOrDefault(cell.TileIndex), LayersOn(cell))),
        presolved: Grid(cell => cell.IsSolved() ? 1 : 0),
        soap: Grid(cell => cell.IsCurrentTileType(TileType.TileSoap) ? 1 : 0),
        autoFill: true) is { UnsolvedCells: 0, Probes: 0 };

    /// <summary>A hedge that is about to go hides nothing any more.</summary>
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
