namespace Zimoweave;

/// <summary>
/// Chooses levels by the player's skill instead of their usual order. This file holds what the rest of the game calls.
/// These members never throw: errors are logged, and the caller falls back to the usual order.
/// </summary>
public sealed partial class EloSystemController : PersistentSingleton<EloSystemController>
{
    /// <summary>True if the next level is chosen by the player's skill.</summary>
    public bool IsServingLevels =>
        SafeGet(() => IsActive, "could not resolve whether the elo system is serving levels.");
    /// <summary>
    /// True if the player belongs to the test with existing players, who had passed many levels before it. This may be
    /// so before they join.
    /// </summary>
    public bool IsExistingUserEloTest =>
        SafeGet(() => IsExistingUserVariant, "could not resolve which elo test this player is in.");
    /// <summary>True if the map has the chapters for new players whose levels are chosen by skill.</summary>
    public bool UsesEloChapterModels => SafeGet(() => IsEloSystemActive && IsNewUserVariant,
        "could not resolve whether the elo chapter models apply.");

    // ---- the chain: a newcomer's first levels follow each other directly and cost no energy
    private bool IsInChain => IsActive && IsWithinNewcomerWins(1);  // includes the first level after the newcomer phase
    public bool ShouldChainNextLevel =>
        SafeGet(() => IsInChain, "could not resolve whether another level should follow.");
    public bool IsOnChainedLevel => SafeGet(() => IsInChain, "could not resolve whether this is a chained level.");
    /// <summary>
    /// True if the next level of the chain begins as soon as the game starts. After a lost level, the map comes first.
    /// </summary>
    public bool ShouldResumeChainOnLaunch =>
        SafeGet(() => IsInChain && PlayerData.RepeatLevelType == EloLevelIngredients.NoRequirement,
            "could not resolve whether the level chain should resume.");

    public bool HasBeenServedLevels =>
        SafeGet(() => PlayerData.ServedLevel > 0, "could not resolve whether a level was ever served.");
    public bool ShouldAskStartingSkill =>
        SafeGet(() => IsActive && IsNewUserVariant && PlayerData.StartingSkill == EloStartingSkill.Unanswered,
            "could not resolve whether the starting prompt is needed.");

    /// <summary>
    /// Returns the text key for the difficulty of the chosen level, or null to show the level's own difficulty.
    /// </summary>
    public string? GetServedDifficultyKey() => SafeGet(() =>
    {
        if (IsSpikeTracking) return IsPendingSpikeServed ? "hard" : null;
        string? tag = IsActive && !InWarmup ? GetEffectiveDifficultyStep()?.DifficultyTag : null;
        if (string.IsNullOrEmpty(tag)) return null;
        // "VeryHard" becomes "very_hard".
        return string.Concat(tag.Select((c, i) => i > 0 && char.IsUpper(c) ? $"_{c}" : $"{c}")).ToLowerInvariant();
    }, "could not resolve the served level's difficulty.");

    // ---- for analytics
    public int ServedLevel => ReadForAnalytics(() => IsActive, () => PlayerData.ServedLevel);
    public int ServedLevelElo => ReadForAnalytics(() => IsActive, () => PlayerData.ServedLevelElo);
    public int PlayerElo => ReadForAnalytics(() => IsGradingActive, () => PlayerData.PlayerElo);
    /// <summary>The streak multiplier of the last rating change, in percent.</summary>
    public int EloMultiplier => ReadForAnalytics(() => IsGradingActive,
        () => (int)Math.Round(lastEloMultiplier * 100, MidpointRounding.ToEven));
    public string EloGameMode => SafeGet(() => IsGradingActive ? lastEloGameMode : "",
        "could not read the elo game mode for analytics.") ?? "";

    private static int ReadForAnalytics(Func<bool> isAvailable, Func<int> read) =>
        SafeGet(() => isAvailable() ? read() : 0, "could not read the elo state for analytics.");

    private static T? SafeGet<T>(Func<T> read, string errorText)
    {
        try { return read(); }
        catch (Exception e)
        {
            Log.Error($"[Elo] {errorText} {e}");
            return default;
        }
    }

    private static void SafeRun(Action action, string errorText) => SafeGet(() =>
    {
        action();
        return true;
    }, errorText);
}
