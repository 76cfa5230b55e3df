namespace Zimoweave;

/// <summary>
/// The card of an offer: a large picture of what the player gets, the price, and how long the offer lasts, at the same
/// places in every offer. The caller passes the button that takes the price.
/// </summary>
public class OfferCard : Card
{
    public const float PictureHeight = 820;
    private const float PaymentHeight = 168, Gap = 26;
    private const float CardWidth = 940, TitleWidth = 720;
    /// <summary>The widths of the card and of its title while the picture is beside the card.</summary>
    private const float NarrowWidth = 720, NarrowTitleWidth = 560;

    public readonly Ribbon Ribbon;
    /// <summary>True if the card also shows what it sells, and not only the price.</summary>
    private readonly bool showsGoods;
    /// <summary>Stands on the card beside its picture if there is more than one price.</summary>
    private readonly Zimo? zimo;

    /// <param name="scene">The picture, from back to front. The first node is the background.</param>
    /// <param name="saves">How much the player saves, for a star at the corner: "-40%".</param>
    /// <param name="time">Shows how long the offer lasts.</param>
    /// <param name="pay">The button that takes the price. Null: the prices are in the picture, which then gets this
    /// room, too.</param>
    /// <param name="leaningOut">The thing that sticks out of the picture, if there is no star.</param>
    /// <param name="pictureHeight">Less than usual if the card also shows what it sells. The card then keeps its full
    /// width beside the picture.</param>
    public OfferCard(CardColours cardColours, string title, Node[] scene, Node? pay, string saves = "",
        Label? time = null, Node? leaningOut = null, float pictureHeight = PictureHeight)
    {
        Width = CardWidth;
        Padding = new(50, 124, 50, 40);
        Layout = Layout.Column(Gap);
        Thickness = 18;
        showsGoods = pictureHeight < PictureHeight;
        if (pay == null || showsGoods) zimo = MakeZimo();
        Ribbon = new Ribbon(title);
        Children =
        [
            new PictureWindow(pay == null ? PictureHeight + Gap + PaymentHeight : pictureHeight, scene)
            {
                ContentAnchor = Place.Top, NeedsFullWidth = true,
                LeaningOut = saves == "" ? leaningOut : new PaperStar(saves)
                {
                    Anchor = Place.TopRight, Offset = new(46, 66),
                },
            },
            .. When(pay != null, () => pay!),
            .. When(time != null, () => new TimeTag(time!)),
            .. When(zimo != null, () => zimo!),
            Ribbon, RoundButton.Close(() => Up<PopupBase>()?.Close()),
        ];
        CardColours = cardColours;
    }

    private static Zimo MakeZimo()
    {
        var zimo = new Zimo(400) { IgnoresLayout = true, Anchor = Place.Top, Pivot = Zimo.Feet, Offset = new(0, -54) };
        zimo.Play(ZimoAct.EnterLevel);
        return zimo;
    }

    /// <summary>Combines several layers into one background. Each layer fills all of it.</summary>
    protected static Node StackLayers(params Node[] layers) =>
        new() { Size = Length.Fill, Children = layers };

    /// <summary>False if Zimo mustn't stand on the card, for example because the picture already shows Zimo.</summary>
    protected virtual bool HasZimo => true;

    /// <summary>Makes the card slim beside its picture, so that the picture has more room.</summary>
    internal override void Fit()
    {
        bool isWide = App.Current.IsWide(), isSlim = isWide && !showsGoods;
        zimo?.Active = isWide && HasZimo;
        Width = isSlim ? NarrowWidth : CardWidth;
        Ribbon.Width = isSlim ? NarrowTitleWidth : TitleWidth;
        base.Fit();
    }

    protected override void ApplyColours()
    {
        base.ApplyColours();
        Ribbon?.Tone = CardColours.Tone;
    }

    protected override void OnEnter() => Up<PopupBase>()?.popuper.veilColour = CardColours.Veil;
}
