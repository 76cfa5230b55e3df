/*
 * Builds a still picture of a puzzle in progress: a slightly turned board with five holes, and
 * three of the missing pieces lying at the right edge. It takes no touches.
 */
using static Zimoweave.Outlines;

namespace Zimoweave;

/// <summary>A view of the table, with a puzzle that is nearly done.</summary>
public sealed class PuzzleCorner : Node
{
    private const int Across = 5;
    /// <summary>
    /// The order matters: all five leave holes, but only the first three, 6, 12 and 13, are laid
    /// beside the board.
    /// </summary>
    private static readonly int[] missing = [6, 12, 13, 17, 23];

    public PuzzleCorner(int picture)
    {
        (Width, Height, Touchable) = (Length.Fill, Length.Fill, false);
        var cardboard = new Cardboard(JigsawPicture.Of(picture), Across, 3) { Golden = new HashSet<int> { 17 } };
        var board = new JigsawBoard(cardboard, 620) { Turn = -.05f, Offset = V(-60, 24) };
        for (int piece = 0; piece < cardboard.Count; piece++)
            if (!missing.Contains(piece)) board.Put(piece);
        Children = [board, .. missing.Take(3).Select((piece, i) => Beside(cardboard, piece, i))];
    }

    /// <summary>
    /// The pieces zigzag downwards: i = 0, 1, 2 gives x = -34, -60, -34 and y = 70, 270, 470. The
    /// size 124 is the board's 620 divided by Across, so the three numbers belong together.
    /// </summary>
    private static JigsawPiece Beside(Cardboard cardboard, int piece, int i) => new(cardboard, piece, 124)
    {
        Anchor = Place.TopRight, Offset = V(-34 - i % 2 * 26, 70 + i * 200), Turn = .2f - .24f * i,
    };
}
