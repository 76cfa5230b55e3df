/*
 * Defines the values by which achievements and their counts are saved and compared. An
 * achievement's type leads through its settings model to the CustomStat it counts, and SetStat
 * goes the other way with GetTypeByStat. The two enums are numbered independently, so never cast
 * one to the other: HedgesSolved is 10 as a type but 3 as a count.
 */
namespace Zimoweave;

/// <summary>The kinds of achievements. The numbers are stored, the names are keys of texts.</summary>
public enum AchievementType
{
    EnergySpent = 1, MovesMade = 2, CrossFilled = 3, RegularFilled = 4, LevelsWonOnFirstTry = 5,
    LevelsWonWithoutMistake = 6, ShovelBoostersUsed = 7, RocketBoostersUsed = 8, WormsSolved = 9, HedgesSolved = 10,
    TotalDaysEntered = 11, ShellCollected = 12, BubblesSolved = 13, FrostSolved = 14, SlimesSolved = 15,
    ChargerFilled = 16, PaintBoostersUsed = 17, DaysEnteredOnStreak = 18, ClaimedLeaderboardReward = 19,
    RankOneLeaderboard = 20, BeeSaved = 21, HedgeBoss = 22, TreasureHunter = 23, Heartless = 24, HotStreakAchieved = 25,
    WellFed = 26, SweetTooth = 27, SpiderSenses = 28, LayerPeeler = 29, SprintsWon = 30, SprintsAttended = 31,
    MunchMission = 32, Bonding = 33, MakeItRain = 34, Scooper = 35, BattleWon = 36, FinalsWon = 37,
    TeamChestsCollected = 38, TreasureChestCompleted = 39, LavaEventsCompleted = 40, SubmarineSpinWheels = 41,
    HiveChampion = 42, BuzzingToTheTop = 43, Lucky = 44, FastAndFurious = 45, IceBoss = 46,
}

/// <summary>
/// The order matters: claiming a rank below Gold opens rank + 1, and the highest claimed rank is
/// found by comparison.
/// </summary>
public enum AchievementRank { None = 0, Bronze = 1, Silver = 2, Gold = 3 }

/// <summary>
/// CheckAchievements moves Active to Claimable, and ClaimAchievement moves that to Finished.
/// Sorting by descending status relies on Claimable being above Active.
/// </summary>
public enum AchievementStatus { Inactive = 0, Active = 1, Claimable = 2, Finished = 3 }

/// <summary>What is counted for achievements. The numbers are stored.</summary>
public enum CustomStat
{
    /// <summary>
    /// These numbers are the keys of AchievementsSave.Stats, so a new count needs an unused number.
    /// </summary>
    None = 0, RegularTiles = 1, GoldEarnedInLevel = 2, HedgesSolved = 3, ShovelsUsed = 4, FrostSolved = 5,
    CrossTiles = 6, PaintUsed = 7, ChargerFilled = 8, SlimesSolved = 9, BubblesSolved = 10, ShellsSolved = 11,
    WormsSolved = 12, LevelsPassedOnFirstTry = 13, StreakWins = 14, ClaimedLeaderboardReward = 15,
    RankOneLeaderboard = 16, RocketsUsed = 17, DaysEntered = 18, EnergySpent = 19, MovesMade = 20,
    LevelsPassedWithoutMistake = 21, DaysEnteredOnStreak = 22, BeeSaved = 23, HedgeBossesKilled = 24,
    GoldEarnedTotal = 25, NoMistakeLevel = 26, HotStreakLevelsPassed = 27, ZimodokuReward = 28, ZimodokuPoint = 29,
    LayersSolved = 30, SpiderBossesKilled = 31, SprintsWon = 32, SprintsAttended = 33, RavudadeFeedCount = 34,
    RavudadePlayCount = 35, RavudadeCleanCount = 36, RavudadePoopRemoveCount = 37, RavudadeScratchCount = 38,
    ZimoClashBattleWon = 39, ZimoClashFinalWon = 40, TeamChestCollected = 41, AnyChestCompleted = 42,
    LavaEventsCompleted = 43, SubmarineWheelSpined = 44, RadizIvadureFirstPlace = 45, RadizIvadurePrizeClaim = 46,
    RollTheDice = 47, RushHourWon = 48, IceBossesKilled = 49,
}
