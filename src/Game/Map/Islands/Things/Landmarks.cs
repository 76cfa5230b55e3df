using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Tall buildings that are seen from afar: a lighthouse, a windmill, a big wheel. Each is drawn in hundredths of its
/// size.
/// </summary>
public static class Landmarks
{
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

    public static void Windmill(this Clay c, float x, float y, float size, Color roof) => c.Stand(x, y, size, () =>
    {
        SKPath tower = Taper(14, 22, 60), cap = Dome(-57, 19, 22);
        c.Ground(0, 30);
        c.Form(tower, Stuff.White, 9);
        c.Door(0, 0, 19);
        c.Window(0, -34, 10);
        c.Form(cap, roof, 8);
    });

    /// <summary>The sails of the windmill, round (0, 0). They are drawn separately, because they turn.</summary>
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

    /// <summary>The legs of a big wheel. Its rim and its cabins are drawn separately, because they move.</summary>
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

    /// <summary>
    /// Returns a band round a tower. Its edges curve downwards, because the viewer looks down on the tower.
    /// </summary>
    private static SKPath Hoop(float top, float height) =>
        Union([Slab(-20, top, 40, height), Oval(0, top + height, 20, 3)]).Without(Oval(0, top, 20, 3));
}
