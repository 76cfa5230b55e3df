namespace Zimoweave;

/// <summary>The pantry of the hive: a jar for each player of the ranking, with the prizes above.</summary>
public sealed class Pantry : Node
{
    public const float FullHeight = 880;
    /// <summary>The highest number of jars that fit.</summary>
    public const int MaxJars = 6;
    private const float CounterHeight = 176, PrizeShelfTop = 286;

    public IReadOnlyList<AvatarWithHoneyUI> Jars { get; }

    /// <param name="players">The players from left to right. Empty as long as they aren't known.</param>
    /// <param name="prizes">The boxes of the ranks that are paid, the best first.</param>
    public Pantry(IReadOnlyList<Standing> players, IReadOnlyList<RankBox> prizes)
    {
        Size = Length.Fill;
        float columnWidth = PictureWindow.StandardWidth / players.Count;
        Jars = [.. players.Select((player, i) => new AvatarWithHoneyUI(player)
        {
            Width = columnWidth, Height = FullHeight - CounterHeight,
            Anchor = Place.BottomLeft, Offset = new(i * columnWidth, -CounterHeight + 6),
        })];
        Node[] content =
        [
            .. When(prizes.Count > 0, () => new Plank(150 * prizes.Count + 60)
            {
                Anchor = Place.Top, Pivot = Place.Top, Offset = new(0, PrizeShelfTop),
            }),
            .. prizes.Select((box, i) => new Node
            {
                Anchor = Place.Top, Pivot = Place.Bottom, Children = [box],
                Offset = new((i - (prizes.Count - 1) / 2f) * 150, PrizeShelfTop + 8),
            }),
            .. Jars, .. players.Select((player, i) => new PlayerPlate(player)
            {
                Width = columnWidth, Height = CounterHeight,
                Anchor = Place.BottomLeft, Offset = new(i * columnWidth, 0),
            }),
        ];
        Children =
        [
            new CombWall(), .. When(players.Count > 0, () => new Swarm(3)),
            new Plank(Length.Share(1.07f)) { Anchor = Place.Bottom, Height = CounterHeight },
            PictureWindow.MakeMiddle(FullHeight, content),
        ];
    }

    /// <summary>
    /// Creates the wall of the pantry with a low shelf, for a podium. The wall is paler, because the winner's step is
    /// golden, too.
    /// </summary>
    public static Node MakeWallWithShelf() => new()
    {
        Size = Length.Fill, Touchable = false,
        Children = [new CombWall(.78f), new Plank(Length.Share(1.07f)) { Anchor = Place.Bottom, Height = 54 }],
    };

    private sealed class Plank : ClayPicture
    {
        public Plank(Length width)
        {
            Width = width;
            Height = 30;
            Touchable = false;
        }

        protected override void Paint(ClayPen c)
        {
            c.Blur(RoundRect(8, 12, ActualSize.X - 16, ActualSize.Y), 12, Light.Noon.Shade.Fade(.3f));
            if (ActualSize.Y > 40) c.Block(0, 10, ActualSize.X, ActualSize.Y + 20, 10, new(0xFFC98A52), 14);
            c.Block(0, 0, ActualSize.X, 30, 12, new(0xFFE8B27A), 8);
        }
    }
}
