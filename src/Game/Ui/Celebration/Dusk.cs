/*
 * Paints a still gradient, while Update advances a clock and asks for a redraw, so that Draw can
 * work out each cell from the time and its index, without stored state per cell.
 */
namespace Zimoweave;

/// <summary>The ground of gifts: from violet to blue, with cells of light that rise in it.</summary>
public sealed class Dusk : Node
{
    private const int Cells = 18;

    /// <summary>The colour of rays in it.</summary>
    public static readonly Color Ray = new(0x2CC7B2FF);

    private float time;

    public Dusk() => (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);

    protected override object? PaintKey => typeof(Dusk);
    protected override void Paint(Pen pen)
    {
        var all = new Rect(0, 0, Extent.X, Extent.Y);
        pen.Box(all, 0, new Fill(new(0xFF4A2AA8), new(0xFF6A3FD0), new(0xFF5A63EA), new(0xFF4C9BF5)));
    }

    protected override bool IsCalm => true;
    protected override void Update(float delta)
    {
        time += delta;
        Redraw();
    }

    protected override void Draw(Pen pen)
    {
        for (int i = 0; i < Cells; i++)
        {
            // For i = 3, the size is 34 + 111 % 90 = 55, and one rise lasts 28 units of time.
            float size = 34 + i * 37 % 90, up = (time / (16 + i % 5 * 4) + i * .381f) % 1;
            float x = i * .618f % 1 * (Extent.X + 80) - 40 + 26 * MathF.Sin(time * .5f + i);
            // Zero at both ends and full from .2 to .8, which hides the jump when up wraps to 0.
            float light = .14f * MathF.Min(1, 5 * MathF.Min(up, 1 - up));
            pen.Box(Rect.Create(x - size / 2, Extent.Y * (1.04f - 1.08f * up), size, size), size * .26f,
                Palette.Paper.Fade(light));
        }
    }
}
