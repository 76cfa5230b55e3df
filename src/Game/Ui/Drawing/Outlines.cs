namespace Zimoweave;

/// <summary>
/// Creates outlines from a few points, which run clockwise. All drawings are made of these. Outlines needn't be
/// disposed: the garbage collector frees them.
/// </summary>
public static class Outlines
{
    public static Vector2 V(float x, float y) => new(x, y);

    /// <summary>Reads points from a text such as "150,560 330,440".</summary>
    public static Vector2[] Points(string text) =>
        [.. text.Split(' ').Select(point => point.Split(',')).Select(p => V(int.Parse(p[0]), int.Parse(p[1])))];

    public static SKPath Oval(float x, float y, float halfWidth, float halfHeight) =>
        Build(b => b.AddOval(new Rect(x - halfWidth, y - halfHeight, x + halfWidth, y + halfHeight)));

    public static SKPath Disc(Vector2 middle, float radius) => Oval(middle.X, middle.Y, radius, radius);

    /// <summary>Returns a rectangle with rounded corners.</summary>
    public static SKPath RoundRect(float left, float top, float width, float height, float radius = 0) =>
        Build(b => b.AddRoundRect(Rect.Create(left, top, width, height), radius, radius));

    /// <summary>Returns a shape that is narrower at the top and stands on (0, 0), for trunks and towers.</summary>
    public static SKPath Taper(float halfTop, float halfFoot, float height) =>
        Polygon(halfTop * .3f, V(-halfTop, -height), V(halfTop, -height), V(halfFoot, 0), V(-halfFoot, 0));

    /// <summary>Returns the cap of a tower, seen a little from above.</summary>
    public static SKPath Dome(float y, float halfWidth, float height)
    {
        Vector2 side = V(halfWidth * .7f, -height * .6f), rim = V(halfWidth, 0), sag = V(0, height * .12f);
        return Blob(V(0, -height), side, rim, sag, V(-rim.X, 0), V(-side.X, side.Y)).Moved(0, y);
    }

    /// <summary>Returns a point on an oval around (0, 0). Fraction 0 or 1 is at the right, .25 at the bottom.</summary>
    public static Vector2 OvalPoint(float fraction, float halfWidth, float halfHeight)
    {
        var (sin, cos) = MathF.SinCos(fraction * MathF.Tau);
        return V(cos * halfWidth, sin * halfHeight);
    }

    /// <summary>Returns a heart around (0, 0). The radius is measured from its middle to its sides.</summary>
    public static SKPath Heart(float radius) => Build(b =>
    {
        b.MoveTo(0, -radius * .45f);
        b.CubicTo(radius * .25f, -radius * 1.1f, radius * 1.25f, -radius * .9f, radius, -radius * .1f);
        b.CubicTo(radius * .85f, radius * .4f, radius * .3f, radius * .7f, 0, radius * .95f);
        b.CubicTo(-radius * .3f, radius * .7f, -radius * .85f, radius * .4f, -radius, -radius * .1f);
        b.CubicTo(-radius * 1.25f, -radius * .9f, -radius * .25f, -radius * 1.1f, 0, -radius * .45f);
        b.Close();
    });

    /// <summary>
    /// Returns a star with soft points around (0, 0). The radius is measured from its middle to its points.
    /// </summary>
    public static SKPath Star(float radius) => Polygon(radius * .13f, [.. Enumerable.Range(0, 10).Select(i =>
        OvalPoint(i / 10f - .25f, 1, 1) * radius * (i % 2 == 0 ? 1 : .53f))]);

    /// <summary>Returns a shape with straight edges between the points, and rounded corners.</summary>
    public static SKPath Polygon(float cornerRadius, params Vector2[] points) => Build(b =>
    {
        b.MoveTo(ToPoint((points[^1] + points[0]) / 2));
        for (int i = 0; i < points.Length; i++)
            b.ArcTo(ToPoint(points[i]), ToPoint(points[(i + 1) % points.Length]), cornerRadius);
        b.Close();
    });

    /// <summary>Returns a soft closed curve through all points.</summary>
    public static SKPath Blob(params Vector2[] points) => Smooth(points, closed: true);
    public static SKPath Blob(string points) => Blob(Points(points));

    /// <summary>Returns a soft open curve through all points.</summary>
    public static SKPath Curve(params Vector2[] points) => Smooth(points, closed: false);

    /// <summary>Returns straight lines from point to point.</summary>
    public static SKPath Polyline(params Vector2[] points) => Build(b => b.AddPoly([.. points.Select(ToPoint)], false));

    /// <summary>Returns a simple bend that is pulled towards a point.</summary>
    public static SKPath Arc(Vector2 from, Vector2 towards, Vector2 to) => Build(b =>
    {
        b.MoveTo(ToPoint(from));
        b.QuadTo(ToPoint(towards), ToPoint(to));
    });

    private static SKPath Smooth(Vector2[] points, bool closed) => Build(b =>
    {
        int count = points.Length;
        b.MoveTo(ToPoint(points[0]));
        for (int i = 0; i < (closed ? count : count - 1); i++)
        {
            Vector2 from = Point(i), to = Point(i + 1);
            b.CubicTo(ToPoint(from + (to - Point(i - 1)) / 6), ToPoint(to - (Point(i + 2) - from) / 6), ToPoint(to));
        }
        if (closed) b.Close();

        Vector2 Point(int i) => closed ? points[(i + count) % count] : points[Math.Clamp(i, 0, count - 1)];
    });

    /// <summary>Joins several outlines into one.</summary>
    public static SKPath Union(IEnumerable<SKPath> parts)
    {
        using var builder = new SKPath.OpBuilder();
        foreach (var part in parts) builder.Add(part, SKPathOp.Union);
        var union = new SKPath();
        builder.Resolve(union);
        return union;
    }

    public static SKPath Without(this SKPath a, SKPath b) => a.Op(b, SKPathOp.Difference);
    public static SKPath Within(this SKPath a, SKPath b) => a.Op(b, SKPathOp.Intersect);

    /// <summary>Returns a thicker outline.</summary>
    /// <param name="line">True if the shape is an open line. The result is then a band along it.</param>
    public static SKPath Thickened(this SKPath shape, float thickness, bool line = false)
    {
        using var paint = new SKPaint
        {
            Style = line ? SKPaintStyle.Stroke : SKPaintStyle.StrokeAndFill, StrokeWidth = thickness,
            StrokeJoin = SKStrokeJoin.Round, StrokeCap = SKStrokeCap.Round,
        };
        return Union([paint.GetFillPath(shape) ?? shape]);
    }

    public static SKPath Moved(this SKPath path, float x, float y) =>
        path.Transformed(SKMatrix.CreateTranslation(x, y));
    public static SKPath Scaled(this SKPath path, float factor) => path.Scaled(factor, factor);
    public static SKPath Scaled(this SKPath path, float scaleX, float scaleY) =>
        path.Transformed(SKMatrix.CreateScale(scaleX, scaleY, path.Bounds.MidX, path.Bounds.MidY));
    public static SKPath Turned(this SKPath path, float angle) =>
        path.Transformed(SKMatrix.CreateRotation(angle, path.Bounds.MidX, path.Bounds.MidY));

    /// <summary>Returns points along a path at equal distances, with the direction of the path at each.</summary>
    public static IEnumerable<(Vector2 Position, Vector2 Direction)> PointsEvery(this SKPath path, float step)
    {
        using var measure = new SKPathMeasure(path);
        for (float distance = 0; distance <= measure.Length; distance += step)
            if (measure.GetPositionAndTangent(distance, out var position, out var direction))
                yield return (V(position.X, position.Y), V(direction.X, direction.Y));
    }

    public static float LengthOf(SKPath path)
    {
        using var measure = new SKPathMeasure(path);
        return measure.Length;
    }

    private static SKPoint ToPoint(Vector2 v) => new(v.X, v.Y);

    public static SKPath Build(Action<SKPathBuilder> draw)
    {
        using var builder = new SKPathBuilder();
        draw(builder);
        return builder.Detach();
    }

    public static SKPath Transformed(this SKPath path, SKMatrix matrix)
    {
        var result = new SKPath();
        path.Transform(matrix, result);
        return result;
    }
}
