using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>The banner of an offer: what it is, how long it lasts, what is in it, and its price.</summary>
public sealed class OfferBundleItem : Box
{
    private readonly BigButton buyButton;

    public readonly ShopOffer Offer;
    public Tone Tone { set => buyButton.Tone = value; }

    public OfferBundleItem(ShopOffer offer, ShopPopup shop)
    {
        Offer = offer;
        (Width, Radius, Fill) = (Length.Fill, 48, Palette.Cream);
        (Padding, Layout) = (new(28, 18, 28, 22), Layout.Column(16));
        string words = offer.button ?? PurchaseController.Instance.GetDisplayPrice(offer.productId);
        buyButton = new BigButton(words, () => Tap(shop))
        {
            Name = "buy offer", Width = 250, Height = offer.message == "" ? 132 : 104, Radius = 48,
            Padding = new(16, 0, 16, 14),
            buttonText = { FontSize = 58 },
        };
        Children =
        [
            new Node
            {
                Width = Length.Fill, Layout = Layout.Row(16),
                Children =
                [
                    .. When(offer.runs != null, () => new Icon(offer.runs!.Icon, 92) { Turn = -.12f }),
                    new Label(PurchaseController.GetProductName(offer.productId))
                        { Width = Length.Fill, Align = TextAlignment.Left, FontSize = 58, Weight = 800 },
                    .. When(offer.runs != null, () => new Icon("alarm-clock", 52)),
                    .. When(offer.runs != null,
                        () => new TimeLeft(offer.runs!) { FontSize = 44, Color = Palette.Soft }),
                ],
            },
            new Node
            {
                Width = Length.Fill, Layout = Layout.Row(18),
                Children =
                [
                    new Node
                    {
                        Width = Length.Fill,
                        Children =
                        [
                            new Node { Anchor = Place.Left, Layout = Layout.Column(54), Children = [.. Rows()] },
                        ],
                    },
                    new Node
                    {
                        Layout = Layout.Column(0),
                        Children =
                        [
                            .. When(offer.message != "", () => new Badge(offer.message)
                            {
                                Loose = false, Offset = default, Anchor = Place.Center,
                            }),
                            buyButton,
                        ],
                    },
                ],
            },
        ];
    }

    private IEnumerable<Node> Rows()
    {
        yield return Tiles(Offer.rewards);
        if (Offer.free.Count == 0) yield break;
        var free = Tiles(Offer.free);
        free.Add(new Badge(Text.Misc("free"), Palette.Leaf) { Anchor = Place.Top, Offset = new(0, -26) });
        yield return free;

        static TileRows Tiles(List<Reward> rewards) =>
            new(rewards.Select(reward => new OfferItemUI(reward)), gap: 12) { Anchor = Place.Left };
    }

    /// <summary>One that ends while the shop is open can still be seen.</summary>
    protected override void OnShow()
    {
        if (Offer.runs is { } runs) Until(runs.Ends, () => buyButton.Interactable = false);
    }

    private void Tap(ShopPopup shop)
    {
        if (Offer.opens == PopupType.None)
            PurchaseManager.Sell(Offer, "shop_banner", "shop_popup", shop, "purchase_shop_");
        else
        {
            PopupManager.Instance.ShowPopupLaterImmediately(Offer.opens, "shop");
            shop.Close();
        }
    }
}
