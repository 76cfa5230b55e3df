namespace Zimoweave;

/// <summary>
/// The look of a cell. Its face is painted once, as an image; flashes and marks are drawn above it in every frame.
/// </summary>
public sealed partial class CellView
{
    /// <summary>
    /// In a duel, the look of the cells of the player who solved this one. Crosses take that player's colour, too.
    /// </summary>
    internal TileSet? Owner
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Repaint();
        }
    }

    protected override object? PaintKey => (face, Owner ?? view.Tiles, Owner != null);
    protected override void Paint(Pen pen)
    {
        var area = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        switch (face)
        {
            case Face.Filled: (Owner ?? view.Tiles).Paint(pen, area); break;
            case Face.WrongFilled:
                pen.Box(area, 14, Tone.Red.Face);
                pen.Box(Rect.Inflate(area, -7, -7), 10, Palette.Paper);
                (Owner ?? view.Tiles).Paint(pen, Rect.Inflate(area, -10, -10));
                break;
            case Face.WrongCrossed:
                pen.Box(area, 12, Palette.Blush);
                Cross(pen, .3f, 12, Palette.Coral);
                break;
            default:
                pen.Box(area, 12, Palette.OpenCell);
                if (face == Face.Crossed) Cross(pen, .36f, 8, Owner?.Fill.First ?? Palette.Faint);
                if (face == Face.Hint) Cross(pen, .18f, 6, Palette.PaleGrey);
                break;
        }
    }

    private void Cross(Pen pen, float size, float width, Color colour)
    {
        var (middle, half) = (ActualSize / 2, ActualSize.X * size / 2);
        pen.Line(middle - new Vector2(half), middle + new Vector2(half), width, colour);
        pen.Line(middle + new Vector2(half, -half), middle + new Vector2(-half, half), width, colour);
    }

    protected override void Draw(Pen pen)
    {
        var area = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        if (flashStrength > 0 && PictureProgress == 0)
            pen.Box(area, 14, Palette.Paper.WithAlpha((byte)(flashStrength * 255)));
        if (targetGlow > 0 && !cell.IsSolved()) pen.Box(area, 12, Palette.Sun.WithAlpha((byte)(targetGlow * 150)));
        if (markColour is { } mark && !cell.IsSolved()) pen.Box(area, 12, mark.WithAlpha(130));
        if (DebugLogger.BrainDead && DebugLogger.IsDebugActive && face == Face.Open)
            pen.Box(area, 12, (cell.ShouldBeFilled ? Palette.Leaf : Palette.Sea).WithAlpha(50));
        if (hintProgress > 0)
        {
            float distance = 16 * (1 - hintProgress);
            var colour = Palette.Sun.WithAlpha((byte)(255 * MathF.Sin(hintProgress * MathF.PI)));
            pen.Edge(Rect.Inflate(area, distance, distance), 14 + distance, 9, colour);
        }
        if (PictureProgress <= 0 || view.PictureColorAt(cell.GetMatrixIndex()) is not { } pictureColour) return;
        var pieceArea = new Rect(
            -gaps.Left * PictureProgress, -gaps.Top * PictureProgress,
            area.Right + (gaps.Right + PictureOverlap) * PictureProgress, area.Bottom
                + (gaps.Bottom + PictureOverlap) * PictureProgress);
        pen.Box(pieceArea, 13 * (1 - PictureProgress), pictureColour);
    }
}
