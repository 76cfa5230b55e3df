namespace Zimoweave;

/// <summary>A group of rewards for one price. A sold bundle can't be bought again.</summary>
public sealed record Bundle(IReadOnlyList<Reward> Rewards, string Price, Action? Buy = null, bool IsSold = false);

/// <summary>
/// The card of the offer with three bundles, on a stand with three plates. Each bundle is larger than the one above.
/// There are three looks.
/// </summary>
public sealed class BiggerBetterCard : OfferCard
{
    private const float ButtonHeight = 96, AmountSize = 46;
    /// <summary>How far the amounts and the price hang below the upper edge of a plate.</summary>
    private const float AmountDrop = 58, PriceDrop = 164;

    private static readonly (float Y, float HalfWidth, float RewardSize)[] plates =
        [(182, 215, 134), (500, 285, 146), (830, 352, 158)];

    private static readonly OfferLook[] looks =
    [
        new(CardColours.Bay, new(0xFF5CCFC0), new(0xFFD9F7EA), new(0xFF2FB8A2)),
        new(CardColours.Rose, new(0xFFFF9DBB), new(0xFFFFE9DC), new(0xFFF2688F)),
        new(CardColours.Night, new(0xFF33297E), new(0xFF4F8BE8), new(0xFF8A6BF0)),
    ];

    /// <param name="bestText">The text on the star beside the largest bundle, shown until the bundle is sold.</param>
    public BiggerBetterCard(string title, IReadOnlyList<Bundle> bundles, string bestText, Label time, int look = 0)
        : base(GetLook(look).Card, title,
            [GetLook(look).MakeWall(), new Stand(GetLook(look).Front), .. bundles.Select(MakeBundle)], null, time: time,
            leaningOut: bundles[^1].IsSold ? null : new PaperStar(bestText)
            {
                Anchor = Place.TopLeft, Pivot = Place.Center,
            }) { }

    /// <summary>
    /// Places the star. In a wide window the picture ends with the screen, so the star sits beside the plate instead.
    /// </summary>
    protected override void OnArranged()
    {
        base.OnArranged();
        Up<PopupBase>()?.Find<PaperStar>()?.Offset = App.Current.IsWide() ? V(904, 880) : V(780, 1000);
    }

    public static CardColours ColoursOf(int look) => GetLook(look).Card;

    private static OfferLook GetLook(int number) => OfferLook.Choose(looks, number);

    private static Node MakeBundle(Bundle bundle, int index)
    {
        var (plateY, halfWidth, maxSize) = plates[index];
        return new Node
        {
            Width = 2 * halfWidth, Height = maxSize + PriceDrop, Anchor = Place.TopLeft, Pivot = Place.Bottom,
            Offset = V(420, plateY + PriceDrop),
            Children =
            [
                new SmallGifts(bundle.Rewards, V(2 * halfWidth + 40, maxSize + AmountDrop), maxSize, AmountSize)
                {
                    Anchor = Place.Bottom, Offset = V(0, AmountDrop - PriceDrop), Opacity = bundle.IsSold ? .45f : 1,
                },
                bundle.IsSold
                    ? new Icon("check-mark-button", ButtonHeight) { Anchor = Place.Bottom }
                    : new BuyButton(bundle.Price, bundle.Buy)
                    {
                        Name = "buy", Width = 250 + 20 * index, Height = ButtonHeight, Radius = 42,
                        Anchor = Place.Bottom, Padding = new(20, 0, 20, 14),
                        Tone = index == 2 ? Tone.Warm : Tone.Green,
                    },
            ],
        };
    }

    /// <summary>The stand with its plates. It is painted once; the things on it are separate nodes.</summary>
    private sealed class Stand(Color china) : ClayPicture
    {
        protected override object? PaintKey => china;
        protected override void Paint(ClayPen c)
        {
            Color gold = new(0xFFFFC24A);
            c.Shape(RoundRect(400, 180, 40, 830, 14), gold, 9);  // the pole
            foreach (var (plateY, halfWidth, _) in plates)
            {
                using var plate = Blob(V(420 - halfWidth - 30, plateY - 8), V(420, plateY - 14),
                    V(420 + halfWidth + 30, plateY - 8), V(420 + halfWidth * .86f, plateY + 48), V(420, plateY + 72),
                    V(420 - halfWidth * .86f, plateY + 48));
                c.Blur(plate.Moved(0, 22), 14, Light.Noon.Shade.Fade(.3f));
                c.Shape(plate, china, 12, fall: .35f);
                using var lace = MakeLace(plateY, halfWidth);
                c.Blur(lace.Moved(0, 7), 5, china.Darker().Darker().Fade(.5f));
                c.Shape(lace, Palette.Paper, 7, fall: .2f);
            }
        }

        /// <summary>Returns the lace along the front of a plate: a strip with semicircles on a slight curve.</summary>
        private static SKPath MakeLace(float plateY, float halfWidth)
        {
            int count = (int)(halfWidth / 13.5f);
            return Union([RoundRect(420 - halfWidth - 24, plateY - 18, 2 * halfWidth + 48, 16, 8),
                .. Enumerable.Range(0, count).Select(MakeDisc)]);

            SKPath MakeDisc(int i)
            {
                float sideways = (i + .5f) / count * 2 - 1;  // from -1 to 1
                var centre = V(420 + sideways * (halfWidth + 8), plateY + 4 - 5 * MathF.Pow(sideways, 2));
                return Disc(centre, halfWidth / count + 3);
            }
        }
    }
}
