namespace Engine;

/// <summary>
/// A button. It shrinks at once when pressed, and calls OnTap when the finger is lifted on it, or on something that
/// sticks out of it, such as a badge.
/// </summary>
public class Button : Box
{
    private const float PressedScale = .93f;
    private Tween? pressTween;

    public Action? OnTap;

    private void AnimateScale(float to)
    {
        pressTween?.End();
        float from = Scale;
        pressTween = Tween(.12f, t => Scale = from + (to - from) * t, to == 1 ? Ease.Back(3) : Ease.Out);
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.IsRightButton) return false;
        if (touch.Phase == TouchPhase.Press) AnimateScale(PressedScale);
        else if (touch.Phase is TouchPhase.Release or TouchPhase.Cancel) AnimateScale(1);
        if (touch.IsTap) OnTap?.Invoke();
        return true;
    }

    protected internal override bool IsClickable => OnTap != null;

    protected override void OnHide() => Scale = 1;
}
