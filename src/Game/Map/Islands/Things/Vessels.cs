namespace Zimoweave;

/// <summary>
/// Things that swim or fly, drawn in hundredths of their size. Those that move are drawn round (0, 0).
/// </summary>
public static class Vessels
{
    /// <summary>A pier that leads down the screen, out over the water. It is twice as long as it is wide.</summary>
    public static void Pier(this ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        SKPath shadow = RoundRect(-36, 40, 100, 184, 9), leg = RoundRect(-7, 176, 14, 46, 7),
            pole = RoundRect(-8, -26, 16, 40, 8);
        c.Blur(shadow, 9, c.Light.Shade.Fade(.35f));
        foreach (int side in new[] { -36, 0, 36 }) c.Shape(leg.Moved(side, 0), Materials.Bark.Darker(), 6);
        for (int plankY = 0; plankY < 200; plankY += 20)
        {
            var plank = RoundRect(-50 - plankY / 20 % 2 * 4, plankY, 104, 22, 5);
            c.Shape(plank.Moved(0, 7), Materials.Bark, 4);
            c.Shape(plank, Materials.Plank.Lighter(), 4, .5f, .2f);
        }
        foreach (int side in new[] { -44, 46 })
            foreach (int poleY in new[] { 20, 196 }) c.Shape(pole.Moved(side, poleY), Materials.Wood, 6);
    });

    /// <summary>
    /// The shadow and the ring of water round a floating thing. Without them, a boat looks like a sticker on the sea.
    /// </summary>
    public static void Ripple(this ClayPen c, float halfWidth)
    {
        var shadow = Oval(0, 4, halfWidth * .9f, halfWidth * .2f);
        var ring = Oval(0, 0, halfWidth * 1.1f, halfWidth * .25f);
        c.Blur(shadow, 4, c.Light.Shade.Fade(.28f));
        c.Line(ring, 2.6f, SKColors.White.Fade(.65f));
    }

    /// <summary>An icon that floats.</summary>
    public static void Afloat(this ClayPen c, string icon, float size) => c.DrawAt(0, 0, size, () =>
    {
        c.Ripple(44);
        c.Icon(icon, 0, 4, 100, shadow: 0);
    });

    public static void Boat(this ClayPen c, float size, Color paint, Color cloth) => c.DrawAt(0, 0, size, () =>
    {
        SKPath hull = Polygon(8, Points("-46,-26 52,-26 34,4 -30,4")), rail = RoundRect(-47, -29, 100, 7, 3.5f);
        SKPath mast = RoundRect(-3, -101, 5, 80, 2);
        SKPath mainsail = Polygon(5, Points("5,-100 46,-32 5,-28")), jib = Polygon(4, Points("-6,-84 -6,-30 -36,-34"));
        c.Ripple(46);
        c.Shape(mast, Materials.Bark, 3);
        c.Shape(mainsail, cloth, 10);
        c.Shape(jib, Materials.White, 8);
        c.Shape(hull, paint, 10);
        c.Shape(rail, Materials.White, 4);
    });

    public static void AirBalloon(this ClayPen c, float size, Color cloth, Color band) => c.DrawAt(0, 0, size, () =>
    {
        SKPath bag = Blob("0,-50 36,-34 42,0 20,34 0,42 -20,34 -42,0 -36,-34");
        SKPath stripe = Oval(0, -4, 16, 50), basket = RoundRect(-11, 58, 22, 16, 5);
        foreach (int side in new[] { -1, 1 }) c.Line(V(side * 20, 30), V(side * 9, 62), 1.5f, Materials.Bark);
        c.Shape(bag, cloth, 10);
        c.DrawInside(bag, () => c.Shape(stripe, band, 5));
        c.Shape(basket, Materials.Plank, 5);
    });

    public static void Cloud(this ClayPen c, float size, Color colour, Vector2 position = default) =>
        c.DrawAt(position.X, position.Y, size, () => c.Shape(Union([RoundRect(-50, -10, 100, 24, 12),
            Oval(-16, -13, 20, 18), Oval(12, -20, 23, 22), Oval(32, -4, 14, 12)]), colour, 7, .9f, .1f));
}
