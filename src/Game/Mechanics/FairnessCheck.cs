namespace Zimoweave;

/// <summary>
/// Checks that obstacles never force the player to guess. A boss that throws something hides the clues of two lines.
/// If the board can be solved by logic alone, this must still be so after the throw. If the board needs a guess anyway,
/// any throw is allowed.
/// </summary>
internal sealed class FairnessCheck(TileManager board)
{
    /// <summary>How many cells a boss checks, one per frame, before it gives up.</summary>
    public const int MaxTries = 10;

    private readonly Dictionary<Vector2Int, int> plannedCovers = [];
    private bool? needsGuessing;

    /// <summary>
    /// Returns true if this cell may be covered with so many layers. Later checks then count the cell as covered.
    /// </summary>
    public bool TryPlanCover(Vector2Int cell, int layers)
    {
        if (ShutsSlimeIn(cell)) return false;
        if (needsGuessing == true) return true;
        int previousLayers = plannedCovers.GetValueOrDefault(cell);
        plannedCovers[cell] = layers;
        if (IsSolvableByLogic()) return true;
        if (previousLayers > 0) plannedCovers[cell] = previousLayers;
        else plannedCovers.Remove(cell);
        // Without this cover, the board shows whether it needs a guess anyway.
        needsGuessing ??= !IsSolvableByLogic();
        return needsGuessing.Value;
    }

    /// <summary>
    /// True if this cell is the slime's last open neighbour. If it is covered, the slime can neither crawl away nor
    /// shrink, and the player may need the cells beneath it.
    /// </summary>
    private bool ShutsSlimeIn(Vector2Int cell)
    {
        if (board.Slime is not { slimeTiles.Count: > 0 } slime) return false;
        var openNeighbours = Util.GetNearTiles(
            slime.slimeTiles, includeCorners: false, includeSolved: false, includeNonDefaultTypes: false);
        return openNeighbours.Contains(cell)
            && openNeighbours.TrueForAll(neighbour => neighbour == cell || plannedCovers.ContainsKey(neighbour));
    }

    private bool IsSolvableByLogic()
    {
        var result = HumanLikeSolver.Solve(Pattern, cover: Covers, presolved: Solved, soap: Soap, autoFill: true);
        return result is { UnsolvedCells: 0, Probes: 0 };
    }

    /// <summary>True if the player can be sure of a cell while the slime lies where it is.</summary>
    public bool HasCertainCell(SlimeObject slime) => HumanLikeSolver.HasCertainCell(
        Pattern, Covers, Solved, Soap, slime: Grid(cell => slime.slimeTiles.IndexOf(cell.TileIndex) + 1));

    private int[][] Pattern => Grid(cell => cell.ShouldBeFilled ? 1 : 0);
    private int[][] Covers =>
        Grid(cell => Math.Max(plannedCovers.GetValueOrDefault(cell.TileIndex), CountLayers(cell)));
    private int[][] Solved => Grid(cell => cell.IsSolved() ? 1 : 0);
    private int[][] Soap => Grid(cell => cell.IsCurrentTileType(TileType.TileSoap) ? 1 : 0);

    /// <summary>Returns how many layers cover a cell. A cover that is just disappearing doesn't count.</summary>
    private static int CountLayers(TileStack cell)
    {
        if (cell.State == TileState.Solving) return 0;
        return cell.CurrentTile switch
        {
            TileHedge => 1,
            TileFrost frost => frost.CurrentLayerCount,
            _ => 0,
        };
    }

    /// <summary>Returns a value for each cell, row by row from the top.</summary>
    private int[][] Grid(Func<TileStack, int> getValue)
    {
        int rows = board.GridSize.x, columns = board.GridSize.y;
        int[][] grid = new int[rows][];
        for (int row = 0; row < rows; row++)
        {
            grid[row] = new int[columns];
            for (int column = 0; column < columns; column++)
                grid[row][column] = getValue(board.tiles[rows - 1 - row, column]);
        }
        return grid;
    }
}
