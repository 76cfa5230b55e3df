namespace Zimoweave;

/// <summary>
/// Decides in which order the pieces of a run come, and which of them are golden. Both depend on the run's seed alone,
/// so they are the same after every start, on every device, and in every later version of the game.
/// </summary>
public sealed class PieceOrder
{
    private readonly Jigsaw config;
    private readonly int[] orderedPieces;

    public IReadOnlySet<int> GoldenPieces { get; }

    public PieceOrder(Jigsaw config, int seed)
    {
        this.config = config;
        orderedPieces = [.. Enumerable.Range(0, config.numberOfPieces).OrderBy(piece => GetSortKey(seed, piece))];
        int goldenDistance = (int)(config.goldenBucketFrequency * config.BucketSize);
        int goldenCount = (int)(config.numberOfBuckets / config.goldenBucketFrequency);
        HashSet<int> goldenPieces = [];
        for (int i = 0; i < goldenCount && i * goldenDistance < orderedPieces.Length; i++)
            goldenPieces.Add(orderedPieces[i * goldenDistance]);
        GoldenPieces = goldenPieces;
    }

    /// <summary>
    /// Returns the number by which a piece is sorted. Neighbouring pieces have very different numbers, so the order
    /// looks random.
    /// </summary>
    private static ulong GetSortKey(int seed, int piece)
    {
        ulong x = (ulong)(uint)seed << 32 | (uint)piece;
        x = (x ^ x >> 30) * 0xBF58476D1CE4E5B9 + 0x9E3779B97F4A7C15;
        x = (x ^ x >> 27) * 0x94D049BB133111EB;
        return x ^ x >> 31;
    }

    /// <summary>
    /// Returns the pieces that packs may hold now. They are a range that moves on with the days; in the last days they
    /// are all pieces.
    /// </summary>
    public int[] GetActivePieces(DateTime now)
    {
        var conditions = config.CustomConditions!;
        int lastDays = config.allBucketsActiveDaysBeforeEnd;
        if (lastDays >= 1 && (conditions.DateEnd - now).TotalDays <= lastDays) return orderedPieces;
        int day = Math.Max(0, (now - conditions.DateStart).Days);
        int first = day / config.bucketsChangeDays * config.BucketSize;
        int count = Math.Min(orderedPieces.Length, config.activeBuckets * config.BucketSize);
        return [.. Enumerable.Range(first, count).Select(index => orderedPieces[index % orderedPieces.Length])];
    }
}
