using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A kitchen with tiles on the wall, a shelf on each side, and a table with a cloth.</summary>
internal sealed class CookingPlace : Landscape
{
    private float Table => IsTablet ? Down(.16f) : Foot - 400;

    protected override float FarGround(float x) => Horizon + 20;
    protected override bool IsGrown(int side) => !IsTablet;

    protected override void Far()
    {
        Color tile = look.Far[0], joint = look.Far[^1];
        for (float x = 0; x < Wide; x += 90) c.Flat(Slab(x, 0, 45, Horizon + 90), SKColors.White.Fade(.1f));
        c.Bricks(Slab(0, Horizon + 90, Wide, Table - Horizon), tile, 108, 96, 0, tile.Mix(joint, .3f), 5);
        c.Form(Slab(-20, Horizon + 84, Wide + 40, 22, 8), Stuff.White, 7);
        foreach (int side in IsVast ? [] : new[] { 0, 1 })
        {
            float x = LandmarkX(side);
            c.Blur(Slab(x - 190, Horizon + 30, 392, 34, 8), 9, c.Light.Shade.Fade(.3f));
            c.Form(Slab(x - 200, Horizon + 14, 400, 24, 8), Stuff.Plank.Bright(), 7);
        }
    }

    protected override void Near()
    {
        Color cloth = look.Near[0];
        using var top = Slab(-20, Table, Wide + 40, Foot - Table + 40, 20);
        c.Blur(Slab(-20, Table - 20, Wide + 40, 40), 14, c.Light.Shade.Fade(.3f));
        c.Fall(top, cloth.Bright(), cloth, cloth.Mix(look.Near[^1], .5f));
        c.Inside(top, () => Patterns.Checks(SKColors.White, 74)(c, top));
        c.Line(V(0, Table + 5), V(Wide, Table + 5), 8, SKColors.White.Fade(.6f));
    }

    protected override void Mound(Vector2 at, float size) => Bed(at + V(0, size * .05f), size * 1.5f);
    protected override void Way(Vector2 from, int inwards) { }

    /// <summary>Draws a plate.</summary>
    protected override void Bed(Vector2 at, float size) => c.Stand(at.X, at.Y - size * .03f, size, () =>
    {
        c.Ground(4, 52);
        c.Ball(0, 0, 48, 13, Stuff.White, 5);
        c.Flat(Oval(0, -1, 36, 8), Stuff.White.Deep().Fade(.35f));
    });
}
