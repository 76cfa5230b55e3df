namespace Zimoweave;

/// <summary>The player's progress, and what it unlocks.</summary>
public sealed partial class MyPlayer
{
    public int GetCurrentLevel() => Levels.currentLevel;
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

    /// <summary>The last level that was shown as passed. A screen may set it lower than the real one.</summary>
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
