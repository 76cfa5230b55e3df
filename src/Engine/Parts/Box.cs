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

    /// <summary>The radius of the corners.</summary>
    public float Radius;
    /// <summary>How wide the shadow spreads; 0 is none.</summary>
    public float Shadow;
    /// <summary>How far the shadow lies below the box; less than 0 stands for half of its width.</summary>
    public float ShadowDrop = -1;
    public Color ShadowColour = new(0x40406090);

    protected override object? PaintKey => (Fill, Radius, Shadow, ShadowDrop, ShadowColour);

    protected override void Paint(Pen pen)
    {
        var area = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        float radius = MathF.Min(Radius, MathF.Min(area.Width, area.Height) / 2);
        if (Shadow > 0)
        {
            var shadowArea = area;
            shadowArea.Offset(0, ShadowDrop < 0 ? Shadow * .5f : ShadowDrop);
            pen.Shadow(shadowArea, radius, Shadow, ShadowColour);
        }
        if (Fill != null) pen.Box(area, radius, Fill);
    }
}
