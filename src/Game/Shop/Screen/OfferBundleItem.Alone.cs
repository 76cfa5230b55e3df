namespace Zimoweave;

// The look of the banner when its offer is the only one beside the packs: it fills a whole column.
public sealed partial class OfferBundleItem
{
    private const float MaxRewardSize = 420, TableFrontHeight = 232, BuntingTop = 130;
    /// <summary>The space for name, time and flags at the top, and how much taller than wide a reward is.</summary>
    private const float HeaderHeight = 330, RewardAspect = 1.14f;

    /// <summary>
    /// Returns the content of the banner: the name, the rewards as large as possible, and the price below.
    /// </summary>
    private Node[] MakeLargeContent(CardColours colours, float height)
    {
        var rewards = ShownRewards;
        int backRowCount = rewards.Count > 3 ? rewards.Count / 2 : 0;  // more than three stand in two rows
        int rowCount = backRowCount > 0 ? 2 : 1;
        var clothColour = colours.Tone.Face.FirstColour;
        float tableEdge = height - TableFrontHeight;
        float maxWidth = innerWidth / Math.Max(1, rewards.Count - backRowCount) - Gap;
        float maxHeight = (tableEdge - HeaderHeight) / rowCount;
        float rewardSize = MathF.Min(MathF.Min(MaxRewardSize, maxWidth), maxHeight / RewardAspect);
        buyButton.Width = innerWidth;
        buyButton.Height = 164;
        buyButton.Radius = 64;
        buyButton.buttonText.FontSize = 88;
        buyButton.Anchor = Place.Bottom;
        buyButton.Offset = new(0, -28);
        return
        [
            new PictureWindow(height,
            [
                new CellWall(clothColour, colours.Lip),
                new Halo(innerWidth)
                {
                    IsSteady = true, Anchor = Place.Top,
                    Offset = new(0, tableEdge - rewardSize * .55f - innerWidth / 2),
                },
                .. When(Offer.description == "", () => new Bunting(BuntingTop)),
                new Tablecloth(clothColour, tableEdge - rewardSize * (rowCount - .5f), tableEdge),
                .. When(backRowCount > 0, () =>
                    MakeRewardRow(rewards[..backRowCount], rewardSize, tableEdge - rewardSize * RewardAspect)),
                MakeRewardRow(rewards[backRowCount..], rewardSize, tableEdge - 6),
            ]) { Width = Length.Fill, StaysSmall = true },
            new Label(PurchaseController.GetProductName(Offer.productId))
            {
                Anchor = Place.Top, Offset = new(0, 22), Width = innerWidth, FontSize = 96, Weight = 800,
                Colour = Palette.Paper, OutlineColour = GetOutlineColour(colours), OutlineWidth = 12,
            },
            new Node
            {
                Anchor = Place.Top, Offset = new(0, BuntingTop + 14), Layout = Layout.Column(12),
                Children =
                [
                    .. When(Offer.description != "", () => new Label(Offer.description)
                    {
                        Width = innerWidth, FontSize = 44, MaxLines = 0, Weight = 800, Colour = Palette.Paper,
                        OutlineColour = GetOutlineColour(colours), OutlineWidth = 8,
                    }),
                    .. When(endTime != null, () => new TimePill(new TimeLeft(endTime!.Value)) { Fill = Palette.Glass }),
                ],
            },
        ];
    }

    private Node MakeRewardRow(List<Reward> rewards, float size, float bottom) => new()
    {
        Anchor = Place.Top, Pivot = Place.Bottom, Offset = new(0, bottom), Layout = Layout.Row(Gap),
        Children = rewards.Count == 0 ? [new Icon(Offer.liveEvent?.Icon ?? "", size)]
            : [.. rewards.Select(reward => new SmallGift(reward, size * .84f, size * .3f))],
    };
}
