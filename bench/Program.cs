using Zimoweave.Benchmarks;

// dotnet run -c Release --project bench [name ...]       all measurements, or those named
// The figures of one run belong together: compare them with each other, not with those of another machine or day.
Log.IsQuiet = true;
(string Name, Action Run)[] benchmarks =
[
    ("frames", FrameBench.Run),
    ("start", StartBench.Run),
    ("play", PlayBench.Run),
    ("openings", OpeningBench.Run),
    ("films", OpeningBench.RunFilms),
    ("popups", PopupBench.Run),
    ("rest", RestBench.Run),
    ("memory", MemoryBench.Run),
    ("saving", SavingBench.Run),
    ("reports", ReportsBench.Run),
    ("solver", SolverBench.Run),
    ("skill", SkillBench.Run),
];
foreach (var (name, run) in benchmarks)
{
    if (args.Length > 0 && !args.Contains(name)) continue;
    Console.WriteLine($"{name}:");
    run();
    Console.WriteLine();
}
