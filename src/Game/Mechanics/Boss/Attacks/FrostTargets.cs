namespace Zimoweave;

/// <summary>
/// Chooses the cells that the ice boss freezes: only cells where every layer can still be thawed, and first those where
/// the ice is most in the player's way.
/// </summary>
internal sealed class FrostTargets(TileManager board)
{
    private const float IntersectionBonusThreshold = .6f, IntersectionBonusScore = 1.5f;

    private static int CountOpenNeighbours(Vector2Int cell) =>
        Util.GetNearTiles(cell, includeCorners: false, includeSolved: false, includeNonDefaultTypes: false).Count;

    private TileFrost? GetFrost(Vector2Int cell) => board[cell].CurrentTile as TileFrost;

    /// <summary>
    /// Returns the cells that may be frozen. Those whose row and column are nearly solved come first.
    /// </summary>
    public List<Vector2Int> ListBestFirst()
    {
        var cells = board.Cells.Select(cell => cell.TileIndex).Where(cell => IsEligibleTarget(cell) && CanTarget(cell));
        return [.. cells.OrderByDescending(Score)];
    }

    /// <summary>
    /// Returns how much the ice would be in the player's way here. A small random part decides between equal cells.
    /// </summary>
    private float Score(Vector2Int cell)
    {
        float row = GetLineProgress(board.GetPairHolder(cell.x, true));
        float column = GetLineProgress(board.GetPairHolder(cell.y, false));
        bool areBothNearlySolved = row > IntersectionBonusThreshold && column > IntersectionBonusThreshold;
        float bonus = areBothNearlySolved ? IntersectionBonusScore : 0;
        return row + column + bonus + App.Current.Random.NextSingle() * .1f;
    }

    private static float GetLineProgress(PairHolder line) =>
        line.GetMyTileStacks().Average(cell => cell.IsSolved() ? 1f : 0f);

    private bool IsEligibleTarget(Vector2Int cell) =>
        board[cell].State == TileState.Default && !board.IsConeReservedTile(cell)
        && (board[cell].IsDefaultBasedType() || GetFrost(cell) is { CurrentLayerCount: < TileFrost.MaxLayers });

    /// <summary>Returns the most layers that the open neighbours can thaw; 0 if the cell has as many already.</summary>
    public int GetHighestSafeLayer(Vector2Int cell)
    {
        int safeLayers = Math.Min(CountOpenNeighbours(cell), TileFrost.MaxLayers);
        bool hasAllLayers = GetFrost(cell) is { } frost && frost.CurrentLayerCount >= safeLayers;
        return hasAllLayers ? 0 : safeLayers;
    }

    /// <summary>True if the cell may be frozen. It must not be the neighbour that other ice needs to thaw.</summary>
    public bool CanTarget(Vector2Int cell)
    {
        if (GetHighestSafeLayer(cell) < 1) return false;
        if (GetFrost(cell) != null) return true;
        return Util.GetNearTiles(cell, includeCorners: false, includeSolved: false, [TileType.TileFrost])
            .All(neighbour => CountOpenNeighbours(neighbour) - 1 >= GetFrost(neighbour)!.CurrentLayerCount);
    }

    /// <summary>
    /// Freezes a cell with as many layers as its neighbours can thaw, but not more than
    /// <paramref name="maxLayers"/>. The frost also covers clues.
    /// </summary>
    public void PlaceFrost(Vector2Int cell, int maxLayers)
    {
        int safeLayers = GetHighestSafeLayer(cell);
        if (safeLayers < 1 || board[cell].State != TileState.Default) return;
        int layers = Math.Min(maxLayers, safeLayers);
        if (GetFrost(cell) == null) board[cell].InsertAsCurrentLayer(TileType.TileFrost);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_FrostLayerSolved);
        while (GetFrost(cell) is { } frost && frost.CurrentLayerCount < layers) frost.IncrementLayer();
        board.SetFrostPairHolders();
    }
}
