/*
 * Draws butterflies that drift about and flap their wings. None of them has stored state: Draw
 * works out place, tilt and wing opening afresh from Time and the butterfly's index. Animate asks
 * for the redraws, and VisibleFraction decides how many butterflies are drawn.
 */
namespace Zimoweave;

/// <summary>The butterflies of the garden. The more flowers bloom, the more butterflies come.</summary>
public sealed class Butterflies : AmbientNode
{
    private const int MaxButterflies = 7;
    private static readonly Color[] colours = [Palette.Coral, Palette.Grape, Palette.Sun, Palette.Paper, Palette.Sea];
    private static readonly Color body = new(0xFF5A4636);
    private static readonly SKPath wing = Union([Oval(17, -12, 18, 15), Oval(13, 12, 13, 12)]);
    private static readonly SKPath gleam = Oval(17, -13, 9, 7);

    /// <summary>How many of the butterflies are there: 0 is none, 1 is all.</summary>
    public float VisibleFraction { get; set; }

    public Butterflies()
    {
        Size = Length.Fill;
        Touchable = false;
    }

    protected override void Animate()
    {
        if (VisibleFraction > 0) Redraw();
    }

    protected override void Draw(Pen pen)
    {
        // A fraction rounds up: at .5 the limit is 3.5, so the indices 0 to 3 give four
        // butterflies.
        for (int i = 0; i < MaxButterflies * VisibleFraction; i++)
        {
            float t = Time * (.22f + .03f * i) + i * 1.7f;
            // The sine keeps x between 6% and 94% of the width, and the index shifts the phase so
            // that paths differ.
            var position = V(ActualSize.X * (.5f + .44f * MathF.Sin(t * .7f + i)),
                ActualSize.Y * (.62f + .24f * MathF.Sin(t * 1.3f + i * 2)) + 22 * MathF.Sin(Time * 5 + i));
            float wingOpening = MathF.Abs(MathF.Cos(Time * 9 + i));
            DrawButterfly(pen, position, 1.5f - .1f * i, .4f * MathF.Sin(t * 2), wingOpening,
                colours[i % colours.Length]);
        }
    }

    private static void DrawButterfly(Pen pen, Vector2 position, float size, float angle, float wingOpening,
        Color colour)
    {
        var canvas = pen.SparseCanvas;
        canvas.Save();
        canvas.Translate(position.X, position.Y);
        canvas.RotateRadians(angle);
        foreach (int side in (int[])[-1, 1])
        {
            canvas.Save();
            // Side -1 mirrors the wing. Its width never falls below a quarter, so a closed wing
            // stays visible.
            canvas.Scale(side * size * (.25f + .75f * wingOpening), size);
            pen.Path(wing, colour);
            pen.Path(gleam, new Color(0x70FFFFFF));
            canvas.Restore();
        }
        // Restore has undone the wing's scale, so the body multiplies by size itself.
        pen.Box(new Rect(-3.5f * size, -20 * size, 3.5f * size, 20 * size), 3.5f * size, body);
        canvas.Restore();
    }
}
