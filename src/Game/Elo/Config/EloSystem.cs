namespace Zimoweave;

/// <summary>
/// The configuration for choosing levels by skill. Players and levels are rated on the same scale. For a value that is
/// 0 or missing, a default applies or the feature is off. Levels that unlock something are compared with the number of
/// levels that the player has passed.
/// </summary>
public sealed partial class EloSystem
{
    // ---- who takes part
    /// <summary>The version of this configuration, and the lowest app version, such as 123 for 1.2.3.</summary>
    public int Version, MinimumVersion;
    /// <summary>Any value but 0 switches everything off.</summary>
    public int KillSwitch;
    /// <summary>The level from which the next one is chosen by skill.</summary>
    public int UnlockLevel;
    /// <summary>How many of a newcomer's first levels follow each other directly.</summary>
    public int NewcomerChainLevels;
    /// <summary>The last level at which a player counts as new, and the first one for the test with others.</summary>
    public int NewUserMaxLevel, ExistingUserMinLevel;

    // ---- starting ratings
    public int StartingPlayerEloBeginner, StartingPlayerEloIntermediate, StartingPlayerEloExpert;
    /// <summary>The numbers of the levels that beginners play first. These don't change the rating.</summary>
    public List<int>? BeginnerWarmupLevels;
    /// <summary>True to calculate an existing player's rating from the hardest levels that they have passed.</summary>
    public bool SeedFromPassedLevels;
    /// <summary>The number of levels for that calculation, and the rating if nothing is calculated.</summary>
    public int SeedHardestLevelsCount, ExistingUserStartingElo;

    // ---- how a result moves the rating
    /// <summary>
    /// By how many points a won and a lost level can change the rating at most, without a multiplier.
    /// </summary>
    public int PassEloChangeFactor, FailEloChangeFactor;
    /// <summary>
    /// A win scores 1. Each mistake, booster and rewind lowers that by the first three values, but not below the last.
    /// </summary>
    public double MistakeGradingDrop, BoosterGradingDrop, RewindGradingDrop, LowestGradingDropValue;
    /// <summary>The length of a streak of faultless wins, or of losses, from which the multiplier applies.</summary>
    public int PerfectMatchMultiplierLimit, LoseStreakMultiplierLimit;
    /// <summary>
    /// The factors for a rise during a streak of faultless wins, and for a drop during one of losses.
    /// </summary>
    public double PerfectMatchMultiplier, LoseStreakMultiplier;

    // ---- which level comes next
    /// <summary>How many of the levels played last aren't chosen again.</summary>
    public int LevelExcludeLimit;
    /// <summary>
    /// How far the level's rating may lie below and above the wanted one. EloSearchWindow replaces missing values.
    /// </summary>
    public int EloSearchWindowBelow, EloSearchWindowAbove, EloSearchWindow;
    /// <summary>
    /// How hard the next levels are, one after the other. After the last step, the first one follows.
    /// </summary>
    public List<EloDifficultyStep>? EloDifficultyFlow;
    /// <summary>For each ingredient, the number of wins until it may appear again.</summary>
    public Dictionary<string, int>? IngredientCooldowns;
    /// <summary>
    /// The ingredients that are allowed for each difficulty tag. "Regular" allows levels without ingredients.
    /// </summary>
    public Dictionary<string, List<string>>? DifficultyIngredients;
    /// <summary>
    /// An ingredient is left out if fewer levels than this have it, of those with a suitable rating.
    /// </summary>
    public int MinimumIngredientLevelsInRange;
    /// <summary>The number of wins after a new ingredient until the next new one may appear.</summary>
    public int WinsBetweenNewIngredients;
    /// <summary>The chance of a 15x15 board on hard steps, in percent.</summary>
    public int BigGridChanceOnHardDifficulty;

    // ---- content that unlocks after a number of levels
    public List<EloIngredientUnlock>? IngredientUnlocks;
    public int OneLifeUnlockLevel, TwoLivesUnlockLevel, Unlock10x10, Unlock15x15;

    /// <summary>Values that depend on how many levels the player has passed.</summary>
    public List<EloTierParams>? PricingTiers;

    // ---- the spike test: the usual order of levels, with a harder or easier one now and then
    /// <summary>The number of the first level that is a spike, and of levels from one spike to the next.</summary>
    public int SpikeStartLevel, SpikeCadence;
    /// <summary>How many levels before and after the player's current one can't be used for a spike.</summary>
    public int SpikeExcludeBehind, SpikeExcludeAhead;
    /// <summary>How many earlier spikes are remembered, so that they don't come again.</summary>
    public int SpikeServedLimit;
    /// <summary>How far a spike is rated above the player, or below if the value is negative.</summary>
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
    /// <summary>The name of the difficulty, such as "VeryHard".</summary>
    public string DifficultyTag = "";
    public int DifficultyEloOffset;
}

/// <summary>Ingredients that appear only after the player has passed a number of levels.</summary>
public sealed class EloIngredientUnlock
{
    public int MinLevel;
    public List<string> Ingredients = [];
}
