namespace LevelMaker;

/// <summary>
/// Decides what lies on which level: one new obstacle at a time, first alone in an easy level, later mixed.
/// </summary>
sealed class ObstaclePlan
{
    private readonly Dictionary<Obstacles.Kind, int> uses = Obstacles.All.ToDictionary(kind => kind, _ => 0);
    private Obstacles.Kind? last;

    /// <summary>
    /// The obstacles of a level, and their dose. A step of 0 is a breather, 4 the hardest of its mission.
    /// </summary>
    public (Obstacles.Kind[] Kinds, int Dose) Choose(int number, int step)
    {
        var random = new Random(number);
        var kinds = Choose(number, step, random);
        foreach (var kind in kinds) uses[kind]++;
        if (kinds.Length > 0) last = kinds[0];
        int dose = step == 0 || kinds.Any(kind => uses[kind] < 3) ? 1 : (step == 4 ? 2 : 1) + (number > 180 ? 1 : 0);
        return (kinds, dose);
    }

    private Obstacles.Kind[] Choose(int number, int step, Random random)
    {
        // Who strikes back is hard enough by itself: a boss is first met in a breather.
        var fresh = Obstacles.All.FirstOrDefault(kind => number >= kind.From && uses[kind] == 0);
        if (fresh != null && step < (fresh.IsBoss ? 1 : 2)) return [fresh];
        Obstacles.Kind[] known = [.. Obstacles.All.Where(kind => uses[kind] > 0 && kind != last)];
        Obstacles.Kind[] common = [.. known.Where(kind => !kind.Rare)], rare = [.. known.Where(kind => kind.Rare)];
        Obstacles.Kind[] One(Obstacles.Kind[] from) => from.Length == 0 ? [] : [from[random.Next(from.Length)]];

        // What came last needs practice.
        var newest = known.LastOrDefault(kind => uses[kind] < 4);
        if (newest != null && step > 0 && random.Next(2) == 0) return [newest];
        return step switch
        {
            0 => random.Next(3) == 0 ? One(common) : [],
            4 => number > 60 ? [.. One(common), .. One(rare)] : One(common),
            _ => random.Next(10) switch { < 4 => [], < 8 => One(common), _ => One(rare) },
        };
    }
}
