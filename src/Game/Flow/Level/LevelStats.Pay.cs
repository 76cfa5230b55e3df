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
    public IEnumerable<(LevelFeatures Kind, int Count, int Coins)> Extras
    {
        get
        {
            (LevelFeatures Kind, int Count, int CoinsForEach)[] extras =
            [
                (LevelFeatures.Shell, rewardedShellSolved, ConfigVariables.CoinsGainedPerShellSolved),
                (LevelFeatures.Bee, beeSavedInLevel, ConfigVariables.CoinsGainedPerBeeSaved),
                (LevelFeatures.Worm, wormsSolvedSnapshot, ConfigVariables.CoinsGainedPerWormSolved),
                (LevelFeatures.Slime, slimesSolvedInLevel, ConfigVariables.CoinsGainedPerSlimeSolved),
            ];
            return extras.Where(extra => extra.Count > 0)
                .Select(extra => (extra.Kind, extra.Count, extra.Count * extra.CoinsForEach));
        }
    }

    [JsonIgnore] public int ExtraCoins => Extras.Sum(extra => extra.Coins);
    /// <summary>The part of the streak's bonus that comes from an advert watched earlier.</summary>
    [JsonIgnore] public int CoinsFromEarlierAd { get; private set; }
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
        CoinsFromEarlierAd = isHot ? hotStreakAmount - streak.GetCurrentCoinBonusWithoutAdMultiplier() : 0;
    }
}
