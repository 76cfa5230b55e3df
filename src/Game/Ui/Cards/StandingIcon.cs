namespace Zimoweave;

/// <summary>An icon that stands on the ground of a scene, with its shadow.</summary>
public sealed class StandingIcon(string iconName, float size) : Icon(iconName, size)
{
    protected override object? PaintKey => "";
    protected override void Paint(Pen pen)
    {
        var clay = new ClayPen(pen, Light.Noon);
        clay.Canvas.Save();
        clay.Canvas.Translate(ActualSize.X / 2, ActualSize.Y * .95f);
        clay.Shadow(0, ActualSize.X * .36f, .34f);
        clay.Canvas.Restore();
    }
}
