using Cell = (int Row, int Column);

namespace Zimoweave;

/// <summary>
/// A shape: some connected blocks that are laid on the board together. Row 0 is the lowest, column 0 the leftmost.
/// </summary>
public sealed class ZimodokuShape
{
    /// <summary>
    /// All shapes. A shape's index is its id, and the number is in how many rotations it may be dealt. The first one, a
    /// single block, fits wherever a cell is free: players who continue a lost game get three of it.
    /// </summary>
    public static readonly IReadOnlyList<ZimodokuShape> All =
    [
        .. new (string Picture, int Turns)[]
        {
            ("#", 1), ("##", 1), ("#/#", 1), ("###", 1), ("#/#/#", 1), ("#./##", 4),
            ("####", 2), ("##/##", 1), (".#./###", 4), ("#./#./##", 4), (".#/.#/##", 4), (".##/##.", 2), ("##./.##", 2),
            ("#####", 2), ("#../#../###", 4), (".#./###/.#.", 1), (".#./.#./###", 4), ("#.#/###", 4), ("##/##/#.", 4),
        }.Select((shape, id) => new ZimodokuShape(id, shape.Turns, ReadPicture(shape.Picture))),
    ];

    public readonly int shapeId;
    /// <summary>The number of rotations in which the shape may be dealt, from 1 to 4.</summary>
    public readonly int possibleRotation;
    public readonly int rows, columns;
    public readonly Cell[] Cells;

    private ZimodokuShape(int shapeId, int possibleRotation, IEnumerable<Cell> cells)
    {
        this.shapeId = shapeId;
        this.possibleRotation = possibleRotation;
        Cells = [.. cells.Order()];
        rows = Cells.Max(cell => cell.Row) + 1;
        columns = Cells.Max(cell => cell.Column) + 1;
    }

    public int numberOfBlocks => Cells.Length;

    /// <summary>Returns the cells of a picture. Slashes separate its lines, and the last line is row 0.</summary>
    private static IEnumerable<Cell> ReadPicture(string picture)
    {
        string[] lines = picture.Split('/');
        for (int row = 0; row < lines.Length; row++)
            for (int column = 0; column < lines[0].Length; column++)
                if (lines[^(row + 1)][column] == '#') yield return (row, column);
    }

    /// <summary>Returns the shape turned to the right.</summary>
    /// <param name="quarters">The number of quarter turns.</param>
    public ZimodokuShape RotateShape(int quarters)
    {
        if (quarters == 0) return this;
        var turned = Cells.Select(cell => (columns - 1 - cell.Column, cell.Row));
        return new ZimodokuShape(shapeId, possibleRotation, turned).RotateShape(quarters - 1);
    }

    /// <summary>The cells that the shape covers if its lower left corner lies on this cell.</summary>
    public IEnumerable<Cell> CellsAt(int row, int column) =>
        Cells.Select(cell => (row + cell.Row, column + cell.Column));
}
