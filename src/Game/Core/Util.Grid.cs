namespace Zimoweave;

public static partial class Util
{
    /// <summary>The cells from one to the other, both included, along a row or a column; none when they share neither.</summary>
    public static List<Vector2Int> GetTilesBetweenTwoPoints(Vector2Int pointA, Vector2Int pointB)
    {
        if (pointA.x != pointB.x && pointA.y != pointB.y) return [];
        var step = new Vector2Int(Math.Sign(pointB.x - pointA.x), Math.Sign(pointB.y - pointA.y));
        List<Vector2Int> cells = [pointA];
        while (cells[^1] != pointB) cells.Add(cells[^1] + step);
        return cells;
    }
}
