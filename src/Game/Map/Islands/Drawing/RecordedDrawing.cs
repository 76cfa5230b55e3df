namespace Zimoweave;

/// <summary>A recorded drawing that can be painted later, on any thread and at any size.</summary>
public sealed class RecordedDrawing : IDisposable
{
    private static readonly Rect everywhere = new(-1e5f, -1e5f, 1e5f, 1e5f);
    private readonly SKPicture recording;

    /// <summary>The area that the drawing covers.</summary>
    public Rect Bounds { get; }

    public RecordedDrawing(Light light, Action<ClayPen> draw)
    {
        using var recorder = new SKPictureRecorder();
        var clay = new ClayPen(recorder.BeginRecording(everywhere), light);
        draw(clay);
        recording = recorder.EndRecording();
        Bounds = clay.DrawnArea;
    }

    public void Paint(SKCanvas canvas) => canvas.DrawPicture(recording);

    public void Dispose() => recording.Dispose();
}
