using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The picture of a tile that lies still. While a tile turns over in the air, DiceTile draws it.</summary>
internal sealed class DiceTileFace(DiceTileKind kind, int number, Vector2 way) : ClayPicture
{
    private int number = number;

    /// <summary>
    /// Shows another number, or none for 0. The new image is painted on another thread; until then the old one stays.
    /// </summary>
    public void Show(int to)
    {
        number = to;
        RepaintSoon();
    }

    protected override object? PaintKey => (kind, number, way);
    protected override void Paint(ClayPen c)
    {
        var colour = kind.Colour();
        c.Blur(RoundRect(6, 14, DiceTile.Wide - 6, DiceTile.Tall + 4, 34), 9, new Color(0xFF5A2A30).Fade(.42f));
        c.Shape(RoundRect(0, DiceTile.Thickness, DiceTile.Wide, DiceTile.Tall, 32), kind.Edge(), 8);
        c.Shape(RoundRect(0, 0, DiceTile.Wide, DiceTile.Tall, 32), colour, 13, .85f, .3f);
        if (kind == DiceTileKind.Plain) Arrow(c, V(DiceTile.Wide / 2, 46), colour);
        c.Canvas.Translate(DiceTile.Wide / 2, DiceTile.Tall / 2);
        DiceTilePrint.Draw(c, kind, number);
    }

    /// <summary>
    /// Draws an arrow towards the next tile. It looks pressed in, so that it doesn't distract from the number.
    /// </summary>
    private void Arrow(ClayPen c, Vector2 at, Color colour)
    {
        Vector2 ahead = way * 15, aside = V(-way.Y, way.X) * 21;
        foreach (float step in (float[])[-.62f, .62f])
        {
            var hook = Polyline(at + ahead * (step * 1.5f - 1) + aside, at + ahead * (step * 1.5f + .4f),
                at + ahead * (step * 1.5f - 1) - aside);
            c.Line(hook.Moved(0, 3), 11, SKColors.White.Fade(.75f));
            c.Line(hook, 11, kind.Edge().Mix(colour, .55f));
        }
    }
}
