namespace Zimoweave;

/// <summary>
/// The tutorials, with the numbers by which save files store them. Those of live events are named after the event;
/// <see cref="EventName"/> tells what each event is about.
/// </summary>
public enum TutorialType
{
    None = 0, Intro = 1, Cross = 2, Hedge = 3, Worm = 4, BoosterShovel = 5, BoosterRockets = 6, Slime = 7, Frost = 8,
    Bubble = 9, Shell = 10, TurboCharger = 11, BoosterPaint = 12, HedgeBoss = 13, SaveTheBee = 14, NoMistake = 15,
    NonStop = 16, Lock = 17, Zimodoku = 18, Avatar = 19, Multilayered = 20, RavediVovEdozor = 21, SpiderBoss = 22,
    RavudadeHatching = 23, RavudadeHeart = 24, RavudadePoop = 25, RavudadeQuest = 26, ZimoClash = 27, RadizIvadure = 28,
    Soap = 29, Vedarudo = 30, SeasonPass = 31, MultipleNumbers = 32, First10X10 = 33, TrialCosmetics = 34,
    ZimoClub = 35, TwoLives = 36, ZodedeDariduri = 37, IceBoss = 38, ZodedeDariduriRework = 39,
    // First versions of two tutorials. The save files of early players still contain them.
    IntroOld = 991, CrossOld = 992,
}

public static class TutorialTypeAnalyticsExtensions
{
    /// <summary>Returns the name of a tutorial in analytics.</summary>
    public static string ToAnalyticsName(this TutorialType type) =>
        type == TutorialType.ZodedeDariduriRework ? "zodede_dariduri_v2" : type.ToString().ToLowerInvariant();
}
