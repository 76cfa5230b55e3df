namespace Engine;

/// <summary>The app's screen: its size, the layout of the tree, and what lies at a point.</summary>
public sealed partial class App
{
    /// <summary>The size of a usual phone (9:16), in units. All screens are designed for it.</summary>
    private const float PhoneWidth = 1080, PhoneHeight = 1920;

    /// <summary>Pixels per unit of the layout.</summary>
    public float PixelScale { get; private set; } = 1;
    /// <summary>The size of the window, in units.</summary>
    public Vector2 ScreenSize { get; private set; }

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
        bool isNarrow = width / (float)height <= PhoneWidth / PhoneHeight;
        PixelScale = isNarrow ? width / PhoneWidth : height / PhoneHeight;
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

    // ---- layout

    internal bool IsLayoutInvalid = true;
    /// <summary>
    /// Pixels per unit, while layout rounds positions to whole pixels; 0 inside a camera, where it doesn't.
    /// </summary>
    internal float SnapScale;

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

    // ---- overlays: nodes above the whole tree (see Node.OverlayOrder)

    /// <summary>The nodes that are drawn above the tree, the lowest one first.</summary>
    private readonly List<Node> overlays = [];

    internal void SetOverlay(Node node, bool isOverlay)
    {
        overlays.Remove(node);
        if (!isOverlay) return;
        int index = overlays.FindLastIndex(other => other.OverlayOrder <= node.OverlayOrder) + 1;
        overlays.Insert(index, node);
    }

    /// <summary>Returns the topmost node that a touch at this point of the screen would meet.</summary>
    internal Node? HitTest(Vector2 position)
    {
        for (int i = overlays.Count - 1; i >= 0; i--)
        {
            var overlay = overlays[i];
            if (!overlay.IsVisible) continue;
            var hit = overlay.HitTest(position, overlay.Parent!.ChildWorldTransform, asOverlay: true);
            if (hit != null) return hit;
        }
        return Root.HitTest(position, Matrix3x2.Identity);
    }
}
