/*
 * Puts a spotlight on the given submarine and slides Zimo in above it, then shows one of two texts
 * in a speech bubble; a tap on the spotlight removes the node.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>Zimo tells about the batteries, and the submarine stands in the light. A tap ends it.</summary>
public sealed class SubmarineLives : Node
{
    private const float BeforeTap = .3f;
    private readonly Node submarine;
    private readonly bool isOneLeft;
    private readonly SpotlightImage spotlight = new() { Interactable = false };
    private readonly Zimo zimo = new(400, Pose.Look) { Anchor = Place.TopLeft };

    public SubmarineLives(Node submarine, bool isOneLeft)
    {
        (this.submarine, this.isOneLeft) = (submarine, isOneLeft);
        (Width, Height, Order) = (Length.Fill, Length.Fill, 60);
        Children = [spotlight, zimo];
        spotlight.SetOnClickEvent(Remove);
    }

    protected override void OnShow() => Start(Tell());

    private Steps Tell()
    {
        yield return Wait.Layout;
        var middle = ToLocal(submarine.Center);
        spotlight.SetSpotlight(Rect.Create(middle.X - 270, middle.Y - 230, 540, 460), 200);
        // Zimo's lower edge ends 210 above the submarine's middle, so it reaches 20 into the
        // light, whose top is at 230.
        float above = middle.Y - 210 - zimo.Extent.Y;
        yield return zimo.Tween(.35f, t => zimo.Shift = V(120 - 620 * (1 - t), above), Ease.Settle);
        SpeechBubbleManager.Say(zimo.ToScreen(V(zimo.Extent.X * .6f, 10)),
            Text.LiveOps(isOneLeft ? "submarine_charge_2" : "submarine_charge_1"));
        yield return Wait.Seconds(BeforeTap);
        // Until here the spotlight takes no taps, so a hasty one can't remove the node before the
        // text appears.
        spotlight.Interactable = true;
    }

    /// <summary>
    /// The bubble is not among the Children, so it has to be hidden separately.
    /// </summary>
    protected override void OnHide() => SpeechBubbleManager.ForceHideBubble();
}
