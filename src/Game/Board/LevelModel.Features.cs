/*
 * Works out obstacle counts, boss data and feature lists from the level's own data, and changes
 * none of it. Grid patterns are read through Cells, which turns a missing pattern into an empty
 * sequence, so their counts come out as 0. GetLevelFeatures joins the results of GetIngredients
 * and GetBosses with worms, difficulty and lives, while ContainsFeature tests for a single
 * tutorial. Nothing is cached: each call reads the data as it is then.
 */
namespace Zimoweave;

/// <summary>What others ask a level about its obstacles and its difficulty.</summary>
public sealed partial class LevelModel
{
    /// <summary>
    /// The match is exact and case-sensitive; any other text, or null, means not hard.
    /// </summary>
    public bool IsHardLevel => difficulty is "hard" or "very hard" or "super hard";
    public bool IsNoMistake => lives == 1;
    public bool IsTwoLives => lives == 2;
    public bool IsBombLevel() => lives == 1;

    public int GetWormsCount() => worms?.Length ?? 0;
    /// <summary>
    /// Adds up the cell values, so a cell that holds 2 counts twice. HasHedgeTiles looks only for
    /// the value 1.
    /// </summary>
    public int GetHedgeCount() => Cells(hedgePattern).Sum();
    public int GetFrostTileCount() => Cells(frostPattern).Count(v => v != 0);
    /// <summary>
    /// Sums the values where GetFrostTileCount counts cells: a pattern with 0, 2 and 3 has two
    /// tiles but five layers.
    /// </summary>
    public int GetFrostLayerCount() => Cells(frostPattern).Sum();
    public int GetSlimesCount() => Cells(slimePattern).Count(v => v != 0);
    public int GetSoapTilesCount() => Cells(soapPattern).Count(v => v != 0);
    public int GetNumberOfBees() => bees?.Length ?? 0;
    /// <summary>
    /// Only the first boss counts here and in GetBossMaxLives; a null or empty list gives null and
    /// 0.
    /// </summary>
    public string? GetBossName() => bosses is [var first, ..] ? first.bossType.ToString() : null;
    public int GetBossMaxLives() => bosses is [var first, ..] ? first.lives : 0;
    public bool HasHedgeTiles() => Cells(hedgePattern).Contains(1);

    /// <summary>
    /// Flattens the grid row by row, so callers lose the positions.
    /// </summary>
    private static IEnumerable<int> Cells(int[,]? grid) => grid?.Cast<int>() ?? [];

    public static bool ContainsTilePosition(int[][][]? lists, (int X, int Y) cell) =>
        lists != null && lists.Any(list => ContainsTilePosition(list, cell));

    /// <summary>
    /// Each entry needs at least two numbers, X before Y; a shorter one throws when it is reached.
    /// </summary>
    public static bool ContainsTilePosition(int[][]? positions, (int X, int Y) cell) =>
        positions != null && positions.Any(p => p[0] == cell.X && p[1] == cell.Y);

    /// <summary>Can the level pay a bonus for its obstacles?</summary>
    public bool ApplicableBonusInLevel() =>
        (GetWormsCount() > 0 || GetSlimesCount() > 0 || GetNumberOfBees() > 0 || shells != null)
        && gameMode != GameMode.ChampionsLottery;

    /// <summary>The obstacles that lie on the board.</summary>
    public List<Util.LevelFeatures> GetIngredients()
    {
        // Patterns, shells and bees count as soon as they are not null, even if empty or all zero.
        // The counting methods can return 0 for the same level.
        List<Util.LevelFeatures> found = [];
        if (randomBubbles > 0) found.Add(Util.LevelFeatures.Bubble);
        if (HasHedgeTiles()) found.Add(Util.LevelFeatures.Hedge);
        if (slimePattern != null) found.Add(Util.LevelFeatures.Slime);
        if (shells != null) found.Add(Util.LevelFeatures.Shell);
        if (frostPattern != null) found.Add(Util.LevelFeatures.Frost);
        if (bees != null) found.Add(Util.LevelFeatures.Bee);
        if (soapPattern != null) found.Add(Util.LevelFeatures.Soap);
        return found;
    }

    /// <summary>
    /// Gives one entry per boss in list order, so two of a kind appear twice. Other boss types map
    /// to None and are filtered out.
    /// </summary>
    public List<Util.LevelFeatures> GetBosses() =>
    [
        .. (bosses ?? []).Select(boss => boss.bossType switch
        {
            BossType.HedgeBoss => Util.LevelFeatures.HedgeBoss,
            BossType.SpiderBoss => Util.LevelFeatures.SpiderBoss,
            BossType.IceBoss => Util.LevelFeatures.IceBoss,
            _ => Util.LevelFeatures.None,
        }).Where(feature => feature != Util.LevelFeatures.None),
    ];

    public List<Util.LevelFeatures> GetLevelFeatures()
    {
        List<Util.LevelFeatures> found = [];
        if (worms != null) found.Add(Util.LevelFeatures.Worm);
        found.AddRange(GetIngredients());
        found.AddRange(GetBosses());
        // Comes before difficulty and lives, so None means no worms, obstacles or bosses: a hard
        // level with one life and nothing else gives None, Hard, Bomb. The list is never empty.
        if (found.Count == 0) found.Add(Util.LevelFeatures.None);
        if (IsHardLevel) found.Add(Util.LevelFeatures.Hard);
        if (IsTwoLives) found.Add(Util.LevelFeatures.TwoLives);
        if (IsNoMistake) found.Add(Util.LevelFeatures.Bomb);
        return found;
    }

    /// <summary>Does the level have what the tutorial teaches?</summary>
    public bool ContainsFeature(TutorialType tutorial) => tutorial switch
    {
        TutorialType.Hedge => Cells(hedgePattern).Any(v => v != 0),
        TutorialType.Worm => worms is { Length: > 0 },
        TutorialType.Slime => Cells(slimePattern).Any(v => v != 0),
        TutorialType.Frost => Cells(frostPattern).Any(v => v != 0),
        TutorialType.Bubble => randomBubbles > 0,
        TutorialType.Shell => shells is { Length: > 0 },
        TutorialType.SaveTheBee => bees != null,
        TutorialType.NoMistake => IsNoMistake,
        TutorialType.TwoLives => IsTwoLives,
        TutorialType.Multilayered => levelType == LevelType.Multilayered,
        TutorialType.Soap => soapPattern is { Length: > 0 },
        TutorialType.HedgeBoss => GetBosses().Contains(Util.LevelFeatures.HedgeBoss),
        TutorialType.SpiderBoss => GetBosses().Contains(Util.LevelFeatures.SpiderBoss),
        TutorialType.IceBoss => GetBosses().Contains(Util.LevelFeatures.IceBoss),
        _ => false,
    };
}
