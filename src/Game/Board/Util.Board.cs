namespace Zimoweave;

/// <summary>Queries about the current board, for bees, slime, frost and bosses.</summary>
public static partial class Util
{
    private static TileManager Board =>
        Game.tileManager ?? throw new InvalidOperationException("No level is on the screen");

    /// <summary>
    /// Returns the cells around a cell, up to the given radius: only those in its row and column or, with corners, the
    /// whole square.
    /// </summary>
    public static List<Vector2Int> GetNearTiles(
        Vector2Int targetTile, bool includeCorners, bool includeSolved, bool includeNonDefaultTypes, int radius = 1) =>
        FindCellsAround(targetTile, includeCorners, includeSolved, radius,
            cell => includeNonDefaultTypes || cell.IsDefaultBasedType());

    /// <summary>Returns the cells around a cell whose top layer has one of the given types.</summary>
    public static List<Vector2Int> GetNearTiles(
        Vector2Int targetTile, bool includeCorners, bool includeSolved, List<TileType> typesToInclude,
        int radius = 1) =>
        FindCellsAround(targetTile, includeCorners, includeSolved, radius,
            cell => typesToInclude.Contains(cell.GetCurrentTileType()));

    /// <summary>Returns the cells around a group of cells, each once and without the group itself.</summary>
    public static List<Vector2Int> GetNearTiles(
        List<Vector2Int> targetTiles, bool includeCorners, bool includeSolved, bool includeNonDefaultTypes,
        int radius = 1) =>
        [.. targetTiles
            .SelectMany(cell => GetNearTiles(cell, includeCorners, includeSolved, includeNonDefaultTypes, radius))
            .Distinct().Except(targetTiles)];

    private static List<Vector2Int> FindCellsAround(
        Vector2Int center, bool includeCorners, bool includeSolved, int radius, Func<TileStack, bool> isWanted)
    {
        var board = Board;
        List<Vector2Int> found = [];
        for (int x = Math.Max(0, center.x - radius); x <= Math.Min(board.GridSize.x - 1, center.x + radius); x++)
            for (int y = Math.Max(0, center.y - radius); y <= Math.Min(board.GridSize.y - 1, center.y + radius); y++)
            {
                var cell = new Vector2Int(x, y);
                bool isInCross = x == center.x || y == center.y;
                if (cell == center || !isInCross && !includeCorners) continue;
                if ((includeSolved || !board[cell].IsSolved()) && isWanted(board[cell])) found.Add(cell);
            }
        return found;
    }

    /// <summary>
    /// Returns the cells from A to B, both included, if they lie in one row or column; otherwise an empty list.
    /// </summary>
    public static List<Vector2Int> GetTilesBetweenTwoPoints(Vector2Int pointA, Vector2Int pointB)
    {
        if (pointA.x != pointB.x && pointA.y != pointB.y) return [];
        var offset = pointB - pointA;
        var step = new Vector2Int(Math.Sign(offset.x), Math.Sign(offset.y));
        List<Vector2Int> tiles = [pointA];
        while (tiles[^1] != pointB) tiles.Add(tiles[^1] + step);
        return tiles;
    }

    public static bool IsBorderTile(Vector2Int cell) => FindShortestDistanceToBorder(cell)[0] == 0;

    /// <summary>True if a straight line of open cells leads from this cell to the edge of the board.</summary>
    public static bool CanTileSeeBorder(Vector2Int cell) =>
        GetNearTiles(cell, includeCorners: false, includeSolved: false, includeNonDefaultTypes: false)
            .Any(neighbour => SeesBorder(neighbour, neighbour - cell));

    private static bool SeesBorder(Vector2Int cell, Vector2Int step)
    {
        for (; IsOpen(Board[cell]); cell += step)
            if (IsBorderTile(cell)) return true;
        return false;
    }

    private static bool IsOpen(TileStack tile) => tile.State == TileState.Default && tile.IsDefaultBasedType();

    /// <summary>
    /// Returns how many cells lie between this cell and the nearest edge. The list contains that number once, twice if
    /// several edges are equally near, or four times if all are.
    /// </summary>
    public static List<int> FindShortestDistanceToBorder(Vector2Int cell)
    {
        var size = Board.GridSize;
        int[] distances = [cell.y, size.x - 1 - cell.x, size.y - 1 - cell.y, cell.x];
        Array.Sort(distances);
        int shortest = distances[0];
        if (distances[3] == shortest) return [.. distances];
        return distances[1] == shortest ? [shortest, shortest] : [shortest];
    }

    /// <summary>Returns those cells that lie nearest to an edge, with the last of them moved to the front.</summary>
    public static List<Vector2Int> FindTilesNearestToBorder(List<Vector2Int> cells)
    {
        var cellsByDistance = cells.GroupBy(cell => FindShortestDistanceToBorder(cell)[0]);
        var nearest = cellsByDistance.MinBy(group => group.Key)!.ToList();
        return [nearest[^1], .. nearest[..^1]];
    }

    /// <summary>Returns the open cells on which nothing lies, and which no jelly is about to solve.</summary>
    public static List<TileStack> GetUnsolvedTiles() =>
        [.. Board.Cells.Where(cell => IsOpen(cell) && !Board.jellyTargets.Contains(cell.TileIndex))];

    /// <summary>
    /// Returns the direction in which cells move to close the gap of a cleared line: down or left in the lower and left
    /// half of the board, otherwise up or right.
    /// </summary>
    public static ShiftDirection DirectionToShift(bool isRow, int gridDimension, int index)
    {
        if (index < 0 || index >= gridDimension) return ShiftDirection.None;
        bool isFirstHalf = index < gridDimension / 2;
        if (isRow) return isFirstHalf ? ShiftDirection.Down : ShiftDirection.Up;
        return isFirstHalf ? ShiftDirection.Left : ShiftDirection.Right;
    }
}
