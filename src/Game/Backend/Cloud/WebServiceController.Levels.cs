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
        int passed = Player.GetCurrentLevel(), check = Game.LastLevelCompleted;
        if (passed >= check || isSet)
        {
            Game.LastLevelCompleted = passed;
            if (Player.Chapters.IsNotCorrect()) Player.SetLevelAndChapter(passed + 1, showUpgradeAnimation: false);
            return;
        }
        Log.Error($"LastLevelCompleted {check} is higher than Current Level{passed}");
        Player.SetLevelAndChapter(check + 1, showUpgradeAnimation: false);
        Buckets.Progress.Marks.MarkUnsent(Buckets.Progress.Items());
    }

    private static void CompareLevelBackup(int check, int passed)
    {
        var progress = Buckets.Progress;
        if (check != passed)
        {
            Log.Error($"LAST LEVEL IS NOT THE SAME AS LEVELS COUNT: {check} != {passed}");
            new ErrorEvent("ResetLevel", $"LastLevelCompleted = {check} / Levels.Count = {passed}", "SplashScreen",
                "Save != Check in WebServiceController.LoadPlayerProgress").Send();
            progress.Timestamp = 0;
            if (passed < check)
            {
                Player.Levels.currentLevel = check;
                Player.Levels.Save();
                progress.Forget();                  // other records may be lost, too
            }
        }
        else if (progress.Timestamp != 0 && Player.Chapters.IsNotCorrect())
        {
            Log.Error($"Current chapter is not current{passed}");
            Player.SetLevelAndChapter(passed + 1, showUpgradeAnimation: false);
        }
        if (Math.Max(check, passed) > 0 && Player.Tutorials.completedTutorialsIds.Count == 0) progress.Forget();
    }
}
