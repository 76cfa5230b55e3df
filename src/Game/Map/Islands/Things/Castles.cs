/*
 * Draws buildings for adventures as layers of clay, back to front, without keeping any state.
 * Tower, Cave and Tent work inside DrawAt, with the foot at y = 0 and negative y upwards. Bridge
 * and Pagoda take no size and draw straight in the caller's units, so their strokes and gaps are
 * fixed.
 */
namespace Zimoweave;

/// <summary>Towers, caves, tents and bridges for adventures. Most are drawn in hundredths of their size.</summary>
public static class Castles
{
    /// <summary>A round tower with a pointed roof; its size is the height.</summary>
    public static void Tower(this ClayPen c, float x, float y, float size, float halfWidth, Color wall, Color roof) =>
        c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, halfWidth * 1.4f);
        // halfWidth counts in hundredths of the height: at size 200, a value of 15 makes 30 units.
        // Ledge and eaves grow with it, here to 18 and 20.4, so the roof overhangs.
        c.Shape(Taper(halfWidth, halfWidth * 1.14f, 68), wall, halfWidth * .5f);
        c.Block(-halfWidth * 1.2f, -72, halfWidth * 2.4f, 8, 3, wall.Lighter(), 3);
        c.Shape(Blob(V(0, -104), V(halfWidth * .62f, -86), V(halfWidth * 1.36f, -70), V(0, -65),
            V(-halfWidth * 1.36f, -70), V(-halfWidth * .62f, -86)), roof, halfWidth * .5f);
        c.Dot(V(0, -104), 2.4f, Materials.Lamp);
    });

    /// <summary>A hill with a cave; its size is the width.</summary>
    public static void Cave(this ClayPen c, float x, float y, float size, Color stone) => c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, 58);
        c.Shape(Blob("-54,-4 -50,-44 -26,-72 6,-82 36,-64 52,-34 54,-4 0,3"), stone, 12);
        c.Shape(Blob("-24,0 -25,-30 0,-50 25,-30 24,0 0,2"), stone.Darker().Mix(c.Light.Shade, .7f), 6);
    });

    /// <summary>A tent; its size is the width.</summary>
    public static void Tent(this ClayPen c, float x, float y, float size, Color cloth) => c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, 60);
        c.Shape(Polygon(4, V(4, -78), V(34, -72), V(62, 0), V(30, 0)), cloth.Darker(), 8);
        c.Shape(Polygon(4, V(-50, 0), V(2, -80), V(38, 0)), cloth, 9);
        c.Shape(Polygon(2, V(-22, 0), V(1, -54), V(15, 0)), cloth.Darker().Mix(c.Light.Shade, .6f), 5);
        c.Shape(Polygon(2, V(1, -56), V(15, 0), V(24, 0)), cloth.Lighter(), 3);
    });

    /// <summary>A bridge of boards, with a rope on each side.</summary>
    public static void Bridge(this ClayPen c, Vector2 from, Vector2 to, float width, float sag)
    {
        var path = Arc(from, (from + to) / 2 + V(0, sag), to);
        c.Blur(path.Moved(6, 40).Thickened(width, line: true), 10, c.Light.Shade.Fade(.3f));
        foreach (var (position, direction) in path.PointsEvery(17))
        {
            // A quarter turn of the direction: for (1, 0) it is (0, width / 2), so a board lies
            // across the path.
            var across = V(-direction.Y, direction.X) * width / 2;
            c.Line(position - across + V(0, 5), position + across + V(0, 5), 14, Materials.Bark);
            c.Line(position - across, position + across, 13, Materials.Plank.Lighter());
        }
        // Both ropes are raised by 10: with a width of 60 they lie at -40 and 20.
        foreach (int side in new[] { -1, 1 }) c.Line(path.Moved(0, side * width / 2 - 10), 5, Materials.Wood);
    }

    /// <summary>A pagoda with four floors, 420 units high.</summary>
    public static void Pagoda(this ClayPen c, float x, float foot, Color roof)
    {
        for (int floor = 0; floor < 4; floor++)
        {
            // The half widths are 105, 88, 71 and 54. Floors go from the bottom upwards, because
            // each wall reaches 4 units below y, over the roof beneath it.
            float halfWidth = 105 - 17 * floor, y = foot - floor * 88;
            c.Shape(RoundRect(x - halfWidth * .66f, y - 88, halfWidth * 1.32f, 92, 6), Materials.White, 10);
            // On the top floor the windows are 21.6 apart and 20 wide, so a much narrower floor
            // would make them overlap.
            for (int i = -1; i <= 1; i++)
                c.Shape(RoundRect(x + i * halfWidth * .4f - 10, y - 46, 20, 36, 9), Materials.Lamp, 4);
            c.Shape(Blob(V(x - halfWidth * .7f, y - 96), V(x, y - 104), V(x + halfWidth * .7f, y - 96),
                V(x + halfWidth * 1.3f, y - 70), V(x + halfWidth * .9f, y - 56), V(x, y - 60),
                V(x - halfWidth * .9f, y - 56), V(x - halfWidth * 1.3f, y - 70)), roof, 12);
        }
        // The top roof ends at foot - 368; the spire starts inside it at foot - 360, and its 60
        // units make up the 420.
        c.Shape(Taper(2, 9, 60).Moved(x, foot - 360), Materials.Lamp, 4);
    }
}
