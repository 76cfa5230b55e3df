using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The sea floor, with beams of light from above and rocks that fade into the blue.</summary>
internal sealed class SeaFloor : Landscape
{
    private HillLine Rocks => new(Wide, Horizon + 76, 130, 5.2f);

    protected override float FarGround(float x) => Rocks.At(x);
    protected override Color Haze => look.Sky[^1];

    protected override void Sky()
    {
        base.Sky();
        c.Beams(V(Wide * .16f, -260), Foot * .8f, 17, SKColors.White.Fade(.2f));
    }

    protected override void Far()
    {
        Color far = look.Far[0];
        Hill(new(Wide, Horizon - 10, 190, 1.7f), far.Mix(Haze, .7f), far.Mix(Haze, .85f), 200, .3f,
            until: Horizon + 130);
        Hill(Rocks, far.Mix(Haze, .35f), look.Far[^1].Mix(Haze, .3f), 300, .4f,
            until: Horizon + (Foot - Horizon) * .4f + 40);
    }

    protected override void Middle()
    {
        float tall = Foot - Horizon;
        Color between = look.Far[0].Mix(look.Far[^1], .5f);
        Hill(new(Wide, Horizon + tall * .4f, 120, 3.4f), between, look.Far[0].Mix(Haze, .3f), 400, .4f,
            until: Foot - 280);
    }

    protected override void Near()
    {
        Color sand = look.Near[0], deep = look.Near[^1];
        Hill(new(Wide, Foot - 330, 96, 1.4f), sand.Mix(Haze, .1f), sand.Mix(deep, .6f), 260, .6f, until: Foot - 20);
        Hill(new(Wide, Foot - 60, 110, 4.4f), sand.Mix(deep, .3f), deep, 150, .6f);
    }

    /// <summary>Draws a swimming animal, where other places have a path of stones.</summary>
    protected override void Way(Vector2 from, int inwards)
    {
        string name = look.Floats[inwards > 0 ? 0 : ^1];
        c.Floating(name, from + V(inwards * Room * .12f, (Foot - from.Y) * .42f), Room * .34f, look);
    }

    /// <summary>Draws a ripple in the sand.</summary>
    protected override void Grow(Vector2 at, int i) =>
        c.Line(Bow(at - V(40, 0), at - V(0, 14), at + V(40, 3)), 5, SKColors.White.Fade(.25f));
}
