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

    /// <summary>
    /// What belongs to several cells or none, when all cells stand. In this order: bubbles, the worm board, hedge covers
    /// of strips, shells, the slime, soap, frost covers of strips, the first boss, bees.
    /// </summary>
    [NotBuiltYet("obstacles and bosses")]
    private void MakeMechanics() { }
}
