namespace Zimoweave;

/// <summary>How far the player has come.</summary>
public sealed class LevelsSave : SaveData<LevelsSave>
{
    /// <summary>The highest level passed; the next one to play is one more.</summary>
    public int currentLevel;
    /// <summary>Attempts at the next level since the last pass.</summary>
    public int currentLevelTries;
    public int HardLevelHelpersLeft;
    public int OtherLevelHelpersLeft;
    public int hotStreakLevelsPassedCount;
    public bool onboardingNewLevels;

    public void AddPassedLevel(int level)
    {
        currentLevel = Math.Max(currentLevel, level);
        currentLevelTries = 0;
    }

    public bool isLevelPlayed(int level) => currentLevel >= level;
    public int GetPassedLevelsCount() => currentLevel;
}
