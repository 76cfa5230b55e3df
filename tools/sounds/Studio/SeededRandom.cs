namespace Sounds.Studio;

/// <summary>Random numbers that are the same in every run. The name is the seed.</summary>
public sealed class SeededRandom(string name)
{
    private ulong state = name.Aggregate(14695981039346656037UL, (hash, letter) => (hash ^ letter) * 1099511628211UL);

    /// <summary>Returns a number from -1 to 1.</summary>
    public double Next()
    {
        state += 0x9E3779B97F4A7C15;
        ulong z = (state ^ (state >> 30)) * 0xBF58476D1CE4E5B9;
        z = (z ^ (z >> 27)) * 0x94D049BB133111EB;
        return ((z ^ (z >> 31)) >> 11) * (2.0 / (1UL << 53)) - 1;
    }

    public double Between(double low, double high) => low + (high - low) * (Next() + 1) / 2;

    public T Pick<T>(IReadOnlyList<T> list) => list[(int)Between(0, list.Count - 1e-6)];
}
