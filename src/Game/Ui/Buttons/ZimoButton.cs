namespace Zimoweave;

/// <summary>What all buttons of the game share: the sound of a tap, and being off.</summary>
public class ZimoButton : Button
{
    public AudioType soundOnClick = AudioType.UI_ButtonClick;
    public Action? OnPointerDownAction, OnPointerUpAction;

    /// <summary>What a tap does, in place of what it did before. It sounds either way.</summary>
    public void SetOnClickEvent(Action? action)
    {
        IsIdle = action == null;
        OnTap = () =>
        {
            AudioManager.Instance.PlaySound(soundOnClick);
            action?.Invoke();
        };
    }

    /// <summary>When off it is pale, and keeps touches without answering.</summary>
    public bool Interactable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            ShowInteractable();
        }
    } = true;

    /// <summary>A tap has nothing to do, as on what is chosen already: the mouse shows no hand.</summary>
    public bool IsIdle { get; set; }

    /// <summary>The one to tap next: a key does it, too.</summary>
    public virtual bool LeadsOn { get; set; }
    /// <summary>It pays, or decides something for good: a finger has to choose it, or the keys' frame.</summary>
    public virtual bool Costs { get; init; }

    protected virtual void ShowInteractable() => Opacity = Interactable ? 1 : .5f;

    protected override bool OnTouch(Touch touch)
    {
        if (!Interactable) return !touch.Secondary;
        if (!touch.Secondary && touch.Phase == Phase.Press) OnPointerDownAction?.Invoke();
        if (!touch.Secondary && touch.Phase is Phase.Release or Phase.Cancel) OnPointerUpAction?.Invoke();
        return base.OnTouch(touch);
    }

    protected override bool AnswersClicks => Interactable && !IsIdle && (OnTap ?? OnPointerDownAction) != null;
}

/// <summary>Takes taps on a place that has no look of its own, and doesn't move beneath them.</summary>
public class ClickCatcher : Box
{
    public readonly Signal Clicked = new();
    public ClickCatcher() => (Width, Height) = (Length.Fill, Length.Fill);

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Secondary) return false;
        if (touch.IsTap) Clicked.Raise();
        return true;
    }

    /// <summary>Who comes back to a pause hasn't ended it yet.</summary>
    protected override bool WantsFocus => true;
}
