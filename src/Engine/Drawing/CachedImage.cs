namespace Engine;

/// <summary>The image that a node has painted. Equal nodes share it.</summary>
internal sealed class CachedImage(float scale, object? key)
{
    private SKPicture? drawing;
    private SKRectI pixelArea;
    private Task? paintTask;

    public readonly float Scale = scale;
    public readonly object? Key = key;
    public int UserCount = 1;

    public SKImage? Image { get; private set; }
    public bool IsEmpty => pixelArea.Width <= 0 || pixelArea.Height <= 0;
    public Vector2 Position => new Vector2(pixelArea.Left, pixelArea.Top) / Scale;
    /// <summary>The area that the image covers, in units of the node.</summary>
    public Rect Area => new(pixelArea.Left / Scale, pixelArea.Top / Scale, pixelArea.Right / Scale, pixelArea.Bottom / Scale);
    public long Bytes => IsEmpty ? 0 : pixelArea.Width * (long)pixelArea.Height * 4;

    public void SetDrawing(SKPicture recorded, Rect used)
    {
        pixelArea = new SKRectI((int)MathF.Floor(used.Left * Scale), (int)MathF.Floor(used.Top * Scale),
            (int)MathF.Ceiling(used.Right * Scale), (int)MathF.Ceiling(used.Bottom * Scale));
        drawing = recorded;
    }

    /// <summary>True if the image can be shown.</summary>
    public bool IsReady => paintTask is not { IsCompleted: false } && (IsEmpty || Image != null);

    /// <summary>Paints the image in the background.</summary>
    public void PaintLater() =>
        paintTask ??= App.RunOnWorker(() => RunGuarded(() => PaintNow()));

    /// <summary>
    /// Like PaintLater, but the drawing itself is recorded in the background, too. Until then the size of the image
    /// isn't known.
    /// </summary>
    public void RecordAndPaintLater(Func<(SKPicture, Rect)> draw) =>
        paintTask = App.Current.RunInBackground(() => RunGuarded(() =>
        {
            var (recorded, used) = draw();
            SetDrawing(recorded, used);
            PaintNow();
        }));

    /// <summary>Logs an error instead of throwing it. Always returns true, because each task needs a result.</summary>
    private static bool RunGuarded(Action paint)
    {
        Log.Guard(paint, "a picture");
        return true;
    }

    /// <summary>
    /// Paints the image at once, or waits for the background to finish it. This takes time; it may run on any thread.
    /// </summary>
    public void Paint()
    {
        if (paintTask != null) paintTask.Wait();
        else PaintNow(isAwaited: true);
    }

    private void PaintNow(bool isAwaited = false)
    {
        if (drawing == null || IsEmpty) return;
        Image = Bands.Paint(drawing, pixelArea, Scale, isAwaited);
        drawing.Dispose();
        drawing = null;
    }

    public void Forget()
    {
        if (paintTask is { IsCompleted: false }) paintTask.ContinueWith(_ => Free(), TaskScheduler.Default);
        else Free();
    }

    private void Free()
    {
        drawing?.Dispose();
        Image?.Dispose();
        drawing = null;
        Image = null;
    }
}
