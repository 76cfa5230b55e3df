namespace Zimoweave;

/// <summary>
/// Hides the numbers of a clue strip while its line shows an obstacle. When the last one has gone, the cover goes too,
/// and the line may turn out to be finished.
/// </summary>
public abstract class PairsCover : Owner
{
    private readonly TileManager board;
    private readonly PairHolder pairHolder;
    private readonly Func<bool> isCovered;
    private readonly Signal<Vector2Int> solved;

    protected PairsCover(TileManager board, PairHolder pairHolder, Signal<Vector2Int> solved, Func<bool> isCovered)
    {
        (this.board, this.pairHolder, this.isCovered, this.solved) = (board, pairHolder, isCovered, solved);
        Listen(solved, OnSolved);
    }

    private void OnSolved(Vector2Int cell)
    {
        if (isCovered()) return;
        solved.Drop(OnSolved);
        pairHolder.Uncover(this);
        board.CheckAutoFillWithoutClickingTile(cell);
    }
}

public sealed class HedgePairsCover(TileManager board, PairHolder pairHolder)
    : PairsCover(board, pairHolder, TileHedge.OnHedgeSolved, pairHolder.HaveHedgeTile);

public sealed class FrostPairsCover(TileManager board, PairHolder pairHolder)
    : PairsCover(board, pairHolder, TileFrost.OnFrostSolved, pairHolder.HaveFrostTile);
