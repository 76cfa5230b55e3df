using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Sand before a sea, or before whatever flows there. The left landmark stands on an islet, the right one floats.
/// </summary>
internal sealed class Beach : Landscape
{
    /// <summary>On a wide screen the sand reaches up beside the board, so that something can stand there.</summary>
    private HillLine Shore => new(Wide, IsWide ? Horizon + (Foot - Horizon) * .15f : Foot - 330, 84, 1.4f);

    protected override float FarGround(float x) => Horizon + (x < Wide / 2 ? 16 : 74);
    protected override bool IsGrown(int side) => side == 0;

    protected override void Far()
    {
        float shore = Shore.Y;
        c.Fall(Slab(0, Horizon, Wide, shore - Horizon + 60), look.Far[0].Mix(Haze, .35f), look.Far[0], look.Far[^1]);
        c.Blur(Slab(-60, Horizon - 8, Wide + 120, 18), 8, SKColors.White.Fade(.6f));
        for (int i = 0; i < 26; i++)
        {
            float down = i * .618f % 1, y = Horizon + 22 + down * down * (shore - Horizon), half = 14 + 34 * down;
            var at = V(i * 397 % Wide, y);
            c.Line(Bow(at - V(half, 0), at - V(0, half * .4f), at + V(half, 0)), 3 + 3 * down,
                SKColors.White.Fade(.4f));
        }
        float x = LandmarkX(0);
        var islet = look.Near[0].Mix(Haze, .3f);
        c.Blur(Oval(x, Horizon + 34, 210, 26), 10, SKColors.White.Fade(.5f));
        c.Form(Blob(V(x - 190, Horizon + 30), V(x - 90, Horizon + 2), V(x + 60, Horizon - 4), V(x + 180, Horizon + 28),
            V(x + 60, Horizon + 46), V(x - 90, Horizon + 46)), islet, 8);
    }

    protected override void Near()
    {
        Color sand = look.Near[0], wet = look.Near[^1];
        (Shore with { Y = Shore.Y - 24 }).Glide(c.Canvas, SKColors.White.Fade(.45f), -70, 4);
        (Shore with { Y = Shore.Y - 30 }).Glide(c.Canvas, SKColors.White.Fade(.95f), 16, 4);
        Hill(Shore, wet.Mix(sand, .35f), sand, 50, 1);
        Hill(Shore with { Y = Shore.Y + 52, Phase = 1.1f }, sand, sand.Mix(wet, .6f), Foot - Shore.Y, .5f);
        Hill(new(Wide, Foot - 60, 110, 4.4f), sand.Mix(wet, .25f), wet.Mix(sand, .25f), 150);
    }

    /// <summary>Pebbles.</summary>
    protected override void Grow(Vector2 at, int i) => c.Flat(Oval(at.X, at.Y, 6 + i % 3 * 2, 5),
        (i % 3 == 0 ? SKColors.White : look.Near[^1].Deep()).Fade(.6f));
}
