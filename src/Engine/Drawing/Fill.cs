namespace Engine;

/// <summary>A colour, or a gradient from above to below.</summary>
public sealed class Fill(params Color[] colours)
{
    public static implicit operator Fill(Color colour) => new(colour);

    public readonly Color First = colours[0];

    /// <summary>More than any colour has between two others: none is seen.</summary>
    private const int Steps = 512;
    /// <summary>For so many pixels a column of them is worth its making.</summary>
    private const float Worth = 50_000;

    internal SKShader? Shader(float top, float bottom, float pixels) =>
        colours.Length == 1 ? null : Fall(colours, top, bottom, pixels);

    /// <summary>
    /// Colours from above to below. Where much is filled it is a column of pixels, repeated: a gradient takes ten times
    /// as long.
    /// </summary>
    /// <param name="pixels">So many are filled.</param>
    /// <param name="at">Where each colour is, from 0 to 1. Else one is as far from the next as all others.</param>
    public static SKShader Fall(Color[] colours, float top, float bottom, float pixels = float.PositiveInfinity,
        float[]? at = null)
    {
        if (pixels < Worth) return Gradient(colours, at, new(0, top), new(0, bottom));
        using var row = SKSurface.Create(Pen.Format.WithSize(Steps, 1));
        using var level = Gradient(colours, at, default, new(Steps, 0));
        using var paint = new SKPaint { Shader = level };
        row.Canvas.DrawPaint(paint);
        using var all = row.PeekPixels();
        using var column = SKImage.FromPixelCopy(Pen.Format.WithSize(1, Steps), all.GetPixels(), 4);
        return column.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new(SKFilterMode.Nearest),
            SKMatrix.CreateScaleTranslation(1, (bottom - top) / Steps, 0, top));
    }

    private static SKShader Gradient(Color[] colours, float[]? at, SKPoint from, SKPoint to) =>
        SKShader.CreateLinearGradient(from, to, colours, at, SKShaderTileMode.Clamp);
}
