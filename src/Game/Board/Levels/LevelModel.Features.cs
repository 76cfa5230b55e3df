/*
 * Answers questions about a level's difficulty, lives and obstacles by reading its fields, and
 * changes none of them. The counts flatten a grid through ValuesOf, so an obstacle that the level
 * lacks counts as zero. GetLevelFeatures joins the results of GetIngredients and GetBosses with
 * the worms and the signs of difficulty. Only ApplicableBonusInLevel also depends on the game in
 * progress.
 */
namespace Zimoweave;

/// <summary>Queries about the obstacles and the difficulty of a level.</summary>
public sealed partial class LevelModel
{
    public bool IsHardLevel => difficulty is "hard" or "very hard" or "super hard";
    public bool IsNoMistake => lives == 1;
    public bool IsTwoLives => lives == 2;
    public bool IsBombLevel() => lives == 1;

    public int GetWormsCount() => worms?.Length ?? 0;
    /// <summary>
    /// The sum equals the number of hedges only while cells hold 0 or 1.
    /// </summary>
    public int GetHedgeCount() => ValuesOf(hedgePattern).Sum();
    public int GetFrostTileCount() => ValuesOf(frostPattern).Count(v => v != 0);
    /// <summary>
    /// Adds up the layers, whereas GetFrostTileCount counts cells: the values 2, 0, 1 and 3 give 6
    /// layers on 3 tiles.
    /// </summary>
    public int GetFrostLayerCount() => ValuesOf(frostPattern).Sum();
    /// <summary>
    /// Counts covered cells, not whole slimes: one with the parts 1, 2 and 3 counts as 3.
    /// </summary>
    public int GetSlimesCount() => ValuesOf(slimePattern).Count(v => v != 0);
    public int GetSoapTilesCount() => ValuesOf(soapPattern).Count(v => v != 0);
    public int GetNumberOfBees() => bees?.Length ?? 0;
    public string? GetBossName() => bosses is [var first, ..] ? first.bossType.ToString() : null;
    public int GetBossMaxLives() => bosses is [var first, ..] ? first.lives : 0;
    public bool HasHedgeTiles() => ValuesOf(hedgePattern).Contains(1);

    /// <summary>All obstacle grids, with their names in the level file.</summary>
    public IEnumerable<(string Name, int[,]? Grid)> GetObstacleGrids() =>
        gridFields.Where(grid => grid.Name is not (nameof(levelPattern) or nameof(wormsPattern)))
            .Select(grid => (grid.Name, (int[,]?)grid.GetValue(this)));

    private static IEnumerable<int> ValuesOf(int[,]? grid) => grid?.Cast<int>() ?? [];

    public static bool ContainsTilePosition(int[][][]? lists, Vector2Int cell) =>
        lists != null && lists.Any(list => ContainsTilePosition(list, cell));

    /// <summary>
    /// Both sides must count x from the bottom row; a row index of a grid has to be converted
    /// first.
    /// </summary>
    public static bool ContainsTilePosition(int[][]? positions, Vector2Int cell) =>
        positions != null && positions.Any(p => p[0] == cell.x && p[1] == cell.y);

    /// <summary>True if the level can pay a bonus for its obstacles.</summary>
    public bool ApplicableBonusInLevel() =>
        (GetWormsCount() > 0 || GetSlimesCount() > 0 || GetNumberOfBees() > 0 || shells != null)
        && !Game.levelStats.IsMode(GameMode.ChampionsLottery);

    /// <summary>Returns the kinds of obstacles on the board.</summary>
    public List<LevelFeatures> GetIngredients()
    {
        // Hedges need a cell with 1, but a grid of frost, slime or soap counts as soon as it
        // exists, even if all its cells are 0.
        List<LevelFeatures> found = [];
        if (randomBubbles > 0) found.Add(LevelFeatures.Bubble);
        if (HasHedgeTiles()) found.Add(LevelFeatures.Hedge);
        if (slimePattern != null) found.Add(LevelFeatures.Slime);
        if (shells != null) found.Add(LevelFeatures.Shell);
        if (frostPattern != null) found.Add(LevelFeatures.Frost);
        if (bees != null) found.Add(LevelFeatures.Bee);
        if (soapPattern != null) found.Add(LevelFeatures.Soap);
        return found;
    }

    /// <summary>
    /// Two bosses of the same kind give two entries; kinds without a case here are dropped.
    /// </summary>
    public List<LevelFeatures> GetBosses() =>
    [
        .. (bosses ?? []).Select(boss => boss.bossType switch
        {
            BossType.HedgeBoss => LevelFeatures.HedgeBoss,
            BossType.SpiderBoss => LevelFeatures.SpiderBoss,
            BossType.IceBoss => LevelFeatures.IceBoss,
            _ => LevelFeatures.None,
        }).Where(feature => feature != LevelFeatures.None),
    ];

    public List<LevelFeatures> GetLevelFeatures()
    {
        // None must be added before the signs of difficulty: a hard level with two lives and no
        // obstacles gives None, Hard, TwoLives.
        List<LevelFeatures> found = [];
        if (worms != null) found.Add(LevelFeatures.Worm);
        found.AddRange(GetIngredients());
        found.AddRange(GetBosses());
        if (found.Count == 0) found.Add(LevelFeatures.None);
        if (IsHardLevel) found.Add(LevelFeatures.Hard);
        if (IsTwoLives) found.Add(LevelFeatures.TwoLives);
        if (IsNoMistake) found.Add(LevelFeatures.Bomb);
        return found;
    }
}
