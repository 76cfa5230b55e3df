namespace Zimoweave;

/// <summary>A cell of a grid. On the board x is the row, counted from the bottom, and y the column.</summary>
public record struct Vector2Int(int x, int y) : IComparable<Vector2Int>
{
    public int x = x, y = y;  // fields, because records are stored by their fields

    public readonly int CompareTo(Vector2Int other) => x != other.x ? x.CompareTo(other.x) : y.CompareTo(other.y);
    public static Vector2Int operator +(Vector2Int a, Vector2Int b) => new(a.x + b.x, a.y + b.y);
    public static Vector2Int operator -(Vector2Int a, Vector2Int b) => new(a.x - b.x, a.y - b.y);
    public override readonly string ToString() => $"({x}, {y})";
}
