/*
 * Draws a row of white peaks behind the far layer of Meadow, and white stars as its ground cover.
 */
namespace Zimoweave;

/// <summary>Hills under snow, and mountains behind them.</summary>
internal sealed class Snowfield : Meadow
{
    protected override void DrawFarLayer()
    {
        // Peaks are 150 high at half of FullWidth and nearly 320 at the edges. The base layer
        // follows, so that it lies over their feet.
        for (float x = 40; x < FullWidth; x += 310) DrawPeak(x, 150 + 170 * MathF.Abs(2 * x / FullWidth - 1));
        base.DrawFarLayer();
    }

    private void DrawPeak(float x, float height)
    {
        Color rock = scenery.Far[^1].Mix(Haze, .45f);
        float bottom = Horizon + 90, top = bottom - height - 60;
        using SKPath mountain = Polygon(22, V(x, top), V(x + height * 1.1f, bottom), V(x - height * 1.1f, bottom)),
            shade = Polygon(8, V(x, top), V(x + height * 1.1f, bottom), V(x + height * .1f, bottom));
        c.Gradient(mountain, SKColors.White.Mix(Haze, .2f), rock.Mix(Haze, .3f));
        // The shaded right flank has other corners than the mountain, so it is drawn inside it to
        // stay within the outline.
        c.DrawInside(mountain, () => c.Gradient(shade, rock.Mix(Haze, .2f), rock.Mix(Haze, .5f)));
    }

    /// <summary>Draws a sparkle on the snow.</summary>
    protected override void DrawGroundCover(Vector2 position, int i) =>
        c.Flat(Star(5 + i % 4 * 2).Moved(position.X, position.Y), SKColors.White.Fade(.9f));
}
