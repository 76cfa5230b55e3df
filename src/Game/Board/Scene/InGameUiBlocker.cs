namespace Zimoweave;

/// <summary>
/// Darkens the screen except for a window around one node. A tap on the dark area calls the given action, which
/// restores the screen.
/// </summary>
public sealed class InGameUiBlocker : Node
{
    private const float Dark = .8f, Corner = 64, FadeTime = .3f;
    private readonly Action tapped;
    private Node? bright;
    private float dim;
    private Tween? fading;

    public InGameUiBlocker(Action tapped)
    {
        this.tapped = tapped;
        Width = Length.Fill;
        Height = Length.Fill;
        Active = false;
    }

    /// <param name="around">The node that stays bright and can be touched.</param>
    public void FadeIn(Node around)
    {
        bright = around;
        Active = true;
        Touchable = true;
        Fade(Dark);
    }

    /// <summary>
    /// The bright area. It is calculated for each frame, because the node moves when the game's window changes its
    /// size.
    /// </summary>
    private Rect Window
    {
        get
        {
            if (bright is not { IsVisible: true }) return default;
            var bounds = bright.Bounds;
            var (a, b) = (ToLocal(new(bounds.Left, bounds.Top)), ToLocal(new(bounds.Right, bounds.Bottom)));
            return new Rect(a.X, a.Y, b.X, b.Y);
        }
    }

    /// <summary>Fades the darkness out. Touches reach what lies beneath at once.</summary>
    public void FadeOut()
    {
        Touchable = false;
        Fade(0);
    }

    private void Fade(float to)
    {
        if (!IsVisible) return;
        float from = dim;
        fading?.End();
        fading = Tween(FadeTime, t =>
        {
            dim = from + (to - from) * t;
            Redraw();
            if (t >= 1 && to == 0) Active = false;
        });
    }

    protected override void Draw(Pen pen)
    {
        using var dark = Outlines.Build(p =>
        {
            p.FillType = SKPathFillType.EvenOdd;
            p.AddRect(new Rect(0, 0, ActualSize.X, ActualSize.Y));
            p.AddRoundRect(Window, Corner, Corner);
        });
        pen.Path(dark, new Color(0xFF16294A).WithAlpha((byte)(dim * 255)));
    }

    protected override bool Covers(Vector2 p) => !Window.Contains(p.X, p.Y);

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == Phase.Release) tapped();
        return true;
    }
}
