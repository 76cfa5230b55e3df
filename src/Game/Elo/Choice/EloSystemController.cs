namespace Zimoweave;

/// <summary>
/// Chooses levels by how well the player plays, instead of by their order. This is its door: whatever goes wrong behind
/// it, the caller hears that the usual order holds.
/// </summary>
public sealed partial class EloSystemController : PersistentSingleton<EloSystemController>
{
    /// <summary>The next level is one that was chosen.</summary>
    public bool IsServingLevels =>
        Ask(() => IsActive, "could not resolve whether the elo system is serving levels.");
    /// <summary>The player knew the game before their levels were chosen.</summary>
    public bool IsExistingUserEloTest =>
        Ask(() => IsExistingUserVariant, "could not resolve which elo test this player is in.");
    public bool UsesEloChapterModels => Ask(() => IsEloSystemActive && IsNewUserVariant,
        "could not resolve whether the elo chapter models apply.");

    // ---- the first levels follow each other at once, and cost no energy
    private bool IsInChain => IsActive && IsWithinNewcomerWins(1);
    public bool ShouldChainNextLevel => Ask(() => IsInChain, "could not resolve whether another level should follow.");
    public bool IsOnChainedLevel => Ask(() => IsInChain, "could not resolve whether this is a chained level.");
    public bool ShouldResumeChainOnLaunch =>
        Ask(() => IsInChain && PlayerData.RepeatLevelType == EloLevelIngredients.NoRequirement,
            "could not resolve whether the level chain should resume.");

    public bool HasBeenServedLevels =>
        Ask(() => PlayerData.ServedLevel > 0, "could not resolve whether a level was ever served.");
    public bool ShouldAskStartingSkill =>
        Ask(() => IsActive && IsNewUserVariant && PlayerData.StartingSkill == EloStartingSkill.Unanswered,
            "could not resolve whether the starting prompt is needed.");

    /// <summary>How hard the chosen level is, as a key of a text; none where the level's own word holds.</summary>
    public string? GetServedDifficultyKey() => Ask(() =>
    {
        if (IsSpikeTracking) return IsPendingSpikeServed ? "hard" : null;
        string? tag = IsActive && !InWarmup ? GetEffectiveDifficultyStep()?.DifficultyTag : null;
        if (string.IsNullOrEmpty(tag)) return null;
        return string.Concat(tag.Select((c, i) => i > 0 && char.IsUpper(c) ? $"_{c}" : $"{c}")).ToLowerInvariant();
    }, "could not resolve the served level's difficulty.");

    // ---- for analytics
    public int ServedLevel => Read(() => IsActive, () => PlayerData.ServedLevel);
    public int ServedLevelElo => Read(() => IsActive, () => PlayerData.ServedLevelElo);
    public int PlayerElo => Read(() => IsGradingActive, () => PlayerData.PlayerElo);
    /// <summary>Percent.</summary>
    public int EloMultiplier => Read(() => IsGradingActive,
        () => (int)Math.Round(lastEloMultiplier * 100, MidpointRounding.ToEven));
    public string EloGameMode => Ask(() => IsGradingActive ? lastEloGameMode : "",
        "could not read the elo game mode for analytics.") ?? "";

    private static int Read(Func<bool> gate, Func<int> read) =>
        Ask(() => gate() ? read() : 0, "could not read the elo state for analytics.");

    private static T? Ask<T>(Func<T> question, string trouble)
    {
        try { return question(); }
        catch (Exception e)
        {
            Log.Error($"[Elo] {trouble} {e}");
            return default;
        }
    }

    private static void Try(Action act, string trouble) => Ask(() =>
    {
        act();
        return true;
    }, trouble);
}
