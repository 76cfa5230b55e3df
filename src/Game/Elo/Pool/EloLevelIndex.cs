namespace Zimoweave;

/// <summary>
/// The pool of levels to choose from, ordered by rating. A level's position is its index in that order; a bucket holds
/// all levels with the same rating. The pool never changes: new ratings make a new index.
/// </summary>
public sealed partial class EloLevelIndex
{
    public const string ResourcePath = "EloLevels/eloLevelIndex", PlainResourcePath = "EloLevels/eloLevelIndexPlain";
    public const int AnyGrid = 0;

    /// <summary>
    /// The columns of the file, and their number at the end. Each column holds one number for each level.
    /// </summary>
    private const int LevelId = 0, Type = 1, Grid = 2, BaseElo = 3, Lives = 4, Bubbles = 5, SlimeCells = 6, Shells = 7,
        HedgeThrows = 8, IceLayersX100 = 9, SlimeCostX100 = 10, PerLevelIntArrays = 11;

    private readonly int[][] columns;
    /// <summary>
    /// For each rating, the position of its first level. That is also the number of levels with a lower rating. One
    /// more entry at the end holds the number of all levels.
    /// </summary>
    private readonly int[] bucketStart;
    private readonly Dictionary<int, int> highestEloByType = [];
    private Dictionary<int, int>? positionByLevelId;

    public int PoolSize => columns[LevelId].Length;
    public int MinElo { get; }
    public int MaxElo { get; }

    private EloLevelIndex(int[][] columns, int[] bucketStart)
    {
        Validate(columns, bucketStart);
        this.columns = columns;
        this.bucketStart = bucketStart;
        MaxElo = bucketStart.Length - 2;
        MinElo = PoolSize == 0 ? 0 : EloAtPosition(0);
    }

    // ---- a level by its position
    public int LevelIdAt(int position) => columns[LevelId][position];
    public int LevelTypeAt(int position) => columns[Type][position];
    public int LevelGridAt(int position) => columns[Grid][position];

    public EloLevelPricing PricingAt(int position) => new(columns[BaseElo][position], columns[Lives][position],
        columns[Bubbles][position], columns[SlimeCells][position], columns[Shells][position],
        columns[HedgeThrows][position], columns[IceLayersX100][position], columns[SlimeCostX100][position]);

    /// <summary>Returns the rating of the bucket to which a position belongs.</summary>
    public int EloAtPosition(int position)
    {
        int low = 0, high = MaxElo;
        while (low < high)
        {
            int middle = low + (high - low) / 2 + 1;
            if (position < bucketStart[middle]) high = middle - 1;
            else low = middle;
        }
        return low;
    }

    // ---- a level by its number
    public bool TryGetLevel(int level, out int elo, out int type, out int grid)
    {
        positionByLevelId ??= ListPositionsByLevelId();
        bool isKnown = positionByLevelId.TryGetValue(level, out int position);
        elo = isKnown ? EloAtPosition(position) : 0;
        type = isKnown ? LevelTypeAt(position) : 0;
        grid = isKnown ? LevelGridAt(position) : 0;
        return isKnown;
    }

    public bool TryGetElo(int level, out int elo) => TryGetLevel(level, out elo, out _, out _);

    private Dictionary<int, int> ListPositionsByLevelId()
    {
        Dictionary<int, int> positions = [];
        for (int i = 0; i < PoolSize; i++) positions[LevelIdAt(i)] = i;
        return positions;
    }

    /// <summary>Returns the highest rating among the levels of exactly this type, or −1 if there are none.</summary>
    public int HighestEloOfExactType(int type)
    {
        if (highestEloByType.TryGetValue(type, out int highest)) return highest;
        int lastPosition = Array.LastIndexOf(columns[Type], type);
        highest = lastPosition < 0 ? -1 : EloAtPosition(lastPosition);
        highestEloByType[type] = highest;
        return highest;
    }

    // ---- counting levels near a rating
    public int ClampElo(int elo) => Math.Clamp(elo, MinElo, Math.Max(MinElo, MaxElo));

    /// <summary>
    /// Returns the ratings that a window covers, and the positions of their levels. The end position is exclusive.
    /// </summary>
    public void GetWindow(int elo, EloWindow window, out int low, out int high, out int start, out int end)
    {
        elo = ClampElo(elo);
        low = Math.Max(0, elo - window.Below);
        high = Math.Min(MaxElo, elo + window.Above);
        start = bucketStart[low];
        end = bucketStart[high + 1];
    }

    private IEnumerable<int> PositionsInRange(int elo, EloWindow window)
    {
        GetWindow(elo, window, out _, out _, out int start, out int end);
        return Enumerable.Range(start, end - start);
    }

    public int CountInRange(int elo, EloWindow window) => PositionsInRange(elo, window).Count();

    /// <summary>Counts the levels that the filter's locks allow. The rest of the filter is ignored.</summary>
    public int CountUnlockedInRange(int elo, EloWindow window, EloLevelFilter filter) =>
        PositionsInRange(elo, window).Count(position => IsUnlocked(position, filter));

    public int CountGridInRange(int elo, EloWindow window, int grid) =>
        PositionsInRange(elo, window).Count(position => grid == AnyGrid || LevelGridAt(position) == grid);

    /// <summary>Counts how many levels contain each ingredient.</summary>
    public void CountIngredientsInRange(int elo, EloWindow window, int[]? counts)
    {
        if (counts == null) return;
        Array.Clear(counts);
        foreach (int position in PositionsInRange(elo, window))
            for (int i = 0; i < counts.Length; i++)
                counts[i] += LevelTypeAt(position) >> i & 1;
    }

    private bool IsUnlocked(int position, EloLevelFilter filter) =>
        (LevelTypeAt(position) & filter.LockedIngredients) == 0
        && filter.AcceptsLives(columns[Lives][position]) && filter.AcceptsGrid(LevelGridAt(position));
}
