namespace Zimoweave;

/// <summary>A summer sky over a deep sea. Nodes that stand in the water are added as children.</summary>
public sealed class EndlessSea : Node
{
    private readonly Node underwater, sky = new Sky { Order = -3 };
    private readonly Waves waves = new();

    public EndlessSea(float surface = 0)
    {
        Size = Length.Fill;
        Touchable = false;
        Clips = true;
        Add(sky);
        underwater = Add(new Node { Size = Length.Fill, Clips = true, Order = 1, Children = [new EndlessDepths()] });
        Add(waves).Order = 2;
        Surface = surface;
    }

    /// <summary>Without the sky, whatever lies behind this node is seen above the water.</summary>
    public bool HasSky { set => sky.Active = value; }

    /// <summary>
    /// The distance from the top to the water's surface. If it is negative, the waves leave the window, but the water
    /// still fills it down to the lower edge.
    /// </summary>
    public float Surface
    {
        get;
        set
        {
            field = value;
            waves.Translation = new(0, value);
            underwater.Translation = new(0, Math.Max(0, value));
        }
    }

    /// <summary>How deep the player looks: 0 is just below the surface, 1 is the dark, with other animals.</summary>
    public float ViewDepth
    {
        set => underwater.Children[0].Translation =
            new(0, -Math.Clamp(value, 0, 1) * (EndlessDepths.HeightFactor - 1) * ActualSize.Y);
    }

    private sealed class Sky : Node
    {
        private static readonly Fill noon = new(new(0xFF4FB0F2), new(0xFF9BDCFA), new(0xFFFFF3D2));

        public Sky() => Size = Length.Fill;

        protected override bool CanAppearLate => true;
        protected override object? PaintKey => typeof(Sky);
        protected override void Paint(Pen pen)
        {
            float w = ActualSize.X;
            pen.Box(new Rect(0, 0, w, ActualSize.Y), 0, new Color(0xFFFFF3D2));
            pen.Box(new Rect(0, 0, w, MathF.Min(ActualSize.Y, 1300)), 0, noon);
            var c = new ClayPen(pen, Light.Noon);
            c.Blur(Disc(V(w - 130, 250), 130), 50, new Color(0xA0FFF3B0));
            c.Shape(Disc(V(w - 130, 250), 62), Palette.Sun, 14);
            // The second cloud keeps clear of the title, which stands at the right in a wide window.
            var secondCloud = ActualSize.IsWide() ? (.57f, 210f, 184f) : (.86f, 470f, 184f);
            foreach (var (x, y, size) in new[] { (.1f, 330f, 230f), secondCloud, (.3f, 620f, 160f) })
                c.Cloud(size, Palette.Paper, V(w * x, y));
        }
    }
}
