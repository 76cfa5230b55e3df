namespace Zimoweave;

/// <summary>
/// The list of a leaderboard. The player's own row always stays visible. It moves from the rank that the player saw
/// last to the current one.
/// </summary>
public sealed class LeaderboardUi : Tray
{
    private const float Gap = 12, OuterPadding = 16, RowPadding = 14;
    /// <summary>The distance from the top of one row to the top of the next.</summary>
    public const float RowPitch = LeaderboardItem.RowHeight + Gap;
    private readonly Scroll scroll;
    private readonly LeaderboardItem[] rows;
    private readonly int myIndex, firstRank;

    /// <param name="icon">The icon of what is counted.</param>
    /// <param name="getPrize">Returns the prize of a rank.</param>
    /// <param name="visibleRows">The number of rows that are visible at once.</param>
    /// <param name="firstRank">The rank with which the list begins. Better ranks stand on the podium.</param>
    public LeaderboardUi(IReadOnlyList<Standing> standings, string icon, Func<int, List<Reward>?> getPrize,
        float visibleRows, int firstRank = 1)
    {
        Padding = new(OuterPadding - RowPadding, OuterPadding, OuterPadding - RowPadding, 0);
        this.firstRank = firstRank;
        var boxStyleOf = RankBox.GetStyles(standings.Count, getPrize);
        int longestNameLength = standings.Select(player => player.Name.Length).Append(1).Max();
        rows = [.. standings.Skip(firstRank - 1).Select((player, i) =>
            new LeaderboardItem(firstRank + i, player, icon, boxStyleOf, getPrize, longestNameLength))];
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
        VisibleRows = visibleRows;
        if (myIndex >= 0) scroll.StickyRow = rows[myIndex];
    }

    public Node Rows => scroll;
    /// <summary>The player's row, if it isn't on the podium.</summary>
    public Node? OwnRow => myIndex < 0 ? null : rows[myIndex];
    public float VisibleRows { set => scroll.Height = HeightOf(rows.Length, value) - OuterPadding; }

    public static float HeightOf(int rows, float visibleRows) =>
        MathF.Min(visibleRows, rows) * RowPitch - Gap + 2 * OuterPadding;

    /// <summary>
    /// Returns the row of a rank. If that row lies too deep to be visible at the start of the list, it returns the last
    /// visible one.
    /// </summary>
    public Node RowOf(int rank) => rows[Math.Min(rank - firstRank, (int)(scroll.ActualSize.Y / RowPitch) - 1)];

    /// <summary>
    /// Returns the index of the row at which the player stood, or the nearest one if the list doesn't have it. Without
    /// an earlier rank, this is the player's current row. Returns -1 if the player isn't in the list.
    /// </summary>
    private int RowIndexOf(int previousRank) =>
        previousRank < 1 || myIndex < 0 ? myIndex : Math.Clamp(previousRank - firstRank, 0, rows.Length - 1);

    /// <summary>The index of the uppermost visible row.</summary>
    private int TopIndex => (int)(scroll.ScrollOffset / RowPitch);

    /// <summary>Returns the scroll position at which this row is in the middle.</summary>
    private float GetCentredOffset(int index) =>
        Math.Clamp(index * RowPitch + RowPitch / 2 - scroll.ActualSize.Y / 2, 0, scroll.Max);

    /// <summary>Scrolls to the rank that the player saw last.</summary>
    public void ScrollToRank(int previousRank) =>
        scroll.ScrollOffset = GetCentredOffset(Math.Max(0, RowIndexOf(previousRank)));

    /// <summary>
    /// Shows the rows one after another, with the player's own row at the rank that the player saw last. Hidden rows
    /// stay hidden.
    /// </summary>
    /// <param name="isAtOnce">True if all rows are there at once.</param>
    public Steps Reveal(int previousRank, bool isAtOnce)
    {
        int from = RowIndexOf(previousRank);
        ScrollToRank(previousRank);
        if (from != myIndex) ArrangeRows(from, 0);
        if (isAtOnce) yield break;
        int topIndex = TopIndex;
        foreach (var (i, row) in rows.Index())
        {
            if (row.Opacity <= 0) continue;
            float delay = .02f * Math.Max(0, i - topIndex);
            row.Tween(.2f, t =>
            {
                row.Opacity = MathF.Min(1, t);
                row.Scale = .86f + .14f * t;
            }, Ease.OutBack, delay);
        }
        yield return Wait.Seconds(.5f);
    }

    /// <summary>Lets all rows slide out, from the top down. Returns the animation of the first row.</summary>
    public Tween SlideOut()
    {
        int topIndex = TopIndex;
        Tween[] animations = [.. rows.Select(SlideOutRow)];
        return animations[0];

        Tween SlideOutRow(LeaderboardItem row, int index)
        {
            float delay = .02f * Math.Clamp(index - topIndex, 0, 12);
            return row.Tween(.35f, t => row.Translation = new(-1100 * t, row.Translation.Y), Ease.In, delay);
        }
    }

    /// <summary>
    /// Moves the player's row from the rank that the player saw last to the current one. The portraits that it passes
    /// jump.
    /// </summary>
    public Steps JumpFrom(int previousRank)
    {
        int from = RowIndexOf(previousRank);
        if (from == myIndex) yield break;
        int distance = Math.Abs(from - myIndex), direction = Math.Sign(from - myIndex);
        bool rises = direction > 0;
        var ownRow = rows[myIndex];
        int passed = 0;
        ArrangeRows(from, 0);
        AudioManager.Instance.PlaySound(
            rises ? AudioType.HotStreak_ProgressBarFill : AudioType.HotStreak_ProgressBarDeflating);
        yield return ownRow.Tween(.25f, t => ownRow.Scale = 1 + .03f * t, Ease.OutBack, .2f);
        yield return ownRow.Tween(.35f + .16f * MathF.Min(8, distance), t =>
        {
            ArrangeRows(from, t);
            for (int reached = (int)(distance * t); passed < reached; passed++)
                rows[from - passed * direction].Startle();
        }, Ease.InOut);
        scroll.StickyRow = ownRow;
        yield return ownRow.Tween(.25f, t => ownRow.Scale = 1.03f - .03f * t, Ease.OutBack);
    }

    /// <summary>
    /// Arranges the rows for one moment of the move. The player's row lies between its old and its new place; each row
    /// that it still has to pass stands one place closer to the new one.
    /// </summary>
    /// <param name="from">The index of the row from which the player comes.</param>
    /// <param name="progress">How much of the move is done, from 0 to 1.</param>
    private void ArrangeRows(int from, float progress)
    {
        int distance = Math.Abs(from - myIndex), direction = Math.Sign(from - myIndex);
        float position = from - (from - myIndex) * progress;
        scroll.StickyRow = null;
        scroll.ScrollOffset = GetCentredOffset(from) + (GetCentredOffset(myIndex) - GetCentredOffset(from)) * progress;
        rows[myIndex].Translation = new(0, (position - myIndex) * RowPitch);
        rows[myIndex].ShowRank((int)MathF.Round(position) + firstRank);
        for (int i = 1; i <= distance; i++)
        {
            int index = myIndex + i * direction;
            float passedFraction = Math.Clamp(direction * (index - position), 0, 1);
            rows[index].Translation = new(0, -direction * RowPitch * (1 - passedFraction));
            rows[index].ShowRank(index + firstRank - (passedFraction < .5f ? direction : 0));
        }
    }
}
