using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A part of a picture round its own (0, 0): painted once, then moved as a whole, or left alone.</summary>
public sealed class Part : Node
{
    private readonly Action<Clay> draw;
    private readonly Motion? move;
    private readonly Light light;
    private float time;

    public Part(float x, float y, Light light, Action<Clay> draw, Motion? move = null)
    {
        (this.draw, this.move, this.light) = (draw, move, light);
        (Offset, Anchor, Width, Height, Touchable) = (V(x, y), Place.TopLeft, 0, 0, false);
    }

    /// <summary>Draws it at rest, as a piece of a larger picture.</summary>
    public void DrawInto(SKCanvas canvas) => DrawInto(new Clay(canvas, light));

    public void DrawInto(Clay clay)
    {
        clay.Canvas.Save();
        clay.Canvas.Translate(Offset.X, Offset.Y);
        draw(clay);
        clay.Canvas.Restore();
    }

    protected override void Paint(Pen pen) => draw(new Clay(pen, light));
    protected override void Update(float delta) { if (move != null) (Shift, Turn, Opacity) = move(time += delta); }
}
