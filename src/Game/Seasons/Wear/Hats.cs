/*
 * Finds the painter of a hat by its name and holds the colours that the hats share. Zimo.Dress
 * takes the name from the season's skin and gives the delegate from Get to a puppet part on the
 * head. A painter keeps nothing between calls: it only puts shapes on the pen, from back to front,
 * with the brim near y 0 and the top at negative y.
 */
namespace Zimoweave;

/// <summary>
/// Zimo's hats, each drawn round the middle of its brim. The feelers stay visible at both sides, because they show
/// Zimo's mood.
/// </summary>
public static partial class Hats
{
    /// <summary>
    /// A change here recolours several hats at once: red, for example, is the band of the straw
    /// hat, the tiger cap and the heart of the bow.
    /// </summary>
    private static readonly Color gold = new(0xFFFFC84A), red = new(0xFFF0565F), night = new(0xFF5B4BC4),
        green = new(0xFF43B86B), orange = new(0xFFFF9440), straw = new(0xFFFFDC8C), rose = new(0xFFFF86AE);

    /// <summary>
    /// The keys must match, including case, what a skin file has under "hat". A new painter can't
    /// be worn until it is entered here. Party serves two names with different colours, hence the
    /// lambdas.
    /// </summary>
    private static readonly Dictionary<string, Action<ClayPen>> hats = new()
    {
        ["witch"] = Witch, ["winter"] = Bobble, ["sleeping"] = Sleeping,
        ["party"] = c => Party(c, rose, Materials.White, gold), ["midnight"] = c => Party(c, night, gold, gold),
        ["tiger"] = Tiger, ["bow"] = Bow, ["bowler"] = Bowler, ["jester"] = Jester, ["ears"] = Ears,
        ["sprout"] = Sprout, ["straw"] = Straw, ["stripes"] = Stripes, ["cook"] = Cook, ["tulip"] = Tulip,
        ["rainbow"] = Rainbow, ["acorn"] = Acorn, ["leaves"] = Leaves, ["laurel"] = Laurel, ["daisies"] = Daisies,
    };

    public static bool Has(string name) => hats.ContainsKey(name);
    /// <summary>
    /// Throws a KeyNotFoundException for an unknown name; Has tells beforehand whether there is
    /// one.
    /// </summary>
    public static Action<ClayPen> Get(string name) => hats[name];

    private static void Witch(ClayPen c)
    {
        var cone = Blob("-60,2 -40,-52 -20,-100 26,-134 62,-112 32,-100 36,-52 60,2 0,12");
        c.Shape(Oval(0, 4, 106, 22), night, 9);
        c.Shape(cone, night, 15);
        c.DrawInside(cone, () => c.Shape(Blob("-70,-26 0,-14 70,-26 70,4 0,18 -70,4"), orange, 7));
        // The buckle comes after the band, because it lies on top of it.
        c.Line(RoundRect(-13, -20, 26, 27, 6), 7, gold);
    }

    /// <summary>A long cap that hangs over, with a ball at its end.</summary>
    private static void Sleeping(ClayPen c)
    {
        // The tail is drawn before the cap, which hides the place where it begins.
        SKPath tail = Blob("-10,-104 40,-122 100,-100 136,-48 136,-10 110,-10 98,-44 60,-62 20,-56"),
            cap = Blob("-74,2 -64,-50 -26,-98 18,-112 52,-84 70,-40 74,2 0,12");
        c.Shape(tail, red, 13);
        c.Shape(cap, red, 17);
        c.Line(Arc(V(16, -96), V(44, -84), V(56, -56)), 6, red.Darker().Fade(.5f));
        // Seven tufts, 25 apart from x -75 to 75, are united into one trim. The sine lifts the
        // middle one to y -3, while the outer ones stay at 6, so the trim curves over the
        // forehead.
        c.Shape(Union([.. Enumerable.Range(0, 7).Select(i =>
            Oval(-75 + 25 * i, 6 - 9 * MathF.Sin(i / 6f * MathF.PI), 22, 18))]), Materials.White, 9);
        c.Shape(Oval(124, 4, 27, 26), Materials.White, 11);
    }

    private static void Bobble(ClayPen c)
    {
        Color wool = new(0xFF5AA2F5), trim = Materials.White;
        var cap = Blob("-74,2 -64,-48 -28,-78 28,-78 64,-48 74,2 0,10");
        c.Shape(cap, wool, 15);
        c.DrawInside(cap, () =>
        {
            // The dots go from x -78 to 78 and sink by 3 per step from the middle, from y -40 to
            // -31, to follow the round cap. The outermost are cut off at its edge.
            for (int i = -3; i < 4; i++) c.Dot(V(i * 26, -40 + MathF.Abs(i) * 3), 6, trim);
        });
        c.Shape(RoundRect(-80, -16, 160, 32, 16), trim, 9);
        c.Shape(Oval(0, -92, 25, 24), trim, 10);
    }

    private static void Party(ClayPen c, Color paper, Color dots, Color ball)
    {
        var cone = Polygon(9, V(0, -134), V(54, 6), V(-54, 6));
        c.Shape(cone, paper, 14);
        c.DrawInside(cone, () =>
        {
            // Stars may reach over the edge: the one at (36, -18) extends to about x 50, where the
            // cone ends near 45, and is cut off there.
            foreach (var position in Points("-32,-12 6,-4 36,-18 -12,-44 18,-52 0,-84"))
                c.Flat(Star(14).Moved(position.X, position.Y), dots);
        });
        // Covers the tip of the cone, so it has to come last.
        c.Shape(Oval(0, -132, 20, 19), ball, 8);
    }

    /// <summary>A child's cap for the new year, with a tiger's ears.</summary>
    private static void Tiger(ClayPen c)
    {
        // The ears come before the cap, so that it hides their lower parts.
        foreach (int side in new[] { -1, 1 })
        {
            c.Shape(Oval(side * 52, -54, 27, 27), red, 9);
            c.Shape(Oval(side * 52, -52, 15, 15), Materials.White, 5);
        }
        c.Shape(Blob("-76,4 -66,-42 -30,-68 30,-68 66,-42 76,4 0,12"), red, 15);
        foreach (int line in new[] { -48, -34, -20 }) c.Line(V(-14, line), V(14, line), 6, gold);
        // The upright joins the three strokes from the highest, at -48, to the lowest, at -20;
        // these ends have to change together.
        c.Line(V(0, -48), V(0, -20), 6, gold);
        c.Shape(RoundRect(-80, -12, 160, 27, 13), gold, 8);
    }

    private static void Bow(ClayPen c)
    {
        foreach (int side in new[] { -1, 1 })
        {
            // Each x is multiplied by side, so one list of points gives both loops. They begin 6
            // from the middle, and the heart covers the gap.
            var loop = Blob(V(side * 6, -14), V(side * 34, -46), V(side * 74, -48), V(side * 80, -8),
                V(side * 70, 22), V(side * 32, 12));
            c.Shape(loop, rose, 13);
            c.Line(Arc(V(side * 20, -12), V(side * 38, -18), V(side * 54, -16)), 6, rose.Darker().Fade(.6f));
        }
        c.Shape(Heart(29).Moved(0, -12), red, 10);
    }

    private static void Bowler(ClayPen c)
    {
        var crown = RoundRect(-58, -92, 116, 100, 22);
        c.Shape(Oval(0, 4, 92, 19), green, 8);
        c.Shape(crown, green, 15);
        // Wider than the crown, so that the band runs to both edges; DrawInside cuts off the rest.
        c.DrawInside(crown, () => c.Shape(RoundRect(-70, -30, 140, 26), green.Darker().Darker(), 5));
        c.Line(RoundRect(-16, -31, 32, 28, 5), 8, gold);
    }

    private static void Jester(ClayPen c)
    {
        // The right horn has the points of the left one mirrored and in reverse order, so a change
        // to one belongs in the other too. The middle horn is drawn later and hides the seam at x
        // 0.
        SKPath left = Blob("-66,4 -58,-54 -96,-78 -124,-44 -104,-104 -44,-108 0,-40 0,8"),
            right = Blob("66,4 0,8 0,-40 44,-108 104,-104 124,-44 96,-78 58,-54"),
            middle = Blob("-38,4 -34,-70 0,-138 34,-70 38,4");
        c.Shape(left, new(0xFF9A63E8), 13);
        c.Shape(right, green, 13);
        c.Shape(middle, gold, 13);
        // The bells hang at the tips of the three horns and have to move with them.
        foreach (var bell in Points("-122,-36 0,-140 122,-36")) c.Shape(Disc(bell, 16), gold, 7);
        c.Shape(RoundRect(-76, -12, 152, 27, 13), new(0xFF9A63E8), 8);
    }

    private static void Ears(ClayPen c)
    {
        foreach (int side in new[] { -1, 1 })
        {
            c.Shape(Blob(V(side * 10, 6), V(side * 12, -78), V(side * 40, -144), V(side * 66, -100), V(side * 56, 6)),
                Materials.White, 13);
            c.Shape(Blob(V(side * 24, -8), V(side * 26, -72), V(side * 42, -118), V(side * 52, -80),
                V(side * 44, -8)), rose, 7);
        }
        // The band comes last and hides the feet of both ears.
        c.Shape(Blob("-78,10 -40,-12 0,-18 40,-12 78,10 40,6 0,0 -40,6"), rose, 6);
    }
}
