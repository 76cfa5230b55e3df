/*
 * Paints a jigsaw picture on a square of 2000 by 2000 units. DrawStaticParts paints the still
 * scene from back to front, so a later call covers what an earlier one left in the same place.
 * MakeMovingParts supplies things that lie above that scene, at rest on the pieces and in motion
 * once the picture is complete. MakeFinalParts supplies the drops that appear only then.
 */
namespace Zimoweave;

/// <summary>
/// A greenhouse in winter: the snowmen press their noses to the glass, and the biggest flower has eaten the gardener's
/// hat.
/// </summary>
public sealed partial class Greenhouse : JigsawPicture
{
    private static readonly Color
        frame = new(0xFFF6FFF4), sky = new(0xFF9ADCF6), leaf = new(0xFF3FAE63), jungle = new(0xFF1F8A5F),
        lime = new(0xFF9BD84F), magenta = new(0xFFE84A98), violet = new(0xFF9A72E8), sand = new(0xFFFFD98A),
        clay = new(0xFFE4764A), yellow = new(0xFFFFCB3D), soil = new(0xFF8A5540), cream = new(0xFFFFF4DE),
        blue = new(0xFF3F9BEA);

    protected override void DrawStaticParts(ClayPen c)
    {
        // The roof goes first because its sky fills the full width down to y = 1100 and would hide
        // whatever was painted there before.
        DrawGlassRoof(c);
        DrawJungle(c);
        DrawOrchids(c);
        DrawBitingFlower(c);
        DrawSnailRace(c);
        DrawDesert(c);
        DrawPond(c);
        DrawBeds(c);
    }

    /// <summary>Draws the glass roof with its ribs, and the winter outside.</summary>
    private void DrawGlassRoof(ClayPen c)
    {
        c.Gradient(RoundRect(0, 0, 2000, 1100), new(0xFF6FB9F2), sky, new(0xFFDDF6F4));
        // The snow reaches from -60 to 2060, so its side edges fall outside the 2000 units that
        // show.
        c.Shape(Blob("-60,330 250,250 620,310 1000,240 1400,310 1750,250 2060,320 2060,620 -60,620"),
            Materials.White, 24);
        foreach (var (x, y, size) in new[] { (90f, 320f, 190f), (560f, 300f, 170f), (1190f, 290f, 190f),
            (1900f, 310f, 210f) })
            c.Pine(x, y, size, new(0xFF4FA3A0));
        // The animals come after the snow and the pines but before the panes and ribs, so they
        // stand on the snow and are seen through the tinted glass.
        c.Icons("""
            snowman 350,440,230
            snowman 745,430,180
            polar-bear 1290,440,190
            snowman 1550,450,220
            moose 950,440,170
            penguin 90,440,130
            deer 1920,440,180
            sun-with-face 1110,230,150
            snowflake 60,150,100
            snowflake 330,190,80
            snowflake 480,140,110
            snowflake 740,240,90
            snowflake 1270,180,110
            bird 470,250,100
            sun-behind-cloud 1690,200,130
            snowflake 1530,210,70
            snowflake 1940,180,110
            """, shadow: 0);
        // Coloured panes, in which the light is reflected.
        foreach (var (x, colour) in new[] { (0, lime), (400, yellow), (800, magenta), (1200, violet), (1600, clay) })
        {
            // Five panes of 400 units fill the width exactly: the last starts at 1600 and ends at
            // 2000. The strong fade keeps the animals behind them visible.
            c.Flat(RoundRect(x, 0, 400, 460), colour.Lighter().Fade(.16f));
            c.Line(V(x + 60, 90), V(x + 150, 10), 16, SKColors.White.Fade(.5f));
            c.Line(V(x + 90, 130), V(x + 210, 20), 9, SKColors.White.Fade(.5f));
        }
        // The ribs of the roof.
        for (int x = 0; x <= 2000; x += 400) c.Shape(RoundRect(x - 14, -20, 28, 640, 8), frame, 9);
        // The lower bar covers y = 440 to 466 and so hides the bottom edge of the panes at 460.
        foreach (int y in new[] { 34, 440 }) c.Shape(RoundRect(-20, y, 2040, 26, 8), frame, 9);
        // This string of bulbs, the bunting and the second string share their end points, (800,
        // 40) and (1200, 40), so they read as one garland. Move an end in both calls.
        c.Bulbs(Curve(V(-20, 30), V(200, 66), V(400, 40), V(600, 74), V(800, 40)), 56, 15, yellow, magenta, lime);
        c.Bunting(V(800, 40), V(1200, 40), 26, 56, clay, cream, violet);
        c.Bulbs(Curve(V(1200, 40), V(1400, 74), V(1600, 40), V(1800, 66), V(2020, 30)), 56, 15, clay, blue, yellow);
        DrawHangingBasket(c, 200, 40, clay, "hibiscus", null);
        DrawHangingBasket(c, 600, 90, blue, "tulip", "parrot");
        DrawHangingBasket(c, 1010, 130, yellow, "cherry-blossom", "chipmunk");
        DrawHangingBasket(c, 1400, 60, magenta, "sunflower", null);
        DrawHangingBasket(c, 1790, 100, violet, "rose", "owl");
    }

    /// <summary>
    /// The point (x, y) is where the basket hangs, and everything else is an offset from it. For
    /// the call at (600, 90) the pot spans x = 524 to 676 and reaches down to y = 326.
    /// </summary>
    private static void DrawHangingBasket(ClayPen c, float x, float y, Color pot, string bloom, string? guest)
    {
        // The cords end at y + 160, just inside the pot, which is painted later and covers their
        // ends.
        foreach (int side in new[] { -1, 1 }) c.Line(V(x, y), V(x + side * 62, y + 160), 5, Materials.Bark);
        c.Bush(x, y + 190, 150, leaf);
        c.Icon(bloom, x - 42, y + 170, 84, shadow: 0);
        c.Icon(bloom, x + 44, y + 164, 84, shadow: 0);
        // Without a guest a third bloom of size 88 fills the middle; a guest takes that place at
        // size 124.
        c.Icon(guest ?? bloom, x, y + 140, guest == null ? 88 : 124, shadow: 0);
        // The pot comes last so that it hides the lower part of the bush, and the guest seems to
        // sit in it.
        c.Shape(Blob(V(x - 76, y + 154), V(x, y + 162), V(x + 76, y + 154), V(x + 46, y + 224), V(x, y + 236),
            V(x - 46, y + 224)), pot, 14);
    }

    /// <summary>
    /// The draw actions paint around (0, 0), since the part itself carries the position. The list
    /// runs from back to front, so the honeybee lies on top.
    /// </summary>
    public override IEnumerable<PicturePart> MakeMovingParts() =>
    [
        MakeMovingPart(1000, 760, Moves.Sway(.05f, 4), DrawBitingFlowerHead),
        MakeHiddenZimo(1936, 662, 120),
        MakeMovingPart(250, 1310, Moves.Wander(26, 8), c => c.Icon("snail", 0, 0, 150)),
        MakeMovingPart(640, 1404, Moves.Wander(34, 11), c => c.Icon("snail", 0, 0, 150)),
        MakeMovingPart(520, 600, Moves.Orbit(50, 24, 6), c => c.Icon("butterfly", 0, 0, 110, shadow: 0)),
        MakeMovingPart(1500, 1300, Moves.Orbit(60, 24, 5), c => c.Icon("honeybee", 0, 0, 90, shadow: 0)),
    ];

    /// <summary>
    /// Five drops start at x = 880 to 1120 in steps of 60. Their phases are 0, .2, .4, .6 and .8,
    /// so they rise one after another; the division must stay in floats, as i / 5 would give 0 for
    /// all of them.
    /// </summary>
    public override IEnumerable<PicturePart> MakeFinalParts() =>
        // Drops of the fountain.
        [.. Enumerable.Range(0, 5).Select(i => MakeMovingPart(880 + i * 60, 1660, Moves.Rise(170, 2.4f, i / 5f),
            c => c.Shape(Disc(default, 12), new(0xFFBFF2FF), 4)))];
}
