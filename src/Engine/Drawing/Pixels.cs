namespace Engine;

/// <summary>The format of all images in memory, and surfaces to draw on them.</summary>
internal static class Pixels
{
    /// <summary>
    /// The pixel format. It has the screen's byte order, because copying between different orders takes ten times as
    /// long.
    /// </summary>
    public static readonly SKImageInfo Format = new(1, 1, SKColorType.Bgra8888, SKAlphaType.Premul);

    /// <summary>
    /// Returns a surface for one part of an image. Drawing on it uses the coordinates of the whole image.
    /// </summary>
    /// <param name="pixels">The memory of the whole image.</param>
    /// <param name="pitch">The length of its rows, in bytes.</param>
    public static SKSurface CreateSurface(nint pixels, int pitch, SKRectI area)
    {
        nint start = pixels + area.Top * pitch + area.Left * 4;
        var surface = SKSurface.Create(Format.WithSize(area.Width, area.Height), start, pitch);
        surface.Canvas.Translate(-area.Left, -area.Top);
        return surface;
    }
}
