namespace LevelMaker;

/// <summary>
/// An escaped bee costs a life: wherever it turns, a careful player must hold it, and loses none. Only the game itself
/// can tell.
/// </summary>
static class BeeTrial
{
    private const int Games = 80, Lives = 3, AnyLevelWithBees = 300;

    public static bool IsPassed(LevelModel level) =>
        Enumerable.Range(0, Games).AsParallel().WithDegreeOfParallelism(3).All(luck => LosesNothing(level, luck));

    private static bool LosesNothing(LevelModel level, int luck)
    {
        using var host = new HeadlessHost(new App(Files.FindAssets(), luck), threads: 1);
        Game.StartLevel(AnyLevelWithBees);
        (Game.LevelModel, Game.livesCount) = (level, Lives);
        var board = new TileManager();
        board.InitAwake();
        board.Begin();
        host.RunUntil(() => TileManager.boardReadyToPlay);
        return new CarefulHand(host, board).Play() == null && Game.livesCount == Lives;
    }
}
