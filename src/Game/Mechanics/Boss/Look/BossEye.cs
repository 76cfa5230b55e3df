/*
 * Draws one eye in one of three forms, chosen from the pose: a turning spiral, a squeezed angle or
 * an open eye with iris and lid. It keeps no state between calls, so the caller passes the gaze,
 * the time and the side each time. All sizes are fractions of HalfWidth, apart from a few fixed
 * margins. The side mirrors the shapes, so that one set of formulas serves both eyes.
 */
namespace Zimoweave;

/// <summary>An eye of a boss: glossy, under a lid that comes down when the boss is angry.</summary>
internal sealed record BossEye(float HalfWidth, Color Iris, Color Lid)
{
    public static readonly Color Ink = new(0xFF33264F);

    /// <param name="side">-1 for the left one, 1 for the right one.</param>
    public void Draw(ClayPen c, Vector2 middle, int side, in BossPose pose, Vector2 gaze, float time)
    {
        // Dizziness is tested first, so it wins even if the eye is nearly shut.
        if (pose.Dizzy > .5f) DrawDizzy(c, middle, side, time);
        else if (pose.EyeOpening < .12f) DrawSqueezed(c, middle, side);
        else DrawOpen(c, middle, side, pose, gaze);
    }

    private void DrawOpen(ClayPen c, Vector2 middle, int side, in BossPose pose, Vector2 gaze)
    {
        float halfHeight = HalfWidth * 1.14f;
        var ball = Oval(middle.X, middle.Y, HalfWidth, halfHeight * (.9f + .1f * pose.EyeOpening));
        c.Flat(ball, SKColors.White);

        // The lid is a sloping edge, with a cover that reaches up beyond the eye.
        float lidDrop = 2 * halfHeight * (1 - MathF.Min(1, pose.EyeOpening));
        // Only the right lid goes up with a raised brow, which makes the look lopsided.
        float lidLift = side > 0 ? halfHeight * .5f * pose.BrowRaise : 0;
        // A frown tilts the lid and also pulls it down. With HalfWidth 25, Frown 1 and EyeOpening
        // 1, slope is about 12 and the edge lies 22 above the middle: the outer end is 34 above
        // it, the inner end only 10.
        float slope = halfHeight * .42f * pose.Frown;
        float lidEdge = middle.Y - halfHeight + lidDrop + MathF.Max(0, slope) * .55f - lidLift;
        float lidTop = middle.Y - halfHeight - 40;
        // The edge ends 4 units outside the eye, so its tips are cut off by the ball's outline.
        float outerX = side * (HalfWidth + 4);
        Vector2 outer = V(middle.X + outerX, lidEdge - slope), inner = V(middle.X - outerX, lidEdge + slope);
        c.DrawInside(ball, () =>
        {
            // A gaze of 1 to the side moves the iris by .26 of HalfWidth. Its radius is .74, so it
            // just touches the rim.
            DrawIris(c, middle + gaze * HalfWidth * .26f);
            c.Flat(Polygon(1, V(outer.X, lidTop), V(inner.X, lidTop), inner, outer), Lid);
            c.Line(inner, outer, HalfWidth * .16f, Ink);
        });
        // The rim comes last, to cover the cut edges of iris and lid.
        c.Line(ball, HalfWidth * .17f, Ink);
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
        var top = middle + V(side * halfWidth, -halfWidth * .72f);
        // The tip points to the middle of the face, so the pair looks like > <.
        var tip = middle + V(-side * halfWidth * .7f, 0);
        var bottom = middle + V(side * halfWidth, halfWidth * .72f);
        c.Line(Polyline(top, tip, bottom), HalfWidth * .3f, Ink);
    }

    /// <summary>Draws a spiral with two turns, which rotates all the time.</summary>
    private void DrawDizzy(ClayPen c, Vector2 middle, int side, float time)
    {
        const int pointsPerTurn = 7, lastPoint = 2 * pointsPerTurn;
        c.Dot(middle, HalfWidth, SKColors.White);
        var spiral = new Vector2[lastPoint + 1];
        for (int i = 0; i <= lastPoint; i++)
        {
            // The cast keeps the fraction: point 7 is one turn, point 14 two. Multiplying by side
            // makes the two eyes turn in opposite directions.
            float turns = side * (i / (float)pointsPerTurn + time * .9f);
            spiral[i] = middle + OvalPoint(turns, 1, 1) * HalfWidth * .78f * i / lastPoint;
        }
        c.Line(Curve(spiral), HalfWidth * .17f, Ink);
        c.Line(Disc(middle, HalfWidth), HalfWidth * .17f, Ink);
    }
}
