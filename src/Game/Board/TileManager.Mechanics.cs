namespace Zimoweave;

/// <summary>Where obstacles, bosses and live events come onto the board.</summary>
public sealed partial class TileManager
{
    public int bossesKilled;
    [NotBuiltYet("bosses")] public bool HasBoss => false;
    /// <summary>Every worm is found but for this press.</summary>
    [NotBuiltYet("the worm board")] public bool IsLastWormDone() => false;
    [NotBuiltYet("the worm board")] public bool CheckWormsDone() => true;

    /// <summary>What lies on a cell, from the top down.</summary>
    private IEnumerable<TileType> GetObstacles(Vector2Int cell, int row, int column)
    {
        var level = loadedLevel;
        if (Has(level.frostPattern)) yield return TileType.TileFrost;
        if (Has(level.slimePattern)) yield return TileType.TileSlime;
        if (LevelModel.ContainsTilePosition(level.shells, cell)) yield return TileType.TileShell;
        if (LevelModel.ContainsTilePosition(level.bees, cell)) yield return TileType.TileBee;
        if (level.hedgePattern?[row, column] == 1) yield return TileType.TileHedge;
        if (level.soapPattern?[row, column] == 1) yield return TileType.TileSoap;
        bool Has(int[,]? pattern) => pattern != null && pattern[row, column] != 0;
    }

    private bool boardSettled;

    /// <summary>
    /// Obstacles answer cells that are solved: from the end of the board's entry, when a resumed board has its cells
    /// back, and in the lessons about them.
    /// </summary>
    public bool ObstaclesAnswer(params ReadOnlySpan<TutorialType> lessons) => boardSettled || lessons.Contains(Game.currentTutorial);

    /// <summary>Soap cells that are still covered.</summary>
    public int unsolvedSoaptiles;

    /// <summary>What belongs to several cells or none, when all cells stand.</summary>
    private void MakeMechanics()
    {
        BubbleSetup(Game.currentTutorial == TutorialType.Bubble ? [new(1, 3), new(3, 2)] : []);
        SetHedgePairHolders();
        unsolvedSoaptiles = Cells.Count(cell => cell.IsCurrentTileType(TileType.TileSoap));
        SetFrostPairHolders();
    }

    /// <summary>Covers the strips of lines that show a hedge. Called again when a boss has thrown some.</summary>
    public void SetHedgePairHolders()
    {
        foreach (var strip in pairHolders) strip.ActivateHedgeCover();
    }

    public void SetFrostPairHolders()
    {
        foreach (var strip in pairHolders) strip.ActivateFrostCover();
    }
}
