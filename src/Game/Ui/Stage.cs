namespace Zimoweave;

/// <summary>
/// A scene that fills the window, with text above and buttons or cards below. The scene is moved and scaled so that its
/// important part is in the area that they leave free, on every screen.
/// </summary>
public sealed class Stage : Node
{
    private const float CountersHeight = 130, Edge = 60, Gap = 40;
    private readonly Camera camera;
    private readonly Vector2 size;
    private readonly Node above, below;

    /// <summary>The important part of the scene, in the scene's units.</summary>
    public Rect FocusArea { get; }
    /// <summary>The part of the window that nothing covers.</summary>
    public Rect FreeArea { get; private set; }

    /// <param name="size">The size of the scene. It must be larger than a screen on all sides, so that it reaches every
    /// edge.</param>
    /// <param name="hasCounters">True if coins and energy are shown in the upper corners.</param>
    public Stage(Node scene, Vector2 size, Rect focusArea, Node[]? above = null, Node[]? below = null,
        bool hasCounters = false)
    {
        this.size = size;
        FocusArea = focusArea;
        Size = Length.Fill;
        scene.Width = size.X;
        scene.Height = size.Y;
        scene.Anchor = Place.TopLeft;
        float topPadding = Edge + (hasCounters ? CountersHeight : 0);
        camera = new Camera { Size = Length.Fill, Children = [scene] };
        this.above = MakeOverlay(above, Place.Top, new(0, topPadding, 0, 0));
        this.below = MakeOverlay(below, Place.Bottom, new(0, 0, 0, Edge));
        Children = [camera, this.above, this.below];
    }

    private static Node MakeOverlay(Node[]? children, Vector2 anchor, Insets padding) =>
        new() { Anchor = anchor, Padding = padding, Layout = Layout.Column(28), Children = children ?? [] };

    protected override void OnArranged()
    {
        float top = above.Children.Count == 0 ? 0 : above.ActualSize.Y + Gap;
        float bottom = below.Children.Count == 0 ? 0 : below.ActualSize.Y + Gap;
        FreeArea = new Rect(0, top, ActualSize.X, ActualSize.Y - bottom);
        (camera.Zoom, camera.Target) = FindView(FocusArea);
    }

    private (float Zoom, Vector2 Target) FindView(Rect area)
    {
        float coverZoom = MathF.Max(ActualSize.X / size.X, ActualSize.Y / size.Y);
        float zoom = MathF.Max(coverZoom, MathF.Min(FreeArea.Width / area.Width, FreeArea.Height / area.Height));
        Vector2 halfView = ActualSize / 2 / zoom;
        var freeMiddle = new Vector2(FreeArea.MidX, FreeArea.MidY);
        var target = new Vector2(area.MidX, area.MidY) - (freeMiddle - ActualSize / 2) / zoom;
        return (zoom, Vector2.Clamp(target, halfView, Vector2.Max(halfView, size - halfView)));
    }
}
