namespace LevelMaker;

/// <summary>
/// A finished level in the pool from which the game chooses levels by skill: its obstacles, and the numbers that its
/// rating is made of.
/// </summary>
sealed record PoolLevel(int Number, int Type, int Grid, EloLevelPricing Pricing)
{
    /// <summary>Added to the rating for each further board of a level, because long levels are tiring.</summary>
    public const int EloPerLayer = 60;

    private static string Folder => Path.Combine(ToolFiles.Assets, "Levels/Islands");

    public int Elo => EloTierParams.Default.Price(Pricing, Type, Grid);
    public int[] Columns => [Number, Type, Grid, Pricing.BaseElo, Pricing.Lives, Pricing.Bubbles, Pricing.SlimeCells,
        Pricing.Shells, Pricing.HedgeThrows, Pricing.IceLayersX100, Pricing.SlimeCostX100];

    /// <summary>Reads and rates all levels in the folder, sorted by number.</summary>
    public static PoolLevel[] ReadAll() => [.. Directory.GetFiles(Folder, "Level*.json").AsParallel()
        .Select(file => Rate(int.Parse(Path.GetFileNameWithoutExtension(file)["Level".Length..])))
        .OrderBy(level => level.Number)];

    private static PoolLevel Rate(int number)
    {
        var level = FinishedLevel.ReadBoard($"{Folder}/Level{number}.json")!;
        int type = GetTypeMask(level), grid = level.levelPattern.GetLength(0);
        if (level.levelType != LevelType.Multilayered) return new(number, type, grid, MeasurePricing(level));

        LevelModel[] layers = [.. Directory.GetFiles($"{Folder}/MultilayeredLevels/{number}")
            .Select(file => FinishedLevel.ReadBoard(file)!)];
        var prices = layers.Select(MeasurePricing).ToArray();
        return new(number, layers.Aggregate(type, (types, layer) => types | GetTypeMask(layer)), grid,
            prices.MaxBy(price => price.BaseElo) with
            {
                BaseElo = prices.Max(price => price.BaseElo) + EloPerLayer * (layers.Length - 1),
                Lives = GetLives(level),
            });
    }

    private static int GetTypeMask(LevelModel level) => EloLevelIngredients.MaskOf(ingredient => ingredient.IsFormat
        ? level.levelType == ingredient.LevelType
        : ingredient.Feature != LevelFeatures.None && level.GetLevelFeatures().Contains(ingredient.Feature));

    private static int GetLives(LevelModel level) => level.lives == 0 ? FinishedLevel.UsualLives : level.lives;

    /// <summary>
    /// Returns what the rating of a level is made of. Lives, bosses, bees and bubbles are not part of the base rating:
    /// the game adds them later, as percentages that depend on how far the player has come.
    /// </summary>
    private static EloLevelPricing MeasurePricing(LevelModel level)
    {
        var solved = LevelRating.Solve(level);
        int n = level.levelPattern.GetLength(0), slime = level.GetSlimesCount();
        var hedge = level.bosses?.Find(boss => boss.bossType == BossType.HedgeBoss);
        var ice = level.bosses?.Find(boss => boss.bossType == BossType.IceBoss);
        int withoutSlime = HumanLikeSolver.Elo(solved, n, n);
        int elo = HumanLikeSolver.Elo(solved, n, n, slimeCells: slime);
        return new(elo, GetLives(level), level.randomBubbles, slime, level.shells?.Length ?? 0,
            HumanLikeSolver.ExpectedBossThrows(solved, hedge?.lives ?? 0, LevelRating.AttackMoves(hedge, solved)),
            (int)Math.Round(100 * HumanLikeSolver.ExpectedIceLayers(
                solved, ice?.lives ?? 0, LevelRating.AttackMoves(ice, solved))),
            100 * (elo - withoutSlime));
    }
}
