namespace LevelMaker;

/// <summary>
/// A finished level in the pool from which the game chooses levels by skill: its obstacles, and the numbers that its
/// rating is made of.
/// </summary>
sealed record PoolLevel(int Number, int Type, int Grid, EloLevelPricing Pricing)
{
    /// <summary>Added to the rating for each further board of a level, because long levels are tiring.</summary>
    public const int EloPerLayer = 60;

    private static string Folder => Path.Combine(Workshop.Assets, "Levels/Islands");

    public int Elo => EloTierParams.Default.Price(Pricing, Type, Grid);
    public int[] Columns => [Number, Type, Grid, Pricing.BaseElo, Pricing.Lives, Pricing.Bubbles, Pricing.SlimeCells,
        Pricing.Shells, Pricing.HedgeThrows, Pricing.IceLayersX100, Pricing.SlimeCostX100];

    /// <summary>Reads and rates all levels in the folder, sorted by number.</summary>
    public static PoolLevel[] All() => [.. Directory.GetFiles(Folder, "Level*.json").AsParallel()
        .Select(file => Rate(int.Parse(Path.GetFileNameWithoutExtension(file)["Level".Length..])))
        .OrderBy(level => level.Number)];

    private static PoolLevel Rate(int number)
    {
        var level = Entry.ReadBoard($"{Folder}/Level{number}.json")!;
        int type = TypeOf(level), grid = level.levelPattern.GetLength(0);
        if (level.levelType != LevelType.Multilayered) return new(number, type, grid, Price(level));

        LevelModel[] layers = [.. Directory.GetFiles($"{Folder}/MultilayeredLevels/{number}")
            .Select(file => Entry.ReadBoard(file)!)];
        var prices = layers.Select(Price).ToArray();
        return new(number, layers.Aggregate(type, (types, layer) => types | TypeOf(layer)), grid,
            prices.MaxBy(price => price.BaseElo) with
            {
                BaseElo = prices.Max(price => price.BaseElo) + EloPerLayer * (layers.Length - 1),
                Lives = LivesOf(level),
            });
    }

    private static int TypeOf(LevelModel level) => EloLevelIngredients.MaskOf(one => one.IsFormat
        ? level.levelType == one.LevelType
        : one.Feature != LevelFeatures.None && level.GetLevelFeatures().Contains(one.Feature));

    private static int LivesOf(LevelModel level) => level.lives == 0 ? Entry.UsualLives : level.lives;

    /// <summary>
    /// Returns what the rating of a level is made of. Lives, bosses, bees and bubbles are not part of the base rating:
    /// the game adds them later, as percentages that depend on how far the player has come.
    /// </summary>
    private static EloLevelPricing Price(LevelModel level)
    {
        var solved = LevelRating.Solve(level);
        int n = level.levelPattern.GetLength(0), slime = level.GetSlimesCount();
        var hedge = level.bosses?.Find(boss => boss.bossType == BossType.HedgeBoss);
        var ice = level.bosses?.Find(boss => boss.bossType == BossType.IceBoss);
        int withoutSlime = HumanLikeSolver.Elo(solved, n, n);
        int elo = HumanLikeSolver.Elo(solved, n, n, slimeCells: slime);
        return new(elo, LivesOf(level), level.randomBubbles, slime, level.shells?.Length ?? 0,
            HumanLikeSolver.ExpectedBossThrows(solved, hedge?.lives ?? 0, LevelRating.AttackMoves(hedge, solved)),
            (int)Math.Round(100 * HumanLikeSolver.ExpectedIceLayers(
                solved, ice?.lives ?? 0, LevelRating.AttackMoves(ice, solved))),
            100 * (elo - withoutSlime));
    }
}
