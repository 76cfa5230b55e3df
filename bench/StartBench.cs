using System.Diagnostics;

namespace Zimoweave.Benchmarks;

/// <summary>
/// From the start of the process to the first picture and to the map, with and without a world, beside a bare window of
/// the same libraries: in the window that a desk gets, and in a phone's.
/// </summary>
internal static class StartBench
{
    private const int Runs = 5;

    public static void Run()
    {
        if (!BuiltGame.IsThere()) return;
        // Two players: else the world would hear at each start of what was done without it.
        string one = Somebody(), other = Somebody();
        foreach (string window in new[] { "1440x900", "450x975" })
        {
            string player = $"--window {window} --data {one} --first-frame";
            string alone = $"--window {window} --server none --data {other} --first-frame";
            double[] times = Medians($"--window {window} --first-frame bare", $"{player} game", $"{alone} game",
                $"{player} map", $"{alone} map");
            Console.WriteLine($"  {window}: bare window {times[0]:F0} ms, game {times[1]:F0} ms, "
                + $"ratio {times[1] / times[0]:F2}; without a world {times[2]:F0} ms");
            Console.WriteLine($"    map {times[3]:F0} ms, without a world {times[4]:F0} ms");
        }
    }

    /// <summary>Who has played: a new player would be asked to accept the terms first.</summary>
    private static string Somebody() => BuiltGame.MakePlayer(player =>
    {
        player.AcceptTC();
        player.SetLevelAndChapter(51, false);
        player.Tutorials.MarkTutorialsCompletedUpToLevel(51);
    });

    /// <summary>They take turns, so that another program on the machine slows all of them.</summary>
    private static double[] Medians(params string[] arguments)
    {
        var rounds = Enumerable.Range(0, Runs + 1).Select(_ => arguments.Select(a => Once(a)).ToArray()).Skip(1)
            .ToArray();
        return [.. arguments.Select((_, i) => rounds.Select(round => round[i]).Order().ElementAt(Runs / 2))];
    }

    private static double Once(string arguments)
    {
        long start = Stopwatch.GetTimestamp();
        using var process = BuiltGame.Start(arguments);
        string? line;
        while ((line = process.StandardError.ReadLine()) != "shown")
            if (line == null) throw new InvalidOperationException($"The game ended before its picture: {arguments}");
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;           // saving and leaving don't count
        process.StandardError.ReadToEnd();
        process.WaitForExit();
        return time;
    }
}
