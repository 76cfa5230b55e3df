using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A warm room on a winter's evening: striped paper on the wall, boards, and a carpet.</summary>
internal sealed class Parlour : Landscape
{
    private float Skirting => Horizon + 40;
    private float Carpet => IsTablet ? Down(.2f) : Foot - 400;

    protected override float Alone => 520;
    protected override float FarGround(float x) => Skirting + 16;
    protected override bool IsGrown(int side) => false;

    protected override void Far()
    {
        Color panel = look.Far[0], board = look.Far[^1];
        for (float x = 0; x < Wide; x += 120) c.Flat(Slab(x, 0, 60, Skirting), SKColors.White.Fade(.09f));
        using var panels = Slab(0, Skirting - 130, Wide, 130);
        c.Planks(panels, panel, 84, upright: true);
        c.Form(Slab(-20, Skirting - 146, Wide + 40, 22, 8), panel.Bright(), 6);
        using var floor = Slab(0, Skirting, Wide, Foot - Skirting);
        c.Planks(floor, board, 96);
        c.Blur(Slab(-20, Skirting - 8, Wide + 40, 20), 10, c.Light.Shade.Fade(.3f));
        using var cord = Curve(V(-20, 180), V(Wide * .25f, 265), V(Wide * .5f, 190), V(Wide * .75f, 265),
            V(Wide + 20, 180));
        c.Bulbs(cord, 74, 26, Palette.Confetti);
    }

    protected override void Near()
    {
        Color wool = look.Near[0], deep = look.Near[^1];
        using var carpet = Slab(-60, Carpet, Wide + 120, Foot - Carpet + 80, 70);
        c.Blur(carpet.Moved(0, -10), 14, c.Light.Shade.Fade(.3f));
        c.Fall(carpet, wool.Bright(), wool, deep);
        c.Line(V(0, Carpet + 34), V(Wide, Carpet + 34), 12, Stuff.Lamp.Fade(.7f));
        c.Line(V(0, Carpet + 62), V(Wide, Carpet + 62), 5, SKColors.White.Fade(.6f));
    }

    /// <summary>Draws a round rug.</summary>
    protected override void Mound(Vector2 at, float size)
    {
        c.Ball(at.X, at.Y, size * .8f, size * .14f, look.Cloud, 10);
        c.Line(Oval(at.X, at.Y, size * .7f, size * .11f), size * .02f, look.Sky[1]);
    }

    protected override void Way(Vector2 from, int inwards) { }
}
