namespace Zimoweave;

/// <summary>A piece in the tray. When the player has held it for a while, its place in the picture glows.</summary>
public sealed class PuzzleBoardPiece : BaseBoardPiece
{
    private const float HintDelay = 3;

    private readonly PuzzleBoard board;
    private float heldSeconds;
    private Node? hint;

    public int Index { get; }

    public PuzzleBoardPiece(PuzzleBoardPieceHolder tray, PuzzleBoard board, JigsawPiece piece, float size)
        : base(piece, size)
    {
        this.board = board;
        Index = piece.Index;
        IsDefault = true;
        OnTap = () => tray.PlaceByKeyboard(this, board.GetCorrectPosition(Index));
        piece.FindDropPlace = position => board.FindDropPlace(Index, position);
        piece.Dropped = _ =>
        {
            var jigsaw = EventsManager.Get<JigsawEventController>();
            // If the piece has left the tray, everything was placed at once while this piece landed, and another show
            // tells of it.
            if (jigsaw.PlayerData.piecesForPlacement.Contains(Index))
                tray.MoveToBoard(this, Index, jigsaw.PlacePieces(Index));
        };
    }

    protected override void Update(float delta)
    {
        base.Update(delta);
        heldSeconds = Draggable.IsHeld ? heldSeconds + delta : 0;
        bool needsHint = Draggable.IsHeld && heldSeconds >= HintDelay;
        if (needsHint == (hint != null)) return;
        hint?.Remove();
        hint = needsHint ? board.ShowHint(Index) : null;
    }

    protected override void OnLeave() => hint?.Remove();
}
