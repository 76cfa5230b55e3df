namespace Zimoweave;

/// <summary>
/// The ground under a place that is shown alone: a little meadow, or a small copy of its island's lowest terrace.
/// </summary>
public sealed class Islet : Node
{
    private const float HalfWidth = 285, Flatness = .3f;
    private readonly Terrace? ground;

    public Islet(Terrace? ground = null)
    {
        this.ground = ground;
        Anchor = Place.TopLeft;
        Touchable = false;
    }

    protected override object? PaintKey =>
        ground == null ? typeof(Islet) : (ground.Top, ground.Wall, ground.Outline.Bounds);
    protected override bool IsPaintThreadSafe => true;
    protected override void Paint(Pen pen)
    {
        var clay = new ClayPen(pen, Light.Noon);
        if (ground != null) DrawShrunk(clay, ground);
        else
        {
            clay.Blur(Oval(0, 34, 290, 78), 10, SKColors.White.Fade(.5f));
            clay.Shape(Oval(0, 26, 262, 66), new(0xFFFFE6B8), 12);
            clay.Shape(Oval(0, 8, 232, 56), new(0xFFA6E07F), 12);
        }
    }

    /// <summary>Draws the terrace flattened, so that it is seen from the side, like the landmark on it.</summary>
    private static void DrawShrunk(ClayPen clay, Terrace ground)
    {
        var bounds = ground.Outline.Bounds;
        float scale = HalfWidth * 2 / bounds.Width;
        clay.Blur(Oval(0, 34, HalfWidth + 26, 100), 10, SKColors.White.Fade(.5f));
        clay.Canvas.Save();
        clay.Canvas.Translate(0, 14);
        clay.Canvas.Scale(scale, scale * bounds.Width / bounds.Height * Flatness);
        clay.Canvas.Translate(-bounds.MidX, -bounds.MidY);
        (ground with { Height = ground.Height * 1.4f }).Paint(clay);
        clay.Canvas.Restore();
    }
}
