using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A part of a picture, drawn around its own (0, 0). It is painted once, and then moved as a whole if it has a motion.
/// </summary>
public sealed class Part : AmbientNode, IDrawable
{
    private readonly Action<ClayPen> draw;
    private readonly Motion? move;
    private readonly Light light;

    public Part(float x, float y, Light light, Action<ClayPen> draw, Motion? move = null)
    {
        this.draw = draw;
        this.move = move;
        this.light = light;
        Offset = V(x, y);
        Anchor = Place.TopLeft;
        Width = 0;
        Height = 0;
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
        var start = move?.Invoke(0) ?? default;
        canvas.Save();
        canvas.Translate(Offset.X + start.Shift.X, Offset.Y + start.Shift.Y);
        canvas.RotateRadians(start.Turn);
        draw(new ClayPen(canvas, light));
        canvas.Restore();
    }

    void IDrawable.DrawInto(ClayPen clay)
    {
        clay.Canvas.RotateRadians(Rotation);
        clay.Canvas.Scale(Scale);
        clay.Canvas.Save();
        draw(clay);
        clay.Canvas.Restore();
        IDrawable.DrawChildren(this, clay);
    }

    protected override bool IsPaintThreadSafe => true;
    protected override void Paint(Pen pen) => draw(new ClayPen(pen, light));
    protected override void Animate() { if (move != null) (Translation, Rotation, Opacity) = move(Time); }
}
