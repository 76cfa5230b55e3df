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

    /// <summary>True if there is room for more things on the beach, because it fills a wide window.</summary>
    private bool ShowsThings => isFree && Up<PictureWindow>() is { Placement: PicturePosition.OnScreen };

    protected override object? PaintKey => (isFree, ShowsThings);
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y, seaTop = h - 330, sunX = w - 120, boatX = 130;
        if (PictureWindow.IsEnlarged(w)) sunX = w / 2 + 300;
        if (PictureWindow.IsEnlarged(w) && isFree)
        {
            seaTop = h - IceCreamsDemo.CoveredHeight - (ShowsThings ? 260 : 14);
            sunX = w / 2 + 170;
            boatX = w / 2 - 110;
        }
        var sun = V(sunX, MathF.Min(190, seaTop - 70));
        pen.Box(new Rect(0, 0, w, h), 0, new Fill(new(0xFF74CBF7), new(0xFFBDEBFB), new(0xFFFFF0CF)));
        pen.Box(new Rect(0, seaTop, w, h), 0, new Fill(new(0xFF4FB9E8), new(0xFF8ADDEB)));
        var c = new ClayPen(pen, Light.Noon);
        c.Blur(Disc(sun, 70), 30, new Color(0xB0FFF3B0));
        c.Shape(Disc(sun, 48), Palette.Sun, 12);
        for (float x = 30; x < w; x += 170)
            c.Line(Arc(V(x, seaTop + 34), V(x + 30, seaTop + 22), V(x + 60, seaTop + 34)), 6, new Color(0x90FFFFFF));
        c.Icon("sailboat", boatX, seaTop + 12, 100, shadow: 0);
        c.Shape(Curve(V(-40, h), V(-40, seaTop + 92), V(w * .4f, seaTop + 70), V(w + 40, seaTop + 104),
            V(w + 40, h)), new(0xFFFCE2A8), 14, fall: .2f);
        if (ShowsThings) DrawThings(c, w / 2, seaTop);
    }

    /// <summary>Draws what stands on the beach.</summary>
    private static void DrawThings(ClayPen c, float middle, float seaTop)
    {
        c.Parasol(middle - 270, seaTop + 216, 190, Palette.Coral);
        c.Sandcastle(middle + 10, seaTop + 222, 140);
        c.Palm(middle + 340, seaTop + 200, 230);
    }
}
