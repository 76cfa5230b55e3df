namespace Engine;

/// <summary>A list: shows a part of one long child, and scrolls it with the finger or the mouse wheel.</summary>
public class Scroll : Node
{
    /// <summary>In units: how far a finger must drag before the list follows it, and a step of the wheel.</summary>
    private const float DragThreshold = 14, WheelStep = 240;
    /// <summary>How fast a list slows down after a throw, and returns when it was pulled beyond its end.</summary>
    private const float Friction = 3.5f, Spring = 14;
    /// <summary>In units a second: a list that is faster counts as rolling; a slower one stands still.</summary>
    private const float RollingSpeed = 240, MinSpeed = 8;
    /// <summary>How far a list that is pulled beyond its end follows the finger: 1 would be all the way.</summary>
    private const float PullBeyondEnd = .4f;
    private float offset;
    /// <summary>
    /// The speed of the list, in units a second. The list goes on with it when the finger lets go.
    /// </summary>
    private float speed;
    /// <summary>
    /// How far the finger has pulled the child in this frame. Summed up, because a quick mouse reports many small moves
    /// in one frame.
    /// </summary>
    private float dragDistance;
    /// <summary>
    /// The row that stays in the middle when the list is resized, and how far along it the middle lies (0 to 1). At the
    /// start or end of the list, this is the whole child with 0 or 1 instead. Null as soon as somebody scrolls.
    /// </summary>
    private (Node Row, float Share)? middleRow;
    private bool isHeld;
    private Tween? autoScroll, wheelScroll;
    /// <summary>The position to which the wheel is scrolling.</summary>
    private float wheelTarget;

    /// <summary>True if the list scrolls sideways, false if it scrolls up and down.</summary>
    public bool IsHorizontal;
    /// <summary>
    /// How steep a drag may be that still scrolls: 1 allows up to 45°. Less than 1 for lists out of which the player
    /// drags things.
    /// </summary>
    public float MaxDragSlope = 1;
    /// <summary>A row that never leaves the visible part: it stops at the edge.</summary>
    public Node? StickyRow;

    public Scroll()
    {
        Clips = true;
        Layout = new UnboundedLayout(this);
    }

    /// <summary>How far the list can be scrolled, in units; 0 if everything is visible.</summary>
    public float Max => Children.Count == 0 ? 0 : MathF.Max(0, Main(Children[0].ActualSize) - Main(ActualSize));

    /// <summary>How far the list is scrolled, in units.</summary>
    public float ScrollOffset
    {
        get => offset;
        set
        {
            offset = value;
            middleRow = null;
            Redraw();
            PlaceStickyRow();
        }
    }

    /// <summary>How far the list is scrolled: 0 is the start, 1 the end.</summary>
    public float NormalizedPosition
    {
        get => Max <= 0 ? 0 : ScrollOffset / Max;
        set => ScrollOffset = value * Max;
    }

    /// <summary>The offset, rounded to whole pixels.</summary>
    private float SnappedOffset => MathF.Round(ScrollOffset * App.Current.PixelScale) / App.Current.PixelScale;
    /// <summary>The coordinate in the direction in which the list scrolls.</summary>
    private float Main(Vector2 v) => IsHorizontal ? v.X : v.Y;
    private float Cross(Vector2 v) => IsHorizontal ? v.Y : v.X;
    private Vector2 AlongMain(float distance) => IsHorizontal ? new Vector2(distance, 0) : new Vector2(0, distance);

    /// <summary>
    /// Scrolls until the row lies in the middle. Its Translation doesn't count, because it only animates the row.
    /// </summary>
    public Tween ScrollTo(Node row, float seconds = .5f) => AnimateTo(
        () => Main(Children[0].ToLocal(row.Center - row.Translation)) - Main(ActualSize) / 2, seconds, Ease.InOut);

    /// <summary>
    /// Scrolls by so many steps of the mouse wheel. Quick steps add up, but never beyond the ends, so that a step back
    /// has an effect at once.
    /// </summary>
    public void ScrollByWheel(float turns)
    {
        float from = wheelScroll.IsRunning ? wheelTarget : ScrollOffset;
        wheelTarget = Math.Clamp(from + turns * WheelStep, 0, Max);
        wheelScroll = AnimateTo(() => wheelTarget, .18f, Ease.Out);
    }

    /// <param name="to">Returns the position to reach. Called in each frame, because the window may change its size
    /// meanwhile.</param>
    private Tween AnimateTo(Func<float> to, float seconds, Curve curve)
    {
        float from = ScrollOffset;
        speed = 0;
        autoScroll?.End();
        autoScroll = Tween(seconds, t => ScrollOffset = from + (Math.Clamp(to(), 0, Max) - from) * t, curve);
        return autoScroll;
    }

    /// <summary>True while the list moves on quickly after the finger has let go.</summary>
    internal bool IsRolling => MathF.Abs(speed) > RollingSpeed;

    internal bool AcceptsDrag(Vector2 drag) =>
        Max > 0 && MathF.Abs(Main(drag)) > DragThreshold
        && MathF.Abs(Main(drag)) * MaxDragSlope > MathF.Abs(Cross(drag));

    protected override bool OnTouch(Touch touch)
    {
        isHeld = touch.Phase is TouchPhase.Press or TouchPhase.Drag;
        if (touch.Phase == TouchPhase.Press)
        {
            speed = 0;
            dragDistance = 0;
            autoScroll?.End();
        }
        if (touch.Phase == TouchPhase.Drag)
        {
            float distance = -Main(touch.ScreenDelta), oldOffset = ScrollOffset;
            bool isBeyondEnd = oldOffset < 0 || oldOffset > Max;
            ScrollOffset = oldOffset + (isBeyondEnd ? distance * PullBeyondEnd : distance);
            dragDistance += distance;
        }
        return true;
    }

    protected override void Update(float delta)
    {
        if (isHeld)  // an average, so that a finger that rests before it lets go doesn't throw the list
        {
            speed = speed * .6f + dragDistance / MathF.Max(App.Current.RealDelta, .004f) * .4f;
            dragDistance = 0;
        }
        if (isHeld || delta <= 0) return;
        // Max is read first, because it may run the layout, which changes ScrollOffset.
        float maxOffset = Max, allowedOffset = Math.Clamp(ScrollOffset, 0, maxOffset);
        bool isBeyondEnd = MathF.Abs(ScrollOffset - allowedOffset) > .5f;
        if (isBeyondEnd)
        {
            speed = 0;
            ScrollOffset += (allowedOffset - ScrollOffset) * MathF.Min(1, delta * Spring);
        }
        else if (MathF.Abs(speed) > MinSpeed)
        {
            ScrollOffset += speed * delta;
            speed *= MathF.Exp(-delta * Friction);
        }
    }

    protected override void OnEnter() => Listen(App.Current.Resizing, RememberMiddleRow);

    private void RememberMiddleRow()
    {
        if (middleRow != null || Children.Count == 0) return;
        float middle = ScrollOffset + Main(ActualSize) / 2;
        if (ScrollOffset <= 0) middleRow = (Children[0], 0);
        else if (ScrollOffset >= Max) middleRow = (Children[0], 1);
        else if (RowNearest(middle) is { } row) middleRow = (row, (middle - StartOf(row)) / Main(row.ActualSize));
    }

    private Node? RowNearest(float position) =>
        Children[0].Children.Where(row => Main(row.ActualSize) > 0)
            .MinBy(row => MathF.Abs(StartOf(row) + Main(row.ActualSize) / 2 - position));

    /// <summary>
    /// Returns where the row begins in the list. Its Translation doesn't count, because it only animates the row or
    /// keeps a sticky one in sight.
    /// </summary>
    private float StartOf(Node row) => Main(Children[0].ToLocal(row.ToScreen(default) - row.Translation));

    /// <summary>
    /// After a resize, shows what was seen before: the start, the end, or the same row in the middle.
    /// </summary>
    protected override void OnArranged()
    {
        if (middleRow is { Row.Ended: false } middle)
        {
            float position = StartOf(middle.Row) + middle.Share * Main(middle.Row.ActualSize);
            // Not through ScrollOffset, which would forget the row: more resizes may follow.
            offset = Math.Clamp(position - Main(ActualSize) / 2, 0, Max);
        }
        Redraw();
        PlaceStickyRow();
    }

    protected override void OnHide()
    {
        isHeld = false;
        speed = 0;
    }

    private void PlaceStickyRow()
    {
        if (StickyRow is not { IsVisible: true }) return;
        StickyRow.Translation = default;
        float start = Main(Children[0].ToLocal(StickyRow.ToScreen(default)));
        float spaceBesideRow = Main(ActualSize) - Main(StickyRow.ActualSize);
        float shift = Math.Clamp(start, SnappedOffset, SnappedOffset + spaceBesideRow) - start;
        StickyRow.Translation = AlongMain(shift);
    }

    protected override Matrix3x2 ChildTransform => Matrix3x2.CreateTranslation(AlongMain(-SnappedOffset));

    /// <summary>Lets the child be as long as it wants.</summary>
    private sealed class UnboundedLayout(Scroll scroll) : Layout
    {
        private Vector2 Endless(Vector2 v) =>
            scroll.IsHorizontal ? new(float.PositiveInfinity, v.Y) : new(v.X, float.PositiveInfinity);

        internal override Vector2 Measure(Node node, Vector2 available) =>
            node.Children.Count == 0 ? default : node.Children[0].Measure(Endless(available));

        internal override void Arrange(Node node, Rect area)
        {
            if (node.Children.Count == 0) return;
            var child = node.Children[0];
            var size = child.Measure(Endless(new(area.Width, area.Height)));
            var childSize = scroll.IsHorizontal ? new Vector2(size.X, area.Height) : new Vector2(area.Width, size.Y);
            child.Arrange(new(area.Left, area.Top), childSize);
        }
    }
}
