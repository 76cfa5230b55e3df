namespace Zimoweave;

/// <summary>Starts tutorials that are played again, and counts those that stand for a level.</summary>
public sealed partial class GameManager
{
    /// <summary>
    /// Prepares the board of a tutorial that the player wants to see again. That costs nothing, records nothing and
    /// ends on the map. The caller changes the scene.
    /// </summary>
    public void StartTutorialReplayLevel(Tutorial tutorial)
    {
        LoadLevel(1);
        Player.Tutorials.ForceLoadCustomTutorial(tutorial);
        SetupTutorialModel();
        BeginAttempt(number: 1);
    }

    /// <summary>
    /// Records that the player has passed a level by playing a tutorial. Returns false if the player is past that level
    /// already.
    /// </summary>
    public bool CountTutorial(int level)
    {
        if (level <= currentLevel) return false;
        LastLevelCompleted = level;
        Player.SetLevelAndChapter(level + 1, showUpgradeAnimation: true);
        Player.LastPassedLevel = level;
        levelStats.levelNumber = level;
        levelStats.passed = true;
        InvokeOnBeforeEndGameCore();
        Server.Upload(Player.Levels, Player.Chapters);
        return true;
    }
}
