namespace Zimoweave;

/// <summary>A recorded drawing that can be painted later, on any thread and at any size.</summary>
public sealed class Sketch : IDisposable
{
    private static readonly Rect everywhere = new(-1e5f, -1e5f, 1e5f, 1e5f);
    private readonly SKPicture strokes;

    /// <summary>The area that the drawing covers.</summary>
    public Rect Reach { get; }

    public Sketch(Light light, Action<Clay> draw)
    {
        using var recorder = new SKPictureRecorder();
        var clay = new Clay(recorder.BeginRecording(everywhere), light);
        draw(clay);
        (strokes, Reach) = (recorder.EndRecording(), clay.Reach);
    }

    public void Paint(SKCanvas canvas) => canvas.DrawPicture(strokes);

    public void Dispose() => strokes.Dispose();
}
