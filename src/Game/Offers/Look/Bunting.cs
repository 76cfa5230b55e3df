/*
 * Paints the flags in one fixed picture and makes them sway by moving the whole node up and down
 * by 5.
 */
namespace Zimoweave;

/// <summary>A string of small flags that sways across the window.</summary>
public sealed class Bunting : AmbientNode
{
    private static readonly Color[] colours =
        [Palette.Coral, Palette.Sun, Palette.Leaf, Palette.Sea, Palette.Grape];

    public Bunting(float top)
    {
        Width = Length.Fill;
        Height = 190;
        Anchor = Place.Top;
        Offset = V(0, top);
        Touchable = false;
    }

    protected override void Animate() => Translation = V(0, 5 * MathF.Sin(Time * 1.3f));

    protected override object? PaintKey => "";
    protected override void Paint(Pen pen)
    {
        var c = new ClayPen(pen, Light.Noon);
        // Both ends of the string lie 40 outside the node, so it seems to go on past the edges.
        c.Bunting(V(-40, 0), V(ActualSize.X + 40, 0), 120, 78, colours);
    }
}
