namespace Zimoweave;

/// <summary>
/// Darkens the screen except for a window around one node. A tap on the dark area calls the given action, which
/// restores the screen.
/// </summary>
public sealed class InGameUiBlocker : Node
{
    /// <summary>The time in which the darkness comes or goes, in seconds.</summary>
    public const float FadeTime = .3f;
    private const float DarkOpacity = .8f, CornerRadius = 64;

    private readonly Action onTap;
    private Node? brightNode;

    public InGameUiBlocker(Action onTap)
    {
        this.onTap = onTap;
        Size = Length.Fill;
        Active = false;
    }

    /// <param name="brightNode">The node that stays bright and can be touched.</param>
    public void FadeIn(Node brightNode)
    {
        this.brightNode = brightNode;
        Touchable = true;
        FadeActive(true, FadeTime);
    }

    /// <summary>
    /// The bright area. It is calculated for each frame, because the node moves when the game's window changes its
    /// size.
    /// </summary>
    private Rect BrightArea
    {
        get
        {
            if (brightNode is not { IsVisible: true }) return default;
            var bounds = brightNode.Bounds;
            var topLeft = ToLocal(new(bounds.Left, bounds.Top));
            var bottomRight = ToLocal(new(bounds.Right, bounds.Bottom));
            return new Rect(topLeft.X, topLeft.Y, bottomRight.X, bottomRight.Y);
        }
    }

    /// <summary>Fades the darkness out. Touches reach what lies beneath at once.</summary>
    public void FadeOut()
    {
        Touchable = false;
        FadeActive(false, FadeTime);
    }

    protected override void Draw(Pen pen)
    {
        using var darkArea = Outlines.Build(path =>
        {
            path.FillType = SKPathFillType.EvenOdd;
            path.AddRect(new Rect(0, 0, ActualSize.X, ActualSize.Y));
            path.AddRoundRect(BrightArea, CornerRadius, CornerRadius);
        });
        pen.Path(darkArea, new Color(0xFF16294A).Fade(DarkOpacity));
    }

    protected override bool Covers(Vector2 position) => !BrightArea.Contains(position.X, position.Y);

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Release) onTap();
        return true;
    }
}
