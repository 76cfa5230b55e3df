/*
 * Draws each picture from back to front, so the order of the calls decides what covers what. The
 * coin uses the coordinates of the square directly. The three avatars go through DrawPortrait,
 * which moves the origin to the middle of the figure's foot, so heights above the ground are
 * negative there.
 */
namespace Zimoweave;

/// <summary>
/// Draws the season's coin and its three avatars, each in a square of 320 units. <c>tools/art</c> makes icons of them.
/// </summary>
public static class BeachIcons
{
    private static readonly Color gold = new(0xFFFFC445), cream = new(0xFFFFF4DE), night = new(0xFF3A2B5C);

    /// <summary>Draws the season's coin. It is blue-green, so that nobody takes it for money.</summary>
    public static void DrawCoin(ClayPen c)
    {
        Color sea = new(0xFF2FC6C9);
        // This darker disc lies 10 units lower than the next one of the same size, so a crescent
        // of it stays visible as the coin's thickness.
        c.Shape(Disc(V(160, 168), 146), gold.Darker(), 12);
        c.Shape(Disc(V(160, 158), 146), gold, 14);
        c.Shape(Disc(V(160, 158), 118), sea, 16);
        c.Line(Disc(V(160, 158), 119), 5, gold.Darker().Fade(.5f));
        DrawShell(c, V(160, 246), 168);
    }

    /// <summary>Draws a scallop shell that stands on its hinge.</summary>
    private static void DrawShell(ClayPen c, Vector2 hinge, float size) => c.DrawAt(hinge.X, hinge.Y, size, () =>
    {
        // Ribs 0 to 6 give .585 to .915, with rib 3 at .75 in the middle, so the fan is
        // symmetrical. Fractions are allowed: the grooves use them.
        Vector2 Rib(float i) => V(0, -6) + OvalPoint(.5f + .085f + i / 6 * .33f, 56, 92);
        // Seven discs along the rim make the scalloped edge. They are joined with the fan first,
        // so that it is shaded as one body without seams.
        var fan = Union([Polygon(4, [V(-10, -4), .. Enumerable.Range(0, 7).Select(i => Rib(i) * .9f), V(10, -4)]),
            .. Enumerable.Range(0, 7).Select(i => Disc(Rib(i) * .88f, 13))]);
        c.Shape(RoundRect(-21, -17, 42, 16, 7), cream.Darker(), 5);
        c.Shape(fan, cream, 10);
        // Six grooves fit between seven ribs, hence the half steps from .5 to 5.5.
        for (int i = 0; i < 6; i++) c.Line(V(0, -14), Rib(i + .5f) * .9f, 3.4f, new Color(0xFFFF9E86).Fade(.75f));
    });

    public static void DrawSlime(ClayPen c) => DrawPortrait(c, 300, () =>
    {
        c.Slime(0, 0, 290, FaceMood.Glad, shadow: false);
        // Sunglasses.
        foreach (int side in new[] { -1, 1 })
        {
            // The glasses are centred on x = 6, where the bridge is too. Their upper edges span
            // -80 to 2 and 10 to 92, and the bridge from -12 to 24 closes the gap of 8.
            float x = 6 + side * 45;
            var glass = Polygon(17, V(x - 41, -156), V(x + 41, -156), V(x + 33, -100), V(x - 33, -100));
            c.Shape(glass, night, 9, .8f);
            c.Line(V(x - 20, -140), V(x - 4, -140), 9, SKColors.White.Fade(.65f));
        }
        c.Line(V(-12, -146), V(24, -146), 11, night);
        // A flower on the head.
        for (int petal = 0; petal < 5; petal++)
            c.Shape(Disc(V(52, -206) + OvalPoint(petal / 5f - .25f, 20, 20), 17), new(0xFFFF8CC6), 6);
        // Comes after the petals to cover their inner ends.
        c.Shape(Disc(V(52, -206), 12), gold, 5);
    });

    public static void DrawCrab(ClayPen c) => DrawPortrait(c, 296, () =>
    {
        c.Crab(0, 0, 262, FaceMood.Glad, .7f, shadow: false);
        Color hat = new(0xFF4A7BF0), band = new(0xFFFFF6E8);
        // The captain's cap.
        c.Shape(Blob("-70,-232 -56,-276 0,-290 56,-276 70,-232 0,-222"), hat, 14);
        // The band hides the lower edge of the cap, the peak then overlaps the band, and the badge
        // lies on top.
        c.Shape(RoundRect(-58, -236, 116, 24, 11), band, 7);
        c.Shape(Blob("-62,-214 0,-222 62,-214 42,-200 0,-196 -42,-200"), night, 6);
        c.Shape(Disc(V(0, -244), 15), gold, 5);
    });

    public static void DrawOctopus(ClayPen c) => DrawPortrait(c, 304, () =>
    {
        c.Octopus(0, 0, 282, FaceMood.Glad, shadow: false);
        // The heart must come before the two arms, whose tips at x = -34 and 34 lie on it.
        c.HeartOfCells(0, -42, 118, BeachStoryThings.HeartHalf.Both);
        // Two arms that hold the heart.
        c.Tentacle(V(-84, -50), V(-92, 16), V(-34, -22), 32);
        c.Tentacle(V(84, -50), V(92, 16), V(34, -22), 32);
    });

    /// <summary>
    /// Puts the origin at x = 160 and the given foot line. The crab's foot is at 296 and its cap
    /// reaches up to -290, which ends at y = 6, just inside the square.
    /// </summary>
    private static void DrawPortrait(ClayPen c, float bottomY, Action draw) => c.DrawAt(160, bottomY, 100, draw);
}
