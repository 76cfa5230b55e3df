namespace LevelMaker;

/// <summary>
/// Obstacles make levels harder than their pictures are, and hard ones may come together. Within its chapter such a
/// level changes places with an easier one. Whatever is met for the first time stays where it is.
/// </summary>
static class Spread
{
    public static void Apart(List<Entry> levels, int from, int to)
    {
        while (HasNeighbours(levels, from, to) && BestSwap(levels, from, to) is var (a, b))
            (levels[a], levels[b]) = (levels[b], levels[a]);
    }

    private static bool HasNeighbours(List<Entry> levels, int from, int to) =>
        Enumerable.Range(from, to - from).Any(i => levels[i].Level.IsHardLevel && levels[i - 1].Level.IsHardLevel);

    /// <summary>The two whose exchange parts most. None: nothing more can be done.</summary>
    private static (int, int)? BestSwap(List<Entry> levels, int from, int to)
    {
        var first = FirstMeetings(levels);
        var (least, best) = (Crowding(levels, from, to) - .001f, default((int, int)?));
        for (int a = from; a < to; a++)
            for (int b = a + 1; b < to - 1; b++)            // the last stays: it crowns the chapter
            {
                if (levels[a].Level.IsHardLevel == levels[b].Level.IsHardLevel || !MaySwap(levels, first, a, b)) continue;
                (levels[a], levels[b]) = (levels[b], levels[a]);
                if (Crowding(levels, from, to) is var now && now < least) (least, best) = (now, (a, b));
                (levels[a], levels[b]) = (levels[b], levels[a]);
            }
        return best;
    }

    /// <summary>Hard levels push each other away, the more the nearer they are.</summary>
    private static float Crowding(List<Entry> levels, int from, int to)
    {
        int[] hard = [.. Enumerable.Range(from - 5, to - from + 5).Where(i => levels[i].Level.IsHardLevel)];
        return hard.Sum(a => hard.Where(b => b > a).Sum(b => MathF.Pow(b - a, -4)));
    }

    private static Dictionary<LevelFeatures, int> FirstMeetings(List<Entry> levels) =>
        levels.SelectMany((entry, i) => entry.Level.GetLevelFeatures().Select(what => (what, i)))
            .Where(one => one.what is not (LevelFeatures.None or LevelFeatures.Hard))
            .GroupBy(one => one.what).ToDictionary(met => met.Key, met => met.Min(one => one.i));

    private static bool MaySwap(List<Entry> levels, Dictionary<LevelFeatures, int> first, int a, int b) =>
        !first.ContainsValue(a) && !first.ContainsValue(b)
        && levels[b].Level.GetLevelFeatures().TrueForAll(what => first.GetValueOrDefault(what, -1) < a);
}
