/*
 * Paints a chair back in layers whose order matters: a shadow, a tinted panel, a chequered lattice
 * clipped to that panel, and last the frame round it.
 */
namespace Zimoweave;

/// <summary>The back of a white garden chair, with cells cut into it.</summary>
internal sealed class DuelChair : ClayPicture
{
    private const int Columns = 5;
    private static readonly Color paint = new(0xFFFFFBF4), gap = new(0xFF8C7FD0);

    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y, frameWidth = w * .1f;
        var outside = RoundRect(0, 0, w, h, w * .28f);
        var inside = RoundRect(frameWidth, frameWidth, w - 2 * frameWidth, h - 2 * frameWidth, w * .2f);
        c.Flat(outside.Moved(0, 8), gap.Fade(.5f));
        c.Gradient(inside.Within(outside), gap.Fade(.55f), gap.Fade(.25f));
        // The frame takes a tenth of the width on each side, so at a width of 100 each cell is 16.
        float cellSize = (w - 2 * frameWidth) / Columns;
        for (int column = 0; column < Columns; column++)
            for (int row = 0; row * cellSize < h; row++)
            {
                if ((column + row) % 2 != 0) continue;
                float x = frameWidth + column * cellSize - 1, y = frameWidth + row * cellSize;
                // The 2 extra units make diagonal neighbours overlap at their corners; the clip
                // trims rows that run past the panel.
                c.DrawInside(inside, () => c.Block(x, y, cellSize + 2, cellSize + 2, 7, paint, 6));
            }
        c.Shape(outside.Without(inside), paint, w * .05f, .9f);
    }
}
