using System.Collections.Concurrent;
using Engine;
using Xunit;
using Zimoweave;

/// <summary>Whatever lies on the boards of the campaign, no level asks for luck.</summary>
public class CampaignTests
{
    private const int Levels = 404;

    [Fact]
    public void Every_level_with_an_obstacle_is_won_by_thinking()
    {
        var lost = new ConcurrentBag<string>();
        var time = System.Diagnostics.Stopwatch.StartNew();
        int played = 0;
        Parallel.For(1, Levels + 1, new ParallelOptions { MaxDegreeOfParallelism = 6 }, number =>
        {
            using var host = new HeadlessHost(new App(Files.FindAssets(), seed: number), threads: 1);
            GameManager.Instance.LoadLevel(number);
            var level = GameManager.Instance.LevelModel!;
            if (level.GetLevelFeatures().All(f => f is LevelFeatures.None or LevelFeatures.Hard or LevelFeatures.Bomb or LevelFeatures.TwoLives)) return;
            var hand = RobotHand.Play(host, number);
            Interlocked.Increment(ref played);
            if (new CarefulHand(host, hand.Board).Play() is { } trouble) lost.Add($"{number} ({string.Join(' ', level.GetLevelFeatures())}): {trouble}");
        });
        Assert.True(lost.IsEmpty, $"{played} {time.Elapsed}\n" + string.Join('\n', lost.Order()));
    }
}
