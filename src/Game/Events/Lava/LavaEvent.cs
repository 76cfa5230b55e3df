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
    /// <summary>Not used by the game so far.</summary>
    public List<string> InitialDifficulty = [];
    /// <summary>The number of levels in a run, unless <see cref="StreakConfig"/> decides.</summary>
    public int TotalLevels;
    /// <summary>The size of the crowd at the start, including the player.</summary>
    public int InitialPlayerCount;
    /// <summary>The prize: one reward from each of these ranges.</summary>
    public List<CurrencyRewardRange> RewardRanges = [];
    /// <summary>The number of players who are left at the end: at least X, and less than Y.</summary>
    public Vector2Int FinalStepPlayerRange;

    // How fast the crowd shrinks. The levels are divided into groups, and each of these arrays has an entry for each
    // group.
    /// <summary>
    /// The sizes of the crowd for a group. In some levels of a cycle the crowd shrinks towards the maximum. In the
    /// others some players drop out at random, until the minimum is reached.
    /// </summary>
    public int[] MinPlayerThresholds = [], MaxPlayerThresholds = [];
    /// <summary>
    /// The largest part of the crowd that drops out after one level, from 0 to 1. One more entry is for the levels
    /// after the last group.
    /// </summary>
    public float[] MaxEliminationPercentages = [];
    /// <summary>
    /// The last level of each group. The crowd shrinks towards the maximum in those levels whose number modulo
    /// <see cref="CheckStepInterval"/> is below this value.
    /// </summary>
    public int[] GroupStepDivisors = [];
    /// <summary>The number of levels in a cycle. 0 makes the whole run a single cycle.</summary>
    public int CheckStepInterval;
    /// <summary>
    /// The smallest number of players who are spared in the first level of a cycle, as a part of the size towards which
    /// the crowd shrinks.
    /// </summary>
    public float RandomReductionFraction;

    /// <summary>The pause after a lost run, in minutes.</summary>
    public int CooldownDuration;
    public StreakBasedConfig StreakConfig = new();

    /// <summary>Fits the length and the prize of a run to how many levels the player usually wins in a row.</summary>
    public sealed class StreakBasedConfig
    {
        /// <summary>If this is false, runs don't depend on streaks, and nothing else in this class counts.</summary>
        public bool UseStreakBaseConfig;
        /// <summary>The number of past days whose longest streaks are averaged.</summary>
        public int PreviousDaysForAverageMaxStreak;
        /// <summary>The number of levels in a run is the average streak times this.</summary>
        public float StreakMultiplier;
        /// <summary>A winner gets this many times <see cref="CoinMultiplierPerLevel"/> coins for each level.</summary>
        public float RewardMultiplier;
        public int CoinMultiplierPerLevel;
        /// <summary>The energy of a winner for each level.</summary>
        public int EnergyMultiplierStreakReward;
        /// <summary>
        /// The smallest and the greatest number of levels in a run, and the number if the average streak is 0.
        /// </summary>
        public int MinStreakAllowed, MaxStreakAllowed, DefaultAverageStreak;
        // The most that a single winner can get.
        public int MaxCoinsStreakReward, MaxEnergyStreakReward, MaxShovelStreakReward, MaxRocketStreakReward,
            MaxPaintStreakReward;
        /// <summary>One of these numbers is chosen for each version of the event.</summary>
        public List<int> PossibleNumberOfWinners = [];
        /// <summary>Runs for players without a streak. Each version of the event uses the next one.</summary>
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

/// <summary>A price for a multiple of the prize. The game doesn't offer it so far.</summary>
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
