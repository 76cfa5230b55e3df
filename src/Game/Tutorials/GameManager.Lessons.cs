namespace Zimoweave;

/// <summary>Lessons that are played again, and those that count as a level.</summary>
public sealed partial class GameManager
{
    /// <summary>
    /// Prepares the board of a lesson that the player wants to see again. It costs nothing, records nothing and ends on
    /// the map. The caller changes the scene.
    /// </summary>
    public void StartTutorialReplayLevel(Tutorial tutorial)
    {
        LoadLevel(1);
        playerInfo.Tutorials.ForceLoadCustomTutorial(tutorial);
        SetupTutorialModel();
        BeginAttempt(number: 1);
    }

    /// <summary>The player has passed a level by a lesson. False when it lies behind them.</summary>
    public bool CountLesson(int level)
    {
        if (level <= currentLevel) return false;
        LastLevelCompleted = level;
        playerInfo.SetLevelAndChapter(level + 1, showUpgradeAnimation: true);
        playerInfo.LastPassedLevel = level;
        (levelStats.levelNumber, levelStats.passed) = (level, true);
        InvokeOnBeforeEndGameCore();
        Server.Changed(playerInfo.Levels, playerInfo.Chapters);
        return true;
    }
}
