namespace Zimoweave;

/// <summary>
/// The veil behind the popup in front, in that popup's colour. A tap on it presses the popup's close button. When the
/// veil moves to another popup, a second layer stays at the old place and fades out, so that no popup suddenly changes
/// its brightness.
/// </summary>
public sealed class PopupFader : Node
{
    /// <summary>The number of steps in a fade. There are few, because each one paints the whole screen.</summary>
    private const int Steps = 5;
    private readonly Action<Phase> touched;
    private readonly Part left = new() { Width = Length.Fill, Height = Length.Fill, Touchable = false };
    private Tween? fading;
    /// <summary>The opacity of both layers together.</summary>
    private float alpha;
    private Color colour = CardColours.Usual.Veil;

    public PopupFader(Action<Phase> touched)
    {
        this.touched = touched;
        Width = Length.Fill;
        Height = Length.Fill;
        BlocksTouches = true;
    }

    protected override void OnEnter() => Parent!.Add(left);

    private float Own => 1 - (1 - alpha) / (1 - left.Alpha);

    /// <summary>
    /// Moves the veil behind a popup. Call <see cref="FadeTo" /> afterwards, to fade out the layer that stays.
    /// </summary>
    public void MoveBehind(PopupBase popup)
    {
        int order = popup.Order - 1;
        if (order == Order) return;
        left.Dim(Own, colour);
        left.Order = Order;
        Order = order;
    }

    /// <param name="into">The new colour. Null: the colour stays the same.</param>
    public void FadeTo(float to, Color? into = null)
    {
        var (from, stays, old, next) = (alpha, left.Alpha, colour, into ?? colour);
        if (from == 0) old = next;
        fading?.End();
        int step = 0;
        fading = Tween(App.Current.HasNewSize ? 0 : .2f, t =>
        {
            if ((int)(t * Steps) == step) return;
            t = (step = (int)(t * Steps)) / (float)Steps;
            (alpha, colour) = (from + (to - from) * t, old.Mix(next, t));
            left.Dim(stays * (1 - t), colour);
            Redraw();
        }, Ease.Linear);
    }

    protected override bool NeedsSeparateClick => true;
    protected override bool OnTouch(Touch touch)
    {
        touched(touch.Phase);
        return true;
    }

    protected override void Draw(Pen pen)
    {
        if (Own > 0) pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 0, colour.Fade(Own));
    }

    private sealed class Part : Node
    {
        private Color colour;
        public float Alpha { get; private set; }

        public void Dim(float alpha, Color by)
        {
            Alpha = alpha;
            colour = by;
            Redraw();
        }

        protected override void Draw(Pen pen)
        {
            if (Alpha > 0) pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 0, colour.Fade(Alpha));
        }
    }
}
