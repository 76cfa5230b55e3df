namespace Zimoweave;

// Sends changes of the player's records to the server. First the changed items are marked as unsent. At the end of the
// frame, after the records were saved on this device, all unsent items of a bucket are sent in one call, a push.
public sealed partial class WebServiceController
{
    /// <summary>A call that sends a bucket. Everyone who waits for its end shares this object.</summary>
    private sealed class Push
    {
        public bool HasEnded, Succeeded;
    }

    /// <summary>The pushes that begin as soon as possible.</summary>
    private readonly Dictionary<Bucket, Push> waitingPushes = [];
    private readonly HashSet<Bucket> bucketsInFlight = [];
    /// <summary>The server's timestamps in its last refusal of a push.</summary>
    private string lastRefusal = "";

    /// <summary>Sends changed records to the server, together with all others that change in this frame.</summary>
    public void Upload(params SaveData[] records)
    {
        foreach (var record in records) Request(SendRecord(record));
    }

    /// <summary>Sends a record. Ends when the server has accepted it or the attempt has failed.</summary>
    public Steps SendRecord(SaveData record)
    {
        var (bucket, item) = Buckets.Locate(record);
        return SendItems(bucket, item);
    }

    /// <summary>Sends one currency or booster, or the whole wallet for None.</summary>
    public Steps SavePlayerStash(Consumable consumable = Consumable.None) => SendItems(Buckets.Stash, $"{consumable}");

    /// <summary>Sends settings, given by the names of their fields.</summary>
    public Steps SavePlayerSettings(params string[] settings) => SendItems(Buckets.Settings, settings);

    /// <summary>Sends all settings. Done once for each version of the app.</summary>
    public Steps SyncAllPlayerSettings()
    {
        yield return Start(SavePlayerSettings([.. Player.Settings.DatabaseItems]));
        if (Buckets.Settings.Marks.Unsent.Count > 0) yield break;
        Player.Settings.settingsSyncedVersion = Util.GetAppVersion;
        Player.Settings.Save();
    }

    /// <summary>Sends the records of live events of the given kinds, or all of them without an argument.</summary>
    public Steps SavePlayerEventData(params string[] kinds) => SendEventRecords(Buckets.Events, kinds);
    public Steps SavePlayerNonTimedEventData(params string[] kinds) => SendEventRecords(Buckets.NonTimedEvents, kinds);

    private Steps SendEventRecords(Bucket bucket, string[] kinds) =>
        SendItems(bucket, kinds.Length > 0 ? kinds : [.. bucket.Items()]);

    /// <summary>
    /// Sends what otherwise waits for the next level: quests and achievements that were counted on the map, and a lost
    /// streak. Called when the player leaves, because they may play the next level on another device.
    /// </summary>
    private void SendMapProgress()
    {
        SendChanges(Buckets.Stats, "quests", "achievements");
        SendChanges(Buckets.Progress, "levels");

        void SendChanges(Bucket bucket, params string[] items)
        {
            string[] changedItems = [.. items.Where(item => !bucket.Marks.IsAccepted(bucket.GetTexts([item])))];
            if (changedItems.Length > 0) Request(SendItems(bucket, changedItems));
        }
    }

    /// <summary>Sends what an earlier run or an outage has left unsent.</summary>
    private void SendUnsent()
    {
        foreach (var bucket in Buckets.All)
            if (bucket.Marks.Unsent.Count > 0) QueuePush(bucket);
    }

    // ---- the way of a push
    /// <summary>
    /// Marks items as changed and waits until they are sent. That happens after they have been saved, together with
    /// everything else in the bucket that has changed by then. If the server knew of a payment before the disk did, a
    /// crash could bring back half of the payment.
    /// </summary>
    private Steps SendItems(Bucket bucket, params string[] items)
    {
        if (!HasServer) yield break;
        bucket.Marks.MarkUnsent(items);
        var push = QueuePush(bucket);
        while (!push.HasEnded) yield return null;
    }

    private Push QueuePush(Bucket bucket)
    {
        if (waitingPushes.TryGetValue(bucket, out var push)) return push;
        push = new Push();
        waitingPushes[bucket] = push;
        return push;
    }

    /// <summary>
    /// Sends one waiting bucket at the end of the frame, after the records were saved. It is only one, to keep each
    /// frame short, and a bucket has only one call at a time.
    /// </summary>
    private void SendWaiting()
    {
        if (waitingPushes.Count == 0 || SaveSystem.HasUnsaved) return;
        // The built-in server writes to the same disk, so a slow one may catch up first. A server on the network never
        // waits for that: while the player plays, it may never happen, and another device needs the data.
        if (ExternalServices.Instance.Line != null && Preferences.Current.IsBehind) return;
        var bucket = waitingPushes.Keys.FirstOrDefault(candidate => !bucketsInFlight.Contains(candidate));
        if (bucket == null) return;
        waitingPushes.Remove(bucket, out var push);
        Start(SendPush(bucket, push!));
    }

    /// <summary>Sends all unsent items of a bucket. If that isn't possible now, they stay unsent.</summary>
    private Steps SendPush(Bucket bucket, Push push)
    {
        var items = bucket.Marks.Unsent.ToDictionary();
        var texts = bucket.GetTextsToSend(items.Keys);
        double sendTime = App.Current.TotalTime;
        bool isOnlyAdEarnings = items.Keys.ToArray() is ["firstRewardedEcpm"];
        var call = bucket.CreateSaveCall(texts) with
        {
            LocksOnFailure = !isOnlyAdEarnings,  // no other call has to wait because of this value
            LogsBadReply = bucket == Buckets.Events, OnLost = bucket.Marks.OnPushLost,
        };
        // The server may have these settings already, for example when a new version of the app sends all of them.
        if (bucket == Buckets.Settings && bucket.Marks.IsAccepted(texts)) Accept(timestamp: null);
        else if (CanPush(bucket) && CheckCanSend(call))
        {
            bucketsInFlight.Add(bucket);
            bucket.Marks.OnPushSent(texts, bucket.FindRecord);
            SaveSystem.WriteFlagged();  // after a kill, the next start must recognise this push as its own
            foreach (string title in GetLogTitles(bucket, items.Keys)) LogDebug(title + " SAVE");
            yield return Start(SendAndApply(call, reply => Accept(ReadTimestamp(reply))));
            bucketsInFlight.Remove(bucket);
            // If a pull is running, nothing has to be tried again: it sends everything unsent at its end.
            offlineMode |= !push.Succeeded && !pullRoutine.IsRunning;
        }
        push.HasEnded = true;

        void Accept(long? timestamp)
        {
            push.Succeeded = true;
            bucket.OnPushAccepted(texts, items, timestamp);
            // The time in the reply is old if the computer has slept meanwhile.
            bool isFresh = App.Current.TotalTime < sendTime + 60;
            if (isFresh && timestamp is { } ticks) Player.UpdateServerTime(new(ticks, DateTimeKind.Utc));
        }
    }

    /// <summary>
    /// True if the bucket may be sent now. Otherwise it stays marked as unsent, and is sent when the server has told
    /// what it has.
    /// </summary>
    private bool CanPush(Bucket bucket) =>
        !IsAway                                 // the player may be at another device now
        && IsSynced(bucket)                     // another device may have written something newer
        && !AllMarks.BelongToOtherAccount       // these records must not get into this account
        && Player.DeleteFlag != DeletedFlag     // deleted data stays deleted until the player plays on
        && !SaveSystem.WritesDisabled;          // the save couldn't be read, so most records are missing here

    private static long? ReadTimestamp(Dictionary<string, string> reply)
    {
        if (!long.TryParse(reply.GetValueOrDefault("lastUpdate"), out long ticks)) return null;
        return ticks > 0 && ticks < MyPlayer.MaxServerTime.Ticks ? ticks : null;
    }

    /// <summary>
    /// Called when the server has refused a push because its copy is newer: another device has written, or the same
    /// call arrived twice. Loads the newer data first and then sends what is unsent. If the last call was refused with
    /// the same timestamps, nothing is loaded now, and the next screen tries again.
    /// </summary>
    private void OnPushOutdated(WebCall call, Dictionary<string, string> lastUpdates)
    {
        string refusal = string.Join(' ', lastUpdates.Values);
        bool isRepeated = refusal == lastRefusal;
        lastRefusal = refusal;
        bool isAnyNewer = Array.Exists(Buckets.All, bucket => GetTimestamp(lastUpdates, bucket) != bucket.Timestamp);
        // If the server's copy is the one that this device knows, the push can't have arrived before. It is forgotten.
        if (!isAnyNewer) call.OnLost?.Invoke();
        else if (!isRepeated) Request(LoadLastUpdates(), Game.ShowDueInteractions);
    }

    /// <summary>Returns the names of what a call carries, for the log.</summary>
    private static IEnumerable<string> GetLogTitles(Bucket bucket, IEnumerable<string> items)
    {
        if (bucket == Buckets.Stash) return items.Select(item => $"STASH [{item}]");
        if (bucket == Buckets.Settings) return items.Select(item => item switch
        {
            "welcomePackSave" => "WelcomePack", "messageDataSave" => "MessageDATA", _ => "SETTINGS",
        }).Distinct();
        return bucket.PackedKey != null ? [] : items.Select(item => item switch
        {
            "dailyPrize" => "PRIZE", "cosmeticsSave" => "COSMETICS", "dailyMaxWinStreaks" => "WINSTREAK",
            _ => item.ToUpperInvariant(),
        });
    }
}
