namespace Zimoweave;

/// <summary>A bay where chests are washed ashore.</summary>
public sealed class ChestBeach : Node
{
    /// <summary>The parrot's place in a wide window, where it sits on the card.</summary>
    public static readonly Vector2 ParrotOffset = new(0, -104);

    private static readonly Fill sky = new(new(0xFF36B5B0), new(0xFF8FE3CF), new(0xFFFFF3CF));
    private static readonly Color sea = new(0xFF2FA7C4), foam = new(0xFFE9FBFF), sand = new(0xFFFFDD9B);

    public ChestBeach()
    {
        Size = Length.Fill;
        Touchable = false;
    }

    /// <summary>Creates a parrot that sits on the frame of the picture and waits for gold.</summary>
    public static Node MakeParrot() =>
        new Icon("parrot", 190) { Anchor = Place.TopLeft, Offset = new(-78, -92), Origin = Place.Bottom };

    /// <summary>
    /// The width that the player sees. In a wide window the picture is wider than that, and its things must lie in the
    /// visible part.
    /// </summary>
    private float VisibleWidth => Up<PictureWindow>()?.VisibleWidth ?? ActualSize.X;

    /// <summary>
    /// Where the largest thing on the beach stands, from 0 (at the left) to 1. It would hide the sun or the palm.
    /// </summary>
    public float LargestThing
    {
        get;
        set
        {
            if (Change(ref field, value)) RepaintSoon();
        }
    } = .5f;

    protected override object? PaintKey => (VisibleWidth, LargestThing);
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y, shore = h * .56f, left = (w - VisibleWidth) / 2, right = w - left;
        var c = new ClayPen(pen, Light.Noon);
        pen.Box(new Rect(0, 0, w, h), 0, sky);
        bool isMiddleHidden = LargestThing is > .2f and < .8f;
        var sun = V(left + VisibleWidth * (isMiddleHidden ? .24f : .5f), shore - 60);
        c.Blur(Disc(sun, 80), 34, new Color(0xC0FFF6C0));
        c.Dot(sun, 50, new(0xFFFFF0A8));
        c.Shape(RoundRect(-40, shore - 70, w + 80, 300), sea, 16, fall: .3f);
        foreach (var wave in Points("60,40 200,24 340,38 480,22 600,44"))
            c.Line(V(left + wave.X, shore - wave.Y), V(left + wave.X + 50, shore - wave.Y), 5, foam.Fade(.5f));
        if (PictureWindow.IsEnlarged(w)) DrawClouds(c, left, h);
        var beach = Curve(V(-60, h + 60), V(-60, shore + 10), V(w * .3f, shore - 16), V(w * .7f, shore + 14),
            V(w + 60, shore - 12), V(w + 60, h + 60));
        c.Flat(beach.Moved(0, -12), foam);
        c.Shape(beach, sand, 16, fall: .25f);
        float palm = LargestThing > .8f ? left + 85 : right - 85;
        c.Blur(Oval(palm, shore + 58, 74, 12), 10, c.Light.Shade.Fade(.35f));
        pen.Icon("palm-tree", Rect.Create(palm - 145, shore - 230, 290, 290));
        pen.Icon("crab", Rect.Create(left + 18, h - 66, 46, 46));
    }

    /// <summary>Adds clouds, because a wide window shows a lot of sky.</summary>
    private void DrawClouds(ClayPen c, float left, float height)
    {
        var white = SKColors.White.Fade(.85f);
        foreach (var (x, y, size) in new[] { (.2f, .13f, 150f), (.74f, .24f, 110f), (1.5f, .09f, 130f) })
            c.Cloud(size, white, V(left + VisibleWidth * x, height * y));
    }
}
