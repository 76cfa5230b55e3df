namespace Zimoweave;

/// <summary>Updates the clue strip when cells of its line are solved.</summary>
public sealed partial class PairHolder
{
    public void OnTileSolved(Vector2Int cell)
    {
        if (!lineTiles.Contains(cell)) return;
        if (lineTiles.Count == 1) OnLineSolved();
        lineTiles.Remove(cell);
        completedPercentage = (myLineTiles.Count - lineTiles.Count) * 100f / myLineTiles.Count;
        if (lineTiles.Count > 0 && DebugLogger.IsLoggingTopicEnabled(LoggingTopic.GamePlay))
            DebugLogger.Log(LoggingTopic.GamePlay,
                $"Lista za {(IsRow ? "row" : "column")} je: {string.Concat(lineTiles.Select(open => $"{open}, "))}");
        GreyFound();
    }

    private void GreyFound()
    {
        bool wasFound = IsAllSolved();
        foreach (var number in textPairs)
            if (lineTiles.Count == 0 || LiesOutside(number.TileIndexes)) number.GreyOut();
        Changed.Raise();
        if (!wasFound && IsAllSolved()) Found.Raise();
    }

    /// <summary>True if all cells from the run to one end of the line are solved.</summary>
    private bool LiesOutside(List<Vector2Int> run) =>
        run.Count > 0 && (Along(run[^1]) < Along(lineTiles[0]) || Along(run[0]) > Along(lineTiles[^1]));

    private int Along(Vector2Int cell) => IsRow ? cell.y : -cell.x;

    private void OnLineSolved()
    {
        if (board.IsRestoring) return;                // the player has seen this before the level was left
        bool isBossWatching = !IsRow && board.HasBoss;
        if (isBossWatching) board.ColumnSwept.Raise(this);
        TileManager.OnLineSolved.Raise(IsRow);
        if (Game.Mode.RefillsBoard)
        {
            board.nonStop?.AddSolvedLines(this);
            if (!board.dragActive) TileManager.endlessMoveEnded.Raise();
            return;
        }
        if (isBossWatching) return;                     // the boss reacts to a solved column itself
        Pulsed.Raise();
        board.Start(Sweep());
    }

    private Steps Sweep()
    {
        yield return Wait.Seconds(.06f);
        foreach (var cell in GetMyTileStacks())
        {
            (cell.CurrentTile as TileDefault)?.HighlightTile(.55f);
            yield return Wait.Seconds(.04f);
        }
    }
}
