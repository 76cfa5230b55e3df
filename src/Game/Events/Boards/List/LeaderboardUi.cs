namespace Zimoweave;

/// <summary>
/// The list of a leaderboard. The player's own row always stays visible. It moves from the rank that the player saw
/// last to the current one.
/// </summary>
public sealed class LeaderboardUi : Tray
{
    private const float Gap = 12, RowPitch = LeaderboardItem.Tall + Gap, OuterPadding = 16, RowPadding = 14;
    private readonly Scroll scroll;
    private readonly LeaderboardItem[] rows;
    private readonly int myIndex, firstRank;

    /// <param name="icon">The icon of what is counted.</param>
    /// <param name="prize">Returns the prize of a rank.</param>
    /// <param name="most">The number of rows that are visible at once.</param>
    /// <param name="first">The rank with which the list begins. Better ranks stand on the podium.</param>
    public LeaderboardUi(IReadOnlyList<Standing> ranked, string icon, Func<int, List<Reward>?> prize, float most,
        int first = 1)
    {
        Padding = new(OuterPadding - RowPadding, OuterPadding, OuterPadding - RowPadding, 0);
        this.firstRank = first;
        var dress = RankBox.GetStyles(ranked.Count, prize);
        int letters = ranked.Select(player => player.Name.Length).Append(1).Max();
        rows = [.. ranked.Skip(first - 1)
            .Select((player, i) => new LeaderboardItem(first + i, player, icon, dress, prize, letters))];
        myIndex = Array.FindIndex(rows, row => row.IsMe);
        scroll = Add(new Scroll
        {
            Width = Length.Fill,
            Children =
            [
                new Node
                {
                    Width = Length.Fill, Padding = new(RowPadding, 0, RowPadding, OuterPadding),
                    Layout = Layout.Column(Gap), Children = rows,
                },
            ],
        });
        VisibleRows = most;
        if (myIndex >= 0) scroll.StickyRow = rows[myIndex];
    }

    public Node Rows => scroll;
    /// <summary>The player's row, if it isn't on the podium.</summary>
    public Node? OwnRow => myIndex < 0 ? null : rows[myIndex];
    public float VisibleRows { set => scroll.Height = HeightOf(rows.Length, value) - OuterPadding; }

    public static float HeightOf(int rows, float most) => MathF.Min(most, rows) * RowPitch - Gap + 2 * OuterPadding;

    private float CentredOffset(int row) =>
        Math.Clamp(row * RowPitch + RowPitch / 2 - scroll.ActualSize.Y / 2, 0, scroll.Max);

    /// <summary>Scrolls to the rank that the player saw last.</summary>
    public void ScrollToRank(int previous) => scroll.ScrollOffset = CentredOffset(Math.Max(0, RowIndexOf(previous)));

    /// <summary>
    /// Shows the rows one after another, with the player's own row at the rank that the player saw last. Hidden rows
    /// stay hidden.
    /// </summary>
    public Steps Reveal(int previous)
    {
        int from = RowIndexOf(previous);
        ScrollToRank(previous);
        if (from != myIndex) ArrangeRows(from, 0);
        int top = (int)(scroll.ScrollOffset / RowPitch);
        foreach (var (i, row) in rows.Index())
        {
            if (row.Opacity <= 0) continue;
            float delay = .035f * Math.Max(0, i - top);
            row.Tween(.3f, t =>
            {
                row.Opacity = MathF.Min(1, t);
                row.Scale = .86f + .14f * t;
            }, Ease.OutBack, delay);
        }
        yield return Wait.Seconds(.5f);
    }

    /// <summary>Lets all visible rows slide out, from the top down. Returns the animation of the first row.</summary>
    public Tween SlideOut()
    {
        int top = (int)(scroll.ScrollOffset / RowPitch);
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
        int from = RowIndexOf(previous), way = from - myIndex;
        if (way == 0) yield break;
        var mine = rows[myIndex];
        int passed = 0;
        ArrangeRows(from, 0);
        AudioManager.Instance.PlaySound(way > 0 ? AudioType.HotStreak_ProgressBarFill
            : AudioType.HotStreak_ProgressBarDeflating);
        yield return mine.Tween(.25f, t => mine.Scale = 1 + .03f * t, Ease.OutBack, .2f);
        yield return mine.Tween(.35f + .16f * MathF.Min(8, Math.Abs(way)), t =>
        {
            ArrangeRows(from, t);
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
    public Node RowOf(int rank) => rows[Math.Min(rank - firstRank, (int)(scroll.ActualSize.Y / RowPitch) - 1)];

    /// <summary>
    /// Returns the index of the row at which the player stood, or the nearest one if the list doesn't have it.
    /// </summary>
    private int RowIndexOf(int previous) =>
        previous < 1 || myIndex < 0 ? myIndex : Math.Clamp(previous - firstRank, 0, rows.Length - 1);

    /// <summary>Arranges the rows for one moment of the move.</summary>
    /// <param name="from">The index of the row from which the player comes.</param>
    /// <param name="t">How much of the way is done, from 0 to 1.</param>
    private void ArrangeRows(int from, float t)
    {
        int way = from - myIndex;
        float at = from - way * t;
        scroll.StickyRow = null;
        scroll.ScrollOffset = CentredOffset(from) + (CentredOffset(myIndex) - CentredOffset(from)) * t;
        rows[myIndex].Translation = new(0, (at - myIndex) * RowPitch);
        rows[myIndex].ShowRank((int)MathF.Round(at) + firstRank);
        for (int i = 1; i <= Math.Abs(way); i++) MakeRoom(myIndex + i * Math.Sign(way), at);

        // A row that the player still has to pass stands one place closer to the player's new rank.
        void MakeRoom(int place, float at)
        {
            var row = rows[place];
            float gone = Math.Clamp(Math.Sign(way) * (place - at), 0, 1);
            row.Translation = new(0, -Math.Sign(way) * RowPitch * (1 - gone));
            row.ShowRank(place + firstRank - (gone < .5f ? Math.Sign(way) : 0));
        }
    }
}
