using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// An offer: one large picture of what one gets, with the rest before it; the price, and struck out the old one; how
/// long it lasts; and a quiet way out. All of it lies at the same places in every offer. What takes the price is given
/// to it: a button for money, coins or an advert.
/// </summary>
public class OfferCard : Card
{
    private const float Tall = 820, PayHigh = 168, Gap = 26;

    public readonly Ribbon Ribbon;

    /// <param name="saves">Said by a star on the corner: "-40%".</param>
    /// <param name="time">How long it lasts.</param>
    /// <param name="wayOut">What one says who doesn't want it.</param>
    public OfferCard(string title, IReadOnlyList<Reward> gets, Node pay, string oldPrice = "", string saves = "",
        Label? time = null, string wayOut = "") : this(Livery.Night, title, Lit(gets), pay, oldPrice, saves, time,
            wayOut) { }

    /// <param name="scene">What lies in the window, from back to front: the place first.</param>
    /// <param name="pay">Without one, prices hang in the picture, which then takes that place, too.</param>
    public OfferCard(Livery livery, string title, Node[] scene, Node? pay, string oldPrice = "", string saves = "",
        Label? time = null, string wayOut = "", Node? breaksOut = null)
    {
        (Width, Padding, Layout, Thick) = (940, new(50, 124, 50, 40), Layout.Column(Gap), 18);
        Children =
        [
            new PictureWindow(pay == null ? Tall + Gap + PayHigh : Tall, scene)
            {
                Keeps = Place.Top,
                Out = saves == "" ? breaksOut : new PaperStar(saves) { Anchor = Place.TopRight, Offset = new(46, 66) },
            },
            .. When(pay != null, () => new Node
            {
                Layout = Layout.Row(30), Children = [.. When(oldPrice != "", () => new StruckOut(oldPrice)), pay!],
            }),
            .. When(wayOut != "", () => new QuietButton(wayOut, () => Up<PopupBase>()?.Close())),
            .. When(time != null, () => new TimeTag(time!)),
            Ribbon = new Ribbon(title), RoundButton.Close(() => Up<PopupBase>()?.Close()),
        ];
        Livery = livery;
    }

    /// <summary>A place of several layers: each goes on as far as one sees.</summary>
    protected static Node InLayers(params Node[] place) =>
        new() { Width = Length.Fill, Height = Length.Fill, Children = place };

    private static Node[] Lit(IReadOnlyList<Reward> gets)
    {
        var most = gets.MaxBy(Worth)!;
        Reward[] others = [.. gets.Where(one => one != most)];
        return
        [
            new Shine(), new Halo(760) { Offset = new(0, others.Length > 0 ? -70 : 0) },
            Large(most, others.Length > 0), Others(others),
        ];
    }

    protected override void Dress()
    {
        base.Dress();
        Ribbon?.Tone = Livery.Tone;
    }

    protected override void OnEnter() => Up<PopupBase>()?.popuper.veil = Livery.Veil;

    private static int Worth(Reward one) => one.type == Consumable.Coin ? one.amount : 100;

    private static Node Large(Reward one, bool hasOthers) => new()
    {
        Offset = new(0, hasOthers ? -80 : 0), Layout = Layout.Column(-8),
        Children =
        [
            new Icon(GameConstants.GetIconFor(one.type, one.amount), hasOthers ? 330 : 420),
            .. When(one.amount > 1, () => new Label(Numbers.Written(one.amount))
            {
                FontSize = 104, Weight = 800, Color = Palette.Paper, Outline = Tone.Violet.Rim, OutlineWidth = 11,
            }),
        ],
    };

    private static Node Others(Reward[] all) => new()
    {
        Anchor = Place.Bottom, Offset = new(0, -24), Layout = Layout.Row(18),
        Children = [.. all.Select(one => new PrizeTile([one], 158))],
    };

    /// <summary>Light falls from behind on what one gets.</summary>
    private sealed class Shine : ClayPicture
    {
        protected override void Paint(Clay clay)
        {
            Vector2 middle = V(Extent.X / 2, Extent.Y * .42f);
            clay.Fall(Slab(0, 0, Extent.X, Extent.Y), new(0xFF6A3FD0), new(0xFF7C66F2), new(0xFF79B8FF));
            for (int i = 0; i < 14; i++)
            {
                float angle = i / 14f * MathF.Tau, half = i % 2 == 0 ? .13f : .06f;
                clay.Flat(Zigzag(middle, End(angle - half), End(angle + half)), new Color(0x26FFFFFF));
            }
            Vector2 End(float angle) => middle + V(MathF.Cos(angle), MathF.Sin(angle)) * 900;
        }
    }

    private sealed class StruckOut : Node
    {
        public StruckOut(string price) => Add(new Label(price) { FontSize = 60, Weight = 800, Color = Palette.Soft });

        protected override void Draw(Pen pen) =>
            pen.Line(V(-8, Extent.Y * .66f), V(Extent.X + 8, Extent.Y * .34f), 8, Palette.Coral);
    }
}
