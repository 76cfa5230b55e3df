using System.Diagnostics;

namespace Zimoweave.Benchmarks;

/// <summary>From the start of the process to the first picture, beside a bare window of the same libraries.</summary>
internal static class StartBench
{
    private const int Runs = 5;

    public static void Run()
    {
        string root = Path.GetDirectoryName(Files.FindAssets())!, game = Path.Combine(root, "out", "zimoweave");
        if (!File.Exists(game) || Environment.GetEnvironmentVariable("DISPLAY") is null or "")
        {
            Console.WriteLine("  needs a screen (DISPLAY) and a game built by ./play");
            return;
        }
        double bare = Median(game, "--first-frame bare"), ours = Median(game, "--first-frame game");
        Console.WriteLine($"  bare window {bare:F0} ms, game {ours:F0} ms, ratio {ours / bare:F2}");
    }

    private static double Median(string game, string arguments)
    {
        var times = Enumerable.Range(0, Runs + 1).Select(_ => Once(game, arguments)).Skip(1).Order().ToArray();
        return times[times.Length / 2];
    }

    private static double Once(string game, string arguments)
    {
        long start = Stopwatch.GetTimestamp();
        using var process = Process.Start(new ProcessStartInfo(game, arguments) { RedirectStandardError = true })!;
        process.WaitForExit();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds;
    }
}
