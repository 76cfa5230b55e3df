namespace Zimoweave;

/// <summary>
/// One look for sale: its picture and its price. For a look that the player owns, the price is replaced by a text that
/// says so.
/// </summary>
public sealed record LegacyShopLook(Node Picture, string Price, Action? Buy = null, bool IsOwned = false)
{
    private static readonly string[] heart = [".....", ".#.#.", "#####", "#####", ".###.", "..#..", "....."];

    /// <summary>Returns the picture of a theme: the corner in which its plants grow.</summary>
    public static Node MakeTheme(string id) => new()
    {
        Clips = true, Children = [new ThemePicture(id, 1330) { Width = 525, Anchor = Place.BottomLeft }],
    };

    public static Node MakeFace(string icon) => new Box { Fill = Palette.Cream, Children = [new Icon(icon, 176)] };

    public static Node MakeTiles(string id) => new Box
    {
        Fill = Palette.Grid, Clips = true, Children = [new TilePattern(CosmeticLoader.GetThemeTiles(id), heart, 44)],
    };
}

/// <summary>
/// The card with looks of past seasons, which hang on a rail. Holding one down shows a preview of a level.
/// </summary>
public sealed class LegacyShopCard : OfferCard
{
    private const float HangerWidth = 244, HangerHeight = 344;
    public static CardColours Colours => CardColours.From(new(0xFFD98A4A)) with { Tone = Tone.Violet };

    /// <param name="looks">Up to three looks: a theme, an avatar and a set of tiles.</param>
    /// <param name="makePreview">Creates the preview that is shown while a look is held down.</param>
    /// <param name="footer">A button that buys all of them, or a hint that they can be held down.</param>
    public LegacyShopCard(string title, IReadOnlyList<LegacyShopLook> looks, Func<Node> makePreview, Node footer,
        Label time)
        : base(Colours, title,
            [
                StackLayers(new Room(), new Tablecloth(new(0xFF9A7BEE), 650, 742)),
                .. looks.SelectMany((look, i) =>
                    MakeHanger(look, makePreview, 420 + (i - (looks.Count - 1) / 2f) * 268, i)),
            ], footer, time: time) { }

    private static IEnumerable<Node> MakeHanger(LegacyShopLook look, Func<Node> makePreview, float x, int index)
    {
        yield return new Hanger(look, makePreview, index)
        {
            Anchor = Place.TopLeft, Pivot = Place.Top, Offset = V(x, 96),
        };
        yield return look.IsOwned
            ? new GiftLabel(look.Price) { Anchor = Place.TopLeft, Pivot = Place.Center, Offset = V(x, 612) }
            : new BuyButton(look.Price, look.Buy)
            {
                Name = "buy", Width = 230, Height = 104, Radius = 44, Padding = new(18, 0, 18, 14), Tone = Tone.Green,
                Anchor = Place.TopLeft, Pivot = Place.Center, Offset = V(x, 616),
            };
    }

    /// <summary>One look on the rail.</summary>
    private sealed class Hanger : ZimoButton
    {
        private readonly int index;

        public Hanger(LegacyShopLook look, Func<Node> makePreview, int index)
        {
            this.index = index;
            var picture = look.Picture;
            Width = HangerWidth;
            Height = HangerHeight + 108;
            Origin = Place.Top;
            picture.Width = HangerWidth - 28;
            picture.Height = HangerHeight - 28;
            picture.Anchor = Place.Top;
            picture.Offset = V(0, 94);
            if (look.IsOwned) picture.Opacity = .45f;
            Children =
            [
                new Frame(), picture, new CornerMask(30, Palette.Paper)
                {
                    Width = HangerWidth - 28, Height = HangerHeight - 28, Anchor = Place.Top, Offset = V(0, 94),
                },
                .. When(look.IsOwned,
                    () => new Icon("check-mark-button", 110) { Anchor = Place.Top, Offset = V(0, 197) }),
                new RoundButton("magnifying-glass-tilted-left", size: 76)
                {
                    Touchable = false, Anchor = Place.BottomRight, Offset = V(4, -18),
                },
            ];
            this.ShowWhileHeld(makePreview);
        }

        /// <summary>Lets the looks swing at first, as if somebody had just pushed them aside.</summary>
        protected override void OnShow() =>
            Tween(3.2f, t => Rotation = .09f * (1 - t) * MathF.Sin(t * 17 + index * .8f), Ease.Linear);

        private sealed class Frame : ClayPicture
        {
            protected override void Paint(ClayPen c)
            {
                Color gold = new(0xFFFFBE4A), wood = new(0xFFE0A062);
                float middle = ActualSize.X / 2;
                c.Line(Curve(V(middle, 44), V(middle, 26), V(middle + 16, 12), V(middle + 2, -4),
                    V(middle - 14, 6)), 8, gold);  // the hook
                c.Shape(Blob(V(middle, 34), V(ActualSize.X - 30, 74), V(ActualSize.X - 30, 92), V(30, 92),
                    V(30, 74)), wood, 8);  // the hanger
                using var cloth = RoundRect(0, 80, ActualSize.X, HangerHeight, 42);  // the frame of the picture
                c.Blur(cloth.Moved(0, 14), 12, Palette.Shade);
                c.Shape(cloth, Palette.Paper, 9, fall: .2f);
            }
        }
    }

    private sealed class Room : Panorama
    {
        protected override void PaintPart(ClayPen c)
        {
            const float w = PartWidth;
            c.Gradient(RoundRect(0, 0, w, 700), new(0xFFB79CFA), new(0xFFE9CFFA), new(0xFFFFE6DA));
            for (float x = 0; x < w; x += 84) c.Flat(RoundRect(x, 0, 42, 700), new(0x22FFFFFF));
            c.Blur(Disc(V(420, 330), 240), 70, new(0x90FFF3D0));
            c.Shape(RoundRect(-20, 84, w + 40, 20, 10), new(0xFFFFC24A), 7);  // the rail
        }
    }
}
