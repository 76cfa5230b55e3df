namespace Engine;

/// <summary>A rounded box with a fill and a soft shadow.</summary>
public class Box : Node
{
    public Fill? Fill
    {
        get;
        set
        {
            field = value;
            Repaint();
        }
    }

    /// <summary>
    /// Radius: of the corners. Shadow: how wide it spreads; 0 is none. ShadowDrop: how far it lies below the box; less
    /// than 0 stands for half of its width.
    /// </summary>
    public float Radius, Shadow, ShadowDrop = -1;
    public Color ShadowColor = new(0x40406090);

    protected override object? PaintKey => (Fill, Radius, Shadow, ShadowDrop, ShadowColor);

    protected override void Paint(Pen pen)
    {
        var r = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        float radius = MathF.Min(Radius, MathF.Min(r.Width, r.Height) / 2);
        if (Shadow > 0)
        {
            var below = r;
            below.Offset(0, ShadowDrop < 0 ? Shadow * .5f : ShadowDrop);
            pen.Shadow(below, radius, Shadow, ShadowColor);
        }
        if (Fill != null) pen.Box(r, radius, Fill);
    }
}
