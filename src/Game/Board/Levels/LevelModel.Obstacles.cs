namespace Zimoweave;

/// <summary>
/// The obstacles of a level. Level files use the names of the fields. Grids begin with the top row; positions are [x,
/// y] with x counted from the bottom, see <see cref="GetObstacles"/>.
/// </summary>
public sealed partial class LevelModel
{
    /// <summary>The number of bubbles. They appear on random cells.</summary>
    public int randomBubbles;
    /// <summary>
    /// The length of each worm. <see cref="wormsPattern"/> numbers the cells of all worms in one sequence.
    /// </summary>
    public int[]? worms;
    public int[,]? wormsPattern;
    /// <summary>1: a hedge covers the cell.</summary>
    public int[,]? hedgePattern;
    /// <summary>The number of ice layers on each cell.</summary>
    public int[,]? frostPattern;
    /// <summary>1: soap covers the cell.</summary>
    public int[,]? soapPattern;
    /// <summary>The number of the slime's part on each cell, counted from 1 at its head. 0: no slime.</summary>
    public int[,]? slimePattern;
    /// <summary>The positions of the cells that each shell covers.</summary>
    public int[][][]? shells;
    /// <summary>Bombs exist only in the format of level files: the game has no such obstacle.</summary>
    public int[][][]? bombPositions;
    public int[]? bombTimers;
    /// <summary>The position of each bee.</summary>
    public int[][]? bees;
    public List<BossModel>? bosses;

    public int GetWormsCount() => worms?.Length ?? 0;
    public int GetHedgeCount() => ValuesOf(hedgePattern).Sum();
    public int GetFrostTileCount() => ValuesOf(frostPattern).Count(value => value != 0);
    public int GetFrostLayerCount() => ValuesOf(frostPattern).Sum();
    public int GetSlimesCount() => ValuesOf(slimePattern).Count(value => value != 0);
    public int GetSoapTilesCount() => ValuesOf(soapPattern).Count(value => value != 0);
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

    public static bool ContainsTilePosition(int[][]? positions, Vector2Int cell) =>
        positions != null && positions.Any(position => position[0] == cell.x && position[1] == cell.y);

    /// <summary>True if the level can pay a bonus for its obstacles.</summary>
    public bool ApplicableBonusInLevel() =>
        (GetWormsCount() > 0 || GetSlimesCount() > 0 || GetNumberOfBees() > 0 || shells != null)
        && !Game.levelStats.IsMode(GameMode.ChampionsLottery);

    /// <summary>
    /// Returns the kinds of obstacles that lie on cells. Worms and bosses aren't among them; <see
    /// cref="GetLevelFeatures"/> returns everything.
    /// </summary>
    public List<LevelFeatures> GetIngredients()
    {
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

    /// <summary>Returns the obstacles on a cell, from the top layer down.</summary>
    public IEnumerable<TileType> GetObstacles(int row, int column)
    {
        var cell = new Vector2Int(levelPattern.GetLength(0) - 1 - row, column);
        if (Has(frostPattern)) yield return TileType.TileFrost;
        if (Has(slimePattern)) yield return TileType.TileSlime;
        if (ContainsTilePosition(shells, cell)) yield return TileType.TileShell;
        if (ContainsTilePosition(bees, cell)) yield return TileType.TileBee;
        if (hedgePattern?[row, column] == 1) yield return TileType.TileHedge;
        if (soapPattern?[row, column] == 1) yield return TileType.TileSoap;
        bool Has(int[,]? pattern) => pattern != null && pattern[row, column] != 0;
    }

    public List<LevelFeatures> GetBosses()
    {
        List<LevelFeatures> found = [];
        foreach (var boss in bosses ?? [])
        {
            if (boss.bossType == BossType.None) continue;
            var ingredients = Ingredient.All.Where(ingredient => ingredient.BossType == boss.bossType);
            found.AddRange(ingredients.Select(ingredient => ingredient.Feature));
        }
        return found;
    }

    public List<LevelFeatures> GetLevelFeatures()
    {
        List<LevelFeatures> found = [];
        if (worms != null) found.Add(LevelFeatures.Worm);
        found.AddRange(GetIngredients());
        found.AddRange(GetBosses());
        if (found.Count == 0) found.Add(LevelFeatures.None);
        if (IsHardLevel) found.Add(LevelFeatures.Hard);
        if (IsTwoLives) found.Add(LevelFeatures.TwoLives);
        if (IsNoMistake) found.Add(LevelFeatures.Bomb);  // a bomb is the sign of levels with a single life
        return found;
    }
}
