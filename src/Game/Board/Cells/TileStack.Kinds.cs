namespace Zimoweave;

/// <summary>Queries about the type and state of a cell.</summary>
public sealed partial class TileStack
{
    /// <summary>The cell's row and column in the arrays of the level file, whose first row is the top one.</summary>
    public Vector2Int GetMatrixIndex() => new(board.GridSize.x - 1 - index.x, index.y);

    public TileType GetCurrentTileType() => currentTileType;
    public bool IsCurrentTileType(TileType type) => currentTileType == type;
    public bool IsSolved() => State is TileState.Correct or TileState.Incorrect;
    /// <summary>Another name for <see cref="IsSolved"/>.</summary>
    public bool IsTileCompleted() => IsSolved();

    /// <summary>True for obstacles, which can't be cleared by filling or crossing.</summary>
    public bool IsBlockerTileType(TileType? type = null) => (type ?? currentTileType)
        is not (TileType.TileDefault or TileType.TileBubble or TileType.TileWorm or TileType.TileNonstop);

    /// <summary>True for plain and worm cells on which nothing lies, not even a bubble.</summary>
    public bool IsDefaultBasedType() => currentTileType is TileType.TileDefault or TileType.TileWorm;
    /// <summary>True for plain and worm cells that can be played, even if a bubble lies on them.</summary>
    public bool IsInteractableType() =>
        currentTileType is TileType.TileDefault or TileType.TileBubble or TileType.TileWorm;
    /// <summary>
    /// True if the line lock can stay on this cell: the player can play it, or a creature will move on and free it.
    /// </summary>
    public bool IsLockBasedType() => IsInteractableType() || currentTileType is TileType.TileSlime or TileType.TileBee;

    public int CompareTo(TileStack? other) => other == null ? 1 : index.CompareTo(other.TileIndex);
}
