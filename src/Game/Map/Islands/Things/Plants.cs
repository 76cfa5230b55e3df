/*
 * Draws plants as stacked clay shapes, back to front, so that a part drawn later hides the ends of
 * those before it. The public method of a single plant opens DrawAt and roots the plant at (0, 0),
 * with negative y upwards, while Flowers and Tufts only repeat one plant at each point of a text.
 * Apart from the fixed table of palm leaves there is no state.
 */
namespace Zimoweave;

/// <summary>Trees, bushes and flowers, each drawn in hundredths of its height.</summary>
public static class Plants
{
    /// <summary>Direction and length of each leaf of a palm, the hindmost first.</summary>
    private static readonly (float Angle, float Length)[] fronds =
        [(-2.75f, 42), (-.35f, 42), (-2.2f, 42), (-.9f, 42), (-1.6f, 30), (.12f, 34), (-3.25f, 34)];

    /// <param name="fruit">The colour of fruit, blossom or lamps in the tree; by default there are none.</param>
    public static void RoundTree(this ClayPen c, float x, float y, float size, Color leaf, Color fruit = default) =>
        c.DrawAt(x, y, size, () => RoundTree(c, leaf, fruit));

    /// <summary>
    /// Runs inside the public method's DrawAt, so its numbers are already hundredths of the size;
    /// called on its own it would draw unscaled.
    /// </summary>
    private static void RoundTree(ClayPen c, Color leaf, Color fruit)
    {
        SKPath trunk = Taper(6, 9, 50), sunnySpot = Oval(4, -84, 15, 8);
        var crown = Union([Oval(-22, -50, 24, 21), Oval(22, -48, 25, 21), Oval(0, -70, 28, 28), Oval(0, -48, 26, 20)]);
        c.Shadow(0, 36);
        c.Shape(trunk, Materials.Bark, 5);
        c.Shape(crown, leaf, 13);
        c.DrawInside(crown, () => c.Blur(sunnySpot, 4.5f, leaf.Lighter().Fade(.6f)));
        // The colour default means a tree without fruit. Fruit comes last, to lie on the crown.
        if (fruit == default) return;
        foreach (var position in Points("-28,-52 5,-60 30,-50 -12,-78 14,-84 -4,-42"))
            c.Shape(Disc(position, 5), fruit, 2.5f);
    }

    public static void Pine(this ClayPen c, float x, float y, float size, Color leaf) => c.DrawAt(x, y, size, () =>
    {
        var trunk = RoundRect(-5, -20, 10, 20, 2);
        c.Shadow(0, 28);
        c.Shape(trunk, Materials.Bark, 4);
        for (int tier = 0; tier < 3; tier++)
        {
            // The feet are at -14, -38 and -62 and the tips 42 higher: each skirt covers the top
            // 18 units of the one below, so they must be drawn from the bottom upwards.
            float halfWidth = 34 - 7 * tier, foot = -14 - 24 * tier;
            var skirt = Polygon(6, V(0, foot - 42), V(halfWidth, foot), V(-halfWidth, foot));
            c.Shape(skirt, leaf.Mix(leaf.Lighter(), .2f * tier), 8);
        }
    });

    /// <summary>A ball on a stick: a clipped tree, a lollipop, a pompom, a lamp.</summary>
    public static void Lolly(this ClayPen c, float x, float y, float size, Color colour) => c.DrawAt(x, y, size, () =>
    {
        // The ball reaches down to -34 and so hides the stick's upper end at -50.
        SKPath stick = RoundRect(-3.5f, -50, 7, 50, 3), ball = Oval(0, -62, 28, 28),
            swirl = Arc(V(-13, -62), V(-5, -86), V(15, -68));
        c.Shadow(0, 26);
        c.Shape(stick, Materials.White, 4);
        c.Shape(ball, colour, 13);
        c.Line(swirl, 5, colour.Lighter().Fade(.8f));
    });

    public static void Palm(this ClayPen c, float x, float y, float size, float lean = 12) => c.DrawAt(x, y, size, () =>
    {
        // The waist gets only a quarter of the lean, 3 of 12, so the trunk bends; a negative lean
        // bends it to the left.
        Vector2 top = V(lean, -72), waist = V(lean * .25f, -40), halfTrunk = V(3.5f, 0);
        var trunk = Blob(V(-6, 0), waist - halfTrunk, top - halfTrunk, top + halfTrunk, waist + halfTrunk, V(7, 0));
        c.Shadow(0, 22);
        c.Shape(trunk, Materials.Plank, 5);
        foreach (var (angle, length) in fronds)
        {
            var reach = V(MathF.Cos(angle), MathF.Sin(angle)) * length;
            // The middle is raised by 5 and the tip lowered by 13, so that the leaf arches. For
            // angle .12 and length 34 the tip lands about 34 to the right of the top and 17 below
            // it.
            Vector2 middle = top + reach * .55f - V(0, 5), tip = top + reach + V(0, 13),
                side = V(-reach.Y, reach.X) * .17f;
            var frond = Blob(top, middle + side, tip, middle - side);
            c.Shape(frond, new(0xFF5CC46A), 5);
        }
        foreach (int coconut in new[] { -4, 4 }) c.Shape(Disc(V(lean + coconut, -69), 4.5f), Materials.Bark, 3);
    });

    public static void Bush(this ClayPen c, float x, float y, float size, Color leaf) => c.DrawAt(x, y, size, () =>
    {
        // About 102 units wide but 60 high: size 40 gives a bush 41 wide and 24 high. The union
        // gives the three balls one common outline.
        var bush = Union([Oval(-26, -20, 26, 22), Oval(26, -18, 24, 20), Oval(0, -30, 28, 30)]);
        c.Shadow(0, 48);
        c.Shape(bush, leaf, 12);
    });

    public static void Flower(this ClayPen c, float x, float y, float size, Color colour) => c.DrawAt(x, y, size, () =>
    {
        var head = V(5, -60);
        c.Line(default, head, 9, new(0xFF4FB35F));
        // petal / 5f must stay a float division; with whole numbers all petals would land on one
        // point.
        for (int petal = 0; petal < 5; petal++)
            c.Dot(head + OvalPoint(petal / 5f, 20, 18), 16,
                petal is 1 or 2 ? colour.Mix(colour.Darker(), .35f) : colour);
        c.Dot(head, 11, Materials.Lamp);
    });

    /// <summary>Draws equal flowers at all of these points.</summary>
    public static void Flowers(this ClayPen c, string points, float size, Color colour)
    {
        // The points are in the caller's units, and size does not scale them; later flowers cover
        // earlier ones.
        foreach (var position in Points(points)) c.Flower(position.X, position.Y, size, colour);
    }

    /// <summary>A water lily on its leaf, seen from the shore. The leaf lies round (x, y).</summary>
    public static void Lily(this ClayPen c, float x, float y, float size, Color petal) => c.DrawAt(x, y, size, () =>
    {
        var leaf = Oval(0, 0, 50, 24).Without(Polygon(2, V(6, 2), V(60, 4), V(44, 26)));
        c.Shape(leaf, new(0xFF5CC46A), 6);
        foreach (var (lean, height) in new[] { (-30, 34), (30, 34), (-17, 46), (17, 46), (0, 50) })
        {
            // halfPetal is at right angles to the tip: (30, -34) gives (6.8, 6). Heights up to 60
            // keep the share of the lighter colour within 1.
            Vector2 tip = V(lean, -height), halfPetal = V(height, lean) * .2f;
            c.Shape(Blob(V(0, 2), tip * .55f - halfPetal, tip, tip * .55f + halfPetal),
                petal.Mix(petal.Lighter(), height / 60f), 5);
        }
    });

    public static void Cattail(this ClayPen c, float x, float y, float size, Color leaf) => c.DrawAt(x, y, size, () =>
    {
        c.Line(default, V(4, -66), 5, leaf.Darker());
        c.Block(-3, -86, 13, 34, 6, Materials.Bark, 4);
    });

    /// <summary>Three blades of grass. Many of them make plain green ground look like a meadow.</summary>
    public static void Tuft(this ClayPen c, float x, float y, float size, Color grass) => c.DrawAt(x, y, size, () =>
    {
        foreach (int side in new[] { -1, 0, 1 })
        {
            // side mirrors the outer blades; with 0 the middle one stands straight, and it is
            // taller.
            var blade = Arc(V(side * 12, 0), V(side * 16, -35), V(side * 42, side == 0 ? -62 : -50));
            c.Line(blade, 13, grass);
        }
    });

    /// <summary>Draws equal tufts at all of these points.</summary>
    public static void Tufts(this ClayPen c, string points, float size, Color grass)
    {
        foreach (var position in Points(points)) c.Tuft(position.X, position.Y, size, grass);
    }

    /// <summary>Weed, coral, a fan of leaves: five arms that rise from one point.</summary>
    public static void Plume(this ClayPen c, float x, float y, float size, Color colour) => c.DrawAt(x, y, size, () =>
    {
        foreach (var (lean, height) in new[] { (-40, 62), (40, 66), (-20, 88), (22, 84), (0, 100) })
        {
            var arm = Curve(V(lean * .1f, 0), V(lean * .7f, -height * .5f), V(lean, -height)).Thickened(15, line: true);
            // The disc, 22 across, is wider than the arm's 15 and gives it a round tip. The share
            // of the darker colour grows with the lean: 0 for the middle arm, .67 at 40.
            c.Shape(Union([arm, Disc(V(lean, -height), 11)]), colour.Mix(colour.Darker(), MathF.Abs(lean) / 60f), 6);
        }
    });
}
