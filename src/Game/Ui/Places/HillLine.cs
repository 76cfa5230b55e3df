using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// A line of hills from edge to edge. It is low in the middle, so that the picture stays calm behind Zimo and the
/// buttons.
/// </summary>
/// <param name="Rise">How much higher the line is at the edges.</param>
internal readonly record struct HillLine(float Wide, float Y, float Rise, float Phase)
{
    /// <summary>Returns the height (y) of the line at this x.</summary>
    public float HeightAt(float x)
    {
        float aside = 2 * x / Wide - 1;
        return Y - Rise * aside * aside - Rise * .24f * MathF.Sin(Phase + aside * 4.2f);
    }

    public float Top => Y - Rise * 1.24f;

    private Vector2[] Crest()
    {
        var ridge = this;
        return [.. Enumerable.Range(-1, 15).Select(i => V(i * ridge.Wide / 12, ridge.HeightAt(i * ridge.Wide / 12)))];
    }

    /// <summary>Returns the area below the line, down to <paramref name="foot" />.</summary>
    public SKPath Body(float foot)
    {
        var crest = Crest();
        using var line = Curve(crest);
        return Build(b =>
        {
            b.AddPath(line);
            b.LineTo(crest[^1].X, foot);
            b.LineTo(crest[0].X, foot);
            b.Close();
        });
    }

    /// <summary>
    /// Draws light or shade that begins at the line and fades out. It is a mesh, because a blur as wide as the screen
    /// costs more than all the rest.
    /// </summary>
    /// <param name="edge">The distance over which it first grows, so that this edge is soft, too.</param>
    /// <param name="fade">The distance over which it fades: downwards, or upwards if negative.</param>
    public void DrawFade(SKCanvas canvas, Color colour, float fade, float edge)
    {
        (float Down, float Part)[] rows = [(0, 0), (MathF.CopySign(edge, fade), 1), (fade * .3f, .52f),
            (fade * .62f, .15f), (fade, 0)];
        int columns = (int)(Wide / 30) + 2;
        var points = new List<SKPoint>();
        var colours = new List<Color>();
        var corners = new List<ushort>();
        for (int column = 0; column < columns; column++)
            for (int row = 0; row < rows.Length; row++)
            {
                float x = column * 30;
                points.Add(new(x, HeightAt(x) + rows[row].Down));
                colours.Add(colour.WithAlpha((byte)(colour.Alpha * rows[row].Part)));
                if (column == 0 || row == 0) continue;
                int here = points.Count - 1, left = here - rows.Length;
                foreach (int corner in new[] { here, here - 1, left, left, here - 1, left - 1 })
                    corners.Add((ushort)corner);
            }
        using var mesh = SKVertices.CreateCopy(SKVertexMode.Triangles, [.. points], null, [.. colours], [.. corners]);
        using var white = new SKPaint { Color = SKColors.White };
        canvas.DrawVertices(mesh, SKBlendMode.Modulate, white);
    }
}
