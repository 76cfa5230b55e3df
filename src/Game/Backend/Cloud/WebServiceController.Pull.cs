namespace Zimoweave;

// Loads what is newer on the server than on this device. This is called a pull. It is done at the start of the game,
// after an outage, and when the player comes back, because they may have played on another device.
public sealed partial class WebServiceController
{
    /// <summary>True while <see cref="SyncFullPlayer"/> runs for the first time.</summary>
    private bool isStartUpSync;
    private bool tutorialsSyncedFromDatabase;
    private Routine? pullRoutine;
    /// <summary>
    /// Copies that are loaded but not yet in use, with their timestamps on the server, so that nothing is loaded twice.
    /// </summary>
    private readonly Dictionary<Bucket, (long? Timestamp, Dictionary<string, string> Copy)> loadedCopies = [];

    private static CloudMarks AllMarks => SaveSystem.GetData<CloudMarks>();

    /// <summary>True once the server has told in this run when each bucket was last written.</summary>
    public bool ServerPullCompleted { get; private set; }

    /// <summary>True if the server has something newer than this device.</summary>
    public bool HasNewerData => !lockWebRequest && Array.Exists(Buckets.All, bucket => bucket.Marks.IsBehind);

    /// <summary>Loads everything about the player from the server. Called while the splash screen is shown.</summary>
    public Steps SyncFullPlayer()
    {
        isStartUpSync = true;
        tutorialsSyncedFromDatabase = false;
        yield return Start(RunParallel(LoadLastUpdates(), SetupCountryCode(), LoadPlayerClusterData(),
            LoadPlayerSegmentationMonetization()));
        isStartUpSync = false;
        Steps[] requests = tutorialsSyncedFromDatabase ? [] : [LoadPlayerTutorials()];
        yield return Start(RunParallel([.. requests, LoadLotteryData()]));
    }

    /// <summary>
    /// Starts a pull, or waits for the one that is running. If that one has data waiting for the map, it asks the
    /// server again.
    /// </summary>
    public Steps LoadLastUpdates()
    {
        // This also ends the wait of a running pull for the map.
        if (syncState is SyncState.Unknown or SyncState.NewerDataLoaded) SetSyncState(SyncState.Asking);
        if (!pullRoutine.IsRunning) pullRoutine = Start(Pull());
        yield return pullRoutine;
    }

    // ---- the way of a pull
    /// <summary>Loads what another device has written since this one's last push. Nothing is sent meanwhile.</summary>
    private Steps Pull()
    {
        while (true)
        {
            Dictionary<string, string>? lastUpdates = null;
            int confirmedBefore = confirmedChanges;
            // After a timeout the game goes on without an answer, so it doesn't wait for this one either.
            if (syncState != SyncState.NoAnswer) SetSyncState(SyncState.Asking);
            yield return Start(RequestLastUpdates(reply => lastUpdates = reply));
            if (lastUpdates == null)
            {
                OnPullFailed();
                yield break;
            }
            CheckForLostRecords(lastUpdates);
            Dictionary<Bucket, Dictionary<string, string>> newerCopies = [];
            yield return Start(LoadNewerBuckets(lastUpdates, newerCopies));
            if (newerCopies.Count > 0 && MustWaitForScreen)
            {
                SetSyncState(SyncState.NewerDataLoaded);
                yield return Wait.Until(() => !MustWaitForScreen || syncState != SyncState.NewerDataLoaded);
                continue;  // asks again, because the other device may have written more
            }
            // During a level this does nothing. The buckets stay behind the server, and the next screen asks again.
            if (newerCopies.Count > 0) yield return Start(ReplaceRecords(() => MergeCopies(newerCopies, lastUpdates)));
            FinishPull(lastUpdates, confirmedBefore);
            yield break;
        }
    }

    /// <summary>
    /// Asks when each bucket was last written, and whether the player's data has been deleted meanwhile.
    /// </summary>
    private Steps RequestLastUpdates(Action<Dictionary<string, string>> onReply)
    {
        var call = new WebCall("getLoadLastUpdates", ("id", Player.UniqueID));
        var deletion = isStartUpSync ? null : Start(CheckDataDeletion());  // the start-up has asked this already
        // Gives another window, which the player has just left, the time to send its last changes.
        if (!isStartUpSync) yield return Wait.RealSeconds(.25f);
        if (syncState == SyncState.Asking) SetSyncState(SyncState.Asking);  // restarts the time limit for the answer
        yield return Start(SendAndApply(call, onReply));
        if (deletion != null) yield return deletion;
    }

    private void OnPullFailed()
    {
        offlineMode = true;
        bool isServerSilent = syncState == SyncState.NoAnswer || IsAnswerLate;
        SetSyncState(isServerSilent ? SyncState.NoAnswer : SyncState.Unknown);
        StartRetrying();
    }

    /// <summary>
    /// Loads each bucket whose timestamp on the server differs from the one known here. A copy may turn out to be what
    /// this device itself has sent, if the reply was lost.
    /// </summary>
    /// <param name="newerCopies">Receives the copies that contain changes from another device.</param>
    private Steps LoadNewerBuckets(
        Dictionary<string, string> lastUpdates, Dictionary<Bucket, Dictionary<string, string>> newerCopies)
    {
        CompareTimestamps(lastUpdates);
        SetSyncState(SyncState.Loading);
        var newerBuckets = Array.FindAll(Buckets.All, bucket => bucket.Marks.IsBehind);
        yield return Wait.Until(() => !bucketsInFlight.Overlaps(newerBuckets));
        var routines = newerBuckets.Select(StartLoading).ToArray();  // all at the same time
        foreach (var routine in routines) yield return routine;
        bool isIncomplete = newerCopies.Count < newerBuckets.Length;
        if (AllMarks.BelongToOtherAccount && isIncomplete) newerCopies.Clear();  // never use half an account

        Routine StartLoading(Bucket bucket) =>
            Start(LoadBucket(bucket, copy => OnLoaded(bucket, copy), GetTimestamp(lastUpdates, bucket)));

        void OnLoaded(Bucket bucket, Dictionary<string, string> copy)
        {
            if (AllMarks.BelongToOtherAccount || !bucket.Marks.Knows(copy)) newerCopies[bucket] = copy;
            else MergeCopy(bucket, copy, GetTimestamp(lastUpdates, bucket));
        }
    }

    /// <summary>Finds out which buckets are newer on the server.</summary>
    private static void CompareTimestamps(Dictionary<string, string> lastUpdates)
    {
        foreach (var bucket in Buckets.All)
        {
            long timestamp = GetTimestamp(lastUpdates, bucket);
            // Every difference counts, not only a later time, because the server's clock may be set back.
            bucket.Marks.IsBehind = timestamp != 0 && timestamp != bucket.Timestamp;
            if (timestamp == 0) bucket.Timestamp = 0;  // the server has no copy
        }
    }

    private static long GetTimestamp(Dictionary<string, string> lastUpdates, Bucket bucket)
    {
        if (!lastUpdates.TryGetValue(bucket.Name, out string? text)) return 0;
        if (!long.TryParse(text, out long timestamp)) Log.Error($"the server's time of {bucket.Name}: {text}");
        return timestamp;
    }

    private void MergeCopies(
        Dictionary<Bucket, Dictionary<string, string>> newerCopies, Dictionary<string, string> lastUpdates)
    {
        using var hold = SaveSystem.DelaySaving(this, "the server's copy");
        if (AllMarks.BelongToOtherAccount) Player.ClearPlayerSave();  // clears the marks, too
        bool isLastPushMissing = newerCopies.TryGetValue(Buckets.Stash, out var amounts)
            && Buckets.Stash.Marks.IsLastPushMissing(amounts);
        // The server has lost amounts that this device still knows, so it gets everything again.
        if (isLastPushMissing) MarkEverythingUnsent();
        foreach (var bucket in Buckets.All)
            if (newerCopies.TryGetValue(bucket, out var copy))
                MergeCopy(bucket, copy, GetTimestamp(lastUpdates, bucket));
        // Progress from another device was shown there already.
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

    /// <summary>Ends the pull, and sends what was held back meanwhile.</summary>
    private void FinishPull(Dictionary<string, string> lastUpdates, int confirmedBefore)
    {
        if (!Array.Exists(Buckets.All, bucket => lastUpdates.ContainsKey(bucket.Name))) OnServerEmpty();
        ServerPullCompleted = true;
        bool isDone = Array.TrueForAll(Buckets.All, IsSynced);
        offlineMode |= !isDone;
        if (isDone) AllowSaving();
        SendUnsent();
        MakeSupportChanges(lastUpdates, confirmedBefore);  // the reply also contains the support team's changes
        // If the player has come back once more meanwhile, the state is Unknown, and the server is asked again.
        if (syncState == SyncState.Loading) SetSyncState(SyncState.UpToDate);
    }

    // ---- loading single buckets
    public Steps LoadPlayerSettings() => LoadAndMerge(Buckets.Settings);
    public Steps LoadPlayerEventData() => LoadAndMerge(Buckets.Events);
    public Steps LoadNonTimedEventsPlayerData() => LoadAndMerge(Buckets.NonTimedEvents);

    private Steps LoadAndMerge(Bucket bucket) => LoadBucket(bucket, bucket.Merge);

    /// <param name="timestamp">When the server's copy was last written, if that is known.</param>
    private Steps LoadBucket(Bucket bucket, Action<Dictionary<string, string>> onLoaded, long? timestamp = null)
    {
        var call = bucket.CreateLoadCall();
        if (timestamp != null && loadedCopies.TryGetValue(bucket, out var cached) && cached.Timestamp == timestamp)
            Log.Guard(() => UseCopy(cached.Copy), call.Name);
        else yield return Start(SendAndApply(call, reply => UseCopy(bucket.Unpack(reply))));

        void UseCopy(Dictionary<string, string> copy)
        {
            loadedCopies[bucket] = (timestamp, copy);
            bucket.Marks.ResolveUnanswered(copy);
            onLoaded(copy);
        }
    }

    /// <summary>
    /// Loads the tutorials that were completed on another device, if nothing else has brought them yet.
    /// </summary>
    private Steps LoadPlayerTutorials()
    {
        var call = Buckets.Progress.CreateLoadCall() with
        {
            LocksOnFailure = false, LogName = "loadPlayerTutorials",
        };
        return SendAndApply(call, reply =>
        {
            if (reply.TryGetValue("tutorials", out string? tutorials)) Player.Tutorials.FromDatabaseFormat(tutorials);
        });
    }
}
