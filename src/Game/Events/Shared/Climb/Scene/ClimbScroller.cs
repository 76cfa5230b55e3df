namespace Zimoweave;

/// <summary>Lets the player scroll along the whole climb, as soon as nothing moves by itself any more.</summary>
public sealed class ClimbScroller : Scroll
{
    public bool CanScroll { get; set; }

    /// <summary>Takes the scale of the scene into account, so that the scene stays under the finger.</summary>
    protected override bool OnTouch(Touch touch) =>
        CanScroll && base.OnTouch(touch with { ScreenDelta = touch.ScreenDelta / Parent!.Scale });

    /// <summary>Does nothing: when the size of the window changes, the scene decides what is seen.</summary>
    protected override void OnArranged() { }
}
