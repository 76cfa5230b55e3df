/*
 * Draws the room's unmoving background, centred on the pet, with y = Corner as the line between
 * wall and floor. PetChamber calls Draw with a half width; wall and floor are stretched to it,
 * while window, ruler and mat keep their places. Later calls cover earlier ones, so the order in
 * Draw matters. The window is cut out of the wall, and Sky, which Draw doesn't call, paints a view
 * that fits behind it.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Draws everything in the pet's room that doesn't move. The pet stands on (0, 0).</summary>
internal static class PetWall
{
    /// <summary>Half the width of the room: for a tablet, and for the widest window.</summary>
    public const float Half = 730, HalfHall = 2300;
    public const float Top = -1370, Bottom = 1020, Corner = -190;
    /// <summary>
    /// Box and oval overlap between y = -880 and -740, which gives one closed shape with a round
    /// top.
    /// </summary>
    private static readonly SKPath pane = Union([Slab(-180, -880, 360, 330, 40), Oval(0, -870, 180, 130)]);

    public static void Sky(Clay c, PetHour hour)
    {
        var room = Slab(-200, -1020, 400, 500);
        c.Fall(room, hour.Sky);
        if (hour.Night)
        {
            c.Blur(Disc(V(78, -870), 60), 26, new Color(0x90FFF3B8));
            c.Form(Disc(V(78, -870), 42).Without(Disc(V(58, -884), 36)), new Color(0xFFFFE9A0), 8);
        }
        else
        {
            c.Blur(Disc(V(90, -880), 66), 26, new Color(0xB0FFF3B0));
            c.Form(Disc(V(90, -880), 44), Palette.Sun, 11);
        }
        // Both hills are wider than the window allows to be seen, and the wall has to cover the
        // rest.
        c.Form(Oval(-110, -520, 190, 110), hour.Of(0xFF8BD48A), 14, fall: .2f);
        c.Form(Oval(120, -510, 200, 84), hour.Of(0xFF74C97E), 14, fall: .2f);
    }

    /// <param name="half">How far wall and floor reach to each side.</param>
    public static void Draw(Clay c, PetHour hour, float half)
    {
        var wall = Slab(-half, Top, 2 * half, Corner - Top).Without(pane);
        c.Fall(wall, hour.Wall);
        // Hearts are placed on a plain grid, without regard to the window; the clip to the wall
        // removes those in the opening.
        c.Inside(wall, () => Pattern(c, hour, half));
        var floor = Slab(-half, Corner, 2 * half, Bottom - Corner);
        c.Fall(floor, hour.Floor);
        c.Inside(floor, () => Boards(c, hour, half));
        // A soft shadow at the back of the floor. It follows the boards, so it darkens their seams
        // too, and the skirting board then covers its upper edge.
        c.Blur(Slab(-half, Corner, 2 * half, 26), 12, hour.Floor[2].Deep().Fade(.5f));
        c.Form(Slab(-half - 20, Corner - 44, 2 * half + 40, 48, 10), hour.Of(0xFFFFFFFF), 9);
        Window(c, hour);
        Ruler(c, hour);
        PetCorner.Shelf(c, hour, V(-380, -600));
        PetCorner.Blocks(c, hour, V(398, -118));
        Mat(c, hour);
        // The parameter is compared with the tablet's 730, so at that width PetSides is left out.
        if (half > Half) PetSides.Draw(c, hour);
    }

    /// <summary>Draws a faint pattern of small hearts on the wall.</summary>
    private static void Pattern(Clay c, PetHour hour, float half)
    {
        // One column more than fits, on both sides of the middle one. For 730 this gives 5, so i
        // runs from -5 to 5 and makes 11 hearts a row.
        int side = (int)(half / 150) + 1;
        var faint = SKColors.White.Fade(hour.Night ? .07f : .4f);
        for (int row = 0; row < 9; row++)
            for (int i = -side; i <= side; i++)
                c.HeartOfCells(V(i * 150 + row % 2 * 75, Top + 60 + row * 135), 10, faint, flat: true);
    }

    private static void Boards(Clay c, PetHour hour, float half)
    {
        int side = (int)(half / 104) + 1;
        var seam = hour.Floor[2].Deep().Fade(.28f);
        // Lines fan out from the wall: the first seam beside the middle goes from x = 104 to 235,
        // the second from 208 to 470.
        for (int i = -side; i <= side; i++) c.Line(V(i * 104, Corner + 6), V(i * 235, Bottom), 5, seam);
    }

    private static void Window(Clay c, PetHour hour)
    {
        var frame = pane.Thick(46).Without(pane);
        // The shadow is moved by 6 and 14 and painted first, so it shows only where the frame
        // doesn't cover it.
        c.Blur(frame.Moved(6, 14), 10, hour.Wall[0].Deep().Fade(.4f));
        c.Form(frame, hour.Of(0xFFFFFFFF), 10);
        c.Form(Slab(-8, -1000, 16, 460, 6), hour.Of(0xFFFFFFFF), 5);
        c.Form(Slab(-184, -766, 368, 15, 6), hour.Of(0xFFFFFFFF), 5);
        PetCorner.Curtains(c, hour);
        c.Form(Slab(-226, -560, 452, 42, 18), hour.Of(0xFFFFF3DF), 10);
        PetCorner.Plant(c, hour, V(-120, -558));
    }

    /// <summary>Draws the ruler on the wall, which shows the pet's height in cells.</summary>
    private static void Ruler(Clay c, PetHour hour)
    {
        Color[] colours = [Palette.Leaf, Palette.Sun, Palette.Coral, Palette.Grape, Palette.Sea];
        c.Form(Slab(352, -812, 84, 560, 24), hour.Of(0xFFFFFFFF), 9);
        for (int i = 0; i < 9; i++)
        {
            var colour = hour.Of(colours[i % 5].Bright());
            // Starts at the lowest cell, because y falls as i grows: i = 0 gives -310 and i = 8
            // gives -790.
            c.Form(Slab(366, -310 - i * 60, 52, 52, 14), colour, 8);
            if (i % 3 == 2) c.Line(V(436, -310 - i * 60), V(468, -310 - i * 60), 8, hour.Of(0xFFFFFFFF));
        }
    }

    /// <summary>Draws a play mat of cells, seen a little from above.</summary>
    private static void Mat(Clay c, PetHour hour)
    {
        const int Columns = 7, Rows = 4;
        // Gives the perspective of the mat. For y = 2, deep is .5, the mat is 795 wide and down is
        // 41.2, while the middle between the edges would be 61; so the back half looks shorter
        // than the front half.
        Vector2 At(float x, float y)
        {
            float deep = y / Rows, down = -104 + 330 * (deep * .76f + deep * deep * .24f);
            return V((x / Columns - .5f) * (700 + 190 * deep), down);
        }
        const float More = .2f;
        var edge = Cut(46, At(-More, -More), At(Columns + More, -More), At(Columns + More, Rows + More),
            At(-More, Rows + More));
        // Shadow, rim and cells must come in this order, since the rim's shape fills the whole mat
        // and not just its border.
        c.Blur(edge.Moved(4, 12), 14, hour.Floor[2].Deep().Fade(.5f));
        c.Form(edge, hour.Mat[2], 12, fall: .2f);
        for (int y = 0; y < Rows; y++)
            for (int x = 0; x < Columns; x++)
                c.Form(Cut(16, At(x + .04f, y + .05f), At(x + .96f, y + .05f), At(x + .96f, y + .95f),
                    At(x + .04f, y + .95f)), hour.Mat[(x + y) % 2], 8, fall: .2f);
    }
}
