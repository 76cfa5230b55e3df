using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>
/// The banner of an offer: a small table in its colours, on which lies what is in it. What comes free stands in front.
/// </summary>
public sealed class OfferBundleItem : Node
{
    private const float Step = 150, Gap = 10, Room = 580, Head = 250, Price = 248, Words = 310;
    /// <summary>So much taller the things lie above the button, over the whole width.</summary>
    private const float MuchTaller = 300, WholeRoom = 832;
    private const int Most = 4;
    private readonly BigButton buyButton;
    /// <summary>Where the table's first row ends, how large a thing on it is, and how wide all are.</summary>
    private readonly float edge, gift, room;

    public readonly ShopOffer Offer;
    public Tone Tone { set => buyButton.Tone = value; }

    /// <param name="taller">Than it has to be: then all on it is larger, too.</param>
    public OfferBundleItem(ShopOffer offer, ShopPopup shop, float taller)
    {
        bool isAbove = taller > MuchTaller && HighOf(offer) == Head;
        (Offer, edge, gift) = (offer, Head + taller - 42 - (isAbove ? Step : 0), 124 + taller / 2);
        room = isAbove ? WholeRoom : Room + Price - ButtonWide;
        var (livery, rows, high) = (offer.runs?.Livery ?? Livery.Usual, Rows(), HighOf(offer) + taller);
        (Width, Height) = (Length.Fill, high);
        Children =
        [
            new PictureWindow(high,
            [
                new CellWall(livery.Tone.Face.First, livery.Lip),
                new Cloth(livery.Tone.Face.First, edge - 52, high - 42),
                .. rows.SelectMany(Laid),
            ]) { Width = Length.Fill, StaysSmall = true },
            new Label(PurchaseController.GetProductName(offer.productId))
            {
                Anchor = Place.TopLeft, Offset = new(32, 18), Width = 560, Align = TextAlignment.Left, FontSize = 54,
                Weight = 800, Color = Palette.Paper, Outline = livery.Tone.Rim.Mix(Palette.Ink, .35f),
                OutlineWidth = 8,
            },
            .. When(Lasts is { }, () => new TimePill(offer.runs!)
            {
                Anchor = Place.TopRight, Offset = new(-22, 14), Scale = .8f, Origin = Place.TopRight,
                Fill = Palette.Glass,
            }),
            buyButton = new BigButton(offer.button ?? PurchaseController.Instance.GetDisplayPrice(offer.productId),
                () => Tap(shop))
            {
                Name = "buy offer", Width = ButtonWide, Height = 112, Radius = 44,
                Padding = new(16, 0, 16, 14), Anchor = Place.BottomRight, Offset = new(-24, -16), Tone = Tone.Green,
                buttonText = { FontSize = 56 },
            },
        ];
        if (offer.message != "") buyButton.Add(new Badge(offer.message) { Anchor = Place.Top, Offset = new(0, -18) });
    }

    private float ButtonWide => Offer.button == null ? Price : Words;

    public static float HighOf(ShopOffer offer) =>
        offer.free.Count > 0 || offer.rewards.Count > Most ? Head + Step : Head;

    /// <summary>Of many things the first stand behind; what only leads elsewhere shows its sign.</summary>
    private List<Node[]> Rows()
    {
        if (Offer.free.Count > 0) return [Gifts(Offer.rewards), Gifts(Offer.free)];
        if (Offer.rewards.Count > Most)
            return [Gifts(Offer.rewards[..^Most]), Gifts(Offer.rewards[^Most..])];
        var seen = Offer.rewards.Count > 0 ? Offer.rewards : Offer.promises;
        return [seen.Count > 0 ? Gifts(seen) : [new Icon(Offer.runs?.Icon ?? "", gift)]];

        Node[] Gifts(List<Reward> all) =>
            [.. all.Select(one => new SmallGift(one, MathF.Min(gift, room / all.Count - Gap)))];
    }

    private IEnumerable<Node> Laid(Node[] row, int i)
    {
        float front = edge + Step * i;
        yield return new Node
        {
            Anchor = Place.TopLeft, Pivot = Place.BottomLeft, Offset = new(28, front + 22), Layout = Layout.Row(Gap),
            Children = row,
        };
        if (i > 0 && Offer.free.Count > 0)
            yield return new Badge(Text.Misc("free"), Palette.Leaf)
                { Anchor = Place.TopLeft, Offset = new(100 + Offer.rewards.Count * (gift + Gap), front - 34 - gift) };
    }

    /// <summary>One that ends while the shop is open can still be seen.</summary>
    protected override void OnShow()
    {
        if (Lasts is { } left) Until(App.Current.UtcNow + left, () => buyButton.Interactable = false);
    }

    private TimeSpan? Lasts => Offer.runs?.Left is { } left && left < TimeLeft.Longest ? left : null;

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
