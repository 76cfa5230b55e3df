namespace Zimoweave;

/// <summary>
/// An offer: one large picture of what one gets, the price, and how long it lasts, at the same places in every offer.
/// What takes the price is given to it.
/// </summary>
public class OfferCard : Card
{
    public const float Tall = 820;
    private const float PayHigh = 168, Gap = 26;
    /// <summary>In a card that holds the picture, and in one that stands beside it.</summary>
    private const float Wide = 940, Slim = 720, Title = 720, SlimTitle = 560;

    public readonly Ribbon Ribbon;
    /// <summary>Beside prices that hang in the picture the card is all but empty: Zimo stands on it.</summary>
    private Zimo? zimo;

    /// <param name="scene">What lies in the window, from back to front: the place first.</param>
    /// <param name="saves">Said by a star on the corner: "-40%".</param>
    /// <param name="time">How long it lasts.</param>
    /// <param name="pay">Without one, prices hang in the picture, which then takes that place, too.</param>
    public OfferCard(Livery livery, string title, Node[] scene, Node? pay, string saves = "", Label? time = null,
        Node? breaksOut = null)
    {
        (Width, Padding, Layout, Thick) = (Wide, new(50, 124, 50, 40), Layout.Column(Gap), 18);
        Children =
        [
            new PictureWindow(pay == null ? Tall + Gap + PayHigh : Tall, scene)
            {
                Keeps = Place.Top,
                Out = saves == "" ? breaksOut : new PaperStar(saves) { Anchor = Place.TopRight, Offset = new(46, 66) },
            },
            .. When(pay != null, () => pay!),
            .. When(time != null, () => new TimeTag(time!)),
            .. When(pay == null, () => zimo = Onlooker()),
            Ribbon = new Ribbon(title), RoundButton.Close(() => Up<PopupBase>()?.Close()),
        ];
        Livery = livery;
    }

    private static Zimo Onlooker()
    {
        var zimo = new Zimo(400) { Loose = true, Anchor = Place.Top, Pivot = Zimo.Feet, Offset = new(0, -54) };
        zimo.Play(ZimoAct.EnterLevel);
        return zimo;
    }

    /// <summary>A place of several layers: each goes on as far as one sees.</summary>
    protected static Node InLayers(params Node[] place) =>
        new() { Width = Length.Fill, Height = Length.Fill, Children = place };

    /// <summary>He isn't in the picture.</summary>
    protected virtual bool HasZimo => true;

    /// <summary>Beside its picture it holds little: the picture has the more room.</summary>
    internal override void Fit()
    {
        zimo?.Active = App.Current.IsWide() && HasZimo;
        (Width, Ribbon.Width) = App.Current.IsWide() ? (Slim, SlimTitle) : (Wide, Title);
        base.Fit();
    }

    protected override void Dress()
    {
        base.Dress();
        Ribbon?.Tone = Livery.Tone;
    }

    protected override void OnEnter() => Up<PopupBase>()?.popuper.veil = Livery.Veil;
}
