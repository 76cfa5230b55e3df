using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A group of rewards for one price. A sold bundle can't be bought again.</summary>
public sealed record Bundle(IReadOnlyList<Reward> Gifts, string Price, Action? Buy = null, bool IsSold = false);

/// <summary>
/// The card of the offer with three bundles, on a stand with three plates. Each bundle is larger than the one above.
/// There are three looks.
/// </summary>
public sealed class BiggerBetterCard : OfferCard
{
    private static readonly (float Foot, float Half, float Size)[] plates =
        [(250, 205, 166), (562, 280, 182), (894, 352, 186)];

    private static readonly (CardColours Livery, Color Above, Color Below, Color China)[] colourSchemes =
    [
        (CardColours.Bay, new(0xFF5CCFC0), new(0xFFD9F7EA), new(0xFF2FB8A2)),
        (CardColours.Rose, new(0xFFFF9DBB), new(0xFFFFE9DC), new(0xFFF2688F)),
        (CardColours.Night, new(0xFF33297E), new(0xFF4F8BE8), new(0xFF8A6BF0)),
    ];

    /// <param name="best">The text on the star beside the largest bundle, shown until the bundle is sold.</param>
    public BiggerBetterCard(string title, IReadOnlyList<Bundle> bundles, string best, Label time, int look = 0)
        : base(GetScheme(look).Livery, title, [new CellWall(GetScheme(look).Above, GetScheme(look).Below),
            new Stand(GetScheme(look).China), .. bundles.Select(MakeBundle)], null, time: time,
            breaksOut: bundles[^1].IsSold ? null : new PaperStar(best)
            {
                Anchor = Place.TopLeft, Pivot = Place.Center,
            }) { }

    /// <summary>
    /// Places the star. In a wide window the picture ends with the screen, so the star sits beside the plate instead.
    /// </summary>
    protected override void OnArranged()
    {
        base.OnArranged();
        Up<PopupBase>()?.Find<PaperStar>()?.Offset = App.Current.IsWide() ? V(862, 884) : V(780, 1000);
    }

    public static CardColours Colours(int look) => GetScheme(look).Livery;

    private static (CardColours Livery, Color Above, Color Below, Color China) GetScheme(int look) =>
        colourSchemes[look >= 0 && look < colourSchemes.Length ? look : 0];

    private static Node MakeBundle(Bundle bundle, int i)
    {
        var (foot, half, size) = plates[i];
        float each = MathF.Min(size, 2 * half / bundle.Gifts.Count);
        return new Node
        {
            Width = 2 * half, Height = size * 1.3f + 104, Anchor = Place.TopLeft, Pivot = Place.Bottom,
            Offset = V(420, foot + 104),
            Children =
            [
                new Node
                {
                    Anchor = Place.Bottom, Offset = V(0, -100), Layout = Layout.Row(8),
                    Opacity = bundle.IsSold ? .45f : 1,
                    Children = [.. bundle.Gifts.Select(reward =>
                        new SmallGift(reward, each * Share(reward)) { Anchor = Place.Bottom })],
                },
                bundle.IsSold
                    ? new Icon("check-mark-button", 96) { Anchor = Place.Bottom }
                    : new BuyButton(bundle.Price, bundle.Buy)
                    {
                        Name = "buy", Width = 250 + 20 * i, Height = 104, Radius = 44, Anchor = Place.Bottom,
                        Padding = new(20, 0, 20, 14),
                        Tone = i == 2 ? Tone.Warm : Tone.Green,
                    },
            ],
        };

        // the largest bundle is mostly gold, so its coins are drawn larger
        float Share(Reward reward)
        {
            if (i < 2) return 1;
            return reward.type == Consumable.Coin ? 1.25f : .9f;
        }
    }

    /// <summary>The stand with its plates. It is painted once; the things on it are separate nodes.</summary>
    private sealed class Stand(Color china) : ClayPicture
    {
        protected override object? PaintKey => china;
        protected override void Paint(ClayPen clay)
        {
            Color gold = new(0xFFFFC24A);
            clay.Shape(RoundRect(400, 150, 40, 860, 14), gold, 9);
            foreach (var (foot, half, _) in plates)
            {
                using var plate = Blob(V(420 - half - 30, foot - 8), V(420, foot - 14), V(420 + half + 30, foot - 8),
                    V(420 + half * .86f, foot + 48), V(420, foot + 72), V(420 - half * .86f, foot + 48));
                clay.Blur(plate.Moved(0, 22), 14, Light.Noon.Shade.Fade(.3f));
                clay.Shape(plate, china, 12, fall: .35f);
                int count = (int)(half / 13.5f);
                using var lace = Union([RoundRect(420 - half - 24, foot - 18, 2 * half + 48, 16, 8),
                    .. Enumerable.Range(0, count).Select(n => Disc(V(420 + ((n + .5f) / count * 2 - 1) * (half + 8),
                        foot + 4 - 5 * MathF.Pow((n + .5f) / count * 2 - 1, 2)), half / count + 3))]);
                clay.Blur(lace.Moved(0, 7), 5, china.Darker().Darker().Fade(.5f));
                clay.Shape(lace, Palette.Paper, 7, fall: .2f);
            }
        }
    }
}
