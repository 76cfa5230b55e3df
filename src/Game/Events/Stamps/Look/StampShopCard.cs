namespace Zimoweave;

/// <summary>The popup's card for the stamp event: a shop counter with the stamp card on it.</summary>
public sealed class StampShopCard : OfferCard
{
    private static readonly Color lilac = new(0xFFB46BE0);
    public static readonly CardColours LilacColours = CardColours.From(lilac);

    private readonly Node cardHolder;
    private readonly GiftLabel giftLabel;

    /// <param name="caption">The text that tells which booster gives a stamp.</param>
    public StampShopCard(string title, string caption, StampCard card, Node playButton, Label timeLabel)
        : this(title, new Node { Anchor = Place.TopLeft, Pivot = Place.Center, Offset = V(420, 498) },
            new GiftLabel(caption) { Anchor = Place.Bottom, Offset = V(0, -16) }, playButton, timeLabel) =>
        cardHolder.Add(card);

    private StampShopCard(string title, Node cardHolder, GiftLabel giftLabel, Node playButton, Label timeLabel)
        : base(LilacColours, title,
            [StackLayers(new ShopCounter(), new Tablecloth(lilac, 440, 742)), cardHolder, giftLabel],
            playButton, time: timeLabel)
    {
        this.cardHolder = cardHolder;
        this.giftLabel = giftLabel;
    }

    public StampCard Card => (StampCard)cardHolder.Children[^1];
    /// <summary>False hides the text that tells which booster gives a stamp.</summary>
    public bool ShowsCaption { set => giftLabel.Active = value; }

    /// <summary>
    /// Slides the full card out to the left, and the next one in from the right. They pass the edges of the picture,
    /// which fills a wide screen.
    /// </summary>
    public Steps ReplaceCard(StampCard nextCard, string caption)
    {
        const float gap = 100;
        using var fast = new FastForward(this);
        var fullCard = Card;
        var picture = cardHolder.Up<PictureWindow>()!;
        float left = cardHolder.ToLocal(picture.ToScreen(default)).X - StampCard.FullWidth - gap;
        float right = cardHolder.ToLocal(picture.ToScreen(picture.ActualSize)).X + gap;
        cardHolder.Add(nextCard);
        giftLabel.Caption = caption;
        fullCard.Tween(.4f, t => fullCard.Translation = V(left * t, 0), Ease.In);
        yield return nextCard.Tween(.6f, t => nextCard.Translation = V(right * (1 - t), 0), Ease.Back(.8f), .15f);
        fullCard.Remove();
    }

    private sealed class ShopCounter : Panorama
    {
        protected override void PaintPart(ClayPen clay)
        {
            clay.Gradient(RoundRect(0, 0, PartWidth, 600), new(0xFFE9C9FA), new(0xFFFFE9DC));
            clay.Shape(RoundRect(40, 252, 760, 20, 8), new(0xFFD99A5E), 6);
            string[] wares = ["jar", "teapot", "cupcake", "hot-beverage", "potted-plant", "honey-pot"];
            foreach (var (i, icon) in wares.Index()) clay.Icon(icon, 110 + i * 124, 256, 96, shadow: 22);
            clay.Awning(-60, -40, PartWidth + 120, 150, new(0xFFB46BE0), Palette.Paper);
        }
    }
}
