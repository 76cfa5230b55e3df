namespace Zimoweave;

/// <summary>
/// The kinds of layers that a cell can have. Each value is named after its class. Saved boards contain the numbers.
/// </summary>
public enum TileType
{
    TileDefault = 0,
    TileBubble = 1,
    TileHedge = 2,
    TileWorm = 3,
    TileShell = 4,
    TileSlime = 5,
    TileFrost = 7,
    TileBee = 8,
    TileNonstop = 9,
    TileSoap = 10,
}

public enum TileState
{
    /// <summary>Not solved yet: the cell can be played.</summary>
    Default = 1,
    Correct = 2,
    /// <summary>Solved by a mistake: the cell shows what was right, and is marked as wrong.</summary>
    Incorrect = 3,
    /// <summary>The top layer, which is an obstacle, is being removed.</summary>
    Solving = 4,
}

/// <summary>The direction in which the cells of a non-stop board move.</summary>
public enum ShiftDirection { None = 0, Left = 1, Right = 2, Up = 3, Down = 4 }
