/*
 * Paints hats as layers of clay shapes: y grows downwards from the brim, and later shapes cover
 * earlier ones, so the order of the calls matters. DrawInside keeps bands, stripes and scales
 * within a hat's outline. Leaves and Daisies hand Wreath a callback and get the points along the
 * head from it, while Laurel works out its own. The hats table makes the hats available by name;
 * Wreath, Leaf and Blossom only help to draw them.
 */
namespace Zimoweave;

// Hats for spring to autumn, and wreaths.
public static partial class Hats
{
    private static void Sprout(ClayPen c)
    {
        c.Shape(Arc(V(0, 2), V(-6, -40), V(2, -66)).Thickened(12, line: true), green, 4);
        c.Shape(Blob("2,-60 -24,-100 -72,-104 -66,-66 -28,-50"), green, 11);
        c.Shape(Blob("2,-62 20,-110 76,-126 78,-80 36,-56"), green.Lighter(), 11);
        // The mound comes last, because it hides the foot of the stem.
        c.Shape(Oval(0, 4, 36, 14), Materials.Bark, 6);
    }

    private static void Straw(ClayPen c)
    {
        var crown = Blob("-58,2 -54,-50 -26,-74 26,-74 54,-50 58,2 0,12");
        c.Shape(Oval(0, 4, 124, 28), straw, 11);
        c.Line(Oval(0, 4, 104, 20), 3, straw.Darker().Fade(.5f));
        c.Shape(crown, straw, 15);
        // The band reaches from -70 to 70, wider than the crown, so that it has no visible ends.
        c.DrawInside(crown, () => c.Shape(Blob("-70,-28 0,-16 70,-28 70,0 0,14 -70,0"), red, 6));
        Blossom(c, V(46, -8), 19, Materials.White);
    }

    /// <summary>A tall hat for a parade.</summary>
    private static void Stripes(ClayPen c)
    {
        var crown = Polygon(10, V(-62, -116), V(62, -116), V(50, 6), V(-50, 6));
        c.Shape(Oval(0, 4, 92, 19), new(0xFF4576DD), 8);
        c.Shape(crown, Materials.White, 12);
        c.DrawInside(crown, () =>
        {
            // The stripes are 30 apart at the top but 25 at the bottom, because the crown narrows
            // too: the outermost goes from x 60 to x 50, the crown's edge from 62 to 50.
            for (int i = -2; i < 3; i++)
                c.Shape(Polygon(1, V(i * 30 - 8, -120), V(i * 30 + 8, -120), V(i * 25 + 7, 0), V(i * 25 - 7, 0)),
                    red, 4);
            // Drawn after the stripes to cover their lower ends; the stars lie on it in turn.
            c.Shape(RoundRect(-70, -38, 140, 38), new(0xFF4576DD), 6);
            foreach (int x in new[] { -34, 0, 34 }) c.Flat(Star(13).Moved(x, -19), Materials.White);
        });
    }

    private static void Cook(ClayPen c)
    {
        // United into one outline, so that no edges show where the puffs overlap.
        var puffs = Union(
            [Oval(-46, -70, 42, 38), Oval(46, -70, 42, 38), Oval(0, -92, 48, 42), RoundRect(-54, -70, 108, 60, 10)]);
        c.Shape(puffs, Materials.White, 16);
        foreach (int x in new[] { -26, 0, 26 })
            c.Line(V(x, -48), V(x * .9f, -22), 5, Materials.White.Darker().Fade(.6f));
        // The band covers the lower edge of the puffs and the ends of the folds.
        c.Shape(RoundRect(-60, -26, 120, 38, 12), Materials.White, 9);
    }

    private static void Tulip(ClayPen c)
    {
        // The flower sits to one side, round x 64, and not over the middle like most hats.
        c.Shape(Blob("40,26 20,-14 44,-22 60,4"), green, 6);
        c.Shape(Blob("70,30 96,0 106,24 88,38"), green, 6);
        c.Shape(Blob("34,-8 26,-54 46,-48 62,-66 78,-48 98,-56 92,-8 64,16"), rose, 13);
        c.Shape(Blob("48,-4 46,-38 62,-62 78,-38 78,-4 64,12"), rose.Lighter(), 9);
    }

    private static void Rainbow(ClayPen c)
    {
        // The loop below needs all six colours: the first fills the cap, the others become bands.
        Color[] bands = TimesOfDay.ParseColours("F4626B FF9D45 FFD24D 58C776 4F9BF5 9A6BEA");
        var cap = Blob("-76,4 -66,-46 -30,-76 30,-76 66,-46 76,4 0,12");
        c.Shape(cap, bands[0], 14);
        c.DrawInside(cap, () =>
        {
            // Each band reaches down to y 40, and the next starts 12 lower and covers all but a
            // strip of it. So the order must stay from top to bottom.
            for (int i = 1; i < 6; i++)
                c.Shape(Blob(V(-90, -66 + i * 12), V(0, -74 + i * 12), V(90, -66 + i * 12), V(90, 40), V(0, 40),
                    V(-90, 40)), bands[i], 4);
        });
        c.Shape(Heart(24).Moved(0, -96), Materials.White, 9);
    }

    private static void Acorn(ClayPen c)
    {
        var cup = Blob("-86,8 -78,-32 -40,-66 0,-74 40,-66 78,-32 86,8 0,20");
        c.Shape(Arc(V(0, -66), V(2, -92), V(18, -104)).Thickened(17, line: true), Materials.Bark, 5);
        c.Shape(cup, new(0xFFC98550), 15);
        c.DrawInside(cup, () =>
        {
            // Odd rows are shifted by 12, half the distance between two scales, so that the scales
            // interlock like roof tiles.
            for (int row = 0; row < 5; row++)
                for (int i = -4; i < 5; i++)
                {
                    var scale = Arc(V(-11, 0), V(0, 14), V(11, 0)).Moved(i * 24 + row % 2 * 12, row * 17 - 56);
                    c.Line(scale, 4, Materials.Bark.Darker().Fade(.5f));
                }
        });
        Leaf(c, V(34, -92), .95f, orange);
    }

    /// <summary>Calls <paramref name="draw"/> for points along the head, from ear to ear.</summary>
    private static void Wreath(Action<Vector2, int> draw)
    {
        // The nine angles go from -1.075 to 1.075. The middle point, i = 4, has angle 0 and lies
        // at (0, -14); the first and the last lie at about (-84, 30) and (84, 30).
        for (int i = 0; i < 9; i++)
        {
            float angle = (i / 8f - .5f) * 2.15f;
            draw(V(96 * MathF.Sin(angle), 70 - 84 * MathF.Cos(angle)), i);
        }
    }

    private static void Leaves(ClayPen c)
    {
        Color[] colours = [red, orange, gold];
        Wreath((position, i) =>
        {
            // The first term follows the curve of the head, from -1 to 1; the second tilts
            // neighbours in opposite directions, so that the wreath looks loose.
            float angle = (i / 8f - .5f) * 2 + (i % 2 == 0 ? -.7f : .7f);
            Leaf(c, position, angle, colours[i % 3]);
        });
    }

    private static void Daisies(ClayPen c) => Wreath((position, i) =>
    {
        // Even points get the large flowers, so both ends, 0 and 8, have one.
        if (i % 2 == 0) Blossom(c, position, 21, Materials.White);
        else Blossom(c, position, 16, rose);
    });

    /// <summary>Two twigs that meet over the forehead.</summary>
    private static void Laurel(ClayPen c)
    {
        var leaf = Blob("-5,14 -13,-8 0,-34 13,-8 5,14");
        Color bright = new(0xFF6CCB6F), dark = new(0xFF3FA86A);
        // Goes from the ears to the forehead, so that inner leaves lie over outer ones. The angle
        // shrinks from 1.25 to .21, which leaves a small gap in the middle.
        for (int i = 0; i < 5; i++)
            foreach (int side in new[] { -1, 1 })
            {
                float angle = side * (1.25f - i * .26f);
                var position = V(100 * MathF.Sin(angle), 74 - 88 * MathF.Cos(angle));
                // Multiplying by side mirrors the turn as well as the place. The dark leaf comes
                // first and lower, so that the bright one lies over it.
                c.Shape(leaf.Turned(angle - side * 1.9f).Moved(position.X, position.Y + 14), dark, 6);
                c.Shape(leaf.Turned(angle - side * .75f).Moved(position.X, position.Y - 6), bright, 6);
                c.Shape(Disc(position + V(0, 8), 6), gold, 3);
            }
    }

    /// <summary>
    /// The leaf is outlined round the origin and turned before it is moved; the other way round,
    /// the turn would also shift it away from position.
    /// </summary>
    private static void Leaf(ClayPen c, Vector2 position, float angle, Color colour) =>
        c.Shape(Blob("-28,4 -10,-17 14,-17 34,0 14,15 -10,15").Turned(angle).Moved(position.X, position.Y), colour, 8);

    private static void Blossom(ClayPen c, Vector2 position, float size, Color colour)
    {
        for (int petal = 0; petal < 5; petal++)
            c.Shape(Disc(position + OvalPoint(petal / 5f + .05f, size * .66f, size * .66f), size * .52f), colour, 5);
        // Drawn last to cover the place where the petals meet.
        c.Shape(Disc(position, size * .42f), gold, 4);
    }
}
