/*
 * Draws the transition as a grid of square cells whose sizes all follow from one coverage value.
 * ScreenTransition moves that value and requests a redraw at each step, and Draw works out every
 * cell anew from it.
 */
namespace Zimoweave;

/// <summary>Covers the screen with cells that grow from one corner to the other, and uncovers it the same way.</summary>
public sealed class ScreenTransitionFader : Node
{
    private const int Columns = 8;
    private const float Spread = 1.6f;

    private readonly Color[] shades;
    private float covered;
    private bool leaving;

    public ScreenTransitionFader(ZimoSceneManager.TransitionType type)
    {
        (Width, Height, Solid, Lift) = (Length.Fill, Length.Fill, true, Layers.Transition);
        shades = type == ZimoSceneManager.TransitionType.continueLevel
            ? [new(0xFFFFCE6B), new(0xFFFFC658), new(0xFFFFD47D)]
            : [new(0xFF6CC4F5), new(0xFF62BDF2), new(0xFF78CBF8)];
    }

    /// <summary>Covers the screen, or uncovers it.</summary>
    public Tween ScreenTransition(ScreenState state)
    {
        // Draw reads this too, so that uncovering starts at the same corner as covering.
        leaving = state == ScreenState.CLEAR;
        return Tween(0.45f, t => { covered = leaving ? 1 - t : t; Redraw(); }, Ease.Linear);
    }

    protected override void Draw(Pen pen)
    {
        float cell = Extent.X / Columns;
        int rows = (int)MathF.Ceiling(Extent.Y / cell);
        for (int row = 0; row < rows; row++)
            for (int column = 0; column < Columns; column++)
            {
                float way = (column + row) / (float)(Columns + rows - 2);
                // At full coverage even the last cell gets 2.6 - 1.6 = 1, so no gap remains; at
                // half, cells beyond 0.8125 of the way are still missing.
                float size = Math.Clamp(covered * (1 + Spread) - (leaving ? 1 - way : way) * Spread, 0, 1);
                if (size <= 0) continue;
                // The extra unit makes full-grown neighbours overlap, which hides seams.
                float side = cell * Ease.Out(size) + 1;
                var box = Rect.Create((column + .5f) * cell - side / 2, (row + .5f) * cell - side / 2, side, side);
                // With three shades, adjacent cells always differ.
                pen.Box(box, (1 - size) * cell / 3, shades[(column * 7 + row * 5) % shades.Length]);
            }
    }
}
