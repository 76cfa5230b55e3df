namespace Zimoweave;

/// <summary>
/// The base class of pictures that are drawn with <see cref="ClayPen" />, in daylight, and painted once. They fill
/// their parent unless they are given a size.
/// </summary>
public abstract class ClayPicture : Node
{
    protected ClayPicture() => Size = Length.Fill;

    protected abstract void Paint(ClayPen c);

    /// <summary>Pictures of one class share an image, unless a class overrides this.</summary>
    protected override object? PaintKey => "";
    protected sealed override Rect PaintArea => Up<PictureWindow>()?.VisiblePartOf(this) ?? base.PaintArea;
    protected sealed override void Paint(Pen pen) => Paint(new ClayPen(pen, Light.Noon));
}
