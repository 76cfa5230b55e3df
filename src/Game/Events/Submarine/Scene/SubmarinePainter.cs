/*
 * Paints from back to front around an origin at the bottom middle, where y is negative upwards.
 * The caller chooses place and scale, as Submarine.Hull does, and uses the public points to attach
 * other nodes.
 */
namespace Zimoweave;

/// <summary>Draws the submarine, wherever it is seen. All measures are hundredths of its length.</summary>
public static class SubmarinePainter
{
    public static readonly Vector2 Porthole = V(-21, -29), Propeller = V(55, -28), Lamp = V(-49, -27);
    private static readonly Color hull = new(0xFFFFC93F), brass = new(0xFFFFF0C2), glass = new(0xFF7FD6F5);

    public static void Draw(ClayPen clay)
    {
        clay.Line(Polyline(V(4, -62), V(4, -84), V(-10, -84)), 7, Palette.Coral);
        clay.Shape(RoundRect(-14, -73, 36, 30, 9), hull, 6);
        clay.Shape(RoundRect(-18, -75, 44, 9, 4), Palette.Coral, 3);
        clay.Shape(Blob(V(53, -53), V(47, -28), V(53, -3), V(34, -14), V(34, -42)), Palette.Coral, 5);
        var body = Blob(V(0, -55), V(32, -48), V(47, -28), V(32, -8), V(0, -1), V(-33, -7), V(-50, -28), V(-33, -49));
        clay.Shape(body, hull, 9);
        // The stripe is wider than the body, 120 units against 97, so it is drawn inside the
        // body's outline to follow its curve.
        clay.DrawInside(body, () => clay.Flat(RoundRect(-60, -11, 120, 14), Palette.Coral.Fade(.85f)));
        clay.Shape(Disc(Porthole, 17), brass, 4);
        clay.Shape(Disc(Porthole, 12.5f), glass, 4, fall: .2f);
        clay.Shape(Disc(Lamp, 5), brass, 2);
    }
}
