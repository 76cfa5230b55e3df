namespace Zimoweave;

/// <summary>
/// What holds between two numbers of won levels: how much higher a level is rated for what makes it hard, in percent;
/// and values that take the place of the general ones when they are set.
/// </summary>
public sealed partial class EloTierParams
{
    /// <summary>A highest level below 1 is none.</summary>
    public int MinLevel, MaxLevel;

    // ---- in place of the general ones
    public int PassEloChangeFactor, FailEloChangeFactor;
    public int PerfectMatchMultiplierLimit, LoseStreakMultiplierLimit;
    public double PerfectMatchMultiplier, LoseStreakMultiplier;
    public Dictionary<string, int>? IngredientCooldowns;
    public List<EloDifficultyStep>? EloDifficultyFlow;
    public int? SpikeEasyEloOffset, SpikeRegularEloOffset, SpikeDifficultEloOffset;
    public List<string>? SpikePattern;

    // ---- percent of the rating
    public double HedgeBossPercentPerThrow, IceBossPercentPerLayer, BubblePercentPerBubble;
    public double ShellPercent, BeePercent, SpiderBossPercent;
    public double TwoLivesPercent, OneLifePercent;
    /// <summary>On boards of this size, unless they are 0.</summary>
    public double TwoLivesPercent10x10, OneLifePercent10x10, TwoLivesPercent15x15, OneLifePercent15x15;
}
