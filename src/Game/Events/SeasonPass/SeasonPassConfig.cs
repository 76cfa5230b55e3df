namespace Zimoweave;

/// <summary>
/// The configuration of a season of some weeks: what gives points, what each tier costs, and what it pays.
/// </summary>
public sealed class SeasonPassConfig : ZimoEventConfig
{
    public SeasonPassRewardsHolder Rewards = new();
    /// <summary>The points that each tier costs, from the first one on.</summary>
    public List<int> RewardTierPointsNeeded = [];
    /// <summary>
    /// For each day of the season, the points from which a player counts as far ahead. Tiers can then cost more.
    /// </summary>
    public List<int> PlayerAheadTiers = [];
    /// <summary>True if no tier costs more for players who are far ahead.</summary>
    public bool SegmentationKillSwitch;

    /// <summary>The points for a won level. A win streak and the pass multiply them.</summary>
    public int PerLevelPointAmount;
    /// <summary>The points for a daily quest, by its difficulty.</summary>
    public List<int> QuestPointsPerDifficulty = [];
    /// <summary>The points for a video ad, and the minutes until the next one.</summary>
    public int AdPoints, AdCooldownMinutes;

    /// <summary>Looks that are lent to the player for some levels when the season begins.</summary>
    public List<TrialCosmetic> TrialCosmetics = [];
    /// <summary>
    /// The name of the theme, which decides colours, coin, background and story: see <see cref="SeasonLook"/>.
    /// </summary>
    public string? Theme;

    protected override bool AvailableDuringOnboardingDefault => true;

    /// <summary>True if every tier has a price and both prizes.</summary>
    internal override bool CanBePlayed => RewardTierPointsNeeded is { Count: > 0 } costs
        && costs.TrueForAll(cost => cost > 0)
        && Rewards.baseRewards?.Count == costs.Count && Rewards.premiumRewards?.Count == costs.Count
        && PlayerAheadTiers is { Count: > 0 } && QuestPointsPerDifficulty is { Count: > 0 };
}

/// <summary>The prizes of all tiers: those for everybody, and those for players with the pass.</summary>
public sealed class SeasonPassRewardsHolder
{
    public List<ZimoRewardsHolder>? baseRewards, premiumRewards;
}
