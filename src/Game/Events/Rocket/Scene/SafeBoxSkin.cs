/*
 * Builds a safe from three layers: the body with its dark inside, a glow, and the door in front.
 * The owner sets Opening, which turns and narrows the door and lets the glow swell and fade on the
 * way. Body and door are painted in shades of the one metal that the tier selects.
 */
namespace Zimoweave;

/// <summary>A safe of bronze, silver or gold, with a door that can swing open.</summary>
public sealed class SafeBoxSkin : Node
{
    public const float Side = 240;
    private static readonly Color[] metals = [new(0xFFE2A071), new(0xFFC3CCE4), new(0xFFFFCB45)];
    private readonly Door door;
    private readonly Node glow = new Glow { Opacity = 0 };

    public SafeBoxSkin(int tier)
    {
        // Tiers count from 0, and those out of range get the nearest metal: -1 gives the first, 5
        // the last.
        var metal = metals[Math.Clamp(tier, 0, metals.Length - 1)];
        Size = Side;
        Children = [new Body(metal), glow, door = new Door(metal)];
    }

    /// <summary>How far the safe is open: 0 for closed, 1 for open and empty.</summary>
    public float Opening
    {
        set
        {
            door.Opening = value;
            // The glow is strongest half open, as sin(.5 * pi) = 1, and dark at both ends. From 1
            // on it is set to 0 outright, since the sine would turn negative there.
            glow.Opacity = value < 1 ? MathF.Sin(value * MathF.PI) : 0;
        }
    }

    private sealed class Body(Color metal) : ClayPicture
    {
        protected override object? PaintKey => metal;
        protected override void Paint(ClayPen c)
        {
            // The feet come first, so that the body covers their upper ends.
            foreach (float x in new[] { 36f, 164f }) c.Block(x, 208, 40, 30, 10, metal.Darker(), 5);
            c.Block(8, 14, 224, 206, 44, metal, 16);
            c.Shape(RoundRect(38, 42, 164, 150, 26), metal.Darker().Mix(Palette.Ink, .45f), 12, shine: .1f);
        }
    }

    private sealed class Glow : Node
    {
        public Glow() => Size = Length.Fill;

        protected override void Draw(Pen pen)
        {
            // Four see-through discs with radii 130, 104, 78 and 52 lie on each other, which makes
            // the middle brightest.
            for (int i = 0; i < 4; i++) pen.Circle(ActualSize / 2, 130 - 26 * i, new Color(0x50FFF3B0));
        }
    }

    private sealed class Door : ClayPicture
    {
        /// <summary>
        /// The closed door overlaps the dark inside, painted by Body, by 4 on each side: 34 to 206
        /// across against 38 to 202.
        /// </summary>
        private const float Left = 34, Top = 38, FullWidth = 172, FullHeight = 158;
        private readonly Color metal;
        private float opening;

        public Door(Color metal)
        {
            this.metal = metal;
            Width = FullWidth;
            Height = FullHeight;
            Anchor = Place.TopLeft;
            Offset = V(Left, Top);
            Origin = V(0, .5f);
        }

        /// <summary>How far the door is open, from 0 to 1. The hinges are on its left.</summary>
        public float Opening
        {
            set
            {
                if (opening == value) return;
                opening = value;
                Repaint();
            }
        }

        /// <summary>
        /// Both values shape the picture, so both belong in the key.
        /// </summary>
        protected override object? PaintKey => (metal, opening);
        protected override void Paint(ClayPen c)
        {
            // An open door is seen from the side, so everything on it looks narrower.
            float narrowing = MathF.Max(.16f, MathF.Cos(opening * 1.45f));
            c.Shape(RoundRect(0, 0, FullWidth * narrowing, FullHeight, 24 * narrowing), metal.Lighter(), 10);
            // From an opening of about .84 the door is too narrow for its wheel, and only the slab
            // is drawn.
            if (narrowing < .35f) return;
            var middle = V(FullWidth * narrowing / 2, FullHeight / 2);
            c.Shape(Oval(middle.X, middle.Y, 42 * narrowing, 42), metal, 8);
            for (int i = 0; i < 3; i++)
            {
                // Three lines through the middle, 60 degrees apart, make six spokes. The wheel
                // turns by 6 radians, almost a full turn, while the door opens.
                float angle = i * MathF.PI / 3 + opening * 6;
                var spoke = V(MathF.Cos(angle) * 54 * narrowing, MathF.Sin(angle) * 54);
                c.Line(Polyline(middle - spoke, middle + spoke), 13, metal.Darker());
            }
            c.Shape(Oval(middle.X, middle.Y, 17 * narrowing, 17), metal.Lighter(), 4);
        }
    }
}
