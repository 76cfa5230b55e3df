using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A string of small flags that sways across the window.</summary>
public sealed class Bunting : AmbientNode
{
    private readonly Color[] colours;
    private readonly float sag;

    public Bunting(float top, float sagScale, params Color[] colours)
    {
        this.colours = colours.Length > 0 ? colours
            : [Palette.Coral, Palette.Sun, Palette.Leaf, Palette.Sea, Palette.Grape];
        Width = Length.Fill;
        Height = 190;
        Anchor = Place.Top;
        Offset = V(0, top);
        Touchable = false;
        sag = 120 * sagScale;
    }

    protected override void Animate() => Translation = V(0, 5 * MathF.Sin(Time * 1.3f));

    protected override object? PaintKey => (string.Join(' ', colours), sag);
    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        c.Bunting(V(-40, 0), V(ActualSize.X + 40, 0), sag, 78, colours);
    }
}
