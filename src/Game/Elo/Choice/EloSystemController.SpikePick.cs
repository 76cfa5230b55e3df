namespace Zimoweave;

/// <summary>
/// Chooses a spike: the level that replaces the next one in the usual order. The replaced level is called the authored
/// one here.
/// </summary>
public sealed partial class EloSystemController
{
    /// <summary>How often the range of levels is widened if it holds no suitable one.</summary>
    private const int SpikeWidenings = 4;

    /// <summary>
    /// Decides how hard the spike at this level is, and chooses a level for it. The record is updated after each
    /// decision, so that it is right even if the authored level must be played.
    /// </summary>
    private void PickSpike(EloSystemPlayerData data, int level)
    {
        RefreshTierIfChanged();
        data.SetServedLevel(default, false);
        data.SetSpike(level, EloSpikeType.Regular, 0);
        if (!Index!.TryGetLevel(level, out _, out int authoredType, out int authoredGrid))
        {
            PlayAsAuthored(level, "the authored level is not in the pool");
            return;
        }
        var tier = EloTierParams.ForLevel(Config!.PricingTiers, level);
        var type = ResolveSpikeType(tier, level);
        data.SetSpike(level, type, 0);
        if ((tier.SpikeOffsetFor(type) ?? Config.SpikeOffsetFor(type)) is not { } offset)
        {
            PlayAsAuthored(level, $"no {type} offset in tier {tier.MinLevel}-{tier.MaxLevel} nor at the top level");
            return;
        }
        data.SetSpike(level, type, offset);
        ServeSpike(data, tier, authoredType, authoredGrid);
    }

    /// <summary>
    /// Searches for a level with the rating of the spike: first one like the level that it replaces, then any that the
    /// player can play. If there is none, the player gets the usual level.
    /// </summary>
    private void ServeSpike(EloSystemPlayerData data, EloTierParams tier, int authoredType, int authoredGrid)
    {
        int level = data.SpikeLevel, offset = data.SpikeOffset;
        var type = (EloSpikeType)data.SpikeType;
        var window = ResolveSearchWindow();
        int playerElo = ClampToPool(data.PlayerElo), target = ClampToPool(playerElo + offset);
        // Excludes the levels around the player's progress, because they were just played or come next.
        int excludedFrom = Math.Max(1, CurrentLevel - OrDefault(Config!.SpikeExcludeBehind, DefaultSpikeExclude) + 1);
        int excludedTo = CurrentLevel + OrDefault(Config.SpikeExcludeAhead, DefaultSpikeExclude);
        int taughtIngredients = ResolveTaughtIngredients();
        var exactFilter = EloLevelFilter.Exactly(authoredType, authoredType).ExcludingIds(excludedFrom, excludedTo);
        var taughtFilter = new EloLevelFilter
        {
            AllowedIngredients = taughtIngredients, TaughtIngredients = taughtIngredients, AllowRegular = true,
        }.Locking(ResolveLockedIngredients()).ExcludingIds(excludedFrom, excludedTo);
        // The filters already exclude the other earlier spikes.
        var excludedSpikes = data.SpikesServed.FindAll(served => served < excludedFrom || served > excludedTo);

        var searches = new List<(string Description, EloLevelIndex.Criteria Criteria)>
        {
            ("exact match", new(exactFilter, excludedSpikes, authoredGrid)),
            ("any taught ingredient", new(taughtFilter, excludedSpikes, authoredGrid)),
            ("any taught ingredient, any board", new(taughtFilter, excludedSpikes)),
        };
        if (authoredGrid < BigGrid)
            searches.Insert(1, ("bigger board", new(exactFilter, excludedSpikes, BannedGrid: authoredGrid)));
        foreach (var (description, criteria) in searches)
        {
            if (TrySearch(target, criteria) is not { } found) continue;
            data.SetServedLevel(found, false);
            DebugLogger.Log(LoggingTopic.GamePlay, $"[Elo] spike at Level{level} ({type}, tier {tier.MinLevel}-" +
                $"{tier.MaxLevel}): serving Level{found.Number} (elo {found.Elo}, {found.Grid}x{found.Grid}, " +
                $"{EloLevelIngredients.Describe(found.Type)}) by {description} for player elo {playerElo} " +
                $"{offset:+#;-#;0} = target {target} {window}, found at {found.Window}" +
                (found.Window.Exceeds(window) ? " WIDENED past the window" : "") +
                $", wanted {authoredGrid}x{authoredGrid} {EloLevelIngredients.Describe(authoredType)}, " +
                $"excluding Level{excludedFrom}-{excludedTo}.");
            return;
        }
        PlayAsAuthored(level, $"no level within {window} of {target} (elo {playerElo} {offset:+#;-#;0}) even with " +
            $"{taughtFilter.Describe()} on any board, outside Level{excludedFrom}-{excludedTo} and " +
            $"{excludedSpikes.Count} earlier spike(s)");
    }

    private static void PlayAsAuthored(int level, string reason) =>
        Log.Warn($"[Elo] spike at Level{level}: {reason}. Playing it as authored.");

    private PickedLevel? TrySearch(int target, EloLevelIndex.Criteria criteria)
    {
        var window = ResolveSearchWindow();
        for (int i = 0; i <= SpikeWidenings; i++, window = window.Widened())
            if (Index!.TryPickLevel(target, window, criteria, out var found)) return found;
        return null;
    }

    private EloSpikeType ResolveSpikeType(EloTierParams tier, int level)
    {
        if (tier.SpikePattern is not { Count: > 0 } pattern) return EloSpikeType.Regular;
        string entry = pattern[SpikeOrdinalInTier(tier, level) % pattern.Count].Trim();
        if (Enum.TryParse(entry, ignoreCase: true, out EloSpikeType type) && Enum.IsDefined(type)) return type;
        Log.Error($"[Elo] '{entry}' in SpikePattern is not Easy, Regular or Difficult - treated as Regular.");
        return EloSpikeType.Regular;
    }

    /// <summary>Returns how many spikes came before this level in the same tier.</summary>
    public int SpikeOrdinalInTier(EloTierParams tier, int level)
    {
        int start = Config!.SpikeStartLevel, cadence = SpikeCadence;
        int tierStart = Math.Max(start, tier.MinLevel);
        int levelsSinceSpike = (tierStart - start) % cadence;
        int firstSpike = levelsSinceSpike == 0 ? tierStart : tierStart + cadence - levelsSinceSpike;
        return Math.Max(0, (level - firstSpike) / cadence);
    }
}
