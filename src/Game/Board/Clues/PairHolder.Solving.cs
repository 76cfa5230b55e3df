namespace Zimoweave;

/// <summary>Updates the clue strip when cells of its line are solved.</summary>
public sealed partial class PairHolder
{
    public void OnTileSolved(Vector2Int cell)
    {
        if (!lineTiles.Contains(cell)) return;
        // If this is the last open cell, the line is solved. The cell stays in OpenTiles until the listeners were
        // called.
        if (lineTiles.Count == 1) OnLineSolved();
        lineTiles.Remove(cell);
        completedPercentage = (myLineTiles.Count - lineTiles.Count) * 100f / myLineTiles.Count;
        // The text means "The list for the row is".
        if (lineTiles.Count > 0 && DebugLogger.IsLoggingTopicEnabled(LoggingTopic.GamePlay))
            DebugLogger.Log(LoggingTopic.GamePlay,
                $"Lista za {(IsRow ? "row" : "column")} je: {string.Concat(lineTiles.Select(open => $"{open}, "))}");
        GreyOutFoundNumbers();
    }

    private void GreyOutFoundNumbers()
    {
        bool wasFound = IsAllSolved();
        foreach (var number in textPairs)
            if (lineTiles.Count == 0 || IsOutsideOpenTiles(number.TileIndexes)) number.GreyOut();
        Changed.Raise();
        if (!wasFound && IsAllSolved()) AllNumbersFound.Raise();
    }

    /// <summary>True if all cells from the run to one end of the line are solved.</summary>
    private bool IsOutsideOpenTiles(List<Vector2Int> run) =>
        run.Count > 0
        && (OrderInLine(run[^1]) < OrderInLine(lineTiles[0]) || OrderInLine(run[0]) > OrderInLine(lineTiles[^1]));

    private int OrderInLine(Vector2Int cell) => IsRow ? cell.y : -cell.x;

    private void OnLineSolved()
    {
        if (board.IsRestoring) return;  // the player has seen this before the level was left
        bool isBossWatching = !IsRow && board.HasBoss;
        if (isBossWatching) board.ColumnSwept.Raise(this);
        TileManager.OnLineSolved.Raise(IsRow);
        if (Game.Mode.RefillsBoard)
        {
            board.nonStop?.AddSolvedLines(this);
            if (!board.dragActive) TileManager.endlessMoveEnded.Raise();
            return;
        }
        if (isBossWatching) return;  // the boss reacts to a solved column itself
        Pulsed.Raise();
        board.Start(FlashLine());
    }

    private Steps FlashLine()
    {
        yield return Wait.Seconds(.06f);
        foreach (var cell in GetMyTileStacks())
        {
            (cell.CurrentTile as TileDefault)?.HighlightTile(.55f);
            yield return Wait.Seconds(.04f);
        }
    }
}
