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
        if (bonus > 0) Add(new Badge($"+{bonus}%", Palette.Leaf) { Offset = new(-66, isBest ? 78 : 36) });
        if (isBest) Add(new Badge(Text.Shop("best_value"), Palette.Coral) { Anchor = Place.Top, Offset = new(0, 6) });
    }
}

/// <summary>A heap of coins in six sizes. The largest doesn't fit its place: the rest is in bags.</summary>
public sealed class CoinPile : Node
{
    /// <summary>From so many coins on, how large a coin is, and how many lie in each row down to the ground.</summary>
    private static readonly (int From, float Coin, int[] Rows)[] sizes =
    [
        (0, 98, [1, 2]), (5000, 88, [1, 2, 3]), (12000, 80, [1, 2, 3, 4]), (25000, 76, [2, 3, 4, 5]),
        (51000, 68, [1, 2, 3, 4, 5, 6]), (110000, 68, [1, 2, 3, 4, 5, 6]),
    ];
    private readonly int size;

    public CoinPile(int coins)
    {
        (Width, Height) = (252, 214);
        size = Array.FindLastIndex(sizes, one => coins >= one.From);
    }

    protected override object? PaintKey => (typeof(CoinPile), size);

    /// <summary>From the back to the front: a lower row lies before the one above it.</summary>
    protected override void Paint(Pen pen)
    {
        var (_, coin, rows) = sizes[size];
        float apart = coin * .5f, rise = coin * .4f, ground = Extent.Y - coin - 6;
        for (int row = 0; row < rows.Length; row++)
            for (int i = 0; i < rows[row]; i++)
                pen.Icon("coin", Rect.Create((Extent.X - coin - (rows[row] - 1) * apart) / 2 + i * apart,
                    ground - (rows.Length - 1 - row) * rise + i % 2 * 5, coin, coin));
        if (size < sizes.Length - 1) return;
        pen.Icon("money-bag", Rect.Create(-8, Extent.Y - 122, 122, 122));
        pen.Icon("money-bag", Rect.Create(Extent.X - 114, Extent.Y - 122, 122, 122));
    }
}
