using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A part of a picture round its own (0, 0): painted once, then moved as a whole, or left alone.</summary>
public sealed class Part : Lively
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

    /// <summary>Draws it as it is before it moves, as a piece of a larger picture.</summary>
    public void DrawInto(SKCanvas canvas)
    {
        var start = move?.Invoke(0) ?? default;
        canvas.Save();
        canvas.Translate(Offset.X + start.Shift.X, Offset.Y + start.Shift.Y);
        canvas.RotateRadians(start.Turn);
        draw(new Clay(canvas, light));
        canvas.Restore();
    }

    protected override bool PaintsAnywhere => true;
    protected override void Paint(Pen pen) => draw(new Clay(pen, light));
    protected override void Stir() { if (move != null) (Shift, Turn, Opacity) = move(Time); }
}
