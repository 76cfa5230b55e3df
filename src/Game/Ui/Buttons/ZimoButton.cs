namespace Zimoweave;

/// <summary>What every button of the game shares: the sound, the press and what its own screen does with it.</summary>
public class ZimoButton : Button
{
    public Action? OnPointerDownAction, OnPointerUpAction;

    /// <summary>What a tap does, in place of what it did before. The button sounds either way.</summary>
    public void SetOnClickEvent(Action? action) => OnTap = () => action?.Invoke();

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == Phase.Press) OnPointerDownAction?.Invoke();
        if (touch.Phase is Phase.Release or Phase.Cancel) OnPointerUpAction?.Invoke();
        return base.OnTouch(touch);
    }
}
