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

    /// <summary>The milliseconds of work in each part of a frame. Compiling is contained in the others.</summary>
    private readonly record struct Frame(double Building, double Layout, double Picture, double Compiling)
    {
        public double Total => Building + Layout + Picture;
    }

    private sealed record Opening(string Name, Frame LongestFrame, int LateFrames)
    {
        public override string ToString() =>
            $"{Name,-32}{LongestFrame.Total,7:F1}{LongestFrame.Building,10:F1}{LongestFrame.Layout,8:F1}"
            + $"{LongestFrame.Picture,9:F1}{LongestFrame.Compiling,11:F1}{LateFrames,6}";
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

    private static void Print(List<Opening> openings)
    {
        Console.WriteLine($"  {"ms of work",-32}{"frame",7}{"building",10}{"layout",8}{"picture",9}{"compiling",11}"
            + $"{"late",6}");
        foreach (var opening in openings.OrderByDescending(opening => opening.LongestFrame.Total).Take(20))
            Console.WriteLine($"  {opening}");
        double averageTime = openings.Average(opening => opening.LongestFrame.Total);
        int lateOpenings = openings.Count(opening => opening.LateFrames > 0);
        Console.WriteLine($"  the longest frames last {averageTime:F1} ms on average;"
            + $" {lateOpenings} of {openings.Count} are over {FrameBudget}");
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
        foreach (var entry in JArray.Parse(App.Current.Assets.ReadText("world/calendar.json")!))
        {
            if (entry["config"] is not JObject config) continue;  // another date for an event that is listed already
            config["Version"] = 1;
            config["AvailableDuringOnboarding"] = true;
            config["CustomConditions"] = JObject.FromObject(
                new { DateStart = Util.DateUtcNow.AddHours(-1), DateEnd = Util.DateUtcNow.AddHours(50) });
            events[$"{entry["kind"]}"] = [config.ToString()];
        }
        EventsManager.Instance.SetEvents(events);
        foreach (var liveEvent in EventsManager.Instance.All) liveEvent.UpdateRun();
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

    private static Opening Watch(HeadlessHost host, string name, int frameCount, Action? open = null)
    {
        var frames = new Frame[frameCount];
        for (int i = 0; i < frameCount; i++)
        {
            long start = Stopwatch.GetTimestamp();
            var compilingTime = JitInfo.GetCompilationTime(currentThread: true);
            double workAtStart = GetWorkTime();
            if (i == 0) open?.Invoke();
            double workAfterBuilding = GetWorkTime();
            host.Step();
            double workAfterLayout = GetWorkTime();
            if (host.App.NeedsRedraw) host.Paint();
            frames[i] = new(workAfterBuilding - workAtStart, workAfterLayout - workAfterBuilding,
                GetWorkTime() - workAfterLayout,
                (JitInfo.GetCompilationTime(currentThread: true) - compilingTime).TotalMilliseconds);
            double remainingTime = FrameBudget - Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            if (remainingTime > 0) Thread.Sleep((int)remainingTime);  // other threads go on meanwhile, as in a window
        }
        return new(name, frames.MaxBy(frame => frame.Total), frames.Count(frame => frame.Total > FrameBudget));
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
