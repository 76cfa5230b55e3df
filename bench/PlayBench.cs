using System.Diagnostics;

namespace Zimoweave.Benchmarks;

/// <summary>
/// The game as a player sees it: a robot plays, every frame is painted, and those seen that took too long are named
/// with what was on the screen.
/// </summary>
internal static class PlayBench
{
    private const float Seconds = 90, Budget = 16.7f;

    public static void Run()
    {
        foreach (var (width, height) in new[] { (450, 975), (1080, 2340) }) Play(width, height);
    }

    private static void Play(int width, int height)
    {
        using var host = new HeadlessHost(new App(Files.FindAssets(), seed: 1), width, height);
        ZimoweaveGame.Start(host.App);
        App.One<RobotPlayer>().Play();
        List<(double Ms, string Where)> frames = [];
        for (float time = 0; time < Seconds; time += 1 / 60f)
        {
            long start = Stopwatch.GetTimestamp();
            host.Step();
            double rules = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (host.App.Changed) host.Paint();
            double all = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (time < 3) Thread.Sleep(10);             // at the start other threads help, as they do in a window
            if (host.App.Root.Find<ScreenTransitionFader>() is { IsClosed: true }) continue;
            frames.Add((all, $"{time,6:F1} s {Where()} (rules {rules:F1}, painting {all - rules:F1})"));
        }
        var order = frames.Select(frame => frame.Ms).Order().ToArray();
        var late = frames.Where(frame => frame.Ms > Budget).OrderByDescending(frame => frame.Ms).ToArray();
        Console.WriteLine($"  {width} x {height}: median {order[^(order.Length / 2)]:F2} ms,"
            + $" 99 % under {order[order.Length * 99 / 100]:F1} ms, {late.Length} of {frames.Count} over {Budget} ms");
        foreach (var (ms, where) in late.Take(12))
            Console.WriteLine($"    {ms,6:F1} ms at {where}");
    }

    private static string Where()
    {
        string popup = PopupManager.Instance.popupStack.Peek()?.popupBase?.GetType().Name ?? "-";
        return $"{App.Current.Root.Children.OfType<SceneBase>().LastOrDefault()?.GetType().Name}, {popup}";
    }
}
