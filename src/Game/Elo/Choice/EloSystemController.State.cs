namespace Zimoweave;

/// <summary>Decides whether the player takes part, and reads the configured values for them.</summary>
public sealed partial class EloSystemController
{
    /// <summary>The values of <see cref="EloSystem"/> that apply if none are configured.</summary>
    private const int FallbackEloChangeFactor = 32, FallbackExcludeLimit = 20, DefaultNewcomerChainLevels = 6,
        DefaultHardestLevelsCount = 5;
    private static readonly EloDifficultyStep NewcomerDifficultyStep = new() { DifficultyTag = "Challenging" };

    private static EloSystemPlayerData PlayerData => SaveSystem.GetData<EloSystemPlayerData>();
    private static int CurrentLevel => Player.GetCurrentLevel();

    private static bool IsSpikeSwitchedOn =>
        ConfigVariables.EloSpikeTestTracking || ConfigVariables.EloSpikeTestEnabled;

    /// <summary>
    /// True while the spike test runs: levels keep their order, and rate the player. Whether spikes replace some of
    /// them is decided by <see cref="IsSpikeServing"/>.
    /// </summary>
    public bool IsSpikeTracking => IsSpikeSwitchedOn && Player.EventConfigData.EloSpikeTest != null;
    /// <summary>The configuration of the spike test or, if that isn't running, for choosing levels by skill.</summary>
    public EloSystem? Config =>
        IsSpikeTracking ? Player.EventConfigData.EloSpikeTest : Player.EventConfigData.EloSystem;

    // ---- which players
    /// <summary>
    /// The variant in which the player joined. The player keeps it, even if they would now qualify for another one.
    /// </summary>
    private static int LatchedVariant => PlayerData switch
    {
        { Version: < 1 } => EloSystemPlayerData.VariantUnset,
        { Variant: not EloSystemPlayerData.VariantUnset and var variant } => variant,
        { HasBeenSeeded: true } => EloSystemPlayerData.VariantExisting,
        _ => EloSystemPlayerData.VariantNew,
    };

    private bool IsNewPlayer => Config is { NewUserMaxLevel: > 0 and var maxLevel } ? CurrentLevel <= maxLevel
        : NewUserCohortController.Instance.IsNewUserCohort;
    private bool IsDeepEnoughForExistingUserTest =>
        Config is { ExistingUserMinLevel: > 0 and var minLevel } && CurrentLevel >= minLevel;

    /// <summary>The variant in which the player joined or, before that, the one that they would join now.</summary>
    private int Variant
    {
        get
        {
            int variant = LatchedVariant;
            if (variant != EloSystemPlayerData.VariantUnset) return variant;
            if (IsNewPlayer) return EloSystemPlayerData.VariantNew;
            return IsDeepEnoughForExistingUserTest ? EloSystemPlayerData.VariantExisting : variant;
        }
    }

    /// <summary>True if the player belongs to the test with new players.</summary>
    public bool IsNewUserVariant => ConfigVariables.EloSystemNewUsersEnabled && !IsSpikeTracking
        && Variant == EloSystemPlayerData.VariantNew;
    /// <summary>True if the player belongs to the test with players who have passed many levels.</summary>
    public bool IsExistingUserVariant => ConfigVariables.EloSystemExistingUsersEnabled && !IsSpikeTracking
        && Variant == EloSystemPlayerData.VariantExisting;

    private bool IsEitherVariantActive => IsNewUserVariant || IsExistingUserVariant;

    private bool IsConfigUsable => Config is { KillSwitch: 0 } config
        && (config.MinimumVersion < 1 || Util.ParseVersionString(Util.GetAppVersion) >= config.MinimumVersion);

    /// <summary>True if the player may take part.</summary>
    public bool IsEnabled => IsEitherVariantActive && IsConfigUsable;
    /// <summary>True if the player takes part.</summary>
    public bool IsEloSystemActive => IsEnabled && PlayerData.Version > 0;
    public bool IsUnlocked => Config is { } config && CurrentLevel >= config.UnlockLevel;
    /// <summary>True if levels are chosen by skill. Always false if the level pool could not be loaded.</summary>
    public bool IsActive => Index != null && IsEloSystemActive && IsUnlocked;
    /// <summary>True if the player takes part in the spike test.</summary>
    private bool IsSpikeTrackingActive => IsSpikeTracking && IsConfigUsable
        && PlayerData is { Version: > 0, Variant: EloSystemPlayerData.VariantSpike };
    /// <summary>True if level results change the player's rating.</summary>
    public bool IsGradingActive => IsActive || IsSpikeTrackingActive;

    /// <summary>
    /// True if the player has a starting rating: from the levels that they had passed, or from their answer about their
    /// skill.
    /// </summary>
    private bool HasAlreadyEnteredTheTest => IsExistingUserVariant ? PlayerData.HasBeenSeeded
        : PlayerData.StartingSkill != EloStartingSkill.Unanswered;

    // ---- newcomers
    /// <summary>The number of wins after which a player is no newcomer any more.</summary>
    private int NewcomerWins => OrDefault(Config?.NewcomerChainLevels, DefaultNewcomerChainLevels) - 1;
    private bool IsWithinNewcomerWins(int extraWins) =>
        IsNewUserVariant && PlayerData.Wins + PlayerData.WarmupIndex < extraWins + NewcomerWins;
    public bool IsNewcomer => IsWithinNewcomerWins(0);

    private int WarmupCount => Config?.BeginnerWarmupLevels?.Count ?? 0;
    private bool InWarmup => PlayerData.WarmupPending && PlayerData.WarmupIndex < WarmupCount;

    // ---- configured values: those of the player's tier, or else the general ones
    private static int OrDefault(int? value, int defaultValue) => value is >= 1 and var set ? set : defaultValue;

    private int ResolveExcludeLimit() => OrDefault(Config?.LevelExcludeLimit, FallbackExcludeLimit);

    private EloWindow ResolveSearchWindow()
    {
        if (Config is not { } config) return default;
        int below = OrDefault(config.EloSearchWindowBelow, config.EloSearchWindow);
        int above = OrDefault(config.EloSearchWindowAbove, config.EloSearchWindow);
        return new(below, above);
    }

    private int GetEloChangeFactor(bool won)
    {
        if (Config is not { } config) return 0;
        int tierFactor = (won ? ActiveTier?.PassEloChangeFactor : ActiveTier?.FailEloChangeFactor) ?? 0;
        int generalFactor = won ? config.PassEloChangeFactor : config.FailEloChangeFactor;
        return OrDefault(tierFactor, OrDefault(generalFactor, FallbackEloChangeFactor));
    }

    private (int Limit, double Multiplier) ResolvePerfectMatchRule()
    {
        if (ActiveTier is { PerfectMatchMultiplierLimit: > 0 } tier)
            return (tier.PerfectMatchMultiplierLimit, tier.PerfectMatchMultiplier);
        return (Config?.PerfectMatchMultiplierLimit ?? 0, Config?.PerfectMatchMultiplier ?? 0);
    }

    private (int Limit, double Multiplier) ResolveLoseStreakRule()
    {
        if (ActiveTier is { LoseStreakMultiplierLimit: > 0 } tier)
            return (tier.LoseStreakMultiplierLimit, tier.LoseStreakMultiplier);
        return (Config?.LoseStreakMultiplierLimit ?? 0, Config?.LoseStreakMultiplier ?? 0);
    }

    private Dictionary<string, int>? ResolveIngredientCooldowns() =>
        ActiveTier?.IngredientCooldowns is { Count: > 0 } tierCooldowns ? tierCooldowns : Config?.IngredientCooldowns;
    private List<EloDifficultyStep> ResolveDifficultyFlow() =>
        (ActiveTier?.EloDifficultyFlow is { Count: > 0 } tierFlow ? tierFlow : Config?.EloDifficultyFlow) ?? [];

    /// <summary>Returns how hard the next level should be, relative to the player's rating.</summary>
    private EloDifficultyStep? GetEffectiveDifficultyStep()
    {
        if (IsNewcomer) return NewcomerDifficultyStep;
        var flow = ResolveDifficultyFlow();
        if (flow.Count == 0) return null;
        int index = PlayerData.CurrentFlowIndex % flow.Count;
        return flow[index < 0 ? index + flow.Count : index];
    }

    // ---- ratings
    private int ClampToPool(int elo) => Index?.ClampElo(elo) ?? elo;
    private int ResolveStartingElo(EloStartingSkill skill) => skill switch
    {
        EloStartingSkill.Beginner => Config?.StartingPlayerEloBeginner ?? 0,
        EloStartingSkill.Intermediate => Config?.StartingPlayerEloIntermediate ?? 0,
        EloStartingSkill.Expert => Config?.StartingPlayerEloExpert ?? 0,
        _ => 0,
    };
    public int DefaultStartingElo => ClampToPool(ResolveStartingElo(EloStartingSkill.Beginner));
}
