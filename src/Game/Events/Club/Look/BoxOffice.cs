using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The little box office of the club: Zimo sells tickets under a ring of bulbs.</summary>
public sealed class BoxOffice : Node
{
    /// <summary>
    /// The size of the box office, and the height down to its desk. Below that the tickets may lie in front of it.
    /// </summary>
    public const float Wide = 860, Tall = 760, VisibleHeight = 600;
    private const float DeskTop = 560;

    public BoxOffice()
    {
        (Width, Height) = (Wide, Tall);
        var seller = new Zimo(330) { Anchor = Place.TopLeft, Pivot = Zimo.Feet, Offset = V(Wide / 2, DeskTop + 40) };
        seller.Play(ZimoAct.Idle);
        Children = [new Booth(), seller, new Counter(), new Awning(), new Bulbs(), Window];
    }

    /// <summary>The window in which Zimo is seen. Tutorials light it up.</summary>
    public Node Window { get; } = new()
    {
        Anchor = Place.TopLeft, Offset = V(120, 246), Width = Wide - 240, Height = DeskTop - 190, Touchable = false,
    };

    private static readonly Color[] cloth = [new(0xFFE0436A), new(0xFFE84E68), new(0xFFF05C68)];
    private static readonly Color red = new(0xFFF0675F), cream = new(0xFFFFF3DC), gold = new(0xFFFFC24A);
    private static SKPath SignShape => Blob(V(170, 178), V(176, 92), V(290, 66), V(Wide / 2, 22), V(Wide - 290, 66),
        V(Wide - 176, 92), V(Wide - 170, 178), V(Wide / 2, 190));

    private sealed class Booth : ClayPicture
    {
        protected override void Paint(ClayPen c)
        {
            c.Blur(Oval(Wide / 2 + 20, Tall - 6, 400, 40), 18, new Color(0xFF0E3F55).Fade(.5f));
            c.Shape(RoundRect(90, 150, Wide - 180, Tall - 160, 30), red, 26, fall: .3f);
            var window = RoundRect(180, 250, Wide - 360, DeskTop - 250, 40);
            c.Shape(window.Thickened(30), gold, 10);
            c.Gradient(window, new(0xFF7C3A86), new(0xFFB9558A), new(0xFFFFB27A));
            c.Inside(window, () =>
            {
                c.Blur(Disc(V(Wide / 2, 430), 120), 50, new Color(0xFFFFE9A8).Fade(.75f));
                foreach (int s in new[] { -1, 1 })
                    for (int fold = 0; fold < 3; fold++)
                        c.Shape(Blob(V(0, 200), V(44, 220), V(36, 380), V(54 - fold * 12, 600), V(-20, 600),
                            V(-20, 300))
                            .Moved(Wide / 2 + s * (250 - fold * 36) - 18, 0), cloth[fold], 10);
            });
        }
    }

    private sealed class Counter : ClayPicture
    {
        protected override void Paint(ClayPen c)
        {
            c.Shape(RoundRect(90, DeskTop + 20, Wide - 180, Tall - DeskTop - 30, 26), red, 20, fall: .35f);
            for (int i = 0; i < 5; i++)
            {
                bool even = i % 2 == 0;
                c.Shape(RoundRect(134 + i * 122, DeskTop + 66, 104, Tall - DeskTop - 110, 22),
                    even ? cream : new(0xFFFFCF87), 8);
                c.DrawAt(186 + i * 122, DeskTop + 112, 52, () => c.Flat(Star(56), red.Fade(even ? .85f : .4f)));
            }
            c.Blur(RoundRect(70, DeskTop + 30, Wide - 140, 34, 16), 9, new Color(0xFF7A1F45).Fade(.4f));
            c.Shape(RoundRect(56, DeskTop - 12, Wide - 112, 56, 26), cream, 14);
            c.Icon("bellhop-bell", 640, DeskTop + 2, 96, 30);
            c.Icon("popcorn", 232, DeskTop + 4, 118, 30);
        }
    }

    private sealed class Awning : ClayPicture
    {
        protected override void Paint(ClayPen c)
        {
            c.Blur(RoundRect(70, 250, Wide - 140, 40, 20), 14, new Color(0xFF5A1440).Fade(.45f));
            const int stripes = 9;
            for (int i = 0; i < stripes; i++)
            {
                float top = 100 + i * (Wide - 200f) / stripes, foot = 50 + i * (Wide - 100f) / stripes;
                float wide = (Wide - 200f) / stripes, low = (Wide - 100f) / stripes;
                var cloth = Union([Polygon(2, V(top, 170), V(top + wide, 170), V(foot + low, 256), V(foot, 256)),
                    RoundRect(foot, 236, low, 52, low * .4f)]);
                c.Shape(cloth, i % 2 == 0 ? cream : red, 10);
            }
            c.Shape(SignShape.Thickened(26), gold, 12);
            c.Shape(SignShape, new(0xFF3D4FB8), 14, fall: .3f);
            c.Icon("ticket", Wide / 2, 164, 128, 0);
            foreach (int s in new[] { -1, 1 })
                c.DrawAt(Wide / 2 + s * 140, 124, 58, () => c.Shape(Star(56), gold, 14, .9f));
        }
    }

    /// <summary>Light runs round the sign, bulb after bulb.</summary>
    private sealed class Bulbs : AmbientNode
    {
        private static readonly Color off = new(0xFFFFE2A0), on = new(0xFFFFFFF0), halo = new(0xFFFFF3A8);
        private readonly List<Vector2> places =
            [.. SignShape.Thickened(13).PointsEvery(46).Select(bulb => bulb.At).SkipLast(1)];

        public Bulbs()
        {
            Width = Length.Fill;
            Height = Length.Fill;
            Touchable = false;
        }

        protected override void Animate() => Redraw();
        protected override void Draw(Pen pen)
        {
            for (int i = 0; i < places.Count; i++)
            {
                float lit = MathF.Pow(.5f + .5f * MathF.Sin(Time * 4 - i * MathF.Tau / 4), 2);
                pen.Circle(places[i], 12 + 8 * lit, halo.Fade(.45f * lit));
                pen.Circle(places[i], 8.5f, off.Mix(on, lit));
            }
        }
    }
}
