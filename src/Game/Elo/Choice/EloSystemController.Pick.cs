using static Zimoweave.EloLevelIngredients;

namespace Zimoweave;

/// <summary>Chooses the next level.</summary>
public sealed partial class EloSystemController
{
    /// <summary>Used again by each call of <see cref="BuildPickExclusions"/>.</summary>
    private readonly List<int> pickExclusions = [];
    /// <summary>
    /// The number of passed levels including the win that is being graded; −1 while no win is being graded.
    /// </summary>
    private int passedAfterPendingWin = -1;
    /// <summary>The kinds of levels that were allowed when a level was chosen last.</summary>
    private EloLevelFilter lastPickAllowed = EloLevelFilter.Any;

    private int PassedLevelsForPick => passedAfterPendingWin >= 0 ? passedAfterPendingWin : CurrentLevel;

    /// <summary>Returns the number of the chosen level, or 0 if the usual order of levels applies.</summary>
    public int GetServedLevel() => SafeGet(() =>
    {
        if (!IsActive) return 0;
        var data = PlayerData;
        if (!KeepsServedLevel(data))
        {
            PickAndStore();
            data.CommitChanges();
        }
        return data.ServedLevel;
    }, "could not resolve the served level, falling back to sequential order.");

    /// <summary>
    /// True if the level that was chosen before is still the next one. It is replaced if it no longer fits the player,
    /// or if it has obstacles and a tutorial now needs a level without any.
    /// </summary>
    private bool KeepsServedLevel(EloSystemPlayerData data)
    {
        if (data.ServedLevel < 1) return false;
        if (!InWarmup && IsServedLevelStale(data)) return false;
        return data.ServedLevelType == RegularLevel || !ShouldServePlainLevelForTutorial;
    }

    /// <summary>True if the chosen level no longer fits the player's rating and a better one exists.</summary>
    private bool IsServedLevelStale(EloSystemPlayerData data)
    {
        var pool = IsNewcomer && PlainIndex != null ? PlainIndex : Index!;
        var window = ResolveSearchWindow();
        int target = pool.ClampElo(ResolvePickElo(data) + (GetEffectiveDifficultyStep()?.DifficultyEloOffset ?? 0));
        if (window.Contains(target, data.ServedLevelElo)) return false;
        int candidates = pool.CountUnlockedInRange(target, window, Lock(EloLevelFilter.Any));
        int excluded = data.LevelExcludeList.Count;
        if (excluded >= candidates) return false;
        // Runs the whole search before deciding: a saved board belongs to the current level, which must not change
        // without need.
        if (ChooseLevel(data, isTrial: true) is not { } better || !window.Contains(target, better.Elo)) return false;
        Log.Error($"[Elo] served level {data.ServedLevel} is rated {data.ServedLevelElo}, outside {target} {window}, " +
            $"yet that band holds {candidates} candidates against {excluded} excluded - so it was not picked from " +
            "the elo now stored. Re-picking.");
        return true;
    }

    /// <summary>
    /// Returns the player's rating or, if they have none yet, the one that levels are chosen for until then.
    /// </summary>
    private int ResolvePickElo(EloSystemPlayerData data)
    {
        if (HasAlreadyEnteredTheTest) return ClampToPool(data.PlayerElo);
        int startingElo = DefaultStartingElo;
        return startingElo > 0 ? startingElo : (Index!.MinElo + Index.MaxElo) / 2;
    }

    /// <summary>Chooses the next level and writes it into the record, which the caller saves.</summary>
    private void PickAndStore()
    {
        var data = PlayerData;
        RefreshTierIfChanged();
        if (TryServeWarmup(data)) return;
        if (ChooseLevel(data) is { } level) data.SetServedLevel(level, HasUntaughtIngredient(level.Type));
        else Log.Error("[Elo] pool is empty, cannot serve a level. Falling back to sequential order.");
    }

    /// <param name="isTrial">True to search without logging the choice.</param>
    private PickedLevel? ChooseLevel(EloSystemPlayerData data, bool isTrial = false)
    {
        var step = GetEffectiveDifficultyStep();
        int pickElo = ResolvePickElo(data);
        int target = pickElo + (step?.DifficultyEloOffset ?? 0);
        bool usesPlainPool = IsNewcomer && PlainIndex != null || ShouldServePlainLevelForTutorial;
        var pool = usesPlainPool ? PlainIndex! : Index!;
        var window = ResolveSearchWindow();

        lastPickAllowed = ResolveAllowedContent(data, usesPlainPool, step, target, window, pool);
        var excluded = BuildPickExclusions(data);
        return SearchLevel(data, new(pool, target, window, usesPlainPool, excluded, step, pickElo, isTrial));
    }

    /// <summary>The conditions of a search for a level.</summary>
    /// <param name="Target">The rating that the level should have.</param>
    /// <param name="UsesPlainPool">True if the pool has only levels without obstacles.</param>
    /// <param name="Excluded">The numbers of levels that were played recently.</param>
    /// <param name="PickElo">The player's rating.</param>
    /// <param name="IsTrial">True to search without logging the choice.</param>
    private sealed record LevelSearch(EloLevelIndex Pool, int Target, EloWindow Window, bool UsesPlainPool,
        List<int> Excluded, EloDifficultyStep? Step, int PickElo, bool IsTrial);

    /// <summary>Tries the filters in order, from the best fit to everything that is unlocked.</summary>
    private PickedLevel? SearchLevel(EloSystemPlayerData data, LevelSearch search)
    {
        int cooling = ResolveCoolingIngredients();
        int bannedGrid = ResolveBannedGrid(search.PickElo);
        int preferredGrid = ResolvePreferredGrid(search.Step, data);
        if (ResolveFormatIntroduction(data, search) is var (introFilter, introWindow))
        {
            EloLevelIndex.Criteria criteria = new(introFilter, search.Excluded, BannedGrid: bannedGrid);
            if (search.Pool.TryPickLevel(search.Target, introWindow, criteria, out var level))
            {
                LogPick(level, introFilter, 0, cooling, preferredGrid, search);
                return level;
            }
        }
        var allowed = lastPickAllowed;
        EloLevelFilter[] filters =
        [
            Lock(NarrowToRepeat(allowed.WithoutIngredients(cooling), data.RepeatLevelType)),
            Lock(allowed.WithoutIngredients(cooling)),
            Lock(allowed),
            Lock(EloLevelFilter.Any),
            EloLevelFilter.Any.Locking(ResolveLockedIngredients()).LockingLives(ResolveLockedLives()),
        ];
        int[] grids = preferredGrid > 0 ? [preferredGrid, EloLevelIndex.AnyGrid] : [EloLevelIndex.AnyGrid];
        for (int i = 0; i < filters.Length; i++)
            foreach (int grid in grids)
            {
                EloLevelIndex.Criteria criteria = new(filters[i], search.Excluded, grid, bannedGrid);
                if (!search.Pool.TryPickLevel(search.Target, search.Window, criteria, out var level)) continue;
                LogPick(level, filters[i], i + 1, cooling, preferredGrid, search);
                return level;
            }
        return null;
    }

    /// <summary>
    /// Serves the next warm-up level, if any is left. Warm-up levels are the same for all beginners and do not change
    /// the rating.
    /// </summary>
    private bool TryServeWarmup(EloSystemPlayerData data)
    {
        if (!InWarmup) return false;
        int level = Config!.BeginnerWarmupLevels![data.WarmupIndex];
        if (level < 1)
        {
            Log.Error($"[Elo] BeginnerWarmupLevels[{data.WarmupIndex}] is {level}, which is not a level id - " +
                "skipping the rest of the warm-up.");
            data.CancelWarmup();
            return false;
        }
        data.SetServedLevel(new(level, 0, 0, 0, default), false);
        DebugLogger.Log(LoggingTopic.GamePlay, $"[Elo] warm-up {data.WarmupIndex + 1}/{WarmupCount} - serving " +
            $"Level{level}. This level is not rated: elo, wins and the difficulty flow all stay put.");
        return true;
    }

    private bool HasUntaughtIngredient(int type) => (type & AllIngredientsMask & ~ResolveTaughtIngredients()) != 0;

    /// <summary>Lists the levels that were played recently, and the one that was chosen last.</summary>
    private List<int> BuildPickExclusions(EloSystemPlayerData data)
    {
        pickExclusions.Clear();
        pickExclusions.AddRange(data.LevelExcludeList);
        if (data.ServedLevel > 0 && !pickExclusions.Contains(data.ServedLevel)) pickExclusions.Add(data.ServedLevel);
        return pickExclusions;
    }
}
