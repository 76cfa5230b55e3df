using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A bay where chests are washed ashore.</summary>
public sealed class ChestBeach : Node
{
    private static readonly Fill sky = new(new(0xFF36B5B0), new(0xFF8FE3CF), new(0xFFFFF3CF));
    private static readonly Color sea = new(0xFF2FA7C4), foam = new(0xFFE9FBFF), sand = new(0xFFFFDD9B);

    public ChestBeach() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    /// <summary>In a wide window it sits on the card.</summary>
    public static readonly Vector2 Perch = new(0, -104);

    /// <summary>It sits on the frame, and waits for gold.</summary>
    public static Node Parrot() =>
        new Icon("parrot", 190) { Anchor = Place.TopLeft, Offset = new(-78, -92), Origin = Place.Bottom };

    protected override object? PaintKey => typeof(ChestBeach);
    protected override void Paint(Pen pen)
    {
        float w = Extent.X, h = Extent.Y, shore = h * .56f;
        var clay = new Clay(pen, Light.Noon);
        pen.Box(new Rect(0, 0, w, h), 0, sky);
        clay.Blur(Disc(V(w * .24f, shore - 60), 80), 34, new Color(0xC0FFF6C0));
        clay.Dot(V(w * .24f, shore - 60), 50, new(0xFFFFF0A8));
        clay.Form(Slab(-40, shore - 70, w + 80, 300), sea, 16, fall: .3f);
        foreach (var at in Points("60,40 200,24 340,38 480,22 600,44"))
            clay.Line(V(at.X, shore - at.Y), V(at.X + 50, shore - at.Y), 5, foam.Fade(.5f));
        var beach = Curve(V(-60, h + 60), V(-60, shore + 10), V(w * .3f, shore - 16), V(w * .7f, shore + 14),
            V(w + 60, shore - 12), V(w + 60, h + 60));
        clay.Flat(beach.Moved(0, -12), foam);
        clay.Form(beach, sand, 16, fall: .25f);
        pen.Icon("palm-tree", Rect.Create(w - 230, shore - 264, 290, 290));
        pen.Icon("crab", Rect.Create(10, h - 62, 54, 54));
        pen.Icon("spiral-shell", Rect.Create(w * .43f, shore + 26, 46, 46));
    }
}
