/*
 * Builds one player's cone and can animate its growth. The constructor sets up the finished tower
 * at once: a waffle, the scoops from the bottom up, a drip for larger shares of the best score,
 * and a column on top with the gift box and the score. Grow is optional and comes afterwards: it
 * hides the scoops that the constructor has stored, then brings them back one by one while the
 * column rises to its final place.
 */
namespace Zimoweave;

/// <summary>A player's cone in the parlour: the better the score, the more scoops are on it.</summary>
public sealed class ConeTower : Node
{
    private const int MaxScoops = 7;
    private const float ScoopPitch = 36, ConeHeight = 150;
    /// <summary>Cones with a smaller part of the best score don't drip.</summary>
    private const float MeltingParticleMinFill = .1f;
    private static readonly Color[] flavourColours =
        [new(0xFFFF9DBB), new(0xFFFFE9B8), new(0xFF8FDDB5), new(0xFFC3A3F5), new(0xFF9BD3FF)];

    private readonly List<Node> scoops = [];
    private readonly Node topPart;

    /// <param name="scoreFraction">The player's score as a part of the best score, from 0 to 1.</param>
    /// <param name="flavour">The flavour of the first scoop, as a number. The other flavours follow in order.</param>
    public ConeTower(Standing player, float scoreFraction, int flavour, RankBox? box)
    {
        Height = Length.Fill;
        Touchable = true;
        // A free seat gets a faint waffle here and an empty label below, so it shows no score.
        Add(new Waffle { Anchor = Place.Bottom, Opacity = player.IsFree ? .45f : 1 });
        // Any score above 0 earns at least one scoop: a fraction of .05 gives .35, which rounds to
        // 0 and is raised to 1. A fraction of 1 gives all 7.
        int scoopCount = scoreFraction <= 0 ? 0 : Math.Max(1, (int)MathF.Round(scoreFraction * MaxScoops));
        for (int i = 0; i < scoopCount; i++)
            scoops.Add(Add(new ConeScoop(flavour + i, isTop: i == scoopCount - 1)
            {
                Anchor = Place.Bottom, Offset = new(0, -ConeHeight - i * ScoopPitch), Origin = Place.Bottom,
            }));
        if (scoreFraction >= MeltingParticleMinFill)
            Add(new Drip(flavour) { Anchor = Place.Bottom, Offset = new(32, -ConeHeight + 10) });
        // This rests above the highest scoop, at 150 + 26 + 7 * 36 = 428 above the bottom for a
        // full tower. Box and score share one node so that Grow can move them together.
        topPart = Add(new Node
        {
            Anchor = Place.Bottom, Offset = new(0, -ConeHeight - 26 - scoopCount * ScoopPitch),
            Layout = Layout.Column(4),
            Children =
            [
                .. When(box != null, () => box!),
                new Label(player.IsFree ? "" : Numbers.Format(player.Score))
                {
                    FontSize = 50, Weight = 800, Colour = Palette.Paper, OutlineColour = new(0xB0406080),
                    OutlineWidth = 8,
                },
            ],
        });
    }

    /// <summary>Puts one scoop after another on the cone, and lifts the gift box with them.</summary>
    /// <param name="playsSound">True if the scoops make a sound. Of many cones that grow at once only one
    /// should.</param>
    public Steps Grow(bool playsSound)
    {
        if (scoops.Count == 0) yield break;
        // The column's rise is divided among the scoops, so it takes half a second whether there
        // is 1 scoop or 7.
        float secondsPerScoop = .5f / scoops.Count, towerHeight = scoops.Count * ScoopPitch;
        // Scoops are hidden and the column lowered before the first wait, or else the finished
        // tower would be visible until the popup has arrived.
        foreach (var scoop in scoops) scoop.Scale = 0;
        topPart.Translation = new(0, towerHeight);
        yield return PopupBase.ArrivalAround(this);
        foreach (var (i, scoop) in scoops.Index())
        {
            if (playsSound) AudioManager.Instance.PlaySoundWithIndex(AudioType.Ice_Scoop, i);
            scoop.GrowIn(.25f, overshoot: 2);
            // Each step lifts the column by one pitch. With 3 scoops it starts 108 too low, then
            // goes to 72, 36 and finally 0, the place that the constructor gave it.
            float from = towerHeight - i * ScoopPitch;
            yield return topPart.Tween(secondsPerScoop, t => topPart.Translation = new(0, from - ScoopPitch * t),
                Ease.InOut);
        }
    }

    /// <summary>
    /// Numbers past the last colour start again at the first: with 5 colours, 6 gives the same as
    /// 1. The number mustn't be negative.
    /// </summary>
    private static Color GetFlavourColour(int i) => flavourColours[i % flavourColours.Length];

    private sealed class Waffle : ClayPicture
    {
        public Waffle()
        {
            Width = 120;
            Height = ConeHeight + 8;
            Touchable = false;
        }

        protected override void Paint(ClayPen c)
        {
            using var cone = Polygon(10, V(10, 6), V(110, 6), V(60, ConeHeight + 4));
            c.Shape(cone, new(0xFFF0B25E), 12);
            c.DrawInside(cone, () =>
            {
                // The slanted lines begin and end well outside the cone so that the lattice covers
                // all of it; DrawInside cuts them off at its outline.
                for (int x = -120; x < 240; x += 26)
                {
                    c.Line(V(x, 0), V(x + 70, ConeHeight), 4, new Color(0x90C9803A));
                    c.Line(V(x + 70, 0), V(x, ConeHeight), 4, new Color(0x90C9803A));
                }
            });
            c.Block(4, 0, 112, 22, 11, new(0xFFF6C67C), 6);
        }
    }

    private sealed class ConeScoop : ClayPicture
    {
        private readonly int flavour;
        private readonly bool isTop;

        public ConeScoop(int flavour, bool isTop)
        {
            // Reduced here already, so that scoops of the same colour also have equal paint keys.
            this.flavour = flavour % flavourColours.Length;
            this.isTop = isTop;
            Width = 130;
            Height = 92;
            Touchable = false;
        }

        protected override object? PaintKey => (flavour, isTop);
        protected override void Paint(ClayPen c)
        {
            c.Shape(Union([Oval(65, 50, 54, 42), Disc(V(20, 76), 14), Disc(V(45, 80), 13), Disc(V(72, 79), 14),
                Disc(V(100, 77), 15)]), GetFlavourColour(flavour), 16);
            if (!isTop) return;
            Color ink = new(0xFF5B3A52);
            foreach (float x in (float[])[48, 82]) c.Dot(V(x, 46), 6, ink);
            c.Line(Arc(V(57, 56), V(65, 66), V(73, 56)), 4, ink);
        }
    }

    /// <summary>A drop that runs down the cone now and then.</summary>
    private sealed class Drip : AmbientNode
    {
        private readonly int flavour;

        public Drip(int flavour)
        {
            this.flavour = flavour % flavourColours.Length;
            Width = 14;
            Height = 22;
            Touchable = false;
            // A random start keeps the drops of neighbouring cones from falling in step.
            Time = App.Current.Random.NextSingle() * 3;
        }

        protected override void Animate()
        {
            // One round lasts 3, but the fall only 1.4 of it. The drop fades from progress .75, is
            // gone at 1, and stays invisible until the next round.
            float progress = Time % 3 / 1.4f;
            Translation = new(-14 * progress, 96 * progress * progress);
            Opacity = Math.Clamp(4 - 4 * progress, 0, 1);
        }

        protected override object? PaintKey => flavour;
        protected override void Paint(Pen pen) =>
            new ClayPen(pen, Light.Noon).Block(1, 0, 12, 22, 6, GetFlavourColour(flavour), 3);
    }
}
