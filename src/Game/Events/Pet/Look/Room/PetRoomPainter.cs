/*
 * Draws the fixed scenery in room coordinates, where y grows downwards and the wall meets the
 * floor at FloorTop. Draw works from back to front: wall and floor with their patterns, the
 * skirting board, then window, ruler, furniture and mat. The wall has a hole in the shape of the
 * window, and Draw paints no sky in it; DrawSky is a separate call for what lies behind. Wall,
 * frame and opening share one outline, so they fit together.
 */
namespace Zimoweave;

/// <summary>Draws everything in the pet's room that doesn't move. The pet stands on (0, 0).</summary>
internal static class PetRoomPainter
{
    /// <summary>Half the width of the room: for a tablet, and for the widest window.</summary>
    public const float TabletHalfWidth = 730, MaxHalfWidth = 2300;
    public const float Top = -1370, Bottom = 1020, FloorTop = -190;
    /// <summary>
    /// The opening spans x from -180 to 180 and y from -1000 to -550: a box with an oval that
    /// rounds its upper end.
    /// </summary>
    private static readonly SKPath windowOutline =
        Union([RoundRect(-180, -880, 360, 330, 40), Oval(0, -870, 180, 130)]);

    public static void DrawSky(ClayPen c, PetRoomColours colours)
    {
        // Larger than the window's outline by 20 at the sides and top and by 30 below, so no gap
        // shows at the edge.
        var area = RoundRect(-200, -1020, 400, 500);
        c.Gradient(area, colours.Sky);
        if (colours.IsNight)
        {
            c.Blur(Disc(V(78, -870), 60), 26, new Color(0x90FFF3B8));
            // The second disc is cut out up and to the left, which leaves a crescent that is
            // thickest at the lower right.
            c.Shape(Disc(V(78, -870), 42).Without(Disc(V(58, -884), 36)), new Color(0xFFFFE9A0), 8);
        }
        else
        {
            c.Blur(Disc(V(90, -880), 66), 26, new Color(0xB0FFF3B0));
            c.Shape(Disc(V(90, -880), 44), Palette.Sun, 11);
        }
        // The hills reach far below the window's lower edge at -550. Only their tops, at -630 and
        // -594, rise into the opening.
        c.Shape(Oval(-110, -520, 190, 110), colours.Tint(0xFF8BD48A), 14, fall: .2f);
        c.Shape(Oval(120, -510, 200, 84), colours.Tint(0xFF74C97E), 14, fall: .2f);
    }

    /// <param name="halfWidth">How far wall and floor reach to each side.</param>
    public static void Draw(ClayPen c, PetRoomColours colours, float halfWidth)
    {
        var wall = RoundRect(-halfWidth, Top, 2 * halfWidth, FloorTop - Top).Without(windowOutline);
        c.Gradient(wall, colours.Wall);
        c.DrawInside(wall, () => DrawPattern(c, colours, halfWidth));
        var floor = RoundRect(-halfWidth, FloorTop, 2 * halfWidth, Bottom - FloorTop);
        c.Gradient(floor, colours.Floor);
        c.DrawInside(floor, () => DrawBoards(c, colours, halfWidth));
        c.Blur(RoundRect(-halfWidth, FloorTop, 2 * halfWidth, 26), 12, colours.Floor[2].Darker().Fade(.5f));
        // The board spans y from -234 to -186 and so covers the joint at -190. It must follow both
        // the floor and the shadow, and its ends lie 20 outside the room.
        c.Shape(RoundRect(-halfWidth - 20, FloorTop - 44, 2 * halfWidth + 40, 48, 10), colours.Tint(0xFFFFFFFF), 9);
        DrawWindow(c, colours);
        DrawRuler(c, colours);
        PetRoomDecor.DrawShelf(c, colours, -380, -600);
        PetRoomDecor.DrawBlocks(c, colours, 398, -118);
        DrawMat(c, colours);
        // A half width of exactly 730 gets no side pieces.
        if (halfWidth > TabletHalfWidth) PetRoomSides.Draw(c, colours);
    }

    /// <summary>Draws a faint pattern of small hearts on the wall.</summary>
    private static void DrawPattern(ClayPen c, PetRoomColours colours, float halfWidth)
    {
        // The extra column fills the edge: 730 / 150 gives 4, plus 1 is 5, so hearts run out to
        // 750 and DrawInside cuts off the rest.
        int countPerSide = (int)(halfWidth / 150) + 1;
        var faint = SKColors.White.Fade(colours.IsNight ? .07f : .4f);
        // Odd rows move by 75, half a step. The last row lies at -1370 + 60 + 8 * 135 = -230, just
        // above the floor.
        for (int row = 0; row < 9; row++)
            for (int i = -countPerSide; i <= countPerSide; i++)
                c.HeartOfCells(V(i * 150 + row % 2 * 75, Top + 60 + row * 135), 10, faint, flat: true);
    }

    private static void DrawBoards(ClayPen c, PetRoomColours colours, float halfWidth)
    {
        int countPerSide = (int)(halfWidth / 104) + 1;
        var seam = colours.Floor[2].Darker().Fade(.28f);
        // Seams are 104 apart at the wall and 235 apart at the front, which makes the boards seem
        // to come closer.
        for (int i = -countPerSide; i <= countPerSide; i++)
            c.Line(V(i * 104, FloorTop + 6), V(i * 235, Bottom), 5, seam);
    }

    private static void DrawWindow(ClayPen c, PetRoomColours colours)
    {
        // Taking the outline away again leaves a ring, so the frame doesn't cover the view.
        var frame = windowOutline.Thickened(46).Without(windowOutline);
        c.Blur(frame.Moved(6, 14), 10, colours.Wall[0].Darker().Fade(.4f));
        c.Shape(frame, colours.Tint(0xFFFFFFFF), 10);
        c.Shape(RoundRect(-8, -1000, 16, 460, 6), colours.Tint(0xFFFFFFFF), 5);
        c.Shape(RoundRect(-184, -766, 368, 15, 6), colours.Tint(0xFFFFFFFF), 5);
        PetRoomDecor.DrawCurtains(c, colours);
        c.Shape(RoundRect(-226, -560, 452, 42, 18), colours.Tint(0xFFFFF3DF), 10);
        PetRoomDecor.DrawPlant(c, colours, -120, -558, 100);
    }

    /// <summary>Draws the ruler on the wall, which shows the pet's height in cells.</summary>
    private static void DrawRuler(ClayPen c, PetRoomColours colours)
    {
        Color[] cellColours = [Palette.Leaf, Palette.Sun, Palette.Coral, Palette.Grape, Palette.Sea];
        c.Shape(RoundRect(352, -812, 84, 560, 24), colours.Tint(0xFFFFFFFF), 9);
        // Cells are stacked upwards in steps of 60, from y = -310 to -790. The five colours start
        // again at the sixth cell.
        for (int i = 0; i < 9; i++)
        {
            var colour = colours.Tint(cellColours[i % 5].Lighter());
            c.Shape(RoundRect(366, -310 - i * 60, 52, 52, 14), colour, 8);
            // Marks the upper edge of the third, sixth and ninth cell.
            if (i % 3 == 2) c.Line(V(436, -310 - i * 60), V(468, -310 - i * 60), 8, colours.Tint(0xFFFFFFFF));
        }
    }

    /// <summary>Draws a play mat of cells, seen a little from above.</summary>
    private static void DrawMat(ClayPen c, PetRoomColours colours)
    {
        const int Columns = 7, Rows = 4;
        const float Rim = .2f;
        var edge = MakeRectangle(46, -Rim, -Rim, Columns + Rim, Rows + Rim);
        c.Blur(edge.Moved(4, 12), 14, colours.Floor[2].Darker().Fade(.5f));
        c.Shape(edge, colours.Mat[2], 12, fall: .2f);
        for (int y = 0; y < Rows; y++)
            for (int x = 0; x < Columns; x++)
                c.Shape(MakeRectangle(16, x + .04f, y + .05f, x + .96f, y + .95f), colours.Mat[(x + y) % 2], 8,
                    fall: .2f);

        // All positions are measured in cells of the mat.
        SKPath MakeRectangle(float radius, float left, float top, float right, float bottom) => Polygon(radius,
            GetPoint(left, top), GetPoint(right, top), GetPoint(right, bottom), GetPoint(left, bottom));

        // Turns a place on the mat into a room position. The back edge is 700 wide at y = -104,
        // the front 890 wide at y = 226. Halfway, depth .5 gives .44 and y = 41.2, so the far rows
        // look flatter.
        Vector2 GetPoint(float column, float row)
        {
            float depth = row / Rows, y = -104 + 330 * (depth * .76f + depth * depth * .24f);
            return V((column / Columns - .5f) * (700 + 190 * depth), y);
        }
    }
}
