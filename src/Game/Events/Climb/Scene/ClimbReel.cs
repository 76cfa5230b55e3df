namespace Zimoweave;

/// <summary>The whole way up. The player may look along it as soon as nothing moves by itself any more.</summary>
public sealed class ClimbReel : Scroll
{
    public bool IsFree { get; set; }

    /// <summary>The scene may stand larger: what one pulls stays under the finger.</summary>
    protected override bool OnTouch(Touch touch) =>
        IsFree && base.OnTouch(touch with { Move = touch.Move / Parent!.Scale });

    /// <summary>In a window of another size the scene says where one looks.</summary>
    protected override void OnArranged() { }
}
