using System.Diagnostics;

namespace Zimoweave.Benchmarks;

/// <summary>
/// Measures the time from the start of the process to the first frame, and to the map: with and without the built-in
/// server (the "world"), in a desktop window and in one of a phone's size. For comparison: an empty window with the
/// same libraries.
/// </summary>
internal static class StartBench
{
    private const int Runs = 5;

    public static void Run()
    {
        if (!BuiltGame.IsThere()) return;
        // Two players: with a single one, each start with the world would first send it everything that was done
        // without it.
        string playerWithServer = MakePlayer(), playerWithoutServer = MakePlayer();
        foreach (string window in new[] { "1440x900", "450x975" })
        {
            string withServer = $"--window {window} --data {playerWithServer} --first-frame";
            string withoutServer = $"--window {window} --server none --data {playerWithoutServer} --first-frame";
            double[] times = MeasureMedians($"--window {window} --first-frame bare",
                $"{withServer} game", $"{withoutServer} game", $"{withServer} map", $"{withoutServer} map");
            Console.WriteLine($"  {window}: bare window {times[0]:F0} ms, game {times[1]:F0} ms, "
                + $"ratio {times[1] / times[0]:F2}; without a world {times[2]:F0} ms");
            Console.WriteLine($"    map {times[3]:F0} ms, without a world {times[4]:F0} ms");
        }
    }

    /// <summary>Creates a player who has played before: a new one would first be asked to accept the terms.</summary>
    private static string MakePlayer() => BuiltGame.MakePlayer(player =>
    {
        player.AcceptTC();
        player.SetLevelAndChapter(51, false);
        player.Tutorials.MarkTutorialsCompletedUpToLevel(51);
    });

    /// <summary>
    /// Returns the median time of each kind of start. They take turns, so that another program on the computer slows
    /// all of them alike.
    /// </summary>
    private static double[] MeasureMedians(params string[] argumentLists)
    {
        double[][] rounds =
            [.. Enumerable.Range(0, Runs + 1).Select(_ => argumentLists.Select(MeasureOnce).ToArray()).Skip(1)];
        return [.. argumentLists.Select((_, i) => rounds.Select(round => round[i]).Order().ElementAt(Runs / 2))];
    }

    private static double MeasureOnce(string arguments)
    {
        long start = Stopwatch.GetTimestamp();
        using var process = BuiltGame.Start(arguments);
        string? line;
        while ((line = process.StandardError.ReadLine()) != "shown")
            if (line == null) throw new InvalidOperationException($"The game ended before its picture: {arguments}");
        double time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;  // saving and leaving don't count
        process.StandardError.ReadToEnd();
        process.WaitForExit();
        return time;
    }
}
