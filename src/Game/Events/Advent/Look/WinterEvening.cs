/*
 * Paints the surroundings of the house in three independent nodes: the sky, the landscape, and a
 * darkness that can be laid over the view. They share only the look, and its Sky needs at least
 * three colours, because the landscape reads the third. Sky and darkness fill their parent, while
 * the landscape gets its place from Show, which has to run before it has a useful size.
 */
namespace Zimoweave;

/// <summary>Sky, moon and stars behind the house.</summary>
internal sealed class EveningSky(AdventLook look) : Node
{
    protected override void OnEnter() => Size = Length.Fill;

    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, look.Light);
        float w = ActualSize.X, h = ActualSize.Y;
        c.Gradient(RoundRect(0, 0, w, h), look.Sky);
        // The places follow from the index and not from chance, so the stars stay put when the sky
        // is painted again. The remainder keeps them within the width and the upper 55% of the
        // height. Larger stars are also brighter: i % 4 sets both, from 1.8 at .3 to 4.8 at .84.
        for (int i = 0; i < 60; i++)
            c.Dot(V(i * 277.3f % w, i * 173.7f % (h * .55f)), 1.8f + i % 4, SKColors.White.Fade(.3f + .18f * (i % 4)));
        // The glow goes first, so that the moon lies sharp on top of it.
        c.Blur(Disc(V(w * .16f, 270), 120), 50, new Color(0xFFFFF0CE).Fade(.5f));
        c.Shape(Disc(V(w * .16f, 270), 62), new(0xFFFFF4D8), 16);
    }
}

/// <summary>The darkness around the window to which the camera has moved.</summary>
internal sealed class NightVignette : Node
{
    private readonly AdventLook look;

    public NightVignette(AdventLook look)
    {
        this.look = look;
        IgnoresLayout = true;
        Size = Length.Fill;
        Touchable = false;
        // Invisible at first. Nothing in this class raises the opacity, so whoever moves the
        // camera in has to do it.
        Opacity = 0;
    }

    protected override bool CanAppearLate => true;
    protected override void Paint(Pen pen)
    {
        var padding = Parent!.Padding;
        float w = ActualSize.X, h = ActualSize.Y;
        // The middle of the space inside the parent's padding, not of the screen. With a height of
        // 2000 and a padding of 300 above and 100 below, it is at 1100.
        SKPoint middle = new(w / 2, (padding.Top + h - padding.Bottom) / 2);
        var dark = look.Sky[0].Mix(SKColors.Black, .55f);
        // Clear up to a quarter of the radius, then darker towards the rim. Clamp keeps the .85
        // beyond the rim, so corners outside the circle stay dark too.
        using var shader = SKShader.CreateRadialGradient(middle, MathF.Max(w, h) * .6f,
            [dark.Fade(0), dark.Fade(.4f), dark.Fade(.85f)], [.25f, .62f, 1], SKShaderTileMode.Clamp);
        using var night = new SKPaint { Shader = shader, IsDither = true };
        pen.ReportArea(new Rect(0, 0, w, h));
        pen.Canvas.DrawRect(0, 0, w, h, night);
    }
}

/// <summary>
/// Snow, pines and distant roofs around the house. Uses the units of the house, and is as wide as the screen shows it.
/// </summary>
internal sealed class WinterGarden(AdventLook look) : Node
{
    private const float Top = 1200, Margin = 100;

    private static readonly (float X, float Y, float Size)[] houses =
    [
        (-520, 1560, 150), (-300, 1580, 180), (1400, 1550, 170), (1620, 1580, 150), (-60, 1590, 120),
        (1170, 1570, 130), (-980, 1570, 190), (-1200, 1590, 150), (-1500, 1570, 170), (1960, 1570, 180),
        (2190, 1590, 140), (2560, 1570, 190),
    ];
    /// <summary>
    /// Painted in this order, so a later pine covers an earlier one where they overlap.
    /// </summary>
    private static readonly (float X, float Y, float Size)[] pines =
    [
        (-640, 1660, 330), (-400, 1690, 400), (-180, 1650, 300), (30, 1690, 330), (1050, 1690, 360),
        (1250, 1660, 300), (1480, 1700, 420), (1720, 1680, 340), (-860, 1690, 440), (-1330, 1680, 360),
        (-1620, 1700, 450), (2060, 1690, 430), (2360, 1670, 330), (2690, 1700, 450),
    ];

    public void Show(Rect visibleArea)
    {
        // The margin widens the area on the left, right and bottom. The upper edge remains at Top,
        // whatever is visible.
        visibleArea.Inflate(Margin, Margin);
        Width = visibleArea.Width;
        Height = visibleArea.Bottom - Top;
        Offset = V(visibleArea.Left, Top);
    }

    protected override void OnEnter() => Anchor = Place.TopLeft;

    /// <summary>
    /// Paint changes no field, and takes its size from the pen and not from the node. Keep it that
    /// way as long as this is true.
    /// </summary>
    protected override bool IsPaintThreadSafe => true;
    protected override void Paint(Pen pen)
    {
        // The shapes reach from -4300 to 5400, far beyond the node, and have to be cut off at its
        // edges.
        pen.Canvas.ClipRect(new(0, 0, pen.Size.X, pen.Size.Y));
        // Puts AdventPlan.Middle at the middle of the node. The landscape lines up with the house
        // only if the area given to Show is centred there as well.
        pen.Canvas.Translate(pen.Size.X / 2 - AdventPlan.Middle, -Top);
        var c = new ClayPen(pen, look.Light);
        // Sky colour mixed into the snow makes the hills, and the houses that take half of it,
        // look far away.
        var distantColour = look.Snow.Mix(look.Sky[2], .55f);
        var hills = Blob("-4300,1460 -2300,1500 -1700,1440 -1000,1500 -500,1420 -100,1500 260,1440 700,1480 1100,1410 "
            + "1500,1470 2100,1500 2700,1430 3400,1500 5400,1450 5400,2800 -4300,2800");
        c.Shape(hills, distantColour, 24, .4f, .2f);
        foreach (var (x, y, size) in houses) c.Gable(x, y, size, look.Wall.Mix(distantColour, .5f), look.Snow);
        foreach (var (x, y, size) in pines) DrawSnowyPine(c, x, y, size);
        var snowAtHouse = Blob("-4300,1750 -2300,1720 -1000,1760 -300,1690 200,1720 540,1700 880,1722 1400,1690 "
            + "2100,1760 3400,1700 5400,1750 5400,2800 -4300,2800");
        // From here on, layers of snow are painted from back to front, each starting lower than
        // the one before.
        c.Shape(snowAtHouse, look.Snow, 40, .8f, .28f);
        c.Blur(Oval(560, 1770, 470, 46), 20, look.Light.Shade.Fade(.4f));
        var snowInFront = Blob("-4300,1990 -2300,1950 -1000,1990 -500,1930 -60,1960 420,2010 980,1940 1500,1920 "
            + "2100,1990 3400,1930 5400,1980 5400,2800 -4300,2800");
        c.Shape(snowInFront, look.Snow, 34, .9f, .2f);
        var nearestSnow = Blob("-4300,2150 -2300,2100 -1000,2160 -400,2190 200,2120 700,2090 1250,2170 2100,2120 "
            + "3400,2180 5400,2120 5400,2800 -4300,2800");
        c.Shape(nearestSnow, look.Snow, 34, .9f, .2f);
    }

    private void DrawSnowyPine(ClayPen c, float x, float y, float size)
    {
        c.Pine(x, y, size, new(0xFF3C6E86));
        c.DrawAt(x, y, size, () =>
        {
            for (int tier = 0; tier < 3; tier++)
            {
                // The caps get narrower upwards, 23, 18 and 13, with lower edges at -30, -54 and
                // -78. A cap is 27 high and the next starts 24 higher, so they just meet.
                float half = 23 - 5 * tier, bottom = -30 - 24 * tier;
                var snow = Blob(V(0, bottom - 27), V(half * .8f, bottom - 4), V(half * .3f, bottom - 9),
                    V(0, bottom - 2), V(-half * .4f, bottom - 8), V(-half * .8f, bottom - 3));
                c.Shape(snow, look.Snow, 4);
            }
        });
    }
}
