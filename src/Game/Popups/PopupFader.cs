namespace Zimoweave;

/// <summary>
/// The veil behind the popup in front, in that popup's colour. A tap on it presses the popup's close button. When the
/// veil moves to another popup, a second layer stays at the old place and fades out, so that no popup suddenly changes
/// its brightness.
/// </summary>
public sealed class PopupFader : Node
{
    /// <summary>The number of steps in a fade. There are few, because each one paints the whole screen.</summary>
    private const int FadeSteps = 5;
    private readonly Action<TouchPhase> onTouched;
    /// <summary>The layer that is left behind when the veil moves. It fades out at the old place.</summary>
    private readonly FadingLayer left = new() { Size = Length.Fill, Touchable = false };
    private Tween? fading;
    /// <summary>The opacity of both layers together.</summary>
    private float alpha;
    private Color colour = CardColours.Standard.Veil;

    public bool IsDark => alpha > 0;

    public PopupFader(Action<TouchPhase> onTouched)
    {
        this.onTouched = onTouched;
        Size = Length.Fill;
        BlocksTouches = true;
    }

    protected override void OnEnter() => Parent!.Add(left);

    /// <summary>The opacity of the layer behind the popup in front, without the one that was left behind.</summary>
    private float OwnAlpha => 1 - (1 - alpha) / (1 - left.Alpha);

    /// <summary>
    /// Moves the veil behind a popup. Call <see cref="FadeTo" /> afterwards, to fade out the layer that stays.
    /// </summary>
    public void MoveBehind(PopupBase popup)
    {
        int newOrder = popup.Order - 1;
        if (newOrder == Order) return;
        left.Dim(OwnAlpha, colour);
        left.Order = Order;
        Order = newOrder;
    }

    /// <param name="newColour">The new colour. Null: the colour stays the same.</param>
    public void FadeTo(float newAlpha, Color? newColour = null)
    {
        float startAlpha = alpha, leftStartAlpha = left.Alpha;
        var endColour = newColour ?? colour;
        var startColour = startAlpha == 0 ? endColour : colour;
        fading?.End();
        int shownStep = 0;
        fading = Tween(App.Current.HasNewSize ? 0 : .2f, t =>
        {
            int step = (int)(t * FadeSteps);
            if (step == shownStep) return;
            shownStep = step;
            float progress = step / (float)FadeSteps;
            alpha = startAlpha + (newAlpha - startAlpha) * progress;
            colour = startColour.Mix(endColour, progress);
            left.Dim(leftStartAlpha * (1 - progress), colour);
            Redraw();
        }, Ease.Linear);
    }

    protected override bool NeedsSeparateClick => true;
    protected override bool OnTouch(Touch touch)
    {
        onTouched(touch.Phase);
        return true;
    }

    protected override void Draw(Pen pen)
    {
        if (OwnAlpha > 0) pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 0, colour.Fade(OwnAlpha));
    }

    private sealed class FadingLayer : Node
    {
        private Color colour;
        public float Alpha { get; private set; }

        public void Dim(float alpha, Color colour)
        {
            Alpha = alpha;
            this.colour = colour;
            Redraw();
        }

        protected override void Draw(Pen pen)
        {
            if (Alpha > 0) pen.Box(new Rect(0, 0, ActualSize.X, ActualSize.Y), 0, colour.Fade(Alpha));
        }
    }
}
