/*
 * Paints a room from back to front: the far layer holds the wall, the floor and a string of bulbs,
 * the near layer the carpet. Both layers and the landmarks' ground height are measured from
 * FloorTop or CarpetTop, so the parts move together with the horizon.
 */
namespace Zimoweave;

/// <summary>A warm room on a winter's evening: striped paper on the wall, boards, and a carpet.</summary>
internal sealed class Parlour : Landscape
{
    private float FloorTop => Horizon + 40;
    /// <summary>
    /// With the horizon at 500 and the bottom at 1500, the carpet starts at 700 on a tablet and at
    /// 1100 otherwise.
    /// </summary>
    private float CarpetTop => IsTablet ? GroundY(.2f) : Bottom - 400;

    protected override float LoneLandmarkSize => 520;
    protected override float FarGroundY(float x) => FloorTop + 16;
    protected override bool HasTrees(int side) => false;

    protected override void DrawFarLayer()
    {
        Color panel = scenery.Far[0], board = scenery.Far[^1];
        for (float x = 0; x < FullWidth; x += 120) c.Flat(RoundRect(x, 0, 60, FloorTop), SKColors.White.Fade(.09f));
        using var panels = RoundRect(0, FloorTop - 130, FullWidth, 130);
        c.Planks(panels, panel, 84, upright: true);
        // The rail reaches from 146 to 124 above the floor and so hides the panels' upper edge at
        // 130.
        c.Shape(RoundRect(-20, FloorTop - 146, FullWidth + 40, 22, 8), panel.Lighter(), 6);
        using var floor = RoundRect(0, FloorTop, FullWidth, Bottom - FloorTop);
        c.Planks(floor, board, 96);
        c.Blur(RoundRect(-20, FloorTop - 8, FullWidth + 40, 20), 10, c.Light.Shade.Fade(.3f));
        using var cord = Curve(V(-20, 180), V(FullWidth * .25f, 265), V(FullWidth * .5f, 190), V(FullWidth * .75f, 265),
            V(FullWidth + 20, 180));
        c.Bulbs(cord, 74, 26, Palette.Confetti);
    }

    protected override void DrawNearLayer()
    {
        Color wool = scenery.Near[0], dark = scenery.Near[^1];
        // Wider and longer than the picture, so that the lower rounded corners are out of sight.
        using var carpet = RoundRect(-60, CarpetTop, FullWidth + 120, Bottom - CarpetTop + 80, 70);
        // Must come before the carpet, which covers all but the shadow along its upper edge.
        c.Blur(carpet.Moved(0, -10), 14, c.Light.Shade.Fade(.3f));
        c.Gradient(carpet, wool.Lighter(), wool, dark);
        c.Line(V(0, CarpetTop + 34), V(FullWidth, CarpetTop + 34), 12, Materials.Lamp.Fade(.7f));
        c.Line(V(0, CarpetTop + 62), V(FullWidth, CarpetTop + 62), 5, SKColors.White.Fade(.6f));
    }

    /// <summary>Draws a round rug.</summary>
    protected override void DrawTerrace(Vector2 position, float size)
    {
        c.Ball(position.X, position.Y, size * .8f, size * .14f, scenery.Cloud, 10);
        // Needs a sky of at least two colours.
        c.Line(Oval(position.X, position.Y, size * .7f, size * .11f), size * .02f, scenery.Sky[1]);
    }
}
