namespace Zimoweave;

/// <summary>The veil behind the popup in front. A tap on it presses the popup's close button.</summary>
public sealed class PopupFader : Node
{
    private readonly Action tap;
    private Tween? fading;
    private float alpha;

    public PopupFader(Action tap) => (this.tap, Width, Height, Solid) = (tap, Length.Fill, Length.Fill, true);

    public void FadeTo(float to)
    {
        float from = alpha;
        fading?.End();
        fading = Tween(0.2f, t => { alpha = from + (to - from) * t; Redraw(); }, Ease.Linear);
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == Phase.Release) tap();
        return true;
    }

    protected override void Draw(Pen pen)
    {
        if (alpha > 0) pen.Box(new Rect(0, 0, Extent.X, Extent.Y), 0, new Color(0x20, 0x3A, 0x66, (byte)(alpha * 255)));
    }
}
