namespace LevelMaker;

/// <summary>
/// An escaped bee costs a life: wherever it turns, a careful player must hold it. Only the game itself can tell.
/// </summary>
static class BeeTrial
{
    private const int Games = 24, AnyLevelWithBees = 300;

    public static bool IsPassed(LevelModel level) =>
        Enumerable.Range(0, Games).AsParallel().WithDegreeOfParallelism(4).All(luck => IsWon(level, luck));

    private static bool IsWon(LevelModel level, int luck)
    {
        using var host = new HeadlessHost(new App(Files.FindAssets(), luck), threads: 1);
        Game.StartLevel(AnyLevelWithBees);
        (Game.LevelModel, Game.livesCount) = (level, 3);
        var board = new TileManager();
        board.InitAwake();
        board.Begin();
        host.RunUntil(() => TileManager.boardReadyToPlay);
        return new CarefulHand(host, board).Play() == null;
    }
}
