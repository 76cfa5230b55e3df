using Topten.RichTextKit;

namespace Zimoweave;

/// <summary>
/// The banner of an offer in the shop: a small table in the offer's colours, with the rewards on it. Free rewards stand
/// in front.
/// </summary>
public sealed partial class OfferBundleItem : Node
{
    private const float RowHeight = 150, Gap = 10, SideMargins = 56, OneRowHeight = 250;
    private const float PriceButtonWidth = 248, TextButtonWidth = 310, ButtonHeight = 112;
    /// <summary>How far a message sticks out above the button.</summary>
    private const float MessageOverhang = 64;
    /// <summary>
    /// With so much extra height, the rewards stand above the button instead of beside it. Narrow banners always need
    /// this.
    /// </summary>
    public const float RoomyHeight = 160;
    /// <summary>With so much extra height, the offer fills a whole column.</summary>
    private const float FullColumnHeight = 300;
    /// <summary>
    /// Banners narrower than the first value need a second line of text, which makes the rewards smaller by the second
    /// value.
    /// </summary>
    private const float OneLineWidth = 800, SecondLineHeight = 46;
    private const int MaxInRow = 4;
    /// <summary>The scale of the time display.</summary>
    private const float TimeScale = .8f;
    private readonly BigButton buyButton;
    /// <summary>The extra height of each row of rewards.</summary>
    private readonly float extraRowHeight;
    /// <summary>The width between the side margins.</summary>
    private readonly float innerWidth;
    private readonly bool isRoomy;
    /// <summary>
    /// When the offer ends. The time is fixed here, because the next offer may begin while the shop is open. Null if
    /// the end is too far away to be shown.
    /// </summary>
    private readonly DateTime? endTime;

    public readonly ShopOffer Offer;
    public Tone Tone { set => buyButton.Tone = value; }

    /// <param name="extraHeight">The extra height, with which everything on the banner is larger.</param>
    public OfferBundleItem(ShopOffer offer, ShopPopup shop, float width, float extraHeight)
    {
        Offer = offer;
        isRoomy = extraHeight >= RoomyHeight;
        innerWidth = width - SideMargins;
        if (offer.liveEvent?.RemainingTime is { } remainingTime && remainingTime < TimeLeft.MaxShown)
            endTime = Util.DateUtcNow + remainingTime;
        bool isAlone = extraHeight > FullColumnHeight && offer.freeRewards.Count == 0;
        var colours = offer.liveEvent?.CardColours ?? CardColours.Standard;
        var rows = GetRows();
        float height = GetHeight(offer) + extraHeight;
        float heightForRows = height;
        if (isRoomy) heightForRows -= offer.message == "" ? ButtonHeight : ButtonHeight + MessageOverhang;
        extraRowHeight = (heightForRows - OneRowHeight - RowHeight * (rows.Count - 1)) / rows.Count;
        Width = Length.Fill;
        Height = height;
        buyButton = new BuyButton(offer.button ?? PurchaseController.Instance.GetDisplayPrice(offer.productId),
            () => SellOrOpenPopup(shop))
        {
            Name = "buy offer", Width = ButtonWidth, Height = ButtonHeight, Radius = 44, Padding = new(16, 0, 16, 14),
            Anchor = Place.BottomRight, Offset = new(-24, -16), Tone = Tone.Green, buttonText = { FontSize = 56 },
        };
        Children = [.. isAlone ? MakeLargeContent(colours, height) : MakeContent(colours, height, rows), buyButton];
        if (offer.message != "")
            buyButton.Add(new Badge(offer.message) { Anchor = Place.Top, Offset = new(0, -18), Touchable = true });
    }

    private Node[] MakeContent(CardColours colours, float height, List<List<Reward>> rows)
    {
        var timeCorner = isRoomy ? Place.BottomLeft : Place.TopRight;
        return
        [
            new PictureWindow(height,
            [
                new CellWall(colours.Tone.Face.FirstColour, colours.Lip),
                new Tablecloth(colours.Tone.Face.FirstColour, GetRowBottom(0) - 74, height - 42),
                .. rows.Select((row, i) => MakeRow(row, i, isLast: i == rows.Count - 1)),
            ]) { Width = Length.Fill, StaysSmall = true },
            new Label(PurchaseController.GetProductName(Offer.productId))
            {
                Anchor = Place.TopLeft, Offset = new(32, 18), Width = isRoomy ? innerWidth : 560,
                Align = TextAlignment.Left, FontSize = 54, Weight = 800, Colour = Palette.Paper,
                OutlineColour = GetOutlineColour(colours), OutlineWidth = 8,
            },
            .. When(Offer.description != "", () => new Label(Offer.description)
            {
                Anchor = Place.TopLeft, Offset = new(isRoomy ? 34 : 172, 92), Width = isRoomy ? innerWidth : 360,
                Align = TextAlignment.Left, FontSize = 36, MaxLines = 0, Weight = 800, Colour = Palette.Paper,
                OutlineColour = GetOutlineColour(colours), OutlineWidth = 7,
            }),
            .. When(endTime != null, () => new Node  // leaves enough space for the button
            {
                Anchor = timeCorner, Origin = timeCorner, Offset = isRoomy ? new(22, -42) : new(-22, 14),
                Scale = TimeScale,
                Width = isRoomy ? (innerWidth - ButtonWidth) / TimeScale : Length.Fit,
                Children = [new TimePill(new TimeLeft(endTime!.Value)) { Anchor = Place.Left, Fill = Palette.Glass }],
            }),
        ];
    }

    private static Color GetOutlineColour(CardColours colours) => colours.Tone.Rim.Mix(Palette.Ink, .35f);

    private float ButtonWidth => isRoomy || Offer.button == null ? PriceButtonWidth : TextButtonWidth;

    public static float GetHeight(ShopOffer offer) =>
        offer.freeRewards.Count > 0 || offer.rewards.Count > MaxInRow ? OneRowHeight + RowHeight : OneRowHeight;

    private List<Reward> ShownRewards => Offer.rewards.Count > 0 ? Offer.rewards : Offer.promisedRewards;

    /// <summary>
    /// Returns the rewards in one or two rows, from back to front. If there are none, the row is empty, and the event's
    /// icon is shown there.
    /// </summary>
    private List<List<Reward>> GetRows()
    {
        if (Offer.freeRewards.Count > 0) return [Offer.rewards, Offer.freeRewards];
        return ShownRewards.Count <= MaxInRow ? [ShownRewards] : [ShownRewards[..^MaxInRow], ShownRewards[^MaxInRow..]];
    }

    /// <summary>Returns the height at which the rewards of a row stand.</summary>
    private float GetRowBottom(int row) => OneRowHeight - 20 + RowHeight * row + extraRowHeight * (row + 1);

    private Node MakeRow(List<Reward> rewards, int index, bool isLast)
    {
        float availableWidth = isLast && !isRoomy ? innerWidth - ButtonWidth : innerWidth;
        float rewardSize = MathF.Min(124 + .8f * extraRowHeight, availableWidth / rewards.Count - Gap);
        if (isRoomy && innerWidth < OneLineWidth && Offer.description != "") rewardSize -= SecondLineHeight;
        string freeText = Text.Misc("free").ToUpperInvariant();
        bool isOverLast = isRoomy || rewards.Count > MaxInRow;
        return new()
        {
            Anchor = isRoomy ? Place.Top : Place.TopLeft, Pivot = isRoomy ? Place.Bottom : Place.BottomLeft,
            Offset = new(isRoomy ? 0 : 28, GetRowBottom(index)), Layout = Layout.Row(2 * Gap),
            Children =
            [
                .. rewards.Select(reward => new SmallGift(reward, rewardSize * .84f, rewardSize * .3f)),
                .. When(rewards.Count == 0, () => new Icon(Offer.liveEvent?.Icon ?? "", rewardSize)),
                .. When(isLast && Offer.freeRewards.Count > 0, () => new Badge(freeText, Palette.Leaf)
                {
                    // Beside the free rewards, or, if there is no space, over the last of them.
                    Pivot = isOverLast ? new(1, .7f) : Place.TopLeft,
                    Offset = isOverLast ? new(16, 0) : new(-4, rewards.Count < MaxInRow ? 4 : -40),
                }),
            ],
        };
    }

    /// <summary>
    /// Disables the button when the welcome pack or the season pass ends while the shop is open. Other offers can still
    /// be bought then.
    /// </summary>
    protected override void OnShow()
    {
        if (Offer.liveEvent?.Name is EventName.WelcomePack or EventName.SeasonPass && endTime is { } end)
            CountDownTo(end, () => buyButton.IsEnabled = false, clock: () => Util.DateUtcNow);
    }

    private void SellOrOpenPopup(ShopPopup shop)
    {
        if (Offer.popup == PopupType.None)
            PurchaseManager.Sell(Offer with { productDescription = Offer.nameInShop }, "shop_banner", "shop_popup",
                shop, "purchase_shop_");
        else
        {
            PopupManager.Instance.ShowPopupLaterImmediately(
                Offer.popup, "shop", popupInfo: Offer.liveEvent?.OpenReason);
            shop.Close();
        }
    }
}
