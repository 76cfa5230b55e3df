namespace Zimoweave;

/// <summary>
/// The tray, with the pieces and jokers that are still to be placed. The player scrolls it along its lines, and drags
/// pieces out of it.
/// </summary>
public sealed class PuzzleBoardPieceHolder : Node
{
    /// <summary>The size of a piece with its tabs, in cells.</summary>
    private const float CellsPerPiece = 1.5f;
    /// <summary>The space at the ends of a line, and the space beside the lines.</summary>
    private const float EndSpace = 40, SideSpace = 26;
    /// <summary>The greatest size of a cell, in a tray below the board and in one beside it.</summary>
    private const float MaxCellInRow = 128, MaxCellInColumn = 150;
    /// <summary>Up to this number of pieces lie in a single line.</summary>
    private const int MaxPiecesInSingleLine = 5;

    private readonly JigsawCardboard cardboard;
    private readonly PuzzleBoard board;
    private readonly float cellSize, trayScale;
    private readonly int maxLines;
    private readonly bool isVertical;
    private readonly Node content = new();
    private readonly Scroll scroll;
    private readonly List<BaseBoardPiece> pieces = [];

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    /// <summary>Called when a piece was placed, with the segments that have paid.</summary>
    public Action<List<int>>? PiecePlaced;

    /// <param name="maxLines">The number of lines for which the tray has room.</param>
    /// <param name="isVertical">True if the tray stands beside the board, not below it.</param>
    /// <param name="previousPieces">The content of the tray that this one replaces. Pieces that weren't in it yet are
    /// added later.</param>
    public PuzzleBoardPieceHolder(JigsawCardboard cardboard, PuzzleBoard board, float cellSize, int maxLines,
        bool isVertical, IReadOnlyList<BaseBoardPiece>? previousPieces)
    {
        this.cardboard = cardboard;
        this.board = board;
        this.cellSize = cellSize;
        this.maxLines = maxLines;
        this.isVertical = isVertical;
        trayScale = MathF.Min(1, (isVertical ? MaxCellInColumn : MaxCellInRow) / cellSize);
        Length thickness = PieceSize * maxLines + 2 * SideSpace;
        Width = isVertical ? thickness : Length.Fill;
        Height = isVertical ? Length.Fill : thickness;
        Order = 1;  // pieces that are dragged out of the tray are drawn above the board
        content.Width = Length.Fill;
        content.Height = Length.Fill;
        scroll = new Scroll
        {
            Size = Length.Fill, IsHorizontal = !isVertical, MaxDragSlope = .33f,
            Clips = false, Children = [content],
        };
        Children = [new Lid(isVertical), scroll];
        AddJokers();
        AddPieces(previousPieces == null ? Jigsaw.PlayerData.piecesForPlacement
            : Jigsaw.PlayerData.piecesForPlacement.Intersect(GetIndexes(previousPieces)));
        if (IsEmpty) Opacity = 0;  // hidden until there is something in it
    }

    private float PieceSize => cellSize * trayScale * CellsPerPiece;
    public bool IsEmpty => pieces.Count == 0;
    public IReadOnlyList<BaseBoardPiece> Pieces => pieces;

    /// <summary>Adds the pieces and jokers that the player has got since the last call.</summary>
    /// <param name="from">Where they fly in from.</param>
    public void SetupPiecesForPlacing(Node from)
    {
        int previousCount = pieces.Count;
        AddJokers();
        AddPieces(Jigsaw.PlayerData.piecesForPlacement.Except(GetIndexes(pieces)));
        if (pieces.Count == previousCount) return;
        if (Opacity == 0) FadeIn(.2f);
        Start(FlyIn(from, pieces.Count - previousCount));
    }

    private static IEnumerable<int> GetIndexes(IEnumerable<BaseBoardPiece> pieces) =>
        pieces.OfType<PuzzleBoardPiece>().Select(piece => piece.Index);

    private void AddJokers()
    {
        int shownJokers = pieces.OfType<PuzzleBoardPieceJoker>().Count();
        for (int i = shownJokers; i < Player.Currencies.Get(Consumable.jigsaw_joker); i++)
            pieces.Add(content.Add(new PuzzleBoardPieceJoker(this, board, PieceSize)));
    }

    private void AddPieces(IEnumerable<int> newPieces)
    {
        foreach (int piece in newPieces.ToArray())
            pieces.Add(content.Add(new PuzzleBoardPiece(this, board, MakePiece(piece), PieceSize)));
        DistributeOverLines();
    }

    private JigsawPiece MakePiece(int piece) =>
        new(cardboard, piece, cellSize) { IsInScroll = true, TrayScale = trayScale };

    /// <summary>
    /// Scrolls the tray to its end, where the new pieces lie, and lets them fly in one after another.
    /// </summary>
    private Steps FlyIn(Node from, int count)
    {
        var newPieces = pieces.TakeLast(count).ToArray();
        foreach (var piece in newPieces) piece.Opacity = 0;
        yield return Wait.Layout;
        float start = scroll.ScrollOffset;
        yield return Tween(.2f, t => scroll.ScrollOffset = start + (scroll.Max - start) * t);
        foreach (var (i, piece) in newPieces.Index()) piece.FlyIn(from.Center, .12f * i);
    }

    private void DistributeOverLines()
    {
        int lines = pieces.Count <= MaxPiecesInSingleLine ? 1 : maxLines;
        foreach (var (i, piece) in pieces.Index()) piece.Line = i % lines;
        CloseGaps();
    }

    /// <summary>
    /// Closes the gaps in each line separately, so that pieces don't change their line while the player looks at them.
    /// </summary>
    private void CloseGaps()
    {
        var lines = pieces.GroupBy(piece => piece.Line).OrderBy(line => line.Key)
            .Select(line => line.ToArray()).ToArray();
        var screen = App.Current.Root.ActualSize;
        float trayLength = isVertical ? screen.Y : screen.X, contentLength = trayLength;
        float firstLine = SideSpace + (maxLines - lines.Length) * PieceSize / 2;
        foreach (var (lineIndex, line) in lines.Index())
        {
            float lineLength = line.Length * PieceSize;
            float firstPiece = MathF.Max(EndSpace, (trayLength - lineLength) / 2);
            contentLength = MathF.Max(contentLength, lineLength + 2 * EndSpace);
            foreach (var (pieceIndex, piece) in line.Index())
            {
                float along = firstPiece + pieceIndex * PieceSize, across = firstLine + lineIndex * PieceSize;
                piece.SlideTo(isVertical ? V(across, along) : V(along, across));
            }
        }
        if (isVertical) content.Height = contentLength;
        else content.Width = contentLength;
    }

    protected override void Update(float delta) =>
        board.IsJokerHeld = pieces.Exists(piece => piece is PuzzleBoardPieceJoker { Draggable.IsHeld: true });

    /// <summary>
    /// Places a piece for a player who uses the keyboard. Pieces that are still flying land first, and if they pay
    /// something, that is shown before.
    /// </summary>
    internal void PlaceByKeyboard(BaseBoardPiece piece, Vector2 position)
    {
        foreach (var other in pieces.ToArray()) other.Draggable.Arrive();
        var input = App.Current.Input;
        bool canBePlaced = !input.IsHolding && input.Reaches(piece, piece.Center)
            && piece.Draggable.Translation == default;
        if (canBePlaced) piece.Draggable.DragTo(position);
    }

    /// <summary>Moves a piece from the tray to the board.</summary>
    internal void MoveToBoard(BaseBoardPiece piece, int place, List<int> paidSegments)
    {
        pieces.Remove(piece);
        piece.Remove();
        board.SolvePosition(place);
        CloseGaps();
        PiecePlaced?.Invoke(paidSegments);
    }

    /// <summary>The background of the tray: the lid of the cardboard box in which the pieces came.</summary>
    private sealed class Lid(bool isVertical) : ClayPicture
    {
        /// <summary>How far the lid reaches beyond the screen.</summary>
        private const float BeyondScreen = 40;
        private static readonly Color cardboard = new(0xFFF0C48C), paper = new(0xFFFFF5E2);

        protected override object? PaintKey => isVertical;
        protected override void Paint(ClayPen clay)
        {
            float left = isVertical ? 0 : -BeyondScreen, top = isVertical ? -BeyondScreen : 0;
            float w = ActualSize.X - 2 * left, h = ActualSize.Y - 2 * top;
            clay.Blur(RoundRect(left, top + 18, w, h), 16, new Color(0xFF0A3550).Fade(.4f));
            clay.Shape(RoundRect(left, top, w, h), cardboard, 10, fall: .2f);
            using var inside = RoundRect(left + 16, top + 16, w - 32, h - 32);
            clay.Flat(inside, paper);
            clay.DrawInside(inside, () =>
            {
                clay.InnerEdge(inside, V(0, 12), 11, new Color(0xFF9C5F38).Fade(.55f));
                clay.InnerEdge(inside, V(0, -5), 7, new Color(0xFF9C5F38).Fade(.3f));
            });
        }
    }
}
