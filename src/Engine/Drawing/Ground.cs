using System.Runtime.InteropServices;

namespace Engine;

/// <summary>
/// An image of the scene, kept while something large moves over it, as popups and their veils do. Else each of those
/// frames would paint all that lies beneath once more.
/// </summary>
internal sealed class Ground
{
    /// <summary>It is kept for so many pictures after the last one that needed it.</summary>
    private const int Patience = 20;
    private nint pixels;
    private SKSizeI size;
    private int left;

    public bool IsKept => pixels != 0;
    private int Pitch => size.Width * 4;

    /// <summary>Decides whether the next picture is painted with it.</summary>
    /// <param name="changed">Pixels that differ.</param>
    /// <param name="inScene">Those where the scene itself does.</param>
    /// <returns>True when it is new, and all of it has yet to be painted.</returns>
    public bool Follow(SKSizeI window, long changed, long inScene)
    {
        long all = window.Width * (long)window.Height;
        left = changed - inScene > all / 4 ? Patience : left - 1;
        if (left <= 0 || size != window) Forget();
        if (left <= 0 || IsKept) return false;
        (pixels, size) = (Marshal.AllocHGlobal((nint)all * 4), window);
        return true;
    }

    /// <summary>Paints what has changed in this band.</summary>
    public void Renew(SKPicture scene, List<SKRectI> places, SKRectI band)
    {
        foreach (var place in places)
        {
            if (!place.IntersectsWith(band)) continue;
            using var part = Pen.SurfaceOn(pixels, Pitch, SKRectI.Intersect(place, band));
            part.Canvas.DrawPicture(scene);
        }
    }

    public void Copy(SKCanvas canvas, SKRectI band)
    {
        var info = Pen.Format.WithSize(band.Width, band.Height).WithAlphaType(SKAlphaType.Opaque);
        using var image = SKImage.FromPixels(info, pixels + band.Top * Pitch + band.Left * 4, Pitch);
        canvas.DrawImage(image, band.Left, band.Top, new SKSamplingOptions(SKFilterMode.Nearest));
    }

    public void Forget()
    {
        Marshal.FreeHGlobal(pixels);
        pixels = 0;
    }
}
