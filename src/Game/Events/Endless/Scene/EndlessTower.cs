namespace Zimoweave;

/// <summary>A piece of the endless board that rises out of the sea, line after line.</summary>
public sealed class EndlessTower : Node
{
    public const float CellSize = 88;
    private const int Columns = 6, PatternLines = 7;
    private const string PatternCells = "110111 101101 111111 011110 111011 100111 111101";
    private readonly int lines;

    public EndlessTower(int lines)
    {
        this.lines = lines;
        Width = Columns * CellSize + 24;
        Height = lines * CellSize + 24;
        Touchable = false;
    }

    protected override bool CanAppearLate => true;
    protected override object? PaintKey => lines;
    protected override void Paint(Pen pen)
    {
        pen.Shadow(new Rect(4, 14, ActualSize.X - 4, ActualSize.Y), 30, 18, Palette.Shade);
        pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 30, Palette.Paper);
        for (int i = 0; i < lines * Columns; i++) Draw(pen, i / Columns, i % Columns);
    }

    private static void Draw(Pen pen, int line, int column)
    {
        var cell = Rect.Create(12 + column * CellSize + 3, 12 + line * CellSize + 3, CellSize - 6, CellSize - 6);
        bool isFilled = PatternCells[line % PatternLines * (Columns + 1) + column] == '1';
        pen.Box(cell, 16, isFilled ? Palette.Cell : Palette.PaleGrey);
        if (!isFilled) return;
        pen.Box(new Rect(cell.Left + 10, cell.Top + 7, cell.Right - 10, cell.Top + 26), 10, new Color(0x40FFFFFF));
    }

    /// <summary>
    /// Returns how far to move the tower so that it seems to climb for ever: its pattern repeats after seven lines.
    /// </summary>
    public static Vector2 GetClimbOffset(float lines) => V(0, -lines % PatternLines * CellSize);
}
