namespace Zimoweave;

/// <summary>
/// Sand in front of the sea, or of any other liquid. The left landmark stands on an islet, the right one floats.
/// </summary>
internal sealed class Beach : Landscape
{
    private HillLine Shore => new(FullWidth, ShoreY, 84, 1.4f);

    private float ShoreY
    {
        get
        {
            // on a wide screen the sand reaches up beside the board, so that something can stand there
            if (HasLargeLandmarks) return GroundY(.46f);
            return IsTablet ? GroundY(.15f) : Bottom - 330;
        }
    }

    protected override float FarGroundY(float x) => Horizon + (x < VisibleWidth * .6f ? 16 : 74);
    protected override bool HasTrees(int side) => side == 0;

    /// <summary>Puts both landmarks into the water.</summary>
    protected override void DrawLargeLandmarks()
    {
        float size = MathF.Min(SideWidth * .62f, 680);
        DrawLandmark(0, V(LandmarkX(0), GroundY(.25f)), size);
        DrawThing(scenery.Landmarks[^1], LandmarkX(1), GroundY(.3f), size * .9f, .04f);
    }

    /// <summary>Draws an islet with the surf around it.</summary>
    protected override void DrawTerrace(Vector2 position, float size)
    {
        using var surf = MakeTerrace(position, size, default, default).Outline.Moved(0, size * .13f);
        c.Blur(surf.Scaled(1.14f), size * .045f, SKColors.White.Fade(.45f));
        c.Line(surf.Scaled(1.06f), size * .01f, SKColors.White.Fade(.8f));
        base.DrawTerrace(position, size);
    }

    protected override void DrawFarLayer()
    {
        float shore = Shore.Y;
        c.Gradient(RoundRect(0, Horizon, FullWidth, shore - Horizon + 60), scenery.Far[0].Mix(Haze, .35f),
            scenery.Far[0], scenery.Far[^1]);
        c.Blur(RoundRect(-60, Horizon - 8, FullWidth + 120, 18), 8, SKColors.White.Fade(.6f));
        for (int i = 0; i < 26; i++)
        {
            float nearness = i * .618f % 1, halfWidth = 14 + 34 * nearness;
            float x = i * 397 % FullWidth, y = Horizon + 22 + nearness * nearness * (shore - Horizon);
            var wave = Arc(V(x - halfWidth, y), V(x, y - halfWidth * .4f), V(x + halfWidth, y));
            c.Line(wave, 3 + 3 * nearness, SKColors.White.Fade(.4f));
        }
    }

    protected override void DrawNearLayer()
    {
        Color sand = scenery.Near[0], wet = scenery.Near[^1];
        (Shore with { Y = Shore.Y - 24 }).DrawFade(c.Canvas, SKColors.White.Fade(.45f), -70, 4);
        (Shore with { Y = Shore.Y - 30 }).DrawFade(c.Canvas, SKColors.White.Fade(.95f), 16, 4);
        DrawHill(Shore, wet.Mix(sand, .35f), sand, 50, 1);
        DrawHill(Shore with { Y = Shore.Y + 52, Phase = 1.1f }, sand, sand.Mix(wet, .6f), Bottom - Shore.Y, .5f);
        DrawHill(new(FullWidth, Bottom - 60, 110, 4.4f), sand.Mix(wet, .25f), wet.Mix(sand, .25f), 150);
    }

    /// <summary>Draws a pebble.</summary>
    protected override void DrawGroundCover(Vector2 position, int i)
    {
        var colour = i % 3 == 0 ? SKColors.White : scenery.Near[^1].Darker();
        c.Flat(Oval(position.X, position.Y, 6 + i % 3 * 2, 5), colour.Fade(.6f));
    }
}
