namespace Zimoweave;

/// <summary>Draws a heart on a small board. The more rows the board has, the finer the heart.</summary>
public sealed class HeartBoard : Node
{
    private readonly int rows;

    public HeartBoard(int rows, float size)
    {
        this.rows = rows;
        Size = size;
        Touchable = false;
    }

    protected override object? PaintKey => rows;
    protected override void Paint(Pen pen)
    {
        float border = ActualSize.X * .06f;
        float cellSize = (ActualSize.X - 2 * border) / rows;
        float gap = MathF.Max(1.2f, cellSize * .08f);
        pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), ActualSize.X * .16f, Palette.Grid);
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < rows; column++)
            {
                float left = border + column * cellSize + gap / 2, top = border + row * cellSize + gap / 2;
                pen.Box(Rect.Create(left, top, cellSize - gap, cellSize - gap), cellSize * .2f,
                    IsFilled(column, row) ? Palette.Coral : Palette.OpenCell);
            }
    }

    /// <summary>True for the cells inside the heart curve (x² + y² − 1)³ = x²y³.</summary>
    private bool IsFilled(int column, int row)
    {
        float x = (column + .5f) / rows * 2.6f - 1.3f, y = 1.32f - (row + .5f) / rows * 2.6f;
        return MathF.Pow(x * x + y * y - 1, 3) - x * x * y * y * y <= 0;
    }
}
