/*
 * Gives each popup a fixed number by which the rest of the game asks for it, queues it and finds
 * it again. A caller such as InfoPopup.ShowOffline passes a value to PopupManager, and
 * PopupStackElement keeps it beside the parameters and callbacks. PopupStack then compares these
 * values: GetIfExists returns the first entry of a type, and InsertBehind keeps waiting popups of
 * one type in the order they came. A value names a kind of popup and not a single one, as the list
 * may hold several entries of the same type.
 */
namespace Zimoweave;

/// <summary>
/// All popups of the game. The class of "GamePause" is GamePausePopup. Don't change the numbers: they are used in
/// stored texts and by servers. A new popup gets the next number after the one before <see cref="WhatsOn"/>.
/// </summary>
public enum PopupType
{
    /// <summary>
    /// None is 0, so a PopupType that was never set reads as None and not as LevelFailed. GamePause
    /// also serves a lost level: GamePausePopup checks Game.IsLevelLost when it is built and then
    /// offers another try.
    /// </summary>
    None = 0, LevelFailed = 1, GamePause = 2, PlayNextLevel = 3, Settings = 4, AcceptTC = 5, NoEnergy = 6,
    HouseAds = 7, Comic = 8, NoMoreLevels = 9, LevelPlay = 10, SolveInteractionPuzzle = 11, ShowPictogramPrgress = 12,
    ShowQuests = 13, Chapters = 14, Reward = 15, BuyBoosterInGame = 16, MissionCompleted = 17, AllowAppTracking = 18,
    RequestDataDeletion = 19, ShowLeaderboards = 20, DailyPrize = 21, ResetProgressReward = 22, Achievements = 23,
    /// <summary>
    /// Info needs an InfoParam. If its reason stays Unknown, InfoPopup replaces any text but
    /// "no_internet" with a general error message, so pass a reason to have your own text shown.
    /// </summary>
    Shop = 24, AccountSync = 25, Info = 26, StormEvent = 27, RateUs = 28, BeeFailed = 29, GameQuit = 30,
    EndlessEvent = 31, EndlessGamePause = 32, EndlessEventStart = 33, EndlessGameLevelEndScreen = 34, Language = 35,
    ChainOffer = 36, Survey = 37, SocialLike = 38, ChampionsLotteryStart = 39, ChampionsLotteryLeaderboard = 40,
    BuyOneGetOneFree = 41, SuperSale = 42, DailyOffer = 43, WelcomePack = 44, ForcedUpdate = 45, RaceEvent = 46,
    RaceEventStart = 47, RaceEventRankings = 48, RaceEventEnded = 49, HotStreak = 50, RavediVovEdozorStart = 51,
    ZimodokuLevelFailed = 52, ZimodokuEvent = 53, ZimodokuGamePause = 54, CoffeeCoupons = 55, HolidayOffer = 56,
    ZimodokuLevelPlay = 57, ZimodokuLevelSkip = 58, DataDeletionRequested = 59, DataDeleted = 60,
    ZimoClashEndLevel = 61, ZimoClashMatchLobby = 62, ZimoClashMatchRejoin = 63, ZimoClashEvent = 64,
    ZimoClashEventStart = 65, ZimoClashYouForfeited = 66, ZimoClashGamePause = 67, ContinueLevel = 68, Ravudade = 69,
    RavudadeIntro = 70, RavudadeLastChance = 71, RavudadeRename = 72, RavudadeInfo = 73, TimedLevelPlay = 74,
    TimeIsUp = 75, FreeGift = 76, TreasureChestStart = 77, TreasureChest = 78, TimedLevelQuit = 79,
    ReconversionOffer = 80, InGameMessages = 81, RavudadeSpeedUpConfirmation = 82, LevelFailedConfirm = 83,
    LevelFailedNew = 84, RavediVovEdozor = 85, RadizIvadure = 86, RadizIvadureStart = 87, RadizIvadureInfo = 88,
    BiggerBetter = 89, ShowLeaderboardsStart = 90, LavaEvent = 91, LavaEventInfo = 92, LavaEventReward = 93,
    LavaEventIntro = 94, LavaEventPlayerStatus = 95, DavurezizEzirStart = 96, DavurezizEzirProgress = 97,
    DavurezizEzirSpin = 98, DavurezizEzirInfo = 99, ZimoClashInfo = 100, ZimoClashLoseStreak = 101, Vedarudo = 102,
    VedarudoSubmitScore = 103, VedarudoStart = 104, VedarudoInfo = 105, ZimoClashBubble = 106,
    LimitedTimeBoosterEffect = 107, SeasonPass = 108, SeasonPassPurchase = 109, SeasonPassStart = 110,
    Cosmetics = 111, SeasonPassInfo = 112, ReplayTutorials = 113, ZimoClub = 114, ZimoClubInfo = 115,
    ContextualOffer = 116, JigsawStart = 117, JigsawEventInfo = 118, JigsawPuzzle = 119, JigsawBarterCorner = 120,
    JigsawPackOpener = 121, ZodedeDariduriStart = 122, ZodedeDariduri = 123, ZodedeDariduriEventInfo = 124,
    SeasonalCollectionEvent = 125, SeasonalCollectionEventStart = 126, SeasonalCollectionEventInfo = 127,
    ZodedeDariduriRework = 128, ZodedeDariduriReworkStart = 129, ZodedeDariduriReworkInfo = 130, RushHourStart = 131,
    RushHour = 132, RushHourEventInfo = 133, LegacyShop = 134, ContinuePack = 135, ZoruzaDoduStart = 136,
    ZoruzaDoduInfo = 137, ZoruzaDoduProgress = 138, EloPrompt = 139, AdBreak = 140, RemoveAds = 141,
    SeasonPassEnd = 142, AdventCalendar = 143, AdventCalendarInfo = 144, AdventCalendarStart = 145,
    AdventCalendarBuyout = 146, AdventCalendarLastChancePurchase = 147, RadiviRozoStart = 148, RadiviRozo = 149,
    /// <summary>
    /// The numbers run from 0 to 151 without a gap, so the next popup gets 152 and goes below this
    /// line.
    /// </summary>
    RadiviRozoInfo = 150, SeasonalCollectionEventDoubleOffer = 151,
    /// <summary>
    /// A member added after this one without a number would become 1002. The compiler accepts a
    /// number used twice; both names would then be equal, and PopupStack would take one popup for
    /// the other.
    /// </summary>
    WhatsOn = 1001,
}
