namespace Zimoweave;

/// <summary>
/// The list of a leaderboard. The player's own row always stays visible. It moves from the rank that the player saw
/// last to the current one.
/// </summary>
public sealed class LeaderboardUi : Tray
{
    private const float Gap = 12, Pitch = LeaderboardItem.Tall + Gap, Edge = 16, Side = 14;
    private readonly Scroll scroll;
    private readonly LeaderboardItem[] rows;
    private readonly int me, first;

    /// <param name="icon">The icon of what is counted.</param>
    /// <param name="prize">Returns the prize of a rank.</param>
    /// <param name="most">The number of rows that are visible at once.</param>
    /// <param name="first">The rank with which the list begins. Better ranks stand on the podium.</param>
    public LeaderboardUi(IReadOnlyList<Standing> ranked, string icon, Func<int, List<Reward>?> prize, float most,
        int first = 1)
    {
        Padding = new(Edge - Side, Edge, Edge - Side, 0);
        this.first = first;
        var dress = RankBox.GetStyles(ranked.Count, prize);
        int letters = ranked.Select(one => one.Name.Length).Append(1).Max();
        rows = [.. ranked.Select((one, i) => (one, rank: i + 1)).Skip(first - 1)
            .Select(row => new LeaderboardItem(row.rank, row.one, icon, dress, prize, letters))];
        me = Array.FindIndex(rows, row => row.IsMe);
        scroll = Add(new Scroll
        {
            Width = Length.Fill,
            Children =
            [
                new Node
                {
                    Width = Length.Fill, Padding = new(Side, 0, Side, Edge), Layout = Layout.Column(Gap),
                    Children = rows,
                },
            ],
        });
        VisibleRows = most;
        if (me >= 0) scroll.StickyRow = rows[me];
    }

    public Node Rows => scroll;
    /// <summary>The player's row, if it isn't on the podium.</summary>
    public Node? OwnRow => me < 0 ? null : rows[me];
    public float VisibleRows { set => scroll.Height = HeightOf(rows.Length, value) - Edge; }

    public static float HeightOf(int rows, float most) => MathF.Min(most, rows) * Pitch - Gap + 2 * Edge;

    private float Middle(int row) => Math.Clamp(row * Pitch + Pitch / 2 - scroll.ActualSize.Y / 2, 0, scroll.Max);

    /// <summary>Scrolls to the rank that the player saw last.</summary>
    public void ScrollToRank(int previous) => scroll.ScrollOffset = Middle(Math.Max(0, PlaceOf(previous)));

    /// <summary>
    /// Shows the rows one after another, with the player's own row at the rank that the player saw last. Hidden rows
    /// stay hidden.
    /// </summary>
    public Steps Reveal(int previous)
    {
        int from = PlaceOf(previous);
        ScrollToRank(previous);
        if (from != me) Travel(from, 0);
        int top = (int)(scroll.ScrollOffset / Pitch);
        foreach (var (row, i) in rows.Select((row, i) => (row, i)).Where(one => one.row.Opacity > 0))
            row.Tween(.3f, t => (row.Opacity, row.Scale) = (MathF.Min(1, t), .86f + .14f * t), Ease.OutBack,
                .035f * Math.Max(0, i - top));
        yield return Wait.Seconds(.5f);
    }

    /// <summary>Lets all visible rows slide out, from the top down. Returns the animation of the first row.</summary>
    public Tween SlideOut()
    {
        int top = (int)(scroll.ScrollOffset / Pitch);
        var leaving = rows.Select((row, i) =>
            row.Tween(.35f, t => row.Translation = new(-1100 * t, row.Translation.Y), Ease.In,
                .04f * Math.Clamp(i - top, 0, 12))).ToArray();
        return leaving[0];
    }

    /// <summary>
    /// Moves the player's row from the rank that the player saw last to the current one. The portraits that it passes
    /// jump.
    /// </summary>
    public Steps JumpFrom(int previous)
    {
        int from = PlaceOf(previous), way = from - me;
        if (way == 0) yield break;
        var mine = rows[me];
        int passed = 0;
        Travel(from, 0);
        AudioManager.Instance.PlaySound(way > 0 ? AudioType.HotStreak_ProgressBarFill
            : AudioType.HotStreak_ProgressBarDeflating);
        yield return mine.Tween(.25f, t => mine.Scale = 1 + .03f * t, Ease.OutBack, .2f);
        yield return mine.Tween(.35f + .16f * MathF.Min(8, Math.Abs(way)), t =>
        {
            Travel(from, t);
            for (int done = (int)(Math.Abs(way) * t); passed < done; passed++)
                rows[from - passed * Math.Sign(way)].Startle();
        }, Ease.InOut);
        scroll.StickyRow = mine;
        yield return mine.Tween(.25f, t => mine.Scale = 1.03f - .03f * t, Ease.OutBack);
    }

    /// <summary>
    /// Returns the row of a rank. If that row lies too deep to be visible at the start of the list, it returns the last
    /// visible one.
    /// </summary>
    public Node RowOf(int rank) => rows[Math.Min(rank - first, (int)(scroll.ActualSize.Y / Pitch) - 1)];

    /// <summary>
    /// Returns the index of the row at which the player stood, or the nearest one if the list doesn't have it.
    /// </summary>
    private int PlaceOf(int previous) =>
        previous < 1 || me < 0 ? me : Math.Clamp(previous - first, 0, rows.Length - 1);

    /// <summary>Arranges the rows for one moment of the move.</summary>
    /// <param name="from">The index of the row from which the player comes.</param>
    /// <param name="t">How much of the way is done, from 0 to 1.</param>
    private void Travel(int from, float t)
    {
        int way = from - me;
        float at = from - way * t;
        scroll.StickyRow = null;
        scroll.ScrollOffset = Middle(from) + (Middle(me) - Middle(from)) * t;
        rows[me].Translation = new(0, (at - me) * Pitch);
        rows[me].ShowRank((int)MathF.Round(at) + first);
        for (int i = 1; i <= Math.Abs(way); i++) MakeRoom(me + i * Math.Sign(way), at);

        // A row that the player still has to pass stands one place closer to the player's new rank.
        void MakeRoom(int place, float at)
        {
            var row = rows[place];
            float gone = Math.Clamp(Math.Sign(way) * (place - at), 0, 1);
            row.Translation = new(0, -Math.Sign(way) * Pitch * (1 - gone));
            row.ShowRank(place + first - (gone < .5f ? Math.Sign(way) : 0));
        }
    }
}
