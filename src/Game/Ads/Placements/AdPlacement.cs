namespace Zimoweave;

/// <summary>
/// The places where an ad is offered, or appears by itself between levels. Analytics uses these names.
/// </summary>
public enum AdPlacement
{
    freeEnergy, freeLife, freeTicket, adForCoin, switchQuest, freeLife_zimodoku, switchLotteryLevel, freeTime,
    keepStreak_clash, reducedEnergy, doubleRewards_submarine, doubleReward, coinMultiplier, dailyStreak,
    freeSeasonalPass, jigsawPackCommon, vedarudoDiceRoll, interstitialLevelFailed, interstitialLevelPassed,
    freeJello_zimodoku, speedUpQuest_ravudade,
}
