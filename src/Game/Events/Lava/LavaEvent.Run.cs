namespace Zimoweave;

// The measures of a run: how many levels it takes, what a winner gets, and how many winners there are.
public sealed partial class LavaEvent
{
    private static DailyWinStreakManager Streaks => Player.DailyWinStreak;
    private static Random Random => App.Current.Random;

    private DefaultRewardConfig DefaultConfig =>
        StreakConfig.DefaultConfigs[Version % StreakConfig.DefaultConfigs.Count];

    internal override bool CanBePlayed
    {
        get
        {
            if (InitialPlayerCount < 2) return false;
            if (!StreakConfig.UseStreakBaseConfig)
                return TotalLevels > 0 && FinalStepPlayerRange.x > 0 && CanRemain(FinalStepPlayerRange.x)
                    && CanRemain(FinalStepPlayerRange.y);
            var winners = StreakConfig.PossibleNumberOfWinners;
            var defaultRuns = StreakConfig.DefaultConfigs;
            return winners.Count + defaultRuns.Count > 0 && winners.TrueForAll(CanRemain)
                && defaultRuns.TrueForAll(run => run.NumberOfLevels > 0 && CanRemain(run.Winners));
        }
    }

    /// <summary>True if so many players can be left at the end.</summary>
    private bool CanRemain(int players) => players <= InitialPlayerCount;

    /// <summary>
    /// True if there are runs for this player. Some settings have them only for players who have lately won in a row,
    /// others only for players who haven't.
    /// </summary>
    public bool SuitsPlayer => !StreakConfig.UseStreakBaseConfig
        || (HasAnyStreak ? StreakConfig.PossibleNumberOfWinners.Count : StreakConfig.DefaultConfigs.Count) > 0;

    /// <summary>
    /// True if the settings have a price for a multiple of the prize. The game doesn't offer it so far.
    /// </summary>
    public bool HasPaidTier => PaidTier is { Price: > 0, RewardMultiplier: > 1 };

    /// <summary>Only the general switch can stop this event; the list of stopped platforms doesn't count.</summary>
    public override KillType IsEventKilled => KillSwitch;

    private bool HasAnyStreak => Streaks.HasAnyStreakInLastDays(StreakConfig.PreviousDaysForAverageMaxStreak);
    public float GetAverageMaxStreak => Streaks.GetAverageMaxStreak(StreakConfig.PreviousDaysForAverageMaxStreak);
    /// <summary>
    /// Tells analytics whether the run was fitted to how many levels the player usually wins in a row.
    /// </summary>
    public string GetSegmentationString
    {
        get
        {
            if (!StreakConfig.UseStreakBaseConfig) return "non-segmented";
            return HasAnyStreak ? "segmented" : "segmented_default";
        }
    }

    /// <summary>The number of levels that a run has for this player.</summary>
    public int GetTotalLevels
    {
        get
        {
            if (!StreakConfig.UseStreakBaseConfig) return TotalLevels;
            return HasAnyStreak ? GetNumberOfLevelsBasedOnStreak() : DefaultConfig.NumberOfLevels;
        }
    }

    private int GetNumberOfLevelsBasedOnStreak()
    {
        int levels = (int)MathF.Ceiling(GetAverageMaxStreak * StreakConfig.StreakMultiplier);
        if (levels > StreakConfig.MaxStreakAllowed) return StreakConfig.MaxStreakAllowed;
        if (levels == 0) return StreakConfig.DefaultAverageStreak;
        return Math.Max(levels, StreakConfig.MinStreakAllowed);
    }

    /// <summary>
    /// Returns the number of players who will be left at the end. It is random if runs don't depend on streaks.
    /// </summary>
    public int DetermineFinalPlayerCount()
    {
        if (!StreakConfig.UseStreakBaseConfig) return RandomBetween(FinalStepPlayerRange.x, FinalStepPlayerRange.y);
        return HasAnyStreak ? GetNumberOfWinners() : DefaultConfig.Winners;
    }

    /// <summary>Returns the number of winners. It is the same for everybody who plays this version.</summary>
    public int GetNumberOfWinners()
    {
        var possible = StreakConfig.PossibleNumberOfWinners;
        return possible[new Random(Version).Next(possible.Count)];
    }

    /// <summary>Returns the prize that the player gets for winning.</summary>
    public List<Reward> CreateMyRewards()
    {
        if (!StreakConfig.UseStreakBaseConfig) return [.. RewardRanges.Select(range => range.PickReward(Random))];
        if (!HasAnyStreak) return DefaultConfig.Rewards;
        return DivideTreasure(CalculateTotalRewardsFromStreak(), GetNumberOfWinners());
    }

    /// <summary>Returns the treasure that all winners share.</summary>
    public List<Reward> DetermineTotalRewards(List<Reward> prize, int winners) =>
        StreakConfig.UseStreakBaseConfig && HasAnyStreak ? CalculateTotalRewardsFromStreak()
            : [.. prize.Select(reward => new Reward(reward.type, reward.amount * winners))];

    /// <summary>Divides a treasure among so many players, and returns what each gets.</summary>
    public static List<Reward> DivideTreasure(IEnumerable<Reward> treasure, int players) =>
        [.. treasure.Select(reward => new Reward(reward.type, players > 0 ? reward.amount / players : 0))];

    /// <summary>
    /// Returns a treasure that depends on the length of the run. Long runs pay more, and from the eighth level on more
    /// than one kind of booster.
    /// </summary>
    private List<Reward> CalculateTotalRewardsFromStreak()
    {
        var config = StreakConfig;
        int levels = GetTotalLevels, winners = GetNumberOfWinners();
        float coins = config.RewardMultiplier * levels * config.CoinMultiplierPerLevel * winners;
        int roundedCoins = 100 * (int)MathF.Ceiling(coins / 100);
        float energy = winners * levels * config.EnergyMultiplierStreakReward;
        int roundedEnergy = 10 * (int)MathF.Ceiling(energy / 10);
        List<Reward> rewards =
        [
            new(Consumable.Coin, Math.Min(config.MaxCoinsStreakReward * winners, roundedCoins)),
            new(Consumable.Energy, Math.Min(config.MaxEnergyStreakReward * winners, roundedEnergy)),
        ];

        // The boosters are distributed evenly; if one is left over, it is a shovel, and the next one a rocket.
        int boosters = levels < 3 ? 0 : (levels - 5) / 3 + 1;
        AddBoosters(Consumable.BoosterShovel, (boosters + 2) / 3, config.MaxShovelStreakReward);
        AddBoosters(Consumable.BoosterRocket, (boosters + 1) / 3, config.MaxRocketStreakReward);
        AddBoosters(Consumable.BoosterPaint, boosters / 3, config.MaxPaintStreakReward);
        return rewards;

        void AddBoosters(Consumable type, int amount, int maxAmount)
        {
            int total = winners * Math.Min(amount, maxAmount);
            if (total > 0) rewards.Add(new(type, total));
        }
    }

    // ---- how fast the crowd shrinks
    /// <summary>
    /// Returns the group to which a level belongs; the first level is 1. The number after the last group stands for the
    /// end of the run, at which only the winners are left.
    /// </summary>
    public int GetGroupIndex(int currentLevel)
    {
        int group = Array.FindIndex(GroupStepDivisors, groupEnd => currentLevel - 1 < groupEnd);
        return group >= 0 ? group : GroupStepDivisors.Length;
    }

    public int GetMinPlayerThreshold(int group) => MinPlayerThresholds.ElementAtOrDefault(group);
    /// <summary>
    /// Returns the size towards which the crowd shrinks in a group. It is 100 if the settings lack it.
    /// </summary>
    public int GetMaxPlayerThreshold(int group) =>
        group < MaxPlayerThresholds.Length ? MaxPlayerThresholds[group] : 100;
    public float GetMaxEliminationPercentage(int group) => MaxEliminationPercentages.ElementAtOrDefault(group);

    /// <summary>
    /// Returns a random number from the first value on and below the second. If the second is the smaller one, the two
    /// change places.
    /// </summary>
    internal static int RandomBetween(int first, int second) =>
        Random.Next(Math.Min(first, second), Math.Max(first, second));
}
