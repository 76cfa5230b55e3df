using System.Diagnostics;

namespace Zimoweave.Benchmarks;

/// <summary>
/// The game as a player sees it: a robot plays, every frame is painted, and those that took too long are named with
/// what was on the screen. Processor time stands beside the time that passed: on a busy machine only it compares.
/// </summary>
internal static class PlayBench
{
    private const float Budget = 16.7f;

    private static readonly (string Name, float Seconds, Action<MyPlayer> Prepare)[] scenes =
    [
        ("a new player", 30, _ => { }),
        ("missions come alive", 30, player => SetLevel(player, 32)),       // the last of its island: a boat leaves
    ];

    private readonly record struct Frame(double Ms, double Work, string Where);

    public static void Run()
    {
        foreach (var (width, height) in new[] { (450, 975), (1080, 2340) })
            foreach (var (name, seconds, prepare) in scenes)
                Show($"{name}, {width} x {height}", Play(width, height, seconds, prepare));
    }

    private static void SetLevel(MyPlayer player, int level)
    {
        player.AcceptTC();
        player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        player.SetLevelAndChapter(level, showUpgradeAnimation: true);
    }

    private static List<Frame> Play(int width, int height, float seconds, Action<MyPlayer> prepare)
    {
        using var host = new HeadlessHost(new App(Files.FindAssets(), seed: 1), width, height);
        prepare(Player);
        ZimoweaveGame.Start(host.App);
        App.One<RobotPlayer>().Play();
        List<Frame> frames = [];
        for (float time = 0; time < seconds; time += 1 / 60f)
        {
            long start = Stopwatch.GetTimestamp();
            var work = Environment.CpuUsage.TotalTime;
            host.Step();
            double rules = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (host.App.Changed) host.Paint();
            double all = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            frames.Add(new(all, (Environment.CpuUsage.TotalTime - work).TotalMilliseconds,
                $"{time,6:F1} s {Where()} (rules {rules:F1}, painting {all - rules:F1})"));
            if (time < 3) Thread.Sleep(10);             // at the start other threads help, as they do in a window
        }
        return frames;
    }

    private static void Show(string name, List<Frame> frames)
    {
        var order = frames.Select(frame => frame.Ms).Order().ToArray();
        var late = frames.Where(frame => frame.Ms > Budget).OrderByDescending(frame => frame.Ms).ToArray();
        Console.WriteLine($"  {name}: median {order[order.Length / 2]:F2} ms,"
            + $" 99 % under {order[order.Length * 99 / 100]:F1} ms,"
            + $" {late.Length} of {frames.Count} over {Budget} ms;"
            + $" {frames.Average(frame => frame.Work):F1} ms of work a frame");
        foreach (var (ms, work, where) in late.Take(12))
            Console.WriteLine($"    {ms,6:F1} ms, {work,6:F1} of work at {where}");
    }

    private static string Where()
    {
        string popup = PopupManager.Instance.popupStack.Peek()?.popupBase?.GetType().Name ?? "-";
        string closed = App.Current.Root.Find<ScreenTransitionFader>() is { IsClosed: true } ? ", covered" : "";
        return $"{App.Current.Root.Children.OfType<SceneBase>().LastOrDefault()?.GetType().Name}, {popup}{closed}";
    }
}
