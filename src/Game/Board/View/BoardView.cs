namespace Zimoweave;

/// <summary>
/// Draws the board and handles touches. Cells are counted from the bottom left everywhere; this class turns them into
/// positions on the screen.
/// </summary>
public sealed partial class BoardView : Node
{
    public const float CellSize = 80;
    private const float Margin = 12, FrameWidth = 10;

    private readonly TileManager board;
    private readonly List<CellView> cells = [];
    private readonly List<ClueView> clues = [];
    /// <summary>Everything that shows the current level. It is removed when the next board is built.</summary>
    private readonly List<Node> levelNodes = [];
    private readonly TileFxPoolHelper particles = new() { Order = 2 };
    private readonly ToolTipTile tooltip = new() { Order = 3 };
    private readonly BoardKeyboardInput keys;
    private Vector2 gridCorner;  // the top left corner of the grid; the clue strips lie left of it and above it
    /// <summary>
    /// The size for which the camera leaves space. With <see cref="KeepsCellSize"/>, that of the largest board so far.
    /// </summary>
    private Vector2 fittedSize;

    /// <summary>True if the next board keeps the current size of the cells.</summary>
    public bool KeepsCellSize;

    /// <summary>The look of filled cells that the player has chosen.</summary>
    internal readonly TileSet Tiles = CosmeticLoader.LevelTiles;

    /// <summary>
    /// The cell that was played last. Cells that are solved because of it are animated from there outward.
    /// </summary>
    internal Vector2Int LastPlayedCell;

    public BoardView(TileManager board)
    {
        this.board = board;
        keys = new BoardKeyboardInput(this, board) { Order = 2 };
        Anchor = Place.TopLeft;
    }

    protected override void OnEnter()
    {
        Listen(board.Built, Build);
        Listen(board.PictogramRevealed, cell => board.PictureAnimation = Start(RevealPicture(cell)));
        Listen(TileManager.FlashTile, (position, strength) =>
            CellViewAt(TileManager.WorldToGridPosition(position))?.Flash(strength));
        Listen(board.playerInput.DragChanged, (count, end) =>
        {
            lastDragCell = count > 0 ? end : null;
            if (count == 0 || Player.BoardTooltipsActive) ShowCountAbove(end, count);
        });
        Add(particles);
        Listen(board.tileSelection.Changed, ShowSelection);
        Listen(TileManager.BoosterActivated, ShowBoosterTargets);
        Listen(TileManager.BoosterStarted, (_, _) => ShowBoosterTargets(Consumable.None));
        Listen(board.ColumnSwept, column =>
        {
            if (board.theBoss is not HedgeBoss) return;
            foreach (var cell in column.AllTiles) Burst(cell, 3, Palette.Leaf);  // the hedge boss loses leaves
        });
        Listen(GameManager.OnPause, _ => UpdateOpacity());
        Listen(PopupManager.OnPopupFocusChanged, (_, _, _) => UpdateOpacity());
        var bubbles = new SoapBubbleSpawner(this) { Order = 2, Anchor = Place.TopLeft };
        if (board.nonStop is { } nonStop) ListenToNonStop(nonStop, bubbles);
        Add(tooltip);
        Add(keys);
        Add(new JellyDrops(this) { Order = 2, Anchor = Place.TopLeft });
        Add(bubbles);
        Add(new BossShadow(board, this) { Order = 1 });
    }

    /// <summary>Hides the board in a pause if the level runs against the clock.</summary>
    private void UpdateOpacity()
    {
        bool isPaused = Game.isIngameOptionsShowing || Game.shopInUse
            || PopupManager.Instance.IsPopupOpened(Game.Mode.PausePopup);
        FadeTo(isPaused && board.shouldHideBoardOnPause ? 0 : 1, .15f);
    }

    private void Build()
    {
        foreach (var node in levelNodes) node.Remove();
        levelNodes.Clear();
        cells.Clear();
        clues.Clear();
        gridCorner = new(ClueView.LengthOf(board, isRow: true), ClueView.LengthOf(board, isRow: false));
        Width = BoardLength(gridCorner.X, board.GridSize.y);
        Height = BoardLength(gridCorner.Y, board.GridSize.x);
        foreach (var strip in board.PairHolders)
            clues.Add(AddForLevel(new ClueView(board, strip) { Offset = TopLeftOf(strip) }));
        foreach (var cell in board.Cells) cells.Add(AddForLevel(new CellView(this, cell)));
        foreach (var boardObject in board.Objects)
            if (boardObject.MakeView(this) is { } view) AddForLevel(view).Order = 1;
        particles.GridCorner = gridCorner;
        particles.Rows = board.GridSize.x;
        FitCamera();
        if (board.helper is { Ended: false } helper) Listen(helper.CellHinted, cell => CellViewAt(cell)?.ShowHint());
        Repaint();
    }

    /// <summary>Adds a node that is removed when the next board is built.</summary>
    private T AddForLevel<T>(T node) where T : Node
    {
        levelNodes.Add(node);
        return Add(node);
    }

    private void FitCamera()
    {
        var boardSize = new Vector2(Width.Value, Height.Value);
        fittedSize = KeepsCellSize ? Vector2.Max(fittedSize, boardSize) : boardSize;
        if (Parent is Camera camera)
        {
            camera.FitArea = new Rect(boardSize.X - fittedSize.X, boardSize.Y - fittedSize.Y, boardSize.X, boardSize.Y);
            camera.GridSpacing = CellSize;
        }
    }

    /// <summary>
    /// Returns the size of the board when it is fitted into this space. Before there is a board, that is all of it.
    /// </summary>
    public Vector2 FitInto(Vector2 space) =>
        fittedSize.X > 0 && Parent is Camera camera ? fittedSize * camera.ZoomFor(fittedSize, space) : space;

    /// <summary>Fits the board into its space again and repaints it.</summary>
    internal void Reconfigure()
    {
        InvalidateLayout();
        Repaint();
    }

    /// <summary>
    /// Shows the number of cells above the first cell of a drag. In the upper rows it doesn't cover the clue numbers.
    /// </summary>
    private void ShowCountAbove(Vector2Int cell, int count)
    {
        var position = TopLeftOf(cell);
        float top = gridCorner.Y - FrameWidth + ToolTipTile.TopOffset;
        tooltip.ShowCount(count, new(position.X + CellSize / 2, Math.Max(position.Y, top)));
    }

    private CellView? CellViewAt(Vector2Int cell) =>
        board.IsTileValid(cell) ? cells[cell.x * board.GridSize.y + cell.y] : null;

    /// <summary>Draws a solved cell in the colours of the given player from now on. Used in duels.</summary>
    public void SetCellOwner(Vector2Int cell, TileSet owner) => CellViewAt(cell)?.Owner = owner;
    internal void ShowEmpty(Vector2Int cell) => CellViewAt(cell)?.ShowEmpty();

    // ---- positions
    /// <summary>The top left corner of a cell.</summary>
    public Vector2 TopLeftOf(Vector2Int cell) =>
        gridCorner + new Vector2(cell.y, board.GridSize.x - 1 - cell.x) * CellSize;
    public Vector2 MiddleOf(Vector2Int cell) => TopLeftOf(cell) + new Vector2(CellSize / 2);
    internal bool IsSolved(Vector2Int cell) => board[cell].IsSolved();
    /// <summary>
    /// The opacity of a creature on this cell. The line lock greys out creatures less than cells, because they are
    /// still active.
    /// </summary>
    internal float OpacityOf(Vector2Int cell) => board[cell].lockFaded ? .7f : 1;
    internal float OpacityOf(IEnumerable<Vector2Int> cells) => cells.Max(OpacityOf);
    internal void Burst(Vector2Int cell, int count, params Color[] colours) =>
        particles.Burst(MiddleOf(cell), count, 330, 17, .55f, colours);

    private Vector2 TopLeftOf(PairHolder strip) => strip.IsRow
        ? new(0, TopLeftOf(new Vector2Int(strip.MyIndex, 0)).Y)
        : new(TopLeftOf(new Vector2Int(0, strip.MyIndex)).X, 0);

    /// <summary>Returns the cell at a position in this view. It may lie outside the board.</summary>
    private Vector2Int CellAt(Vector2 position)
    {
        var gridPosition = (position - gridCorner) / CellSize;
        if (GridArea.Contains(position.X, position.Y))  // a touch on the frame counts for the cell next to it
            gridPosition = Vector2.Clamp(gridPosition, default, new(board.GridSize.y - .01f, board.GridSize.x - .01f));
        return new(board.GridSize.x - 1 - (int)MathF.Floor(gridPosition.Y), (int)MathF.Floor(gridPosition.X));
    }

    /// <summary>Returns the cell at a position on the screen, or null if there is none.</summary>
    internal Vector2Int? ScreenToCell(Vector2 position)
    {
        var cell = CellAt(ToLocal(position));
        return board.IsTileValid(cell) ? cell : null;
    }

    /// <summary>Returns the middle of a cell on the screen.</summary>
    public Vector2 CellToScreen(Vector2Int cell) => ToScreen(MiddleOf(cell));
    /// <summary>
    /// Converts a position in cells, counted from the lower left corner, to a position on the screen.
    /// </summary>
    public Vector2 BoardToScreen(Vector2 position) =>
        ToScreen(gridCorner + new Vector2(position.X, board.GridSize.x - position.Y) * CellSize);
    /// <summary>The width of a cell on the screen.</summary>
    public float CellSizeOnScreen => CellToScreen(new(0, 1)).X - CellToScreen(default).X;
    public ClueView ViewOf(PairHolder strip) => clues.Find(clue => clue.IsViewOf(strip))!;
    /// <summary>The area of all cells with the frame around them, and a little more.</summary>
    public Rect GridArea => new(
        gridCorner.X - FrameWidth - 6, gridCorner.Y - FrameWidth - 6,
        Width.Value - Margin + FrameWidth + 6, Height.Value - Margin + FrameWidth + 6);

    protected override void Paint(Pen pen)
    {
        if (cells.Count == 0) return;
        pen.Box(FrameOf(gridCorner, ActualSize), 22, Palette.Grid);
        foreach (var cell in cells)  // visible before the cells appear, and through greyed-out cells
        {
            var area = Rect.Create(cell.Offset.X, cell.Offset.Y, cell.Width.Value, cell.Height.Value);
            pen.Box(area, 12, Palette.OpenCell.Fade(.25f));
        }
    }

    internal static float BoardLength(float stripLength, int cellCount) => stripLength + cellCount * CellSize + Margin;
    internal static Rect FrameOf(Vector2 gridCorner, Vector2 boardSize) =>
        new(gridCorner.X - FrameWidth, gridCorner.Y - FrameWidth,
            boardSize.X - Margin + FrameWidth, boardSize.Y - Margin + FrameWidth);

    /// <summary>Lets all cells that the selected booster could hit light up repeatedly.</summary>
    private void ShowBoosterTargets(Consumable booster)
    {
        foreach (var cell in cells) cell.ShowAsTarget(booster);
    }
}
