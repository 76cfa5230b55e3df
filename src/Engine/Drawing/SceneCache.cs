using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// A cached image of the scene, kept while something large moves above it, such as a popup. Without it, each of
/// those frames would paint everything beneath the popup again.
/// </summary>
internal sealed class SceneCache
{
    /// <summary>The image is kept for so many frames after the last one that needed it.</summary>
    private const int FramesToKeep = 20;
    private nint pixels;
    private SKSizeI size;
    private int framesLeft;

    public bool IsKept => pixels != 0;
    private int Pitch => size.Width * 4;

    /// <summary>Decides whether this frame uses the cached image.</summary>
    /// <param name="changedPixels">The number of pixels that have changed.</param>
    /// <param name="changedInScene">How many of them have changed in the scene itself.</param>
    /// <returns>True if the image is new, so that all of it must be painted.</returns>
    public bool UpdateUse(SKSizeI window, long changedPixels, long changedInScene)
    {
        long allPixels = window.Width * (long)window.Height;
        bool hasLargeMotionAbove = changedPixels - changedInScene > allPixels / 4;
        framesLeft = hasLargeMotionAbove ? FramesToKeep : framesLeft - 1;
        if (framesLeft <= 0 || size != window) Free();
        if (framesLeft <= 0 || IsKept) return false;
        pixels = Marshal.AllocHGlobal((nint)allPixels * 4);
        size = window;
        return true;
    }

    /// <summary>Paints the areas that have changed, as far as they lie in this band of the window.</summary>
    public void RepaintAreas(SKPicture scene, List<SKRectI> areas, SKRectI band)
    {
        foreach (var area in areas)
        {
            if (!area.IntersectsWith(band)) continue;
            using var surface = Pixels.CreateSurface(pixels, Pitch, SKRectI.Intersect(area, band));
            surface.Canvas.DrawPicture(scene);
        }
    }

    /// <summary>Draws a band of the cached image.</summary>
    public void Draw(SKCanvas canvas, SKRectI band)
    {
        var info = Pixels.Format.WithSize(band.Width, band.Height).WithAlphaType(SKAlphaType.Opaque);
        using var image = SKImage.FromPixels(info, pixels + band.Top * Pitch + band.Left * 4, Pitch);
        canvas.DrawImage(image, band.Left, band.Top, new SKSamplingOptions(SKFilterMode.Nearest));
    }

    public void Free()
    {
        Marshal.FreeHGlobal(pixels);
        pixels = 0;
    }
}
