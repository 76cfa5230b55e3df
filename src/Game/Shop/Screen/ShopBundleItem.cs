namespace Zimoweave;

/// <summary>A pack of coins: the heap shows how much it is. A tap anywhere on it will do.</summary>
public sealed class ShopBundleItem : ZimoButton
{
    public ShopBundleItem(Reward reward, string price, bool isBest, bool isFirst, int bonus, Action buy)
    {
        (Width, Radius, Fill) = (284, 48, isBest ? Palette.Cream : Palette.Mist);
        (Layout, Padding) = (Layout.Column(2), new(16, 24, 16, 18));
        Children =
        [
            new CoinPile(reward.amount),
            new Label(Numbers.Written(reward.amount)) { FontSize = 64, Weight = 800 },
            new BigButton(price, buy)
            {
                Name = "buy", Width = 248, Height = 118, Radius = 44, Padding = new(16, 0, 16, 14),
                Tone = isBest && isFirst ? Tone.Warm : Tone.Green, buttonText = { FontSize = 54 },
            },
        ];
        SetOnClickEvent(buy);
        if (bonus > 0) Add(new Badge($"+{bonus}%", Palette.Leaf) { Offset = new(-62, 204) });
        if (isBest) Add(new Badge(Text.Shop("best_value"), Palette.Coral) { Anchor = Place.Top, Offset = new(0, 6) });
    }
}
