namespace Zimoweave;

/// <summary>What others ask about a cell.</summary>
public sealed partial class TileStack
{
    /// <summary>Row and column in the grids of the level file, whose first row is the top one.</summary>
    public Vector2Int GetMatrixIndex() => new(board.GridSize.x - 1 - index.x, index.y);

    public TileType GetCurrentTileType() => currentTileType;
    public bool IsCurrentTileType(TileType type) => currentTileType == type;
    public bool IsSolved() => State is TileState.Correct or TileState.Incorrect;
    public bool IsTileCompleted() => IsSolved();

    /// <summary>Has to be cleared by other means than filling or crossing.</summary>
    public bool IsBlockerTileType(TileType? type = null) => (type ?? currentTileType)
        is not (TileType.TileDefault or TileType.TileBubble or TileType.TileWorm or TileType.TileNonstop);

    public bool IsDefaultBasedType() => currentTileType is TileType.TileDefault or TileType.TileWorm;
    public bool IsInteractableType() =>
        currentTileType is TileType.TileDefault or TileType.TileBubble or TileType.TileWorm;
    public bool IsLockBasedType() => IsInteractableType() || currentTileType is TileType.TileSlime or TileType.TileBee;

    public int CompareTo(TileStack? other) => other == null ? 1 : index.CompareTo(other.TileIndex);
}
