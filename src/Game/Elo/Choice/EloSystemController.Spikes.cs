namespace Zimoweave;

/// <summary>
/// The spike test: levels keep their usual order, but every few levels a "spike" replaces the next one. A spike is
/// rated a set amount above or below the player. Only results on the usual levels change the player's rating.
/// </summary>
public sealed partial class EloSystemController
{
    /// <summary>The values of <see cref="EloSystem"/> that apply if none are configured.</summary>
    private const int DefaultSpikeCadence = 5, DefaultSpikeExclude = 100, DefaultSpikeServedLimit = 20;

    private static int NextProgressionLevel => CurrentLevel + 1;
    private int SpikeCadence => OrDefault(Config?.SpikeCadence, DefaultSpikeCadence);
    private int SpikeServedLimit => OrDefault(Config?.SpikeServedLimit, DefaultSpikeServedLimit);
    /// <summary>
    /// True if spikes replace levels. If false, the test may still rate the player on the usual levels.
    /// </summary>
    private bool IsSpikeServing =>
        IsSpikeTrackingActive && ConfigVariables.EloSpikeTestEnabled && Config is { SpikeStartLevel: > 0 };
    /// <summary>True if a spike replaces the next level.</summary>
    private bool IsPendingSpikeServed => IsSpikeServing && PlayerData is { SpikeLevel: > 0, ServedLevel: > 0 } data
        && data.SpikeLevel == NextProgressionLevel;

    public bool IsSpikeLevel(int level) => Config is { SpikeStartLevel: >= 1 and var start } && level >= start
        && (level - start) % SpikeCadence == 0;

    /// <summary>
    /// Lets new players join the spike test. Those who take part already get the new version of the configuration.
    /// </summary>
    private void CheckActivateSpikeTracking()
    {
        if (!IsConfigUsable || Config is not { Version: > 0 } config) return;
        var data = PlayerData;
        if (data.Version == EloSystemPlayerData.PermanentlyExcludedVersion || data.Version >= config.Version) return;
        if (data.Version < 1)
        {
            if (IsSaveTrustworthy && CurrentLevel <= Math.Max(config.NewUserMaxLevel, 0))
                StartNewEloSystemPlayerData(config, EloSystemPlayerData.VariantSpike, saveOnline: true);
        }
        else if (data.Variant == EloSystemPlayerData.VariantSpike)
            data.MoveToVersion(config.Version);
    }

    /// <summary>
    /// Returns the number of the level that replaces the next one, or 0 if the next one is played as it is.
    /// </summary>
    public int GetSpikeLevel(int progressionLevel) => SafeGet(() =>
    {
        if (!IsSpikeServing || Index == null || progressionLevel != NextProgressionLevel) return 0;
        var data = PlayerData;
        if (!IsSpikeLevel(progressionLevel))
        {
            if (data.SpikeLevel == 0) return 0;
            data.ClearSpike();
            data.CommitChanges();
            return 0;
        }
        if (progressionLevel != data.SpikeLevel)
        {
            PickSpike(data, progressionLevel);
            data.CommitChanges();
        }
        return data.ServedLevel;
    }, "could not resolve the spike level, playing the authored level.");

    // ---- results
    private void SubmitSpikeModeResult(bool won, LevelStats? stats)
    {
        lastEloGameMode = RegularGameMode;
        if (!IsSpikeTrackingActive || Index == null || stats == null) return;
        var data = PlayerData;
        RefreshTierIfChanged();
        bool wasSpike = stats.levelNumber == data.SpikeLevel;
        if (wasSpike && data.ServedLevel > 0 && data.ServedLevel == stats.levelId) FinishSpike(data, won, stats);
        else
        {
            if (wasSpike && won) data.ClearSpike();
            if (Index.TryGetElo(stats.levelNumber, out int elo)) GradeAuthoredLevel(data, won, stats, elo);
        }
        data.CommitChanges();
    }

    /// <summary>
    /// Ends a spike. The result does not change the player's rating, and a lost spike is played again.
    /// </summary>
    private void FinishSpike(EloSystemPlayerData data, bool won, LevelStats stats)
    {
        lastEloGameMode = SpikeGameMode;
        DebugLogger.Log(LoggingTopic.GamePlay, $"[Elo] spike Level{stats.levelNumber} {(won ? "passed" : "failed")} " +
            $"(Level{stats.levelId}, elo {stats.levelElo}) - elo {data.PlayerElo} and streaks untouched" +
            (won ? "." : ", same level again."));
        if (!won) return;
        data.MarkSpikeServed(data.ServedLevel, SpikeServedLimit);
        data.ClearSpike();
    }

    private void GradeAuthoredLevel(EloSystemPlayerData data, bool won, LevelStats stats, int elo)
    {
        double score = CalculateResultScore(stats);
        double expected = CalculateExpectedWinRate(data.PlayerElo, elo);
        int eloBefore = data.PlayerElo;
        CountStreaks(data, won, stats);
        SubmitMatchResult(data, elo, score, won);
        DebugLogger.Log(LoggingTopic.GamePlay, $"[Elo] Level{stats.levelNumber} (elo {elo}) " +
            $"{(won ? "passed" : "failed")}: score {score:0.00} vs expected {expected:0.00}, K " +
            $"{GetEloChangeFactor(won)} x{lastEloMultiplier:0.##} - elo {eloBefore} -> {data.PlayerElo} " +
            $"(perfect streak {data.PerfectMatchesCount}, lose streak {data.LoseStreakCount}).");
    }

    /// <summary>Adds the ratings of player and level to the statistics when a level of the spike test begins.</summary>
    public void FillSpikeModeStats(LevelStats? stats, int loadedLevel) => SafeRun(() =>
    {
        if (!IsSpikeTrackingActive || loadedLevel < 1 || stats?.IsMode(GameMode.Regular) != true) return;
        var data = PlayerData;
        int elo = 0;
        Index?.TryGetElo(loadedLevel, out elo);
        stats.isSpikeTest = true;
        stats.levelId = loadedLevel;
        stats.levelElo = elo;
        stats.playerEloBefore = data.PlayerElo;
        if (!IsPendingSpikeServed || data.SpikeLevel != stats.levelNumber || loadedLevel != data.ServedLevel) return;
        stats.isSpike = true;
        stats.spikeOffset = data.SpikeOffset;
        stats.spikeType = $"{(EloSpikeType)data.SpikeType}".ToLowerInvariant();
    }, "could not fill the spike stats.");
}
