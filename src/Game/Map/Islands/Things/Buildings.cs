/*
 * Draws houses and their parts from clay shapes, as extension methods that keep no state. Each
 * method opens DrawAt and works in its own units, with y = 0 at the lower edge and negative y
 * upwards; a window is centred on its point instead. A part drawn inside a building takes its
 * place and size in the building's units. Later shapes cover earlier ones, so the order of calls
 * is the order of depth.
 */
namespace Zimoweave;

/// <summary>
/// Houses and towers. Each is drawn in hundredths of its size, which is a house's width or a tower's height.
/// </summary>
public static class Buildings
{
    public static void Cottage(this ClayPen c, float x, float y, float size, Color wall, Color roof) =>
        c.DrawAt(x, y, size, () =>
    {
        // With size 122 the roof covers y from about -92 to -44, so the chimney's foot at -74 ends
        // behind it; the roof must come after both.
        SKPath chimney = RoundRect(18, -104, 14, 30, 3), house = RoundRect(-50, -55, 100, 55, 6);
        c.Shadow(0, 58);
        c.Shape(chimney, wall.Darker(), 5);
        c.Shape(house, wall, 9);
        c.Door(0, 0, 34);
        c.Window(-31, -24, 19);
        c.Window(31, -24, 19);
        c.Roof(0, -44, 122, roof);
    });

    /// <summary>A house seen from its gable end, as a child would draw it.</summary>
    public static void Gable(this ClayPen c, float x, float y, float size, Color wall, Color roof) =>
        c.DrawAt(x, y, size, () =>
    {
        c.Shadow(0, 56);
        c.Shape(Polygon(5, V(-40, 0), V(-40, -52), V(0, -88), V(40, -52), V(40, 0)), wall, 9);
        // The darker, wider line lies 3 units lower, so it shows as an edge under the roof.
        c.Line(Polyline(V(-50, -46), V(0, -93), V(50, -46)), 13, roof.Darker());
        c.Line(Polyline(V(-50, -49), V(0, -96), V(50, -49)), 11, roof);
        c.Line(Polyline(V(-46, -54), V(0, -98)), 3, roof.Lighter());
    });

    /// <summary>A roof seen a little from above, with three rows of round tiles.</summary>
    public static void Roof(this ClayPen c, float x, float y, float size, Color colour) => c.DrawAt(x, y, size, () =>
    {
        // The shade is 82 wide: in a cottage's roof of size 122 that makes 100, the width of the
        // wall.
        SKPath slope = Polygon(6, V(-30, -39), V(30, -39), V(50, 0), V(-50, 0)),
            shadeOnWall = RoundRect(-41, -3, 82, 8);
        c.Blur(shadeOnWall, 2, colour.Darker().Fade(.35f));
        c.Shape(slope, colour, 6);
        c.DrawInside(slope, () =>
        {
            for (int row = 0; row < 3; row++)
                for (int column = -5; column <= 5; column++)
                {
                    // Row 1 moves half a tile to the right, so the joints alternate; the columns
                    // reach past 50 on both sides, and the clip cuts them off at the slope.
                    float tileX = (column + row % 2 * .5f) * 11.5f, tileY = -31 + row * 12;
                    var tile = Arc(V(tileX - 5.7f, tileY), V(tileX, tileY + 5), V(tileX + 5.7f, tileY));
                    c.Line(tile, 1.4f, colour.Darker().Fade(.45f));
                }
        });
    });

    public static void Door(this ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        SKPath door = RoundRect(-35, -100, 70, 100, 33), knob = Oval(18, -44, 5, 5);
        c.Shape(door, Materials.Wood, 14);
        c.Flat(knob, Materials.Lamp);
    });

    public static void Window(this ClayPen c, float x, float y, float size, Color light = default) =>
        c.DrawAt(x, y, size, () =>
    {
        SKPath frame = RoundRect(-50, -50, 100, 100, 26), pane = RoundRect(-35, -35, 70, 70, 16);
        c.Shape(frame, Materials.White, 10);
        // The colour default stands for no colour, and the pane then gets Glass.
        c.Shape(pane, light == default ? Materials.Glass : light, 14, .9f);
        c.Line(V(0, -30), V(0, 30), 8, Materials.White);
        c.Line(V(-30, 0), V(30, 0), 8, Materials.White);
    });

    public static void Greenhouse(this ClayPen c, float x, float y, float size) => c.DrawAt(x, y, size, () =>
    {
        // Walls and dome overlap and become one outline, which serves as body, clip, pane and
        // frame.
        SKPath house = Union([RoundRect(-50, -36, 100, 36, 3), Dome(-33, 50, 39)]),
            door = RoundRect(-10, -27, 20, 27, 5);
        c.Shadow(0, 56);
        c.Shape(house, new(0xFFC9F3F2), 10, .9f);
        c.DrawInside(house, () =>
        {
            // A bush of size 40 at 36 reaches to about 56, past the wall at 50; the clip cuts it
            // off.
            foreach (var (bushX, bushHeight) in new[] { (-34, 30), (-12, 42), (14, 34), (36, 40) })
                c.Bush(bushX, 0, bushHeight, new(0xFF5FC47C));
            c.Flat(house, new Color(0x66E4FBFF));  // the glass in front of the plants
            for (int rib = -2; rib <= 2; rib++)
                c.Line(Curve(V(rib * 21, 0), V(rib * 20, -36), V(rib * 10, -74)), 2.2f, Materials.White);
            c.Line(V(-50, -36), V(50, -36), 3, Materials.White);
        });
        // Drawn outside the clip, so the frame keeps its full thickness.
        c.Line(house, 3, Materials.White);
        c.Shape(door, new(0xFFFF9E7D), 5);
        c.Window(0, -17, 11);
    });

    /// <summary>A fire behind an arch; stockings hang from the shelf above it.</summary>
    public static void Fireplace(this ClayPen c, float x, float y, float size, Color stone) =>
        c.DrawAt(x, y, size, () =>
        {
            SKPath front = RoundRect(-52, -78, 104, 78, 6), hearth = RoundRect(-31, -50, 62, 54, 26);
            c.Shadow(0, 60);
            c.Shape(front, stone, 7);
            c.Bricks(front, stone, 20, 11, gap: 1.6f);
            c.Shape(hearth, stone.Darker().Darker(), 6);
            c.DrawInside(hearth, () =>
            {
                c.Flat(hearth, new(0xFF5A3550));
                c.Glow(V(0, -8), 40, Materials.Lamp.Fade(.8f));
                c.Icon("fire", 0, -2, 40, shadow: 0);
            });
            c.Shape(RoundRect(-24, -8, 48, 10, 5), Materials.Wood, 4);
            c.Shape(RoundRect(-60, -86, 120, 12, 4), Materials.Plank, 4);
            c.Icon("mantelpiece-clock", 0, -85, 40, shadow: 30);
            foreach (int side in new[] { -40, 40 }) c.Icon("candle", side, -85, 32, shadow: 20);
            foreach (var (side, wool) in new[] { (-41, 0xFFF2606B), (41, 0xFF4FBF8A) })
            {
                // The stockings are moved, not mirrored, so both toes point to the right; the cuff
                // comes after and covers the top.
                c.Shape(Blob("-6,-74 6,-74 6,-52 14,-47 10,-40 -5,-43").Moved(side, 0), new(wool), 4);
                c.Shape(RoundRect(side - 8, -77, 16, 8, 4), Materials.White, 3);
            }
            // Comes last so that its light falls on the shelf and the stockings too.
            c.Glow(V(0, -20), 90, Materials.Lamp.Fade(.22f));
        });
}
