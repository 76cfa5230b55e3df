using Zimoweave.Gallery;

namespace Zimoweave.Benchmarks;

/// <summary>
/// Measures what a screen costs in a real window while nobody touches it, compared with an empty window: the processor
/// time of this process, and the painted pixels. Both hardly depend on what else the computer does.
/// </summary>
internal static class RestBench
{
    private const int Width = 1440, Height = 900;
    private const float SettleTime = 11, MeasuredTime = 5;

    /// <summary>Screens of the gallery: the map, a board, and the popups in which most things move.</summary>
    private static readonly string[] screens =
    [
        "map", "map christmas", "board new",
        "rewards 5", "submarine wheel gives", "garden milestone", "clash all towers won", "submarine explained",
        "rush hour won", "pass begins", "sale, SuperSale", "storm begins", "before level easy",
    ];

    /// <param name="CpuShare">The processor time, as a part of one core.</param>
    /// <param name="PaintedScreens">The painted pixels, in whole screens a second.</param>
    private readonly record struct Cost(double CpuShare, double PaintedScreens);

    public static void Run()
    {
        if (Environment.GetEnvironmentVariable("DISPLAY") is null or "")
        {
            Console.WriteLine("  needs a screen (DISPLAY)");
            return;
        }
        var pages = Page.All.SelectMany(page => page.Entries).ToDictionary(page => page.Name);
        MeasureCost(pages["map"].Steps);  // the first one is slower, because its code must be compiled
        var emptyWindow = MeasureCost(_ => { });
        Console.WriteLine($"  {"",-32}{"of a core",10}{"bare",8}{"pictures a second",19}");
        Print("a bare window", emptyWindow, emptyWindow);
        foreach (string name in screens) Print(name, MeasureCost(pages[name].Steps), emptyWindow);
    }

    private static void Print(string name, Cost cost, Cost emptyWindow) =>
        Console.WriteLine($"  {name,-32}{cost.CpuShare,10:P1}{cost.CpuShare / emptyWindow.CpuShare,7:F1}x"
            + $"{cost.PaintedScreens,19:F2}");

    private static Cost MeasureCost(Action<HeadlessHost> open)
    {
        var app = new App(Files.FindAssets(), seed: 1);
        using var host = new HeadlessHost(app, Width, Height);
        open(host);
        double measureStart = app.RealTime + SettleTime;
        (TimeSpan Time, long Painted)? first = null;
        Cost cost = default;
        Window.Run(app, "At rest", Width, Height, afterFrame: (_, _) =>
        {
            if (app.RealTime < measureStart || app.WantsToQuit) return;
            var now = (Environment.CpuUsage.TotalTime, app.PaintedPixels);
            first ??= now;
            double seconds = app.RealTime - measureStart;
            if (seconds < MeasuredTime) return;
            cost = new((now.TotalTime - first.Value.Time).TotalSeconds / seconds,
                (now.PaintedPixels - first.Value.Painted) / seconds / Width / Height);
            app.WantsToQuit = true;
        });
        return cost;
    }
}
