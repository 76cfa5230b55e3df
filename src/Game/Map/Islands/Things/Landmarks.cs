namespace Zimoweave;

/// <summary>
/// Tall buildings that are seen from afar: a lighthouse, a windmill, a big wheel. Each is drawn in hundredths of its
/// size.
/// </summary>
public static class Landmarks
{
    public static void Lighthouse(this ClayPen c, float x, float y, float size, Color band) =>
        c.DrawAt(x, y, size, () =>
        {
            SKPath tower = Taper(10.5f, 17, 70), lantern = RoundRect(-8, -83, 16, 15, 3),
                gallery = RoundRect(-15, -71.5f, 30, 5, 2.5f);
            SKPath cap = Dome(-80, 11.5f, 15), ball = Oval(0, -96, 2.2f, 2.2f);
            c.Shadow(0, 26);
            c.Shape(tower, Materials.White, 7);
            c.DrawInside(tower, () =>
            {
                foreach (int top in new[] { -66, -40, -14 }) c.Shape(Hoop(top, 12), band, 5);
            });
            c.Door(0, 0, 13);
            c.Window(0, -33, 7.5f);
            c.Shape(lantern, Materials.Lamp, 5, 1);
            foreach (int bar in new[] { -3, 3 }) c.Line(V(bar, -82), V(bar, -70), 1.2f, band.Darker());
            c.Shape(gallery, band.Darker(), 3);
            c.Shape(cap, band, 5);
            c.Shape(ball, Materials.Lamp, 2);
        });

    public static void Windmill(this ClayPen c, float x, float y, float size, Color roof) => c.DrawAt(x, y, size, () =>
    {
        SKPath tower = Taper(14, 22, 60), cap = Dome(-57, 19, 22);
        c.Shadow(0, 30);
        c.Shape(tower, Materials.White, 9);
        c.Door(0, 0, 19);
        c.Window(0, -34, 10);
        c.Shape(cap, roof, 8);
    });

    /// <summary>The sails of the windmill, round (0, 0). They are drawn separately, because they turn.</summary>
    public static void Sails(this ClayPen c, float size, Color cloth) => c.DrawAt(0, 0, size, () =>
    {
        for (int i = 0; i < 4; i++)
        {
            Vector2 direction = OvalPoint(i / 4f + .06f, 1, 1), side = V(-direction.Y, direction.X);
            Vector2 inner = direction * 24, outer = direction * 98;
            var sail = Polygon(5, inner + side * 4, outer + side * 4, outer + side * 28, inner + side * 28);
            c.Line(default, direction * 100, 6, Materials.Wood);
            c.Shape(sail, cloth, 6);
        }
        var hub = Oval(0, 0, 10, 10);
        c.Shape(hub, Materials.Lamp, 6);
    });

    /// <summary>The legs of a big wheel. Its rim and its cabins are drawn separately, because they move.</summary>
    public static void WheelStand(this ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        var platform = RoundRect(-34, -9, 68, 12, 5);
        c.Shadow(0, 42);
        c.Shape(platform, Materials.Lamp, 5);
        foreach (int leg in new[] { -26, 26 }) c.Line(V(0, -56), V(leg, -6), 4.5f, new(0xFF5B8DEF));
    });

    public static void WheelRim(this ClayPen c, float radius, Color colour) => c.DrawAt(0, 0, radius, () =>
    {
        SKPath rim = Oval(0, 0, 100, 100), shine = Oval(0, -2, 100, 100), ring = Oval(0, 0, 55, 55),
            hub = Oval(0, 0, 16, 16);
        c.Flat(rim, colour.Lighter().Fade(.25f));
        for (int spoke = 0; spoke < 8; spoke++) c.Line(default, OvalPoint(spoke / 8f, 100, 100), 5, Materials.White);
        c.Line(rim, 17, colour);
        c.Line(shine, 6, colour.Lighter());
        c.Line(ring, 5, Materials.White);
        c.Shape(hub, Materials.Lamp, 8);
    });

    public static void Cabin(this ClayPen c, float size, Color colour) => c.DrawAt(0, 0, size, () =>
    {
        SKPath cabin = RoundRect(-50, 0, 100, 85, 34), window = RoundRect(-36, 12, 72, 32, 14);
        c.Shape(cabin, colour, 20);
        c.Shape(window, Materials.Glass, 8);
    });

    /// <summary>
    /// Returns a band round a tower. Its edges curve downwards, because the viewer looks down on the tower.
    /// </summary>
    private static SKPath Hoop(float top, float height) =>
        Union([RoundRect(-20, top, 40, height), Oval(0, top + height, 20, 3)]).Without(Oval(0, top, 20, 3));
}
