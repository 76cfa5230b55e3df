namespace Zimoweave;

/// <summary>
/// How levels are chosen by skill. Player and levels are rated on one scale; what is 0 or missing has a usual value, or
/// doesn't happen.
/// </summary>
public sealed partial class EloSystem
{
    // ---- for whom
    public int Version, MinimumVersion, KillSwitch, UnlockLevel;
    /// <summary>Levels that a newcomer plays one after the other.</summary>
    public int NewcomerChainLevels;
    public int NewUserMaxLevel, ExistingUserMinLevel;

    // ---- where a player begins
    public int StartingPlayerEloBeginner, StartingPlayerEloIntermediate, StartingPlayerEloExpert;
    public List<int>? BeginnerWarmupLevels;
    /// <summary>An old player's rating comes from the hardest levels that they have won.</summary>
    public bool SeedFromPassedLevels;
    public int SeedHardestLevelsCount, ExistingUserStartingElo;

    // ---- how a result moves the rating
    public int PassEloChangeFactor, FailEloChangeFactor;
    public double MistakeGradingDrop, BoosterGradingDrop, RewindGradingDrop, LowestGradingDropValue;
    /// <summary>From so many faultless wins in a row on, wins count more; likewise losses.</summary>
    public int PerfectMatchMultiplierLimit, LoseStreakMultiplierLimit;
    public double PerfectMatchMultiplier, LoseStreakMultiplier;

    // ---- which level comes next
    public int LevelExcludeLimit, EloSearchWindowBelow, EloSearchWindowAbove, EloSearchWindow;
    public List<EloDifficultyStep>? EloDifficultyFlow;
    /// <summary>Wins until the same obstacle may come again.</summary>
    public Dictionary<string, int>? IngredientCooldowns;
    /// <summary>Obstacles that suit a step; "Regular" stands for none.</summary>
    public Dictionary<string, List<string>>? DifficultyIngredients;
    public int MinimumIngredientLevelsInRange, WinsBetweenNewIngredients;
    /// <summary>Percent.</summary>
    public int BigGridChanceOnHardDifficulty;

    // ---- what needs some levels first
    public List<EloIngredientUnlock>? IngredientUnlocks;
    public int OneLifeUnlockLevel, TwoLivesUnlockLevel, Unlock10x10, Unlock15x15;

    public List<EloTierParams>? PricingTiers;

    // ---- the usual order of levels, with a harder or easier one now and then
    public int SpikeStartLevel, SpikeCadence, SpikeExcludeBehind, SpikeExcludeAhead, SpikeServedLimit;
    public int? SpikeEasyEloOffset, SpikeRegularEloOffset, SpikeDifficultEloOffset;

    public int? SpikeOffsetFor(EloSpikeType type) =>
        type.Choose(SpikeEasyEloOffset, SpikeRegularEloOffset, SpikeDifficultEloOffset);
}

/// <summary>A level that breaks the usual order: against the player's rating.</summary>
public enum EloSpikeType { Easy = 0, Regular = 1, Difficult = 2 }

public static class EloSpikeTypes
{
    public static T Choose<T>(this EloSpikeType type, T easy, T regular, T difficult) =>
        type switch { EloSpikeType.Easy => easy, EloSpikeType.Difficult => difficult, _ => regular };
}

/// <summary>A level so much above or below the player's rating.</summary>
public sealed class EloDifficultyStep
{
    public string DifficultyTag = "";
    public int DifficultyEloOffset;
}

public sealed class EloIngredientUnlock
{
    public int MinLevel;
    public List<string> Ingredients = [];
}
