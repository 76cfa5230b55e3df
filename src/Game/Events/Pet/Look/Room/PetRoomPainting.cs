/*
 * Paints the still parts of the room onto a clay canvas, with (0, 0) as the pet's standing point
 * and negative y above it. Draw lays down the large surfaces first and then adds objects, each
 * covering what came before. Sky stands apart from Draw: the wall leaves the window open, and what
 * shows there has to be painted separately. The half width decides how many hearts and boards are
 * needed and whether the side pieces appear.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Draws everything in the pet's room that doesn't move. The pet stands on (0, 0).</summary>
internal static class PetRoomPainting
{
    /// <summary>Half the width of the room: for a tablet, and for the widest window.</summary>
    public const float TabletHalfWidth = 730, MaxHalfWidth = 2300;
    public const float Top = -1370, Bottom = 1020, FloorTop = -190;
    /// <summary>
    /// Wall, frame and opening all derive from this shape, so a change here moves them together.
    /// The curtains, bars and sill have their own numbers and must be adjusted by hand.
    /// </summary>
    private static readonly SKPath windowOutline =
        Union([RoundRect(-180, -880, 360, 330, 40), Oval(0, -870, 180, 130)]);

    public static void Sky(ClayPen c, PetRoomColours hour)
    {
        // Covers the whole opening with some overlap: x from -200 to 200 against the window's -180
        // to 180.
        var room = RoundRect(-200, -1020, 400, 500);
        c.Gradient(room, hour.Sky);
        if (hour.Night)
        {
            c.Blur(Disc(V(78, -870), 60), 26, new Color(0x90FFF3B8));
            // A disc of 36 cut from one of 42, with its middle 20 to the left and 14 higher,
            // leaves the moon's sickle.
            c.Shape(Disc(V(78, -870), 42).Without(Disc(V(58, -884), 36)), new Color(0xFFFFE9A0), 8);
        }
        else
        {
            c.Blur(Disc(V(90, -880), 66), 26, new Color(0xB0FFF3B0));
            c.Shape(Disc(V(90, -880), 44), Palette.Sun, 11);
        }
        c.Shape(Oval(-110, -520, 190, 110), hour.Tint(0xFF8BD48A), 14, fall: .2f);
        c.Shape(Oval(120, -510, 200, 84), hour.Tint(0xFF74C97E), 14, fall: .2f);
    }

    /// <param name="half">How far wall and floor reach to each side.</param>
    public static void Draw(ClayPen c, PetRoomColours hour, float half)
    {
        var wall = RoundRect(-half, Top, 2 * half, FloorTop - Top).Without(windowOutline);
        c.Gradient(wall, hour.Wall);
        // The clip keeps hearts out of the window and off the area beyond the wall.
        c.Inside(wall, () => Pattern(c, hour, half));
        var floor = RoundRect(-half, FloorTop, 2 * half, Bottom - FloorTop);
        c.Gradient(floor, hour.Floor);
        c.Inside(floor, () => Boards(c, hour, half));
        c.Blur(RoundRect(-half, FloorTop, 2 * half, 26), 12, hour.Floor[2].Darker().Fade(.5f));
        // Hides the line between wall and floor: the board ends at -186, 4 below the joint. Drawn
        // earlier, it would vanish under the floor.
        c.Shape(RoundRect(-half - 20, FloorTop - 44, 2 * half + 40, 48, 10), hour.Tint(0xFFFFFFFF), 9);
        Window(c, hour);
        Ruler(c, hour);
        PetRoomDecor.Shelf(c, hour, V(-380, -600));
        PetRoomDecor.Blocks(c, hour, V(398, -118));
        Mat(c, hour);
        if (half > TabletHalfWidth) PetRoomSides.Draw(c, hour);
    }

    /// <summary>Draws a faint pattern of small hearts on the wall.</summary>
    private static void Pattern(ClayPen c, PetRoomColours hour, float half)
    {
        // Rounds down and adds one. For 2300 that is 15 + 1 = 16, so the columns end at 2400,
        // outside the wall.
        int side = (int)(half / 150) + 1;
        var faint = SKColors.White.Fade(hour.Night ? .07f : .4f);
        // The shift of every second row by 75 sets its hearts between those of the row above.
        for (int row = 0; row < 9; row++)
            for (int i = -side; i <= side; i++)
                c.HeartOfCells(V(i * 150 + row % 2 * 75, Top + 60 + row * 135), 10, faint, flat: true);
    }

    private static void Boards(ClayPen c, PetRoomColours hour, float half)
    {
        // For 730 the count is 7 + 1 = 8. The outermost seam starts at 832, and its part outside
        // the floor is clipped.
        int side = (int)(half / 104) + 1;
        var seam = hour.Floor[2].Darker().Fade(.28f);
        for (int i = -side; i <= side; i++) c.Line(V(i * 104, FloorTop + 6), V(i * 235, Bottom), 5, seam);
    }

    private static void Window(ClayPen c, PetRoomColours hour)
    {
        // Only the ring around the opening remains. The two bars below cross the opening and
        // divide it into panes.
        var frame = windowOutline.Thickened(46).Without(windowOutline);
        c.Blur(frame.Moved(6, 14), 10, hour.Wall[0].Darker().Fade(.4f));
        c.Shape(frame, hour.Tint(0xFFFFFFFF), 10);
        c.Shape(RoundRect(-8, -1000, 16, 460, 6), hour.Tint(0xFFFFFFFF), 5);
        c.Shape(RoundRect(-184, -766, 368, 15, 6), hour.Tint(0xFFFFFFFF), 5);
        PetRoomDecor.Curtains(c, hour);
        c.Shape(RoundRect(-226, -560, 452, 42, 18), hour.Tint(0xFFFFF3DF), 10);
        // The plant's origin at y = -558 is 2 below the sill's upper edge, so the pot must be
        // drawn over the sill.
        PetRoomDecor.Plant(c, hour, V(-120, -558));
    }

    /// <summary>Draws the ruler on the wall, which shows the pet's height in cells.</summary>
    private static void Ruler(ClayPen c, PetRoomColours hour)
    {
        Color[] colours = [Palette.Leaf, Palette.Sun, Palette.Coral, Palette.Grape, Palette.Sea];
        c.Shape(RoundRect(352, -812, 84, 560, 24), hour.Tint(0xFFFFFFFF), 9);
        // Counts from the bottom up. Each cell is 52 high in a step of 60, which leaves a gap of
        // 8.
        for (int i = 0; i < 9; i++)
        {
            var colour = hour.Tint(colours[i % 5].Lighter());
            c.Shape(RoundRect(366, -310 - i * 60, 52, 52, 14), colour, 8);
            // True for i = 2, 5 and 8, so the marks lie at -430, -610 and -790.
            if (i % 3 == 2) c.Line(V(436, -310 - i * 60), V(468, -310 - i * 60), 8, hour.Tint(0xFFFFFFFF));
        }
    }

    /// <summary>Draws a play mat of cells, seen a little from above.</summary>
    private static void Mat(ClayPen c, PetRoomColours hour)
    {
        const int Columns = 7, Rows = 4;
        // Maps columns and rows to the room. Column 3.5 is always at x = 0; column 7 is at 350 in
        // the back and 445 in front. The square of deep makes nearer rows taller.
        Vector2 At(float x, float y)
        {
            float deep = y / Rows, down = -104 + 330 * (deep * .76f + deep * deep * .24f);
            return V((x / Columns - .5f) * (700 + 190 * deep), down);
        }
        const float More = .2f;
        // The rim is .2 of a cell on each side, so it passes through At with values below 0 and
        // above 7 or 4, and follows the same perspective.
        var edge = Polygon(46, At(-More, -More), At(Columns + More, -More), At(Columns + More, Rows + More),
            At(-More, Rows + More));
        c.Blur(edge.Moved(4, 12), 14, hour.Floor[2].Darker().Fade(.5f));
        c.Shape(edge, hour.Mat[2], 12, fall: .2f);
        // The sum of x and y alternates between the first two mat colours, as on a chessboard; the
        // third is the rim's.
        for (int y = 0; y < Rows; y++)
            for (int x = 0; x < Columns; x++)
                c.Shape(Polygon(16, At(x + .04f, y + .05f), At(x + .96f, y + .05f), At(x + .96f, y + .95f),
                    At(x + .04f, y + .95f)), hour.Mat[(x + y) % 2], 8, fall: .2f);
    }
}
