namespace Engine;

/// <summary>Draws the tree: records each frame as drawing commands, which Painter then paints.</summary>
public sealed partial class App
{
    private readonly SKPictureRecorder sceneRecorder = new(), overlayRecorder = new();
    /// <summary>The canvas for everything that lies above the scene. Null as soon as the pen draws on it.</summary>
    private SKCanvas? canvasAboveScene;

    /// <summary>True if something may look different from the last frame, so that a new one is needed.</summary>
    public bool NeedsRedraw { get; internal set; } = true;
    /// <summary>
    /// The areas of the window that look different from the last frame. Nodes add them while they draw.
    /// </summary>
    internal readonly DirtyAreas DirtyAreas = new();
    /// <summary>Pixels painted since the start.</summary>
    public long PaintedPixels { get; internal set; }

    /// <summary>Has the whole window painted again, because its old content is lost.</summary>
    public void RepaintAll()
    {
        DirtyAreas.AddAll();
        NeedsRedraw = true;
    }

    /// <summary>
    /// Draws the tree into a recording. Draws it again if images or icons were missing and had to be made first.
    /// </summary>
    internal FrameRecording Record(int width, int height)
    {
        var window = new Rect(0, 0, width, height);
        Assets.ImageCache.BeginFrame();
        DirtyAreas.KeepsSmallAreas = IsIdle;
        IsFirstDrawing = true;
        while (true)
        {
            HasPendingImages = false;
            Draw(sceneRecorder.BeginRecording(window, true), overlayRecorder.BeginRecording(window, true));
            var recording = new FrameRecording(sceneRecorder.EndRecording(), overlayRecorder.EndRecording());
            if (!Assets.MakeMissingImages())
            {
                NeedsRedraw |= HasPendingImages;
                return recording;
            }
            recording.Dispose();
            IsFirstDrawing = false;
        }
    }

    /// <summary>Draws the scene on one canvas, and everything that lies above it on the other.</summary>
    private void Draw(SKCanvas sceneCanvas, SKCanvas overlayCanvas)
    {
        current = this;
        UpdateLayout();
        NeedsRedraw = false;
        if (Cover == null)
        {
            skippedFrames = 0;
            DrawScene(sceneCanvas, overlayCanvas);
            DrawOverlays(0, overlays.Count);
        }
        else
        {
            int coverIndex = overlays.IndexOf(Cover);
            if (coverIndex < 0) coverIndex = overlays.Count;
            DrawCoveredNodes(overlayCanvas.LocalClipBounds, coverIndex);
            // The cover itself, and all above it, can be seen.
            DirtyAreas.IsOverScene = true;
            Assets.Pen.Begin(overlayCanvas, PixelScale);
            DrawOverlays(coverIndex, overlays.Count);
        }
        DirtyAreas.IsOverScene = false;
    }

    private void DrawScene(SKCanvas sceneCanvas, SKCanvas canvasAbove)
    {
        canvasAboveScene = canvasAbove;
        Assets.Pen.Begin(sceneCanvas, PixelScale);
        Root.Render(Assets.Pen, Matrix3x2.Identity, hasParentChanged: false);
        EndScene(Assets.Pen);
    }

    /// <summary>Everything that is drawn after this call lies above the scene.</summary>
    internal void EndScene(Pen pen)
    {
        if (canvasAboveScene == null) return;
        pen.ContinueOn(canvasAboveScene);
        canvasAboveScene = null;
        DirtyAreas.IsOverScene = true;
    }

    /// <summary>
    /// Draws the overlays from the index <paramref name="start"/> to the one before <paramref name="end"/>.
    /// </summary>
    private void DrawOverlays(int start, int end)
    {
        for (int i = start; i < end; i++)
        {
            var overlay = overlays[i];
            if (!overlay.IsVisible) continue;
            overlay.Render(Assets.Pen, overlay.Parent!.ChildWorldTransform, hasParentChanged: false, asOverlay: true);
        }
    }

    // ---- the cover

    private const int MaxSkippedFrames = 4;
    private int skippedFrames;

    /// <summary>
    /// An overlay that hides the whole screen, e.g. a transition. What lies beneath is then painted bit by bit, so that
    /// no frame takes long.
    /// </summary>
    public Node? Cover { get; set; }

    /// <summary>
    /// Draws what lies beneath the cover, only to have its images made: the recording is thrown away. Waits for a frame
    /// that has time left, but not for more than four frames.
    /// </summary>
    private void DrawCoveredNodes(Rect window, int coverIndex)
    {
        if (!HasTimeLeft && skippedFrames < MaxSkippedFrames)
        {
            skippedFrames++;
            HasPendingImages = true;
            return;
        }
        skippedFrames = 0;
        using var recorder = new SKPictureRecorder();
        var canvas = recorder.BeginRecording(window);
        DrawScene(canvas, canvas);
        DrawOverlays(0, coverIndex);
        recorder.EndRecording().Dispose();
    }

    // ---- the state of the drawing, for the nodes

    /// <summary>
    /// True while something new must be painted before it can be seen. Animations wait for that, so each frame then has
    /// only one step.
    /// </summary>
    internal bool MustPaint { get => field || Cover != null; set; }
    /// <summary>False if this frame is being drawn again, because images that it needs had to be made first.</summary>
    internal bool IsFirstDrawing { get; private set; }
    /// <summary>True if images are still being painted in the background.</summary>
    public bool HasPendingImages { get; internal set; }
    /// <summary>
    /// True while a cover hides the scene, or while nodes are drawn only to have their images made. The frame doesn't
    /// wait for missing images then.
    /// </summary>
    public bool IsCovered => Cover != null || IsPreparing;
    /// <summary>
    /// True while nodes are drawn only to have their images made. They will be seen in a later frame.
    /// </summary>
    internal bool IsPreparing;
    /// <summary>
    /// While IsPreparing is true: whether the nodes wait even for parts that could appear late (see
    /// Node.WaitsForLateParts).
    /// </summary>
    internal bool WaitsForLateParts;
    /// <summary>True if one of the missing images mustn't appear late.</summary>
    internal bool LacksRequiredImage;
}
