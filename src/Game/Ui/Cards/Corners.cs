namespace Zimoweave;

/// <summary>
/// Makes the picture beneath look rounded, by painting its corners in the colour of the surroundings.
/// </summary>
public sealed class Corners : Node
{
    private readonly float radius;

    public Color Colour { get; set { field = value; Repaint(); } }

    public Corners(float radius, Color colour)
    {
        (this.radius, Colour) = (radius, colour);
        Width = Length.Fill;
        Height = Length.Fill;
        Touchable = false;
    }

    protected override void Paint(Pen pen)
    {
        using var all = Outlines.Slab(-1, -1, Extent.X + 2, Extent.Y + 2);
        using var inside = Outlines.Slab(0, 0, Extent.X, Extent.Y, radius);
        using var corners = all.Without(inside);
        pen.Path(corners, Colour);
    }
}
