namespace Zimoweave;

/// <summary>
/// Makes the picture beneath look rounded, by painting its corners in the colour of the surroundings.
/// </summary>
public sealed class CornerMask : Node
{
    private readonly float radius;

    public Color Colour { get; set { field = value; Repaint(); } }

    public CornerMask(float radius, Color colour)
    {
        this.radius = radius;
        Colour = colour;
        Size = Length.Fill;
        Touchable = false;
    }

    protected override void Paint(Pen pen)
    {
        using var outer = Outlines.RoundRect(-1, -1, ActualSize.X + 2, ActualSize.Y + 2);
        using var inner = Outlines.RoundRect(0, 0, ActualSize.X, ActualSize.Y, radius);
        using var corners = outer.Without(inner);
        pen.Path(corners, Colour);
    }
}
