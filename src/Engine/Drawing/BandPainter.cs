using System.Runtime.InteropServices;

namespace Engine;

/// <summary>Paints a recorded drawing on several threads: each paints a horizontal band of it.</summary>
public static class BandPainter
{
    private const int PixelsPerBand = 250_000, MaxBands = 4;

    /// <param name="pixels">The part of the drawing that is needed, in pixels.</param>
    /// <param name="scale">Pixels per unit of the drawing.</param>
    /// <param name="isAwaited">True if a frame waits for the image: the threads that paint frames then paint
    /// it.</param>
    public static SKImage Paint(SKPicture drawing, SKRectI pixels, float scale = 1, bool isAwaited = false)
    {
        int width = pixels.Width, height = pixels.Height;
        using var surface = SKSurface.Create(Pixels.Format.WithSize(width, height));
        using var memory = surface.PeekPixels();
        int bandCount = (int)Math.Clamp(width * (long)height / PixelsPerBand, 1, MaxBands);
        int[] bands = [.. Enumerable.Range(0, bandCount)];
        if (isAwaited) PaintThreads.ForEach(bands, PaintBand);
        else Task.WaitAll(bands.Select(i => App.RunOnWorker(() => PaintBand(i))));  // the frame threads stay free
        return TakeSnapshot(surface);

        void PaintBand(int i)
        {
            SKRectI band = new(0, height * i / bandCount, width, height * (i + 1) / bandCount);
            using var bandSurface = Pixels.CreateSurface(memory.GetPixels(), memory.RowBytes, band);
            var canvas = bandSurface.Canvas;
            canvas.Clear();
            canvas.Translate(-pixels.Left, -pixels.Top);
            canvas.Scale(scale);
            canvas.DrawPicture(drawing);
        }
    }

    /// <summary>
    /// Returns the finished image. If nothing in it is transparent it is marked as opaque, because it is then copied
    /// twice as fast.
    /// </summary>
    private static SKImage TakeSnapshot(SKSurface surface)
    {
        using var memory = surface.PeekPixels();
        foreach (uint pixel in MemoryMarshal.Cast<byte, uint>(memory.GetPixelSpan()))
            if (pixel < 0xFF000000) return surface.Snapshot();
        using var opaque = memory.WithAlphaType(SKAlphaType.Opaque);
        return SKImage.FromPixelCopy(opaque);
    }
}
