/*
 * Run prepares one app with a loaded level and passes two actions to Measure, which repeats each
 * through MeasureOnce and prints two figures from the sorted times. Both actions work on the same
 * static game state.
 */
using System.Diagnostics;
using Zimoweave.LocalServices;

namespace Zimoweave.Benchmarks;

/// <summary>
/// Measures how long the game's thread needs to report the start and the end of a level to all analytics services.
/// </summary>
internal static class ReportsBench
{
    private const int Runs = 300;

    public static void Run()
    {
        var app = new App(Files.FindAssets());
        AnalyticsFile.Open();
        Player.AcceptTC();
        Game.LoadNextLevelModel();
        new WaitInitAnalytics().Run();
        Measure(app, "start", () => Game.StartLevel(5));
        Measure(app, "end", () =>
        {
            var level = Game.levelStats;
            level.passed = true;
            Player.Currencies.Increase([new(Consumable.Coin, 5)], "level_map_pass_level", "level_completed");
            new LevelPlayedEvent(level).Send();
            BackendSdkController.SendEvent("level_47_played");
        });
        app.Quit();
    }

    private static void Measure(App app, string name, Action action)
    {
        // Skip comes before Order, so it drops the 30 earliest runs as a warm-up, not the 30
        // fastest.
        double[] times = [.. Enumerable.Range(0, Runs + 30).Select(_ => MeasureOnce(app, action)).Skip(30).Order()];
        // With 300 sorted times, these are indexes 150 and 297, so just two runs come after the
        // second figure.
        Console.WriteLine($"  {name}: median {times[Runs / 2]:F2} ms,"
            + $" worst of a hundred {times[Runs * 99 / 100]:F2} ms");
    }

    private static double MeasureOnce(App app, Action action)
    {
        long start = Stopwatch.GetTimestamp();
        action();
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        // Raised after the time is taken, so the work of its handlers doesn't count.
        app.FrameEnd.Raise(0);
        Thread.Sleep(5);  // the rest of the frame
        return time;
    }
}
