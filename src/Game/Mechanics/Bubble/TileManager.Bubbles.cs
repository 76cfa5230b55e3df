namespace Zimoweave;

/// <summary>Bubbles on the board.</summary>
public sealed partial class TileManager
{
    /// <summary>
    /// The cells that a burst bubble is about to solve. In a resumed level they are solved as soon as the board has
    /// entered.
    /// </summary>
    internal readonly List<Vector2Int> jellyTargets = [];

    /// <summary>Returns random open cells without obstacles; fewer, if there aren't enough.</summary>
    public List<Vector2Int> GetRandomTiles(int count)
    {
        var openCells = Cells.Where(cell => cell.State == TileState.Default && cell.IsDefaultBasedType())
            .Select(cell => cell.TileIndex).Except(jellyTargets).Where(cell => !IsConeReservedTile(cell)).ToArray();
        App.Current.Random.Shuffle(openCells);
        return [.. openCells.Take(count)];
    }

    /// <summary>
    /// Puts bubbles on the given cells or, if there are none, on random ones. A resumed board gets its saved bubbles.
    /// </summary>
    private void BubbleSetup(List<Vector2Int> positions)
    {
        if (IsResumed) positions = [.. RegularSnapshot.bubblePositions.Where(IsTileValid)];
        else if (loadedLevel.randomBubbles > 0 && positions.Count == 0)
            positions = GetRandomTiles(loadedLevel.randomBubbles);
        foreach (var cell in positions) this[cell].InsertAsCurrentLayer(TileType.TileBubble);
        if (IsResumed) jellyTargets.AddRange(RegularSnapshot.jellyTargets.Where(IsTileValid));
    }

    /// <summary>Solves the cells to which jelly was flying when the player left the level.</summary>
    private void LandJelly()
    {
        foreach (var cell in jellyTargets.ToArray())
        {
            jellyTargets.Remove(cell);
            SolveTile(cell.x, cell.y);
        }
        solvedInOneMove.Clear();
    }
}
