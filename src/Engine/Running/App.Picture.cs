namespace Engine;

/// <summary>
/// Records each frame as drawing commands, which several threads can then paint; and decides how many frames a second
/// are needed.
/// </summary>
public sealed partial class App
{
    private readonly SKPictureRecorder sceneRecorder = new(), overlayRecorder = new();

    /// <summary>False if this frame is being drawn again, because images that it needs had to be made first.</summary>
    internal bool IsFirstDrawing { get; private set; }

    /// <summary>
    /// A lifted node that hides the whole screen, e.g. a transition. What lies beneath is then painted bit by bit, so
    /// that no frame takes long.
    /// </summary>
    public Node? Cover { get; set; }
    /// <summary>
    /// True if nobody can see what is being drawn: it lies behind a cover, or only its images are prepared.
    /// </summary>
    public bool IsCovered => Cover != null || IsPreparing;
    /// <summary>
    /// True while nodes are drawn only to have their images made. They will be seen in a later frame.
    /// </summary>
    internal bool IsPreparing;
    /// <summary>True if those nodes wait even for parts that could appear late (see Node.WaitsForLateParts).</summary>
    internal bool WaitsForLateParts;
    /// <summary>True if images are still being painted in the background.</summary>
    public bool HasPendingImages { get; internal set; }
    /// <summary>True if one of the missing images mustn't appear late.</summary>
    internal bool LacksRequiredImage;

    /// <summary>True if something has moved in this frame that isn't ambient (see Node.IsAmbient).</summary>
    internal bool HasActiveMotion;
    /// <summary>True while the Update methods of the nodes run.</summary>
    internal bool IsUpdating { get; private set; }
    /// <summary>
    /// True if nobody has touched the game for a second and nothing but ambient motion goes on in it.
    /// </summary>
    public bool IsIdle => !HasActiveMotion && !HasPendingImages && IdleTime > 1;
    /// <summary>Seconds since the player last did anything.</summary>
    public double IdleTime => TotalTime - Input.LastInputTime;
    /// <summary>
    /// Seconds without a touch after which waves, glints and the like stand still, until the next touch.
    /// </summary>
    private const double SecondsUntilAsleep = 60;
    /// <summary>
    /// When the last screen appeared. It may have opened without a touch, and its motion should be seen, too.
    /// </summary>
    private double lastScreenTime;
    /// <summary>
    /// True if nobody has touched the game for a minute: everything that would move for ever stands still.
    /// </summary>
    public bool IsAsleep => Math.Min(IdleTime, RealTime - lastScreenTime) > SecondsUntilAsleep;
    /// <summary>Lets everything that moves for ever go on for another minute.</summary>
    internal void StayAwake() => lastScreenTime = RealTime;

    /// <summary>
    /// How many sixtieths of a second the next frame may take: 2 if only ambient motion goes on, otherwise 1. With even
    /// fewer frames, snow would fall in visible steps.
    /// </summary>
    public int FrameInterval => IsIdle ? 2 : 1;
    /// <summary>Pixels painted since the start.</summary>
    public long PaintedPixels { get; internal set; }

    /// <summary>
    /// Draws the tree into a recording. Draws it again if images or icons were missing and had to be made first.
    /// </summary>
    internal FrameRecording Record(int width, int height)
    {
        var all = new Rect(0, 0, width, height);
        Assets.ImageCache.BeginFrame();
        DirtyAreas.KeepsSmallAreas = IsIdle;
        for (IsFirstDrawing = true; ; IsFirstDrawing = false)
        {
            HasPendingImages = false;
            Draw(sceneRecorder.BeginRecording(all, true), overlayRecorder.BeginRecording(all, true));
            var picture = new FrameRecording(sceneRecorder.EndRecording(), overlayRecorder.EndRecording());
            if (!Assets.MakeMissingImages())
            {
                NeedsRedraw |= HasPendingImages;
                return picture;
            }
            picture.Dispose();
        }
    }
}
