/*
 * Keeps a sideways row of loose pieces in step with the player's piecesForPlacement. Each
 * PuzzleBoardPiece wires its JigsawPiece to the tray: while a place is sought, Fits passes the
 * question on to the board, and a drop ends in Put. Put tells the controller, takes the piece out
 * of the tray and has the board solve that position. The list of pieces sets the order in the row,
 * so Arrange has to run after every change to it.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>The tray: pieces that wait for their places. It slides sideways, and a piece is pulled out of it.</summary>
public sealed class PuzzleBoardPieceHolder : Node
{
    private readonly Cardboard cardboard;
    private readonly PuzzleBoard board;
    private readonly float cell;
    private readonly Node row = new() { Height = Length.Fill };
    private readonly Scroll scroll;
    private readonly List<PuzzleBoardPiece> pieces = [];

    private const float Room = 1.5f, Edge = 30;
    private float Step => cell * Room;

    private static JigsawEventController Jigsaw => EventsManager.Get<JigsawEventController>();

    public PuzzleBoardPieceHolder(Cardboard cardboard, PuzzleBoard board, float cell)
    {
        (this.cardboard, this.board, this.cell, Width, Height) = (cardboard, board, cell, Length.Fill, 250);
        Add(new Lid());
        Add(scroll = new Scroll { Width = Length.Fill, Height = Length.Fill, Across = true, Clips = false, Children = [row] });
        SetupPiecesForPlacing();
    }

    /// <summary>Adds what has come since.</summary>
    public void SetupPiecesForPlacing()
    {
        // Only indices that the tray doesn't hold yet get a piece, so this can be called again at
        // any time. ToArray completes the comparison with the list before the loop adds to that
        // list.
        foreach (int piece in Jigsaw.PlayerData.piecesForPlacement.Except(pieces.Select(one => one.Index)).ToArray())
            pieces.Add(row.Add(new PuzzleBoardPiece(this, new JigsawPiece(cardboard, piece, cell) { InRow = true })));
        Arrange();
    }

    private void Arrange()
    {
        // With a cell of 100 a step is 150, so the third piece goes to 30 + 2 * 150 = 330, and
        // three pieces make the row 510 wide.
        foreach (var (i, piece) in pieces.Index()) piece.SlideTo(V(Edge + i * Step, 0));
        row.Width = pieces.Count * Step + 2 * Edge;
    }

    internal Vector2? Fits(int piece, Vector2 at) => board.Fits(piece, at);

    internal void Put(PuzzleBoardPiece piece)
    {
        Jigsaw.PlacePieces(piece.Index);
        // The piece has to leave both the list and the row: the list decides the places, the row
        // what is seen. Arrange then closes the gap.
        pieces.Remove(piece);
        piece.Remove();
        board.SolvePosition(piece.Index);
        Arrange();
    }

    private sealed class Lid : ClayPicture
    {
        protected override void Paint(Clay clay)
        {
            float w = Extent.X, h = Extent.Y;
            // The slabs begin 30 units outside the tray on both sides, which keeps their rounded
            // ends out of its width.
            clay.Blur(Slab(-30, 16, w + 60, h, 10), 14, Light.Noon.Shade.Fade(.4f));
            clay.Form(Slab(-30, 0, w + 60, h, 10), new(0xFFE7C79A), 12, fall: .15f);
            var inside = Slab(-30, 20, w + 60, h - 40, 6);
            clay.Flat(inside, new(0xFFFFF3DC));
            clay.Inside(inside, () => clay.Rim(inside, V(0, 14), 12, new Color(0xFF8A5540).Fade(.5f)));
        }
    }
}

/// <summary>A place in the tray and the piece that belongs there.</summary>
public sealed class PuzzleBoardPiece : Node
{
    private readonly JigsawPiece piece;

    public int Index => piece.Index;

    public PuzzleBoardPiece(PuzzleBoardPieceHolder tray, JigsawPiece piece)
    {
        (this.piece, Width, Height, Anchor) = (piece, piece.Width.Value * 1.5f, Length.Fill, Place.TopLeft);
        Add(piece);
        piece.Fits = at => tray.Fits(Index, at);
        piece.Dropped = _ => tray.Put(this);
    }

    public void SlideTo(Vector2 place)
    {
        // Offset jumps to the new place at once, while Shift holds the way back to where the piece
        // is seen now and shrinks to zero. Going from 480 to 330, Shift starts at 150 and is 75
        // halfway. Because the old Shift is counted in, a piece that is still sliding turns round
        // without a jump.
        var from = Offset + Shift - place;
        Offset = place;
        if (Shown && from != default) Tween(.25f, t => Shift = from * (1 - t));
    }
}
