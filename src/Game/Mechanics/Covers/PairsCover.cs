namespace Zimoweave;

/// <summary>
/// Hides the numbers of a clue strip while its line shows an obstacle. When the last one has gone, the cover goes too,
/// and the line may turn out to be finished.
/// </summary>
public abstract class PairsCover : Owner
{
    private readonly TileManager board;
    private readonly PairHolder pairHolder;
    private readonly TileType obstacle;
    private readonly Signal<Vector2Int> solved;

    /// <summary>What still lies on the line.</summary>
    public int Left => pairHolder.CountOpen(obstacle);
    /// <summary>There is more or less on the line.</summary>
    public readonly Signal Changed = new();

    protected PairsCover(TileManager board, PairHolder pairHolder, Signal<Vector2Int> solved, TileType obstacle)
    {
        (this.board, this.pairHolder, this.obstacle, this.solved) = (board, pairHolder, obstacle, solved);
        Listen(solved, OnSolved);
    }

    private void OnSolved(Vector2Int cell)
    {
        Changed.Raise();
        if (Left > 0) return;
        solved.Drop(OnSolved);
        pairHolder.Uncover(this);
        board.CheckAutoFillWithoutClickingTile(cell);
    }
}

public sealed class HedgePairsCover(TileManager board, PairHolder pairHolder)
    : PairsCover(board, pairHolder, TileHedge.OnHedgeSolved, TileType.TileHedge);

public sealed class FrostPairsCover(TileManager board, PairHolder pairHolder)
    : PairsCover(board, pairHolder, TileFrost.OnFrostSolved, TileType.TileFrost);
