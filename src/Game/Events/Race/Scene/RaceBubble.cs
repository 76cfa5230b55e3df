namespace Zimoweave;

/// <summary>
/// The speech bubble of a racer. It stays in the racer's own lane, on the side with more room, and so hides none of the
/// other racers.
/// </summary>
public sealed class RaceBubble : Box
{
    private const float TailSize = 26, CornerRadius = 34, RacerDistance = 92, Edge = 12, VisibleSeconds = 3;
    private readonly bool isLeft;
    private readonly float distance;
    private float maxWidth;
    private readonly Node? hiddenSign;

    public string Message { get; }

    /// <param name="racerPosition">The position of the racer's face in the lane.</param>
    /// <param name="laneWidth">The width of the lane.</param>
    /// <param name="scale">The scale of everything in this lane.</param>
    /// <param name="signBehind">What stands behind the racer. It disappears while the bubble is on that side.</param>
    /// <param name="signAhead">The same for the other side.</param>
    public RaceBubble(string text, Vector2 racerPosition, float laneWidth, float scale, Node signBehind,
        Node? signAhead)
    {
        Message = text;
        distance = RacerDistance * scale + TailSize;
        isLeft = racerPosition.X > laneWidth / 2;
        hiddenSign = isLeft ? signBehind : signAhead;
        Anchor = Place.TopLeft;
        Pivot = V(isLeft ? 1 : 0, .5f);
        PlaceBeside(racerPosition, laneWidth);
        Padding = new(24, 14, 24, 14);
        Origin = V(isLeft ? 1 : 0, .5f);
        Touchable = false;
        Add(new Label(text) { FontSize = 40, MaxLines = 0 });
    }

    /// <summary>Places the bubble beside the racer. This is repeated when the window's size changes.</summary>
    public void PlaceBeside(Vector2 racerPosition, float laneWidth)
    {
        maxWidth = (isLeft ? racerPosition.X : laneWidth - racerPosition.X) - distance - Edge;
        Offset = racerPosition + V(isLeft ? -distance : distance, 0);
    }

    protected override Vector2 MeasureContent(Vector2 into) =>
        base.MeasureContent(V(maxWidth - Padding.Left - Padding.Right, into.Y));

    protected override void OnEnter() => Start(ShowBriefly());

    private Steps ShowBriefly()
    {
        hiddenSign?.FadeOut(.15f);
        yield return Bubble.Appear(this);
        yield return Wait.Seconds(VisibleSeconds);
        hiddenSign?.FadeIn();
        yield return Bubble.Vanish(this);
        Remove();
    }

    protected override object? PaintKey => null;
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        float tailStart = isLeft ? w - 6 : 6, tailTip = isLeft ? w + TailSize : -TailSize;
        pen.Shadow(new Rect(0, 8, w, h + 10), CornerRadius, 20, Palette.Shade);
        var tail = Polygon(7, V(tailStart, h / 2 - TailSize), V(tailStart, h / 2 + TailSize), V(tailTip, h / 2));
        pen.Path(Union([RoundRect(0, 0, w, h, CornerRadius), tail]), Palette.Paper);
    }
}
