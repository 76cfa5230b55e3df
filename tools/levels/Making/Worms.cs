namespace LevelMaker;

/// <summary>Boards in which worms hide: their bodies are the cells to fill.</summary>
static class Worms
{
    /// <summary>The boards' names, one after the other.</summary>
    public static readonly string[] Names =
    [
        "Tangle", "Spaghetti", "Wriggle Street", "Apple Guests", "Knitting Club", "Noodle Soup", "Long Cousins",
        "Shoelaces", "Garden Party", "Hide and Seek", "Rainy Day", "Underground", "Loose Threads",
    ];
    public static string KeyOf(string name) => "worms_" + name.ToLower().Replace(' ', '_');

    public static LevelModel Make(int n, int seed)
    {
        var random = new Random(seed);
        while (true)
        {
            var bodies = Fill(n, random);
            var number = new int[n * n];
            int next = 1;
            foreach (int cell in bodies.SelectMany(body => body)) number[cell] = next++;
            var level = new LevelModel
            {
                levelName = KeyOf(Names[(seed / 10 * 2 + seed % 10) % Names.Length]),
                levelType = LevelType.Worm,
                worms = [.. bodies.Select(body => body.Count)],
                wormsPattern = Boards.Grid(n, cell => number[cell]),
            };
            level.FixWormLevelPattern();
            var rows = Boards.Rows(level.levelPattern);
            if (Puzzle.HasFairLines(rows) && LineLogic.Rounds(rows, out _) > 0 && Boards.IsFair(level)) return level;
        }
    }

    /// <summary>Lays worms until about half of the board is full.</summary>
    private static List<List<int>> Fill(int n, Random random)
    {
        List<List<int>> bodies = [];
        HashSet<int> taken = [];
        int wanted = (int)(n * n * (0.46 + random.NextDouble() * 0.1));
        for (int attempt = 0; attempt < 200 && taken.Count < wanted; attempt++)
        {
            var body = Crawl(n, random.Next(n / 2, n + 4), taken, random);
            if (body.Count < n / 2) continue;
            taken.UnionWith(body);
            bodies.Add(body);
        }
        return bodies;
    }

    /// <summary>A worm mostly goes straight on, and never lies against itself.</summary>
    private static List<int> Crawl(int n, int length, HashSet<int> taken, Random random)
    {
        List<int> body = [random.Next(n * n)];
        if (taken.Contains(body[0])) return [];
        while (body.Count < length)
        {
            int head = body[^1], straight = body.Count > 1 ? head + head - body[^2] : -1;
            int[] steps = [.. Puzzle.Neighbours(head, n).Where(step => !taken.Contains(step) && !body.Contains(step)
                && Puzzle.Neighbours(step, n).Count(body.Contains) == 1)];
            if (steps.Length == 0) break;
            body.Add(steps.Contains(straight) && random.Next(3) > 0 ? straight : steps[random.Next(steps.Length)]);
        }
        return body;
    }
}
