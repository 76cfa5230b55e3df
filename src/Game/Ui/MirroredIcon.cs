namespace Zimoweave;

/// <summary>An icon that is mirrored, so that it looks to the right.</summary>
public sealed class MirroredIcon : Node
{
    private readonly string icon;

    public MirroredIcon(string icon, float size)
    {
        this.icon = icon;
        Size = size;
        Touchable = false;
    }

    protected override object? PaintKey => icon;
    protected override void Paint(Pen pen)
    {
        pen.Canvas.Save();
        pen.Canvas.Scale(-1, 1, ActualSize.X / 2, 0);
        pen.Icon(icon, new Rect(0, 0, ActualSize.X, ActualSize.Y));
        pen.Canvas.Restore();
    }
}
