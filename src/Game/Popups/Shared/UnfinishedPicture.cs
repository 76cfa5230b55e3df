namespace Zimoweave;

/// <summary>
/// The picture of a level that isn't finished: only the cells that the player has solved show their colours.
/// </summary>
public sealed class UnfinishedPicture : LevelPicture
{
    private readonly HashSet<(int Row, int Column)> solvedCells = [];
    private readonly int cellsToFill;
    /// <summary>
    /// The board, if it is an endless one; otherwise null. Such a board no longer shows the level's picture, and is
    /// never nearly done.
    /// </summary>
    private readonly TileManager? endlessBoard;

    public UnfinishedPicture(LevelModel level, TileManager? board) : base(level)
    {
        endlessBoard = board?.nonStop != null ? board : null;
        foreach (var cell in board?.Cells ?? [])
        {
            if (cell.State == TileState.Correct) solvedCells.Add((Rows - 1 - cell.TileIndex.x, cell.TileIndex.y));
            if (!cell.ShouldBeFilled) continue;
            cellsToFill++;
            if (cell.State == TileState.Default) CellsLeft++;
        }
    }

    /// <summary>The number of cells that are still to be filled.</summary>
    public int CellsLeft { get; }
    public bool IsNearlyDone => endlessBoard == null && CellsLeft * 3 <= cellsToFill;

    protected override Color RestColour(int row, int column)
    {
        if (!solvedCells.Contains((row, column))) return new(0xFFE3ECFA);
        if (endlessBoard == null) return Colour(row, column);
        return endlessBoard[new(Rows - 1 - row, column)].ShouldBeFilled ? Palette.Sea : Palette.Paper;
    }

    /// <summary>
    /// Lets the open cells pulse in white. In a wide window the picture is as large as a board, and white alone would
    /// look empty, so a coloured light passes over them unless the picture is nearly done.
    /// </summary>
    protected override Color? GlowColour(int row, int column)
    {
        if (solvedCells.Contains((row, column))) return null;
        bool showsColours = App.Current.IsWide() && endlessBoard == null && !IsNearlyDone;
        if (showsColours) return PassingLightColour(row, column);
        return Palette.Paper.Fade(.3f + .3f * MathF.Sin(Time * 3 + row + column));
    }
}
