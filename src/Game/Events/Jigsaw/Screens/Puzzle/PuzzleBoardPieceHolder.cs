using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>
/// The tray, with the pieces and jokers that are still to be placed. The player scrolls it along its lines, and drags
/// pieces out of it.
/// </summary>
public sealed class PuzzleBoardPieceHolder : Node
{
    /// <summary>
    /// The size of a piece with its tabs, in cells; the space at the ends of a line, and the space beside the lines.
    /// </summary>
    private const float CellsPerPiece = 1.5f, EndSpace = 40, SideSpace = 26;
    /// <summary>The greatest size of the pieces in the tray. On a phone they have their full size.</summary>
    private const float MaxCellInRow = 128, MaxCellInColumn = 150;

    private readonly Cardboard cardboard;
    private readonly PuzzleBoard board;
    private readonly float cellSize, trayScale;
    private readonly int rows;
    private readonly bool isUpright;
    private readonly Node content = new();
    private readonly Scroll scroll;
    private readonly List<BaseBoardPiece> pieces = [];

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    /// <summary>Called when a piece was placed, with the parts that have paid.</summary>
    public Action<List<int>>? PiecePlaced;

    /// <param name="rows">The number of lines of pieces.</param>
    /// <param name="isUpright">True if the tray stands beside the board, not below it.</param>
    /// <param name="previousPieces">The content of the tray that this one replaces. Pieces that weren't in it yet are added
    /// later.</param>
    public PuzzleBoardPieceHolder(Cardboard cardboard, PuzzleBoard board, float cellSize, int rows, bool isUpright,
        IReadOnlyList<BaseBoardPiece>? previousPieces)
    {
        this.cardboard = cardboard;
        this.board = board;
        this.cellSize = cellSize;
        this.rows = rows;
        this.isUpright = isUpright;
        trayScale = MathF.Min(1, (isUpright ? MaxCellInColumn : MaxCellInRow) / cellSize);
        Length thickness = PieceSize * rows + 2 * SideSpace;
        Width = isUpright ? thickness : Length.Fill;
        Height = isUpright ? Length.Fill : thickness;
        Order = 1;  // pieces that are dragged out of the tray are drawn above the board
        content.Width = Length.Fill;
        content.Height = Length.Fill;
        scroll = new Scroll
        {
            Width = Length.Fill, Height = Length.Fill, IsHorizontal = !isUpright, MaxDragSlope = .33f,
            Clips = false, Children = [content],
        };
        Children = [new Lid(isUpright), scroll];
        AddJokers();
        Lay(previousPieces == null ? Jigsaw.PlayerData.piecesForPlacement
            : Jigsaw.PlayerData.piecesForPlacement.Intersect(GetIndexes(previousPieces)));
        if (IsEmpty) Opacity = 0;                                       // hidden until there is something in it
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
        Lay(Jigsaw.PlayerData.piecesForPlacement.Except(GetIndexes(pieces)));
        if (pieces.Count == previousCount) return;
        if (Opacity == 0) this.FadeIn(.2f);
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

    private void Lay(IEnumerable<int> newPieces)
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
        int lines = pieces.Count <= 5 ? 1 : rows;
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
        float trayLength = isUpright ? screen.Y : screen.X, top = SideSpace + (rows - lines.Length) * PieceSize / 2;
        foreach (var (y, line) in lines.Index())
        {
            float left = MathF.Max(EndSpace, (trayLength - line.Length * PieceSize) / 2);
            foreach (var (x, piece) in line.Index())
            {
                var (along, across) = (left + x * PieceSize, top + y * PieceSize);
                piece.SlideTo(isUpright ? V(across, along) : V(along, across));
            }
        }
        float neededLength = lines.Select(line => line.Length).DefaultIfEmpty().Max() * PieceSize + 2 * EndSpace;
        if (isUpright) content.Height = MathF.Max(trayLength, neededLength);
        else content.Width = MathF.Max(trayLength, neededLength);
    }

    protected override void Update(float delta) =>
        board.IsJokerHeld = pieces.Exists(piece => piece is PuzzleBoardPieceJoker { Draggable.IsHeld: true });

    /// <summary>
    /// Places a piece for a player who uses the keyboard. Pieces that are still flying land first, and if they pay
    /// something, that is shown before.
    /// </summary>
    internal void Lay(BaseBoardPiece piece, Vector2 position)
    {
        foreach (var other in pieces.ToArray()) other.Draggable.Arrive();
        if (App.Current.Input is { IsHolding: false } input && input.Reaches(piece, piece.Center)
            && piece.Draggable.Translation == default) piece.Draggable.DragTo(position);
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
    private sealed class Lid(bool isUpright) : ClayPicture
    {
        /// <summary>How far the lid reaches beyond the screen.</summary>
        private const float BeyondScreen = 40;
        private static readonly Color cardboard = new(0xFFF0C48C), paper = new(0xFFFFF5E2);

        protected override object? PaintKey => isUpright;
        protected override void Paint(ClayPen clay)
        {
            float w = ActualSize.X, h = ActualSize.Y;
            float left = isUpright ? 0 : -BeyondScreen, top = isUpright ? -BeyondScreen : 0;
            (w, h) = (w - 2 * left, h - 2 * top);
            clay.Blur(RoundRect(left, top + 18, w, h), 16, new Color(0xFF0A3550).Fade(.4f));
            clay.Shape(RoundRect(left, top, w, h), cardboard, 10, fall: .2f);
            using var inside = RoundRect(left + 16, top + 16, w - 32, h - 32);
            clay.Flat(inside, paper);
            clay.Inside(inside, () =>
            {
                clay.InnerEdge(inside, V(0, 12), 11, new Color(0xFF9C5F38).Fade(.55f));
                clay.InnerEdge(inside, V(0, -5), 7, new Color(0xFF9C5F38).Fade(.3f));
            });
        }
    }
}
