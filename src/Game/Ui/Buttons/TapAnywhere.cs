namespace Zimoweave;

/// <summary>Covers the whole screen and waits for a tap, to skip an animation or to continue.</summary>
public sealed class TapAnywhere : Node
{
    private readonly Action onTap;

    public TapAnywhere(Action onTap)
    {
        this.onTap = onTap;
        Size = Length.Fill;
        Order = 50;
    }

    protected override bool OnTouch(Touch touch)
    {
        if (touch.Phase == TouchPhase.Press) onTap();
        return true;
    }
}
