using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A little round island round (0, 0), for one place to stand on.</summary>
public sealed class Islet : Node
{
    public Islet() => (Anchor, Touchable) = (Place.TopLeft, false);

    protected override object? PaintKey => typeof(Islet);
    protected override void Paint(Pen pen)
    {
        var clay = new Clay(pen, Light.Noon);
        clay.Blur(Oval(0, 34, 290, 78), 10, SKColors.White.Fade(.5f));
        clay.Form(Oval(0, 26, 262, 66), new(0xFFFFE6B8), 12);
        clay.Form(Oval(0, 8, 232, 56), new(0xFFA6E07F), 12);
    }
}
