/*
 * Paints a sunset sea from back to front: sky, the sun's glow and disc, water, and 90 short
 * glints. Positions follow from the node's size, with the horizon at 40 percent of its height. The
 * clouds are separate child nodes with their own movement.
 */
namespace Zimoweave;

/// <summary>The sea in the evening, with a low sun and its reflection on the water.</summary>
public sealed class DuelSea : ClayPicture
{
    private static readonly Color cloud = new(0xFFFFE3EA);

    /// <summary>Adds clouds that drift slowly to and fro.</summary>
    public DuelSea() => Children =
    [
        MakeCloud(.86f, .30f, 130), MakeCloud(.08f, .20f, 156), MakeCloud(.62f, .12f, 92),
    ];

    /// <summary>
    /// Larger clouds drift more slowly, because size divides the time, and x shifts the phase so
    /// that they don't move in step.
    /// </summary>
    private static Node MakeCloud(float x, float y, float size) => new()
    {
        Anchor = V(x, y), Size = 0,
        Children =
        [
            new PicturePart(0, 0, Light.Noon, c => c.Cloud(size * 2.2f, cloud),
                t => new(V(46 * MathF.Sin(t * 9 / size + x * 9), 0))),
        ],
    };

    protected override bool CanAppearLate => true;
    protected override void Paint(ClayPen c)
    {
        float w = ActualSize.X, h = ActualSize.Y, horizon = h * .40f;
        c.Gradient(RoundRect(-9, -9, w + 18, horizon + 20), new(0xFF6C6FE4), new(0xFFAC92F4), new(0xFFFFC4D2),
            new(0xFFFFE6C2));
        c.Blur(Disc(V(w * .3f, horizon - 40), 150), 70, new(0xFFFFF2C0));
        c.Dot(V(w * .3f, horizon - 30), 84, new(0xFFFFF6D2));
        // The water comes after the sun to cover the part that reaches below the horizon.
        c.Gradient(RoundRect(-9, horizon, w + 18, h - horizon + 20), new(0xFFF2B7DA), new(0xFFA596F2), new(0xFF7C84EE),
            new(0xFF5A68DA));
        // The fixed seed repeats the same glints at each painting; another call to random in the
        // loop would move those that follow.
        var random = new Random(4);
        for (int i = 0; i < 90; i++)
        {
            float depth = random.NextSingle();  // 0 at the horizon, 1 in front
            // Squaring crowds the glints near the horizon: depth .5 lands about a quarter of the
            // way down, with a half length of 29.
            float y = horizon + 14 + (h - horizon) * depth * depth, halfLength = 14 + 60 * depth * depth;
            bool isInSunlight = i % 3 == 0;
            float fromLeft = random.NextSingle();  // 0 is the left end, 1 the right one
            float x = isInSunlight ? w * .3f + (fromLeft - .5f) * (130 + 200 * depth) : fromLeft * w;
            c.Line(Arc(V(x - halfLength, y), V(x, y - halfLength * .14f), V(x + halfLength, y)), 4 + 4 * depth,
                (isInSunlight ? new Color(0xFFFFF3C8) : SKColors.White).Fade(isInSunlight ? .75f : .3f));
        }
    }
}
