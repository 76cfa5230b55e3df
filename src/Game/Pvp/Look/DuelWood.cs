using static Zimoweave.Outlines;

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
        c.Inside(top, () =>
        {
            var random = new Random(3);
            for (float y = 40; y < h; y += 46)
            {
                float at = random.NextSingle() * w, half = 120 + 200 * random.NextSingle();
                c.Line(Arc(V(at - half, y), V(at, y + 14), V(at + half, y)), 4, grain.Fade(.35f));
            }
        });
    }
}

/// <summary>The frame in the table that holds the board.</summary>
internal sealed class DuelInlay : ClayPicture
{
    private const float In = 44;

    protected override void Paint(ClayPen c)
    {
        var room = RoundRect(In, In, ActualSize.X - 2 * In, ActualSize.Y - 2 * In, 40);
        c.Line(room.Moved(0, 3), 10, SKColors.White.Fade(.7f));
        c.Line(room, 8, new(0xFFD08A50));
        c.Flat(room, SKColors.White);
        c.Inside(room, () => c.Line(room.Moved(1, 4), 10, new Color(0xFF7A88C0).Fade(.25f)));
    }
}
