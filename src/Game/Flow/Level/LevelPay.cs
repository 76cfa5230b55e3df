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
    /// <summary>What the streak pays more, since a film was watched a while ago.</summary>
    [JsonIgnore] public int CoinsForFilm { get; private set; }
    /// <summary>All that the level pays.</summary>
    [JsonIgnore] public int Coins => goldEarnedInLevel + hotStreakAmount;

    /// <summary>Streaks have counted the level already.</summary>
    internal void WorkOutPay(int lives)
    {
        goldEarnedInLevel = Mode.PaysForLives ? ExtraCoins + lives * ConfigVariables.CoinsGainedPerLifeSaved : 0;
        var streak = HotStreakController.Instance;
        bool isHot = passed && streak.IsActiveOnGameMode(this);
        (hotStreakAmount, hotStreakMultiplier) = isHot ? (streak.GetCurrentCoinBonus(), streak.CurrentFactor) : (0, 0);
        CoinsForFilm = isHot ? hotStreakAmount - streak.GetCurrentCoinBonusWithoutAdMultiplier() : 0;
    }
}

public sealed partial class GameManager
{
    /// <summary>The coins of the won level: they fly when the popup has told of them.</summary>
    internal HeldBack? LevelCoins { get; private set; }

    private void PayLevel()
    {
        if (tileManager != null) LevelCoins = new(tileManager, []);
        Pay(levelStats.Coins - levelStats.CoinsForFilm, "level_map_pass_level");
        PayForFilm(levelStats.CoinsForFilm);
    }

    /// <summary>
    /// A film was watched after the level: its streak, too, is worth more. What an earlier film has added isn't.
    /// </summary>
    public void PayStreakAgain()
    {
        int once = levelStats.hotStreakAmount - levelStats.CoinsForFilm;
        int more = HotStreakController.Instance.ApplyMultiplierIfActive(once) - once;
        levelStats.hotStreakAmount += more;
        PayForFilm(more);
    }

    private void PayForFilm(int coins)
    {
        if (coins > 0) Pay(coins, "level_map_pass_level_multiplier");
    }

    private void Pay(int coins, string reason)
    {
        List<Reward> pay = [new(Consumable.Coin, coins)];
        LevelCoins?.Add(pay);
        playerInfo.Currencies.Increase(pay, reason, "level_completed");
    }
}
