using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>An eye of a boss: glossy, under a lid that comes down when the boss is angry.</summary>
/// <param name="Half">Half its width.</param>
internal sealed record BossEye(float Half, Color Iris, Color Lid)
{
    public static readonly Color Ink = new(0xFF33264F);

    /// <param name="side">-1 for the left one, 1 for the right one.</param>
    public void Draw(ClayPen c, Vector2 at, int side, in BossPose pose, Vector2 gaze, float time)
    {
        float high = Half * 1.14f, open = MathF.Min(1, pose.Eyes);
        if (pose.Dizzy > .5f) DrawDizzy(c, at, side, time);
        else if (pose.Eyes < .12f) DrawSqueezed(c, at, side);
        else
        {
            var ball = Oval(at.X, at.Y, Half, high * (.9f + .1f * pose.Eyes));
            c.Flat(ball, SKColors.White);
            float fall = 2 * high * (1 - open), slope = high * .42f * pose.Cross;
            float low = at.Y - high + fall + MathF.Max(0, slope) * .55f - (side > 0 ? high * .5f * pose.BrowRaise : 0);
            c.Inside(ball, () =>
            {
                DrawIris(c, at + gaze * Half * .26f);
                float far = side * (Half + 4);
                Vector2 outer = V(at.X + far, low - slope), inner = V(at.X - far, low + slope);
                c.Flat(Polygon(1, V(outer.X, at.Y - high - 40), V(inner.X, at.Y - high - 40), inner, outer), Lid);
                c.Line(inner, outer, Half * .16f, Ink);
            });
            c.Line(ball, Half * .17f, Ink);
        }
    }

    private void DrawIris(ClayPen c, Vector2 at)
    {
        float r = Half * .74f;
        c.Dot(at, r, Iris.Darker());
        c.Flat(Oval(at.X, at.Y + r * .28f, r * .78f, r * .62f), Iris);
        c.Dot(at, r * .56f, Ink);
        c.Dot(at + V(r * .34f, -r * .38f), r * .32f, SKColors.White);
        c.Dot(at + V(-r * .36f, r * .42f), r * .14f, SKColors.White.Fade(.85f));
    }

    private void DrawSqueezed(ClayPen c, Vector2 at, int side)
    {
        float far = Half * .72f;
        c.Line(Polyline(at + V(side * far, -far * .72f), at + V(-side * far * .7f, 0), at + V(side * far, far * .72f)),
            Half * .3f, Ink);
    }

    private void DrawDizzy(ClayPen c, Vector2 at, int side, float time)
    {
        c.Dot(at, Half, SKColors.White);
        c.Line(Curve([.. Enumerable.Range(0, 15).Select(i =>
            at + OvalPoint(side * (i / 7f + time * .9f), 1, 1) * Half * .78f * i / 14)]), Half * .17f, Ink);
        c.Line(Disc(at, Half), Half * .17f, Ink);
    }
}
