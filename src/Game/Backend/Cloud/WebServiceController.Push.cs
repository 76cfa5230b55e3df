namespace Zimoweave;

// Whatever changes of the player goes to the server, too.
public sealed partial class WebServiceController
{
    /// <summary>One call with a part of the player, and all who wait for its end.</summary>
    private sealed class Push
    {
        public bool IsOver, Succeeded;
    }

    private readonly Dictionary<Bucket, Push> waiting = [];
    private readonly HashSet<Bucket> onTheWay = [];

    /// <summary>What is held back stays unsent, and goes out when the server has told what it has.</summary>
    private bool MayPush(Bucket bucket) =>
        !IsAway                                 // the player may be at another device now
        && IsInStep(bucket)                     // or has been there
        && !Marks.AreAnothers                   // the records are still those of another account
        && Player.DeleteFlag != Deleted         // what was deleted stays so until the player plays on
        && !SaveSystem.WritesDisabled;          // the disk couldn't be read: little is left here

    /// <summary>Records have changed: they are sent with all others of the frame.</summary>
    public void Changed(params SaveData[] records)
    {
        foreach (var record in records) Request(Save(record));
    }

    /// <summary>Ends when the server has heard of it, or can't.</summary>
    public Steps Save(SaveData record)
    {
        var (bucket, item) = Buckets.PlaceOf(record);
        return Save(bucket, item);
    }

    /// <summary>One thing that the player holds; for none, all of them.</summary>
    public Steps SavePlayerStash(Consumable consumable = Consumable.None) => Save(Buckets.Stash, $"{consumable}");

    /// <summary>Settings by the names of their fields.</summary>
    public Steps SavePlayerSettings(params string[] settings) => Save(Buckets.Settings, settings);

    /// <summary>Once for each version of the app.</summary>
    public Steps SyncAllPlayerSettings()
    {
        yield return Start(SavePlayerSettings([.. Player.Settings.DatabaseItems]));
        if (Buckets.Settings.Marks.Unsent.Count > 0) yield break;
        Player.Settings.settingsSyncedVersion = Util.GetAppVersion;
        Player.Settings.Save();
    }

    /// <summary>Records of live events by kind; without one, all of them.</summary>
    public Steps SavePlayerEventData(params string[] kinds) => SaveRecords(Buckets.Events, kinds);
    public Steps SavePlayerNonTimedEventData(params string[] kinds) => SaveRecords(Buckets.NonTimedEvents, kinds);

    private Steps SaveRecords(Bucket bucket, string[] kinds) =>
        Save(bucket, kinds.Length > 0 ? kinds : [.. bucket.Items()]);

    /// <summary>
    /// Has items sent as they are when they are on their way to the disk, together with all of the bucket that change
    /// until then: a server that knows of a payment before the disk does would bring back half of it after a crash.
    /// </summary>
    private Steps Save(Bucket bucket, params string[] items)
    {
        if (!HasServer) yield break;
        bucket.Marks.Changed(items);
        var push = Next(bucket);
        while (!push.IsOver) yield return null;
    }

    /// <summary>
    /// What quests and achievements count on the map, and a lost streak, are sent with the next level. Who leaves may
    /// play that elsewhere.
    /// </summary>
    private void TellCounts()
    {
        Tell(Buckets.Stats, "quests", "achievements");
        Tell(Buckets.Progress, "levels");

        void Tell(Bucket bucket, params string[] items)
        {
            string[] news = [.. items.Where(item => !bucket.Marks.Has(bucket.Texts([item])))];
            if (news.Length > 0) Request(Save(bucket, news));
        }
    }

    private Push Next(Bucket bucket) => waiting.TryGetValue(bucket, out var push) ? push : waiting[bucket] = new();

    /// <summary>
    /// At the end of each frame, after the records were saved: one bucket, so that no frame has much to do. Each has
    /// one call at a time.
    /// </summary>
    private void SendWaiting()
    {
        if (waiting.Count == 0 || SaveSystem.HasUnsaved) return;
        if (waiting.Keys.FirstOrDefault(one => !onTheWay.Contains(one)) is not { } bucket) return;
        waiting.Remove(bucket, out var push);
        Start(Send(bucket, push!));
    }

    private Steps Send(Bucket bucket, Push push)
    {
        var items = bucket.Marks.Unsent.ToDictionary();
        var texts = bucket.TextsToSend(items.Keys);
        double asked = 0;
        var call = bucket.SaveCall(Player.UniqueID ?? "", texts) with
        {
            Locks = items.Keys.ToArray() is not ["firstRewardedEcpm"], IsQuoted = bucket == Buckets.Events,
            Lost = bucket.Marks.Lost,
        };
        if (bucket == Buckets.Settings && bucket.Marks.Has(texts)) Accept(stamp: null);
        else if (MayPush(bucket) && MayGo(call))
        {
            onTheWay.Add(bucket);
            bucket.Marks.Sent(texts, bucket.Record);
            SaveSystem.WriteFlagged();                              // a start after a kill must know it as its own
            foreach (string title in Titles(bucket, items.Keys)) Whisper(title + " SAVE");
            asked = App.Current.SinceStart;
            yield return Start(Send(call, Success(call, reply => Accept(ReadStamp(reply)))));
            onTheWay.Remove(bucket);
            offlineMode |= !push.Succeeded && look is not { Ended: false };     // then it is sent after that
        }
        push.IsOver = true;

        void Accept(long? stamp)
        {
            push.Succeeded = true;
            bucket.Accepted(texts, items, stamp);
            bool isFresh = App.Current.SinceStart < asked + 60;         // else the machine has slept meanwhile
            if (isFresh && stamp is { } time) Player.UpdateServerTime(new(time, DateTimeKind.Utc));
        }
    }

    /// <summary>
    /// Another device has written since, or this call has arrived twice: the copy tells. What is unsent goes after the
    /// news. If there is none, or all of it is known here and waits for the map, the server hears it again at the next
    /// screen.
    /// </summary>
    private void LookFirst(WebCall outdated, Dictionary<string, string> times)
    {
        var newer = Array.FindAll(Buckets.All, bucket => ReadTime(times, bucket) != bucket.Stamp);
        if (newer.Length == 0) outdated.Lost?.Invoke();
        else if (!Array.TrueForAll(newer, bucket => bucket.Marks.IsBehind))
            Request(LoadLastUpdates(), Game.ShowWhatIsDue);
    }

    /// <summary>What a call carries, for the log.</summary>
    private static IEnumerable<string> Titles(Bucket bucket, IEnumerable<string> items)
    {
        if (bucket == Buckets.Stash) return items.Select(item => $"STASH [{item}]");
        if (bucket == Buckets.Settings) return items.Select(item => item switch
        {
            "welcomePackSave" => "WelcomePack", "messageDataSave" => "MessageDATA", _ => "SETTINGS",
        }).Distinct();
        return bucket.Packed != null ? [] : items.Select(item => item switch
        {
            "dailyPrize" => "PRIZE", "cosmeticsSave" => "COSMETICS", "dailyMaxWinStreaks" => "WINSTREAK",
            _ => item.ToUpperInvariant(),
        });
    }

    private static long? ReadStamp(Dictionary<string, string> reply) =>
        long.TryParse(reply.GetValueOrDefault("lastUpdate"), out long ticks)
            && ticks > 0 && ticks < MyPlayer.Unbelievable.Ticks ? ticks : null;

    /// <summary>What an earlier run, or an outage, has left.</summary>
    private void SendLeftovers()
    {
        foreach (var bucket in Buckets.All)
            if (bucket.Marks.Unsent.Count > 0) Next(bucket);
    }
}
