namespace Zimoweave;

/// <summary>
/// One reward of an offer with its amount. For a booster that is free for a while, the duration is shown instead.
/// </summary>
public sealed class OfferItemUI : Box
{
    /// <param name="amountPrefix">The text before the amount.</param>
    public OfferItemUI(Reward reward, string amountPrefix = "")
    {
        (string icon, string text) = reward.GetIconAndText();
        Width = 132;
        Height = 156;
        Radius = 32;
        Fill = Palette.Paper;
        Layout = Layout.Column(0);
        Children =
        [
            reward.MakePicture(88, Palette.Paper) ?? new Icon(icon, 88),
            .. When(text != "", () => new Label(amountPrefix + text) { FontSize = 42, Weight = 800 }),
        ];
    }
}
