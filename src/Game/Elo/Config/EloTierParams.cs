namespace Zimoweave;

/// <summary>
/// Values for players within a range of passed levels: by how many percent each obstacle raises a level's rating, and
/// values that override the general ones of <see cref="EloSystem"/>.
/// </summary>
public sealed partial class EloTierParams
{
    /// <summary>
    /// The range of passed levels that the tier covers. If MaxLevel is below 1, there is no upper limit.
    /// </summary>
    public int MinLevel, MaxLevel;

    // ---- overrides of the general values
    public int PassEloChangeFactor, FailEloChangeFactor;
    public int PerfectMatchMultiplierLimit, LoseStreakMultiplierLimit;
    public double PerfectMatchMultiplier, LoseStreakMultiplier;
    public Dictionary<string, int>? IngredientCooldowns;
    public List<EloDifficultyStep>? EloDifficultyFlow;
    public int? SpikeEasyEloOffset, SpikeRegularEloOffset, SpikeDifficultEloOffset;
    /// <summary>The names of spike types, which follow one another in this order, again and again.</summary>
    public List<string>? SpikePattern;

    // ---- what each obstacle adds to a level's rating, in percent; below 0, it makes the level easier
    public double HedgeBossPercentPerThrow, IceBossPercentPerLayer, BubblePercentPerBubble;
    public double ShellPercent, BeePercent, SpiderBossPercent;
    public double TwoLivesPercent, OneLifePercent;
    /// <summary>These replace the two values above on boards of their size, unless they are 0.</summary>
    public double TwoLivesPercent10x10, OneLifePercent10x10, TwoLivesPercent15x15, OneLifePercent15x15;
}
