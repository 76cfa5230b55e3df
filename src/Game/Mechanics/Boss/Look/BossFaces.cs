using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// Draws the faces of the bosses, each 250 units wide: a sly spider with six eyes and two fangs, an old hedge with
/// brows and a beard of leaves, and a block of ice that shows its teeth.
/// </summary>
public static class BossFaces
{
    private static readonly Color ink = BossEye.Ink, violet = new(0xFF9A6BEA), leaf = new(0xFF2F8F4A),
        ice = new(0xFF59AEF5), snow = new(0xFFF4FBFF);
    private static readonly BossEye sly = new(25, new(0xFFFF6FB4), violet.Darker()),
        old = new(23, new(0xFFF0A227), leaf), cold = new(24, new(0xFF36C5E8), new(0xFFBFE4FF));

    public static void Draw(ClayPen c, BossType whose, BossPose pose, Vector2 gaze, float time, float size = 250)
    {
        c.Canvas.Save();
        c.Canvas.Scale(size / 250);
        switch (whose)
        {
            case BossType.SpiderBoss: Spider(c, V(125, 108), pose, gaze, time); break;
            case BossType.IceBoss: Ice(c, V(125, 132), pose, gaze, time); break;
            default: Hedge(c, V(125, 118), pose, gaze, time); break;
        }
        c.Canvas.Restore();
    }

    private static void Spider(ClayPen c, Vector2 at, in BossPose pose, Vector2 gaze, float time)
    {
        foreach (int s in new[] { -1, 1 })
        {
            foreach (var (i, small) in new[] { at + V(s * 40, -34), at + V(s * 56, -19) }.Index())
                if (pose.Eyes < .12f || (time + i * .7f + s * .3f) % 3.3f < .12f)  // the small eyes blink one by one
                    c.Line(small + V(-5, 0), small + V(5, 0), 4, ink);
                else
                {
                    c.Dot(small, 8.5f - 1.5f * i, ink);
                    c.Dot(small + V(2.5f, -3), 2.8f, SKColors.White);
                }
            sly.Draw(c, at + V(s * 27, 3), s, pose, gaze, time);
        }
        var mouth = at + V(0, 45);
        bool isOpen = pose.Mouth > .08f;
        if (isOpen) Open(c, mouth, 21 + 6 * pose.Mouth, pose);
        else Lips(c, mouth, 19, pose.Smile);
        foreach (int s in new[] { -1, 1 })
        {
            var fang = mouth + V(s * 9, isOpen ? 0 : 4 * pose.Smile);
            c.Flat(Polygon(2, fang + V(-5.5f, 0), fang + V(5.5f, 0), fang + V(s * -1, 15)), SKColors.White);
        }
    }

    private static void Hedge(ClayPen c, Vector2 at, in BossPose pose, Vector2 gaze, float time)
    {
        var mouth = at + V(0, 43);
        if (pose.Mouth > .08f)
        {
            Open(c, mouth, 25 + 6 * pose.Mouth, pose);
            c.Flat(RoundRect(mouth.X - 12, mouth.Y - 2, 11, 14, 3), SKColors.White);             // its only tooth
        }
        else Lips(c, mouth + V(0, 6), 16, pose.Smile);
        foreach (int s in new[] { -1, 1 })
        {
            old.Draw(c, at + V(s * 32, 0), s, pose, gaze, time);
            float up = s > 0 ? 12 * pose.BrowRaise : 0, wave = .05f * MathF.Sin(time * 2.6f + s);
            Leaf(c, at + V(s * 33, -31 - up + 3 * pose.Cross), s, .42f * pose.Cross + wave, 32);
            Leaf(c, at + V(s * 25, 33 - 4 * pose.Mouth), s, .3f * pose.Mouth + .14f * pose.Smile + wave - .12f, 28);
        }
    }

    /// <summary>Draws a leaf that points outwards. <paramref name="turn"/> lets it drop towards the middle.</summary>
    private static void Leaf(ClayPen c, Vector2 at, int side, float turn, float half) =>
        c.DrawPart(at, -side * turn, d =>
        {
            var shape = Blob(V(-half, 3), V(-half * .3f, -half * .38f), V(half * .5f, -half * .32f), V(half * 1.1f, -5),
                V(half * .4f, half * .34f), V(-half * .4f, half * .38f));
            d.Flat(shape, leaf.Darker());
            d.Flat(shape.Scaled(.84f).Moved(0, -1.5f), leaf);
            d.Line(Arc(V(-half * .7f, 2), V(0, -half * .1f), V(half * .7f, -3)), 3, leaf.Lighter());
        }, mirrored: side < 0);

    private static void Ice(ClayPen c, Vector2 at, BossPose pose, Vector2 gaze, float time)
    {
        foreach (int s in new[] { -1, 1 })
        {
            cold.Draw(c, at + V(s * 34, -6), s, pose, gaze, time);
            var brow = at + V(s * 35, -41 + 3 * pose.Cross - (s > 0 ? 11 * pose.BrowRaise : 0));
            var slope = V(s * 21, -12 * pose.Cross);
            c.Line(brow - slope + V(0, 3), brow + slope + V(0, 3), 17, ice.Darker().Fade(.55f));
            c.Line(brow - slope, brow + slope, 15, snow);
            c.Dot(brow + slope * .3f - V(0, 5), 9, snow);
        }
        bool chatters = pose is { Smile: < -.9f, Dizzy: < .5f };
        var mouth = at + V(chatters ? 2 * MathF.Sin(time * 50) : 0, 38);
        if (pose.Mouth < .08f) Grin(c, mouth, pose.Smile);
        else c.Inside(Open(c, mouth, 27 + 6 * pose.Mouth, pose), () =>
        {
            foreach (var (i, length) in new[] { 10, 17, 11, 18, 10 }.Index())
            {
                var (icicle, tip) = (mouth + V((i - 2) * 12, -5), V(0, length * (.7f + .5f * pose.Mouth)));
                c.Flat(Polygon(2, icicle + V(-6.5f, 0), icicle + V(6.5f, 0), icicle + tip), snow);
            }
        });
    }

    /// <summary>Draws a grin with sharp, closed teeth.</summary>
    private static void Grin(ClayPen c, Vector2 at, float smile)
    {
        float end = -7 * smile;
        var lips = Blob(at + V(-31, end), at + V(0, -8 + 4 * smile), at + V(31, end), at + V(0, 11 + 4 * smile));
        c.Flat(lips, snow);
        var teeth = Polyline([.. Enumerable.Range(-4, 9).Select(TeethCorner)]);
        c.Inside(lips, () => c.Line(teeth, 3.5f, ink));
        c.Line(lips, 5, ink);

        Vector2 TeethCorner(int i)
        {
            float middle = 2 + 4 * smile - 9 * smile * i * i / 16f;
            return at + V(i * 8, middle + (i % 2 == 0 ? -4 : 4));
        }
    }

    private static void Lips(ClayPen c, Vector2 at, float half, float smile) => c.Line(
        Arc(at + V(-half, -5 * smile), at + V(2, 13 * smile), at + V(half, -8 * smile)), 6, ink);

    /// <summary>
    /// Draws an open mouth: wide at the top when the boss is glad, wide at the bottom when it is in pain.
    /// </summary>
    private static SKPath Open(ClayPen c, Vector2 at, float half, in BossPose pose)
    {
        float top = half * (.8f + .2f * pose.Smile), low = half * (.78f - .24f * pose.Smile);
        float down = 14 + 28 * pose.Mouth;
        var mouth = Blob(V(-top, -2), V(0, -4), V(top, -2), V(low, down * .7f), V(0, down * .9f), V(-low, down * .7f))
            .Moved(at.X, at.Y);
        c.Flat(mouth, ink);
        c.Inside(mouth, () => c.Flat(Oval(at.X, at.Y + down * .95f, half * .7f, down * .36f), new(0xFFFF7F86)));
        c.Line(mouth, 5, ink);
        return mouth;
    }
}
