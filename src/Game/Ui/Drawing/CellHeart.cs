namespace Zimoweave;

/// <summary>The heart of cells on Zimo's wings. Everything that belongs to Zimo or to a friend carries it.</summary>
public static class CellHeart
{
    /// <summary>The width and the height of the heart, in cells.</summary>
    public const int Side = 5;

    private const string Pattern =
        " # # " +
        "#####" +
        "#####" +
        " ### " +
        "  #  ";

    public static readonly (int Column, int Row)[] Cells =
        [.. Enumerable.Range(0, Pattern.Length).Where(i => Pattern[i] == '#').Select(i => (i % Side, i / Side))];

    /// <param name="middle">The middle of the heart.</param>
    /// <param name="cell">The width of a cell, with its gap.</param>
    public static void HeartOfCells(this ClayPen c, Vector2 middle, float cell, Color colour, bool flat = false)
    {
        foreach (var (column, row) in Cells)
        {
            var corner = middle + (V(column, row) - V(2.5f, 2.5f)) * cell;
            var square = RoundRect(corner.X, corner.Y, cell * .87f, cell * .87f, cell * .27f);
            if (flat) c.Flat(square, colour);
            else c.Shape(square, colour, cell * .23f);
        }
    }
}
