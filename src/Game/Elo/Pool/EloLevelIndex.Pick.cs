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
        /// <summary>True if every ingredient is allowed. Only then does the search go on beyond its window.</summary>
        public bool AllowsAll => PreferredGrid == AnyGrid && Filter.AllowRegular
            && (~Filter.AllowedIngredients & EloLevelIngredients.AllIngredientsMask) == 0;
    }

    public bool TryPickLevel(int target, EloWindow window, Criteria wish, out PickedLevel picked)
    {
        int position = -1;
        if (PoolSize > 0 && !wish.Filter.AcceptsNothing) position = Find(ClampElo(target), ref window, wish);
        picked = position < 0 ? new(0, 0, 0, 0, window)
            : new(LevelIdAt(position), EloAtPosition(position), LevelTypeAt(position), LevelGridAt(position), window);
        return position >= 0;
    }

    /// <summary>
    /// Returns the position of a level, or −1 if there is none. The window becomes the one that the search needed.
    /// </summary>
    private int Find(int target, ref EloWindow window, Criteria wish)
    {
        while (true)
        {
            int found = FindNearest(target, window, wish, out var used);
            if (found >= 0) window = used;
            if (found >= 0 || !wish.AllowsAll) return found;
            if (target - window.Below <= 0 && target + window.Above >= MaxElo) return FindAny(wish);
            window = window.Widened();
        }
    }

    /// <summary>Looks for the exact rating first, then for harder levels, and only then for easier ones.</summary>
    private int FindNearest(int target, EloWindow window, Criteria wish, out EloWindow used)
    {
        used = default;
        int found = PickAt(target, wish);
        for (int above = 1; found < 0 && above <= window.Above && target + above <= MaxElo; above++)
        {
            used = new(0, above);
            found = PickAt(target + above, wish);
        }
        for (int below = 1; found < 0 && below <= window.Below && target - below >= 0; below++)
        {
            used = new(below, 0);
            found = PickAt(target - below, wish);
        }
        return found;
    }

    /// <summary>
    /// Returns a random level of this rating. If a few random tries fail, returns the first one available.
    /// </summary>
    private int PickAt(int elo, Criteria wish)
    {
        int start = bucketStart[elo], end = bucketStart[elo + 1];
        for (int roll = 0; roll <= MaxRerolls && start < end; roll++)
        {
            int position = App.Current.Random.Next(start, end);
            if (IsAvailable(position, wish)) return position;
        }
        for (int position = start; position < end; position++)
            if (IsAvailable(position, wish)) return position;
        return -1;
    }

    private bool IsAvailable(int position, Criteria wish)
    {
        int grid = LevelGridAt(position), level = LevelIdAt(position);
        if (wish.PreferredGrid != AnyGrid && grid != wish.PreferredGrid) return false;
        if (wish.BannedGrid != AnyGrid && grid == wish.BannedGrid) return false;
        if (!wish.Filter.Accepts(LevelTypeAt(position)) || !IsUnlocked(position, wish.Filter)) return false;
        return wish.Filter.AcceptsId(level) && wish.Excluded?.Contains(level) != true;
    }

    /// <summary>Returns any unlocked level, because all others were played recently.</summary>
    private int FindAny(Criteria wish)
    {
        if (wish.BannedGrid != AnyGrid) return -1;
        int start = App.Current.Random.Next(PoolSize);
        for (int i = 0; i < PoolSize; i++)
        {
            int position = (start + i) % PoolSize;
            if (IsUnlocked(position, wish.Filter) && wish.Filter.AcceptsId(LevelIdAt(position))) return position;
        }
        return -1;
    }
}
