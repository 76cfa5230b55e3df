namespace Zimoweave;

/// <summary>The picture of a tile that lies still. While a tile turns over in the air, DiceTile draws it.</summary>
internal sealed class DiceTileFace(DiceTileKind kind, int number, Vector2 direction) : ClayPicture
{
    private int number = number;

    /// <summary>
    /// Shows another number, or none for 0. The new image is painted on another thread; until then the old one stays.
    /// </summary>
    public void Show(int newNumber)
    {
        number = newNumber;
        RepaintSoon();
    }

    protected override object? PaintKey => (kind, number, direction);
    protected override void Paint(ClayPen c)
    {
        var colour = kind.Colour();
        const float w = DiceTile.FullWidth, h = DiceTile.FullHeight;
        c.Blur(RoundRect(6, 14, w - 6, h + 4, 34), 9, new Color(0xFF5A2A30).Fade(.42f));
        c.Shape(RoundRect(0, DiceTile.Thickness, w, h, 32), kind.Edge(), 8);
        c.Shape(RoundRect(0, 0, w, h, 32), colour, 13, .85f, .3f);
        if (kind == DiceTileKind.Plain) DrawArrow(c, V(w / 2, 46), colour);
        c.Canvas.Translate(w / 2, h / 2);
        DiceTilePrint.Draw(c, kind, number);
    }

    /// <summary>
    /// Draws an arrow towards the next tile. It looks pressed in, so that it doesn't distract from the number.
    /// </summary>
    private void DrawArrow(ClayPen c, Vector2 center, Color colour)
    {
        Vector2 forward = direction * 15, sideways = V(-direction.Y, direction.X) * 21;
        foreach (float offset in (float[])[-.62f, .62f])
        {
            var tail = center + forward * (offset * 1.5f - 1);
            var hook = Polyline(tail + sideways, center + forward * (offset * 1.5f + .4f), tail - sideways);
            c.Line(hook.Moved(0, 3), 11, SKColors.White.Fade(.75f));
            c.Line(hook, 11, kind.Edge().Mix(colour, .55f));
        }
    }
}
