using System.Diagnostics;

namespace Zimoweave.Benchmarks;

/// <summary>
/// Measures how fast the levels of the campaign are solved line by line, and how fast their difficulty is rated, with
/// everything that lies on their boards.
/// </summary>
internal static class SolverBench
{
    private const int Runs = 3;

    public static void Run()
    {
        var app = new App(Files.FindAssets());
        List<LevelModel> levels = [];
        for (int number = 1; TextAsset.Load($"Levels/Islands/Level{number}") is { } asset; number++)
        {
            levels.Add(new LevelModel());
            levels[^1].Setup(asset, GameMode.Regular);
        }
        int[][][] pictures = [.. levels.Select(level => GetRows(level.levelPattern))];
        Measure("solved", pictures, picture => HumanLikeSolver.Solve(picture));
        Measure("rated", levels, level => LevelRating.Rate(level));
        app.Quit();
    }

    private static int[][] GetRows(int[,] pattern) => [.. Enumerable.Range(0, pattern.GetLength(0)).Select(row =>
        Enumerable.Range(0, pattern.GetLength(1)).Select(column => Math.Max(0, pattern[row, column])).ToArray())];

    private static void Measure<T>(string verb, IReadOnlyCollection<T> puzzles, Action<T> process)
    {
        foreach (var puzzle in puzzles) process(puzzle);  // warms up
        long start = Stopwatch.GetTimestamp();
        for (int run = 0; run < Runs; run++)
            foreach (var puzzle in puzzles) process(puzzle);
        double seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        Console.WriteLine($"  {verb}: {puzzles.Count * Runs / seconds:F0} puzzles a second");
    }
}
