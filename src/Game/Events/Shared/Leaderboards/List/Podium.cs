namespace Zimoweave;

/// <summary>A podium for the best three, with a player or a thing on each step.</summary>
public sealed class Podium : Node
{
    public const int Places = 3;
    /// <summary>The height of the picture in which the podium stands, if it has one.</summary>
    public const float SceneHeight = 470;
    private const float StepWidth = 236, BadgeScale = .92f, MinNameSize = 28, UsualNameSize = 39;
    private static readonly (int Rank, float Height, Tone Tone)[] steps =
        [(2, .7f, Tone.Blue), (1, 1, Tone.Warm), (3, .48f, Tone.Violet)];

    /// <summary>For each rank, its step and what stands on it.</summary>
    private readonly Dictionary<int, Node> columns = [];
    private readonly float maxHeight;
    /// <summary>The font size at which the longest name is as wide as a step.</summary>
    private readonly float fittingNameSize;

    /// <param name="makeWinner">Creates what stands on the step of a rank.</param>
    /// <param name="maxHeight">The height of the highest step. In a higher picture all steps are higher.</param>
    public Podium(Func<int, Node> makeWinner, float maxHeight)
    {
        this.maxHeight = maxHeight;
        Layout = Layout.Row(6);
        foreach (var (rank, height, tone) in steps)
        {
            var column = new Node
            {
                Anchor = Place.Bottom, Layout = Layout.Column(-14),
                Children = [makeWinner(rank), new Step(rank, height * maxHeight, tone)],
            };
            columns[rank] = column;
            Add(column);
        }
    }

    /// <summary>Creates a podium with the first three players of a leaderboard and their prizes.</summary>
    public Podium(IReadOnlyList<Standing> standings, Func<int, List<Reward>?> getPrize)
        : this(rank => MakeWinner(standings, rank), 210)
    {
        int longestNameLength = standings.Take(Places).Select(winner => winner.Name.Length).Append(1).Max();
        fittingNameSize = MathF.Max(MinNameSize, 420f / longestNameLength);
        SetNameSize(UsualNameSize);
        var boxStyleOf = RankBox.GetStyles(standings.Count, getPrize);
        foreach (var (rank, column) in columns)
        {
            if (rank > standings.Count || boxStyleOf(rank) == null) continue;
            bool isMine = standings[rank - 1].IsMe;
            column.Find<Step>()!.ReplaceChildren(new RankBadge(rank, boxStyleOf, getPrize, Palette.Paper, isMine)
            {
                Scale = BadgeScale, Offset = new(0, 4), PaintsAtScale = true,
            });
        }
    }

    public Node this[int rank] => columns[rank];
    /// <summary>What stands on the step of a rank, without the step itself. Null below the third rank.</summary>
    public Node? WinnerAt(int rank) => columns.GetValueOrDefault(rank)?.Children[0];

    /// <summary>Creates a picture for a podium, which can be shown before the winners are known.</summary>
    /// <param name="coveredHeight">How much of the background something else covers in a wide window.</param>
    public static PictureWindow MakeWindow(Node background, float coveredHeight = 0) =>
        new(SceneHeight, background) { CoveredHeight = coveredHeight, ContentFillsHeight = true };

    /// <summary>Puts the podium into a picture from <see cref="MakeWindow" />. Returns the picture.</summary>
    public PictureWindow PutInto(PictureWindow window)
    {
        Anchor = Place.Bottom;
        Offset = new(0, -34);
        Height = Length.Fill;
        window.SetContent(this);
        return window;
    }

    /// <summary>
    /// Makes the steps higher in a high picture, and the portraits and gift boxes larger, so that the podium fills it.
    /// </summary>
    protected override void OnArranged()
    {
        if (Height != Length.Fill) return;
        bool isEnlarged = Up<PictureWindow>()!.IsBesideText;
        float extraHeight = isEnlarged ? ActualSize.Y - SceneHeight : 0;
        foreach (var (rank, height, _) in steps)
        {
            var column = columns[rank];
            column.Find<Step>()!.Height = height * (maxHeight + .4f * extraHeight);
            column.Find<Portrait>()?.Scale = isEnlarged ? 1.3f : 1;
            column.Find<RankBadge>()?.Scale = isEnlarged ? 1.5f : BadgeScale;
        }
        SetNameSize(isEnlarged ? 54 : UsualNameSize);
    }

    /// <summary>Gives all three names the same size: this one, or a smaller one that fits the longest name.</summary>
    private void SetNameSize(float size)
    {
        foreach (var name in All<NameLabel>()) name.FontSize = MathF.Min(size, fittingNameSize);
    }

    private static Node MakeWinner(IReadOnlyList<Standing> standings, int rank)
    {
        if (rank > standings.Count) return new Node();
        var player = standings[rank - 1];
        bool hasPoints = player.Score > 0;
        return new Node
        {
            Layout = Layout.Column(1), Padding = new(0, 20, 0, 20),
            Children =
            [
                new Portrait(player, 132, crowned: rank == 1 && hasPoints)
                {
                    Origin = Place.Bottom, PaintsAtScale = true,
                    Children = [.. When(hasPoints, () => new Badge(Numbers.Format(player.Score), Palette.Grape)
                    {
                        // High enough for accents and for the marks of Thai names, which reach up to it.
                        Anchor = Place.Bottom, Offset = new(0, -26), Scale = .76f,
                    })],
                },
                new NameLabel(player.Name)
                {
                    Width = 226, Weight = 800, OutlineColour = Palette.Paper, OutlineWidth = 7,
                },
            ],
        };
    }

    /// <summary>
    /// Lets the steps rise one after another, the third place first. When a step has arrived, what stands on it hops.
    /// </summary>
    public Steps Rise()
    {
        foreach (var column in columns.Values) column.Opacity = 0;
        yield return PopupBase.ArrivalAround(this);
        foreach (int rank in new[] { 3, 2, 1 })
        {
            AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_ZimodokuShapePlaced);
            var column = columns[rank];
            var winner = column.Children[0];
            yield return column.Tween(.34f, t =>
            {
                float distance = 420 * (1 - t);
                column.Translation = new(0, MathF.Max(0, distance));
                winner.Translation = new(0, MathF.Min(0, distance));
                column.Opacity = MathF.Min(1, 4 * t);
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
            Width = StepWidth;
            Height = height;
            Order = -1;
            Add(new Label($"{rank}")
            {
                FontSize = MathF.Min(110, height * .72f), Weight = 800, Offset = new(0, 8),
                Colour = Palette.Paper, OutlineColour = tone.Rim, OutlineWidth = 7,
            });
        }

        protected override object? PaintKey => (rank, tone);

        protected override void Paint(Pen pen)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            pen.Box(new Rect(0, 0, w, h), 28, tone.Face);
            pen.Box(new Rect(0, 0, w, 46), 22, tone.Face.FirstColour);
            pen.Box(new Rect(16, 7, w - 16, 24), 10, new Color(0x60FFFFFF));
        }
    }
}
