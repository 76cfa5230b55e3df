namespace Zimoweave;

/// <summary>
/// One reward of an offer with its amount. For a booster that is free for a while, the duration is shown instead.
/// </summary>
public sealed class OfferItemUI : Box
{
    /// <param name="times">The text before the amount.</param>
    public OfferItemUI(Reward reward, string times = "")
    {
        (string icon, string says) = reward.GetIconAndText();
        Width = 132;
        Height = 156;
        Radius = 32;
        Fill = Palette.Paper;
        Layout = Layout.Column(0);
        Children = [new Icon(icon, 88), new Label(times + says) { FontSize = 42, Weight = 800 }];
    }
}
