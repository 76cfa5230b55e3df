namespace Zimoweave;

/// <summary>Shows how many ads for jello are left today out of how many, such as (1/2).</summary>
public sealed class AdsLeftText(AdFreeZimodokuJello offer) : Label
{
    protected override void OnShow() => RepeatEverySecond(() =>
    {
        Text = $"({offer.AdsLeft}/{offer.AdsCap})";
        OutlineColour = (offer.AdsLeft > 0 ? Tone.Green : Tone.Grey).Rim;  // like the text of the button
    });
}
