namespace Engine;

/// <summary>Shows a part of one long child, and lets the finger or the wheel move it.</summary>
public class Scroll : Node
{
    private const float Slack = 14, WheelStep = 240, Friction = 3.5f, Spring = 14, Fast = 240;
    private float at, speed;
    /// <summary>How far the finger has pulled it in this frame: a quick mouse tells of many little ways.</summary>
    private float pulled;
    /// <summary>The row in the middle, and which part of it, while the window changes and nobody moves it.</summary>
    private (Node Row, float Part)? seen;
    private bool held;
    private Tween? ride, wheeled;
    /// <summary>Where the wheel is taking it.</summary>
    private float aim;

    public bool Across;
    /// <summary>How steep a pull may be that slides it. Less than 1 where one pulls out what lies in it.</summary>
    public float Slope = 1;
    /// <summary>A row that is never out of sight: it stops at the edge.</summary>
    public Node? Float;

    public Scroll()
    {
        Clips = true;
        Layout = new LongLayout(this);
    }

    public float Max => Children.Count == 0 ? 0 : MathF.Max(0, Main(Children[0].Extent) - Main(Extent));

    public float At
    {
        get => at;
        set
        {
            (at, seen) = (value, null);
            Redraw();
            PlaceFloat();
        }
    }

    /// <summary>0 at the start, 1 at the end.</summary>
    public float Position { get => Max <= 0 ? 0 : At / Max; set => At = value * Max; }

    private float Whole => MathF.Round(At * App.Current.PixelScale) / App.Current.PixelScale;
    private float Main(Vector2 v) => Across ? v.X : v.Y;
    private float Cross(Vector2 v) => Across ? v.Y : v.X;

    /// <summary>Rides until the row lies in the middle.</summary>
    public Tween To(Node row, float seconds = .5f) => Ride(
        () => Main(Children[0].ToLocal(row.Center - row.Shift)) - Main(Extent) / 2, seconds, Ease.InOut);

    /// <summary>
    /// By so many turns of the wheel. Quick ones add up, but not beyond the ends: a turn back is seen at once.
    /// </summary>
    public void Push(float turns)
    {
        aim = Math.Clamp((wheeled is { Ended: false } ? aim : At) + turns * WheelStep, 0, Max);
        wheeled = Ride(() => aim, .18f, Ease.Out);
    }

    /// <param name="to">Asked on the way, too: the window may change.</param>
    private Tween Ride(Func<float> to, float seconds, Curve curve)
    {
        float from = At;
        speed = 0;
        ride?.End();
        return ride = Tween(seconds, t => At = from + (Math.Clamp(to(), 0, Max) - from) * t, curve);
    }

    /// <summary>It was let go in motion, and hasn't come to rest.</summary>
    internal bool Rolls => MathF.Abs(speed) > Fast;

    internal bool Wants(Vector2 drag) =>
        Max > 0 && MathF.Abs(Main(drag)) > Slack && MathF.Abs(Main(drag)) * Slope > MathF.Abs(Cross(drag));

    protected override bool OnTouch(Touch t)
    {
        held = t.Phase is Phase.Press or Phase.Drag;
        if (t.Phase == Phase.Press)
        {
            speed = pulled = 0;
            ride?.End();
        }
        if (t.Phase == Phase.Drag)
        {
            float way = -Main(t.Move);
            At += At < 0 || At > Max ? way * .4f : way;
            pulled += way;
        }
        return true;
    }

    protected override void Update(float delta)
    {
        if (held)                                                       // who rests before letting go throws nothing
        {
            speed = speed * .6f + pulled / MathF.Max(App.Current.RealDelta, .004f) * .4f;
            pulled = 0;
        }
        if (held || delta <= 0) return;
        float most = Max, edge = Math.Clamp(At, 0, most);               // whoever asks for Max may move it
        if (MathF.Abs(At - edge) > .5f)
        {
            speed = 0;
            At += (edge - At) * MathF.Min(1, delta * Spring);
        }
        else if (MathF.Abs(speed) > 8)
        {
            At += speed * delta;
            speed *= MathF.Exp(-delta * Friction);
        }
    }

    protected override void OnEnter() => Listen(App.Current.Resizing, Remember);

    private void Remember()
    {
        if (seen != null || Children.Count == 0) return;
        float middle = At + Main(Extent) / 2;
        if (At <= 0 || At >= Max) seen = (Children[0], At <= 0 ? 0 : 1);
        else if (Children[0].Children.Where(row => Main(row.Extent) > 0)
            .MinBy(row => MathF.Abs(StartOf(row) + Main(row.Extent) / 2 - middle)) is { } row)
            seen = (row, (middle - StartOf(row)) / Main(row.Extent));
    }

    private float StartOf(Node row) => Main(Children[0].ToLocal(row.ToScreen(default) - row.Shift));

    /// <summary>In a window of another size one sees what one saw: the start, the end, or what lies between.</summary>
    protected override void OnArranged()
    {
        if (seen is { Row.Ended: false } middle)
            at = Math.Clamp(StartOf(middle.Row) + middle.Part * Main(middle.Row.Extent) - Main(Extent) / 2, 0, Max);
        Redraw();
        PlaceFloat();
    }

    protected override void OnHide() => (held, speed) = (false, 0);

    private void PlaceFloat()
    {
        if (Float is not { Shown: true }) return;
        Float.Shift = default;
        float top = Main(Children[0].ToLocal(Float.ToScreen(default))), room = Main(Extent) - Main(Float.Extent);
        float shift = Math.Clamp(top, Whole, Whole + room) - top;
        Float.Shift = Across ? new Vector2(shift, 0) : new Vector2(0, shift);
    }

    protected override Matrix3x2 Inside =>
        Matrix3x2.CreateTranslation(Across ? new Vector2(-Whole, 0) : new Vector2(0, -Whole));

    /// <summary>The child may be as long as it likes.</summary>
    private sealed class LongLayout(Scroll scroll) : Layout
    {
        private Vector2 Endless(Vector2 v) =>
            scroll.Across ? new(float.PositiveInfinity, v.Y) : new(v.X, float.PositiveInfinity);

        internal override Vector2 Measure(Node node, Vector2 room) =>
            node.Children.Count == 0 ? default : node.Children[0].Measure(Endless(room));

        internal override void Arrange(Node node, Rect area)
        {
            if (node.Children.Count == 0) return;
            var child = node.Children[0];
            var size = child.Measure(Endless(new(area.Width, area.Height)));
            var whole = scroll.Across ? new Vector2(size.X, area.Height) : new Vector2(area.Width, size.Y);
            child.Arrange(new(area.Left, area.Top), whole);
        }
    }
}
