namespace Zimoweave;

/// <summary>
/// An ice cream parlour by the sea. Every player of the group has a cone on its counter, and the prizes stand on the
/// cones of the best.
/// </summary>
public sealed class ConeParlour : Node
{
    public const float FullHeight = 830;
    /// <summary>The largest number of cones that fit on the counter.</summary>
    public const int MaxCones = 6;
    private const float CounterHeight = 176;

    public IReadOnlyList<ConeTower> Towers { get; }

    /// <param name="players">The players, each with the gift box of their rank if it has a prize. Empty as long as they
    /// aren't known.</param>
    public ConeParlour(IReadOnlyList<(Standing Standing, RankBox? Box)> players)
    {
        Size = Length.Fill;
        float columnWidth = PictureWindow.StandardWidth / players.Count;
        int bestScore = players.Select(player => player.Standing.Score).Append(0).Max();
        Towers = [.. players.Select((player, i) =>
        {
            float scoreFraction = bestScore == 0 ? 0 : (float)player.Standing.Score / bestScore;
            return new ConeTower(player.Standing, scoreFraction, flavour: i * 2, player.Box)
            {
                Width = columnWidth, Height = FullHeight - CounterHeight,
                Anchor = Place.BottomLeft, Offset = new(i * columnWidth, 34 - CounterHeight),
            };
        })];
        Children =
        [
            new ParlourBeach(), PictureWindow.MakeMiddle(FullHeight, [.. Towers]),
            new ShopCounter { Anchor = Place.Bottom },
            PictureWindow.MakeMiddle(CounterHeight, [.. players.Select((player, i) => new PlayerPlate(player.Standing)
            {
                Width = columnWidth, Height = CounterHeight,
                Anchor = Place.BottomLeft, Offset = new(i * columnWidth, 0),
            })]),
            new Awning(),
        ];
    }

    /// <summary>The counter: the cones stand on it, and the players' names are on its front.</summary>
    private sealed class ShopCounter : ClayPicture
    {
        public ShopCounter()
        {
            Width = Length.Fill;
            Height = CounterHeight;
            Touchable = false;
        }

        protected override void Paint(ClayPen c)
        {
            c.Block(-30, 14, ActualSize.X + 60, ActualSize.Y + 40, 10, new(0xFFF58FB0), 14);
            c.Block(-30, 0, ActualSize.X + 60, 30, 15, new(0xFFFFF3E2), 10);
        }
    }

    private sealed class Awning : ClayPicture
    {
        private const float StripeWidth = 84;

        public Awning()
        {
            Width = Length.Fill;
            Height = 96;
            Anchor = Place.Top;
            Touchable = false;
        }

        protected override void Paint(ClayPen c)
        {
            c.Blur(RoundRect(0, 50, ActualSize.X, 40), 14, Light.Noon.Shade.Fade(.25f));
            for (int i = 0; i * StripeWidth < ActualSize.X; i++)
                c.Shape(RoundRect(i * StripeWidth, -60, StripeWidth, 146, 40),
                    i % 2 == 0 ? new(0xFFFF7FA3) : Palette.Paper, 10);
        }
    }
}
