namespace Zimoweave;

/// <summary>A pack of coins: the heap shows how much it is. A tap anywhere on it will do.</summary>
public sealed class ShopBundleItem : ZimoButton
{
    public ShopBundleItem(Reward reward, string price, bool isBest, bool isFirst, int bonus, Action buy)
    {
        (Width, Radius, Fill) = (284, 48, isBest ? Palette.Cream : Palette.Mist);
        (Layout, Padding) = (Layout.Column(10), new(16, 14, 16, 16));
        Children =
        [
            new CoinPile(reward.amount) { Shift = new(0, 14) },
            new Box                                                                 // the board on which it stands
            {
                Width = 252, Height = 70, Radius = 24, Fill = Palette.Paper, Shadow = 9, ShadowColor = Palette.Shade,
                ShadowDrop = 5, Padding = new(0, 4, 0, 0),
                Children = [new Label(Numbers.Written(reward.amount)) { FontSize = 62, Weight = 800 }],
            },
            new BigButton(price, buy)
            {
                Name = "buy", Width = 248, Height = 112, Radius = 44, Padding = new(16, 0, 16, 14),
                Tone = isBest && isFirst ? Tone.Warm : Tone.Green, buttonText = { FontSize = 54 },
            },
        ];
        SetOnClickEvent(buy);
        if (bonus > 0) Add(new Badge($"+{bonus}%", Palette.Leaf) { Offset = new(-62, 204) });
        if (isBest) Add(new Badge(Text.Shop("best_value")) { Pivot = Place.TopRight, Offset = new(0, -38) });
    }
}
