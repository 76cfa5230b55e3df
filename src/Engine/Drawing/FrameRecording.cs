namespace Engine;

/// <summary>A recorded frame: the scene, and separately everything that lies above it.</summary>
internal sealed record FrameRecording(SKPicture Scene, SKPicture Overlays) : IDisposable
{
    public void Draw(SKCanvas canvas)
    {
        canvas.DrawPicture(Scene);
        canvas.DrawPicture(Overlays);
    }

    public void Dispose()
    {
        Scene.Dispose();
        Overlays.Dispose();
    }
}
