namespace Zimoweave;

/// <summary>
/// A drawing that is painted once into an image. The image, or pieces of it, can then be shown in every frame.
/// </summary>
public sealed class RenderedImage : IDisposable
{
    public static readonly SKSamplingOptions SmoothSampling = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    private static readonly SKSamplingOptions exactSampling = new(SKFilterMode.Nearest);
    private readonly SKImage image;
    /// <summary>The area of the drawing that the image shows: it ends at whole pixels.</summary>
    private readonly Rect imageArea;

    /// <summary>Pixels for one unit.</summary>
    public float Scale { get; }

    public RenderedImage(Rect area, float scale, Action<SKCanvas> draw)
    {
        var pixels = new SKRectI((int)MathF.Floor(area.Left * scale), (int)MathF.Floor(area.Top * scale),
            (int)MathF.Ceiling(area.Right * scale - .01f), (int)MathF.Ceiling(area.Bottom * scale - .01f));
        Scale = scale;
        imageArea = new(pixels.Left / scale, pixels.Top / scale, pixels.Right / scale, pixels.Bottom / scale);
        using var surface = SKSurface.Create(new SKImageInfo(pixels.Width, pixels.Height, SKColorType.Bgra8888));
        surface.Canvas.Translate(-pixels.Left, -pixels.Top);
        surface.Canvas.Scale(scale);
        draw(surface.Canvas);
        image = surface.Snapshot();
    }

    public bool HasScale(float scale) => MathF.Abs(Scale - scale) < 1e-4f;

    public void Show(Pen pen) => pen.Image(image, imageArea, sharp: true);

    /// <summary>Draws the image enlarged and smooth, for blurred drawings that were made small.</summary>
    public void DrawSmooth(SKCanvas canvas) =>
        canvas.DrawImage(image, imageArea, new SKSamplingOptions(SKFilterMode.Linear));

    /// <summary>Draws the part of the image that lies in a cell, moved by an offset.</summary>
    public void DrawPiece(Pen pen, Rect cell, Vector2 offset, float opacity)
    {
        var source = Rect.Create((cell.Left - imageArea.Left) * Scale, (cell.Top - imageArea.Top) * Scale,
            cell.Width * Scale, cell.Height * Scale);
        cell.Offset(offset.X, offset.Y);
        pen.ReportArea(cell);
        using var paint = new SKPaint { Color = SKColors.White.Fade(opacity) };
        pen.Canvas.DrawImage(image, source, cell, exactSampling, paint);
    }

    /// <summary>
    /// Returns a copy of this size in pixels: as large as the image, half as large, a quarter, an eighth and so on.
    /// Each pixel is the average of those that it replaces.
    /// </summary>
    public SKBitmap Shrunk(int width, int height)
    {
        var bitmap = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        image.ScalePixels(bitmap.PeekPixels(), new SKSamplingOptions(SKFilterMode.Nearest, SKMipmapMode.Nearest));
        return bitmap;
    }

    public void Dispose() => image.Dispose();
}
