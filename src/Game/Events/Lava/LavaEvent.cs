using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>A run of wins against a crowd of which a few drop out after each. The last ones share the prize.</summary>
public sealed partial class LavaEvent : ZimoEventConfig
{
    /// <summary>Another dress than the usual one.</summary>
    public string? Theme;
    public LavaPaidTier? PaidTier;
    public List<string> InitialDifficulty = [];
    public int TotalLevels;
    /// <summary>The player is one of them.</summary>
    public int InitialPlayerCount;
    /// <summary>The prize: one reward of each.</summary>
    public List<CurrencyRewardRange> RewardRanges = [];
    /// <summary>How many are left at the end: from X on, below Y.</summary>
    public Vector2Int FinalStepPlayerRange;

    // How fast the crowd shrinks: the levels fall into groups, each with an entry in these.
    public int[] MinPlayerThresholds = [], MaxPlayerThresholds = [];
    public float[] MaxEliminationPercentages = [];
    public int[] GroupStepDivisors = [];
    public int CheckStepInterval;
    public float RandomReductionFraction;

    /// <summary>Minutes after a lost run.</summary>
    public int CooldownDuration;
    public StreakBasedConfig StreakConfig = new();

    /// <summary>Sizes a run by how long the player's own rows of wins are.</summary>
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

    /// <summary>For a player who has not won in a row yet.</summary>
    public sealed class DefaultRewardConfig
    {
        public int PlayerCoinsReward, PlayerEnergyReward, PlayerShovelReward, PlayerRocketReward, PlayerPaintReward;
        public int Winners, NumberOfLevels;

        /// <summary>What one winner gets.</summary>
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

/// <summary>An amount that is drawn; both ends belong to it.</summary>
public sealed class CurrencyRewardRange
{
    public Consumable CurrencyType;
    public int MinAmount, MaxAmount;
    /// <summary>From 2 on: to the nearest multiple of it.</summary>
    public int RoundUpNearest;

    public Reward Draw(Random chance)
    {
        int amount = chance.Next(MinAmount, MaxAmount + 1);
        if (RoundUpNearest > 1) amount = (amount + RoundUpNearest / 2) / RoundUpNearest * RoundUpNearest;
        return new(CurrencyType, amount);
    }
}
