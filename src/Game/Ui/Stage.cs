namespace Zimoweave;

/// <summary>
/// A scene over the whole window. Words lie above, buttons and cards below, and the scene is moved and scaled so that
/// what one should see of it stands in the part that they leave free, on every screen.
/// </summary>
public sealed class Stage : Node
{
    private const float Counters = 130, Edge = 60, Gap = 40;
    private readonly Camera camera;
    private readonly Vector2 size;
    private readonly Node above, below;

    /// <summary>What must be seen, in the scene's units. It may change: the scene glides there.</summary>
    public Rect Seen { get; }
    /// <summary>The part of the window that nothing covers.</summary>
    public Rect Free { get; private set; }

    /// <param name="size">Of the scene. More than a screen all round, so that it reaches every edge.</param>
    /// <param name="hasCounters">Coins and energy are seen in the upper corners.</param>
    public Stage(Node scene, Vector2 size, Rect seen, Node[]? above = null, Node[]? below = null,
        bool hasCounters = false)
    {
        (this.size, Seen, Width, Height) = (size, seen, Length.Fill, Length.Fill);
        (scene.Width, scene.Height, scene.Anchor) = (size.X, size.Y, Place.TopLeft);
        Children =
        [
            camera = new Camera { Width = Length.Fill, Height = Length.Fill, Children = [scene] },
            this.above = Cover(above, Place.Top, new(0, Edge + (hasCounters ? Counters : 0), 0, 0)),
            this.below = Cover(below, Place.Bottom, new(0, 0, 0, Edge)),
        ];
    }

    private static Node Cover(Node[]? what, Vector2 anchor, Insets padding) =>
        new() { Anchor = anchor, Padding = padding, Layout = Layout.Column(28), Children = what ?? [] };

    protected override void OnArranged()
    {
        float top = above.Children.Count == 0 ? 0 : above.Extent.Y + Gap;
        Free = new Rect(0, top, Extent.X, Extent.Y - (below.Children.Count == 0 ? 0 : below.Extent.Y + Gap));
        (camera.Zoom, camera.Look) = Aim(Seen);
    }

    private (float Zoom, Vector2 Look) Aim(Rect at)
    {
        float cover = MathF.Max(Extent.X / size.X, Extent.Y / size.Y);
        float zoom = MathF.Max(cover, MathF.Min(Free.Width / at.Width, Free.Height / at.Height));
        Vector2 half = Extent / 2 / zoom, look = new Vector2(at.MidX, at.MidY)
            - (new Vector2(Free.MidX, Free.MidY) - Extent / 2) / zoom;
        return (zoom, Vector2.Clamp(look, half, Vector2.Max(half, size - half)));
    }
}
