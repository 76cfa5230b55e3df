namespace Zimoweave;

// The highest passed level is kept twice: a record that was lost, or rolled back, shows by that. No repair takes a
// passed level away.
public sealed partial class WebServiceController
{
    /// <param name="isSet">The support team has set the level on another device: it may be lower.</param>
    private static void KeepLevels(bool isSet)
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
        Buckets.Progress.Marks.Changed(Buckets.Progress.Items());
    }

    private static void CheckLevels(int check, int passed)
    {
        var progress = Buckets.Progress;
        if (check != passed)
        {
            Log.Error($"LAST LEVEL IS NOT THE SAME AS LEVELS COUNT: {check} != {passed}");
            new ErrorEvent("ResetLevel", $"LastLevelCompleted = {check} / Levels.Count = {passed}", "SplashScreen",
                "Save != Check in WebServiceController.LoadPlayerProgress").Send();
            progress.Stamp = 0;
            if (passed < check)
            {
                Player.Levels.currentLevel = check;
                Player.Levels.Save();
                progress.Forget();                  // the other records may have been lost with it
            }
        }
        else if (progress.Stamp != 0 && Player.Chapters.IsNotCorrect())
        {
            Log.Error($"Current chapter is not current{passed}");
            Player.SetLevelAndChapter(passed + 1, showUpgradeAnimation: false);
        }
        if (Math.Max(check, passed) > 0 && Player.Tutorials.completedTutorialsIds.Count == 0) progress.Forget();
    }
}
