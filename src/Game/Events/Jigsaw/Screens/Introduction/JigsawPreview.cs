/*
 * Composes a still picture from a tilted board with five gaps and three loose pieces beside it. It
 * uses a cardboard of its own with a fixed seed, so it does not depend on the player's run.
 */
namespace Zimoweave;

/// <summary>A view of the table, with a puzzle that is nearly done.</summary>
public sealed class JigsawPreview : Node
{
    private const int Columns = 5;
    private static readonly int[] missingPieces = [6, 12, 13, 17, 23];

    public JigsawPreview(int boardId)
    {
        Size = Length.Fill;
        Touchable = false;
        var cardboard = new JigsawCardboard(JigsawPicture.Of(boardId), Columns, seed: 3)
        {
            GoldenPieces = new HashSet<int> { 17 },
        };
        var board = new JigsawBoard(cardboard, 620) { Rotation = -.05f, Offset = V(-60, 24) };
        for (int piece = 0; piece < cardboard.Count; piece++)
            if (!missingPieces.Contains(piece)) board.PlacePiece(piece);
        Children = [board, .. missingPieces.Take(3).Select((piece, i) => MakeLoosePiece(cardboard, piece, i))];
    }

    /// <summary>
    /// The size 124 is the board's cell size, 620 / 5, and must change with it. For i = 0, 1, 2 the
    /// pieces stand at heights 70, 270 and 470, turned by .2, -.04 and -.28.
    /// </summary>
    private static JigsawPiece MakeLoosePiece(JigsawCardboard cardboard, int piece, int i) => new(cardboard, piece, 124)
    {
        Anchor = Place.TopRight, Offset = V(-34 - i % 2 * 26, 70 + i * 200), Rotation = .2f - .24f * i,
    };
}
