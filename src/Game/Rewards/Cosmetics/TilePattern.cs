/*
 * Paints a grid given as text rows: '#' cells by the tile set, others as open cells.
 */
namespace Zimoweave;

/// <summary>A few cells of the board in a tile set.</summary>
public sealed class TilePattern : Node
{
    private readonly TileSet tiles;
    private readonly string[] rows;
    private readonly float cellSize;

    public TilePattern(TileSet tiles, string[] rows, float cellSize)
    {
        this.tiles = tiles;
        this.rows = rows;
        this.cellSize = cellSize;
        Touchable = false;
        // The first row alone sets the width, so there must be at least one.
        Width = cellSize * rows[0].Length;
        Height = cellSize * rows.Length;
    }

    protected override void Paint(Pen pen)
    {
        for (int row = 0; row < rows.Length; row++)
            for (int column = 0; column < rows[row].Length; column++)
            {
                // Leaves 3 on each side: at a cellSize of 84, a cell is 78 wide and 6 from its
                // neighbour.
                var cell = Rect.Create(column * cellSize + 3, row * cellSize + 3, cellSize - 6, cellSize - 6);
                if (rows[row][column] == '#') tiles.Paint(pen, cell);
                else pen.Box(cell, cellSize * .15f, Palette.OpenCell);
            }
    }
}
