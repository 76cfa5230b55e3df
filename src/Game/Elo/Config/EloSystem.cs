namespace Zimoweave;

/// <summary>
/// The configuration for choosing levels by skill. Players and levels are rated on the same scale. For a value that is
/// 0 or missing, a default applies or the feature is off.
/// </summary>
public sealed partial class EloSystem
{
    // ---- who takes part
    public int Version, MinimumVersion, KillSwitch, UnlockLevel;
    /// <summary>How many of a newcomer's first levels follow each other directly.</summary>
    public int NewcomerChainLevels;
    public int NewUserMaxLevel, ExistingUserMinLevel;

    // ---- starting ratings
    public int StartingPlayerEloBeginner, StartingPlayerEloIntermediate, StartingPlayerEloExpert;
    public List<int>? BeginnerWarmupLevels;
    /// <summary>True to calculate an existing player's rating from the hardest levels that they have passed.</summary>
    public bool SeedFromPassedLevels;
    public int SeedHardestLevelsCount, ExistingUserStartingElo;

    // ---- how a result moves the rating
    public int PassEloChangeFactor, FailEloChangeFactor;
    public double MistakeGradingDrop, BoosterGradingDrop, RewindGradingDrop, LowestGradingDropValue;
    /// <summary>The length of a streak of faultless wins, or of losses, from which the multiplier applies.</summary>
    public int PerfectMatchMultiplierLimit, LoseStreakMultiplierLimit;
    public double PerfectMatchMultiplier, LoseStreakMultiplier;

    // ---- which level comes next
    public int LevelExcludeLimit, EloSearchWindowBelow, EloSearchWindowAbove, EloSearchWindow;
    public List<EloDifficultyStep>? EloDifficultyFlow;
    /// <summary>For each ingredient, the number of wins until it may appear again.</summary>
    public Dictionary<string, int>? IngredientCooldowns;
    /// <summary>
    /// The ingredients that are allowed for each difficulty tag. "Regular" allows levels without ingredients.
    /// </summary>
    public Dictionary<string, List<string>>? DifficultyIngredients;
    public int MinimumIngredientLevelsInRange, WinsBetweenNewIngredients;
    /// <summary>The chance of a 15x15 board on hard steps, in percent.</summary>
    public int BigGridChanceOnHardDifficulty;

    // ---- content that unlocks after a number of levels
    public List<EloIngredientUnlock>? IngredientUnlocks;
    public int OneLifeUnlockLevel, TwoLivesUnlockLevel, Unlock10x10, Unlock15x15;

    public List<EloTierParams>? PricingTiers;

    // ---- the spike test: the usual order of levels, with a harder or easier one now and then
    public int SpikeStartLevel, SpikeCadence, SpikeExcludeBehind, SpikeExcludeAhead, SpikeServedLimit;
    public int? SpikeEasyEloOffset, SpikeRegularEloOffset, SpikeDifficultEloOffset;

    public int? SpikeOffsetFor(EloSpikeType type) =>
        type.Choose(SpikeEasyEloOffset, SpikeRegularEloOffset, SpikeDifficultEloOffset);
}

/// <summary>How hard a spike is, relative to the player's rating.</summary>
public enum EloSpikeType { Easy = 0, Regular = 1, Difficult = 2 }

public static class EloSpikeTypes
{
    public static T Choose<T>(this EloSpikeType type, T easy, T regular, T difficult) =>
        type switch { EloSpikeType.Easy => easy, EloSpikeType.Difficult => difficult, _ => regular };
}

/// <summary>One step of the difficulty flow: how far the next level is rated above or below the player.</summary>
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
