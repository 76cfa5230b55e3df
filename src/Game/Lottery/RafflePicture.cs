/*
 * Paints a level's pattern as small coloured tiles on a square sheet of paper; RaffleDrum makes
 * one for each of its levels and moves it about.
 */
namespace Zimoweave;

/// <summary>A solved picture on a small card, as it tumbles in the drum.</summary>
public sealed class RafflePicture : ClayPicture
{
    private const float Margin = 11;
    private readonly LevelModel level;

    public RafflePicture(LevelModel level, float size)
    {
        this.level = level;
        Size = size;
        Touchable = false;
    }

    protected override object? PaintKey => level;
    protected override void Paint(ClayPen clay)
    {
        float side = ActualSize.X;
        using var card = RoundRect(0, 0, side, side, 20);
        clay.Blur(card.Moved(0, 6), 6, Light.Noon.Shade.Fade(.3f));
        clay.Shape(card, Palette.Paper, 7);
        int rows = level.levelPattern.GetLength(0), columns = level.levelPattern.GetLength(1);
        // The longer side decides the size of a tile, so the whole pattern fits. On a card of 116,
        // 10 rows and 5 columns give tiles of 9.4, and the corner at (34.5, 11) centres them.
        float step = (side - 2 * Margin) / Math.Max(rows, columns);
        var corner = V(side - step * columns, side - step * rows) / 2;
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < columns; column++)
                clay.Flat(RoundRect(corner.X + column * step, corner.Y + row * step, step - 1, step - 1, step * .2f),
                    LevelPicture.ColourOf(level, row, column));
    }
}
