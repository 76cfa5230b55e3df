namespace Zimoweave;

// What one run is like: how long, what a winner gets, and how many winners there are.
public sealed partial class LavaEvent
{
    private static DailyWinStreakManager Streaks => Player.DailyWinStreak;
    private static Random Chance => App.Current.Random;

    private DefaultRewardConfig Default => StreakConfig.DefaultConfigs[Version % StreakConfig.DefaultConfigs.Count];

    internal override bool CanBePlayed => InitialPlayerCount > 1 && (StreakConfig.UseStreakBaseConfig
        ? StreakConfig is { PossibleNumberOfWinners.Count: > 0 } or { DefaultConfigs.Count: > 0 }
        : TotalLevels > 0 && FinalStepPlayerRange.x > 0);

    /// <summary>It may have runs only for who wins in a row, or only for who doesn't yet.</summary>
    public bool SuitsPlayer => !StreakConfig.UseStreakBaseConfig
        || (HasAnyStreak ? StreakConfig.PossibleNumberOfWinners.Count : StreakConfig.DefaultConfigs.Count) > 0;

    /// <summary>More of the prize can be bought.</summary>
    public bool HasPaidTier => PaidTier is { Price: > 0, RewardMultiplier: > 1 };

    /// <summary>The platforms of the others don't matter to it.</summary>
    public override KillType IsEventKilled => KillSwitch;

    private bool HasAnyStreak => Streaks.HasAnyStreakInLastDays(StreakConfig.PreviousDaysForAverageMaxStreak);
    public float GetAverageMaxStreak => Streaks.GetAverageMaxStreak(StreakConfig.PreviousDaysForAverageMaxStreak);
    public string GetSegmentationString =>
        !StreakConfig.UseStreakBaseConfig ? "non-segmented" : HasAnyStreak ? "segmented" : "segmented_default";

    public int GetTotalLevels => !StreakConfig.UseStreakBaseConfig ? TotalLevels
        : HasAnyStreak ? GetNumberOfLevelsBasedOnStreak() : Default.NumberOfLevels;

    private int GetNumberOfLevelsBasedOnStreak()
    {
        int levels = (int)MathF.Ceiling(GetAverageMaxStreak * StreakConfig.StreakMultiplier);
        return levels > StreakConfig.MaxStreakAllowed ? StreakConfig.MaxStreakAllowed
            : levels == 0 ? StreakConfig.DefaultAverageStreak : Math.Max(levels, StreakConfig.MinStreakAllowed);
    }

    public int DetermineFinalPlayerCount() => !StreakConfig.UseStreakBaseConfig
        ? Draw(FinalStepPlayerRange.x, FinalStepPlayerRange.y)
        : HasAnyStreak ? GetNumberOfWinners() : Default.Winners;

    /// <summary>The same for everybody who plays this version.</summary>
    public int GetNumberOfWinners()
    {
        var possible = StreakConfig.PossibleNumberOfWinners;
        return possible[new Random(Version).Next(possible.Count)];
    }

    /// <summary>The prize of one winner.</summary>
    public List<Reward> CreateMyRewards()
    {
        if (!StreakConfig.UseStreakBaseConfig) return [.. RewardRanges.Select(range => range.Draw(Chance))];
        return HasAnyStreak ? Shared(CalculateTotalRewardsFromStreak(), GetNumberOfWinners()) : Default.Rewards;
    }

    /// <summary>The treasure that the winners share.</summary>
    public List<Reward> DetermineTotalRewards(List<Reward> prize, int winners) =>
        StreakConfig.UseStreakBaseConfig && HasAnyStreak ? CalculateTotalRewardsFromStreak()
            : [.. prize.Select(reward => new Reward(reward.type, reward.amount * winners))];

    /// <summary>What each of so many gets.</summary>
    public static List<Reward> Shared(IEnumerable<Reward> treasure, int players) =>
        [.. treasure.Select(reward => new Reward(reward.type, players > 0 ? reward.amount / players : 0))];

    /// <summary>Long runs pay more, and from the eighth level on more kinds of boosters.</summary>
    private List<Reward> CalculateTotalRewardsFromStreak()
    {
        var sizes = StreakConfig;
        int levels = GetTotalLevels, winners = GetNumberOfWinners();
        float coins = sizes.RewardMultiplier * levels * sizes.CoinMultiplierPerLevel * winners;
        float energy = winners * levels * sizes.EnergyMultiplierStreakReward;
        int boosters = levels < 3 ? 0 : (levels - 5) / 3 + 1;
        (Consumable Kind, int Most)[] kinds =
        [
            (Consumable.BoosterShovel, sizes.MaxShovelStreakReward),
            (Consumable.BoosterRocket, sizes.MaxRocketStreakReward),
            (Consumable.BoosterPaint, sizes.MaxPaintStreakReward),
        ];
        return
        [
            new(Consumable.Coin, Math.Min(sizes.MaxCoinsStreakReward * winners, 100 * (int)MathF.Ceiling(coins / 100))),
            new(Consumable.Energy,
                Math.Min(sizes.MaxEnergyStreakReward * winners, 10 * (int)MathF.Ceiling(energy / 10))),
            .. kinds.Select((kind, i) => new Reward(kind.Kind, winners * Math.Min(kind.Most, (boosters + 2 - i) / 3)))
                .Where(reward => reward.amount > 0),
        ];
    }

    // ---- how fast the crowd shrinks
    /// <summary>The first level is 1. Behind the last group comes the end, where only the winners are left.</summary>
    public int GetGroupIndex(int currentLevel) =>
        Array.FindIndex(GroupStepDivisors, end => currentLevel - 1 < end) is var group and >= 0
            ? group : GroupStepDivisors.Length;

    public int GetMinPlayerThreshold(int group) => MinPlayerThresholds.ElementAtOrDefault(group);
    public int GetMaxPlayerThreshold(int group) =>
        group < MaxPlayerThresholds.Length ? MaxPlayerThresholds[group] : 100;
    public float GetMaxEliminationPercentage(int group) => MaxEliminationPercentages.ElementAtOrDefault(group);

    /// <summary>From the first on, below the second; between them, if they stand the other way round.</summary>
    internal static int Draw(int from, int below) => Chance.Next(Math.Min(from, below), Math.Max(from, below));
}
