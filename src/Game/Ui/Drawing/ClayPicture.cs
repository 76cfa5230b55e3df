namespace Zimoweave;

/// <summary>A picture of clay in the light of noon, painted once. It fills its place, unless told otherwise.</summary>
public abstract class ClayPicture : Node
{
    protected ClayPicture() => (Width, Height) = (Length.Fill, Length.Fill);

    protected abstract void Paint(Clay clay);

    /// <summary>All of a class look alike, unless this tells them apart.</summary>
    protected override object? PaintKey => "";
    protected sealed override Rect PaintsWithin => Up<PictureWindow>()?.SeenOfPicture(this) ?? base.PaintsWithin;
    protected sealed override void Paint(Pen pen) => Paint(new Clay(pen, Light.Noon));
}
