namespace LevelMaker;

/// <summary>
/// Decides what lies on which level: one new obstacle at a time, first alone in an easy level, later mixed.
/// </summary>
sealed class ObstaclePlan
{
    /// <summary>After so many levels without it, an obstacle comes back at the next chance.</summary>
    private const int LongestAbsence = 20;
    private readonly Dictionary<Obstacles.Kind, int> uses = Obstacles.All.ToDictionary(kind => kind, _ => 0),
        latest = Obstacles.All.ToDictionary(kind => kind, _ => 0);
    private Obstacles.Kind? last;

    /// <summary>
    /// The obstacles of a level, and their dose. A step of 0 is a breather, 4 the hardest of its mission. The one that
    /// crowns a chapter is defended by a boss.
    /// </summary>
    public (Obstacles.Kind[] Kinds, int Dose) Choose(int number, int step, bool isCrown)
    {
        var kinds = Choose(number, step, isCrown, new Random(number));
        int dose = step == 0 || kinds.Any(kind => uses[kind] < 2) ? 1
            : (step == Waves.Hardest ? 2 : 1) + (number > 180 ? 1 : 0);
        return (kinds, dose);
    }

    /// <summary>What lies on a level in the end: not every place was fair.</summary>
    public void Remember(int number, LevelModel level)
    {
        var features = level.GetLevelFeatures();
        Obstacles.Kind[] laid = [.. Obstacles.All.Where(kind => features.Contains(kind.Feature))];
        foreach (var kind in laid) (uses[kind], latest[kind]) = (uses[kind] + 1, number);
        if (laid.Length > 0) last = laid[0];
    }

    private Obstacles.Kind[] Choose(int number, int step, bool isCrown, Random random)
    {
        var fresh = Obstacles.All.FirstOrDefault(kind => number >= kind.From && uses[kind] == 0);
        if (fresh != null && step < 2) return [fresh];
        Obstacles.Kind[] known = [.. Obstacles.All.Where(kind => uses[kind] > 0 && kind != last)];
        Obstacles.Kind[] common = [.. known.Where(kind => !kind.Rare)], rare = [.. known.Where(kind => kind.Rare)],
            bosses = [.. rare.Where(kind => kind.IsBoss)];
        // A bubble helps: it has no place in the hardest levels.
        Obstacles.Kind[] hindering = [.. common.Where(kind => kind.Feature != LevelFeatures.Bubble)];
        // One of the half that was missed longest: nothing that was learnt is forgotten.
        Obstacles.Kind[] One(Obstacles.Kind[] from) => from.Length == 0 ? []
            : [from.OrderBy(kind => latest[kind])
                .ElementAt(Array.Exists(from, IsMissed) ? 0 : random.Next((from.Length + 1) / 2))];
        bool IsMissed(Obstacles.Kind kind) => number - latest[kind] > LongestAbsence;

        // What came last needs practice.
        var newest = known.LastOrDefault(kind => uses[kind] < 4);
        if (newest != null && step > 0 && random.Next(2) == 0) return [newest];
        if (step is > 0 and < Waves.Hardest && Array.Exists(known, IsMissed)) return One(known);
        return step switch
        {
            0 => random.Next(3) == 0 ? One(common) : [],
            Waves.Hardest => number > 60
                ? [.. One(hindering), .. One(isCrown && bosses.Length > 0 ? bosses : rare)] : One(common),
            _ => random.Next(10) switch { < 4 => [], < 7 => One(common), _ => One(rare) },
        };
    }
}
