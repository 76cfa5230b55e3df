/*
 * Builds a ticket booth as a stack of nodes in one fixed space of 860 by 760, with its middle at x
 * = 430. The constructor stacks the back wall with its window, the seller, the desk, the awning
 * with the sign, and the bulbs. Later pictures cover parts of earlier ones, so the numbers in one
 * nested class rely on those in the others. DeskTop ties the window, seller and desk together, and
 * SignShape is shared by the awning and the bulbs, which work out their light from Time at each
 * draw.
 */
namespace Zimoweave;

/// <summary>The little box office of the club: Zimo sells tickets under a ring of bulbs.</summary>
public sealed class BoxOffice : Node
{
    /// <summary>
    /// The size of the box office, and the height down to its desk. Below that the tickets may lie in front of it.
    /// </summary>
    public const float FullWidth = 860, FullHeight = 760, VisibleHeight = 600;
    private const float DeskTop = 560;

    /// <summary>
    /// One colour for each fold of a curtain, from the outer fold to the inner one. Painting a
    /// fourth fold needs a fourth entry.
    /// </summary>
    private static readonly Color[] cloth = [new(0xFFE0436A), new(0xFFE84E68), new(0xFFF05C68)];
    private static readonly Color red = new(0xFFF0675F), cream = new(0xFFFFF3DC), gold = new(0xFFFFC24A);

    public BoxOffice()
    {
        Width = FullWidth;
        Height = FullHeight;
        var seller = new Zimo(330)
        {
            Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = V(FullWidth / 2, DeskTop + 40),
        };
        seller.Play(ZimoAct.Idle);
        // The order matters: the seller's feet are at y = 600, below the desk's upper edge at 548,
        // so the desk must come after him to hide them.
        Children = [new Booth(), seller, new Desk(), new Awning(), new Bulbs(), Window];
    }

    /// <summary>The window in which Zimo is seen. Tutorials light it up.</summary>
    public Node Window { get; } = new()
    {
        Anchor = Place.TopLeft, Offset = V(120, 246), Width = FullWidth - 240, Height = DeskTop - 190,
        Touchable = false,
    };

    /// <summary>
    /// The outline mirrors itself about x = 430. Each read builds a new path, so a caller that
    /// needs it often should keep the result.
    /// </summary>
    private static SKPath SignShape => Blob(V(170, 178), V(176, 92), V(290, 66), V(FullWidth / 2, 22),
        V(FullWidth - 290, 66), V(FullWidth - 176, 92), V(FullWidth - 170, 178), V(FullWidth / 2, 190));

    private sealed class Booth : ClayPicture
    {
        protected override void Paint(ClayPen c)
        {
            c.Blur(Oval(FullWidth / 2 + 20, FullHeight - 6, 400, 40), 18, new Color(0xFF0E3F55).Fade(.5f));
            c.Shape(RoundRect(90, 150, FullWidth - 180, FullHeight - 160, 30), red, 26, fall: .3f);
            var window = RoundRect(180, 250, FullWidth - 360, DeskTop - 250, 40);
            c.Shape(window.Thickened(30), gold, 10);
            c.Gradient(window, new(0xFF7C3A86), new(0xFFB9558A), new(0xFFFFB27A));
            // The curtains reach down to y = 600 but the window ends at 560, so they are clipped
            // to it, as is the glow.
            c.DrawInside(window, () =>
            {
                c.Blur(Disc(V(FullWidth / 2, 430), 120), 50, new Color(0xFFFFE9A8).Fade(.75f));
                foreach (int side in new[] { -1, 1 })
                    for (int fold = 0; fold < 3; fold++)
                    {
                        var curtain = Blob(V(0, 200), V(44, 220), V(36, 380), V(54 - fold * 12, 600), V(-20, 600),
                            V(-20, 300));
                        // Each fold moves 36 towards the middle and overlaps the one before: the
                        // left ones start from x = 162, 198 and 234, the right ones from 662, 626
                        // and 590.
                        c.Shape(curtain.Moved(FullWidth / 2 + side * (250 - fold * 36) - 18, 0), cloth[fold], 10);
                    }
            });
        }
    }

    private sealed class Desk : ClayPicture
    {
        protected override void Paint(ClayPen c)
        {
            c.Shape(RoundRect(90, DeskTop + 20, FullWidth - 180, FullHeight - DeskTop - 30, 26), red, 20, fall: .35f);
            for (int i = 0; i < 5; i++)
            {
                bool isEven = i % 2 == 0;
                // Five panels of 104 with gaps of 18 reach from x = 134 to 726, which leaves 44 at
                // both ends of the desk's front. The stars use 186, the middle of the first panel,
                // with the same step.
                c.Shape(RoundRect(134 + i * 122, DeskTop + 66, 104, FullHeight - DeskTop - 110, 22),
                    isEven ? cream : new(0xFFFFCF87), 8);
                c.DrawAt(186 + i * 122, DeskTop + 112, 52, () => c.Flat(Star(56), red.Fade(isEven ? .85f : .4f)));
            }
            // The shadow comes before the desk's top, which then covers its upper part and leaves
            // the rest on the front.
            c.Blur(RoundRect(70, DeskTop + 30, FullWidth - 140, 34, 16), 9, new Color(0xFF7A1F45).Fade(.4f));
            c.Shape(RoundRect(56, DeskTop - 12, FullWidth - 112, 56, 26), cream, 14);
            c.Icon("bellhop-bell", 640, DeskTop + 2, 96, shadow: 30);
            c.Icon("popcorn", 232, DeskTop + 4, 118, shadow: 30);
        }
    }

    private sealed class Awning : ClayPicture
    {
        protected override void Paint(ClayPen c)
        {
            c.Blur(RoundRect(70, 250, FullWidth - 140, 40, 20), 14, new Color(0xFF5A1440).Fade(.45f));
            // An odd number puts a cream stripe in the middle and at both ends.
            const int stripes = 9;
            const float topWidth = (FullWidth - 200) / stripes, bottomWidth = (FullWidth - 100) / stripes;
            for (int i = 0; i < stripes; i++)
            {
                float topLeft = 100 + i * (FullWidth - 200) / stripes;
                float bottomLeft = 50 + i * (FullWidth - 100) / stripes;
                var stripe = Polygon(2, V(topLeft, 170), V(topLeft + topWidth, 170), V(bottomLeft + bottomWidth, 256),
                    V(bottomLeft, 256));
                // The scallop starts 20 above the lower edge of its stripe, so that their union
                // has no gap.
                var scallop = RoundRect(bottomLeft, 236, bottomWidth, 52, bottomWidth * .4f);
                c.Shape(Union([stripe, scallop]), i % 2 == 0 ? cream : red, 10);
            }
            c.Shape(SignShape.Thickened(26), gold, 12);
            c.Shape(SignShape, new(0xFF3D4FB8), 14, fall: .3f);
            c.Icon("ticket", FullWidth / 2, 164, 128, shadow: 0);
            foreach (int side in new[] { -1, 1 })
                c.DrawAt(FullWidth / 2 + side * 140, 124, 58, () => c.Shape(Star(56), gold, 14, .9f));
        }
    }

    /// <summary>Light runs round the sign, bulb after bulb.</summary>
    private sealed class Bulbs : AmbientNode
    {
        private static readonly Color off = new(0xFFFFE2A0), on = new(0xFFFFFFF0), halo = new(0xFFFFF3A8);
        /// <summary>
        /// Thickened by 13, half of the 26 used for the gold shape, the path runs within the rim
        /// that shows round the sign. The path is closed, so the last point is left out to keep it
        /// from crowding the first.
        /// </summary>
        private readonly List<Vector2> bulbPositions =
            [.. SignShape.Thickened(13).PointsEvery(46).Select(bulb => bulb.Position).SkipLast(1)];

        public Bulbs()
        {
            Size = Length.Fill;
            Touchable = false;
        }

        protected override void Draw(Pen pen)
        {
            for (int i = 0; i < bulbPositions.Count; i++)
            {
                // The sine is brought into 0 to 1, and squaring it shortens the bright phase. Each
                // bulb lags a quarter turn behind the one before, so every fourth bulb is in step:
                // at Time 0, bulbs 0 to 3 have .25, 0, .25 and 1.
                float brightness = MathF.Pow(.5f + .5f * MathF.Sin(Time * 4 - i * MathF.Tau / 4), 2);
                pen.Circle(bulbPositions[i], 12 + 8 * brightness, halo.Fade(.45f * brightness));
                pen.Circle(bulbPositions[i], 8.5f, off.Mix(on, brightness));
            }
        }
    }
}
