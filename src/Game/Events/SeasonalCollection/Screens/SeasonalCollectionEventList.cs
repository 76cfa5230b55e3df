namespace Zimoweave;

/// <summary>
/// The list of all events that give sweets: first those that run now, then those that are still to come, then those
/// that are over.
/// </summary>
public sealed class SeasonalCollectionEventList : Scroll
{
    /// <summary>The time in which rows move to their new places, in seconds.</summary>
    public const float MoveSeconds = .8f;
    private const float Gap = 12, HeaderHeight = 74;

    private readonly Node rowContainer;
    private readonly Label upcomingHeader = MakeHeader("collection_upcoming");
    private readonly Label endedHeader = MakeHeader("collection_ended");

    /// <summary>All rows, in the order that is right now.</summary>
    public SeasonalCollectionEventRowUi[] Rows { get; private set; }
    /// <summary>All rows, in the order on the screen. That may still be an earlier order.</summary>
    public SeasonalCollectionEventRowUi[] DisplayedRows { get; private set; } = [];

    public SeasonalCollectionEventList(IEnumerable<SeasonalCollectionEventRowUi> rows)
    {
        Size = Length.Fill;
        Rows = [.. rows];
        rowContainer = new Node { Width = Length.Fill, Children = [upcomingHeader, endedHeader, .. Rows] };
        Children = [rowContainer];
        foreach (var row in Rows) row.Anchor = Place.Top;
    }

    protected override void OnEnter()
    {
        base.OnEnter();
        foreach (var row in Rows) Listen(row.EventEnded, SortAgain);
    }

    /// <summary>
    /// Moves the row of an event that has just ended to the others that are over. If the rows are still in an earlier
    /// order, they all move later.
    /// </summary>
    private void SortAgain()
    {
        bool isCurrentOrder = DisplayedRows.SequenceEqual(Rows);
        Rows = [.. Rows.OrderBy(row => row.Row.SortGroup).ThenBy(row => row.Row.SortTime)];
        if (isCurrentOrder) Arrange(Rows, MoveSeconds);
    }

    private static Label MakeHeader(string key) => new(Text.LiveOps(key))
    {
        FontSize = 44, Weight = 800, Colour = Palette.Soft, Anchor = Place.TopLeft, Height = HeaderHeight,
        Active = false,
    };

    /// <summary>
    /// Puts the rows in this order. The headings between the groups are hidden while the rows aren't sorted by group.
    /// </summary>
    public void Arrange(IReadOnlyList<SeasonalCollectionEventRowUi> order, float seconds = 0)
    {
        bool isSorted = order.Zip(order.Skip(1)).All(pair => pair.First.Row.SortGroup <= pair.Second.Row.SortGroup);
        DisplayedRows = [.. order];
        upcomingHeader.Active = false;
        endedHeader.Active = false;
        float y = 0;
        int group = 0;
        foreach (var row in order)
        {
            if (isSorted && row.Row.SortGroup > group)
            {
                group = row.Row.SortGroup;
                var header = group == 1 ? upcomingHeader : endedHeader;
                header.Active = true;
                header.Offset = new(14, y);
                if (seconds > 0) header.Tween(seconds, t => header.Scale = t, Ease.Out);
                y += HeaderHeight;
            }
            Move(row, y, seconds);
            y += SeasonalCollectionEventRowUi.FullHeight + Gap;
        }
        rowContainer.Height = y;
    }

    private static void Move(Node row, float to, float seconds)
    {
        float from = row.Offset.Y;
        if (seconds <= 0 || from == to) row.Offset = new(0, to);
        else row.Tween(seconds, t => row.Offset = new(0, from + (to - from) * t), Ease.InOut);
    }
}
