/*
 * Draws one small weather object by name into a canvas around (0, 0). Paint is the way in: it
 * looks the name up in a table of drawing methods, and a name that isn't there goes to the pen as
 * an icon. Each method builds its shapes from fixed coordinates and draws from back to front, so
 * the order of the calls decides what covers what. No state changes between calls, so size and
 * place on the screen are left to the caller.
 */
namespace Zimoweave;

/// <summary>Things that drift through the air, each drawn round (0, 0) and 100 units wide.</summary>
public static class WeatherThings
{
    /// <summary>
    /// The names are matched exactly, with upper and lower case told apart. A new look needs an
    /// entry here; without one, Paint takes its name for that of an icon.
    /// </summary>
    private static readonly Dictionary<string, Action<ClayPen, Color>> looks = new()
    {
        ["snow"] = (c, colour) => { c.Blur(Oval(0, 0, 34, 34), 7, colour.Fade(.8f)); c.Dot(default, 28, colour); },
        ["crystal"] = Crystal, ["leaf"] = Leaf, ["petal"] = Petal, ["seed"] = Seed, ["bubble"] = Bubble,
        ["heart"] = (c, colour) => c.Shape(Heart(44), colour, 14),
        ["paper"] = (c, colour) => c.Shape(RoundRect(-42, -24, 84, 48, 9), colour, 8, .8f),
        ["star"] = (c, colour) => c.Shape(Star(46), colour, 10),
        ["glow"] = (c, colour) =>
        {
            c.Blur(Oval(0, 0, 22, 22), 12, colour.Fade(.9f));
            c.Dot(default, 9, colour.Lighter());
        },
        ["lantern"] = Lantern, ["balloon"] = Balloon, ["bat"] = Bat, ["butterfly"] = Butterfly, ["clover"] = Clover,
    };

    public static void Paint(ClayPen c, string look, Color colour)
    {
        // A null name throws in this lookup. The colour has no effect on an icon, because it isn't
        // passed on.
        if (looks.TryGetValue(look, out var draw)) draw(c, colour);
        else c.Icon(look, 0, 46, 96, shadow: 0);
    }

    private static void Crystal(ClayPen c, Color colour)
    {
        for (int arm = 0; arm < 6; arm++)
        {
            // Each arm ends 42 from the centre and forks at .58 of that, about 24. The side
            // branches end at radius 38, so the tip stays the farthest point.
            Vector2 tip = OvalPoint(arm / 6f, 42, 42), fork = tip * .58f;
            c.Line(default, tip, 9, colour);
            foreach (float offset in new[] { -.09f, .09f })
                c.Line(fork, OvalPoint(arm / 6f + offset, 38, 38), 7, colour);
        }
    }

    private static void Leaf(ClayPen c, Color colour)
    {
        var leaf = Blob("-44,10 -26,-18 4,-30 44,-16 24,14 -6,28");
        c.Shape(leaf, colour, 11);
        // The vein starts at x = -50, left of the outline's leftmost point at -44, so its end
        // sticks out as a stalk.
        c.Line(Arc(V(-50, 16), V(-6, 6), V(34, -12)), 5, colour.Darker().Fade(.7f));
    }

    private static void Petal(ClayPen c, Color colour) =>
        c.Shape(Blob("-40,4 -22,-24 12,-28 42,-14 32,0 42,14 12,28 -22,26"), colour, 12, .9f);

    /// <summary>A dandelion seed with its parachute.</summary>
    private static void Seed(ClayPen c, Color colour)
    {
        // The step is .11 / 2.25 * 2, about .098, so the nine hairs run from .56 to about 1.34.
        // Values above 1 go on past the start of the oval.
        for (int hair = 0; hair < 9; hair++)
            c.Line(V(0, 4), OvalPoint(.56f + hair * .11f / 2.25f * 2, 40, 40), 4, colour);
        c.Line(V(0, 4), V(0, 36), 4, colour);
        c.Shape(Oval(0, 38, 5, 9), Materials.Bark, 3);
    }

    private static void Bubble(ClayPen c, Color colour)
    {
        c.Flat(Oval(0, 0, 42, 42), colour.Fade(.22f));
        c.Line(Oval(0, 0, 42, 42), 5, colour.Lighter().Fade(.8f));
        c.Line(Arc(V(-28, -8), V(-24, -26), V(-6, -29)), 8, SKColors.White.Fade(.9f));
    }

    /// <summary>A lantern of thin paper, lit by a flame.</summary>
    private static void Lantern(ClayPen c, Color colour)
    {
        // The same outline is used twice: as the paper, and as the limit for the flame, which
        // mustn't spill over the edge.
        var paper = Blob("-24,-38 0,-45 24,-38 33,-8 24,30 0,34 -24,30 -33,-8");
        c.Blur(Oval(0, 0, 34, 38), 9, colour.Lighter().Fade(.55f));
        c.Shape(paper, colour, 8, .5f);
        c.DrawInside(paper, () => c.Blur(Oval(0, 22, 20, 24), 9, new Color(0xFFFFF0A0)));
        c.Shape(RoundRect(-20, 28, 40, 9, 4), colour.Darker(), 3);
    }

    private static void Balloon(ClayPen c, Color colour)
    {
        c.Line(Curve(V(0, 26), V(5, 34), V(-3, 41), V(2, 49)), 3, SKColors.White.Fade(.8f));
        c.Shape(Blob("0,-48 25,-36 29,-12 14,14 0,24 -14,14 -29,-12 -25,-36"), colour, 10, .9f);
        // The knot comes last and covers the upper end of the string, which starts at y = 26,
        // between the knot's 20 and 31.
        c.Shape(Polygon(2, V(0, 20), V(7, 31), V(-7, 31)), colour.Darker(), 3);
    }

    private static void Bat(ClayPen c, Color colour)
    {
        foreach (int side in new[] { -1, 1 })
        {
            var wing = Polygon(3, V(side * 4, -8), V(side * 26, -26), V(side * 49, -12), V(side * 38, 0),
                V(side * 34, 14), V(side * 22, 4), V(side * 14, 18), V(side * 2, 12));
            c.Shape(wing, colour, 5, .3f);
            c.Shape(Polygon(2, V(side * 3, -14), V(side * 11, -27), V(side * 12, -10)), colour, 3, .3f);
        }
        c.Shape(Oval(0, -2, 14, 17), colour, 6, .4f);
        // The eyes need a loop of their own after the body, because they lie within its oval and
        // would be covered by it.
        foreach (int side in new[] { -1, 1 }) c.Dot(V(side * 5, -6), 3.6f, new(0xFFFFE27A));
    }

    private static void Butterfly(ClayPen c, Color colour)
    {
        foreach (int side in new[] { -1, 1 })
        {
            c.Shape(Oval(side * 18, 17, 16, 15), colour.Mix(Materials.Lamp, .5f), 6);
            c.Shape(Oval(side * 24, -13, 23, 21), colour, 8, .9f);
            c.Dot(V(side * 28, -14), 7, SKColors.White.Fade(.75f));
        }
        c.Shape(Oval(0, 0, 5, 25), Materials.Bark, 4);
    }

    private static void Clover(ClayPen c, Color colour)
    {
        c.Line(Arc(default, V(4, 26), V(18, 44)), 7, colour.Darker());
        // Each heart is moved up first and then turned around the origin, so for i = 1 its offset
        // (0, -22) becomes (22, 0). Turned before the move, all four would lie at the same place.
        for (int i = 0; i < 4; i++)
            c.Shape(Heart(20).Moved(0, -22).TurnedAtOrigin(i * MathF.PI / 2), colour, 6);
    }

    private static SKPath TurnedAtOrigin(this SKPath path, float angle)
    {
        // The turned outline goes into a new path, so the path passed in keeps its shape. The
        // angle is in radians.
        var turned = new SKPath();
        path.Transform(SKMatrix.CreateRotation(angle), turned);
        return turned;
    }
}
