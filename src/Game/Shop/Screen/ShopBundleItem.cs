namespace Zimoweave;

/// <summary>
/// A pack of coins. The heap shows how much is in it, and additional rewards lie beside the heap. A tap anywhere on the
/// pack buys it.
/// </summary>
public sealed class ShopBundleItem : ZimoButton
{
    private static readonly Fill sky = new(new(0xFFBFE3FF), new(0xFFEAF4FF)),
        treasure = new(new(0xFFFFD978), new(0xFFFFF3D9));

    private readonly Node heapSpace;
    private readonly Icon heap;

    /// <summary>The extra height, with which the heap is a little larger.</summary>
    public float ExtraHeight
    {
        set
        {
            float size = MathF.Min(270 + value / 3, 300);
            heapSpace.Height = 214 + value;
            heap.Width = size;
            heap.Height = size;
            heap.Offset = new(0, size * .15f);
        }
    }

    /// <param name="rewards">What the pack contains, with the coins first.</param>
    /// <param name="isBest">True if this pack has the most coins for the money.</param>
    /// <param name="areFirst">True if the packs come first in the shop. The best one then has the warm button.</param>
    public ShopBundleItem(List<Reward> rewards, string price, bool isBest, bool areFirst, int bonusPercent, Action buy)
    {
        var coins = rewards[0];
        heap = new Icon(GameConstants.GetIconFor(coins.type, coins.amount)) { Anchor = Place.Bottom };
        Width = 284;
        Radius = 48;
        Fill = isBest ? treasure : sky;
        Layout = Layout.Column(10);
        Padding = new(16, 14, 16, 16);
        Children =
        [
            heapSpace = new Node { Width = 252, Children = [heap] },
            new GiftLabel(Numbers.Format(coins.amount), 60) { Width = 252 },
            new BuyButton(price, buy)
            {
                Name = "buy", Width = 248, Height = 112, Radius = 44, Padding = new(16, 0, 16, 14),
                Tone = isBest && areFirst ? Tone.Warm : Tone.Green, buttonText = { FontSize = 54 },
            },
        ];
        ExtraHeight = 0;
        SetOnClickEvent(buy);
        foreach (var extraReward in rewards.Skip(1))
            Add(new SmallGift(extraReward, 90, 34)
            {
                IgnoresLayout = true, Anchor = Place.TopRight, Offset = new(-4, 26),
            });
        if (bonusPercent > 0)
            Add(new Badge($"{bonusPercent}%", Palette.Leaf) { Anchor = Place.BottomRight, Offset = new(-74, -242) });
    }
}
