namespace Zimoweave;

/// <summary>The kinds of layers that a cell can have. A kind is the class of that name; numbers are stored.</summary>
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
    /// <summary>Untouched: the cell can be played.</summary>
    Default = 1,
    Correct = 2,
    /// <summary>Settled by a mistake: the cell shows the truth, marked wrong.</summary>
    Incorrect = 3,
    /// <summary>An obstacle on it is going away.</summary>
    Solving = 4,
}

/// <summary>Where the cells of a non-stop board move.</summary>
public enum ShiftDirection { None = 0, Left = 1, Right = 2, Up = 3, Down = 4 }
