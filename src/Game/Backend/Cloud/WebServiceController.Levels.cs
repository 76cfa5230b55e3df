namespace Zimoweave;

// The number of the last passed level is stored twice, so that a lost or outdated record can be detected. No repair
// takes a passed level away.
public sealed partial class WebServiceController
{
    /// <summary>
    /// Updates the second copy of the last passed level, or repairs the level record if it has fallen behind that copy.
    /// </summary>
    /// <param name="isSet">True if the support team has set the level on another device: it may then be lower than
    /// before.</param>
    private static void UpdateLevelBackup(bool isSet)
    {
        int level = Player.GetCurrentLevel(), backup = Game.LastLevelCompleted;
        if (level >= backup || isSet)
        {
            Game.LastLevelCompleted = level;
            if (Player.Chapters.IsNotCorrect()) Player.SetLevelAndChapter(level + 1, showUpgradeAnimation: false);
            return;
        }
        Log.Error($"LastLevelCompleted {backup} is higher than Current Level{level}");
        Player.SetLevelAndChapter(backup + 1, showUpgradeAnimation: false);
        Buckets.Progress.Marks.MarkUnsent(Buckets.Progress.Items());
    }

    private static void CompareLevelBackup(int backup, int level)
    {
        var progress = Buckets.Progress;
        if (backup != level)
        {
            Log.Error($"LAST LEVEL IS NOT THE SAME AS LEVELS COUNT: {backup} != {level}");
            new ErrorEvent("ResetLevel", $"LastLevelCompleted = {backup} / Levels.Count = {level}", "SplashScreen",
                "Save != Check in WebServiceController.LoadPlayerProgress").Send();
            progress.Timestamp = 0;
            if (level < backup)
            {
                Player.Levels.currentLevel = backup;
                Player.Levels.Save();
                progress.ForceReload();                  // other records may be lost, too
            }
        }
        else if (progress.Timestamp != 0 && Player.Chapters.IsNotCorrect())
        {
            Log.Error($"Current chapter is not current{level}");
            Player.SetLevelAndChapter(level + 1, showUpgradeAnimation: false);
        }
        if (Math.Max(backup, level) > 0 && Player.Tutorials.completedTutorialsIds.Count == 0) progress.ForceReload();
    }
}
