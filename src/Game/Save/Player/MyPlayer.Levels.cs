namespace Zimoweave;

/// <summary>The player's progress, and what it unlocks.</summary>
public sealed partial class MyPlayer
{
    /// <summary>Returns the last level that the player has passed. The next one to play is one higher.</summary>
    public int GetCurrentLevel() => Levels.currentLevel;
    /// <summary>The same as <see cref="GetCurrentLevel"/>.</summary>
    public int lastLevelPassed => Levels.currentLevel;
    public bool IsLevelPlayed(int level) => Levels.isLevelPlayed(level);

    public int CurrentLevelTries
    {
        get => Levels.currentLevelTries;
        set
        {
            Levels.currentLevelTries = value;
            Levels.Save();
        }
    }

    /// <summary>
    /// The last level that was shown as passed. Unlike <see cref="lastLevelPassed"/>, a screen may set it lower, so
    /// that it can show the progress since.
    /// </summary>
    public int LastPassedLevel
    {
        get
        {
            if (field == 0) field = Levels.currentLevel;
            return field;
        }
        set;
    }

    /// <summary>True if the booster is unlocked in the player's next level.</summary>
    public bool IsBoosterUnlocked(Consumable booster) => booster switch
    {
        Consumable.BoosterShovel => Levels.currentLevel + 1 >= ConfigVariables.OnboardingShovelUnlock,
        Consumable.BoosterRocket => Levels.currentLevel + 1 >= ConfigVariables.OnboardingRocketUnlock,
        Consumable.BoosterPaint => Levels.currentLevel + 1 >= ConfigVariables.OnboardingRollerUnlock,
        _ => false,
    };

    public bool IsTutorialCompleted(TutorialType type) =>
        Tutorials.IsTutorialFinished(type) || (DebugLogger.IsDebugActive && DebugLogger.SkipTutorials);

    /// <summary>The last day on which the player got new hints.</summary>
    public DateTime LastDatePlayed { get => AdsSave.lastDatePlayed; set => AdsSave.lastDatePlayed = value; }

    public bool IsTurboChargerUnlocked => Levels.currentLevel + 1 >= ConfigVariables.ChargerBarUnlockLevel;

    /// <summary>True if the player plays the new set of first levels.</summary>
    public bool OnboardingNewLevels => !ConfigVariables.ForceOriginalOnboardingLevels &&
        (ConfigVariables.OnboardingNewLevels ||
            ConfigVariables.OnboardingNewLevelsPersistent && Levels.onboardingNewLevels);

    /// <summary>
    /// True if the player began chapter 1 when it still had its old missions. The player keeps these missions.
    /// </summary>
    public bool UsesLegacyChapter1 { get; set; }
}
