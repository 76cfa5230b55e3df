namespace Zimoweave;

/// <summary>Lets the debug menu show and change the player's rating and next level.</summary>
public sealed partial class EloSystemController
{
    /// <summary>
    /// Makes the next start decide again whether the player takes part, and rate an existing player again.
    /// </summary>
    public void DebugClearEloProgress() =>
        SafeRun(PlayerData.DebugResetForActivation, "could not clear the elo progress.");

    /// <summary>Returns the hardest levels that the player has passed, and the mean of their ratings.</summary>
    public List<(int Level, int Elo)> DebugHardestPassedLevels(int count, out int mean)
    {
        var hardest = SafeGet(() => ListRatedPassedLevels().OrderByDescending(level => level.Elo).Take(count).ToList(),
            "could not list the hardest levels this player has passed.") ?? [];
        mean = MeanOfHardest(hardest.Select(level => level.Elo), count);
        return hardest;
    }

    /// <summary>Returns the rating that an existing player would start with.</summary>
    /// <param name="sampleCount">The number of passed levels that the rating is calculated from.</param>
    public int DebugPreviewExistingPlayerSeed(out int sampleCount)
    {
        int usedLevels = 0;
        int elo = SafeGet(() => Index == null ? 0 : ResolveExistingPlayerSeed(out usedLevels),
            "could not work out what the seed would be.");
        sampleCount = usedLevels;
        return elo;
    }

    public bool DebugSetPlayerElo(int elo) => SafeGet(() =>
    {
        if (!IsGradingActive || Index == null)
        {
            Log.Error("[Elo] cannot set the elo - the system is not active for this player.");
            return false;
        }
        PlayerData.PlayerElo = ClampToPool(elo);
        if (IsSpikeTracking) PlayerData.ClearSpike();
        else PickAndStore();
        return Store();
    }, "could not set the elo.");

    public void DebugSkipNewcomer() => SafeRun(() =>
    {
        if (!IsActive)
            Log.Error("[Elo] cannot skip the newcomer window - the system is not active for this player.");
        else if (PlayerData.Wins < NewcomerWins + 1) SetWins(NewcomerWins + 1);  // one more also ends the chain
    }, "could not skip the newcomer window.");

    /// <summary>Sets a newcomer's number of wins to fit the level that the debug menu jumped to.</summary>
    public void DebugAlignNewcomerToLevel(int level) => SafeRun(() =>
    {
        int wins = Math.Clamp(level - 1, 0, NewcomerWins + 1);
        if (!IsActive || wins == PlayerData.Wins) return;
        SetWins(wins);
        Log.Info($"[Elo] debug level {level}: newcomer wins set to {wins} of {NewcomerWins + 1} - next level " +
            $"{PlayerData.ServedLevel} (elo {PlayerData.ServedLevelElo}).");
    }, "could not align the newcomer window with the debug level.");

    /// <summary>Returns the name of the current difficulty step.</summary>
    /// <param name="offset">How far the step lies above the player's rating.</param>
    public string DebugDifficultyStep(out int offset)
    {
        var step = SafeGet(GetEffectiveDifficultyStep, "could not read the current difficulty step.");
        offset = step?.DifficultyEloOffset ?? 0;
        return step?.DifficultyTag is { Length: > 0 } tag ? tag : "none";
    }

    public EloWindow DebugSearchWindow() => SafeGet(() => ResolveSearchWindow(), "could not read the search window.");

    /// <summary>Makes this level the next one, even if it does not fit the player.</summary>
    public bool DebugServeLevel(int level) => SafeGet(() =>
    {
        if (level < 1 || !IsActive) return false;
        var pool = IsNewcomer && PlainIndex != null ? PlainIndex : Index!;
        int elo = pool.ClampElo(ResolvePickElo(PlayerData) + (GetEffectiveDifficultyStep()?.DifficultyEloOffset ?? 0));
        PlayerData.SetServedLevel(new(level, elo, 0, 0, default), false);
        string ratingText = "not in the pool, unrated";
        if (Index!.TryGetElo(level, out int realElo)) ratingText = $"really rated {realElo}";
        Log.Info($"[Elo] serving Level{level} by hand - {ratingText}, recorded at {elo} for a player rated " +
            $"{PlayerData.PlayerElo}.");
        return Store();
    }, "could not serve the level chosen by hand.");

    public string? DebugSpikeStatus() => SafeGet(() =>
    {
        if (!IsSpikeTracking) return null;
        var data = PlayerData;
        var type = (EloSpikeType)data.SpikeType;
        int? start = Config?.SpikeStartLevel;
        bool flag = ConfigVariables.EloSpikeTestEnabled;
        string text = $"""
            SPIKE TEST
              tracking: {YesNo(IsSpikeTrackingActive)}   (version {data.Version}, variant {data.Variant})
              serving spikes: {YesNo(IsSpikeServing)}   (flag {flag}, start {start}, every {SpikeCadence})

            """;
        if (data.SpikeLevel > 0)
        {
            string replacement = data.ServedLevel < 1 ? "authored (no match)"
                : $"Level{data.ServedLevel} (elo {data.ServedLevelElo}, {type} {data.SpikeOffset:+#;-#;0})";
            text += $"  pending: Level{data.SpikeLevel} -> {replacement}\n";
        }
        return text + $"  spikes served: {data.SpikesServed.Count}\n";
    }, "could not describe the spike state.");

    private static string YesNo(bool value) => value ? "yes" : "no";

    private void SetWins(int wins)
    {
        PlayerData.Wins = wins;
        PickAndStore();
        Store();
    }

    /// <summary>
    /// Saves the record and discards the saved board, which belongs to the level that was next before.
    /// </summary>
    private static bool Store()
    {
        PlayerData.CommitChanges();
        Game.SnapshotReset();
        return true;
    }
}
