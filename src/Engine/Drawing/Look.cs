using System.Runtime.InteropServices;

namespace Engine;

/// <summary>What a node painted, kept as an image; equal nodes share it.</summary>
internal sealed class Look(float scale, object? key)
{
    private SKPicture? drawing;
    private SKRectI pixels;
    private Task? painting;

    public readonly float Scale = scale;
    public readonly object? Key = key;
    public int Users = 1;

    public SKImage? Image { get; private set; }
    public bool IsEmpty => pixels.Width <= 0 || pixels.Height <= 0;
    public Vector2 At => new Vector2(pixels.Left, pixels.Top) / Scale;
    /// <summary>The part that it covers, in the node's units.</summary>
    public Rect Area => new(pixels.Left / Scale, pixels.Top / Scale, pixels.Right / Scale, pixels.Bottom / Scale);
    public long Bytes => IsEmpty ? 0 : pixels.Width * (long)pixels.Height * 4;

    public void Set(SKPicture recorded, Rect used)
    {
        pixels = new SKRectI((int)MathF.Floor(used.Left * Scale), (int)MathF.Floor(used.Top * Scale),
            (int)MathF.Ceiling(used.Right * Scale), (int)MathF.Ceiling(used.Bottom * Scale));
        drawing = recorded;
    }

    /// <summary>It can be shown.</summary>
    public bool IsReady => painting is not { IsCompleted: false } && (IsEmpty || Image != null);

    /// <summary>Has it painted while the game goes on.</summary>
    public void PaintLater() =>
        painting ??= App.RunBeside(() => { Log.Guard(() => PaintNow(), "a picture"); return true; });

    /// <summary>The same, and it is drawn there too: until then nobody knows how large it is.</summary>
    public void DrawLater(Func<(SKPicture, Rect)> draw) => painting = App.Current.Beside(() =>
    {
        Log.Guard(() =>
        {
            var (recorded, used) = draw();
            Set(recorded, used);
            PaintNow();
        }, "a picture");
        return true;
    });

    /// <summary>The costly part; may run on any thread.</summary>
    public void Paint()
    {
        if (painting != null) painting.Wait();
        else PaintNow(isAwaited: true);
    }

    /// <summary>So many pixels are worth another thread.</summary>
    private const int Worth = 250_000, MostBands = 4;

    private void PaintNow(bool isAwaited = false)
    {
        if (drawing == null || IsEmpty) return;
        var (width, height) = (pixels.Width, pixels.Height);
        using var surface = SKSurface.Create(Pen.Format.WithSize(width, height));
        using var all = surface.PeekPixels();
        int[] bands = [.. Enumerable.Range(0, (int)Math.Clamp(width * (long)height / Worth, 1, MostBands))];
        if (isAwaited) Hands.Each(bands, i => PaintBand(i));
        else Task.WaitAll(bands.Select(i => App.RunBeside(() => PaintBand(i))));    // a frame may need its hands
        Image = Taken(surface);
        drawing.Dispose();
        drawing = null;

        bool PaintBand(int i)
        {
            SKRectI band = new(0, height * i / bands.Length, width, height * (i + 1) / bands.Length);
            using var part = Pen.SurfaceOn(all.GetPixels(), all.RowBytes, band);
            part.Canvas.Clear();
            part.Canvas.Translate(-pixels.Left, -pixels.Top);
            part.Canvas.Scale(Scale);
            part.Canvas.DrawPicture(drawing);
            return true;
        }
    }

    /// <summary>A picture without a clear pixel is copied twice as fast when it says so.</summary>
    private static SKImage Taken(SKSurface surface)
    {
        using var all = surface.PeekPixels();
        foreach (uint pixel in MemoryMarshal.Cast<byte, uint>(all.GetPixelSpan()))
            if (pixel < 0xFF000000) return surface.Snapshot();
        using var opaque = all.WithAlphaType(SKAlphaType.Opaque);
        return SKImage.FromPixelCopy(opaque);
    }

    public void Forget()
    {
        if (painting is { IsCompleted: false }) painting.ContinueWith(_ => Free(), TaskScheduler.Default);
        else Free();
    }

    private void Free()
    {
        drawing?.Dispose();
        Image?.Dispose();
        (drawing, Image) = (null, null);
    }
}
