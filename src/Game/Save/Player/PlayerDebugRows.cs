/*
 * Fills the debug pages with rows that show or copy the player's ids, delete progress, sign in, or
 * jump to a level. The jump is the only one with several steps: its row checks the number, lets
 * DebugSetLevels bring the records that depend on the level into line, aligns the newcomer's
 * rating, and then changes the scene. DebugSetLevels belongs to the player because it works on the
 * player's own records.
 */
namespace Zimoweave;

/// <summary>Test buttons for the player's identity and progress.</summary>
public sealed class PlayerDebugRows : DebugRows
{
    public override void Fill(DebugPages pages)
    {
        pages.Sections.Number(3, "Unlock level", level =>
        {
            // Zero or a negative number throws here, before any record is touched.
            ArgumentOutOfRangeException.ThrowIfNegativeOrZero(level);
            Player.DebugSetLevels(level);
            EloSystemController.Instance.DebugAlignNewcomerToLevel(level);
            ZimoSceneManager.Instance.ChangeSceneWhenLoaded(Scenes.SplashScreen);
        }, ignores: IsEmpty);
        pages.Utility.Button(10, "Log IDs", () => DebugTool.Instance.ShowDebugPopup("IDs",
            $"DeviceID: {Player.deviceID}\nPlatformID: {Player.PlatformID}\nUniqueID: {Player.UniqueID}"));
        pages.Utility.Button(17, "LastAppVersion", () => Log.Error($"{Player.LastPlayedAppVersion}"));
        pages.Dev.Button(41, "Copy IDs", () => App.Current.Clipboard.Text =
            $"UniqueID: {Player.UniqueID} \nDeviceID: {Player.deviceID} \nPlatformID: {Player.PlatformID}");
        pages.Dev.Button(78, "Delete Progress", () =>
            WebServiceController.Instance.Request(WebServiceController.Instance.DeleteAllProgress()));
        pages.Dev.Button(82, "Sign In", () => AccountManager.Instance.Login());
        // Shows the id kept in the preferences beside the player's own, so that a difference
        // between them can be seen.
        pages.Dev.Button(83, "PlatformID", () => DebugTool.Instance.ShowDebugPopup("PlatformID",
            $"PlayerPrefs: {Preferences.Current.GetString("AppleUserId")} \nPlayerInfo: {Player.PlatformID}"));
    }
}

// Methods for test buttons.
public sealed partial class MyPlayer
{
    /// <summary>Makes this the next level. Tutorials of earlier levels count as completed.</summary>
    public void DebugSetLevels(int maxLevel)
    {
        // The running event is ended while its old record is still there; the next line then saves
        // a new one over it.
        if (ChampionsLotteryController.Instance.isEventActive) ChampionsLotteryController.Instance.KillEvent();
        new ChampionsLotteryPlayerData().Save();
        SetLevelAndChapter(maxLevel, showUpgradeAnimation: false);
        // The comparison is strict: at exactly the required level nothing is marked, one level
        // above it is.
        if (HotStreakController.RequiredLevel < maxLevel) HotStreakController.Instance.MarkEncountered();
        Tutorials.MarkTutorialsCompletedUpToLevel(maxLevel);
        DailyQuests.Init();
        // Reads the level back from the record, so it has to come after SetLevelAndChapter.
        Game.LastLevelCompleted = Levels.currentLevel;
        LastPassedLevel = 0;
        Server.Upload(Levels, Chapters, Tutorials);
    }
}
