namespace LevelMaker;

/// <summary>Puts obstacles on levels, in small or large doses, and only where no guessing is needed.</summary>
static class Obstacles
{
    /// <summary>An obstacle, the largest dose that is still fun, and the method that puts it on a board.</summary>
    public sealed record Kind(LevelFeatures Feature, int MaxAmount, Action<LevelModel, Random, int> Lay);

    public static readonly IReadOnlyList<Kind> All =
    [
        new(LevelFeatures.Hedge, 6, LayHedges),
        new(LevelFeatures.Bubble, 3, (level, _, amount) => level.randomBubbles = 1 + amount * AmountScale(level)),
        new(LevelFeatures.Frost, 6, LayFrost),
        new(LevelFeatures.Slime, 4, LaySlime),
        new(LevelFeatures.Soap, 3, LaySoap),
        new(LevelFeatures.Shell, 3, LayShells),
        new(LevelFeatures.Bee, 6, LayBees),
        new(LevelFeatures.HedgeBoss, 5, (level, _, amount) =>
            LayBoss(level, BossType.HedgeBoss, 2 + amount, GetSize(level) + 4 - amount)),
        new(LevelFeatures.SpiderBoss, 3, (level, _, amount) =>
            LayBoss(level, BossType.SpiderBoss, 1 + amount, 7 - amount)),
        new(LevelFeatures.IceBoss, 3, (level, _, amount) =>
            LayBoss(level, BossType.IceBoss, 2 + amount, GetSize(level) + 14 - amount)),
    ];

    /// <summary>
    /// Returns the level with its obstacles, or without any if no layout is fair. Tries many layouts in doses up to the
    /// given one, and takes the fair one whose rating is nearest to the wanted rating. Without a wanted rating, the
    /// level gets a little harder than it is without obstacles.
    /// </summary>
    public static LevelModel Lay(Func<LevelModel> makePlainLevel, IReadOnlyList<Kind> kinds, int amount, int seed,
        int? wantedRating)
    {
        if (kinds.Count == 0) return makePlainLevel();
        int target = wantedRating ?? LevelRating.Rate(makePlainLevel()) + 80 * kinds.Count;
        // bees fit only into few layouts, so try more
        bool hasBee = kinds.Any(kind => kind.Feature == LevelFeatures.Bee);
        var rated = FindFairLayouts(makePlainLevel, kinds, amount, seed, maxLayouts: hasBee ? 250 : 24)
            .Select(level => (level, Rating: LevelRating.Rate(level)));
        var nearestFirst = rated.OrderBy(rated => Math.Abs(rated.Rating - target)).Select(rated => rated.level);
        return FairnessTest.FindBest(nearestFirst) ?? makePlainLevel();
    }

    private static ParallelQuery<LevelModel> FindFairLayouts(Func<LevelModel> makePlainLevel, IReadOnlyList<Kind> kinds,
        int amount, int seed, int maxLayouts)
    {
        var random = new Random(seed);
        int attempts = maxLayouts * 5;
        return Enumerable.Range(0, attempts).Select(Layout)
            .AsParallel().AsOrdered().WithDegreeOfParallelism(3).Where(Boards.IsFair).Take(maxLayouts);

        LevelModel Layout(int attempt)
        {
            var level = makePlainLevel();
            bool isLast = attempt >= attempts * 3 / 4;  // the last quarter uses small doses, which fit more easily
            foreach (var kind in kinds)
                kind.Lay(level, random, isLast ? 1 : 1 + attempt % Math.Min(amount, kind.MaxAmount));
            return level;
        }
    }

    private static int GetSize(LevelModel level) => level.levelPattern.GetLength(0);
    private static int AmountScale(LevelModel level) => GetSize(level) >= 15 ? 2 : 1;

    /// <summary>Returns pairs of cells that mirror each other and don't touch, as a person would place them.</summary>
    private static HashSet<int> ChooseMirroredPairs(LevelModel level, Random random, int pairCount)
    {
        int n = GetSize(level);
        HashSet<int> cells = [];
        for (int attempt = 0; attempt < 200 && cells.Count < pairCount * 2; attempt++)
        {
            int cell = random.Next(n * n), mirrored = Stencil.Mirror(cell, n);
            if (cell == mirrored || cells.Contains(cell)) continue;
            var neighbours = new[] { cell, mirrored }.SelectMany(c => Puzzle.Neighbours(c, n));
            if (neighbours.Any(neighbour => cells.Contains(neighbour) || neighbour == cell)) continue;
            cells.UnionWith([cell, mirrored]);
        }
        return cells;
    }

    private static void LayHedges(LevelModel level, Random random, int amount)
    {
        var cells = ChooseMirroredPairs(level, random, amount * AmountScale(level));
        level.hedgePattern = Boards.MakeGrid(GetSize(level), cell => cells.Contains(cell) ? 1 : 0);
    }

    /// <summary>
    /// The ice has at most two layers: each solved neighbour thaws one, and a cell in the corner has only two
    /// neighbours.
    /// </summary>
    private static void LayFrost(LevelModel level, Random random, int amount)
    {
        var cells = ChooseMirroredPairs(level, random, amount * AmountScale(level));
        int Layers(int cell) => amount < 2 ? 1 : 1 + cell / GetSize(level) % 2;
        level.frostPattern = Boards.MakeGrid(GetSize(level), cell => cells.Contains(cell) ? Layers(cell) : 0);
    }

    private static void LaySlime(LevelModel level, Random random, int amount)
    {
        int n = GetSize(level), length = 2 + amount * AmountScale(level);
        List<int> body = [random.Next(n * n)];
        while (body.Count < length && Puzzle.Neighbours(body[^1], n).Except(body).ToArray() is { Length: > 0 } steps)
            body.Add(steps[random.Next(steps.Length)]);
        level.slimePattern = Boards.MakeGrid(n, cell => body.IndexOf(cell) + 1);
    }

    private static void LaySoap(LevelModel level, Random random, int amount)
    {
        int n = GetSize(level), width = 1 + amount, height = 1 + AmountScale(level);
        int left = random.Next(n - width + 1), top = random.Next(n - height + 1);
        level.soapPattern = Boards.MakeGrid(n, cell =>
            cell % n >= left && cell % n < left + width && cell / n >= top && cell / n < top + height ? 1 : 0);
    }

    /// <summary>A shell covers 2 × 2 cells and needs water on all sides. Two shells never share water.</summary>
    private static void LayShells(LevelModel level, Random random, int amount)
    {
        int n = GetSize(level), count = amount == 3 && n >= 15 ? 2 : 1;
        var corners = Enumerable.Range(0, count)
            .Select(i => (x: random.Next(1, n - 2), y: random.Next(n / count * i + 1, n / count * (i + 1) - 2)));
        level.shells = [.. corners.Select(c =>
            new int[][] { [c.x, c.y], [c.x, c.y + 1], [c.x + 1, c.y], [c.x + 1, c.y + 1] })];
    }

    /// <summary>
    /// A bee starts in an area of soap, away from the edges of the board, over which it escapes. So it can't escape
    /// before the player has come near it, and by then most of the edge is solved.
    /// </summary>
    private static void LayBees(LevelModel level, Random random, int amount)
    {
        int n = GetSize(level), inner = n / 4;
        int row = random.Next(inner, n - inner), column = random.Next(inner, n - inner);
        int Reach() => random.Next(1, amount == 1 ? inner + 2 : n - 1);
        int top = row - Reach(), bottom = row + Reach(), left = column - Reach(), right = column + Reach();
        var soap = level.soapPattern;
        level.bees = [[n - 1 - row, column]];
        level.soapPattern = Boards.MakeGrid(n, cell =>
        {
            var (y, x) = (cell / n, cell % n);
            bool isSoapArea = y >= top && y <= bottom && x >= left && x <= right || soap?[y, x] == 1;
            bool isFree = (y, x) != (row, column) && level.hedgePattern?[y, x] is not > 0
                && level.frostPattern?[y, x] is not > 0;
            return isSoapArea && isFree ? 1 : 0;
        });
    }

    /// <summary>
    /// The spider attacks after a number of moves, because its web also lasts for a number of moves. The other bosses
    /// attack after a number of solved cells: what they throw stays on the board, so with moves, players who click each
    /// cell would get much more of it than players who fill whole runs.
    /// </summary>
    private static void LayBoss(LevelModel level, BossType type, int lives, int interval)
    {
        var boss = new BossModel
        {
            bossType = type, lives = lives, abilities = [AbilityOf(type)], tilesToFreeze = lives > 3 ? 2 : 1,
            upgradeChance = type == BossType.IceBoss ? lives * 5 : 0,
        };
        if (type == BossType.SpiderBoss) boss.castAbilityOnMove = [interval, interval + 3];
        else boss.castAbilityOnTileSolved = [interval, interval + 3];
        level.bosses = [boss];
    }

    private static BossAbility AbilityOf(BossType type) => type switch
    {
        BossType.HedgeBoss => BossAbility.ThrowHedge,
        BossType.SpiderBoss => BossAbility.ThrowWeb,
        _ => BossAbility.ThrowFrost,
    };
}
