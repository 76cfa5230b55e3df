namespace Zimoweave;

/// <summary>One thing among others, its number on it.</summary>
public sealed class SmallGift : Node
{
    public SmallGift(Reward what, float size)
    {
        (string icon, string says) = what.Seen();
        (Width, Height, Touchable) = (size, size * 1.14f, false);
        Children =
        [
            what.type == Consumable.Coin ? new CoinPile(what.amount, size * 1.04f) { Anchor = Place.Top }
                : new Icon(icon, size * .9f) { Anchor = Place.Top },
            .. When(says != "", () => new Box
            {
                Anchor = Place.Bottom, Height = size * .36f, Radius = size * .13f, Fill = Palette.Glass, Shadow = 7,
                ShadowColor = Palette.Shade, Padding = new(size * .1f, size * .02f, size * .1f, 0),
                Children = [new Label(says) { FontSize = size * .31f, Weight = 800 }],
            }),
        ];
    }
}
