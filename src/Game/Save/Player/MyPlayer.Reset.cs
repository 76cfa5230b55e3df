namespace Zimoweave;

/// <summary>Handles new versions of the app, and deletes progress for a new beginning.</summary>
public sealed partial class MyPlayer
{
    /// <summary>Players of earlier versions start over.</summary>
    private static readonly Version firstCompatibleVersion = new(10, 6);
    /// <summary>
    /// The records that a new beginning keeps: the player's identity, completed tutorials, what the servers announced,
    /// and purchases. The limits for adverts stay, too.
    /// </summary>
    private static readonly Type[] keptOnReset =
    [
        typeof(MyPlayerSave), typeof(TutorialSave), typeof(ForcedUpdateLocalData), typeof(ZimoEventConfigs),
        typeof(PurchasesSave), typeof(SteadyClock),
    ];

    /// <summary>
    /// True if a new version made the player start over in this run. The player may then get something for what was
    /// lost.
    /// </summary>
    public bool justResetProgress { get; private set; }
    public int coinsBeforeReset { get; private set; }
    public int levelsBeforeReset { get; private set; }

    /// <summary>The time of the installation, by the device's clock.</summary>
    public DateTime InstallDateTime => new(Settings.installTimestamp);
    public double DaysSinceInstall => (Util.DateNow - InstallDateTime).TotalDays;
    public string? LastPlayedAppVersion
    {
        get => Settings.lastPlayedAppVersion;
        set => Set(ref Settings.lastPlayedAppVersion, value);
    }

    /// <summary>Called at the start. Handles a version that differs from the one of the last run.</summary>
    public void CheckAppVersion()
    {
        if (DaysSinceInstall < 0)  // the device's clock was wrong
        {
            Set(ref Settings.installTimestamp, Util.DateNow.Ticks);
            Server.Request(Server.SavePlayerSettings(nameof(Settings.installTimestamp)));
        }
        string? previous = LastPlayedAppVersion;
        bool isTooOld = Version.TryParse(previous, out var version) && version < firstCompatibleVersion;
        if (isTooOld && TCAccepted) AppUpdated();
        if (previous == Util.GetAppVersion) return;
        LastPlayedAppVersion = Util.GetAppVersion;
        Set(ref Settings.newAppVersionInstalled, true);
        Server.Request(Server.SavePlayerSettings(nameof(Settings.lastPlayedAppVersion)));
    }

    private void AppUpdated()
    {
        SetupResetStats();
        ClearPlayerSaveWithoutTutorial();
        Set(ref Settings.tcaccepted, true);
    }

    private void SetupResetStats()
    {
        justResetProgress = true;
        coinsBeforeReset = Currencies.Get(Consumable.Coin);
        levelsBeforeReset = Levels.currentLevel;
    }

    public void ClearResetStats()
    {
        justResetProgress = false;
        coinsBeforeReset = 0;
        levelsBeforeReset = 0;
    }

    /// <summary>
    /// Deletes the player's progress, with all completed tutorials, for another account. Only the records in
    /// <see cref="keptOnReset"/> and the limits for adverts stay.
    /// </summary>
    public void ClearPlayerSave()
    {
        new TutorialSave().Save();
        ClearPlayerSaveWithoutTutorial();
        Set(ref Settings.collectedDeepLinks, null);  // each link pays once per account
        LastProgressUpdate = LastStashUpdate = LastStatsUpdate = LastSettingsUpdate = 0;
        LastEventDataUpdate = LastNonTimedEventDataUpdate = LastLotteryUpdate = 0;
    }

    /// <summary>Like <see cref="ClearPlayerSave"/>, but the completed tutorials stay.</summary>
    public void ClearPlayerSaveWithoutTutorial()
    {
        foreach (var type in RecordNames.All.Select(RecordNames.TypeOf).Except(keptOnReset))
        {
            if (type!.IsSubclassOf(typeof(AdPlacementBase))) continue;
            var emptyRecord = (SaveData)Activator.CreateInstance(type)!;
            emptyRecord.Save(saveOnline: false);
        }
        Stats.Init();
        SaveSystem.GetData<SnapshotSave>().Init();
        LastPassedLevel = Game.LastLevelCompleted = 0;
        Currencies.InitializeEnergy();
    }
}
