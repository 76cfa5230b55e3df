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
        Steps[] requests = tutorialsSyncedFromDatabase ? [] : [LoadPlayerTutorials()];
        yield return Start(RunParallel([.. requests, LoadLotteryData()]));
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
        if (syncState is SyncState.Unknown or SyncState.NewerDataWaiting) SetSyncState(SyncState.Asking);
        if (pullRoutine is not { Ended: false }) pullRoutine = Start(Pull());
        yield return pullRoutine;
    }

    /// <summary>Loads what another device has written since this one's last push. Nothing is sent meanwhile.</summary>
    private Steps Pull()
    {
        while (true)
        {
            Dictionary<string, string>? timestamps = null;
            if (syncState != SyncState.NoAnswer) SetSyncState(SyncState.Asking);
            yield return Start(RequestTimestamps(reply => timestamps = reply));
            offlineMode |= timestamps == null;                   // the next screen tries again
            if (timestamps == null)
            {
                SetSyncState(syncState == SyncState.NoAnswer || IsAnswerLate ? SyncState.NoAnswer : SyncState.Unknown);
                StartRetrying();
                yield break;
            }
            CheckForLostRecords(timestamps);
            Dictionary<Bucket, Dictionary<string, string>> newerCopies = [];
            yield return Start(LoadNewerBuckets(timestamps, newerCopies));
            if (newerCopies.Count == 0 || CanReplaceNow)
            {
                if (newerCopies.Count > 0) yield return Start(ReplaceRecords(() => MergeCopies(newerCopies, timestamps)));
                FinishPull(timestamps);
                yield break;
            }
            SetSyncState(SyncState.NewerDataWaiting);
            // After this wait the loop asks again, because the other device may have written more.
            yield return Wait.Until(() => CanReplaceNow || syncState != SyncState.NewerDataWaiting);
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
        if (syncState == SyncState.Asking) SetSyncState(SyncState.Asking);  // restarts the time limit for the answer
        yield return Start(Send(call, Success(call, onReply)));
        if (deletion != null) yield return deletion;
    }

    /// <summary>Makes sure that records which this device has lost count as older than the server's copies.</summary>
    private void CheckForLostRecords(Dictionary<string, string> timestamps)
    {
        NoteNewInstall(timestamps);
        if (!ServerPullCompleted) ReloadLostRecords();          // only the first time: later in a run they are back
        if (timestamps.ContainsKey(Buckets.Progress.Name))
            CompareLevelBackup(Game.LastLevelCompleted, Player.GetCurrentLevel());
    }

    /// <summary>
    /// Loads each bucket whose timestamp on the server differs from the one known here. A copy that this device has
    /// sent itself, though the reply was lost, is no news.
    /// </summary>
    private Steps LoadNewerBuckets(Dictionary<string, string> timestamps,
        Dictionary<Bucket, Dictionary<string, string>> newerCopies)
    {
        foreach (var bucket in Buckets.All)
        {
            long timestamp = GetTimestamp(timestamps, bucket);
            // Every difference counts, not only a later time, because the server's clock may be set back.
            bucket.Marks.IsBehind = timestamp != 0 && timestamp != bucket.Timestamp;
            if (timestamp == 0) bucket.Timestamp = 0;  // the server has no copy
        }
        SetSyncState(SyncState.Loading);
        var newerBuckets = Array.FindAll(Buckets.All, bucket => bucket.Marks.IsBehind);
        yield return Wait.Until(() => !bucketsInFlight.Overlaps(newerBuckets));
        var routines = newerBuckets.Select(StartLoading).ToArray();                  // all at the same time
        foreach (var routine in routines) yield return routine;
        if (Marks.AreAnothers && newerCopies.Count < newerBuckets.Length) newerCopies.Clear();        // never use half an account

        Routine StartLoading(Bucket bucket) =>
            Start(Load(bucket, copy => Sort(bucket, copy), GetTimestamp(timestamps, bucket)));

        void Sort(Bucket bucket, Dictionary<string, string> copy)
        {
            if (Marks.AreAnothers || !bucket.Marks.Knows(copy)) newerCopies[bucket] = copy;
            else MergeCopy(bucket, copy, GetTimestamp(timestamps, bucket));
        }
    }

    private void MergeCopies(Dictionary<Bucket, Dictionary<string, string>> newerCopies, Dictionary<string, string> timestamps)
    {
        using var hold = SaveSystem.DelaySaving(this, "the server's copy");
        if (Marks.AreAnothers) Player.ClearPlayerSave();                    // clears the marks, too
        var stash = Buckets.Stash;
        if (newerCopies.TryGetValue(stash, out var amounts) && stash.Marks.IsLastPushMissing(amounts)) ResendEverything();
        foreach (var bucket in Buckets.All)
            if (newerCopies.TryGetValue(bucket, out var copy)) MergeCopy(bucket, copy, GetTimestamp(timestamps, bucket));
        Player.LastPassedLevel = Player.GetCurrentLevel();
    }

    private void MergeCopy(Bucket bucket, Dictionary<string, string> copy, long timestamp)
    {
        int timesSetBefore = Player.Levels.timesSet;
        tutorialsSyncedFromDatabase |= copy.ContainsKey("tutorials");
        bucket.Merge(copy);
        loadedCopies.Remove(bucket);
        bucket.Timestamp = timestamp;
        bucket.Marks.IsBehind = false;
        if (bucket == Buckets.Progress) UpdateLevelBackup(isSet: Player.Levels.timesSet > timesSetBefore);
    }

    /// <summary>Ends the look for newer data, and sends what was held back meanwhile.</summary>
    private void FinishPull(Dictionary<string, string> timestamps)
    {
        if (!Array.Exists(Buckets.All, bucket => timestamps.ContainsKey(bucket.Name))) SendNewPlayer();
        ServerPullCompleted = true;
        bool isDone = Array.TrueForAll(Buckets.All, IsSynced);
        offlineMode |= !isDone;
        if (isDone) AllowSaving();
        SendUnsent();
        Game.SetSupportToolChanges(timestamps);
        // otherwise the player has come back again meanwhile
        if (syncState == SyncState.Loading) SetSyncState(SyncState.UpToDate);
    }

    private static CloudMarks Marks => SaveSystem.GetData<CloudMarks>();

    private static long GetTimestamp(Dictionary<string, string> timestamps, Bucket bucket)
    {
        if (!timestamps.TryGetValue(bucket.Name, out string? text)) return 0;
        if (!long.TryParse(text, out long timestamp)) Log.Error($"the server's time of {bucket.Name}: {text}");
        return timestamp;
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
    private Steps ReplaceRecords(Action replace)
    {
        var scenes = ZimoSceneManager.Instance;
        if (AreRecordsHidden) replace();
        if (isBehindTransition) StartUp.InitGameState();
        if (AreRecordsHidden || !IsNewDevice && !scenes.IsActiveScene(Scenes.LevelSelect)) yield break;
        bool isDone = false;
        scenes.ChangeSceneWhenLoaded(Scenes.LevelSelect, covered: () =>
        {
            isDone = true;
            replace();
            StartUp.InitGameState();
        });
        yield return Wait.Until(() => isDone);
    }

    /// <summary>
    /// Notes whether this is a new player. A reply that contains only "status" means that the server doesn't know the
    /// player.
    /// </summary>
    private static void NoteNewInstall(Dictionary<string, string> timestamps)
    {
        if (timestamps.Count == 1 && Player.Tutorials.completedTutorialsIds.Count > 0) return;
        Player.Settings.firstInstallTriggered = timestamps.Count == 1;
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
        bool isWalletLost = SaveSystem.WasSaveDropped(typeof(CurrenciesSave));
        bool areEventsLost = EventRecords.Kinds(timed: true).Concat(EventRecords.Kinds(timed: false))
            .Any(kind => SaveSystem.WasSaveDropped(RecordNames.TypeOf(kind)));
        foreach (var bucket in Buckets.All)
        {
            bool hasEvents = bucket == Buckets.Events || bucket == Buckets.NonTimedEvents;
            bool isLost = isWalletLost && bucket == Buckets.Stash || areEventsLost && hasEvents;
            if (isLost || SaveSystem.WritesDisabled) bucket.ForceReload();
        }
        if (!SaveSystem.WritesDisabled && (isWalletLost || areEventsLost))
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

    public Steps LoadPlayerSettings() => LoadAndMerge(Buckets.Settings);
    public Steps LoadPlayerEventData() => LoadAndMerge(Buckets.Events);
    public Steps LoadNonTimedEventsPlayerData() => LoadAndMerge(Buckets.NonTimedEvents);

    private Steps LoadAndMerge(Bucket bucket) => Load(bucket, bucket.Merge);

    /// <param name="timestamp">When the server's copy was last written, if that is known.</param>
    private Steps Load(Bucket bucket, Action<Dictionary<string, string>> onLoaded, long? timestamp = null)
    {
        var call = bucket.CreateLoadCall(Player.UniqueID ?? "");
        if (timestamp != null && loadedCopies.TryGetValue(bucket, out var cached) && cached.Time == timestamp)
            Log.Guard(() => Take(cached.Copy), call.Name);
        else yield return Start(Send(call, Success(call, reply => Take(bucket.Unpack(reply)))));

        void Take(Dictionary<string, string> copy)
        {
            loadedCopies[bucket] = (timestamp, copy);
            bucket.Marks.ResolveUnanswered(copy);
            onLoaded(copy);
        }
    }
}
