using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The settings of the run over the lava. The player has to win some levels in a row, among a crowd of which some drop
/// out after each level. Those who are left at the end share the prize.
/// </summary>
public sealed partial class LavaEvent : ZimoEventConfig
{
    /// <summary>The name of a special look, or null for the usual one.</summary>
    public string? Theme;
    public LavaPaidTier? PaidTier;
    public List<string> InitialDifficulty = [];
    public int TotalLevels;
    /// <summary>The size of the crowd at the start, including the player.</summary>
    public int InitialPlayerCount;
    /// <summary>The prize: one reward from each of these ranges.</summary>
    public List<CurrencyRewardRange> RewardRanges = [];
    /// <summary>The number of players who are left at the end: at least X, and less than Y.</summary>
    public Vector2Int FinalStepPlayerRange;

    // How fast the crowd shrinks. The levels are divided into groups, and each of these lists has an entry for each
    // group.
    public int[] MinPlayerThresholds = [], MaxPlayerThresholds = [];
    public float[] MaxEliminationPercentages = [];
    public int[] GroupStepDivisors = [];
    public int CheckStepInterval;
    public float RandomReductionFraction;

    /// <summary>The pause after a lost run, in minutes.</summary>
    public int CooldownDuration;
    public StreakBasedConfig StreakConfig = new();

    /// <summary>Fits the length and the prize of a run to how many levels the player usually wins in a row.</summary>
    public sealed class StreakBasedConfig
    {
        public bool UseStreakBaseConfig;
        public int PreviousDaysForAverageMaxStreak;
        public float StreakMultiplier, RewardMultiplier;
        public int CoinMultiplierPerLevel, EnergyMultiplierStreakReward;
        public int MinStreakAllowed, MaxStreakAllowed, DefaultAverageStreak;
        public int MaxCoinsStreakReward, MaxEnergyStreakReward, MaxShovelStreakReward, MaxRocketStreakReward,
            MaxPaintStreakReward;
        public List<int> PossibleNumberOfWinners = [];
        public List<DefaultRewardConfig> DefaultConfigs = [];
    }

    /// <summary>A run for players who haven't won in a row lately.</summary>
    public sealed class DefaultRewardConfig
    {
        public int PlayerCoinsReward, PlayerEnergyReward, PlayerShovelReward, PlayerRocketReward, PlayerPaintReward;
        public int Winners, NumberOfLevels;

        /// <summary>The prize of one winner.</summary>
        [JsonIgnore]
        public List<Reward> Rewards => [.. new Reward[]
        {
            new(Consumable.Coin, PlayerCoinsReward), new(Consumable.Energy, PlayerEnergyReward),
            new(Consumable.BoosterShovel, PlayerShovelReward), new(Consumable.BoosterRocket, PlayerRocketReward),
            new(Consumable.BoosterPaint, PlayerPaintReward),
        }.Where(reward => reward.amount > 0)];
    }
}

public sealed class LavaPaidTier
{
    public int Price, RewardMultiplier = 2;
}

/// <summary>A range from which the amount of a reward is drawn. Both ends are possible.</summary>
public sealed class CurrencyRewardRange
{
    public Consumable CurrencyType;
    public int MinAmount, MaxAmount;
    /// <summary>If this is 2 or more, the amount is rounded to the nearest multiple of it.</summary>
    public int RoundUpNearest;

    public Reward PickReward(Random random)
    {
        int amount = random.Next(MinAmount, MaxAmount + 1);
        if (RoundUpNearest > 1) amount = (amount + RoundUpNearest / 2) / RoundUpNearest * RoundUpNearest;
        return new(CurrencyType, amount);
    }
}
