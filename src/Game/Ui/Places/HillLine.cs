namespace Zimoweave;

/// <summary>
/// A line of hills from edge to edge. It is low in the middle, so that the picture stays calm behind Zimo and the
/// buttons.
/// </summary>
/// <param name="Rise">How much higher the line is at the edges.</param>
internal readonly record struct HillLine(float Width, float Y, float Rise, float Phase)
{
    /// <summary>Returns the height (y) of the line at this x.</summary>
    public float HeightAt(float x)
    {
        float sideways = 2 * x / Width - 1;
        return Y - Rise * sideways * sideways - Rise * .24f * MathF.Sin(Phase + sideways * 4.2f);
    }

    /// <summary>The y above which the line never rises.</summary>
    public float Top => Y - Rise * 1.24f;

    /// <summary>Returns the area below the line, down to <paramref name="bottom" />.</summary>
    public SKPath AreaBelow(float bottom)
    {
        var crest = new Vector2[15];
        for (int i = 0; i < crest.Length; i++)
        {
            float x = (i - 1) * Width / 12;  // the first and the last point are beyond the edges
            crest[i] = V(x, HeightAt(x));
        }
        using var line = Curve(crest);
        return Build(b =>
        {
            b.AddPath(line);
            b.LineTo(crest[^1].X, bottom);
            b.LineTo(crest[0].X, bottom);
            b.Close();
        });
    }

    /// <summary>
    /// Draws light or shade that begins at the line and fades out. It is a mesh, because a blur as wide as the screen
    /// costs more than all the rest.
    /// </summary>
    /// <param name="growHeight">The distance over which it first grows, so that this edge is soft, too.</param>
    /// <param name="fadeHeight">The distance over which it fades: downwards, or upwards if negative.</param>
    public void DrawFade(SKCanvas canvas, Color colour, float fadeHeight, float growHeight)
    {
        (float Y, float Opacity)[] rows =
        [
            (0, 0), (MathF.CopySign(growHeight, fadeHeight), 1), (fadeHeight * .3f, .52f), (fadeHeight * .62f, .15f),
            (fadeHeight, 0),
        ];
        int columns = (int)(Width / 30) + 2;
        var points = new List<SKPoint>();
        var colours = new List<Color>();
        var corners = new List<ushort>();
        for (int column = 0; column < columns; column++)
            for (int row = 0; row < rows.Length; row++)
            {
                float x = column * 30;
                points.Add(new(x, HeightAt(x) + rows[row].Y));
                colours.Add(colour.WithAlpha((byte)(colour.Alpha * rows[row].Opacity)));
                if (column == 0 || row == 0) continue;
                // two triangles between this point and its neighbours to the left and in the row before
                int current = points.Count - 1, left = current - rows.Length;
                foreach (int corner in new[] { current, current - 1, left, left, current - 1, left - 1 })
                    corners.Add((ushort)corner);
            }
        using var mesh = SKVertices.CreateCopy(SKVertexMode.Triangles, [.. points], null, [.. colours], [.. corners]);
        using var white = new SKPaint { Color = SKColors.White };
        canvas.DrawVertices(mesh, SKBlendMode.Modulate, white);
    }
}
