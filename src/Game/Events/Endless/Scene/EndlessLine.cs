namespace Zimoweave;

/// <summary>A line of the board, behind a player's name: filled as far as they came.</summary>
public sealed class EndlessLine : Node
{
    private const int Cells = 7;
    /// <summary>In cells: here stands the number.</summary>
    private const float Last = 2.7f;
    private static readonly Color open = new(0xFFF6FAFF), filled = new(0xFFCDE3FF);
    private static readonly Color mine = new(0xFF5A9BF8), reached = new(0xFF2F6FE4);
    private readonly int full;
    private readonly bool isMine;

    /// <param name="share">Of the best.</param>
    public EndlessLine(float share, bool isMine)
    {
        (full, this.isMine) = ((int)MathF.Ceiling(share * Cells), isMine);
        (Width, Height, Loose, Touchable, Order) = (Length.Fill, Length.Fill, true, false, -1);
    }

    protected override object? PaintKey => (full, isMine);
    protected override void Paint(Pen pen)
    {
        float wide = Extent.X / (Cells + Last);
        pen.Box(new Rect(0, 0, Extent.X, Extent.Y), 26, isMine ? Palette.Paper : Palette.Grid);
        for (int i = 0; i <= Cells; i++)
            pen.Box(new Rect(i * wide + 3, 4, (i < Cells ? i + 1 : Cells + Last) * wide - 3, Extent.Y - 4), 18,
                isMine ? i < full ? reached : mine : i < full ? filled : open);
    }
}
