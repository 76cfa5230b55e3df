namespace Zimoweave;

/// <summary>A podium for the best three, with a player or a thing on each step.</summary>
public sealed class Podium : Node
{
    public const int Places = 3;
    private const float Wide = 236;
    private static readonly (int Rank, float Height, Tone Tone)[] steps =
        [(2, .7f, Tone.Blue), (1, 1, Tone.Warm), (3, .48f, Tone.Violet)];

    private readonly Dictionary<int, Node> spots = [];

    /// <param name="on">Creates what stands on the step of a rank.</param>
    public Podium(Func<int, Node> on, float tall)
    {
        Layout = Layout.Row(6);
        foreach (var (rank, height, tone) in steps)
        {
            var spot = new Node
            {
                Anchor = Place.Bottom, Layout = Layout.Column(-14),
                Children = [on(rank), new Step(rank, height * tall, tone)],
            };
            spots[rank] = spot;
            Add(spot);
        }
    }

    public Node this[int rank] => spots[rank];
    /// <summary>What stands on the step of a rank, without the step itself. Null below the third rank.</summary>
    public Node? WinnerAt(int rank) => spots.GetValueOrDefault(rank)?.Children[0];

    /// <summary>The height of the picture in which the podium stands, if it has one.</summary>
    public const float SceneHeight = 470;

    /// <summary>Puts the podium into a picture with a background of its own.</summary>
    /// <param name="covered">How much of the background something else covers in a wide window.</param>
    public PictureWindow InWindow(Node place, float covered = 0)
    {
        Anchor = Place.Bottom;
        Offset = new(0, -34);
        return new PictureWindow(SceneHeight, place, this) { CoveredHeight = covered };
    }

    /// <summary>Creates a podium with the first three players of a leaderboard and their prizes.</summary>
    public Podium(IReadOnlyList<Standing> all, Func<int, List<Reward>?> prize)
        : this(rank => rank <= all.Count ? MakeWinner(all[rank - 1], rank, LongestNameLength(all)) : new Node(), 210)
    {
        var dress = RankBox.GetStyles(all.Count, prize);
        foreach (var (rank, spot) in spots)
            if (rank <= all.Count && dress(rank) != null)
                spot.Find<Step>()!.Refill(new RankBadge(rank, dress, prize, Palette.Paper, all[rank - 1].IsMe)
                {
                    Scale = .92f, Offset = new(0, 4),
                });
    }

    /// <summary>The length of the longest of the three names. It decides the font size of all three.</summary>
    private static int LongestNameLength(IEnumerable<Standing> all) =>
        all.Take(Places).Max(player => player.Name.Length);

    private static Node MakeWinner(Standing player, int rank, int letters) => new()
    {
        Layout = Layout.Column(-4), Padding = new(0, 20, 0, 20),
        Children =
        [
            new Portrait(player, 132, crowned: rank == 1 && player.Score > 0)
            {
                Children = [.. When(player.Score > 0, () => new Badge(Numbers.Format(player.Score), Palette.Grape)
                {
                    Anchor = Place.Bottom, Offset = new(0, -16), Scale = .76f,
                })],
            },
            new NameLabel(player.Name)
            {
                FontSize = Math.Clamp(420f / letters, 28, 39), Width = 226, Weight = 800,
                OutlineColor = Palette.Paper, OutlineWidth = 7,
            },
        ],
    };

    /// <summary>Lets the steps rise one after another, the third place first.</summary>
    public Steps Rise()
    {
        foreach (var spot in spots.Values) spot.Opacity = 0;
        foreach (int rank in new[] { 3, 2, 1 })
        {
            AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimodokuShapePlaced);
            var spot = spots[rank];
            yield return spot.Tween(.34f, t =>
            {
                spot.Translation = new(0, 420 * (1 - t));
                spot.Opacity = MathF.Min(1, 4 * t);
            }, Ease.OutBack);
        }
    }

    private sealed class Step : Node
    {
        private readonly int rank;
        private readonly Tone tone;

        public Step(int rank, float height, Tone tone)
        {
            this.rank = rank;
            this.tone = tone;
            Width = Wide;
            Height = height;
            Order = -1;
            Add(new Label($"{rank}")
            {
                FontSize = MathF.Min(110, height * .72f), Weight = 800, Offset = new(0, 8),
                Color = Palette.Paper, OutlineColor = tone.Rim, OutlineWidth = 7,
            });
        }

        protected override object? PaintKey => (rank, tone);

        protected override void Paint(Pen pen)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            pen.Box(new Rect(0, 0, w, h), 28, tone.Face);
            pen.Box(new Rect(0, 0, w, 46), 22, tone.Face.First);
            pen.Box(new Rect(16, 7, w - 16, 24), 10, new Color(0x60FFFFFF));
        }
    }
}
