namespace Zimoweave;

/// <summary>
/// The background of the player's row in the ranking: a line of cells, filled as far as the player has come.
/// </summary>
public sealed class EndlessRowBackground : Node
{
    private const int CellCount = 16;
    private const float Left = 236, Right = 30, CellHeight = 20, Gap = 5;
    private static readonly Color open = new(0x50FFFFFF);
    private readonly int filledCells;

    /// <param name="share">The player's score as a part of the best score.</param>
    public EndlessRowBackground(float share)
    {
        filledCells = (int)MathF.Ceiling(share * CellCount);
        Size = Length.Fill;
        IgnoresLayout = true;
        Touchable = false;
        Order = -1;
    }

    protected override object? PaintKey => filledCells;
    protected override void Paint(Pen pen)
    {
        pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 30, Tone.Blue.Face);
        float cellPitch = (ActualSize.X - Left - Right) / CellCount;
        for (int i = 0; i < CellCount; i++)
            pen.Box(Rect.Create(Left + i * cellPitch, ActualSize.Y - CellHeight - 9, cellPitch - Gap, CellHeight), 6,
                i < filledCells ? Palette.Paper : open);
    }
}
