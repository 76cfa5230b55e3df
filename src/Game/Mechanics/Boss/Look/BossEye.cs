using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>An eye of a boss: glossy, under a lid that comes down when the boss is angry.</summary>
internal sealed record BossEye(float HalfWidth, Color Iris, Color Lid)
{
    public static readonly Color Ink = new(0xFF33264F);

    /// <param name="side">-1 for the left one, 1 for the right one.</param>
    public void Draw(ClayPen c, Vector2 middle, int side, in BossPose pose, Vector2 gaze, float time)
    {
        float halfHeight = HalfWidth * 1.14f, openness = MathF.Min(1, pose.Eyes);
        if (pose.Dizzy > .5f) DrawDizzy(c, middle, side, time);
        else if (pose.Eyes < .12f) DrawSqueezed(c, middle, side);
        else
        {
            var ball = Oval(middle.X, middle.Y, HalfWidth, halfHeight * (.9f + .1f * pose.Eyes));
            c.Flat(ball, SKColors.White);
            float lidDrop = 2 * halfHeight * (1 - openness), slope = halfHeight * .42f * pose.Cross;
            float lidEdge = middle.Y - halfHeight + lidDrop + MathF.Max(0, slope) * .55f - (side > 0 ? halfHeight * .5f * pose.BrowRaise : 0);
            c.Inside(ball, () =>
            {
                DrawIris(c, middle + gaze * HalfWidth * .26f);
                float outerX = side * (HalfWidth + 4);
                Vector2 outer = V(middle.X + outerX, lidEdge - slope), inner = V(middle.X - outerX, lidEdge + slope);
                c.Flat(Polygon(1, V(outer.X, middle.Y - halfHeight - 40), V(inner.X, middle.Y - halfHeight - 40), inner, outer), Lid);
                c.Line(inner, outer, HalfWidth * .16f, Ink);
            });
            c.Line(ball, HalfWidth * .17f, Ink);
        }
    }

    private void DrawIris(ClayPen c, Vector2 middle)
    {
        float radius = HalfWidth * .74f;
        c.Dot(middle, radius, Iris.Darker());
        c.Flat(Oval(middle.X, middle.Y + radius * .28f, radius * .78f, radius * .62f), Iris);
        c.Dot(middle, radius * .56f, Ink);
        c.Dot(middle + V(radius * .34f, -radius * .38f), radius * .32f, SKColors.White);
        c.Dot(middle + V(-radius * .36f, radius * .42f), radius * .14f, SKColors.White.Fade(.85f));
    }

    private void DrawSqueezed(ClayPen c, Vector2 middle, int side)
    {
        float halfWidth = HalfWidth * .72f;
        c.Line(Polyline(middle + V(side * halfWidth, -halfWidth * .72f), middle + V(-side * halfWidth * .7f, 0), middle + V(side * halfWidth, halfWidth * .72f)),
            HalfWidth * .3f, Ink);
    }

    private void DrawDizzy(ClayPen c, Vector2 middle, int side, float time)
    {
        c.Dot(middle, HalfWidth, SKColors.White);
        c.Line(Curve([.. Enumerable.Range(0, 15).Select(i =>
            middle + OvalPoint(side * (i / 7f + time * .9f), 1, 1) * HalfWidth * .78f * i / 14)]), HalfWidth * .17f, Ink);
        c.Line(Disc(middle, HalfWidth), HalfWidth * .17f, Ink);
    }
}
