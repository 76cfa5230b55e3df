namespace Zimoweave;

/// <summary>New versions, and starting over.</summary>
public sealed partial class MyPlayer
{
    private static readonly Version firstThatGoesOn = new(10, 6);

    /// <summary>A new version made the player start over in this run; it may make good for what was lost.</summary>
    public bool justResetProgress { get; private set; }
    public int coinsBeforeReset { get; private set; }
    public int levelsBeforeReset { get; private set; }

    /// <summary>By the device's own clock.</summary>
    public DateTime InstallDateTime => new(Settings.installTimestamp);
    public double DaysSinceInstall => (Util.DateNow - InstallDateTime).TotalDays;
    public string? LastPlayedAppVersion
    {
        get => Settings.lastPlayedAppVersion;
        set => Set(ref Settings.lastPlayedAppVersion, value);
    }

    /// <summary>At the start: is this another version than the last time?</summary>
    public void CheckAppVersion()
    {
        if (DaysSinceInstall < 0)                                                   // the clock was wrong
        {
            Set(ref Settings.installTimestamp, Util.DateNow.Ticks);
            Server.Request(Server.SavePlayerSettings(nameof(Settings.installTimestamp)));
        }
        string? previous = LastPlayedAppVersion, current = Util.GetAppVersion;
        if (Version.TryParse(previous, out var before) && before < firstThatGoesOn && TCAccepted) AppUpdated();
        if (previous == current) return;
        LastPlayedAppVersion = current;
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
        (coinsBeforeReset, levelsBeforeReset) = (Currencies.Get(Consumable.Coin), Levels.currentLevel);
    }

    public void ClearResetStats() => (justResetProgress, coinsBeforeReset, levelsBeforeReset) = (false, 0, 0);

    /// <summary>Another account, or a new beginning: only who the player is and how they like the game stays.</summary>
    public void ClearPlayerSave()
    {
        new TutorialSave().Save();
        ClearPlayerSaveWithoutTutorial();
        Set(ref Settings.collectedDeepLinks, null);                                 // they pay once in each account
        LastProgressUpdate = LastStashUpdate = LastStatsUpdate = LastSettingsUpdate = 0;
        LastEventDataUpdate = LastNonTimedEventDataUpdate = LastLotteryUpdate = 0;
    }

    /// <summary>
    /// What a new beginning leaves: who the player is, what they have learned, what the servers announced, and what
    /// was paid for. The limits of films stay, too.
    /// </summary>
    private static readonly Type[] staying =
    [
        typeof(MyPlayerSave), typeof(TutorialSave), typeof(ForcedUpdateLocalData), typeof(ZimoEventConfigs),
        typeof(PurchasesSave), typeof(SteadyClock),
    ];

    public void ClearPlayerSaveWithoutTutorial()
    {
        foreach (var type in RecordNames.All.Select(RecordNames.TypeOf).Except(staying))
            if (!type!.IsSubclassOf(typeof(AdPlacementBase)))
                ((SaveData)Activator.CreateInstance(type)!).Save(saveOnline: false);
        Stats.Init();
        SaveSystem.GetData<SnapshotSave>().Init();
        LastPassedLevel = Game.LastLevelCompleted = 0;
        Currencies.InitializeEnergy();
    }
}
