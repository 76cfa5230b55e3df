using System.Diagnostics;
using System.Runtime;
using System.Runtime.InteropServices;
using Newtonsoft.Json.Linq;
using Zimoweave.LocalServices;

namespace Zimoweave.Benchmarks;

/// <summary>
/// Opens the map with all events on it, and every popup that needs no further data, for the first time. Shows the
/// longest frame of each, and what took the time in it. Only the work of the game's own thread counts, so other
/// programs on the computer hardly change the result.
/// </summary>
internal static partial class OpeningBench
{
    private const float FrameBudget = 16.7f;

    private readonly record struct Frame(double Rules, double Layout, double Picture, double Compiling)
    {
        public double All => Rules + Layout + Picture;
    }

    private sealed record Opening(string Name, Frame Longest, int Late)
    {
        public override string ToString() => $"{Name,-32}{Longest.All,7:F1}{Longest.Rules,10:F1}{Longest.Layout,8:F1}"
            + $"{Longest.Picture,9:F1}{Longest.Compiling,11:F1}{Late,6}";
    }

    public static void Run()
    {
        using var host = new HeadlessHost(new App(Files.FindAssets(), seed: 1), 1440, 900);
        Print([.. OpenMap(host), .. Enum.GetValues<PopupType>().Select(type => Open(host, type)).OfType<Opening>(),
            OpenBlocks(host)]);
    }

    /// <summary>Measures the game's own films, from the falling curtain to the rising one.</summary>
    public static void RunFilms()
    {
        using var host = new HeadlessHost(new App(Files.FindAssets(), seed: 1), 1440, 900);
        OpenMap(host);
        Print([.. Films.All.Select(film => Watch(host, film.Key, 800,
            () => host.App.Root.Add(new FilmTheatre(film.Value(), "coin", "25", _ => { }))))]);
    }

    private static void Print(List<Opening> all)
    {
        Console.WriteLine($"  {"ms of work",-32}{"frame",7}{"building",10}{"layout",8}{"picture",9}{"compiling",11}"
            + $"{"late",6}");
        foreach (var one in all.OrderByDescending(one => one.Longest.All).Take(20)) Console.WriteLine($"  {one}");
        Console.WriteLine($"  the longest frames last {all.Average(one => one.Longest.All):F1} ms on average;"
            + $" {all.Count(one => one.Late > 0)} of {all.Count} are over {FrameBudget}");
    }

    private static Opening[] OpenMap(HeadlessHost host)
    {
        LocalServer.Open();
        Player.SetLevelAndChapter(70, false);
        Player.AcceptTC();
        Player.Settings.onboardingCompleted = Player.Settings.claimedInstagramFollowReward = true;
        Player.Tutorials.CompletedTutorialsIds = [.. Enum.GetValues<TutorialType>()];
        ZimoweaveGame.Start(host.App);
        var first = Watch(host, "the first picture", 1);
        var title = Watch(host, "the title", 60);
        BeginAllEvents();
        while (!ZimoSceneManager.Instance.IsActiveScene(Scenes.LevelSelect)) Watch(host, "", 1);
        return [first, title, Watch(host, "the map", 240)];
    }

    private static void BeginAllEvents()
    {
        Dictionary<string, List<string>> events = [];
        foreach (var line in JArray.Parse(App.Current.Assets.ReadText("world/calendar.json")!))
        {
            if (line["config"] is not JObject config) continue;  // another date for an event that is listed already
            config["Version"] = 1;
            config["AvailableDuringOnboarding"] = true;
            config["CustomConditions"] = JObject.FromObject(
                new { DateStart = Util.DateUtcNow.AddHours(-1), DateEnd = Util.DateUtcNow.AddHours(50) });
            events[$"{line["kind"]}"] = [config.ToString()];
        }
        EventsManager.Instance.SetEvents(events);
        foreach (var one in EventsManager.Instance.All) one.Check();
    }

    /// <summary>Opens the block puzzle: the scene, its first three shapes, and the first sweets.</summary>
    private static Opening OpenBlocks(HeadlessHost host)
    {
        PopupManager.Instance.HideAllPopups();
        Game.StartZimodokuLevel();
        return Watch(host, "the toy box", 240, () => App.Get<RobotPlayer>().Play());
    }

    /// <summary>Returns null for a popup that can't open without further data.</summary>
    private static Opening? Open(HeadlessHost host, PopupType type)
    {
        if (!PopupManager.Exists(type)) return null;
        PopupManager.Instance.HideAllPopups();
        Watch(host, "", 5);
        Log.RecentLines.Clear();
        var opening = Watch(host, $"{type}", 40, () => PopupManager.Instance.ShowPopupNow(type));
        return Log.RecentLines.Exists(line => line.StartsWith("error", StringComparison.Ordinal)) ? null : opening;
    }

    private static Opening Watch(HeadlessHost host, string name, int count, Action? open = null)
    {
        var frames = new Frame[count];
        for (int i = 0; i < count; i++)
        {
            long start = Stopwatch.GetTimestamp();
            var compiled = JitInfo.GetCompilationTime(currentThread: true);
            double begun = GetWorkTime();
            if (i == 0) open?.Invoke();
            double built = GetWorkTime();
            host.Step();
            double laidOut = GetWorkTime();
            if (host.App.NeedsRedraw) host.Paint();
            frames[i] = new(built - begun, laidOut - built, GetWorkTime() - laidOut,
                (JitInfo.GetCompilationTime(currentThread: true) - compiled).TotalMilliseconds);
            double left = FrameBudget - Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (left > 0) Thread.Sleep((int)left);          // other threads go on meanwhile, as in a window
        }
        return new(name, frames.MaxBy(frame => frame.All), frames.Count(frame => frame.All > FrameBudget));
    }

    /// <summary>Returns how long this thread has worked so far, in milliseconds.</summary>
    internal static double GetWorkTime()
    {
        const int thisThread = 3;
        if (GetClock(thisThread, out var time) != 0) return Stopwatch.GetTimestamp() * 1e3 / Stopwatch.Frequency;
        return time.Seconds * 1e3 + time.Nanoseconds / 1e6;
    }

    private struct TimeSpec { public nint Seconds, Nanoseconds; }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int GetClock(int clock, out TimeSpec time);
}
