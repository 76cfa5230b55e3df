using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The back of a white garden chair, with cells cut into it.</summary>
internal sealed class DuelChair : ClayPicture
{
    private static readonly Color paint = new(0xFFFFFBF4), gap = new(0xFF8C7FD0);

    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y, bar = w * .1f;
        var outside = RoundRect(0, 0, w, h, w * .28f);
        var inside = RoundRect(bar, bar, w - 2 * bar, h - 2 * bar, w * .2f);
        c.Flat(outside.Moved(0, 8), gap.Fade(.5f));
        c.Gradient(inside.Within(outside), gap.Fade(.55f), gap.Fade(.25f));
        float step = (w - 2 * bar) / 5;
        for (int i = 0; i < 5; i++)
            for (int row = 0; row * step < h; row++)
                if ((i + row) % 2 == 0)
                    c.Inside(inside, () =>
                        c.Block(bar + i * step - 1, bar + row * step, step + 2, step + 2, 7, paint, 6));
        c.Shape(outside.Without(inside), paint, w * .05f, .9f);
    }
}
