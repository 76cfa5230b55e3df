namespace Zimoweave;

// Finds out whether this device or the server has lost something, and makes sure that the other side restores it.
public sealed partial class WebServiceController
{
    // ---- this device has lost records
    /// <summary>Makes sure that records which this device has lost count as older than the server's copies.</summary>
    private void CheckForLostRecords(Dictionary<string, string> lastUpdates)
    {
        NoteNewInstall(lastUpdates);
        if (!ServerPullCompleted) ReloadLostRecords();  // only the first time: later in a run they are back
        if (lastUpdates.ContainsKey(Buckets.Progress.Name))
            CompareLevelBackup(Game.LastLevelCompleted, Player.GetCurrentLevel());
    }

    /// <summary>
    /// Notes whether this is a new player. A reply that contains only "status" means that the server doesn't know the
    /// player.
    /// </summary>
    private static void NoteNewInstall(Dictionary<string, string> lastUpdates)
    {
        bool isUnknown = lastUpdates.Count == 1;
        if (isUnknown && Player.Tutorials.completedTutorialsIds.Count > 0) return;
        Player.Settings.firstInstallTriggered = isUnknown;
        Player.Settings.Save();
    }

    /// <summary>
    /// Makes the game load records again that were missing on the disk, no matter how old the server's copies are.
    /// </summary>
    private static void ReloadLostRecords()
    {
        var lostBuckets = Array.FindAll(Buckets.All, HasLostRecords);
        foreach (var bucket in SaveSystem.WritesDisabled ? Buckets.All : lostBuckets) bucket.ForceReload();
        if (!SaveSystem.WritesDisabled && lostBuckets.Length > 0)
            new ErrorEvent("ForcePullSuspiciousLoad",
                "Dropped save blob detected on load; forcing affected bucket(s) re-pull from server", "SplashScreen",
                "SaveSystem dropped keys in WebServiceController.LoadLastUpdates").Send();
    }

    /// <summary>True if a record of this bucket couldn't be read at the start.</summary>
    private static bool HasLostRecords(Bucket bucket)
    {
        if (bucket == Buckets.Stash) return SaveSystem.WasSaveDropped(typeof(CurrenciesSave));
        if (bucket == Buckets.Settings)
            return SaveSystem.WasSaveDropped(typeof(MyPlayerSave))
                || SaveSystem.WasSaveDropped(typeof(PurchaseHistorySave))
                || SaveSystem.WasSaveDropped(typeof(WelcomePackSave));
        return bucket.Items().Any(item => SaveSystem.WasSaveDropped(bucket.FindRecord(item)?.GetType()));
    }

    /// <summary>
    /// Allows saving again if it was blocked because the save couldn't be read. The server has restored the records by
    /// now.
    /// </summary>
    private static void AllowSaving()
    {
        if (SaveSystem.TryReenableWritesAfterServerRestore()) SaveSystem.SaveAll(saveOnline: false);
    }

    // ---- the server has no records
    /// <summary>
    /// Sends all records, not only future changes, if the player has played without this server so far. New players
    /// have nothing to send, and data that the server has just deleted must stay deleted.
    /// </summary>
    private static void OnServerEmpty()
    {
        AllMarks.BelongToOtherAccount = false;  // the account has no copy that could replace these records
        if (Player.GetCurrentLevel() > 0 && Player.DeleteFlag != DeletedFlag) MarkEverythingUnsent();
    }

    /// <summary>Marks all buckets to be sent again, because the server has nothing of the player any more.</summary>
    private static void MarkEverythingUnsent()
    {
        foreach (var bucket in Buckets.All)
        {
            bucket.Timestamp = 0;
            bucket.Marks.OnServerDataLost(bucket.Items());
        }
    }

    // ---- The number of the last passed level is stored twice, so that a lost or outdated record can be detected. No
    // repair takes a passed level away.

    /// <summary>
    /// Checks the level record before the server's copy is loaded. If it doesn't fit its backup, the server's copy is
    /// loaded even if it seems to be old.
    /// </summary>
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
                progress.ForceReload();  // other records may be lost, too
            }
        }
        else if (progress.Timestamp != 0 && Player.Chapters.IsNotCorrect())
        {
            Log.Error($"Current chapter is not current{level}");
            Player.SetLevelAndChapter(level + 1, showUpgradeAnimation: false);
        }
        if (Math.Max(backup, level) > 0 && Player.Tutorials.completedTutorialsIds.Count == 0) progress.ForceReload();
    }

    /// <summary>
    /// Updates the backup of the last passed level, or repairs the level record if it has fallen behind that backup.
    /// Called when the server's copy was merged.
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
}
