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
    private Node[] MakeLargeContent(CardColours livery, float high)
    {
        var seen = ShownRewards;
        int behind = seen.Count > 3 ? seen.Count / 2 : 0;            // the number of rewards in a second row
        int rows = behind > 0 ? 2 : 1;
        var colour = livery.Tone.Face.First;
        float front = high - TableFrontHeight;
        float maxWidth = innerWidth / Math.Max(1, seen.Count - behind) - Gap;
        float maxHeight = (front - HeaderHeight) / rows;
        float size = MathF.Min(MathF.Min(MaxRewardSize, maxWidth), maxHeight / RewardAspect);
        buyButton.Width = innerWidth;
        buyButton.Height = 164;
        buyButton.Radius = 64;
        buyButton.buttonText.FontSize = 88;
        buyButton.Anchor = Place.Bottom;
        buyButton.Offset = new(0, -28);
        return
        [
            new PictureWindow(high,
            [
                new CellWall(colour, livery.Lip),
                new Halo(innerWidth) { IsSteady = true, Anchor = Place.Top,
                    Offset = new(0, front - size * .55f - innerWidth / 2) },
                .. When(Offer.description == "", () => new Bunting(BuntingTop, 1)),
                new Tablecloth(colour, front - size * (rows - .5f), front),
                .. When(behind > 0, () => MakeRewardRow(seen[..behind], size, front - size * RewardAspect)),
                MakeRewardRow(seen[behind..], size, front - 6),
            ]) { Width = Length.Fill, StaysSmall = true },
            new Label(PurchaseController.GetProductName(Offer.productId))
            {
                Anchor = Place.Top, Offset = new(0, 22), Width = innerWidth, FontSize = 96, Weight = 800,
                Color = Palette.Paper, OutlineColor = OutlineOf(livery), OutlineWidth = 12,
            },
            new Node
            {
                Anchor = Place.Top, Offset = new(0, BuntingTop + 14), Layout = Layout.Column(12),
                Children =
                [
                    .. When(Offer.description != "", () => new Label(Offer.description)
                    {
                        Width = innerWidth, FontSize = 44, MaxLines = 0, Weight = 800, Color = Palette.Paper,
                        OutlineColor = OutlineOf(livery), OutlineWidth = 8,
                    }),
                    .. When(ends != null, () => new TimePill(new TimeLeft(ends!.Value)) { Fill = Palette.Glass }),
                ],
            },
        ];
    }

    private Node MakeRewardRow(List<Reward> row, float size, float front) => new()
    {
        Anchor = Place.Top, Pivot = Place.Bottom, Offset = new(0, front), Layout = Layout.Row(Gap),
        Children = row.Count == 0 ? [new Icon(Offer.liveEvent?.Icon ?? "", size)]
            : [.. row.Select(reward => new SmallGift(reward, size))],
    };
}
