namespace Zimoweave;

/// <summary>
/// The layer over a level that carries everything a tutorial shows. It knows where the things of the board are on the
/// screen.
/// </summary>
public sealed partial class TutorialLayer : Node
{
    private readonly BoardView board;
    private readonly Action onResized;
    private Node? detailedPicture;

    /// <param name="onResized">Called when everything has been placed again after the window has changed its
    /// size.</param>
    public TutorialLayer(BoardView board, Action onResized)
    {
        this.board = board;
        this.onResized = onResized;
        Size = Length.Fill;
        Order = 1;
        Children = [spotlight];
    }

    protected override bool Covers(Vector2 p) => false;  // the player can touch the board beneath

    protected override void OnEnter() => Listen(App.Current.Resizing, () => Start(PlaceLater()));

    private Steps PlaceLater()
    {
        yield return Wait.Layout;
        foreach (var place in placements.ToArray()) place();
        onResized();
    }

    /// <summary>The area of the board's card or table. Zimo stands on its upper edge.</summary>
    public Rect BoardArea => LocalArea((board.Up<Card>() ?? board.Up<DuelInlay>() ?? (Node)board).Bounds);
    /// <summary>
    /// True if there is no room above the board, because worms, a boss or the other player of a duel are there.
    /// </summary>
    public bool IsCrowdedAbove =>
        Game.tileManager is { theBoss: not null } or { wormsBoard: not null } || Game.IsZimoClashMode;

    /// <summary>The width of the space beside the board in a wide window; 0 in others.</summary>
    public float SideColumnWidth => Up<SceneGame>()?.ZimoColumnWidth ?? Up<SceneGameZimoClash>()?.SideColumnWidth ?? 0;

    /// <summary>Replaces the picture on the board with the real thing that it shows.</summary>
    public Steps ShowDetailedPicture(string picture)
    {
        yield return Wait.Seconds(1.5f);
        var icon = new Icon(picture, 0);
        var box = Add(new Box
        {
            Anchor = Place.TopLeft, Radius = 40, Fill = new Fill(new(0xFFBFE7FF), new(0xFFE9F7FF)), Touchable = false,
            Children = [icon],
        });
        detailedPicture = box;
        KeepPlaced(box, () =>
        {
            var area = BoardArea;
            area.Inflate(-24, -24);
            box.Offset = new(area.Left, area.Top);
            box.Width = area.Width;
            box.Height = area.Height;
            float iconSize = area.Height * .78f;
            icon.Height = iconSize;
            icon.Width = iconSize;
        });
        box.FadeIn(.3f);
        icon.GrowIn(.5f, overshoot: 2);
    }

    /// <summary>Removes the picture, to make room for the next board.</summary>
    public void RemovePicture()
    {
        detailedPicture?.FadeAway(.3f);
        detailedPicture = null;
    }

    /// <summary>True if the cells keep their size when another board is loaded.</summary>
    public bool KeepsCellSize { set => board.KeepsCellSize = value; }

    public TutorialHandHelper AddHand() => Add(new TutorialHandHelper
    {
        GetSize = GetHandSize, IsOnBoard = position => BoardArea.Contains(position),
        Key = new KeyHint(new(.5f, 1.05f)) { Anchor = Place.TopLeft },
    });

    /// <summary>Returns the size of a hand at this place. On the board it grows with the cells.</summary>
    private float GetHandSize(Vector2 position) =>
        BoardArea.Contains(position) ? MathF.Max(TutorialHandHelper.Large, 1.2f * CellSize) : TutorialHandHelper.Large;

    private float CellSize => LocalArea(new Rect(0, 0, board.CellSizeOnScreen, 0)).Width;

    // ---- places, in the units of this layer
    public Vector2 PositionOf(Vector2Int cell) => ToLocal(board.CellToScreen(cell));
    /// <summary>Converts a place that is measured in cells from the lower left corner of the board.</summary>
    public Vector2 PositionOf(Vector2 position) => ToLocal(board.BoardToScreen(position));
    public Rect AreaOf(PairHolder strip) => LocalArea(board.ViewOf(strip).Bounds);
    public Vector2 PositionOf(PairHolder strip) => new(AreaOf(strip).MidX, AreaOf(strip).MidY);
    public Vector2 PositionOf(PairHolder strip, PairText number) => ToLocal(board.ViewOf(strip).NumberToScreen(number));
    public Rect AreaOf(PairHolder strip, PairText number)
    {
        var middle = PositionOf(strip, number);
        float halfHeight = CellSize * .22f;
        float halfWidth = number.GetNumber() < 10 ? halfHeight : halfHeight * 1.6f;
        return new Rect(middle.X - halfWidth, middle.Y - halfHeight, middle.X + halfWidth, middle.Y + halfHeight);
    }

    /// <summary>
    /// Returns the point where the hand taps a thing. On the switch, this is the half that isn't chosen.
    /// </summary>
    public Vector2 PositionOf(TutorialObject target)
    {
        if (target.targetObject is CrossButtonHelper switchButton) return ToLocal(switchButton.OtherHalfOnScreen);
        return ToLocal(target.targetObject.Center);
    }

    /// <summary>The area of a thing, with the badges that stick out over its edge.</summary>
    public Rect AreaOf(TutorialObject target)
    {
        var badges = target.targetObject.All<Badge>().Where(badge => badge.IsVisible);
        return LocalArea(badges.Aggregate(target.targetObject.Bounds, (area, badge) => Rect.Union(area, badge.Bounds)));
    }

    /// <summary>The block of cells between two of its corners.</summary>
    public Rect AreaOf(Vector2Int a, Vector2Int b)
    {
        Vector2 from = PositionOf(a), to = PositionOf(b);
        var area = new Rect(from.X, from.Y, to.X, to.Y).Standardized;
        float half = CellSize / 2;
        area.Inflate(half, half);
        return area;
    }
}
