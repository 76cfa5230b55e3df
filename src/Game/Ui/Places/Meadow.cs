/*
 * Paints the ground as a stack of hills from the horizon to the bottom. The base class calls the
 * far, middle and near layers in that order, and each hill hides the cut lower end of the one
 * before. Colours go from haze-mixed far tones to the plain near ones.
 */
namespace Zimoweave;

/// <summary>Rolling hills with grass and flowers.</summary>
internal class Meadow : Landscape
{
    /// <summary>
    /// Shared by FarGroundY and DrawFarLayer, so the ground height given for landmarks follows the
    /// crest that is drawn.
    /// </summary>
    private HillLine Front => new(FullWidth, Horizon + 70, 84, .4f);

    protected override float FarGroundY(float x) => Front.HeightAt(x);

    protected override void DrawFarLayer()
    {
        Color far = scenery.Far[0], dark = scenery.Far[^1];
        float groundHeight = Bottom - Horizon;
        DrawHill(new(FullWidth, Horizon - 6, 120, 2.2f), far.Mix(Haze, .55f), far.Mix(Haze, .75f), 120,
            coveredFrom: Horizon + 120);
        // Ends 40 below the line of the next hill: with 1000 of ground that hill is at 340 and
        // this one stops at 380. Change .34 here and in DrawMiddleLayer together, or a gap can
        // open.
        DrawHill(Front, far.Mix(Haze, .12f), dark.Mix(Haze, .2f), 260, coveredFrom: Horizon + groundHeight * .34f + 40);
    }

    protected override void DrawMiddleLayer()
    {
        Color far = scenery.Far[^1], near = scenery.Near[0];
        float groundHeight = Bottom - Horizon;
        DrawHill(new(FullWidth, Horizon + groundHeight * .34f, 90, 3.4f), far.Mix(near, .35f), far.Mix(near, .5f), 300,
            coveredFrom: Horizon + groundHeight * .58f + 40);
        DrawHill(new(FullWidth, Horizon + groundHeight * .58f, 80, 5.1f), near.Mix(far, .3f), near.Mix(far, .2f), 300,
            coveredFrom: Bottom - 280);
    }

    protected override void DrawNearLayer()
    {
        Color near = scenery.Near[0], dark = scenery.Near[^1];
        DrawHill(new(FullWidth, Bottom - 330, 96, 1.4f), near, near.Mix(dark, .75f), 260, .8f,
            coveredFrom: Bottom - 20);
        DrawHill(new(FullWidth, Bottom - 60, 110, 4.4f), near.Mix(dark, .45f), dark, 150);
    }

    protected override void DrawGroundCover(Vector2 position, int i)
    {
        // Indices 1 and 9 give white flowers, 5 a tinted one, the others tufts. The callers put
        // odd indices on the right, so flowers grow there.
        if (i % 4 == 1)
        {
            var petals = i % 8 == 1 ? Materials.White : scenery.Sky[^1].Mix(new(0xFFFF9FB8), .5f);
            c.Flower(position.X, position.Y, 42, petals);
        }
        else c.Tuft(position.X, position.Y, 36, scenery.Near[^1].Darker().Fade(.75f));
    }
}
