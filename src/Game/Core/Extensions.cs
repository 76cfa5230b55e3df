using System.Runtime.InteropServices;

namespace Zimoweave;

public static class Extensions
{
    /// <summary>Converts a value from one range to another. Values outside the range aren't cut off.</summary>
    public static float ReMapValue(this float v, float iMin, float iMax, float oMin, float oMax) =>
        (v - iMin) / (iMax - iMin) * (oMax - oMin) + oMin;

    /// <summary>
    /// Returns a new list in random order, with at most as many items as the limit says (below 0: with all). The same
    /// seed gives the same order.
    /// </summary>
    public static List<T> ShuffleList<T>(this List<T>? list, int limit = -1, int seed = int.MinValue)
    {
        if (list == null || limit == 0) return [];
        List<T> shuffled = [.. list];
        var random = seed == int.MinValue ? App.Current.Random : new Random(seed);
        random.Shuffle(CollectionsMarshal.AsSpan(shuffled));
        return limit < 0 ? shuffled : shuffled[..Math.Min(limit, shuffled.Count)];
    }

    /// <summary>
    /// Returns how many icons lie in each row: at most the limit, and the last two rows are about equally long.
    /// </summary>
    public static List<int> PyramidSort(int membersCount, int hLimit)
    {
        List<int> rows = [];
        int remaining = membersCount;
        while (remaining >= 2 * hLimit)
        {
            rows.Add(hLimit);
            remaining -= hLimit;
        }
        if (remaining > hLimit) rows.AddRange([(remaining + 1) / 2, remaining / 2]);
        else if (remaining > 0) rows.Add(remaining);
        return rows;
    }
}
