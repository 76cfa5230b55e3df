namespace Zimoweave;

/// <summary>The shallow water round an island, with waves that run up the beach.</summary>
public sealed class Shore : Painting
{
    private const int WaveCount = 3;
    /// <summary>How often a wave runs up the beach in a second.</summary>
    private const float WaveSpeed = .16f;
    /// <summary>The number of areas along the edge, and of points from which each is calculated.</summary>
    private const int EdgeAreaCount = 24, PointsPerArea = 6;
    /// <summary>How far an area reaches beyond its points, because a wave is wider than a line.</summary>
    private const float WaveMargin = 11;

    private readonly Color shallow;
    private readonly SKPath edge;
    /// <summary>
    /// Small rectangles along the edge of the island. Only these areas are painted when a wave moves, not everything
    /// inside the ring.
    /// </summary>
    private readonly Rect[] edgeAreas;
    /// <summary>The shapes of a wave at each step from the deep water to the beach, cached.</summary>
    private readonly SKPath?[] waveShapes = new SKPath?[30];

    public Shore(Terrace ground, Color shallow) : base(Light.Noon)
    {
        this.shallow = shallow;
        edge = ground.Outline.Moved(0, ground.Height);
        float distance = LengthOf(edge) / EdgeAreaCount / PointsPerArea;
        Vector2[] points = [.. edge.PointsEvery(distance).Select(point => point.Position)];
        var areas = new List<Rect>();
        for (int first = 0; first < points.Length; first += PointsPerArea)
        {
            // each area ends at the first point of the next one, so that there are no gaps
            var nextPoint = points[(first + PointsPerArea) % points.Length];
            areas.Add(BoundsOf([.. points.Skip(first).Take(PointsPerArea), nextPoint]));
        }
        edgeAreas = [.. areas];
    }

    private static Rect BoundsOf(Vector2[] points) => new(
        points.Min(p => p.X), points.Min(p => p.Y), points.Max(p => p.X), points.Max(p => p.Y));

    protected override void DrawPicture(ClayPen clay)
    {
        clay.Blur(edge.Scaled(1.16f), 46, shallow.Fade(.55f));
        clay.Blur(edge.Scaled(1.06f), 18, shallow.Lighter().Fade(.75f));
    }

    protected override float StepsPerSecond => waveShapes.Length * WaveSpeed;
    protected override void Animate() => Redraw();

    protected override void Draw(Pen pen)
    {
        for (int wave = 0; wave < WaveCount; wave++)
        {
            int step =
                (int)MathF.Round((Time * WaveSpeed + wave / (float)WaveCount) * waveShapes.Length) % waveShapes.Length;
            float t = step / (float)waveShapes.Length, scale = 1.10f - .09f * t;
            var shape = waveShapes[step] ??= CreateWaveShape(scale, 5 + 9 * t);
            var scaling = SKMatrix.CreateScale(scale, scale, edge.Bounds.MidX, edge.Bounds.MidY);
            pen.Path(shape, edgeAreas.Select(area => Rect.Inflate(scaling.MapRect(area), WaveMargin, WaveMargin)),
                SKColors.White.Fade(.75f * MathF.Sin(t * MathF.PI)));
        }
    }

    private SKPath CreateWaveShape(float scale, float width)
    {
        using var line = edge.Scaled(scale);
        using var brush = new SKPaint { Style = SKPaintStyle.Stroke, StrokeWidth = width };
        return brush.GetFillPath(line) ?? new();
    }
}
