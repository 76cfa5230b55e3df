namespace Engine;

/// <summary>A colour, or a gradient from top to bottom.</summary>
public sealed class Fill(params Color[] colours)
{
    /// <summary>The number of colours in a gradient: so many that no steps can be seen.</summary>
    private const int GradientSteps = 512;
    /// <summary>
    /// From so many pixels on, it is faster to prepare a column of colours than to compute the gradient for each pixel.
    /// </summary>
    private const float MinPixelsForColumn = 50_000;

    public readonly Color FirstColour = colours[0], LastColour = colours[^1];

    public static implicit operator Fill(Color colour) => new(colour);

    /// <summary>Returns the gradient between these heights, in units, or null if the fill is a single colour.</summary>
    /// <param name="pixels">The number of pixels that will be filled.</param>
    internal SKShader? Shader(float top, float bottom, float pixels) =>
        colours.Length == 1 ? null : VerticalGradient(colours, top, bottom, pixels);

    /// <summary>
    /// Returns a gradient from top to bottom. For a large area it is one column of pixels that is repeated, because a
    /// real gradient takes ten times as long.
    /// </summary>
    /// <param name="pixels">The number of pixels that will be filled.</param>
    /// <param name="positions">The position of each colour, from 0 to 1. Null: at equal distances.</param>
    public static SKShader VerticalGradient(Color[] colours, float top, float bottom,
        float pixels = float.PositiveInfinity, float[]? positions = null)
    {
        if (pixels < MinPixelsForColumn) return Gradient(colours, positions, new(0, top), new(0, bottom));
        // Paints the colours side by side, and then takes the same pixels for a column.
        using var row = SKSurface.Create(Pixels.Format.WithSize(GradientSteps, 1));
        using var horizontal = Gradient(colours, positions, default, new(GradientSteps, 0));
        using var paint = new SKPaint { Shader = horizontal };
        row.Canvas.DrawPaint(paint);
        using var memory = row.PeekPixels();
        using var column = SKImage.FromPixelCopy(Pixels.Format.WithSize(1, GradientSteps), memory.GetPixels(), 4);
        var stretch = SKMatrix.CreateScaleTranslation(1, (bottom - top) / GradientSteps, 0, top);
        return column.ToShader(
            SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new(SKFilterMode.Nearest), stretch);
    }

    private static SKShader Gradient(Color[] colours, float[]? positions, SKPoint from, SKPoint to) =>
        SKShader.CreateLinearGradient(from, to, colours, positions, SKShaderTileMode.Clamp);
}
