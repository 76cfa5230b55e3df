namespace Zimoweave;

/// <summary>
/// Another way to play, for players who want to check before cells are filled: a drag only marks a line, and its
/// release plays the line. A release above or below the board plays nothing.
/// </summary>
public sealed class TileSelectionHelper(TileManager board)
{
    /// <summary>How far above and below the board a release still plays the line, in cells.</summary>
    private const float MaxDistanceAbove = 1, MaxDistanceBelow = 1.5f;

    /// <summary>The cell where the marked line begins.</summary>
    private Vector2Int? firstSelectedTile;
    private List<PairHolder> highlightedStrips = [];

    /// <summary>The cells from the first one to the pointer.</summary>
    public List<Vector2Int> selectedTiles { get; private set; } = [];
    /// <summary>
    /// The marked cells, in the order in which they will be played. An obstacle ends the line, even if the first cells
    /// will remove it.
    /// </summary>
    public IEnumerable<Vector2Int> MarkedTiles => selectedTiles.TakeWhile(CanMark);
    /// <summary>True while the player marks a line.</summary>
    public bool IsMarking => firstSelectedTile != null;
    /// <summary>True while a release would play nothing.</summary>
    public bool IsDiscarding { get; private set; }
    public readonly Signal Changed = new();

    /// <summary>True if the player has chosen to play this way, and no booster is selected.</summary>
    public bool active => Player.TileSelectionActive && Game.boosterActive == Consumable.None;

    public void Press(Vector2Int cell)
    {
        if (InputBlockerController.IsInputBlocked(BlockerType.Board)) return;
        firstSelectedTile = cell;
        TileManager.MoveStarted.Raise();  // so that no hint interrupts the player
        Drag(TileManager.GetMiddle(cell));
    }

    /// <summary>
    /// True if a drag from this cell marks a line. Obstacles can't be marked and are pressed directly.
    /// </summary>
    public bool CanBeginMarking(Vector2Int cell) => active && board.playerInput.CanBeginDrag(cell) && CanMark(cell);

    /// <summary>True if a marked line can contain this cell. At any other cell the line ends.</summary>
    public bool CanMark(Vector2Int cell) => board[cell] is { IgnoresPresses: false } tile && !tile.IsBlockerTileType();

    public void Drag(Vector2 position)
    {
        if (firstSelectedTile is not { } first) return;
        bool isBeside = position.X < 0 || position.X > board.GridSize.y;
        bool isAbove = position.Y > board.GridSize.x + MaxDistanceAbove, isBelow = position.Y < -MaxDistanceBelow;
        IsDiscarding = !isBeside && (isAbove || isBelow);
        var offset = position - TileManager.GetMiddle(first);
        bool isVertical = MathF.Abs(offset.X) <= MathF.Abs(offset.Y);
        selectedTiles = board.GetDragLine(first, TileManager.WorldToGridPosition(position), isVertical);
        var last = selectedTiles[^1];
        HighlightStrips([board.GetPairHolder(last.x, true), board.GetPairHolder(last.y, false)]);
        Changed.Raise();
    }

    /// <summary>Shows the marks again, because an obstacle may have disappeared that ended the line.</summary>
    public void OnBoardChanged()
    {
        if (firstSelectedTile != null) Changed.Raise();
    }

    /// <summary>Plays the marked line, unless it is released above or below the board.</summary>
    public void Release(bool crosses = false, bool fills = false)
    {
        if (firstSelectedTile != null && !IsDiscarding)
            board.playerInput.PlayLine([.. MarkedTiles], crosses, fills);
        Cancel();
    }

    /// <summary>Drops the marked line without playing it.</summary>
    public void Cancel()
    {
        if (firstSelectedTile == null) return;
        firstSelectedTile = null;
        selectedTiles = [];
        IsDiscarding = false;
        HighlightStrips([]);
        Changed.Raise();
    }

    private void HighlightStrips(List<PairHolder> strips)
    {
        foreach (var strip in highlightedStrips.Except(strips)) strip.StopHightlight(StripHighlight.Marked);
        foreach (var strip in strips.Except(highlightedStrips)) strip.PlayHighlight(StripHighlight.Marked);
        highlightedStrips = strips;
    }
}
