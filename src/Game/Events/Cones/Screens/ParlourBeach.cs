namespace Zimoweave;

/// <summary>Sun, sea and sand behind the parlour.</summary>
public sealed class ParlourBeach : Node
{
    private readonly bool isFree;

    /// <param name="isFree">True if no parlour stands in front of the beach. In a wide window there is more to see on
    /// it then.</param>
    public ParlourBeach(bool isFree = false)
    {
        this.isFree = isFree;
        Size = Length.Fill;
        Touchable = false;
    }

    protected override object? PaintKey => isFree;
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y, seaTop = h - 330;
        var sun = V(w - 120, MathF.Min(190, seaTop - 70));
        pen.Box(new Rect(0, 0, w, h), 0, new Fill(new(0xFF74CBF7), new(0xFFBDEBFB), new(0xFFFFF0CF)));
        pen.Box(new Rect(0, seaTop, w, h), 0, new Fill(new(0xFF4FB9E8), new(0xFF8ADDEB)));
        var c = new ClayPen(pen, Light.Noon);
        c.Blur(Disc(sun, 70), 30, new Color(0xB0FFF3B0));
        c.Shape(Disc(sun, 48), Palette.Sun, 12);
        for (float x = 30; x < w; x += 170)
            c.Line(Arc(V(x, seaTop + 34), V(x + 30, seaTop + 22), V(x + 60, seaTop + 34)), 6, new Color(0x90FFFFFF));
        c.Icon("sailboat", 130, seaTop + 12, 100, shadow: 0);
        c.Shape(Curve(V(-40, h), V(-40, seaTop + 92), V(w * .4f, seaTop + 70), V(w + 40, seaTop + 104),
            V(w + 40, h)), new(0xFFFCE2A8), 14, fall: .2f);
        if (!isFree || !PictureWindow.IsEnlarged(w)) return;
        c.Icon("sailboat", w / 2 + 130, seaTop + 20, 84, shadow: 0);
        c.Parasol(w / 2 - 300, h - 70, 190, Palette.Coral);
        c.Sandcastle(w / 2 + 10, h - 60, 140);
        c.Icon("crab", w / 2 + 190, h - 34, 64);
        c.Palm(w / 2 + 390, h - 130, 200);
    }
}
