using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>What is printed on a ticket of the club.</summary>
public enum TicketDesign { Intro, Cinema, Toolbox, Paint }

/// <summary>Draws what is printed on a ticket: a colour, and a picture in a frame on the left.</summary>
internal static class TicketPrint
{
    public static Color Colour(this TicketDesign design) => design switch
    {
        TicketDesign.Intro => new(0xFFFFB43A), TicketDesign.Cinema => new(0xFFF2636E),
        TicketDesign.Toolbox => new(0xFF4E97F2), _ => new(0xFF9B78F0),
    };

    public static void Picture(this TicketDesign design, ClayPen c, Rect room)
    {
        var colour = design.Colour();
        var frame = RoundRect(room.Left, room.Top, room.Width, room.Height, 26);
        // The things in the picture grow with the width of its frame. In a high frame they stand in the middle.
        float large = room.Width / 232, ground = (room.Height - 208 * large) / 2;
        var middle = V(room.MidX, room.MidY + 24);
        c.Gradient(frame, colour.Lighter(), colour);
        c.Inside(frame, () =>
        {
            c.Beams(middle, 300, 12, SKColors.White.Fade(.35f));
            c.Blur(Disc(middle, 66), 26, SKColors.White.Fade(.6f));
            c.Shape(Oval(room.MidX, room.Bottom + 12, room.Width * .62f, 50 + ground),
                colour.Darker().Mix(colour, .35f), 10);
        });
        foreach (var (icon, x, up, size) in Things(design))
            c.Icon(icon, room.MidX + x * large, room.Bottom - 18 - ground - up * large, size * large, 34);
        c.Line(frame, 5, SKColors.White.Fade(.8f));
    }

    private static (string Icon, float X, float Up, float Size)[] Things(TicketDesign design) => design switch
    {
        TicketDesign.Intro =>
            [("rocket", 52, 44, 92), ("shovel", -56, 40, 92), ("paint-roller", 58, -4, 76),
                ("clapper-board", -14, -4, 108)],
        TicketDesign.Cinema => [("clapper-board", -34, 26, 118), ("popcorn", 34, -4, 132)],
        TicketDesign.Toolbox => [("shovel", -50, 52, 108), ("rocket", 48, 54, 108), ("toolbox", 0, -10, 138)],
        _ => [("paint-roller", 50, 34, 116), ("artist-palette", -22, -6, 136)],
    };
}
