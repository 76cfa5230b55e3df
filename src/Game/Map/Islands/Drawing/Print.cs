namespace Zimoweave;

/// <summary>A drawing made once into an image, of which pieces can be shown every frame.</summary>
public sealed class Print : IDisposable
{
    public static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear, SKMipmapMode.Linear);
    private static readonly SKSamplingOptions exact = new(SKFilterMode.Nearest);
    private readonly SKImage image;
    private readonly Rect room;

    /// <summary>Pixels for one unit.</summary>
    public float Scale { get; }

    public Print(Rect room, float scale, Action<SKCanvas> draw)
    {
        (this.room, Scale) = (room, scale);
        var info = new SKImageInfo((int)MathF.Ceiling(room.Width * scale), (int)MathF.Ceiling(room.Height * scale), SKColorType.Bgra8888);
        using var surface = SKSurface.Create(info);
        surface.Canvas.Scale(scale);
        surface.Canvas.Translate(-room.Left, -room.Top);
        draw(surface.Canvas);
        image = surface.Snapshot();
    }

    public void Show(Pen pen) => pen.Image(image, room, sharp: true);

    /// <summary>What lies in one cell of the drawing, moved aside.</summary>
    public void Piece(Pen pen, Rect cell, Vector2 move, float opacity)
    {
        var from = Rect.Create((cell.Left - room.Left) * Scale, (cell.Top - room.Top) * Scale, cell.Width * Scale, cell.Height * Scale);
        cell.Offset(move.X, move.Y);
        pen.Use(cell);
        using var veil = new SKPaint { Color = SKColors.White.Fade(opacity) };
        pen.Canvas.DrawImage(image, from, cell, exact, veil);
    }

    /// <summary>The same drawing with a half, a quarter, an eighth ... of its pixels, each the mean of those it stands for.</summary>
    public SKBitmap Shrunk(int width, int height)
    {
        var small = new SKBitmap(new SKImageInfo(width, height, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        image.ScalePixels(small.PeekPixels(), new SKSamplingOptions(SKFilterMode.Nearest, SKMipmapMode.Nearest));
        return small;
    }

    public void Dispose() => image.Dispose();
}

/// <summary>Icons at their full size, for drawings that are made at once.</summary>
public sealed class IconFiles
{
    private readonly string folder = App.Current.Assets.PathOf("icons");
    private readonly Dictionary<string, SKImage?> images = [];

    public SKImage? Read(string name)
    {
        if (images.TryGetValue(name, out var image)) return image;
        string path = Path.Combine(folder, name + ".webp");
        return images[name] = File.Exists(path) ? SKImage.FromEncodedData(path)?.ToRasterImage() : null;
    }
}
