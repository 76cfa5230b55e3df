namespace Zimoweave;

/// <summary>The veil behind the popup in front, in its colour. A tap on it presses the popup's close button.</summary>
public sealed class PopupFader : Node
{
    /// <summary>Each paints the whole screen.</summary>
    private const int Steps = 5;
    private readonly Action tap;
    private Tween? fading;
    private float alpha;
    private Color colour = Livery.Usual.Veil;

    public PopupFader(Action tap) => (this.tap, Width, Height, Solid) = (tap, Length.Fill, Length.Fill, true);

    /// <param name="into">Without one it keeps the colour that it has.</param>
    public void FadeTo(float to, Color? into = null)
    {
        var (from, old, next) = (alpha, colour, into ?? colour);
        if (from == 0) old = next;
        fading?.End();
        int step = 0;
        fading = Tween(0.2f, t =>
        {
            if ((int)(t * Steps) == step) return;
            t = (step = (int)(t * Steps)) / (float)Steps;
            (alpha, colour) = (from + (to - from) * t, old.Mix(next, t));
            Redraw();
        }, Ease.Linear);
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == Phase.Release) tap();
        return true;
    }

    protected override void Draw(Pen pen)
    {
        if (alpha > 0) pen.Box(new Rect(0, 0, Extent.X, Extent.Y), 0, colour.Fade(alpha));
    }
}
