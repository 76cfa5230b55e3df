namespace Zimoweave;

// Loads what is newer on the server than on this device. The server is asked at the start, after an outage, and when
// the player comes back, because they may have played on another device.
public sealed partial class WebServiceController
{
    private bool isSyncing, isBehindTransition, tutorialsSyncedFromDatabase;
    private Routine? pullRoutine;
    /// <summary>
    /// Copies that are loaded but not yet in use, with their timestamps on the server, so that nothing is loaded twice.
    /// </summary>
    private readonly Dictionary<Bucket, (long? Time, Dictionary<string, string> Copy)> loadedCopies = [];

    /// <summary>True once the server has told in this run when each bucket was last written.</summary>
    public bool ServerPullCompleted { get; private set; }

    public Steps SyncFullPlayer()
    {
        isSyncing = true;
        tutorialsSyncedFromDatabase = false;
        yield return Start(RunParallel(LoadLastUpdates(), SetupCountryCode(), LoadPlayerClusterData(),
            LoadPlayerSegmentationMonetization()));
        isSyncing = false;
        Steps[] others = tutorialsSyncedFromDatabase ? [] : [LoadPlayerTutorials()];
        yield return Start(RunParallel([.. others, LoadLotteryData()]));
    }

    /// <summary>True if the server has something newer than this device.</summary>
    public bool HasNewerData => !lockWebRequest && Array.Exists(Buckets.All, bucket => bucket.Marks.IsBehind);

    /// <summary>
    /// Loads data from another device behind the closed transition from a level to the map. Otherwise the map would pay
    /// rewards again that were already paid on the other device.
    /// </summary>
    public Steps PullBehindTransition()
    {
        isBehindTransition = true;
        Request(LoadLastUpdates());
        yield return Wait.Until(() => MayPay() == PayAnswer.Yes);
        isBehindTransition = false;
    }

    /// <summary>
    /// Starts a look for newer data, or waits for the one that is running. If that one has data waiting for the map, it
    /// asks the server again.
    /// </summary>
    public Steps LoadLastUpdates()
    {
        if (syncState is SyncState.Unknown or SyncState.Here) SetSyncState(SyncState.Asked);
        if (pullRoutine is not { Ended: false }) pullRoutine = Start(Pull());
        yield return pullRoutine;
    }

    /// <summary>Loads what another device has written since this one's last push. Nothing is sent meanwhile.</summary>
    private Steps Pull()
    {
        while (true)
        {
            Dictionary<string, string>? times = null;
            if (syncState != SyncState.Silent) SetSyncState(SyncState.Asked);
            yield return Start(RequestTimestamps(reply => times = reply));
            offlineMode |= times == null;                   // the next screen tries again
            if (times == null)
            {
                SetSyncState(syncState == SyncState.Silent || IsAnswerLate ? SyncState.Silent : SyncState.Unknown);
                StartRetrying();
                yield break;
            }
            CheckForLostRecords(times);
            Dictionary<Bucket, Dictionary<string, string>> copies = [];
            yield return Start(LoadNewerBuckets(times, copies));
            if (copies.Count == 0 || CanReplaceNow)
            {
                if (copies.Count > 0) yield return Start(ReplaceRecords(() => MergeCopies(copies, times)));
                FinishPull(times);
                yield break;
            }
            SetSyncState(SyncState.Here);
            // After this wait the loop asks again, because the other device may have written more.
            yield return Wait.Until(() => CanReplaceNow || syncState != SyncState.Here);
        }
    }

    /// <summary>
    /// Asks when each bucket was last written, and whether the player's data has been deleted meanwhile.
    /// </summary>
    private Steps RequestTimestamps(Action<Dictionary<string, string>> onReply)
    {
        var call = new WebCall("getLoadLastUpdates", ("id", Player.UniqueID));
        var deletion = isSyncing ? null : Start(CheckDataDeletion());  // the start-up has asked this already
        // lets another window, which the player has just left, send its last changes
        if (!isSyncing) yield return Wait.RealSeconds(.25f);
        if (syncState == SyncState.Asked) SetSyncState(SyncState.Asked);  // restarts the time limit for the answer
        yield return Start(Send(call, Success(call, onReply)));
        if (deletion != null) yield return deletion;
    }

    /// <summary>Makes sure that records which this device has lost count as older than the server's copies.</summary>
    private void CheckForLostRecords(Dictionary<string, string> times)
    {
        NoteNewInstall(times);
        if (!ServerPullCompleted) ReloadLostRecords();          // only the first time: later in a run they are back
        if (times.ContainsKey(Buckets.Progress.Name))
            CompareLevelBackup(Game.LastLevelCompleted, Player.GetCurrentLevel());
    }

    /// <summary>
    /// Loads each bucket whose timestamp on the server differs from the one known here. A copy that this device has
    /// sent itself, though the reply was lost, is no news.
    /// </summary>
    private Steps LoadNewerBuckets(Dictionary<string, string> times,
        Dictionary<Bucket, Dictionary<string, string>> copies)
    {
        foreach (var bucket in Buckets.All)
        {
            long time = ReadTime(times, bucket);
            // Every difference counts, not only a later time, because the server's clock may be set back.
            bucket.Marks.IsBehind = time != 0 && time != bucket.Timestamp;
            if (time == 0) bucket.Timestamp = 0;  // the server has no copy
        }
        SetSyncState(SyncState.Told);
        var behind = Array.FindAll(Buckets.All, bucket => bucket.Marks.IsBehind);
        yield return Wait.Until(() => !bucketsInFlight.Overlaps(behind));
        var loads = behind.Select(StartLoading).ToArray();                  // all at the same time
        foreach (var load in loads) yield return load;
        if (Marks.AreAnothers && copies.Count < behind.Length) copies.Clear();        // never use half an account

        Routine StartLoading(Bucket bucket) =>
            Start(Load(bucket, copy => Sort(bucket, copy), ReadTime(times, bucket)));

        void Sort(Bucket bucket, Dictionary<string, string> copy)
        {
            if (Marks.AreAnothers || !bucket.Marks.Knows(copy)) copies[bucket] = copy;
            else MergeCopy(bucket, copy, ReadTime(times, bucket));
        }
    }

    private void MergeCopies(Dictionary<Bucket, Dictionary<string, string>> copies, Dictionary<string, string> times)
    {
        using var hold = SaveSystem.DelaySaving(this, "the server's copy");
        if (Marks.AreAnothers) Player.ClearPlayerSave();                    // clears the marks, too
        var stash = Buckets.Stash;
        if (copies.TryGetValue(stash, out var amounts) && stash.Marks.IsLastPushMissing(amounts)) ResendEverything();
        foreach (var bucket in Buckets.All)
            if (copies.TryGetValue(bucket, out var copy)) MergeCopy(bucket, copy, ReadTime(times, bucket));
        Player.LastPassedLevel = Player.GetCurrentLevel();
    }

    private void MergeCopy(Bucket bucket, Dictionary<string, string> copy, long time)
    {
        int timesSetBefore = Player.Levels.timesSet;
        tutorialsSyncedFromDatabase |= copy.ContainsKey("tutorials");
        bucket.Merge(copy);
        loadedCopies.Remove(bucket);
        bucket.Timestamp = time;
        bucket.Marks.IsBehind = false;
        if (bucket == Buckets.Progress) UpdateLevelBackup(isSet: Player.Levels.timesSet > timesSetBefore);
    }

    /// <summary>Ends the look for newer data, and sends what was held back meanwhile.</summary>
    private void FinishPull(Dictionary<string, string> times)
    {
        if (!Array.Exists(Buckets.All, bucket => times.ContainsKey(bucket.Name))) SendNewPlayer();
        ServerPullCompleted = true;
        bool isDone = Array.TrueForAll(Buckets.All, IsSynced);
        offlineMode |= !isDone;
        if (isDone) AllowSaving();
        SendUnsent();
        Game.SetSupportToolChanges(times);
        // otherwise the player has come back again meanwhile
        if (syncState == SyncState.Told) SetSyncState(SyncState.Known);
    }

    private static CloudMarks Marks => SaveSystem.GetData<CloudMarks>();

    private static long ReadTime(Dictionary<string, string> times, Bucket bucket)
    {
        if (!times.TryGetValue(bucket.Name, out string? text)) return 0;
        if (!long.TryParse(text, out long time)) Log.Error($"the server's time of {bucket.Name}: {text}");
        return time;
    }

    /// <summary>
    /// True while the splash screen waits for the server. It stops waiting when the server takes too long.
    /// </summary>
    private bool IsSplashWaiting => isSyncing && ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen);

    /// <summary>
    /// True while the screen shows nothing of the player's records, so that they can be replaced at once.
    /// </summary>
    private bool AreRecordsHidden => IsSplashWaiting || isBehindTransition;

    /// <summary>
    /// True if <see cref="ReplaceRecords"/> can run without a wait: nothing shows the records, the map is at rest, or
    /// the player is on another screen, where the records stay until the next one.
    /// </summary>
    private bool CanReplaceNow
    {
        get
        {
            if (AreRecordsHidden) return true;
            var scenes = ZimoSceneManager.Instance;
            if (scenes.SceneChangeInProgress || scenes.IsActiveScene(Scenes.SplashScreen)) return false;
            return IsNewDevice || Game.IsPlayersTurn || !scenes.IsActiveScene(Scenes.LevelSelect);
        }
    }

    /// <summary>
    /// True for players who have passed no level here but have progress on the server. They have just come to a new
    /// device, so they needn't wait for the map.
    /// </summary>
    private static bool IsNewDevice => Player.GetCurrentLevel() == 0 && Buckets.Progress.Marks.IsBehind;

    /// <summary>
    /// Replaces the records with newer ones: at once while the start-up waits, later behind a transition that opens the
    /// map again and starts everything as at the beginning. Does nothing during a level; the next screen asks the
    /// server again.
    /// </summary>
    private Steps ReplaceRecords(Action records)
    {
        var scenes = ZimoSceneManager.Instance;
        if (AreRecordsHidden) records();
        if (isBehindTransition) StartUp.InitGameState();
        if (AreRecordsHidden || !IsNewDevice && !scenes.IsActiveScene(Scenes.LevelSelect)) yield break;
        bool isDone = false;
        scenes.ChangeSceneWhenLoaded(Scenes.LevelSelect, covered: () =>
        {
            isDone = true;
            records();
            StartUp.InitGameState();
        });
        yield return Wait.Until(() => isDone);
    }

    /// <summary>
    /// Notes whether this is a new player. A reply that contains only "status" means that the server doesn't know the
    /// player.
    /// </summary>
    private static void NoteNewInstall(Dictionary<string, string> stamps)
    {
        if (stamps.Count == 1 && Player.Tutorials.completedTutorialsIds.Count > 0) return;
        Player.Settings.firstInstallTriggered = stamps.Count == 1;
        Player.Settings.Save();
    }

    /// <summary>
    /// Sends all records, not only future changes, if the player has played without this server so far. New players
    /// have nothing to send, and data that the server has just deleted must stay deleted.
    /// </summary>
    private static void SendNewPlayer()
    {
        Marks.AreAnothers = false;                      // the account has no copy that could replace these records
        if (Player.GetCurrentLevel() > 0 && Player.DeleteFlag != DeletedFlag) ResendEverything();
    }

    /// <summary>Marks all buckets to be sent again, because the server has nothing of the player any more.</summary>
    private static void ResendEverything()
    {
        foreach (var bucket in Buckets.All)
        {
            bucket.Timestamp = 0;
            bucket.Marks.OnServerDataLost(bucket.Items());
        }
    }

    /// <summary>
    /// Makes the game load records again that were missing on the disk, no matter how old the server's copies are.
    /// </summary>
    private static void ReloadLostRecords()
    {
        bool wallet = SaveSystem.WasSaveDropped(typeof(CurrenciesSave));
        bool events = EventRecords.Kinds(timed: true).Concat(EventRecords.Kinds(timed: false))
            .Any(kind => SaveSystem.WasSaveDropped(RecordNames.TypeOf(kind)));
        foreach (var bucket in Buckets.All)
        {
            bool hasEvents = bucket == Buckets.Events || bucket == Buckets.NonTimedEvents;
            bool isLost = wallet && bucket == Buckets.Stash || events && hasEvents;
            if (isLost || SaveSystem.WritesDisabled) bucket.Forget();
        }
        if (!SaveSystem.WritesDisabled && (wallet || events))
            new ErrorEvent("ForcePullSuspiciousLoad",
                "Dropped save blob detected on load; forcing affected bucket(s) re-pull from server", "SplashScreen",
                "SaveSystem dropped keys in WebServiceController.LoadLastUpdates").Send();
    }

    /// <summary>
    /// Allows saving again if it was blocked because the save couldn't be read. The server has restored the records by
    /// now.
    /// </summary>
    private static void AllowSaving()
    {
        if (SaveSystem.TryReenableWritesAfterServerRestore()) SaveSystem.SaveAll(saveOnline: false);
    }

    /// <summary>
    /// Loads the tutorials that were completed on another device, if nothing else has brought them yet.
    /// </summary>
    private Steps LoadPlayerTutorials()
    {
        var call = Buckets.Progress.CreateLoadCall(Player.UniqueID ?? "") with
        {
            LocksOnFailure = false, LogName = "loadPlayerTutorials",
        };
        return Send(call, Success(call, reply =>
        {
            if (reply.TryGetValue("tutorials", out string? tutorials)) Player.Tutorials.FromDatabaseFormat(tutorials);
        }));
    }

    public Steps LoadPlayerSettings() => Refresh(Buckets.Settings);
    public Steps LoadPlayerEventData() => Refresh(Buckets.Events);
    public Steps LoadNonTimedEventsPlayerData() => Refresh(Buckets.NonTimedEvents);

    private Steps Refresh(Bucket bucket) => Load(bucket, bucket.Merge);

    /// <param name="time">When the server's copy was last written, if that is known.</param>
    private Steps Load(Bucket bucket, Action<Dictionary<string, string>> onLoaded, long? time = null)
    {
        var call = bucket.CreateLoadCall(Player.UniqueID ?? "");
        if (time != null && loadedCopies.TryGetValue(bucket, out var last) && last.Time == time)
            Log.Guard(() => Take(last.Copy), call.Name);
        else yield return Start(Send(call, Success(call, reply => Take(bucket.Unpack(reply)))));

        void Take(Dictionary<string, string> copy)
        {
            loadedCopies[bucket] = (time, copy);
            bucket.Marks.ResolveUnanswered(copy);
            onLoaded(copy);
        }
    }
}
