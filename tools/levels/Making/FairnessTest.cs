namespace LevelMaker;

/// <summary>
/// Has levels played by the game itself, to find out if their obstacles are fair. An escaped bee costs a life, and
/// while a web lasts, players can only cross cells. A player who makes no mistake must never lose a life and must
/// always know a next cell, however the bees move and whatever the habits of the player. A hedge boss must throw
/// something before it is beaten.
/// </summary>
static class FairnessTest
{
    private const int Lives = 3, StuckPenalty = 10, AnyLevelWithBees = 300, ParallelGames = 5;
    /// <summary>Of each round: how many games to play in each way, and how many layouts reach the next round.</summary>
    private static readonly (int Games, int KeptLayouts)[] rounds = [(2, 60), (6, 20), (25, 1)];

    private delegate CarefulHand CreatePlayer(HeadlessHost host, TileManager board, int habit);

    private static readonly CreatePlayer[] beePlayers =
        [
            (host, board, habit) => new(host, board, habit) { IsForgetful = true },
            (host, board, habit) => new(host, board, habit),
        ],
        webPlayers =
        [
            (host, board, habit) => new(host, board, habit) { IsForgetful = true },
            (host, board, habit) => new(host, board, habit) { IsForgetful = true, CrossesFirst = true },
            (host, board, habit) =>
                new(host, board, habit) { IsForgetful = true, CrossesFirst = true, TapsCells = true },
        ],
        tappingPlayers = [(host, board, habit) => new(host, board, habit) { IsForgetful = true, TapsCells = true }],
        plainPlayers = [(host, board, habit) => new(host, board, habit)];

    /// <summary>
    /// Returns the best layout on which no life is lost; null if all are unfair. The best is the one that costs the
    /// fewest lives when the player clicks each cell: nobody can always stop a bee in that way.
    /// </summary>
    public static LevelModel? FindBest(IEnumerable<LevelModel> layouts)
    {
        LevelModel[] remaining = [.. layouts];
        foreach (var (games, keptLayouts) in rounds)
        {
            LevelModel[] fairLayouts = [.. Play(remaining, GetPlayers, games, atMost: 0)
                .Where(result => result.Lost == 0).Select(result => result.Level)];
            remaining = [.. Play(fairLayouts, GetTappingPlayers, games, atMost: int.MaxValue)
                .OrderBy(result => result.Lost).Take(keptLayouts).Select(result => result.Level)];
        }
        return remaining.FirstOrDefault();
    }

    /// <summary>
    /// Plays a level many times in each way to play. Returns for each way how many hearts were lost, and in how many
    /// games.
    /// </summary>
    public static IEnumerable<(int Hearts, int Games)> CountLostHearts(LevelModel level, int games) =>
        beePlayers.Concat(tappingPlayers).Select(createPlayer =>
        {
            int[] livesLost = [.. Enumerable.Range(1, games).AsParallel().WithDegreeOfParallelism(ParallelGames)
                .Select(seed => CountLostLives(level, seed, createPlayer))];
            return (livesLost.Sum(), livesLost.Count(result => result > 0));
        });

    private static CreatePlayer[] GetPlayers(LevelModel level)
    {
        bool hidesClues = level.hedgePattern != null || level.frostPattern != null;
        bool Has(BossType type) => level.bosses?.Exists(boss => boss.bossType == type) == true;
        return level.bees != null ? beePlayers
            : hidesClues && Has(BossType.SpiderBoss) ? webPlayers
            : Has(BossType.HedgeBoss) ? plainPlayers : [];
    }

    /// <summary>Returns the players who click each cell, if the level has a bee that they could let escape.</summary>
    private static CreatePlayer[] GetTappingPlayers(LevelModel level) => level.bees == null ? [] : tappingPlayers;

    private static (LevelModel Level, int Lost)[] Play(LevelModel[] levels, Func<LevelModel, CreatePlayer[]> getPlayers,
        int games, int atMost) => [.. levels.AsParallel().AsOrdered().WithDegreeOfParallelism(ParallelGames)
            .Select(level => (level, CountLostLives(level, getPlayers(level), games, atMost)))];

    /// <summary>Returns the lives lost in all games together. Stops playing once there are too many.</summary>
    private static int CountLostLives(LevelModel level, CreatePlayer[] getPlayers, int games, int atMost)
    {
        int livesLost = 0;
        for (int game = 0; game < games * getPlayers.Length && livesLost <= atMost; game++)
            livesLost += CountLostLives(level, 1 + game / getPlayers.Length, getPlayers[game % getPlayers.Length]);
        return livesLost;
    }

    /// <summary>
    /// Returns how many lives one game costs. Returns <see cref="StuckPenalty"/> if the player had to try a cell out,
    /// or if the hedge boss fell before it threw anything.
    /// </summary>
    private static int CountLostLives(LevelModel level, int seed, CreatePlayer createPlayer)
    {
        using var host = new HeadlessHost(new App(Files.FindAssets(), seed), threads: 1);
        Game.StartLevel(AnyLevelWithBees);
        Game.LevelModel = level;
        Game.livesCount = Lives;
        var board = new TileManager();
        board.InitAwake();
        board.Begin();
        host.RunUntil(() => TileManager.boardReadyToPlay);
        bool hasHedgeBoss = board.theBoss is HedgeBoss;
        var player = createPlayer(host, board, seed);
        bool isFair = player.Play() == null && !player.HadToGuess
            && (!hasHedgeBoss || Game.levelStats.hedgeBossAbilitiesUsed > 0);
        return isFair ? Lives - Game.livesCount : StuckPenalty;
    }
}
