using System.Collections.Concurrent;

/// <summary>
/// Robots play the levels of the campaign. Whatever obstacles a level has, it can be won without luck, even if the game
/// is killed in the middle.
/// </summary>
public sealed class CampaignTests
{
    /// <summary>A level number that comes after all tutorials.</summary>
    private const int AfterTutorials = 300;

    private delegate string? PlayLevel(ref HeadlessHost host, int number);

    private static HeadlessHost Start(int seed, string? folder = null) =>
        new(new App(Files.FindAssets(), seed, folder), threads: 1);

    private static void KillAndRestart(ref HeadlessHost host, int number)
    {
        Preferences.Current.Commit();
        host.Dispose();
        host = Start(number, GameTestBase.CopyFolder(host.App.DataFolder));
    }

    private static bool HasObstacle(LevelModel level) => level.worms != null
        || level.GetIngredients().Count > 0
        || level.bosses?.Count > 0
        || level.levelType == LevelType.Multilayered;

    /// <summary>
    /// Plays every level with obstacles, or each step-th of them, in an app of its own. The test fails with a list of
    /// the levels that couldn't be won.
    /// </summary>
    private static void WinLevels(int step, PlayLevel play)
    {
        int levels;
        using (new HeadlessHost(new App(Files.FindAssets()))) levels = Game.maxLevel;
        ConcurrentBag<string> notWon = [];
        int played = 0;
        Parallel.For(1, levels / step + 1, new ParallelOptions { MaxDegreeOfParallelism = 6 }, i =>
        {
            int number = i * step;
            var host = Start(number);
            Game.LoadLevel(number);
            var level = Game.LevelModel!;
            if (HasObstacle(level))
            {
                Interlocked.Increment(ref played);
                string? problem = PlayToEnd(ref host, number);
                if (problem != null && level.GetLevelFeatures().Contains(LevelFeatures.Bee))
                {
                    // rarely all bees fly the wrong way by chance, so a second try with other chances decides
                    host.Dispose();
                    host = Start(number + levels);
                    problem = PlayToEnd(ref host, number);
                }
                if (problem != null) notWon.Add($"{number} ({string.Join(' ', level.GetLevelFeatures())}): {problem}");
            }
            host.Dispose();
        });
        Assert.True(notWon.IsEmpty, string.Join('\n', notWon.Order()));
        Assert.True(played > 200 / step, $"only {played} levels were played");

        string? PlayToEnd(ref HeadlessHost host, int number) => play(ref host, number)
            ?? (host.RunUntil(() => Game.currentLevel == number) ? null : "it doesn't end");
    }

    /// <summary>Plays all layers of a level. Returns what went wrong, or null.</summary>
    private static string? PlayAllLayers(HeadlessHost host, TileManager board, Func<string?> playBoard)
    {
        while (true)
        {
            if (playBoard() is { } problem) return problem;
            if (board.multilayerComponent is not { HasMoreLayers: true }) return null;
            host.RunUntil(() => !board.endCoroutineAlreadyCalled && TileManager.boardReadyToPlay);
        }
    }

    private static string? PlayByLogic(HeadlessHost host, TileManager board) =>
        PlayAllLayers(host, board, () => new CarefulHand(host, board).Play());

    [Fact]
    public void Every_level_with_an_obstacle_can_be_won_by_logic() =>
        WinLevels(1, (ref host, number) => PlayByLogic(host, RobotHand.StartLevel(host, number).Board));

    /// <summary>Testers pass a level with the row "PASS" of their menu.</summary>
    [Fact]
    public void The_testers_pass_command_wins_any_level() => WinLevels(5, (ref host, number) =>
    {
        _ = RobotHand.StartLevel(host, number);
        Game.DebugPassLevel();
        return null;
    });

    /// <summary>These events put things on the board, which must not make any level impossible.</summary>
    [Theory, InlineData(EventName.ZodedeDariduriRework), InlineData(EventName.ZodedeDariduri),
        InlineData(EventName.RadizIvadure)]
    public void Levels_can_still_be_won_when_live_events_add_things_to_the_board(EventName name) =>
        WinLevels(3, (ref host, number) =>
        {
            ConfigVariables.LeaderboardEventsAvailableOffline = true;
            Game.playerInfo.LastPassedLevel = number;
            EventTestBase.BeginForYears(name);
            var board = RobotHand.StartLevel(host, number).Board;
            return board.EventObjects.Count == 0 ? "the event isn't there" : PlayByLogic(host, board);
        });

    /// <summary>
    /// Reads a level of the campaign, or of those that are only chosen by skill (from 1001). Null if there is none.
    /// </summary>
    private static LevelModel? Read(int number)
    {
        if (TextAsset.Load($"Levels/Islands/Level{number}") is not { } file) return null;
        var level = new LevelModel();
        level.Setup(file, GameMode.Regular);
        return level;
    }

    [Fact]
    public void Every_level_outside_the_campaign_can_be_won_by_logic()
    {
        const int firstNumber = 1001;
        ConcurrentBag<string> notWon = [];
        int played = 0;
        Parallel.For(firstNumber, firstNumber + 300, new ParallelOptions { MaxDegreeOfParallelism = 6 }, number =>
        {
            using var host = Start(number);
            if (Read(number) is not { } level) return;
            if (!HasObstacle(level) || level.levelType == LevelType.Multilayered) return;
            Interlocked.Increment(ref played);
            if (PlayByLogic(host, RobotHand.StartLevel(host, AfterTutorials, level).Board) is { } problem)
                notWon.Add($"{number}: {problem}");
        });
        Assert.True(notWon.IsEmpty, string.Join('\n', notWon.Order()));
        Assert.True(played > 100, $"only {played} levels were played");
    }

    /// <summary>
    /// Both extremes must be fair: players who fill whole runs are quick, and players who click cell by cell make many
    /// moves.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Every_boss_attacks_between_one_and_ten_times_in_a_level(bool tapsCells)
    {
        ConcurrentBag<string> unfairLevels = [];
        int played = 0;
        Parallel.For(1, 1300, new ParallelOptions { MaxDegreeOfParallelism = 6 }, number =>
        {
            using var host = Start(number);
            if (Read(number) is not { bosses: [{ bossType: BossType.HedgeBoss or BossType.IceBoss }] } level) return;
            Interlocked.Increment(ref played);
            var board = RobotHand.StartLevel(host, AfterTutorials, level).Board;
            string? problem = new CarefulHand(host, board) { TapsCells = tapsCells }.Play();
            int attacks = Game.levelStats.hedgeBossAbilitiesUsed + Game.levelStats.iceBossAbilitiesUsed;
            if (problem != null || attacks is < 1 or > 10) unfairLevels.Add($"{number}: {attacks} attacks {problem}");
        });
        Assert.True(unfairLevels.IsEmpty, string.Join('\n', unfairLevels.Order()));
        Assert.True(played > 60, $"only {played} levels were played");
    }

    /// <summary>
    /// While a web holds the switch, the player can only cross cells. Even where clues are hidden too, there must
    /// always be a cell that is certain.
    /// </summary>
    [Fact]
    public void Levels_need_no_guess_while_a_web_allows_only_crosses()
    {
        ConcurrentBag<string> stuckGames = [];
        int[] numbers;
        using (new HeadlessHost(new App(Files.FindAssets())))
            numbers = [.. Enumerable.Range(1, Game.maxLevel).Where(HidesCluesBehindWebs)];
        Assert.NotEmpty(numbers);
        var games = from number in numbers from seed in Enumerable.Range(1, 15) select (number, seed);
        Parallel.ForEach(games, new ParallelOptions { MaxDegreeOfParallelism = 6 }, game =>
        {
            using var host = Start(game.seed);
            var board = RobotHand.StartLevel(host, game.number).Board;
            var hand = new CarefulHand(host, board, game.seed) { IsForgetful = true };
            if (hand.Play() is { } problem) stuckGames.Add($"{game}: {problem}");
            else if (hand.HadToGuess) stuckGames.Add($"{game}: a cell had to be tried out");
        });
        Assert.True(stuckGames.IsEmpty, string.Join('\n', stuckGames.Order()));

        static bool HidesCluesBehindWebs(int number)
        {
            Game.LoadLevel(number);
            var features = Game.LevelModel!.GetLevelFeatures();
            return features.Contains(LevelFeatures.SpiderBoss)
                && (features.Contains(LevelFeatures.Hedge) || features.Contains(LevelFeatures.Frost));
        }
    }

    /// <summary>
    /// The hedges and the ice of a boss hide clues, and slime may lie on the cells that are still certain. Each of
    /// these games once ended where nothing was certain any more.
    /// </summary>
    [Fact]
    public void Bosses_and_slime_together_never_force_a_guess()
    {
        (int Number, int Seed)[] games =
        [
            (298, 489), (298, 751), (323, 248), (323, 760), (406, 386), (406, 732), (406, 868),
            (358, 545), (358, 697), (375, 105), (375, 694), (375, 721),
        ];
        ConcurrentBag<string> stuckGames = [];
        Parallel.ForEach(games, new ParallelOptions { MaxDegreeOfParallelism = 6 }, game =>
        {
            using var host = Start(game.Seed);
            var board = RobotHand.StartLevel(host, game.Number).Board;
            var hand = new CarefulHand(host, board, game.Seed)
            {
                IsForgetful = game.Seed % 2 == 1, TapsCells = game.Seed % 4 >= 2,
            };
            if (hand.Play() is { } problem) stuckGames.Add($"{game}: {problem}");
            else if (hand.HadToGuess) stuckGames.Add($"{game}: a cell had to be tried out");
        });
        Assert.True(stuckGames.IsEmpty, string.Join('\n', stuckGames.Order()));
    }

    [Fact]
    public void A_level_resumed_after_a_kill_can_still_be_won() => WinLevels(3, (ref host, number) =>
    {
        var board = RobotHand.StartLevel(host, number).Board;
        if (new CarefulHand(host, board).Play(moves: 12) is { } earlyProblem) return earlyProblem;
        if (board.endCoroutineAlreadyCalled) return board.levelIsMultilayer ? PlayByLogic(host, board) : null;
        KillAndRestart(ref host, number);
        return PlayByLogic(host, RobotHand.ContinueLevel(host).Board);
    });

    [Fact]
    public void Clumsy_play_and_a_kill_never_make_a_level_impossible() =>
        WinLevels(2, (ref host, number) =>
        {
            var board = RobotHand.StartLevel(host, number).Board;
            if (new ClumsyHand(host, board, number).Play(moves: 3 + number % 37) is { } earlyProblem)
                return earlyProblem;
            if (!board.endCoroutineAlreadyCalled)
            {
                KillAndRestart(ref host, number);
                board = RobotHand.ContinueLevel(host).Board;
            }
            var (currentHost, currentBoard) = (host, board);
            return PlayAllLayers(host, board, () => new ClumsyHand(currentHost, currentBoard, number + 1).Play());
        });
}
