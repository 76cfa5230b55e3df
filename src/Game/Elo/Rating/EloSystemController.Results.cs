namespace Zimoweave;

/// <summary>
/// Treats each level as a match between the player and the level, as chess ratings do: winning against a stronger level
/// raises the player's rating a lot, and losing to a weaker one lowers it a lot. Mistakes, boosters and rewinds make a
/// win count less.
/// </summary>
public sealed partial class EloSystemController
{
    /// <summary>How a level counted, in the words of analytics. "entry" stands for a newcomer's level.</summary>
    private const string EntryGameMode = "entry", WarmupGameMode = "warmup", RegularGameMode = "regular",
        SpikeGameMode = "spike";

    private double lastEloMultiplier = 1;
    private string lastEloGameMode = RegularGameMode;

    /// <summary>How the last level was graded. Only set while debugging is on.</summary>
    public EloLevelResultReport? LastResultReport { get; private set; }

    public void SubmitLevelResult(bool won, LevelStats? stats)
    {
        passedAfterPendingWin = won ? Math.Max(CurrentLevel, stats?.levelNumber ?? 0) : -1;
        SafeRun(() =>
        {
            lastEloMultiplier = 1;
            if (IsSpikeTracking) SubmitSpikeModeResult(won, stats);
            else SubmitLevelResultInternal(won, stats);
        }, "could not submit the level result.");
        passedAfterPendingWin = -1;
    }

    private void SubmitLevelResultInternal(bool won, LevelStats? stats)
    {
        var data = PlayerData;
        lastEloGameMode = IsNewcomer ? EntryGameMode : RegularGameMode;
        if (InWarmup) lastEloGameMode = WarmupGameMode;
        if (!IsActive || data.ServedLevel < 1) return;
        if (InWarmup) FinishWarmupLevel(data, won);
        else Grade(data, won, stats);
        data.CommitChanges();
    }

    /// <summary>Ends a warm-up level, which does not change the rating. A lost one is played again.</summary>
    private void FinishWarmupLevel(EloSystemPlayerData data, bool won)
    {
        if (!won) return;
        data.PushPlayed(data.ServedLevel, ResolveExcludeLimit());
        data.AdvanceWarmup(WarmupCount);
        PickAndStore();
    }

    private void Grade(EloSystemPlayerData data, bool won, LevelStats? stats)
    {
        double score = CalculateResultScore(stats);
        bool wasNewcomer = IsNewcomer;
        if (!wasNewcomer) CountStreaks(data, won, stats);
        var report = DebugLogger.IsDebugActive ? BeginResultReport(data, won, stats, score, wasNewcomer) : null;

        SubmitMatchResult(data, data.ServedLevelElo, score, won);
        data.PushPlayed(data.ServedLevel, ResolveExcludeLimit());
        data.MarkFormatIngredientsSeen(data.ServedLevelType);
        data.SetRepeatRequirement(won);
        if (won)
        {
            ApplyIngredientCooldowns(data);
            ApplyIngredientSpacing(data);
            if (!wasNewcomer) AdvanceDifficultyFlow(data);
        }
        bool isEloKnownNow = wasNewcomer && !IsNewcomer && !data.CalculatedEloReported;
        data.CalculatedEloReported |= isEloKnownNow;
        PickAndStore();
        if (isEloKnownNow) FirstEnterEvent.SendCalculatedElo(data.PlayerElo);
        if (report != null) CompleteResultReport(report, data);
    }

    private void AdvanceDifficultyFlow(EloSystemPlayerData data)
    {
        int flowLength = ResolveDifficultyFlow().Count;
        if (flowLength > 0) data.CurrentFlowIndex = (data.CurrentFlowIndex + 1) % flowLength;
    }

    private static void CountStreaks(EloSystemPlayerData data, bool won, LevelStats? stats)
    {
        data.RegisterPerfectMatch(won && stats is { mistakesMade: 0 });
        data.RegisterLoseStreak(!won);
    }

    // ---- the rating
    private void SubmitMatchResult(EloSystemPlayerData data, int levelElo, double score, bool won)
    {
        int elo = ClampToPool(data.PlayerElo + CalculateEloDelta(data.PlayerElo, levelElo, score, won));
        data.RegisterMatchResult(elo - data.PlayerElo, won);
    }

    /// <summary>Returns the chance (0 to 1) that a player of this rating wins a level of that rating.</summary>
    public static double CalculateExpectedWinRate(int playerElo, int levelElo) =>
        1 / (Math.Pow(10, (levelElo - playerElo) / 400.0) + 1);

    /// <summary>Returns 0 for a loss, 1 for a win without mistakes or help, and less for any other win.</summary>
    public double CalculateResultScore(LevelStats? stats)
    {
        if (stats is not { passed: true }) return 0;
        if (Config is not { } config) return 1;
        int rewinds = stats.extraLivesFree + stats.extraLivesPaid + stats.extraLivesAd;
        double drop = config.MistakeGradingDrop * stats.mistakesMade + config.BoosterGradingDrop * stats.boostersUsed
            + config.RewindGradingDrop * rewinds;
        return Math.Max(config.LowestGradingDropValue, 1 - drop);
    }

    /// <summary>
    /// Returns by how much a result changes the player's rating. Also notes the multiplier that it used, for analytics.
    /// </summary>
    public int CalculateEloDelta(int playerElo, int levelElo, double score, bool won)
    {
        if (Config == null) return 0;
        double change = (score - CalculateExpectedWinRate(playerElo, levelElo)) * GetEloChangeFactor(won);
        if (change > 0) lastEloMultiplier = ResolvePerfectMatchMultiplier();
        if (change < 0) lastEloMultiplier = ResolveLoseStreakMultiplier();
        int delta = (int)Math.Round(change * lastEloMultiplier, MidpointRounding.ToEven);
        return won ? Math.Max(1, delta) : delta;  // a win always raises the rating
    }

    private double ResolvePerfectMatchMultiplier()
    {
        var (limit, multiplier) = ResolvePerfectMatchRule();
        bool applies = limit > 0 && multiplier > 1 && !IsNewcomer && PlayerData.PerfectMatchesCount >= limit;
        return applies ? multiplier : 1;
    }

    private double ResolveLoseStreakMultiplier()
    {
        var (limit, multiplier) = ResolveLoseStreakRule();
        bool applies = limit > 0 && multiplier > 0 && !IsNewcomer && PlayerData.LoseStreakCount >= limit;
        return applies ? multiplier : 1;
    }

    // ---- ingredient cooldowns
    private void ApplyIngredientCooldowns(EloSystemPlayerData data)
    {
        data.TickIngredientCooldowns();
        var cooldowns = ResolveIngredientCooldowns() ?? [];
        for (int i = 0; i < EloLevelIngredients.All.Count; i++)
        {
            if ((data.ServedLevelType & 1 << i) == 0) continue;
            string name = EloLevelIngredients.All[i].Name;
            int wins = cooldowns.GetValueOrDefault(name);
            if (wins > 0) data.StartIngredientCooldown(name, wins);
        }
    }

    /// <summary>
    /// After a win, counts down the wins until a new ingredient may appear. If the level had a new one, the count
    /// begins again.
    /// </summary>
    private void ApplyIngredientSpacing(EloSystemPlayerData data)
    {
        int wins = Math.Max(0, Config?.WinsBetweenNewIngredients ?? 0);
        if (!data.ServedLevelIntroducedIngredient && wins > 0)
            wins = Math.Max(0, data.WinsUntilNextNewIngredient - 1);
        data.WinsUntilNextNewIngredient = wins;
    }
}
