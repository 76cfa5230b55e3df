/*
 * Paints a wooden table top and a sunken frame for the board as two separate pictures, each sized
 * from ActualSize and layered from back to front, so the order of the calls decides what stays
 * visible.
 */
namespace Zimoweave;

/// <summary>The wooden table.</summary>
internal sealed class DuelWood : ClayPicture
{
    private static readonly Color wood = new(0xFFFFDCAA), edge = new(0xFFD98B4E), grain = new(0xFFE5A768);

    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        c.Blur(RoundRect(20, 60, w - 30, h, 80), 30, new Color(0xFF3D2F80).Fade(.45f));
        c.Shape(RoundRect(0, 34, w, h - 34, 78), edge, 20, .5f);
        var top = RoundRect(0, 0, w, h - 32, 78);
        c.Shape(top, wood, 15, .95f, .2f);
        c.DrawInside(top, () =>
        {
            // The fixed seed repeats the same grain at each repaint; a varying one would make the
            // lines jump.
            var random = new Random(3);
            for (float y = 40; y < h; y += 46)
            {
                float x = random.NextSingle() * w, halfLength = 120 + 200 * random.NextSingle();
                c.Line(Arc(V(x - halfLength, y), V(x, y + 14), V(x + halfLength, y)), 4, grain.Fade(.35f));
            }
        });
    }
}

/// <summary>The frame in the table that holds the board.</summary>
internal sealed class DuelInlay : ClayPicture
{
    private const float FrameInset = 44;

    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X - 2 * FrameInset, h = ActualSize.Y - 2 * FrameInset;
        var inside = RoundRect(FrameInset, FrameInset, w, h, 40);
        c.Line(inside.Moved(0, 3), 10, SKColors.White.Fade(.7f));
        c.Line(inside, 8, new(0xFFD08A50));
        // This fill has to follow the two lines: it covers their inner halves, so of the brown
        // line's width of 8 only the outer 4 remain.
        c.Flat(inside, SKColors.White);
        c.DrawInside(inside, () => c.Line(inside.Moved(1, 4), 10, new Color(0xFF7A88C0).Fade(.25f)));
    }
}
