namespace Zimoweave;

/// <summary>Ice over a cell, up to four layers thick. Each neighbour thaws one layer when it is solved.</summary>
public sealed class TileFrost : Tile
{
    public const int MaxLayers = 4;
    /// <summary>The neighbours that can still thaw a layer.</summary>
    private List<Vector2Int> nearTiles = [];

    /// <summary>Raised when the ice over this cell has thawed completely.</summary>
    public static Signal<Vector2Int> OnFrostSolved => Events<TileFrost>.Get<Signal<Vector2Int>>();

    /// <summary>Raised when a layer has thawed.</summary>
    public readonly Signal Cracked = new();

    public int CurrentLayerCount { get; private set; }

    public override bool CanBeAutoSolved => false;
    public override bool InteractWithShovel => false;
    public override bool InteractWithRocket => false;
    public override bool IsCorrect(InputMode inputMode) => false;
    public override bool Interact(InputMode inputMode, bool isCorrect) => false;

    public override void Init(TileStack tileStack)
    {
        base.Init(tileStack);
        CurrentLayerCount = 1;  // ice that a boss throws during play begins with one layer
        if (!TileManager.boardReadyToPlay)
            CurrentLayerCount = Math.Clamp(GetLayersInLevel(tileStack.GetMatrixIndex()), 1, MaxLayers);
        nearTiles = FindOpenNeighbours();
        Listen(TileStack.OnTileSolved, CheckCorrect);
    }

    private int GetLayersInLevel(Vector2Int cell)
    {
        var pattern = Board.loadedLevel.frostPattern;
        bool isInPattern = pattern != null && cell.x < pattern.GetLength(0) && cell.y < pattern.GetLength(1);
        return isInPattern ? pattern![cell.x, cell.y] : 1;
    }

    private List<Vector2Int> FindOpenNeighbours() => Util.GetNearTiles(
        tileStack.TileIndex, includeCorners: false, includeSolved: false, includeNonDefaultTypes: true);

    /// <summary>
    /// Adds a layer, because the ice boss freezes the cell once more. All neighbours that are open now can thaw a
    /// layer.
    /// </summary>
    public void IncrementLayer()
    {
        if (CurrentLayerCount == MaxLayers) return;
        CurrentLayerCount++;
        nearTiles = FindOpenNeighbours();
        Changed.Raise();
    }

    private void CheckCorrect(Vector2Int cell)
    {
        if (!Board.ObstaclesReact(TutorialType.Frost, TutorialType.IceBoss)) return;
        if (CurrentLayerCount == 0 || !nearTiles.Remove(cell)) return;
        CurrentLayerCount--;
        Game.levelStats.frostLayersSolved++;
        AudioManager.Instance.PlaySound(AudioType.GAMEPLAY_FrostLayerSolved);
        Cracked.Raise();
        if (CurrentLayerCount == 0) Solve(true);
        else Changed.Raise();
    }

    public override void Solve(bool isCorrect)
    {
        if (tileStack.State == TileState.Solving) return;
        tileStack.State = TileState.Solving;
        Game.levelStats.frostTilesSolved++;
        tileStack.CurrentTileSolved(false);
        OnFrostSolved.Raise(tileStack.TileIndex);
    }

    public override void AddToSnapshot(BaseSnapshot snapshot)
    {
        if (CurrentLayerCount > 0)
            (snapshot as RegularSnapshot)?.newFrostPositions.Add(new(tileStack.GetMatrixIndex(), CurrentLayerCount));
    }
}
