namespace Zimoweave;

// At the start the server may know more of the player than this device: what is newer there is taken over.
public sealed partial class WebServiceController
{
    private bool pullReportedFailure, tutorialsSyncedFromDatabase;

    /// <summary>In this run the server has said when it last heard of each part of the player.</summary>
    public bool ServerPullCompleted { get; private set; }

    public Steps SyncFullPlayer()
    {
        tutorialsSyncedFromDatabase = false;
        yield return Start(RunParallel(LoadLastUpdates(), SetupCountryCode(), LoadPlayerClusterData(),
            LoadPlayerSegmentationMonetization()));
        Steps[] others = tutorialsSyncedFromDatabase ? [] : [LoadPlayerTutorials()];
        yield return Start(RunParallel([.. others, LoadLotteryData()]));
    }

    /// <summary>
    /// Asks when each part was last written there. What another device has written since this one's last push is
    /// newer, and takes the place of what is here; everything else stays.
    /// </summary>
    public Steps LoadLastUpdates()
    {
        var call = new WebCall("getLoadLastUpdates", ("id", Player.UniqueID));
        Dictionary<string, string>? stamps = null;
        yield return Start(Send(call, Success(call, reply => stamps = reply)));
        offlineMode |= stamps == null;                  // it asks again at the next screen
        if (stamps == null) yield break;
        NoteNewInstall(stamps);
        if (!ServerPullCompleted) ForgetWhatWasLost();          // later in a run it has come back already
        pullReportedFailure = false;
        foreach (var bucket in Buckets.All)
        {
            bucket.Marks.IsBehind = false;
            if (!stamps.TryGetValue(bucket.Name, out string? text)) continue;
            if (!long.TryParse(text, out long stamp)) Log.Error($"the server's time of {bucket.Name}: {text}");
            else if (bucket == Buckets.Progress) yield return Start(LoadNewerProgress(stamp));
            else if (stamp > bucket.Stamp) yield return Start(Load(bucket, stamp));
        }
        if (!Array.Exists(Buckets.All, bucket => stamps.ContainsKey(bucket.Name))) IntroducePlayer();
        ServerPullCompleted = true;
        offlineMode |= pullReportedFailure;
        ReleaseSaving();
        SendLeftovers();
        Game.SetSupportToolChanges(stamps);
    }

    /// <summary>Only "status": the server has never heard of this player.</summary>
    private static void NoteNewInstall(Dictionary<string, string> stamps)
    {
        if (stamps.Count == 1 && Player.Tutorials.completedTutorialsIds.Count > 0) return;
        Player.Settings.firstInstallTriggered = stamps.Count == 1;
        Player.Settings.Save();
    }

    /// <summary>
    /// Who has played without this server brings everything along, not only what changes from now on. A new player has
    /// nothing to tell, and what the server has just deleted stays deleted.
    /// </summary>
    private static void IntroducePlayer()
    {
        if (Player.GetCurrentLevel() == 0 || Player.DeleteFlag == 2) return;
        foreach (var bucket in Buckets.All) bucket.Marks.Changed(bucket.Items());
    }

    /// <summary>Records that the disk has lost come back from the server, however old they are there.</summary>
    private static void ForgetWhatWasLost()
    {
        bool wallet = SaveSystem.WasSaveDropped(typeof(CurrenciesSave));
        bool events = EventRecords.Kinds(timed: true).Concat(EventRecords.Kinds(timed: false))
            .Any(kind => SaveSystem.WasSaveDropped(RecordNames.TypeOf(kind)));
        foreach (var bucket in Buckets.All)
            if (SaveSystem.WritesDisabled || wallet && bucket == Buckets.Stash
                || events && (bucket == Buckets.Events || bucket == Buckets.NonTimedEvents)) bucket.Forget();
        if (!SaveSystem.WritesDisabled && (wallet || events))
            new ErrorEvent("ForcePullSuspiciousLoad",
                "Dropped save blob detected on load; forcing affected bucket(s) re-pull from server", "SplashScreen",
                "SaveSystem dropped keys in WebServiceController.LoadLastUpdates").Send();
    }

    /// <summary>The disk had lost its save: now that all has come back, it is written again.</summary>
    private void ReleaseSaving()
    {
        if (lockWebRequest || offlineMode || pullReportedFailure) return;
        if (SaveSystem.TryReenableWritesAfterServerRestore()) SaveSystem.SaveAll(saveOnline: false);
    }

    /// <summary>What was learnt on another device is known here, too, if nothing else is newer there.</summary>
    private Steps LoadPlayerTutorials()
    {
        var call = Buckets.Progress.LoadCall(Player.UniqueID ?? "") with { Locks = false };
        return Send(call, Success(call, reply =>
        {
            if (reply.TryGetValue("tutorials", out string? tutorials)) Player.Tutorials.FromDatabaseFormat(tutorials);
        }));
    }

    public Steps LoadPlayerSettings() => Load(Buckets.Settings);
    public Steps LoadPlayerEventData() => Load(Buckets.Events);
    public Steps LoadNonTimedEventsPlayerData() => Load(Buckets.NonTimedEvents);

    /// <summary>
    /// Takes over a part of the player. Without a look at its time, what this device hasn't sent yet would be lost:
    /// then it stays.
    /// </summary>
    /// <param name="stamp">When it was written there, after the last push from here.</param>
    private Steps Load(Bucket bucket, long? stamp = null)
    {
        var marks = bucket.Marks;
        if (stamp == null && marks.Unsent.Count > 0) yield break;
        marks.IsBehind |= stamp != null;
        var call = bucket.LoadCall(Player.UniqueID ?? "");
        yield return Start(Send(call, Success(call, reply =>
        {
            var texts = bucket.Unpack(reply);
            if (!marks.Knows(texts))
            {
                bucket.Read(texts);
                hasTakenOver = true;
                tutorialsSyncedFromDatabase |= texts.ContainsKey("tutorials");
                marks.Loaded(texts);
            }
            else if (stamp is { } time) bucket.Stamp = time;        // it came from here, though nobody heard of it
            marks.IsBehind = false;
        })));
        pullReportedFailure |= marks.IsBehind;
    }
}
