namespace LevelMaker;

/// <summary>Makes boards in which worms hide: the cells to fill are the bodies of the worms.</summary>
static class Worms
{
    private const string Prefix = "worms-";
    private const int CandidateCount = 16;

    /// <summary>True for a name such as "worms-rainy-day:10", which is a board of worms called "Rainy Day".</summary>
    public static bool IsWormSubject(Subject subject) => subject.Icon.StartsWith(Prefix);
    public static string WithoutPrefix(string icon) => icon.StartsWith(Prefix) ? icon[Prefix.Length..] : icon;

    /// <summary>Makes several boards and returns the one whose rating is nearest to the wanted one.</summary>
    public static LevelModel Make(Subject subject, int seed, int? wantedRating) =>
        Enumerable.Range(0, wantedRating == null ? 1 : CandidateCount)
            .Select(i => Make(subject, seed * CandidateCount + i))
            .MinBy(level => Math.Abs(LevelRating.Rate(level) - (wantedRating ?? 0)))!;

    private static LevelModel Make(Subject subject, int seed)
    {
        int n = subject.Size;
        var random = new Random(seed);
        while (true)
        {
            var bodies = LayWorms(n, random);
            var number = new int[n * n];
            int next = 1;
            foreach (int cell in bodies.SelectMany(body => body)) number[cell] = next++;
            var level = new LevelModel
            {
                levelName = subject.Key,
                levelType = LevelType.Worm,
                worms = [.. bodies.Select(body => body.Count)],
                wormsPattern = Boards.MakeGrid(n, cell => number[cell]),
            };
            level.FixWormLevelPattern();
            var rows = Boards.ToRows(level.levelPattern);
            if (Puzzle.HasFairLines(rows) && LineLogic.CountRounds(rows, out _) > 0 && Boards.IsFair(level))
                return level;
        }
    }

    /// <summary>Lays worms until about half of the board is full.</summary>
    private static List<List<int>> LayWorms(int n, Random random)
    {
        List<List<int>> bodies = [];
        HashSet<int> takenCells = [];
        int wantedCells = (int)(n * n * (0.46 + random.NextDouble() * 0.1));
        for (int attempt = 0; attempt < 200 && takenCells.Count < wantedCells; attempt++)
        {
            var body = LayWorm(n, random.Next(n / 2, n + 4), takenCells, random);
            if (body.Count < n / 2) continue;
            takenCells.UnionWith(body);
            bodies.Add(body);
        }
        return bodies;
    }

    /// <summary>Returns the body of one worm. It mostly goes straight on and never touches itself.</summary>
    private static List<int> LayWorm(int n, int length, HashSet<int> takenCells, Random random)
    {
        List<int> body = [random.Next(n * n)];
        if (takenCells.Contains(body[0])) return [];
        while (body.Count < length)
        {
            int head = body[^1], straight = body.Count > 1 ? head + head - body[^2] : -1;
            int[] steps =
                [.. Puzzle.Neighbours(head, n).Where(next => !takenCells.Contains(next) && !body.Contains(next)
                && Puzzle.Neighbours(next, n).Count(body.Contains) == 1)];
            if (steps.Length == 0) break;
            body.Add(steps.Contains(straight) && random.Next(3) > 0 ? straight : steps[random.Next(steps.Length)]);
        }
        return body;
    }
}
