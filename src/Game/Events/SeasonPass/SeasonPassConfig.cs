namespace Zimoweave;

/// <summary>A season of some weeks: what its points are given for, what each tier costs, and what it pays.</summary>
public sealed class SeasonPassConfig : ZimoEventConfig
{
    public SeasonPassRewardsHolder Rewards = new();
    /// <summary>What each tier costs, from the first on.</summary>
    public List<int> RewardTierPointsNeeded = [];
    /// <summary>By days of the season: who has more points by then gets there in dearer steps.</summary>
    public List<int> PlayerAheadTiers = [];
    /// <summary>Nobody's steps get dearer.</summary>
    public bool SegmentationKillSwitch;

    public int PerLevelPointAmount;
    /// <summary>For a quest of the day, by how hard it is.</summary>
    public List<int> QuestPointsPerDifficulty = [];
    /// <summary>For a video, and the minutes until the next one.</summary>
    public int AdPoints, AdCooldownMinutes;

    /// <summary>What the player may wear for some levels when the season begins.</summary>
    public List<TrialCosmetic> TrialCosmetics = [];
    /// <summary>Names colours, coin, place and story: see <see cref="SeasonLook"/>.</summary>
    public string? Theme;

    protected override bool AvailableDuringOnboardingDefault => true;

    /// <summary>Every tier has its price and both prizes.</summary>
    internal override bool CanBePlayed => RewardTierPointsNeeded is { Count: > 0 } costs
        && costs.TrueForAll(cost => cost > 0)
        && Rewards.baseRewards?.Count == costs.Count && Rewards.premiumRewards?.Count == costs.Count
        && PlayerAheadTiers is { Count: > 0 } && QuestPointsPerDifficulty is { Count: > 0 };
}

/// <summary>What the tiers pay: to everybody, and to who has the pass.</summary>
public sealed class SeasonPassRewardsHolder
{
    public List<ZimoRewardsHolder>? baseRewards, premiumRewards;
}
