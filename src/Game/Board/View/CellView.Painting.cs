namespace Zimoweave;

/// <summary>
/// The look of a cell. Its face is painted once, as an image; flashes and marks are drawn above it in every frame.
/// </summary>
public sealed partial class CellView
{
    /// <summary>
    /// In a duel, the look of the cells of the player who solved this one. Crosses take that player's colour, too.
    /// </summary>
    internal TileSet? Owner { get; set { if (Change(ref field, value)) Repaint(); } }

    protected override object? PaintKey => (face, Owner ?? view.Tiles, Owner != null);
    protected override void Paint(Pen pen)
    {
        var area = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        var tiles = Owner ?? view.Tiles;
        switch (face)
        {
            case Face.Filled:
                tiles.Paint(pen, area);
                break;
            case Face.WrongFilled:
                pen.Box(area, 14, Tone.Red.Face);
                pen.Box(Rect.Inflate(area, -7, -7), 10, Palette.Paper);
                tiles.Paint(pen, Rect.Inflate(area, -10, -10));
                break;
            case Face.WrongCrossed:
                pen.Box(area, 12, Palette.Blush);
                DrawCross(pen, .3f, 12, Palette.Coral);
                break;
            default:
                pen.Box(area, 12, Palette.OpenCell);
                if (face == Face.Crossed) DrawCross(pen, .36f, 8, Owner?.Fill.LastColour ?? Palette.Faint);
                if (face == Face.FaintCross) DrawCross(pen, .18f, 6, Palette.PaleGrey);
                break;
        }
    }

    /// <param name="size">The size of the cross as a fraction of the cell.</param>
    private void DrawCross(Pen pen, float size, float width, Color colour)
    {
        var middle = ActualSize / 2;
        float half = ActualSize.X * size / 2;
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
        bool showsSolution = DebugLogger.BrainDead && DebugLogger.IsDebugActive;
        if (showsSolution && face == Face.Open)
            pen.Box(area, 12, (cell.ShouldBeFilled ? Palette.Leaf : Palette.Sea).WithAlpha(50));
        if (hintProgress > 0) DrawHint(pen, area);
        if (PictureProgress > 0) DrawPicturePiece(pen, area);
    }

    /// <summary>Draws a ring that closes around the cell.</summary>
    private void DrawHint(Pen pen, Rect area)
    {
        float distance = 16 * (1 - hintProgress);
        var colour = Palette.Sun.WithAlpha((byte)(255 * MathF.Sin(hintProgress * MathF.PI)));
        pen.BoxOutline(Rect.Inflate(area, distance, distance), 14 + distance, 9, colour);
    }

    /// <summary>Draws the cell in its colour of the picture. It grows over the gaps between the cells.</summary>
    private void DrawPicturePiece(Pen pen, Rect area)
    {
        if (view.PictureColourAt(cell.GetMatrixIndex()) is not { } colour) return;
        var pieceArea = new Rect(
            -gaps.Left * PictureProgress,
            -gaps.Top * PictureProgress,
            area.Right + (gaps.Right + PictureOverlap) * PictureProgress,
            area.Bottom + (gaps.Bottom + PictureOverlap) * PictureProgress);
        pen.Box(pieceArea, 13 * (1 - PictureProgress), colour);
    }
}
