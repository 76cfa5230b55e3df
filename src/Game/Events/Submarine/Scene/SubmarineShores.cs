/*
 * Paints the two ends of the climb, which SubmarineScene puts below and above the towers.
 * SubmarineGround is a single picture, layered from the far sand to the icons in front.
 * SubmarineSurface stacks three children: the sky, a fading strip of water that hangs below its
 * lower edge, and the waves across the seam. Horizontal places are mostly shares of the width, so
 * both stretch with the window, while heights are fixed.
 */
namespace Zimoweave;

/// <summary>The sea floor, where every climb begins.</summary>
public sealed class SubmarineGround : ClayPicture
{
    private static readonly Color sand = new(0xFF8D8BE0), farSand = new(0xFF5B5FB8), weed = new(0xFF3FA58E);

    public SubmarineGround()
    {
        Width = Length.Fill;
        Height = ClimbColumn.GroundDepth;
        Anchor = Place.TopLeft;
    }

    private static bool IsLow => App.Current.ScreenSize.IsLow();

    protected override bool CanAppearLate => true;
    /// <summary>
    /// Paint moves the chest in a low window, so the picture has to change with this value.
    /// </summary>
    protected override object? PaintKey => IsLow;
    protected override void Paint(ClayPen clay)
    {
        // The sand runs 80 units past both sides and 60 below the ground's depth, which keeps the
        // rounded clay edges out of the picture.
        float w = ActualSize.X, bottom = ClimbColumn.GroundDepth + 60;
        clay.Shape(Curve(V(-80, bottom), V(-70, -60), V(w * .2f, -30), V(w * .55f, -130), V(w * .85f, -170),
            V(w + 70, -90), V(w + 80, bottom)), farSand, 24, fall: .2f);
        for (int i = 0; i < 5; i++)
        {
            // The remainder makes the heights look irregular but keeps them the same at each
            // repaint: 150, 211, 272, 203 and 264. The stems start at y = 60, and the front sand,
            // drawn after them, covers their feet.
            float x = w * (.46f + .12f * i), height = 150 + i * 61 % 130;
            var stem =
                Curve(V(x, 60), V(x + 22, 60 - height * .4f), V(x - 14, 60 - height * .75f), V(x + 12, 60 - height));
            clay.Line(stem, 22, i % 2 == 0 ? weed : weed.Lighter());
        }
        clay.Shape(Curve(V(-80, bottom), V(-70, 20), V(w * .25f, 0), V(w * .6f, 40), V(w + 70, -10),
            V(w + 80, bottom)), sand, 26, fall: .2f);
        // In a low window the button hides most of the sea floor, so the treasure chest stands further back.
        var chest = (.74f, 120f, 170f);
        // A negative y is further up, so the chest moves from 120 to -118, onto the far sand, and
        // shrinks from 170 to 140.
        if (IsLow) chest = (w > WindowShape.HalfScreen ? .61f : .46f, -118, 140);
        foreach (var (icon, (x, y, size)) in new[] { ("coral", (.93f, 40f, 210f)), ("coral", (.05f, 70f, 150f)),
            ("treasure-chest", chest), ("spiral-shell", (.52f, 130f, 90f)), ("crab", (.42f, 150f, 100f)) })
            clay.Icon(icon, w * x, y, size);
    }
}

/// <summary>The sea's surface above the last tower, with waves, the sun and a harbour.</summary>
public sealed class SubmarineSurface : Node
{
    public const float FullHeight = 1900;
    private static readonly Color sea = new(0xFF57C7EC), foam = new(0xFF9DE5F7);

    public SubmarineSurface()
    {
        Width = Length.Fill;
        Height = FullHeight;
        Anchor = Place.TopLeft;
        Children =
        [
            new Sky(), new Shallows(),
            new Waves(sea, foam) { Anchor = Place.BottomLeft, Pivot = Place.BottomLeft, Offset = V(0, 30) },
        ];
    }

    /// <summary>A gradient from the colour of the waves to the colour of the water below.</summary>
    private sealed class Shallows : Node
    {
        /// <summary>
        /// With its top on the parent's lower edge, this strip lies wholly below the surface node.
        /// It fades to nothing, so the backdrop shows through further down.
        /// </summary>
        public Shallows()
        {
            Width = Length.Fill;
            Height = 260;
            Anchor = Place.BottomLeft;
            Pivot = Place.TopLeft;
        }

        protected override object? PaintKey => typeof(Shallows);
        /// <summary>
        /// Starts at 29 because the waves reach down to 30: the overlap of one unit hides the seam,
        /// and both use the same sea colour.
        /// </summary>
        protected override void Paint(Pen pen) =>
            pen.Box(new Rect(0, 29, ActualSize.X, ActualSize.Y), 0, new Fill(sea, sea.Fade(.5f), sea.Fade(0)));
    }

    private sealed class Sky : Node
    {
        private static readonly Fill noon = new(new(0xFF4FB0F2), new(0xFF9BDCFA), new(0xFFFFF3D2));

        public Sky() => Size = Length.Fill;

        protected override bool CanAppearLate => true;
        protected override object? PaintKey => typeof(Sky);
        protected override void Paint(Pen pen)
        {
            // The sea line is the node's lower edge, so the sun, clouds and island are measured
            // upwards from it. The sun's middle, for example, is at 1900 - 420 = 1480.
            float w = ActualSize.X, seaY = ActualSize.Y;
            pen.Box(new Rect(0, 0, w, seaY), 0, noon);
            var clay = new ClayPen(pen, Light.Noon);
            clay.Blur(Disc(V(w * .8f, seaY - 420), 150), 50, new Color(0xA0FFF3B0));
            clay.Shape(Disc(V(w * .8f, seaY - 420), 74), Palette.Sun, 16);
            foreach (var (x, up, size) in new[] { (.16f, 470f, 250f), (.55f, 640f, 200f) })
                clay.Cloud(size, Palette.Paper, V(w * x, seaY - up));
            // The island's foot lies 8 units below the sea line, so no sky shows under it.
            clay.Shape(Curve(V(-60, seaY + 8), V(-50, seaY - 60), V(w * .14f, seaY - 110), V(w * .34f, seaY - 50),
                V(w * .42f, seaY + 8)), new(0xFF7ECB6B), 18, fall: .2f);
            clay.Icon("palm-tree", w * .2f, seaY - 70, 230);
            clay.Icon("house", w * .08f, seaY - 70, 150);
        }
    }
}
