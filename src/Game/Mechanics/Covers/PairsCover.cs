namespace Zimoweave;

/// <summary>
/// Hides the numbers of a clue strip while there are obstacles of one kind on its line. The cover goes with the last
/// obstacle; then the line may turn out to be finished.
/// </summary>
public abstract class PairsCover : Owner
{
    private readonly TileManager board;
    private readonly PairHolder pairHolder;
    private readonly TileType obstacle;

    /// <summary>The number of obstacles left on the line.</summary>
    public int ObstaclesLeft => pairHolder.CountOpen(obstacle);
    /// <summary>Raised when the number of obstacles on the line may have changed.</summary>
    public readonly Signal Changed = new();

    protected PairsCover(TileManager board, PairHolder pairHolder, Signal<Vector2Int> solved, TileType obstacle)
    {
        this.board = board;
        this.pairHolder = pairHolder;
        this.obstacle = obstacle;
        Listen(solved, OnSolved);
    }

    private void OnSolved(Vector2Int cell)
    {
        Changed.Raise();
        if (ObstaclesLeft > 0) return;
        pairHolder.RemoveCover(this);
        board.CheckAutoFillWithoutClickingTile(cell);
    }
}

public sealed class HedgePairsCover(TileManager board, PairHolder pairHolder)
    : PairsCover(board, pairHolder, TileHedge.OnHedgeSolved, TileType.TileHedge);

public sealed class FrostPairsCover(TileManager board, PairHolder pairHolder)
    : PairsCover(board, pairHolder, TileFrost.OnFrostSolved, TileType.TileFrost);
