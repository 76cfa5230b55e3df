namespace Zimoweave;

/// <summary>An invisible area that takes taps. Unlike a button it doesn't move when pressed.</summary>
public class ClickCatcher : Box
{
    public readonly Signal Clicked = new();

    public ClickCatcher() => Size = Length.Fill;

    protected override bool OnTouch(Touch touch)
    {
        if (touch.IsRightButton) return false;
        if (touch.IsTap) Clicked.Raise();
        return true;
    }

    /// <summary>Ignores the click that brings the window to the front, so that a pause doesn't end by it.</summary>
    protected override bool IgnoresFocusClick => true;
}
