namespace Zimoweave;

/// <summary>Where the ice boss may freeze, so that every layer can still be thawed, and where it hurts most.</summary>
internal sealed class FrostTargets(TileManager board)
{
    private const float IntersectionBonusThreshold = .6f, IntersectionBonusScore = 1.5f;

    private static int OpenNeighbours(Vector2Int cell) =>
        Util.GetNearTiles(cell, includeCorners: false, includeSolved: false, includeNonDefaultTypes: false).Count;

    private TileFrost? FrostOn(Vector2Int cell) => board[cell].CurrentTile as TileFrost;

    /// <summary>The cells that it may freeze, those first whose row and column are nearly solved.</summary>
    public List<Vector2Int> Best() =>
        [.. board.Cells.Select(cell => cell.TileIndex)
            .Where(cell => IsEligibleTarget(cell) && CanTarget(cell)).OrderByDescending(Score)];

    private float Score(Vector2Int cell)
    {
        float row = Progress(board.GetPairHolder(cell.x, true)), column = Progress(board.GetPairHolder(cell.y, false));
        bool both = row > IntersectionBonusThreshold && column > IntersectionBonusThreshold;
        float bonus = both ? IntersectionBonusScore : 0;
        return row + column + bonus + App.Current.Random.NextSingle() * .1f;
    }

    private static float Progress(PairHolder line) => line.GetMyTileStacks().Average(cell => cell.IsSolved() ? 1f : 0f);

    private bool IsEligibleTarget(Vector2Int cell) =>
        board[cell].State == TileState.Default && !board.IsConeReservedTile(cell)
        && (board[cell].IsDefaultBasedType() || FrostOn(cell) is { CurrentLayerCount: < TileFrost.MostLayers });

    /// <summary>Layers that the open neighbours can thaw; 0 when it has as many already.</summary>
    public int GetHighestSafeLayer(Vector2Int cell)
    {
        int most = Math.Min(OpenNeighbours(cell), TileFrost.MostLayers);
        return FrostOn(cell) is { } frost && frost.CurrentLayerCount >= most ? 0 : most;
    }

    /// <summary>Freezing a cell must not take away the neighbour that other ice needs to thaw.</summary>
    public bool CanTarget(Vector2Int cell)
    {
        if (GetHighestSafeLayer(cell) < 1) return false;
        if (FrostOn(cell) != null) return true;
        return Util.GetNearTiles(cell, includeCorners: false, includeSolved: false, [TileType.TileFrost])
            .All(near => OpenNeighbours(near) - 1 >= FrostOn(near)!.CurrentLayerCount);
    }

    /// <summary>As many layers as its neighbours can thaw. They cover the clues, too.</summary>
    public void PlaceFrost(Vector2Int cell, int atMost)
    {
        int safe = GetHighestSafeLayer(cell);
        if (safe < 1 || board[cell].State != TileState.Default) return;
        int layers = Math.Min(atMost, safe);
        if (FrostOn(cell) == null) board[cell].InsertAsCurrentLayer(TileType.TileFrost);
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_FrostLayerSolved);
        while (FrostOn(cell) is { } frost && frost.CurrentLayerCount < layers) frost.IncrementLayer();
        board.SetFrostPairHolders();
    }
}
