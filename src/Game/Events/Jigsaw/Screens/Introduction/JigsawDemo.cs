/*
 * Plays a short scripted scene on a small board of its own, apart from the player's progress. Show
 * sets up a board with three gaps, a pack and a reward box, then runs the steps in order. For each
 * gap it waits for PlaceMissingPiece, which flies a temporary piece from the pack to the board.
 */
namespace Zimoweave;

/// <summary>
/// Explains the jigsaw without words: a pack is torn open, its pieces go to their places, and a complete segment pays.
/// </summary>
public sealed class JigsawDemo(int boardId) : Replay
{
    private const int Columns = 3;
    private const float BoardWidth = 450;
    private static readonly int[] missingPieces = [4, 8, 2];

    private readonly JigsawCardboard cardboard = new(JigsawPicture.Of(boardId), Columns, seed: 5);

    protected override Steps Show()
    {
        var board = new JigsawBoard(cardboard, BoardWidth) { Offset = V(-150, 0) };
        for (int piece = 0; piece < cardboard.Count; piece++)
            if (!missingPieces.Contains(piece)) board.PlacePiece(piece);
        var box = new RewardBoxSkin(170) { Offset = V(270, 180) };
        var pack = new JigsawPack(Consumable.jigsaw_pack_common, 300) { Offset = V(270, -90), Opacity = 0 };
        Add(board);
        Add(box);
        Add(pack);
        yield return PopupBase.ArrivalAround(this);
        yield return pack.DropIn();
        yield return Wait.Seconds(.3f);
        yield return Start(pack.TearOpen());
        // Each flight is awaited before the next begins, so the pieces land in the order of the
        // array: 4, 8, 2.
        foreach (int index in missingPieces) yield return Start(PlaceMissingPiece(board, pack, index));
        pack.DropAway();
        yield return Wait.Seconds(.25f);
        yield return Start(box.Open());
        var coin = Add(new Icon("coin", 130) { Offset = V(270, 150) });
        yield return coin.Tween(.5f, t =>
        {
            coin.Translation = V(0, -190 * t);
            coin.Scale = .4f + .6f * t;
        }, Ease.OutBack);
        yield return Wait.Seconds(1.6f);
    }

    private Steps PlaceMissingPiece(JigsawBoard board, Node pack, int index)
    {
        // The same cell size as on the board, 450 / 3 = 150, so the flying piece matches the one
        // that replaces it.
        float cellSize = BoardWidth / Columns;
        var piece = Add(new JigsawPiece(cardboard, index, cellSize));
        // The positions below are read only after a layout has placed the new nodes.
        yield return Wait.Layout;
        Vector2 from = pack.Center, to = board.ToScreen(board.GetTopLeft(index) + V(cellSize, cellSize) / 2);
        yield return piece.Tween(.7f, t =>
        {
            // The subtracted term lifts the path into an arc: it is 0 at both ends and 27.5 units
            // halfway.
            piece.Center = Vector2.Lerp(from, to, t) - V(0, 110 * t * (1 - t));
            piece.LiftFraction = MathF.Sin(t * MathF.PI);
        }, Ease.InOut);
        // The flying piece gives way to the board's own piece at the same spot, which then
        // bounces.
        piece.Remove();
        board.PlacePiece(index).SnapIn();
        yield return Wait.Seconds(.2f);
    }
}
