using System.Diagnostics;

namespace Zimoweave.Benchmarks;

/// <summary>
/// From the start of the process to the first picture and to the map, with and without a world, beside a bare window of
/// the same libraries.
/// </summary>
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
        // Two players: else the world would hear at each start of what was done without it.
        string player = $"--data {MakePlayer()} --first-frame";
        string alone = $"--server none --data {MakePlayer()} --first-frame";
        double[] times = Medians(game, "--first-frame bare", $"{player} game", $"{alone} game", $"{player} map",
            $"{alone} map");
        Console.WriteLine($"  bare window {times[0]:F0} ms, game {times[1]:F0} ms, ratio {times[1] / times[0]:F2}; "
            + $"without a world {times[2]:F0} ms");
        Console.WriteLine($"  map {times[3]:F0} ms, without a world {times[4]:F0} ms");
    }

    /// <summary>Somebody who has played: a new player would be asked to accept the terms first.</summary>
    private static string MakePlayer()
    {
        string folder = Files.PassingFolder();
        var app = new App(Files.FindAssets(), dataFolder: folder);
        Player.AcceptTC();
        Player.SetLevelAndChapter(51, false);
        Player.Tutorials.MarkTutorialsCompletedUpToLevel(51);
        app.Quit();
        return folder;
    }

    /// <summary>They take turns, so that another program on the machine slows all of them.</summary>
    private static double[] Medians(string game, params string[] arguments)
    {
        var rounds = Enumerable.Range(0, Runs + 1).Select(_ => arguments.Select(a => Once(game, a)).ToArray()).Skip(1)
            .ToArray();
        return [.. arguments.Select((_, i) => rounds.Select(round => round[i]).Order().ElementAt(Runs / 2))];
    }

    private static double Once(string game, string arguments)
    {
        long start = Stopwatch.GetTimestamp();
        using var process = Process.Start(new ProcessStartInfo(game, arguments) { RedirectStandardError = true })!;
        string? line;
        while ((line = process.StandardError.ReadLine()) != "shown")
            if (line == null) throw new InvalidOperationException($"The game ended before its picture: {arguments}");
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;           // saving and leaving don't count
        process.StandardError.ReadToEnd();
        process.WaitForExit();
        return time;
    }
}
