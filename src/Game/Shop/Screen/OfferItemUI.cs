namespace Zimoweave;

/// <summary>
/// A small tile with one reward and its amount. For a booster that is free for a while, the duration is shown instead.
/// </summary>
public sealed class OfferItemUI : Box
{
    /// <param name="countFormat">How an amount is written, if not as a plain number.</param>
    public OfferItemUI(Reward reward, string countFormat = "{0}", float width = 132)
    {
        (string icon, string text) = reward.GetIconAndText(countFormat);
        float pictureSize = width * .67f;
        Width = width;
        Height = width * 1.18f;
        Radius = width * .24f;
        Fill = Palette.Paper;
        Layout = Layout.Column(0);
        Children =
        [
            reward.MakePicture(pictureSize, Palette.Paper) ?? new Icon(icon, pictureSize),
            .. When(text != "", () => new Label(text) { FontSize = width > 150 ? 50 : 42, Weight = 800 }),
        ];
    }
}
