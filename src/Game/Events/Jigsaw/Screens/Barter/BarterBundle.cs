/*
 * Builds a row that shows the packs of a bundle, the new pieces they guarantee, the price and any
 * discount, and starts the purchase when the button is pressed. The contents are worked out once,
 * in the constructor, from the bundle's rewards and the pack settings of the running event. The
 * event data, the rewards and the product id must therefore be present before a bundle is made.
 */
using static Zimoweave.JigsawEventController;

namespace Zimoweave;

/// <summary>Sells a bundle of packs for real money.</summary>
public sealed class BarterBundle : Box
{
    private readonly BarterCornerBundleData data;
    private readonly PopupBase parentPopup;

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    public BarterBundle(BarterCornerBundleData data, PopupBase parentPopup)
    {
        // Must be set before the children are built, because CountPacks and GuaranteedPieces read
        // it.
        this.data = data;
        this.parentPopup = parentPopup;
        Width = Length.Fill;
        Radius = 52;
        Fill = Palette.Cream;
        Padding = new(22, 20, 34, 22);
        Layout = Layout.Row(12);
        Children =
        [
            new Node
            {
                Width = Length.Fill, Layout = Layout.Column(8), Children =
                [
                    new Node
                    {
                        // Goes through the known pack kinds rather than the rewards, so a kind has
                        // one entry at most, and rewards that are not packs are not shown.
                        Layout = Layout.Row(12),
                        Children = [.. PackKinds.Where(kind => CountPacks(kind) > 0)
                            .Select(kind => new OfferItemUI(new(kind, CountPacks(kind)), "{0}x", width: 146))],
                    },
                    .. When(GuaranteedPieces > 0,
                        () => new Label(BarterItem.GetGuarantee(GuaranteedPieces, "min_new_pieces", "NUMBER1"))
                            { FontSize = 38, Width = 490, Colour = Palette.Soft }),
                ],
            },
            new BuyButton(PurchaseController.Instance.GetDisplayPrice(data.productId!), PurchaseProduct)
            {
                Name = "bundle", Width = 280, Height = 130, Radius = 48, Tone = Tone.Green,
                Padding = new(20, 0, 20, 16), buttonText = { FontSize = 56 },
            },
            .. When(data.discountPercent > 0, () => new PaperStar($"{data.discountPercent}%\n{Text.Misc("_Sale")}")
            {
                IgnoresLayout = true, Anchor = Place.TopRight, Pivot = Place.Center, Offset = new(-14, 14),
                Scale = .75f,
            }),
        ];
    }

    /// <summary>
    /// Adds up repeated rewards of a kind: amounts of 2 and 3 give 5, and a kind that is absent
    /// gives 0.
    /// </summary>
    private int CountPacks(Consumable kind) =>
        data.rewards!.Where(reward => reward.type == kind).Sum(reward => reward.amount);

    /// <summary>The number of new pieces that are certain to be in the bundle.</summary>
    private int GuaranteedPieces => PackKinds.Sum(kind =>
        CountPacks(kind) * (Jigsaw.EventData!.packs.GetValueOrDefault(kind)?.newPieces ?? 0));

    /// <summary>
    /// The rewards handed over are the same list from which the packs on display are counted.
    /// </summary>
    private void PurchaseProduct() => PurchaseManager.PurchaseProduct(data.productId!, "popup_barter_corner",
        "barter_shop", "", Jigsaw.EventData!.Version, parentPopup, productDescription: "jigsaw_season_bundle",
        segmentationIndex: EventsManager.GetCurrentPlayerSegment(0), rewards: data.rewards, staysOnFailure: true);
}
