using System.Collections.Concurrent;
using Engine;
using Xunit;
using Zimoweave;

/// <summary>Whatever lies on the boards of the campaign, no level asks for luck, also when it is left in the middle.</summary>
[Collection("memory")]                      // many games at once: nobody measures memory meanwhile
public class CampaignTests
{
    private static bool HasObstacle(LevelModel level) => level.worms != null || level.GetIngredients().Count > 0 || level.bosses?.Count > 0
        || level.levelType == LevelType.Multilayered;

    /// <summary>Plays every level that carries something on an app of its own, and tells which could not be won.</summary>
    private static void Win(int step, Func<HeadlessHost, int, string?> play)
    {
        int levels;
        using (new HeadlessHost(new App(Files.FindAssets()))) levels = GameManager.Instance.maxLevel;
        ConcurrentBag<string> lost = [];
        int played = 0;
        Parallel.For(1, levels / step + 1, new ParallelOptions { MaxDegreeOfParallelism = 6 }, i =>
        {
            int number = i * step;
            using var host = new HeadlessHost(new App(Files.FindAssets(), seed: number), threads: 1);
            GameManager.Instance.LoadLevel(number);
            var level = GameManager.Instance.LevelModel!;
            if (!HasObstacle(level)) return;
            Interlocked.Increment(ref played);
            string? trouble = play(host, number);
            if (trouble == null && !host.RunUntil(() => GameManager.Instance.currentLevel == number)) trouble = "it doesn't end";
            if (trouble != null) lost.Add($"{number} ({string.Join(' ', level.GetLevelFeatures())}): {trouble}");
        });
        Assert.True(lost.IsEmpty, string.Join('\n', lost.Order()));
        Assert.True(played > 200 / step, $"only {played} levels were played");
    }

    private static string? Play(HeadlessHost host, TileManager board)
    {
        while (true)
        {
            if (new CarefulHand(host, board).Play() is { } trouble) return trouble;
            if (board.multilayerComponent is not { HasMoreLayers: true }) return null;
            host.RunUntil(() => !board.endCoroutineAlreadyCalled && TileManager.boardReadyToPlay);
        }
    }

    [Fact]
    public void Every_level_with_an_obstacle_is_won_by_thinking() =>
        Win(1, (host, number) => Play(host, RobotHand.Play(host, number).Board));

    [Fact]
    public void A_level_that_was_left_in_the_middle_is_won_all_the_same() => Win(3, (host, number) =>
    {
        var board = RobotHand.Play(host, number).Board;
        if (new CarefulHand(host, board).Play(moves: 12) is { } early) return early;
        if (board.endCoroutineAlreadyCalled) return board.levelIsMultilayer ? Play(host, board) : null;
        board.End();                                    // without a word to the game, as when it is killed
        return Play(host, RobotHand.Continue(host).Board);
    });
}
