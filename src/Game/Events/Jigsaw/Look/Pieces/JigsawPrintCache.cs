namespace Zimoweave;

/// <summary>
/// Keeps the image of the picture that was printed last. All boards and pieces are cut from this one image.
/// </summary>
public sealed class JigsawPrintCache
{
    /// <summary>
    /// The usual width of the image, in units: it is enough for ten pieces in a row at the size at which they leap out
    /// of a pack. All other screens need less.
    /// </summary>
    private static float DefaultWidth => 10 * UnpackedPieces.MaxCellSize;

    /// <summary>Needed because boards ask for the image on other threads, too.</summary>
    private readonly object printLock = new();
    private Task<SKImage>? printTask;
    private Type? pictureType;
    private int pixelWidth;

    /// <summary>
    /// Returns the image. While it is being painted, this returns null if the pen can paint again later, and waits if
    /// not.
    /// </summary>
    internal SKImage? GetPrint(JigsawPicture picture, Pen pen, float size)
    {
        var print = Begin(picture, pen.Scale, size);
        if (print.IsCompleted || !pen.CanWait) return print.Result;
        pen.PaintAgainLater();
        return null;
    }

    internal bool IsReady => printTask is { IsCompleted: true };

    /// <summary>
    /// Begins to paint the image in the background, unless there is one of this picture that is large enough.
    /// </summary>
    internal Task<SKImage> Begin(JigsawPicture picture, float scale, float size = 0)
    {
        lock (printLock)
        {
            if (printTask == null || pictureType != picture.GetType() || pixelWidth < size * scale * .98f)
            {
                int pixels = (int)MathF.Ceiling(MathF.Max(size, DefaultWidth) * scale);
                pictureType = picture.GetType();
                pixelWidth = pixels;
                printTask = App.Current.RunInBackground(() => Paint(picture, pixels));
            }
            return printTask;
        }
    }

    private static SKImage Paint(JigsawPicture picture, int pixels)
    {
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(new Rect(0, 0, pixels, pixels));
        canvas.Scale(pixels / JigsawPicture.Side);
        picture.Draw(canvas);
        using var drawing = recorder.EndRecording();
        return BandPainter.Paint(drawing, new(0, 0, pixels, pixels));
    }
}
