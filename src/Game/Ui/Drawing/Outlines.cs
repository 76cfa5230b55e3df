namespace Zimoweave;

/// <summary>Creates outlines from a few points, which run clockwise. All drawings are made of these.</summary>
public static class Outlines
{
    public static Vector2 V(float x, float y) => new(x, y);

    /// <summary>Reads points from a text such as "150,560 330,440".</summary>
    public static Vector2[] Points(string text) =>
        [.. text.Split(' ').Select(point => point.Split(',')).Select(p => V(int.Parse(p[0]), int.Parse(p[1])))];

    public static SKPath Oval(float x, float y, float halfWidth, float halfHeight) =>
        Build(b => b.AddOval(new Rect(x - halfWidth, y - halfHeight, x + halfWidth, y + halfHeight)));

    public static SKPath Disc(Vector2 middle, float radius) => Oval(middle.X, middle.Y, radius, radius);

    /// <summary>A rectangle, its corners rounded.</summary>
    public static SKPath RoundRect(float left, float top, float width, float height, float radius = 0) =>
        Build(b => b.AddRoundRect(Rect.Create(left, top, width, height), radius, radius));

    /// <summary>A shape that is narrower at the top and stands on (0, 0), for trunks and towers.</summary>
    public static SKPath Taper(float halfTop, float halfFoot, float height) =>
        Polygon(halfTop * .3f, V(-halfTop, -height), V(halfTop, -height), V(halfFoot, 0), V(-halfFoot, 0));

    /// <summary>The cap of a tower, seen a little from above.</summary>
    public static SKPath Dome(float foot, float half, float height)
    {
        Vector2 side = V(half * .7f, -height * .6f), rim = V(half, 0), sag = V(0, height * .12f);
        return Blob(V(0, -height), side, rim, sag, V(-rim.X, 0), V(-side.X, side.Y)).Moved(0, foot);
    }

    /// <summary>Returns a point on an oval around (0, 0). Part 0 or 1 is at the right, .25 at the bottom.</summary>
    public static Vector2 OvalPoint(float part, float halfWidth, float halfHeight)
    {
        var (sin, cos) = MathF.SinCos(part * MathF.Tau);
        return V(cos * halfWidth, sin * halfHeight);
    }

    /// <summary>A heart around (0, 0). The size is measured from its middle to its sides.</summary>
    public static SKPath Heart(float half) => Build(b =>
    {
        b.MoveTo(0, -half * .45f);
        b.CubicTo(half * .25f, -half * 1.1f, half * 1.25f, -half * .9f, half, -half * .1f);
        b.CubicTo(half * .85f, half * .4f, half * .3f, half * .7f, 0, half * .95f);
        b.CubicTo(-half * .3f, half * .7f, -half * .85f, half * .4f, -half, -half * .1f);
        b.CubicTo(-half * 1.25f, -half * .9f, -half * .25f, -half * 1.1f, 0, -half * .45f);
        b.Close();
    });

    /// <summary>A star with soft points around (0, 0). The size is measured from its middle to its points.</summary>
    public static SKPath Star(float half) => Polygon(half * .13f, [.. Enumerable.Range(0, 10).Select(i =>
        OvalPoint(i / 10f - .25f, 1, 1) * half * (i % 2 == 0 ? 1 : .53f))]);

    /// <summary>Straight edges between the points, the corners rounded.</summary>
    public static SKPath Polygon(float radius, params Vector2[] p) => Build(b =>
    {
        b.MoveTo(At((p[^1] + p[0]) / 2));
        for (int i = 0; i < p.Length; i++) b.ArcTo(At(p[i]), At(p[(i + 1) % p.Length]), radius);
        b.Close();
    });

    /// <summary>A soft closed curve through all points.</summary>
    public static SKPath Blob(params Vector2[] p) => Smooth(p, closed: true);
    public static SKPath Blob(string points) => Blob(Points(points));

    /// <summary>A soft open curve through all points.</summary>
    public static SKPath Curve(params Vector2[] p) => Smooth(p, closed: false);

    /// <summary>Straight lines from point to point.</summary>
    public static SKPath Polyline(params Vector2[] p) => Build(b => b.AddPoly([.. p.Select(At)], false));

    /// <summary>A simple bend that is pulled towards a point.</summary>
    public static SKPath Arc(Vector2 from, Vector2 towards, Vector2 to) => Build(b =>
    {
        b.MoveTo(At(from));
        b.QuadTo(At(towards), At(to));
    });

    private static SKPath Smooth(Vector2[] p, bool closed) => Build(b =>
    {
        Vector2 Point(int i) => closed ? p[(i + p.Length) % p.Length] : p[Math.Clamp(i, 0, p.Length - 1)];
        b.MoveTo(At(p[0]));
        for (int i = 0; i < (closed ? p.Length : p.Length - 1); i++)
        {
            Vector2 from = Point(i), to = Point(i + 1);
            b.CubicTo(At(from + (to - Point(i - 1)) / 6), At(to - (Point(i + 2) - from) / 6), At(to));
        }
        if (closed) b.Close();
    });

    /// <summary>Joins several outlines into one.</summary>
    public static SKPath Union(IEnumerable<SKPath> parts)
    {
        using var all = new SKPath.OpBuilder();
        foreach (var part in parts) all.Add(part, SKPathOp.Union);
        var union = new SKPath();
        all.Resolve(union);
        return union;
    }

    public static SKPath Without(this SKPath a, SKPath b) => a.Op(b, SKPathOp.Difference);
    public static SKPath Within(this SKPath a, SKPath b) => a.Op(b, SKPathOp.Intersect);

    /// <summary>Returns a thicker outline.</summary>
    /// <param name="line">True if the shape is an open line. The result is then a band along it.</param>
    public static SKPath Thickened(this SKPath shape, float by, bool line = false)
    {
        using var brush = new SKPaint { StrokeWidth = by, StrokeJoin = SKStrokeJoin.Round,
            StrokeCap = SKStrokeCap.Round };
        brush.Style = line ? SKPaintStyle.Stroke : SKPaintStyle.StrokeAndFill;
        return Union([brush.GetFillPath(shape) ?? shape]);
    }

    public static SKPath Moved(this SKPath path, float x, float y) =>
        path.Transformed(SKMatrix.CreateTranslation(x, y));
    public static SKPath Scaled(this SKPath path, float by) => path.Scaled(by, by);
    public static SKPath Scaled(this SKPath path, float wider, float higher) =>
        path.Transformed(SKMatrix.CreateScale(wider, higher, path.Bounds.MidX, path.Bounds.MidY));
    public static SKPath Turned(this SKPath path, float angle) =>
        path.Transformed(SKMatrix.CreateRotation(angle, path.Bounds.MidX, path.Bounds.MidY));

    /// <summary>Returns points along a path at equal distances, with the direction of the path at each.</summary>
    public static IEnumerable<(Vector2 At, Vector2 Along)> PointsEvery(this SKPath path, float step)
    {
        using var measure = new SKPathMeasure(path);
        for (float done = 0; done <= measure.Length; done += step)
            if (measure.GetPositionAndTangent(done, out var at, out var along))
                yield return (V(at.X, at.Y), V(along.X, along.Y));
    }

    public static float LengthOf(SKPath path)
    {
        using var measure = new SKPathMeasure(path);
        return measure.Length;
    }

    private static SKPoint At(Vector2 v) => new(v.X, v.Y);

    public static SKPath Build(Action<SKPathBuilder> draw)
    {
        using var builder = new SKPathBuilder();
        draw(builder);
        return builder.Detach();
    }

    public static SKPath Transformed(this SKPath path, SKMatrix matrix)
    {
        var moved = new SKPath();
        path.Transform(matrix, moved);
        return moved;
    }
}
