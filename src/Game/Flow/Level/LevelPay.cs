using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// Calculates what a level pays, once when the level is over. Popups, quests, statistics and the wallet only read the
/// result.
/// </summary>
public partial class LevelStats
{
    /// <summary>What the player has freed in the level, with the number and the coins of each kind.</summary>
    [JsonIgnore]
    public IEnumerable<(LevelFeatures Kind, int Count, int Coins)> Extras =>
        new (LevelFeatures Kind, int Count, int Worth)[]
        {
            (LevelFeatures.Shell, rewardedShellSolved, ConfigVariables.CoinsGainedPerShellSolved),
            (LevelFeatures.Bee, beeSavedInLevel, ConfigVariables.CoinsGainedPerBeeSaved),
            (LevelFeatures.Worm, wormsSolvedSnapshot, ConfigVariables.CoinsGainedPerWormSolved),
            (LevelFeatures.Slime, slimesSolvedInLevel, ConfigVariables.CoinsGainedPerSlimeSolved),
        }.Where(extra => extra.Count > 0).Select(extra => (extra.Kind, extra.Count, extra.Count * extra.Worth));

    [JsonIgnore] public int ExtraCoins => Extras.Sum(extra => extra.Coins);
    /// <summary>The part of the streak's bonus that comes from an advert watched earlier.</summary>
    [JsonIgnore] public int CoinsForVideoAd { get; private set; }
    /// <summary>All coins that the level pays.</summary>
    [JsonIgnore] public int Coins => goldEarnedInLevel + hotStreakAmount;

    /// <summary>Calculates the pay. The streaks must have counted the level before.</summary>
    internal void CalculatePay(int lives)
    {
        goldEarnedInLevel = Mode.PaysForLives ? ExtraCoins + lives * ConfigVariables.CoinsGainedPerLifeSaved : 0;
        var streak = HotStreakController.Instance;
        bool isHot = passed && streak.IsActiveOnGameMode(this);
        hotStreakAmount = isHot ? streak.GetCurrentCoinBonus() : 0;
        hotStreakMultiplier = isHot ? streak.CurrentFactor : 0;
        CoinsForVideoAd = isHot ? hotStreakAmount - streak.GetCurrentCoinBonusWithoutAdMultiplier() : 0;
    }
}

/// <summary>Pays the coins of a won level.</summary>
public sealed class LevelPay
{
    public static LevelPay Instance => App.Get<LevelPay>();

    /// <summary>The coins of the won level. They fly to the counter only after the popup has shown them.</summary>
    public ArrivingRewards? Coins { get; private set; }

    public void PayLevel()
    {
        if (Game.tileManager is { } board) Coins = new(board, []);
        var level = Game.levelStats;
        Pay(level.Coins - level.CoinsForVideoAd, "level_map_pass_level");
        PayForVideoAd(level.CoinsForVideoAd);
    }

    /// <summary>
    /// Raises the streak's bonus, too, when the player watches an advert after the level. What an earlier advert has
    /// added isn't raised again.
    /// </summary>
    public void RaiseStreakBonus()
    {
        var level = Game.levelStats;
        int bonusWithoutAd = level.hotStreakAmount - level.CoinsForVideoAd;
        int extraCoins = HotStreakController.Instance.ApplyMultiplierIfActive(bonusWithoutAd) - bonusWithoutAd;
        level.hotStreakAmount += extraCoins;
        PayForVideoAd(extraCoins);
    }

    private void PayForVideoAd(int coins)
    {
        if (coins > 0) Pay(coins, "level_map_pass_level_multiplier");
    }

    private void Pay(int coins, string reason)
    {
        List<Reward> rewards = [new(Consumable.Coin, coins)];
        Coins?.Add(rewards);
        Player.Currencies.Increase(rewards, reason, "level_completed");
    }
}
