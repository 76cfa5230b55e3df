namespace Zimoweave;

/// <summary>
/// Draws the rocket, wherever it is seen. All measures are hundredths of its height, and its feet are at (0, 0).
/// </summary>
public static class RocketPainter
{
    public static readonly Vector2 Window = V(0, -58);
    private static readonly Color hull = new(0xFFF6F3FF), metal = new(0xFFB9B2E6), glass = new(0xFF7FD6F5);

    public static void Draw(ClayPen c)
    {
        foreach (int side in new[] { -1, 1 })
            c.Shape(Blob(V(side * 18, -42), V(side * 38, -22), V(side * 40, 2), V(side * 27, -4), V(side * 15, -12)),
                Palette.Coral, 6);
        c.Shape(RoundRect(-13, -12, 26, 12, 5), metal, 4);
        var body = Blob(V(0, -100), V(17, -82), V(26, -54), V(23, -24), V(13, -9), V(-13, -9), V(-23, -24), V(-26, -54),
            V(-17, -82));
        c.Shape(body, hull, 9);
        c.DrawInside(body, () =>
        {
            c.Flat(RoundRect(-40, -110, 80, 30), Palette.Coral);
            c.Flat(RoundRect(-40, -30, 80, 9), Palette.Sun);
        });
        c.Shape(Disc(Window, 15.5f), Palette.Sun, 4);
        c.Shape(Disc(Window, 11.5f), glass, 4, fall: .2f);
    }
}
