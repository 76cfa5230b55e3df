namespace Zimoweave;

/// <summary>
/// The base class of progress bars: a track with round ends that fills from left to right. Derived classes animate it.
/// </summary>
public abstract class Bar : Node
{
    private const float Rim = 7;

    /// <summary>The colour of the filled part.</summary>
    public Color Colour { get; set { field = value; Redraw(); } } = Palette.Leaf;

    /// <summary>The filled part, from 0 (empty) to 1 (full).</summary>
    protected float Filled { get; set { field = value; Redraw(); } }

    protected Bar()
    {
        Width = Length.Fill;
        Height = 52;
    }

    protected override object? PaintKey => typeof(Bar);
    protected override void Paint(Pen pen)
    {
        var track = new Rect(0, 0, ActualSize.X, ActualSize.Y);
        pen.Box(track, ActualSize.Y / 2, new Fill(new(0xFFC3D2EC), new(0xFFDCE7F8)));
    }

    protected override void Draw(Pen pen)
    {
        float fullHeight = ActualSize.Y - Rim * 2, fillWidth = Math.Clamp(Filled, 0, 1) * (ActualSize.X - Rim * 2);
        if (fillWidth < 1) return;
        float fillHeight = MathF.Min(fullHeight, fillWidth);  // a very short filling is a small dot
        float top = (ActualSize.Y - fillHeight) / 2;
        pen.Box(Rect.Create(Rim, top, fillWidth, fillHeight), fillHeight / 2, Colour);
        if (fillWidth < fullHeight * 1.2f) return;
        var shine = Rect.Create(Rim + fullHeight * .35f, Rim + fullHeight * .16f, fillWidth - fullHeight * .7f,
            fullHeight * .26f);
        pen.Box(shine, fullHeight * .13f, new Color(0x58FFFFFF));
    }
}
