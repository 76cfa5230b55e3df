namespace Zimoweave;

/// <summary>The picture that was printed last: all boards and pieces are cut out of one print.</summary>
public sealed class JigsawPrint
{
    /// <summary>
    /// In units: ten pieces in a row, as large as they leap out of a pack. The table, and all that is told of it, do
    /// with less.
    /// </summary>
    private const float Usual = 1750;

    private readonly object printing = new();
    private Task<SKImage>? print;
    private Type? picture;
    private int width;

    /// <summary>Null while it is being printed.</summary>
    internal SKImage? Of(JigsawPicture what, Pen pen, float size)
    {
        Task<SKImage> now;
        lock (printing)
        {
            if (picture != what.GetType() || width < size * pen.Scale * .98f)
            {
                (picture, width) = (what.GetType(), (int)MathF.Ceiling(MathF.Max(size, Usual) * pen.Scale));
                int pixels = width;
                print = App.Current.Beside(() => Paint(what, pixels));
            }
            now = print!;
        }
        if (now.IsCompleted || !pen.CanWait) return now.Result;
        pen.ComeLater();
        return null;
    }

    private static SKImage Paint(JigsawPicture picture, int pixels)
    {
        using var surface = SKSurface.Create(new SKImageInfo(pixels, pixels, SKColorType.Bgra8888));
        surface.Canvas.Scale(pixels / JigsawPicture.Side);
        picture.Draw(surface.Canvas);
        return surface.Snapshot();
    }
}
