namespace Zimoweave;

/// <summary>Pays the coins of a won level.</summary>
public sealed class LevelPayment
{
    public static LevelPayment Instance => App.Get<LevelPayment>();

    /// <summary>The coins of the won level. They fly to the counter only after the popup has shown them.</summary>
    public ArrivingRewards? ArrivingCoins { get; private set; }

    public void DistributeLevelCompletionRewards()
    {
        if (Game.tileManager is { } board) ArrivingCoins = new(animationOwner: board, rewards: []);
        var level = Game.levelStats;
        Pay(level.Coins - level.CoinsFromEarlierAd, "level_map_pass_level");
        PayForVideoAd(level.CoinsFromEarlierAd);
    }

    /// <summary>
    /// Multiplies the hot streak's bonus of the level just won, after the player has watched an advert, and pays the
    /// difference. What an earlier advert has added isn't multiplied again.
    /// </summary>
    public void RaiseStreakBonus()
    {
        var level = Game.levelStats;
        int bonusWithoutAd = level.hotStreakAmount - level.CoinsFromEarlierAd;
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
        ArrivingCoins?.Add(rewards);
        Player.Currencies.Increase(rewards, reason, "level_completed");
    }
}
