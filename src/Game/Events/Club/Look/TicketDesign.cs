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

    public static void DrawPicture(this TicketDesign design, ClayPen c, Rect area)
    {
        var colour = design.Colour();
        var frame = RoundRect(area.Left, area.Top, area.Width, area.Height, 26);
        // The things in the picture grow with the width of its frame. In a high frame they stand in the middle.
        float scale = area.Width / 232, margin = (area.Height - 208 * scale) / 2;
        var middle = V(area.MidX, area.MidY + 24);
        c.Gradient(frame, colour.Lighter(), colour);
        c.DrawInside(frame, () =>
        {
            c.Beams(middle, 300, 12, SKColors.White.Fade(.35f));
            c.Blur(Disc(middle, 66), 26, SKColors.White.Fade(.6f));
            c.Shape(Oval(area.MidX, area.Bottom + 12, area.Width * .62f, 50 + margin),
                colour.Darker().Mix(colour, .35f), 10);
        });
        foreach (var (icon, x, y, size) in IconsOf(design))
            c.Icon(icon, area.MidX + x * scale, area.Bottom - 18 - margin - y * scale, size * scale, shadow: 34);
        c.Line(frame, 5, SKColors.White.Fade(.8f));
    }

    private static (string Icon, float X, float Y, float Size)[] IconsOf(TicketDesign design) => design switch
    {
        TicketDesign.Intro =>
            [("rocket", 52, 44, 92), ("shovel", -56, 40, 92), ("paint-roller", 58, -4, 76),
                ("clapper-board", -14, -4, 108)],
        TicketDesign.Cinema => [("clapper-board", -34, 26, 118), ("popcorn", 34, -4, 132)],
        TicketDesign.Toolbox => [("shovel", -50, 52, 108), ("rocket", 48, 54, 108), ("toolbox", 0, -10, 138)],
        _ => [("paint-roller", 50, 34, 116), ("artist-palette", -22, -6, 136)],
    };
}
