namespace Engine;

/// <summary>
/// The image that a node has painted. Equal nodes share it. The node's drawing commands are recorded first, and painted
/// later: when a frame needs the image, or in the background.
/// </summary>
internal sealed class CachedImage(float scale, object? key)
{
    /// <summary>
    /// The drawing commands. Null until they are recorded, and again after the image has been painted.
    /// </summary>
    private SKPicture? recording;
    /// <summary>The area that the image covers, in pixels from the upper left corner of the node.</summary>
    private SKRectI pixels;
    private Task? paintTask;

    /// <summary>Pixels per unit of the node.</summary>
    public readonly float Scale = scale;
    public readonly object? Key = key;
    /// <summary>The number of nodes that use the image.</summary>
    public int UserCount = 1;

    /// <summary>Null until it is painted, and if the node paints nothing.</summary>
    public SKImage? Image { get; private set; }
    /// <summary>True if the image can be shown.</summary>
    public bool IsReady => !IsInBackground && (IsEmpty || Image != null);
    /// <summary>True while the image is being painted in the background, or waits for that.</summary>
    private bool IsInBackground => paintTask is { IsCompleted: false };
    public bool IsEmpty => pixels.Width <= 0 || pixels.Height <= 0;
    public long Bytes => IsEmpty ? 0 : pixels.Width * (long)pixels.Height * 4;
    /// <summary>Where the image lies in the node, in units.</summary>
    public Vector2 Position => new Vector2(pixels.Left, pixels.Top) / Scale;
    /// <summary>The area that the image covers, in units of the node.</summary>
    public Rect Area => new(pixels.Left / Scale, pixels.Top / Scale, pixels.Right / Scale, pixels.Bottom / Scale);

    /// <param name="recording">The drawing commands.</param>
    /// <param name="area">The area that they draw on, in units of the node.</param>
    public void SetRecording(SKPicture recording, Rect area)
    {
        this.recording = recording;
        pixels = new SKRectI((int)MathF.Floor(area.Left * Scale), (int)MathF.Floor(area.Top * Scale),
            (int)MathF.Ceiling(area.Right * Scale), (int)MathF.Ceiling(area.Bottom * Scale));
    }

    /// <summary>
    /// Paints the image at once, or waits for the background to finish it. This takes time; it may run on any thread.
    /// </summary>
    public void Paint()
    {
        if (paintTask != null) paintTask.Wait();
        else PaintNow(isAwaited: true);
    }

    /// <summary>Paints the image in the background.</summary>
    public void PaintLater() => paintTask ??= App.RunOnWorker(() => RunGuarded(() => PaintNow()));

    /// <summary>
    /// Like PaintLater, but the drawing commands are recorded in the background, too. Until then the size of the image
    /// isn't known. A node records them and needs its app for that, which only RunInBackground provides.
    /// </summary>
    public void RecordAndPaintLater(Func<(SKPicture Recording, Rect Area)> record) =>
        paintTask = App.Current.RunInBackground(() => RunGuarded(() =>
        {
            var (newRecording, area) = record();
            SetRecording(newRecording, area);
            PaintNow();
        }));

    /// <summary>Logs an error instead of throwing it. Always returns true, because each task needs a result.</summary>
    private static bool RunGuarded(Action paint)
    {
        Log.Guard(paint, "a picture");
        return true;
    }

    private void PaintNow(bool isAwaited = false)
    {
        if (recording == null || IsEmpty) return;
        Image = BandPainter.Paint(recording, pixels, Scale, isAwaited);
        recording.Dispose();
        recording = null;
    }

    /// <summary>Frees the memory, if need be after the background has finished painting.</summary>
    public void Free()
    {
        if (IsInBackground) paintTask!.ContinueWith(_ => FreeNow(), TaskScheduler.Default);
        else FreeNow();
    }

    private void FreeNow()
    {
        recording?.Dispose();
        Image?.Dispose();
        recording = null;
        Image = null;
    }
}
