/*
 * Turns two end points into a row of points on a straight or curved line and paints them as
 * strokes with an arrowhead. SetupLine has to run first, because Draw paints nothing while the row
 * is empty. It samples the curve once through the static functions, which build each degree from
 * the one below. Draw then only reads the stored points and the drawn fraction, which the tween
 * raises to make the arrow grow.
 */
namespace Zimoweave;

public enum BezierType { Linear, Quadratic, Cubic }

/// <summary>A curved arrow that draws itself from one point to another.</summary>
public sealed class BezierCurveHelper : Node
{
    private const int segmentCount = 50;
    private const float LineWidth = 11, ArrowHeadLength = 30, DrawTime = .25f;

    private Vector2[] bezierPoints = [];
    /// <summary>
    /// Starts at 1, so an arrow that isn't animated is drawn whole.
    /// </summary>
    private float drawnFraction = 1;

    public BezierType curveType { get; init; } = BezierType.Quadratic;
    /// <summary>How far the inner points lie beside the straight line.</summary>
    public float Height1 { get; init; } = 70;
    /// <summary>
    /// Affects only cubic curves; a quadratic one bends by Height1 alone.
    /// </summary>
    public float Height2 { get; init; } = 70;
    public Color ArrowColor
    {
        get;
        set
        {
            field = value;
            Redraw();
        }
    } = Palette.Sun;

    public BezierCurveHelper()
    {
        Anchor = Place.TopLeft;
        Size = Length.Fill;
        Touchable = false;
    }

    /// <param name="flipTangent">True if the arrow bends to the other side.</param>
    public void SetupLine(Vector2 startPosition, Vector2 endPosition, bool animateCurve, bool flipTangent)
    {
        var straightLine = endPosition - startPosition;
        var direction = Vector2.Normalize(straightLine);
        Vector2 side = new(direction.Y, -direction.X);
        // The curve is pulled towards these points without reaching them: with a height of 70, a
        // quadratic curve is at most 35 away from the straight line.
        Vector2 inner1 = GetInnerPoint(.2f, Height1), inner2 = GetInnerPoint(.8f, Height2);
        // Index i holds the point for (i + 1) / 50, so the last one is exactly the end position.
        bezierPoints = [.. Enumerable.Range(1, segmentCount).Select(i => GetPoint(i / (float)segmentCount))];
        if (animateCurve)
            Tween(DrawTime, t =>
            {
                drawnFraction = t;
                Redraw();
            }, Ease.Linear);

        Vector2 GetInnerPoint(float fraction, float height) =>
            startPosition + straightLine * fraction + side * (flipTangent ? -height : height);

        Vector2 GetPoint(float t) => curveType switch
        {
            BezierType.Linear => CalculateLinearBezierPoint(t, startPosition, endPosition),
            BezierType.Quadratic => CalculateQuadraticBezierPoint(t, startPosition, inner1, endPosition),
            _ => CalculateCubicBezierPoint(t, startPosition, inner1, inner2, endPosition),
        };
    }

    public static Vector2 CalculateLinearBezierPoint(float t, Vector2 p0, Vector2 p1) => p0 + (p1 - p0) * t;

    public static Vector2 CalculateQuadraticBezierPoint(float t, Vector2 p0, Vector2 p1, Vector2 p2) =>
        CalculateLinearBezierPoint(t, CalculateLinearBezierPoint(t, p0, p1), CalculateLinearBezierPoint(t, p1, p2));

    public static Vector2 CalculateCubicBezierPoint(float t, Vector2 p0, Vector2 p1, Vector2 p2, Vector2 p3) =>
        CalculateLinearBezierPoint(t,
            CalculateQuadraticBezierPoint(t, p0, p1, p2), CalculateQuadraticBezierPoint(t, p1, p2, p3));

    protected override void Draw(Pen pen)
    {
        // A fraction of .5 gives index 25; 1 would give 50, one past the end, hence the limit of
        // 49.
        int last = Math.Min((int)(drawnFraction * segmentCount), segmentCount - 1);
        // The arrowhead needs the point two before the tip.
        if (bezierPoints.Length == 0 || last < 2) return;
        for (int i = 1; i <= last; i++) pen.Line(bezierPoints[i - 1], bezierPoints[i], LineWidth, ArrowColor);
        var tip = bezierPoints[last];
        // Points back along the curve's end, so the head turns with the bend while the arrow
        // grows.
        var back = Vector2.Normalize(bezierPoints[last - 2] - tip) * ArrowHeadLength;
        foreach (float angle in new[] { .6f, -.6f })
            pen.Line(tip, tip + Vector2.Transform(back, Matrix3x2.CreateRotation(angle)), LineWidth, ArrowColor);
    }
}
