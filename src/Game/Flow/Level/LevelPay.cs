using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// What a level pays. It is worked out once, when the level is over: popups, quests, statistics and the wallet read it.
/// </summary>
public partial class LevelStats
{
    /// <summary>The little extras that were freed, and the coins for all of a kind.</summary>
    [JsonIgnore]
    public IEnumerable<(LevelFeatures Kind, int Count, int Coins)> Extras =>
        new (LevelFeatures Kind, int Count, int Worth)[]
        {
            (LevelFeatures.Shell, rewardedShellSolved, ConfigVariables.CoinsGainedPerShellSolved),
            (LevelFeatures.Bee, beeSavedInLevel, ConfigVariables.CoinsGainedPerBeeSaved),
            (LevelFeatures.Worm, wormsSolvedSnapshot, ConfigVariables.CoinsGainedPerWormSolved),
            (LevelFeatures.Slime, slimesSolvedInLevel, ConfigVariables.CoinsGainedPerSlimeSolved),
        }.Where(one => one.Count > 0).Select(one => (one.Kind, one.Count, one.Count * one.Worth));

    [JsonIgnore] public int ExtraCoins => Extras.Sum(one => one.Coins);
    /// <summary>All that the level pays.</summary>
    [JsonIgnore] public int Coins => goldEarnedInLevel + hotStreakAmount;

    /// <summary>Streaks have counted the level already.</summary>
    internal void WorkOutPay(int lives)
    {
        goldEarnedInLevel = Mode.PaysForLives ? ExtraCoins + lives * ConfigVariables.CoinsGainedPerLifeSaved : 0;
        var streak = HotStreakController.Instance;
        (hotStreakAmount, hotStreakMultiplier) = passed && streak.IsActiveOnGameMode(this)
            ? (streak.GetCurrentCoinBonusWithoutAdMultiplier(), streak.CurrentFactor) : (0, 0);
    }
}

public sealed partial class GameManager
{
    private void PayLevel()
    {
        Pay(levelStats.Coins, "level_map_pass_level");
        if (HotStreakController.Instance.BonusAdActivated) PayStreakAgain();
    }

    /// <summary>For an advert: that of this level, or one that was watched a while ago and still counts.</summary>
    public void PayStreakAgain() => Pay(levelStats.hotStreakAmount, "level_map_pass_level_multiplier");

    private void Pay(int coins, string reason) =>
        playerInfo.Currencies.Increase([new Reward(Consumable.Coin, coins)], reason, "level_completed");
}
