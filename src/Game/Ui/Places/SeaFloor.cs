/*
 * Paints hills under water, from hazy ones at the horizon to sand at the bottom. Each layer
 * overlaps the one before, in the order in which the base class calls them. The mixing with Haze
 * gets weaker towards the front, which makes the depth.
 */
namespace Zimoweave;

/// <summary>The sea floor, with beams of light from above and rocks that fade into the blue.</summary>
internal sealed class SeaFloor : Landscape
{
    private HillLine Rocks => new(FullWidth, Horizon + 76, 130, 5.2f);

    protected override float FarGroundY(float x) => Rocks.HeightAt(x);
    /// <summary>
    /// The lowest colour of the sky's gradient, so that far hills fade into the water right behind
    /// them.
    /// </summary>
    protected override Color Haze => scenery.Sky[^1];

    protected override void DrawSky()
    {
        base.DrawSky();
        // The beams start above the picture, so their source isn't seen.
        c.Beams(V(FullWidth * .16f, -260), Bottom * .8f, 17, SKColors.White.Fade(.2f));
    }

    protected override void DrawFarLayer()
    {
        Color far = scenery.Far[0];
        DrawHill(new(FullWidth, Horizon - 10, 190, 1.7f), far.Mix(Haze, .7f), far.Mix(Haze, .85f), 200, .3f,
            coveredFrom: Horizon + 130);
        // The .4 must match the hill in DrawMiddleLayer, which hides this lower end with 40 to
        // spare.
        DrawHill(Rocks, far.Mix(Haze, .35f), scenery.Far[^1].Mix(Haze, .3f), 300, .4f,
            coveredFrom: Horizon + (Bottom - Horizon) * .4f + 40);
    }

    protected override void DrawMiddleLayer()
    {
        float groundHeight = Bottom - Horizon;
        Color between = scenery.Far[0].Mix(scenery.Far[^1], .5f);
        // Cut at 280 above the bottom, below the line of the near hill at 330.
        DrawHill(new(FullWidth, Horizon + groundHeight * .4f, 120, 3.4f), between, scenery.Far[0].Mix(Haze, .3f), 400,
            .4f, coveredFrom: Bottom - 280);
    }

    protected override void DrawNearLayer()
    {
        Color sand = scenery.Near[0], dark = scenery.Near[^1];
        DrawHill(new(FullWidth, Bottom - 330, 96, 1.4f), sand.Mix(Haze, .1f), sand.Mix(dark, .6f), 260, .6f,
            coveredFrom: Bottom - 20);
        DrawHill(new(FullWidth, Bottom - 60, 110, 4.4f), sand.Mix(dark, .3f), dark, 150, .6f);
    }

    /// <summary>Draws a ripple in the sand.</summary>
    protected override void DrawGroundCover(Vector2 position, int i) =>
        c.Line(Arc(position - V(40, 0), position - V(0, 14), position + V(40, 3)), 5, SKColors.White.Fade(.25f));
}
