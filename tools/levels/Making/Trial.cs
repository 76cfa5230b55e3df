namespace LevelMaker;

/// <summary>
/// Has levels played by the game itself, to find out if their obstacles are fair. An escaped bee costs a life, and
/// while a web lasts, players can only cross cells. A player who makes no mistake must never lose a life and must
/// always know a next cell, however the bees move and whatever the habits of the player. A hedge boss must throw
/// something before it is beaten.
/// </summary>
static class Trial
{
    private const int Lives = 3, StuckPenalty = 10, AnyLevelWithBees = 300, ParallelGames = 5;
    /// <summary>Of each round: how many games to play in each way, and how many layouts reach the next round.</summary>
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
    /// Returns the best layout on which no life is lost; null if all are unfair. The best is the one that costs the
    /// fewest lives when the player clicks each cell: nobody can always stop a bee in that way.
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

    /// <summary>
    /// Plays a level many times in each way to play. Returns for each way how many hearts were lost, and in how many
    /// games.
    /// </summary>
    public static IEnumerable<(int Hearts, int Games)> Count(LevelModel level, int games) =>
        withBees.Concat(tapping).Select(way =>
        {
            int[] lost = [.. Enumerable.Range(1, games).AsParallel().WithDegreeOfParallelism(ParallelGames)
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
        int atMost) => [.. levels.AsParallel().AsOrdered().WithDegreeOfParallelism(ParallelGames)
            .Select(level => (level, LivesLost(level, ways(level), games, atMost)))];

    /// <summary>Returns the lives lost in all games together. Stops playing once there are too many.</summary>
    private static int LivesLost(LevelModel level, Way[] ways, int games, int atMost)
    {
        int lost = 0;
        for (int game = 0; game < games * ways.Length && lost <= atMost; game++)
            lost += LivesLost(level, 1 + game / ways.Length, ways[game % ways.Length]);
        return lost;
    }

    /// <summary>
    /// Returns how many lives one game costs. Returns <see cref="StuckPenalty"/> if the player had to try a cell out,
    /// or if the hedge boss fell before it threw anything.
    /// </summary>
    private static int LivesLost(LevelModel level, int luck, Way play)
    {
        using var host = new HeadlessHost(new App(Files.FindAssets(), luck), threads: 1);
        Game.StartLevel(AnyLevelWithBees);
        Game.LevelModel = level;
        Game.livesCount = Lives;
        var board = new TileManager();
        board.InitAwake();
        board.Begin();
        host.RunUntil(() => TileManager.boardReadyToPlay);
        bool threatens = board.theBoss is HedgeBoss;
        var hand = play(host, board, luck);
        bool isFair = hand.Play() == null && !hand.HadToTry
            && (!threatens || Game.levelStats.hedgeBossAbilitiesUsed > 0);
        return isFair ? Lives - Game.livesCount : StuckPenalty;
    }
}
