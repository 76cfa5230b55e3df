namespace Zimoweave;

/// <summary>A level that was found, and the window around the target rating that the search needed.</summary>
public readonly record struct PickedLevel(int Number, int Elo, int Type, int Grid, EloWindow Window);

/// <summary>Finds one level near a rating.</summary>
public sealed partial class EloLevelIndex
{
    private const int MaxRerolls = 4;

    /// <summary>The conditions of a search.</summary>
    /// <param name="Excluded">The numbers of levels that were played recently.</param>
    public readonly record struct Criteria(EloLevelFilter Filter, List<int>? Excluded, int PreferredGrid = AnyGrid,
        int BannedGrid = AnyGrid)
    {
        /// <summary>
        /// True if every ingredient is allowed and no board size is preferred. Only then does the search go on beyond
        /// its window.
        /// </summary>
        public bool AllowsAll => PreferredGrid == AnyGrid && Filter.AllowRegular
            && (~Filter.AllowedIngredients & EloLevelIngredients.AllIngredientsMask) == 0;
    }

    /// <summary>Finds a level near the target rating that fulfils the conditions.</summary>
    public bool TryPickLevel(int target, EloWindow window, Criteria criteria, out PickedLevel picked)
    {
        int position = -1;
        if (PoolSize > 0 && !criteria.Filter.AcceptsNothing)
            position = FindPosition(ClampElo(target), ref window, criteria);
        picked = position < 0 ? new(0, 0, 0, 0, window)
            : new(LevelIdAt(position), EloAtPosition(position), LevelTypeAt(position), LevelGridAt(position), window);
        return position >= 0;
    }

    /// <summary>
    /// Returns the position of a level, or −1 if there is none. The window becomes the one that the search needed.
    /// </summary>
    private int FindPosition(int target, ref EloWindow window, Criteria criteria)
    {
        while (true)
        {
            int position = FindNearest(target, window, criteria, out var usedWindow);
            if (position >= 0)
            {
                window = usedWindow;
                return position;
            }
            if (!criteria.AllowsAll) return -1;
            bool coversAllRatings = target - window.Below <= 0 && target + window.Above >= MaxElo;
            if (coversAllRatings) return FindAny(criteria);
            window = window.Widened();
        }
    }

    /// <summary>Looks for the exact rating first, then for harder levels, and only then for easier ones.</summary>
    private int FindNearest(int target, EloWindow window, Criteria criteria, out EloWindow usedWindow)
    {
        usedWindow = default;
        int position = PickAt(target, criteria);
        for (int above = 1; position < 0 && above <= window.Above && target + above <= MaxElo; above++)
        {
            usedWindow = new(0, above);
            position = PickAt(target + above, criteria);
        }
        for (int below = 1; position < 0 && below <= window.Below && target - below >= 0; below++)
        {
            usedWindow = new(below, 0);
            position = PickAt(target - below, criteria);
        }
        return position;
    }

    /// <summary>
    /// Returns a random level of this rating. If a few random tries fail, returns the first one available.
    /// </summary>
    private int PickAt(int elo, Criteria criteria)
    {
        int start = bucketStart[elo], end = bucketStart[elo + 1];
        for (int attempt = 0; attempt <= MaxRerolls && start < end; attempt++)
        {
            int position = App.Current.Random.Next(start, end);
            if (IsAvailable(position, criteria)) return position;
        }
        for (int position = start; position < end; position++)
            if (IsAvailable(position, criteria)) return position;
        return -1;
    }

    private bool IsAvailable(int position, Criteria criteria)
    {
        int grid = LevelGridAt(position), level = LevelIdAt(position);
        if (criteria.PreferredGrid != AnyGrid && grid != criteria.PreferredGrid) return false;
        if (criteria.BannedGrid != AnyGrid && grid == criteria.BannedGrid) return false;
        if (!criteria.Filter.Accepts(LevelTypeAt(position)) || !IsUnlocked(position, criteria.Filter)) return false;
        return criteria.Filter.AcceptsId(level) && criteria.Excluded?.Contains(level) != true;
    }

    /// <summary>
    /// Returns a random unlocked level, even if it was played recently, because no other is left. If a board size is
    /// banned, returns −1 instead.
    /// </summary>
    private int FindAny(Criteria criteria)
    {
        if (criteria.BannedGrid != AnyGrid) return -1;
        int start = App.Current.Random.Next(PoolSize);
        for (int i = 0; i < PoolSize; i++)
        {
            int position = (start + i) % PoolSize;
            if (!IsUnlocked(position, criteria.Filter)) continue;
            if (criteria.Filter.AcceptsId(LevelIdAt(position))) return position;
        }
        return -1;
    }
}
