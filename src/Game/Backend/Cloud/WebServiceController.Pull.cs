namespace Zimoweave;

// The server may know more of the player than this device: what is newer there is taken over. It is asked at the start,
// after an outage, and when the player comes back, since they may have been at another device.
public sealed partial class WebServiceController
{
    private bool isSyncing, isCovered, tutorialsSyncedFromDatabase;
    private Routine? look;
    /// <summary>Copies that wait to be taken over, and when they were written there: nothing is loaded twice.</summary>
    private readonly Dictionary<Bucket, (long? Time, Dictionary<string, string> Copy)> loaded = [];

    /// <summary>In this run the server has said when it last heard of each part of the player.</summary>
    public bool ServerPullCompleted { get; private set; }

    public Steps SyncFullPlayer()
    {
        (isSyncing, tutorialsSyncedFromDatabase) = (true, false);
        yield return Start(RunParallel(LoadLastUpdates(), SetupCountryCode(), LoadPlayerClusterData(),
            LoadPlayerSegmentationMonetization()));
        isSyncing = false;
        Steps[] others = tutorialsSyncedFromDatabase ? [] : [LoadPlayerTutorials()];
        yield return Start(RunParallel([.. others, LoadLotteryData()]));
    }

    /// <summary>The server has something newer than what is here.</summary>
    public bool IsBehind => !lockWebRequest && Array.Exists(Buckets.All, bucket => bucket.Marks.IsBehind);

    /// <summary>
    /// Who came back amid a level leaves it for the map. What another device has written comes behind the closed
    /// transition: the map would pay once more what was paid there.
    /// </summary>
    public Steps TakeNewsAlong()
    {
        isCovered = true;
        Request(LoadLastUpdates());
        yield return Wait.Until(() => !MayBringNews);
        isCovered = false;
    }

    /// <summary>Who asks while another look goes on waits for it. Had its news to wait, it begins anew.</summary>
    public Steps LoadLastUpdates()
    {
        if (news is News.Unknown or News.Here) Learn(News.Asked);
        if (look is not { Ended: false }) look = Start(Look());
        yield return look;
    }

    /// <summary>Brings what another device has written since this one's last push. Meanwhile nothing is sent.</summary>
    private Steps Look()
    {
        while (true)
        {
            Dictionary<string, string>? times = null;
            if (news != News.Silent) Learn(News.Asked);
            yield return Start(AskAnew(reply => times = reply));
            offlineMode |= times == null;                   // it asks again at the next screen
            if (times == null)
            {
                Learn(news == News.Silent || IsLate ? News.Silent : News.Unknown);
                KeepAsking();
                yield break;
            }
            Repair(times);
            Dictionary<Bucket, Dictionary<string, string>> copies = [];
            yield return Start(LoadNews(times, copies));
            if (copies.Count == 0 || IsTimeForNews)
            {
                if (copies.Count > 0) yield return Start(Replace(() => TakeOver(copies, times)));
                GoOn(times);
                yield break;
            }
            Learn(News.Here);
            yield return Wait.Until(() => IsTimeForNews || news != News.Here);      // they may have gone on there
        }
    }

    /// <summary>When was each part last written there, and has their data been deleted meanwhile?</summary>
    private Steps AskAnew(Action<Dictionary<string, string>> take)
    {
        var call = new WebCall("getLoadLastUpdates", ("id", Player.UniqueID));
        var deletion = isSyncing ? null : Start(CheckDataDeletion());                   // the start has asked before
        if (!isSyncing) yield return Wait.RealSeconds(.25f);        // a window that was just left still tells its last
        if (news == News.Asked) Learn(News.Asked);                  // from now on it has its seconds
        yield return Start(Send(call, Success(call, take)));
        if (deletion != null) yield return deletion;
    }

    /// <summary>What this device has lost counts as older than anything there.</summary>
    private void Repair(Dictionary<string, string> times)
    {
        NoteNewInstall(times);
        if (!ServerPullCompleted) ForgetWhatWasLost();          // later in a run it has come back already
        if (times.ContainsKey(Buckets.Progress.Name)) CheckLevels(Game.LastLevelCompleted, Player.GetCurrentLevel());
    }

    /// <summary>
    /// Loads each part that was written there later than from here. A copy that came from here, though nobody heard of
    /// it, is no news.
    /// </summary>
    private Steps LoadNews(Dictionary<string, string> times, Dictionary<Bucket, Dictionary<string, string>> copies)
    {
        foreach (var bucket in Buckets.All)
        {
            long time = ReadTime(times, bucket);
            bucket.Marks.IsBehind = time != 0 && time != bucket.Stamp;                      // clocks go back
            if (time == 0) bucket.Stamp = 0;                                                // nothing is there
        }
        Learn(News.Told);
        var behind = Array.FindAll(Buckets.All, bucket => bucket.Marks.IsBehind);
        yield return Wait.Until(() => !onTheWay.Overlaps(behind));
        foreach (var load in behind.Select(bucket =>
            Start(Load(bucket, copy => Sort(bucket, copy), ReadTime(times, bucket)))).ToArray()) yield return load;
        if (Marks.AreAnothers && copies.Count < behind.Length) copies.Clear();        // half an account is none

        void Sort(Bucket bucket, Dictionary<string, string> copy)
        {
            if (Marks.AreAnothers || !bucket.Marks.Knows(copy)) copies[bucket] = copy;
            else Settle(bucket, copy, ReadTime(times, bucket));
        }
    }

    private void TakeOver(Dictionary<Bucket, Dictionary<string, string>> copies, Dictionary<string, string> times)
    {
        using var hold = SaveSystem.Hold(this, "the server's copy");
        if (Marks.AreAnothers) Player.ClearPlayerSave();                    // and with it the marks
        var purse = Buckets.Stash;
        if (copies.TryGetValue(purse, out var amounts) && purse.Marks.AreForgotten(amounts)) OweEverything();
        foreach (var bucket in Buckets.All)
            if (copies.TryGetValue(bucket, out var copy)) Settle(bucket, copy, ReadTime(times, bucket));
        Player.LastPassedLevel = Player.GetCurrentLevel();
    }

    private void Settle(Bucket bucket, Dictionary<string, string> copy, long time)
    {
        int set = Player.Levels.timesSet;
        tutorialsSyncedFromDatabase |= copy.ContainsKey("tutorials");
        bucket.TakeOver(copy);
        loaded.Remove(bucket);
        (bucket.Stamp, bucket.Marks.IsBehind) = (time, false);
        if (bucket == Buckets.Progress) KeepLevels(isSet: Player.Levels.timesSet > set);
    }

    /// <summary>What was held back is sent now.</summary>
    private void GoOn(Dictionary<string, string> times)
    {
        if (!Array.Exists(Buckets.All, bucket => times.ContainsKey(bucket.Name))) IntroducePlayer();
        ServerPullCompleted = true;
        bool isDone = Array.TrueForAll(Buckets.All, IsInStep);
        offlineMode |= !isDone;
        if (isDone) ReleaseSaving();
        SendLeftovers();
        Game.SetSupportToolChanges(times);
        if (news == News.Told) Learn(News.Known);           // else the player has come back meanwhile
    }

    private static CloudMarks Marks => SaveSystem.GetData<CloudMarks>();

    private static long ReadTime(Dictionary<string, string> times, Bucket bucket)
    {
        if (!times.TryGetValue(bucket.Name, out string? text)) return 0;
        if (!long.TryParse(text, out long time)) Log.Error($"the server's time of {bucket.Name}: {text}");
        return time;
    }

    /// <summary>The start-up waits, unless the server had kept silent.</summary>
    private bool IsAwaited => isSyncing && ZimoSceneManager.Instance.IsActiveScene(Scenes.SplashScreen);

    /// <summary>Nothing of the records is to be seen: others take their place at once.</summary>
    private bool IsUnseen => IsAwaited || isCovered;

    /// <summary>Other records may take the place of these: now, or never on this screen.</summary>
    private bool IsTimeForNews => IsUnseen || ZimoSceneManager.Instance is { SceneChangeInProgress: false } scenes
        && !scenes.IsActiveScene(Scenes.SplashScreen)
        && (IsNew || Game.IsPlayersTurn || !scenes.IsActiveScene(Scenes.LevelSelect));

    /// <summary>Who has won no level yet waits for nothing: they have just come to a new device.</summary>
    private static bool IsNew => Player.GetCurrentLevel() == 0 && Buckets.Progress.Marks.IsBehind;

    /// <summary>
    /// While the start-up waits, other records come in place at once. Later they do between two visits of the map, when
    /// it is the player's turn there, and everything is started as it is at the beginning. Who is in a level plays on,
    /// and the next screen asks again.
    /// </summary>
    private Steps Replace(Action records)
    {
        var scenes = ZimoSceneManager.Instance;
        if (IsUnseen) records();
        if (isCovered) StartUp.BringUpToDate();
        if (IsUnseen || !IsNew && !scenes.IsActiveScene(Scenes.LevelSelect)) yield break;
        bool isDone = false;
        scenes.ChangeSceneWhenLoaded(Scenes.LevelSelect, covered: () =>
        {
            isDone = true;
            records();
            StartUp.BringUpToDate();
        });
        yield return Wait.Until(() => isDone);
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
        Marks.AreAnothers = false;                      // nobody else's would make room for nothing
        if (Player.GetCurrentLevel() > 0 && Player.DeleteFlag != Deleted) OweEverything();
    }

    /// <summary>The server has nothing of the player, whatever it has said before.</summary>
    private static void OweEverything()
    {
        foreach (var bucket in Buckets.All)
        {
            bucket.Stamp = 0;
            bucket.Marks.Owe(bucket.Items());
        }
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
    private static void ReleaseSaving()
    {
        if (SaveSystem.TryReenableWritesAfterServerRestore()) SaveSystem.SaveAll(saveOnline: false);
    }

    /// <summary>What was learnt on another device is known here, too, if nothing else is newer there.</summary>
    private Steps LoadPlayerTutorials()
    {
        var call = Buckets.Progress.LoadCall(Player.UniqueID ?? "") with
        {
            Locks = false, Called = "loadPlayerTutorials",
        };
        return Send(call, Success(call, reply =>
        {
            if (reply.TryGetValue("tutorials", out string? tutorials)) Player.Tutorials.FromDatabaseFormat(tutorials);
        }));
    }

    public Steps LoadPlayerSettings() => Refresh(Buckets.Settings);
    public Steps LoadPlayerEventData() => Refresh(Buckets.Events);
    public Steps LoadNonTimedEventsPlayerData() => Refresh(Buckets.NonTimedEvents);

    private Steps Refresh(Bucket bucket) => Load(bucket, bucket.TakeOver);

    /// <param name="time">When it was last written there, if that is known.</param>
    private Steps Load(Bucket bucket, Action<Dictionary<string, string>> take, long? time = null)
    {
        var call = bucket.LoadCall(Player.UniqueID ?? "");
        if (time != null && loaded.TryGetValue(bucket, out var last) && last.Time == time)
            Log.Guard(() => Take(last.Copy), call.Name);
        else yield return Start(Send(call, Success(call, reply => Take(bucket.Unpack(reply)))));

        void Take(Dictionary<string, string> copy)
        {
            loaded[bucket] = (time, copy);
            bucket.Marks.FindArrived(copy);
            take(copy);
        }
    }
}
