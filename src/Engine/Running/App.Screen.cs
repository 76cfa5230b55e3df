namespace Engine;

/// <summary>The app's screen: its size, the layout of the tree, and the areas that have changed.</summary>
public sealed partial class App
{
    private readonly List<Node> overlays = [];
    internal bool IsLayoutInvalid = true;
    /// <summary>
    /// Pixels per unit, while layout rounds positions to whole pixels; 0 inside a camera, where it doesn't.
    /// </summary>
    internal float SnapScale;
    internal readonly DirtyAreas DirtyAreas = new();

    /// <summary>Pixels per unit of the layout.</summary>
    public float PixelScale { get; private set; } = 1;
    /// <summary>The size of the window, in units.</summary>
    public Vector2 ScreenSize { get; private set; }
    /// <summary>True if something may look different from the last frame, so that a new one is needed.</summary>
    public bool NeedsRedraw { get; internal set; } = true;

    /// <summary>
    /// Raised when the window gets another size, while everything still stands where it was seen. Code that places
    /// nodes by hand does so again after <see cref="Wait.Layout"/>.
    /// </summary>
    public readonly Signal Resizing = new();

    /// <summary>
    /// True from a resize to the end of that frame: new images are then painted at once, not in the background, so that
    /// no gaps are seen.
    /// </summary>
    public bool HasNewSize { get; private set; }

    /// <summary>
    /// Sets the size of the window, in pixels. On a phone the screen is 1080 units wide; in a window wider than 9:16 it
    /// is 1920 units high.
    /// </summary>
    public void Resize(int width, int height)
    {
        HasNewSize = true;
        Resizing.Raise();
        float oldScale = PixelScale;
        PixelScale = width / (float)height <= 0.5625f ? width / 1080f : height / 1920f;
        Input.Rescale(oldScale / PixelScale);
        ScreenSize = new Vector2(width, height) / PixelScale;
        Root.Width = ScreenSize.X;
        Root.Height = ScreenSize.Y;
        Assets.Icons.SetCapacityFor(width, height);
        Assets.ImageCache.SetCapacityFor(width, height);
        Root.InvalidateTree();
        IsLayoutInvalid = true;
        RepaintAll();
    }

    /// <summary>Has the whole window painted again, because its old content is lost.</summary>
    public void RepaintAll()
    {
        DirtyAreas.AddAll();
        NeedsRedraw = true;
    }

    internal void UpdateLayout()
    {
        if (!IsLayoutInvalid) return;
        IsLayoutInvalid = false;
        SnapScale = PixelScale;
        NeedsRedraw = true;
        try
        {
            Root.Measure(ScreenSize);
            Root.Arrange(default, ScreenSize);
        }
        catch (Exception e)
        {
            Log.Error(e, "layout");
        }
    }

    private const int MaxDelayedFrames = 4;
    private int delayedFrames;
    private SKCanvas? overlayCanvas;

    /// <summary>Draws the whole tree and notes the areas that differ from the last frame.</summary>
    private void Draw(SKCanvas scene, SKCanvas over)
    {
        current = this;
        UpdateLayout();
        NeedsRedraw = false;
        var pen = Assets.Pen;
        using var hidden = Cover == null ? null : new SKPictureRecorder();
        if (hidden != null) scene = hidden.BeginRecording(over.LocalClipBounds);
        overlayCanvas = hidden == null ? over : scene;
        pen.Begin(scene, PixelScale);
        // What the cover hides is drawn only when the frame has time left, but at least in every fifth frame.
        bool isPutOff = Cover != null && !HasTimeLeft && delayedFrames < MaxDelayedFrames;
        delayedFrames = isPutOff ? delayedFrames + 1 : 0;
        HasPendingImages |= isPutOff;
        if (!isPutOff) Root.Render(pen, Matrix3x2.Identity, moved: false);
        EndScene(pen);
        bool isSeen = Cover == null;
        foreach (var node in overlays)
        {
            if (node == Cover) pen.Begin(over, PixelScale);             // the cover and all above it can be seen
            isSeen |= node == Cover;
            if (node.IsVisible && (isSeen || !isPutOff))
                node.Render(pen, node.Parent!.ChildWorldTransform, moved: false, lift: true);
        }
        DirtyAreas.IsOverScene = false;
        hidden?.EndRecording().Dispose();
    }

    /// <summary>Everything that is drawn after this call lies above the scene.</summary>
    internal void EndScene(Pen pen)
    {
        if (overlayCanvas == null) return;
        pen.ContinueOn(overlayCanvas);
        DirtyAreas.IsOverScene = true;
        overlayCanvas = null;
    }

    internal void SetOverlay(Node node, bool isOverlay)
    {
        overlays.Remove(node);
        if (isOverlay) overlays.Insert(overlays.FindLastIndex(n => n.OverlayOrder <= node.OverlayOrder) + 1, node);
    }

    internal Node? HitTest(Vector2 position)
    {
        for (int i = overlays.Count - 1; i >= 0; i--)
            if (overlays[i].IsVisible
                && overlays[i].HitTest(position, overlays[i].Parent!.ChildWorldTransform, asOverlay: true) is { } hit) return hit;
        return Root.HitTest(position, Matrix3x2.Identity);
    }
}
