namespace Zimoweave;

/// <summary>
/// A part of a picture, drawn around its own (0, 0). It is painted once, and then moved as a whole if it has a motion.
/// </summary>
public sealed class PicturePart : AmbientNode, IDrawable
{
    private readonly Action<ClayPen> draw;
    private readonly Motion? motion;
    private readonly Light light;

    public PicturePart(float x, float y, Light light, Action<ClayPen> draw, Motion? motion = null)
    {
        this.draw = draw;
        this.motion = motion;
        this.light = light;
        Offset = V(x, y);
        Anchor = Place.TopLeft;
        Size = 0;
        Touchable = false;
    }

    /// <summary>
    /// The distance from (0, 0) to the furthest corner. With it, a view that clips can leave out the part while it
    /// isn't visible.
    /// </summary>
    public float OuterRadius { get; init; }

    protected override float Overhang => OuterRadius > 0 ? 40 + OuterRadius : base.Overhang;

    /// <summary>Draws the part into a larger picture, as it looks before it moves.</summary>
    public void DrawAtRest(SKCanvas canvas)
    {
        var state = motion?.Invoke(0) ?? default;
        canvas.Save();
        canvas.Translate(Offset.X + state.Shift.X, Offset.Y + state.Shift.Y);
        canvas.RotateRadians(state.Turn);
        draw(new ClayPen(canvas, light));
        canvas.Restore();
    }

    void IDrawable.DrawInto(ClayPen c)
    {
        c.Canvas.RotateRadians(Rotation);
        c.Canvas.Scale(Scale);
        c.Canvas.Save();
        draw(c);
        c.Canvas.Restore();
        IDrawable.DrawChildren(this, c);
    }

    protected override bool IsPaintThreadSafe => true;
    protected override void Paint(Pen pen) => draw(new ClayPen(pen, light));
    protected override void Animate()
    {
        if (motion == null) return;
        var state = motion(Time);
        Translation = state.Shift;
        Rotation = state.Turn;
        Opacity = state.Opacity;
    }
}
