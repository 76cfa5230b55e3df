namespace LevelMaker;

/// <summary>
/// An escaped bee costs a life, and a web leaves only crosses. Whoever makes no mistake must lose no life and always
/// know a next cell, wherever the bee turns and however they play. A hedge boss mustn't fall before it has thrown
/// anything. Only the game itself can tell.
/// </summary>
static class Trial
{
    private const int Lives = 3, Stuck = 10, AnyLevelWithBees = 300, Together = 5;
    /// <summary>Games for each way to play, and how many layouts go on.</summary>
    private static readonly (int Games, int GoOn)[] rounds = [(2, 60), (6, 20), (25, 1)];

    private delegate CarefulHand Way(HeadlessHost host, TileManager board, int habit);

    private static readonly Way[] withBees =
        [
            (host, board, habit) => new(host, board, habit) { IsForgetful = true },
            (host, board, habit) => new(host, board, habit),
        ],
        withWebs =
        [
            (host, board, habit) => new(host, board, habit) { IsForgetful = true },
            (host, board, habit) => new(host, board, habit) { IsForgetful = true, CrossesFirst = true },
            (host, board, habit) =>
                new(host, board, habit) { IsForgetful = true, CrossesFirst = true, TapsCells = true },
        ],
        tapping = [(host, board, habit) => new(host, board, habit) { IsForgetful = true, TapsCells = true }],
        quick = [(host, board, habit) => new(host, board, habit)];

    /// <summary>
    /// Of the layouts on which no life is lost, the one that is kindest to who makes a move of each cell: nobody can
    /// always hold a bee so. None when all are unfair.
    /// </summary>
    public static LevelModel? Best(IEnumerable<LevelModel> layouts)
    {
        LevelModel[] left = [.. layouts];
        foreach (var (games, goOn) in rounds)
        {
            var fair = Play(left, WaysFor, games, atMost: 0).Where(one => one.Lost == 0).Select(one => one.Level);
            left = [.. Play([.. fair], level => level.bees == null ? [] : tapping, games, atMost: int.MaxValue)
                .OrderBy(one => one.Lost).Take(goOn).Select(one => one.Level)];
        }
        return left.FirstOrDefault();
    }

    /// <summary>Of so many games for each way to play: how many hearts the way cost, and in how many games.</summary>
    public static IEnumerable<(int Hearts, int Games)> Count(LevelModel level, int games) =>
        withBees.Concat(tapping).Select(way =>
        {
            int[] lost = [.. Enumerable.Range(1, games).AsParallel().WithDegreeOfParallelism(Together)
                .Select(luck => LivesLost(level, luck, way))];
            return (lost.Sum(), lost.Count(one => one > 0));
        });

    private static Way[] WaysFor(LevelModel level)
    {
        bool hidesClues = level.hedgePattern != null || level.frostPattern != null;
        bool Has(BossType type) => level.bosses?.Exists(boss => boss.bossType == type) == true;
        return level.bees != null ? withBees
            : hidesClues && Has(BossType.SpiderBoss) ? withWebs
            : Has(BossType.HedgeBoss) ? quick : [];
    }

    private static (LevelModel Level, int Lost)[] Play(LevelModel[] levels, Func<LevelModel, Way[]> ways, int games,
        int atMost) => [.. levels.AsParallel().AsOrdered().WithDegreeOfParallelism(Together)
            .Select(level => (level, LivesLost(level, ways(level), games, atMost)))];

    /// <summary>Stops when it is clear that they are too many.</summary>
    private static int LivesLost(LevelModel level, Way[] ways, int games, int atMost)
    {
        int lost = 0;
        for (int game = 0; game < games * ways.Length && lost <= atMost; game++)
            lost += LivesLost(level, 1 + game / ways.Length, ways[game % ways.Length]);
        return lost;
    }

    /// <summary>Not to know how to go on without trying out is no bad luck.</summary>
    private static int LivesLost(LevelModel level, int luck, Way play)
    {
        using var host = new HeadlessHost(new App(Files.FindAssets(), luck), threads: 1);
        Game.StartLevel(AnyLevelWithBees);
        (Game.LevelModel, Game.livesCount) = (level, Lives);
        var board = new TileManager();
        board.InitAwake();
        board.Begin();
        host.RunUntil(() => TileManager.boardReadyToPlay);
        bool threatens = board.theBoss is HedgeBoss;
        var hand = play(host, board, luck);
        bool isFair = hand.Play() == null && !hand.HadToTry
            && (!threatens || Game.levelStats.hedgeBossAbilitiesUsed > 0);
        return isFair ? Lives - Game.livesCount : Stuck;
    }
}
