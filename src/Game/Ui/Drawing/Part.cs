using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A part of a picture round its own (0, 0): painted once, then moved as a whole, or left alone.</summary>
public sealed class Part : Lively, IDrawing
{
    private readonly Action<Clay> draw;
    private readonly Motion? move;
    private readonly Light light;

    public Part(float x, float y, Light light, Action<Clay> draw, Motion? move = null)
    {
        (this.draw, this.move, this.light) = (draw, move, light);
        Offset = V(x, y);
        Anchor = Place.TopLeft;
        Width = 0;
        Height = 0;
        Touchable = false;
    }

    /// <summary>From its (0, 0) to its furthest corner: then a view that clips leaves it out where it isn't seen.</summary>
    public float Reach { get; init; }

    protected override float Overhang => Reach > 0 ? 40 + Reach : base.Overhang;

    /// <summary>Draws it as it is before it moves, as a piece of a larger picture.</summary>
    public void DrawAtRest(SKCanvas canvas)
    {
        var start = move?.Invoke(0) ?? default;
        canvas.Save();
        canvas.Translate(Offset.X + start.Shift.X, Offset.Y + start.Shift.Y);
        canvas.RotateRadians(start.Turn);
        draw(new Clay(canvas, light));
        canvas.Restore();
    }

    void IDrawing.DrawInto(Clay clay)
    {
        clay.Canvas.RotateRadians(Turn);
        clay.Canvas.Scale(Scale);
        clay.Canvas.Save();
        draw(clay);
        clay.Canvas.Restore();
        IDrawing.DrawAll(this, clay);
    }

    protected override bool PaintsAnywhere => true;
    protected override void Paint(Pen pen) => draw(new Clay(pen, light));
    protected override void Stir() { if (move != null) (Shift, Turn, Opacity) = move(Time); }
}
