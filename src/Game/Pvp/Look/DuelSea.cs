using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The sea in the evening, with a low sun and its reflection on the water.</summary>
public sealed class DuelSea : ClayPicture
{
    private static readonly Color cloud = new(0xFFFFE3EA);

    /// <summary>Adds clouds that drift slowly to and fro.</summary>
    public DuelSea() => Children =
    [
        Cloud(.86f, .30f, 130), Cloud(.08f, .20f, 156), Cloud(.62f, .12f, 92),
    ];

    private static Node Cloud(float x, float y, float size) => new()
    {
        Anchor = V(x, y), Width = 0, Height = 0,
        Children =
        [
            new Part(0, 0, Light.Noon, c => c.Cloud(size * 2.2f, cloud),
                t => new(V(46 * MathF.Sin(t * 9 / size + x * 9), 0))),
        ],
    };

    protected override bool CanAppearLate => true;
    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y, shore = h * .40f;
        c.Gradient(RoundRect(-9, -9, w + 18, shore + 20), new(0xFF6C6FE4), new(0xFFAC92F4), new(0xFFFFC4D2),
            new(0xFFFFE6C2));
        c.Blur(Disc(V(w * .3f, shore - 40), 150), 70, new(0xFFFFF2C0));
        c.Dot(V(w * .3f, shore - 30), 84, new(0xFFFFF6D2));
        c.Gradient(RoundRect(-9, shore, w + 18, h - shore + 20), new(0xFFF2B7DA), new(0xFFA596F2), new(0xFF7C84EE),
            new(0xFF5A68DA));
        var random = new Random(4);
        for (int i = 0; i < 90; i++)
        {
            float down = random.NextSingle(), y = shore + 14 + (h - shore) * down * down, half = 14 + 60 * down * down;
            bool inSun = i % 3 == 0;
            float x = inSun ? w * .3f + (random.NextSingle() - .5f) * (130 + 200 * down) : random.NextSingle() * w;
            c.Line(Arc(V(x - half, y), V(x, y - half * .14f), V(x + half, y)), 4 + 4 * down,
                (inSun ? new Color(0xFFFFF3C8) : SKColors.White).Fade(inSun ? .75f : .3f));
        }
    }
}
