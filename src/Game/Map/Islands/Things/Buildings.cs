using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Houses and towers, each drawn in hundredths of its size: a house's width, a tower's height.</summary>
public static class Buildings
{
    public static void Cottage(this Clay c, float x, float y, float size, Color wall, Color roof) =>
        c.Stand(x, y, size, () =>
    {
        SKPath chimney = Slab(18, -104, 14, 30, 3), house = Slab(-50, -55, 100, 55, 6);
        c.Ground(0, 58);
        c.Form(chimney, wall.Deep(), 5);
        c.Form(house, wall, 9);
        c.Door(0, 0, 34);
        c.Window(-31, -24, 19);
        c.Window(31, -24, 19);
        c.Roof(0, -44, 122, roof);
    });

    /// <summary>A house with a gable, as a child would draw it: the roof's ridge runs away from us.</summary>
    public static void Gable(this Clay c, float x, float y, float size, Color wall, Color roof) =>
        c.Stand(x, y, size, () =>
    {
        c.Ground(0, 56);
        c.Form(Cut(5, V(-40, 0), V(-40, -52), V(0, -88), V(40, -52), V(40, 0)), wall, 9);
        c.Line(Zigzag(V(-50, -46), V(0, -93), V(50, -46)), 13, roof.Deep());
        c.Line(Zigzag(V(-50, -49), V(0, -96), V(50, -49)), 11, roof);
        c.Line(Zigzag(V(-46, -54), V(0, -98)), 3, roof.Bright());
    });

    /// <summary>A roof seen a little from above, with three rows of round tiles.</summary>
    public static void Roof(this Clay c, float x, float y, float size, Color colour) => c.Stand(x, y, size, () =>
    {
        SKPath slope = Cut(6, V(-30, -39), V(30, -39), V(50, 0), V(-50, 0)), shadeOnWall = Slab(-41, -3, 82, 8);
        c.Blur(shadeOnWall, 2, colour.Deep().Fade(.35f));
        c.Form(slope, colour, 6);
        c.Inside(slope, () =>
        {
            for (int row = 0; row < 3; row++)
                for (int column = -5; column <= 5; column++)
                {
                    float at = (column + row % 2 * .5f) * 11.5f, edge = -31 + row * 12;
                    var tile = Bow(V(at - 5.7f, edge), V(at, edge + 5), V(at + 5.7f, edge));
                    c.Line(tile, 1.4f, colour.Deep().Fade(.45f));
                }
        });
    });

    public static void Door(this Clay c, float x, float y, float size) => c.Stand(x, y, size, () =>
    {
        SKPath door = Slab(-35, -100, 70, 100, 33), knob = Oval(18, -44, 5, 5);
        c.Form(door, Stuff.Wood, 14);
        c.Flat(knob, Stuff.Lamp);
    });

    public static void Window(this Clay c, float x, float y, float size, Color light = default) =>
        c.Stand(x, y, size, () =>
    {
        SKPath frame = Slab(-50, -50, 100, 100, 26), pane = Slab(-35, -35, 70, 70, 16);
        c.Form(frame, Stuff.White, 10);
        c.Form(pane, light == default ? Stuff.Glass : light, 14, .9f);
        c.Line(V(0, -30), V(0, 30), 8, Stuff.White);
        c.Line(V(-30, 0), V(30, 0), 8, Stuff.White);
    });

    public static void Lighthouse(this Clay c, float x, float y, float size, Color band) => c.Stand(x, y, size, () =>
    {
        SKPath tower = Taper(10.5f, 17, 70), lantern = Slab(-8, -83, 16, 15, 3),
            gallery = Slab(-15, -71.5f, 30, 5, 2.5f);
        SKPath cap = Dome(-80, 11.5f, 15), ball = Oval(0, -96, 2.2f, 2.2f);
        c.Ground(0, 26);
        c.Form(tower, Stuff.White, 7);
        c.Inside(tower, () => { foreach (int top in new[] { -66, -40, -14 }) c.Form(Hoop(top, 12), band, 5); });
        c.Door(0, 0, 13);
        c.Window(0, -33, 7.5f);
        c.Form(lantern, Stuff.Lamp, 5, 1);
        foreach (int bar in new[] { -3, 3 }) c.Line(V(bar, -82), V(bar, -70), 1.2f, band.Deep());
        c.Form(gallery, band.Deep(), 3);
        c.Form(cap, band, 5);
        c.Form(ball, Stuff.Lamp, 2);
    });

    /// <summary>A band round a tower: its edges sag, as round things do when one looks down on them.</summary>
    private static SKPath Hoop(float top, float height) =>
        Union([Slab(-20, top, 40, height), Oval(0, top + height, 20, 3)]).Without(Oval(0, top, 20, 3));

    private static SKPath Dome(float foot, float half, float height)
    {
        Vector2 side = V(half * .7f, -height * .6f), rim = V(half, 0), sag = V(0, height * .12f);
        return Blob(V(0, -height), side, rim, sag, V(-rim.X, 0), V(-side.X, side.Y)).Moved(0, foot);
    }

    public static void Windmill(this Clay c, float x, float y, float size, Color roof) => c.Stand(x, y, size, () =>
    {
        SKPath tower = Taper(14, 22, 60), cap = Dome(-57, 19, 22);
        c.Ground(0, 30);
        c.Form(tower, Stuff.White, 9);
        c.Door(0, 0, 19);
        c.Window(0, -34, 10);
        c.Form(cap, roof, 8);
    });

    /// <summary>The sails, round (0, 0): a part of its own, since they turn.</summary>
    public static void Sails(this Clay c, float size, Color cloth) => c.Stand(0, 0, size, () =>
    {
        for (int i = 0; i < 4; i++)
        {
            Vector2 along = Round(i / 4f + .06f, 1, 1), side = V(-along.Y, along.X), near = along * 24,
                far = along * 98;
            var sail = Cut(5, near + side * 4, far + side * 4, far + side * 28, near + side * 28);
            c.Line(default, along * 100, 6, Stuff.Wood);
            c.Form(sail, cloth, 6);
        }
        var hub = Oval(0, 0, 10, 10);
        c.Form(hub, Stuff.Lamp, 6);
    });

    public static void Greenhouse(this Clay c, float x, float y, float size) => c.Stand(x, y, size, () =>
    {
        SKPath house = Union([Slab(-50, -36, 100, 36, 3), Dome(-33, 50, 39)]), door = Slab(-10, -27, 20, 27, 5);
        c.Ground(0, 56);
        c.Form(house, new(0xFFC9F3F2), 10, .9f);
        c.Inside(house, () =>
        {
            foreach (var (at, tall) in new[] { (-34, 30), (-12, 42), (14, 34), (36, 40) })
                c.Bush(at, 0, tall, new(0xFF5FC47C));
            c.Flat(house, new Color(0x66E4FBFF));                                       // the panes, before the plants
            for (int rib = -2; rib <= 2; rib++)
                c.Line(Curve(V(rib * 21, 0), V(rib * 20, -36), V(rib * 10, -74)), 2.2f, Stuff.White);
            c.Line(V(-50, -36), V(50, -36), 3, Stuff.White);
        });
        c.Line(house, 3, Stuff.White);
        c.Form(door, new(0xFFFF9E7D), 5);
        c.Window(0, -17, 11);
    });

    /// <summary>The legs of a big wheel; its rim and its cabins are parts of their own.</summary>
    public static void WheelStand(this Clay c, float x, float y, float size) => c.Stand(x, y, size, () =>
    {
        var platform = Slab(-34, -9, 68, 12, 5);
        c.Ground(0, 42);
        c.Form(platform, Stuff.Lamp, 5);
        foreach (int leg in new[] { -26, 26 }) c.Line(V(0, -56), V(leg, -6), 4.5f, new(0xFF5B8DEF));
    });

    public static void WheelRim(this Clay c, float radius, Color colour) => c.Stand(0, 0, radius, () =>
    {
        SKPath rim = Oval(0, 0, 100, 100), shine = Oval(0, -2, 100, 100), ring = Oval(0, 0, 55, 55),
            hub = Oval(0, 0, 16, 16);
        c.Flat(rim, colour.Bright().Fade(.25f));
        for (int spoke = 0; spoke < 8; spoke++) c.Line(default, Round(spoke / 8f, 100, 100), 5, Stuff.White);
        c.Line(rim, 17, colour);
        c.Line(shine, 6, colour.Bright());
        c.Line(ring, 5, Stuff.White);
        c.Form(hub, Stuff.Lamp, 8);
    });

    public static void Cabin(this Clay c, float size, Color colour) => c.Stand(0, 0, size, () =>
    {
        SKPath cabin = Slab(-50, 0, 100, 85, 34), window = Slab(-36, 12, 72, 32, 14);
        c.Form(cabin, colour, 20);
        c.Form(window, Stuff.Glass, 8);
    });
}
