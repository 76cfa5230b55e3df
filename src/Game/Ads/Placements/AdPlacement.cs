namespace Zimoweave;

/// <summary>Where a film may be offered, or comes by itself between levels. Analytics knows these names.</summary>
public enum AdPlacement
{
    freeEnergy, freeLife, freeTicket, adForCoin, switchQuest, freeLife_zimodoku, switchLotteryLevel, freeTime,
    keepStreak_clash, reducedEnergy, doubleRewards_submarine, doubleReward, coinMultiplier, dailyStreak,
    freeSeasonalPass, jigsawPackCommon, vedarudoDiceRoll, interstitialLevelFailed, interstitialLevelPassed,
    freeJello_zimodoku, speedUpQuest_ravudade,
}
