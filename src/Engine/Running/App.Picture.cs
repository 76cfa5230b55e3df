namespace Engine;

/// <summary>The app's picture as a recording that several threads can paint.</summary>
public sealed partial class App
{
    private readonly SKPictureRecorder recorder = new();

    /// <summary>Draws the tree; again, when that found looks or icons which were first to be made.</summary>
    internal SKPicture Record(int width, int height)
    {
        while (true)
        {
            Draw(recorder.BeginRecording(new Rect(0, 0, width, height), true));
            var picture = recorder.EndRecording();
            bool icons = Assets.Icons.ReadPending(), looks = Assets.Looks.PaintPending();
            if (!icons && !looks) return picture;
            picture.Dispose();
        }
    }
}
