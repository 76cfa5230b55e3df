/*
 * Paints the backdrop in two layers: the cloth with its pattern, hem and cords, and above it the
 * lamps, whose brightness follows the running time. Both layers fill the table and work out the
 * cords from their own width with the same method, so the lamps hang on the painted cords only
 * while the two widths agree.
 */
namespace Zimoweave;

/// <summary>The background of the dice game: a velvet cloth with a golden hem, and strings of lamps above.</summary>
public sealed class DiceTable : Node
{
    private static readonly Color velvet = new(0xFF7A5FD8), darkVelvet = new(0xFF4C3AA6), gold = new(0xFFFFCF6B);
    private static readonly Color[] lamps = [new(0xFFFFD968), new(0xFFFF9C9C), new(0xFF8CE0C0), new(0xFF9CC8FF)];

    public DiceTable()
    {
        Size = Length.Fill;
        Touchable = false;
        Children = [new Tablecloth(), new Lamps()];
    }

    /// <summary>Returns the two cords on which the lamps hang. Together they reach from corner to corner.</summary>
    private static SKPath[] Cords(float w) =>
        [Arc(V(-20, 16), V(w * .27f, 190), V(w * .55f, -10)), Arc(V(w * .45f, -10), V(w * .76f, 210), V(w + 20, 24))];

    private sealed class Tablecloth : ClayPicture
    {
        protected override bool CanAppearLate => true;
        protected override void Paint(ClayPen c)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            c.Gradient(RoundRect(-20, -20, w + 40, h + 40), velvet.Lighter().Mix(velvet, .6f), velvet, darkVelvet);
            c.Blur(Oval(w * .5f, h * .08f, w * .6f, h * .16f), 110, new Color(0xFFFFC4E6).Fade(.5f));
            // Diamonds stand 90 apart, counted from the middle, and odd rows shift by 45. At a
            // width of 1080, i runs from 0 to 12 and an even row from x = 0 to 1080.
            for (int row = 0; row < h / 90; row++)
                for (int i = 0; i < w / 90 + 1; i++)
                    c.DrawAt(w / 2 + (i - (int)(w / 180)) * 90 + row % 2 * 45, 30 + row * 90, 34, () =>
                        c.Flat(Polygon(6, V(0, -30), V(22, 0), V(0, 30), V(-22, 0)), SKColors.White.Fade(.07f)));
            // The top and sides lie 60 outside the picture, so only the lower edge shows, 26 above
            // the bottom.
            var hem = RoundRect(-60, -60, w + 120, h + 34, 90);
            c.Line(hem.Moved(0, 5), 12, darkVelvet.Fade(.6f));
            c.Line(hem, 10, gold);
            c.Dashes(hem.Moved(0, -24), 5, gold.Fade(.7f), 2, 20);
            foreach (var cord in Cords(w)) c.Line(cord, 6, darkVelvet);
        }
    }

    /// <summary>The lamps on the cords. Each glows and dims at its own pace.</summary>
    private sealed class Lamps : AmbientNode
    {
        private List<Vector2> lampPositions = [];

        public Lamps() => Size = Length.Fill;

        /// <summary>
        /// The positions depend on the width, so each arrangement computes them again. Each cord's
        /// first point is skipped, as cords start outside the picture.
        /// </summary>
        protected override void OnArranged() =>
            lampPositions = [.. Cords(ActualSize.X).SelectMany(cord => cord.PointsEvery(104).Skip(1))
                .Select(lamp => lamp.Position + V(0, 16))];

        protected override void Draw(Pen pen)
        {
            for (int i = 0; i < lampPositions.Count; i++)
            {
                // Swings between .2 and 1. Lamps 0, 1 and 2 run at speeds 1.1, 1.4 and 1.7, and
                // lamp 3 at 1.1 again.
                float brightness = .6f + .4f * MathF.Sin(Time * (1.1f + i % 3 * .3f) + i * 2.1f);
                var colour = lamps[i % lamps.Length];
                pen.Circle(lampPositions[i], 34, colour.Fade(.16f * brightness));
                pen.Circle(lampPositions[i], 24, colour.Fade(.28f * brightness));
                // Drawn last to lie on top of both halos; its share of white runs from .33 to .65.
                pen.Circle(lampPositions[i], 13, colour.Mix(SKColors.White, .25f + .4f * brightness));
            }
        }
    }
}
