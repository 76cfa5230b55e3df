namespace Zimoweave;

/// <summary>
/// A white bubble with text, whose tail points at a place on the screen. The bubble always stays within the screen.
/// </summary>
public abstract class Bubble : Box
{
    private const float TailHeight = 34, ScreenMargin = 28, CornerRadius = 44, SidePadding = 44;
    private const float MinWidth = 2 * (CornerRadius + TailHeight) + 4;
    /// <summary>
    /// The most lines of a bubble beside its target. A longer text shrinks, so that the bubble covers nothing above and
    /// below.
    /// </summary>
    private const int MaxLinesBeside = 4;
    private readonly float maxWidth;
    private readonly Label label;
    private readonly float? tailPosition;
    private readonly bool isAlwaysBelow;
    private bool isBelow;
    /// <summary>The node at which the tail points, and the point in it as a fraction of its size.</summary>
    private (Node Node, Vector2 Fraction)? followedTarget;

    /// <summary>The space that stays free at the left and right edges of the screen, for example for buttons.</summary>
    public float SideMargin { private get; init; } = ScreenMargin;

    /// <summary>
    /// Areas that the bubble mustn't cover, and the height of the speaker. If the bubble would cover one of the areas
    /// above the speaker, it moves below the speaker.
    /// </summary>
    public (IEnumerable<Rect> Areas, float SpeakerHeight) Obstacles { private get; init; } = ([], 0);

    /// <summary>True to put the bubble to the left of the target instead of above it.</summary>
    public bool IsBeside
    {
        private get;
        init
        {
            field = value;
            if (value) label.MaxLines = MaxLinesBeside;
            UpdatePosition();
        }
    }

    /// <summary>The point on the screen at which the tail points.</summary>
    protected Vector2 Target
    {
        get;
        private set
        {
            field = value;
            UpdatePosition();
        }
    }

    private void UpdatePosition()
    {
        if (IsBeside)
        {
            Pivot = Place.Right;
            Offset = Target - V(TailHeight, 0);
            return;
        }
        bool isInLeftHalf = Target.X < App.Current.ScreenSize.X / 2 - 5;
        Pivot = new(tailPosition ?? (isInLeftHalf ? .2f : .8f), isBelow ? 0 : 1);
        Offset = Target + V(0, isBelow ? Obstacles.SpeakerHeight + TailHeight : -TailHeight);
    }

    /// <param name="target">The point on the screen at which the tail points.</param>
    /// <param name="tailPosition">Where on the bubble the tail sits, from 0 (left) to 1 (right). Null: the bubble lies
    /// towards the middle of the screen.</param>
    /// <param name="isBelow">True to put the bubble below the target instead of above it.</param>
    protected Bubble(string text, Vector2 target, float? tailPosition, bool isBelow, float maxWidth)
    {
        this.tailPosition = tailPosition;
        isAlwaysBelow = isBelow;
        this.isBelow = isBelow;
        this.maxWidth = maxWidth;
        Target = target;
        Padding = new(SidePadding, 26, SidePadding, 26);
        OverlayOrder = ScreenLayers.Tooltip;
        Touchable = false;
        Anchor = Place.TopLeft;
        label = Add(new Label(text) { MaxLines = 0 });
        FitWindow();
    }

    /// <summary>
    /// How much larger bubbles are in a wide window, where the scene is large and the player sits further away.
    /// </summary>
    internal static float WideScale => App.Current.IsWide() ? 1.35f : 1;
    private void FitWindow() => label.FontSize = 46 * WideScale;

    /// <summary>Closes the bubble when a popup opens, since the popup covers what the bubble points at.</summary>
    protected override void OnEnter()
    {
        Listen(PopupManager.OnPopupFocusChanged, (type, getsFocus, _) =>
        {
            if (!getsFocus || type == PopupType.None) return;
            OverlayOrder = 0;  // below the popup
            Disappear();
        });
        Listen(App.Current.Resizing, () => Start(Follow()));
    }

    protected abstract void Disappear();

    /// <summary>
    /// Points at the same thing again after the window has got another size. The thing may need some frames to reach
    /// its new place.
    /// </summary>
    private Steps Follow()
    {
        var (node, fraction) = followedTarget ??= FindTargetNode();
        for (int i = 0; i < 20 && !node.Ended; i++)
        {
            yield return Wait.Layout;
            FitWindow();
            Target = node.ToScreen(fraction * node.ActualSize);
        }
        if (node.Ended) Disappear();
    }

    /// <summary>
    /// Returns the topmost node at the target, and the point in it. Nodes higher than half the screen don't count,
    /// except Zimo.
    /// </summary>
    private (Node Node, Vector2 Fraction) FindTargetNode()
    {
        Node screen = PopupManager.Instance.popupStack.Front ?? App.Current.Root;
        var node = screen.All<Node>().LastOrDefault(node => node.IsVisible && !node.IsIn(this) && IsAt(node)) ?? screen;
        return (node, node.ToLocal(Target) / node.ActualSize);
    }

    private bool IsAt(Node node) => !node.Bounds.IsEmpty
        && (node is Zimo || node.Bounds.Height < App.Current.ScreenSize.Y / 2)
        && Rect.Inflate(node.Bounds, 2, 2).Contains(Target.X, Target.Y);

    /// <summary>Keeps the bubble wide enough for its corners and tail, even if it shows only an icon.</summary>
    protected override Vector2 MeasureContent(Vector2 available)
    {
        float freeWidth = available.X - 2 * SideMargin;
        if (IsBeside) freeWidth = Target.X - TailHeight - SideMargin - 2 * SidePadding;
        float width = MathF.Min(freeWidth, maxWidth * WideScale);
        var size = base.MeasureContent(new(width, available.Y));
        return Vector2.Max(size, V(MinWidth - 2 * SidePadding, 0));
    }

    protected override void OnArranged()
    {
        Vector2 position = Offset - Pivot!.Value * ActualSize;
        Translation = KeepOnScreen(position) - position;
        var tail = (Target - position - Translation) / ActualSize;
        if (IsBeside)
        {
            Origin = V(1, tail.Y);
            return;
        }
        Origin = V(tail.X, isBelow ? 0 : 1);
        bool mustBeBelow = isAlwaysBelow || WouldCoverObstacle();
        if (isBelow == mustBeBelow) return;
        isBelow = mustBeBelow;
        UpdatePosition();
        Repaint();
    }

    /// <summary>Moves the position of the bubble's top left corner so that the bubble lies within the screen.</summary>
    private Vector2 KeepOnScreen(Vector2 position)
    {
        Vector2 margin = V(SideMargin, ScreenMargin), space = Parent!.ActualSize - ActualSize;
        return Vector2.Clamp(position, margin, Vector2.Max(margin, space - margin));
    }

    /// <summary>True if the bubble would cover one of the obstacles above the speaker.</summary>
    private bool WouldCoverObstacle()
    {
        var position = KeepOnScreen(Target - V(Pivot!.Value.X * ActualSize.X, ActualSize.Y + TailHeight));
        var bounds = Rect.Create(position.X, position.Y, ActualSize.X, ActualSize.Y);
        return Obstacles.Areas.Any(bounds.IntersectsWith);
    }

    protected override object? PaintKey => null;
    protected override void Paint(Pen pen)
    {
        float w = ActualSize.X, h = ActualSize.Y;
        pen.Shadow(new Rect(0, 10, w, h + 12), CornerRadius, 26, Palette.Shade);
        pen.Path(Union([RoundRect(0, 0, w, h, CornerRadius), MakeTail(w, h)]), Palette.Paper);
    }

    private SKPath MakeTail(float w, float h)
    {
        const float margin = CornerRadius + TailHeight;
        if (IsBeside)
        {
            float y = h > 2 * margin ? Math.Clamp(Origin.Y * h, margin, h - margin) : h / 2;
            return Polygon(9, V(w - 6, y - TailHeight), V(w - 6, y + TailHeight), V(w + TailHeight, y));
        }
        float x = Math.Clamp(Origin.X * w, margin, w - margin);
        float tailBase = isBelow ? 6 : h - 6, tailTip = isBelow ? -TailHeight : h + TailHeight;
        return Polygon(9, V(x - TailHeight, tailBase), V(x + TailHeight, tailBase), V(x, tailTip));
    }

    internal static Tween Appear(Node bubble) => bubble.Tween(.26f, t =>
    {
        bubble.Scale = .5f + .5f * t;
        bubble.Opacity = MathF.Min(1, t * 2);
    }, Ease.OutBack);

    internal static Tween Vanish(Node bubble) => bubble.Tween(.15f, t =>
    {
        bubble.Scale = 1 - .4f * t;
        bubble.Opacity = 1 - t;
    }, Ease.In);
}
