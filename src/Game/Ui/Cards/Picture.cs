namespace Zimoweave;

/// <summary>A picture from assets/art, as large as the node.</summary>
public sealed class Picture(string name) : Node
{
    protected override object? PaintKey => name;

    protected override void Paint(Pen pen)
    {
        if (App.Current.Assets.LoadImage($"art/{name}.webp") is { } image)
            pen.Image(image, new Rect(0, 0, ActualSize.X, ActualSize.Y));
    }
}
