namespace Zimoweave;

/// <summary>
/// The card that opens when a booster has run out during a level. It sells more of the booster in two bundles.
/// </summary>
public sealed class BoosterRefillCard : OfferCard
{
    public BoosterRefillCard(string title, Consumable booster, Bundle smallBundle, Bundle largeBundle)
        : base(BoosterBackdrop.ColoursOf(booster), title,
            [
                StackLayers(new BoosterBackdrop(booster),
                    PictureWindow.MakeMiddle(Length.Fill, MakeBoosterPicture(booster)),
                    new Tablecloth(BoosterBackdrop.ClothColour(booster), 520)),
                .. MakeBundle(smallBundle, 212, 176, Tone.Green), .. MakeBundle(largeBundle, 628, 180, Tone.Warm),
            ], null) { }

    /// <summary>Lays the things of a bundle on one sheet of paper, with the price below.</summary>
    private static IEnumerable<Node> MakeBundle(Bundle bundle, float x, float size, Tone tone) =>
    [
        new PicturePart(x, GiftTable.FrontEdge, Light.Noon, c =>
        {
            using var sheet = RoundRect(-198, -202, 396, 446, 48);
            c.Blur(sheet.Moved(0, 10), 12, Light.Noon.Shade.Fade(.35f));
            c.Shape(sheet, tone == Tone.Warm ? Palette.Cream : Palette.Paper, 9, fall: .2f);
        }),
        .. bundle.Rewards.Select((reward, i) => new OfferGift(reward, size, unit: "x")
        {
            Anchor = Place.TopLeft, Pivot = Place.Bottom,
            Offset = V(x + (i - (bundle.Rewards.Count - 1) / 2f) * size,
                GiftTable.FrontEdge + OfferGift.LabelHeight - 18),
        }),
        new BuyButton(bundle.Price, bundle.Buy)
        {
            Name = "buy", Width = 350, Height = 130, Tone = tone,
            Anchor = Place.TopLeft, Pivot = Place.Top, Offset = V(x, GiftTable.FrontEdge + OfferGift.LabelHeight + 20),
        },
    ];

    /// <summary>Returns the booster's picture, which moves as if it were at work.</summary>
    private static PicturePart MakeBoosterPicture(Consumable booster) => booster switch
    {
        Consumable.BoosterRocket => MakeTool("rocket", 420, 262, Moves.Bob(16, 3)),
        Consumable.BoosterPaint => MakeTool("paint-roller", 420, 300,
            t => new(V(150 * MathF.Sin(t * 1.1f), 0))),
        _ => MakeTool("shovel", 420, 292,
            t => new(V(-14, 14) * MathF.Max(0, MathF.Sin(t * 2.2f)), .07f * MathF.Sin(t * 2.2f))),
    };

    private static PicturePart MakeTool(string icon, float x, float y, Motion move) =>
        new(x, y, Light.Noon, c => c.Icon(icon, 0, 172, 344, shadow: 0), move);
}
