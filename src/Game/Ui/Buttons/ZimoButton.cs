namespace Zimoweave;

/// <summary>The base class of the game's buttons, with a click sound and a disabled state.</summary>
public class ZimoButton : Button
{
    public AudioType soundOnClick = AudioType.UI_ButtonClick;
    public Action? OnPointerDownAction, OnPointerUpAction;

    /// <summary>
    /// Sets what a tap does, in place of the earlier action. The click sound plays even without an action.
    /// </summary>
    public void SetOnClickEvent(Action? action)
    {
        HasNoEffect = action == null;
        OnTap = () =>
        {
            AudioManager.Instance.PlaySound(soundOnClick);
            if (action != null) Run(action);
        };
    }

    /// <summary>Runs the action of the button after a tap.</summary>
    protected virtual void Run(Action action) => action();

    /// <summary>False if the button is disabled: it is pale, and a tap does nothing.</summary>
    public bool IsEnabled { get; set { if (Change(ref field, value)) ShowEnabled(); } } = true;

    /// <summary>
    /// True if a tap has no effect, for example because the item is chosen already. The mouse then shows no hand.
    /// </summary>
    public bool HasNoEffect { get; set; }

    /// <summary>True for the button that continues. Enter and Space press it, too.</summary>
    public virtual bool IsDefault { get; set; }
    /// <summary>
    /// True if the button pays or makes a final decision. By keyboard it must be framed before it can be pressed.
    /// </summary>
    public virtual bool IsCostly { get; init; }

    protected virtual void ShowEnabled() => Opacity = IsEnabled ? 1 : .5f;

    protected override bool OnTouch(Touch touch)
    {
        if (!IsEnabled)
        {
            // A disabled button takes the press, so that nothing behind it gets it. But if it was disabled while it was
            // held down, it must still be let go.
            if (touch.Phase == TouchPhase.Press) return !touch.IsRightButton;
            touch = touch with { IsTap = false };
        }
        if (!touch.IsRightButton && touch.Phase == TouchPhase.Press) OnPointerDownAction?.Invoke();
        if (!touch.IsRightButton && touch.Phase is TouchPhase.Release or TouchPhase.Cancel) OnPointerUpAction?.Invoke();
        return base.OnTouch(touch);
    }

    protected override bool IsClickable =>
        IsEnabled && !HasNoEffect && (OnTap != null || OnPointerDownAction != null);
}
