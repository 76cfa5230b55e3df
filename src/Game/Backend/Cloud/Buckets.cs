using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>Lists all records of which the server keeps a copy. A new record needs a line here.</summary>
public static class Buckets
{
    /// <summary>A record that is sent as one item.</summary>
    /// <param name="MergesRecord">True if reading merges the server's text with the device's record.</param>
    /// <param name="IsUnlocked">Returns false while the player hasn't unlocked the feature. Null if everybody has
    /// it.</param>
    private sealed record Item(
        string Key, Func<SaveData> GetRecord, Func<string> Write, Action<string> Read, Func<bool>? IsUnlocked = null,
        bool MergesRecord = false);

    private static readonly Item[] progress =
    [
        new("levels", () => Player.Levels, () => Player.Levels.ToDatabaseFormat(),
            text => Player.Levels.FromDatabaseFormat(text)),
        new("chapters", () => Player.Chapters, () => Player.Chapters.ToDatabaseFormat(),
            text => Player.Chapters.FromDatabaseFormat(text)),
        new("tutorials", () => Player.Tutorials, () => Player.Tutorials.ToDatabaseFormat(),
            text => Player.Tutorials.FromDatabaseFormat(text),
            () => Player.Tutorials.completedTutorialsIds.Count > 0 || Player.GetCurrentLevel() == 0,
            MergesRecord: true),
    ];

    /// <summary>The player's progress: levels, chapters and tutorials.</summary>
    public static readonly Bucket Progress = new("progress", "savePlayerProgress", "loadPlayerProgress")
    {
        TimestampKey = nameof(MyPlayer.LastProgressUpdate),
        Items = () => progress.Select(item => item.Key),
        Write = key => Write(progress, key),
        Read = copy => Read(progress, Progress!.Marks, copy),
        FindRecord = key => Find(progress, key)?.GetRecord(),
        MergesRecord = key => Find(progress, key)?.MergesRecord == true,
    };

    /// <summary>The player's profile and settings.</summary>
    public static readonly Bucket Settings = new("settings", "savePlayerSettings", "loadPlayerSettings")
    {
        TimestampKey = nameof(MyPlayer.LastSettingsUpdate), PackedKey = "settings",
        Items = () => Player.Settings.DatabaseItems,
        Write = item => Player.Settings.GetDatabaseValue(item) is { } text ? [(item, text)] : [],
        IsGrowingList = item => item is "collectedDeepLinks" or "infoPopupsData" or "purchaseHistory",
        Read = copy =>
        {
            Player.Settings.LoadFromDatabase(copy);
            Player.Settings.Save();
            AttributionManager.Instance.ApplyServerAttribution(copy);
        },
    };

    /// <summary>The wallet. Each currency or booster is an item; the item "None" stands for all of them.</summary>
    public static readonly Bucket Stash = new("stash", "savePlayerStash", "loadPlayerStash")
    {
        TimestampKey = nameof(MyPlayer.LastStashUpdate), PackedKey = "stash",
        Items = () => [nameof(Consumable.None)],
        Write = item => Player.Currencies.ToDatabaseFormat(Enum.Parse<Consumable>(item)).Select(i => (i.Key, i.Value))!,
        GetAmountBase = GetStashAmountBase,
        Read = copy =>
        {
            Player.Currencies.FromDatabaseFormat(copy);
            Player.Currencies.Save();
        },
    };

    /// <summary>See <see cref="Bucket.GetAmountBase"/>. Only energy refills by itself.</summary>
    private static int? GetStashAmountBase(string item)
    {
        if (item == nameof(Consumable.Energy)) return CurrenciesSave.EnergyByTime(Stash.Marks);
        return item != nameof(Consumable.None) && CurrenciesSave.IsConsumable(item) ? 0 : null;
    }

    private static readonly Item[] stats =
    [
        new("stats", () => Player.Stats, () => Player.Stats.ToDatabaseFormat(),
            text => Player.Stats.FromDatabaseFormat(text)),
        new("quests", () => Player.DailyQuests, () => Player.DailyQuests.ToDatabaseFormat(),
            text => Player.DailyQuests.FromDatabaseFormat(text), () => DailyQuestSave.IsUnlocked),
        new("dailyPrize", () => Player.DailyPrize, () => Player.DailyPrize.ToDatabaseFormat(),
            text => Player.DailyPrize.FromDatabaseFormat(text), () => DailyPrizeSave.IsUnlocked),
        new("leaderboards", () => Player.WeeklyLeaderboard, () => Player.WeeklyLeaderboard.SaveToDatabaseFormat(),
            WeeklyLeaderboardManager.LoadFromDatabase, () => GameConstants.IsWeeklyLeaderboardUnlocked),
        new("achievements", () => Player.Achievements, () => Player.Achievements.ToDatabaseFormat(),
            text => Player.Achievements.FromDatabaseFormat(text), () => AchievementsSave.IsUnlocked),
        new("cosmeticsSave", () => Player.CosmeticsSave, () => Player.CosmeticsSave.ToDatabaseFormat(),
            text => Player.CosmeticsSave.FromDatabaseFormat(text), MergesRecord: true),
        new("dailyMaxWinStreaks", () => Player.DailyWinStreak,
            () => JsonConvert.SerializeObject(Player.DailyWinStreak.WinStreakRecord),
            text => Player.DailyWinStreak.DeserializeFromJson(text)),
    ];

    /// <summary>Statistics, quests, achievements and daily features.</summary>
    public static readonly Bucket Stats = new("stats", "savePlayerStats", "loadPlayerStats")
    {
        TimestampKey = nameof(MyPlayer.LastStatsUpdate),
        Items = () => stats.Select(item => item.Key),
        Write = key => Write(stats, key),
        FindRecord = key => Find(stats, key)?.GetRecord(),
        MergesRecord = key => Find(stats, key)?.MergesRecord == true,
        Read = copy =>
        {
            Read(stats, Stats!.Marks, copy);
            foreach (var item in stats)  // clears features that are still locked and unknown to the server
                if (!copy.ContainsKey(item.Key) && item.IsUnlocked?.Invoke() == false) ClearRecord(item);
        },
    };

    /// <summary>The player's records of live events, one item for each kind of event.</summary>
    public static readonly Bucket Events = new("events", "savePlayerEventData", "loadPlayerEventData")
    {
        TimestampKey = nameof(MyPlayer.LastEventDataUpdate), PackedKey = "events", IsReplyPacked = true,
        Items = () => EventRecords.Kinds(isTimed: true),
        Write = EventRecords.WriteForServer,
        Read = EventRecords.MergeServerCopies,
        FindRecord = EventRecords.Of,
    };

    /// <summary>The player's records of events without an end, such as the club.</summary>
    public static readonly Bucket NonTimedEvents =
        new("nonTimedEvents", "saveNonTimedEventsPlayerData", "loadNonTimedEventsPlayerData")
    {
        TimestampKey = nameof(MyPlayer.LastNonTimedEventDataUpdate), PackedKey = "events", IsReplyPacked = true,
        Items = () => EventRecords.Kinds(isTimed: false),
        Write = EventRecords.WriteForServer,
        Read = EventRecords.MergeServerCopies,
        FindRecord = EventRecords.Of,
    };

    /// <summary>All buckets, in the order in which they are loaded.</summary>
    public static readonly Bucket[] All = [Progress, Settings, Stash, Stats, Events, NonTimedEvents];

    /// <summary>Returns the bucket and the item name under which a record is sent.</summary>
    internal static (Bucket Bucket, string Item) Locate(SaveData record)
    {
        if (Array.Find(progress, HoldsRecord) is { } item) return (Progress, item.Key);
        return (Stats, stats.First(HoldsRecord).Key);

        bool HoldsRecord(Item item) => item.GetRecord().GetType() == record.GetType();
    }

    private static Item? Find(Item[] items, string key) => Array.Find(items, item => item.Key == key);

    private static IEnumerable<(string, string?)> Write(Item[] items, string key)
    {
        if (Find(items, key) is not { } item || item.IsUnlocked?.Invoke() == false) return [];
        return [(key, item.Write())];
    }

    /// <summary>
    /// Reads the items of the server's copy. An empty text clears the record of a feature that has to be unlocked, and
    /// is ignored for features that everybody has. If a text can't be read, the error is logged and the device's record
    /// stays.
    /// </summary>
    private static void Read(Item[] items, BucketMarks marks, Dictionary<string, string> copy)
    {
        foreach (var item in items)
            if (copy.TryGetValue(item.Key, out string? text))
                Log.Guard(() => ReadItem(item, marks, text), $"Couldn't resolve {GetLogName(item.Key)} save");

        static string GetLogName(string key) =>
            key switch { "cosmeticsSave" => "cosmetics", "dailyMaxWinStreaks" => "winStreak", _ => key };
    }

    private static void ReadItem(Item item, BucketMarks marks, string text)
    {
        if (text != "")
        {
            var ownRecord = RecordText.Copy(item.GetRecord());
            item.Read(text);
            var serverRecord = item.GetRecord();
            ownRecord.MergeWith(serverRecord, marks.ExchangeRevision(item.Key, serverRecord));
        }
        else if (item is { IsUnlocked: not null, MergesRecord: false }) ClearRecord(item);
    }

    private static void ClearRecord(Item item)
    {
        var emptyRecord = (SaveData)Activator.CreateInstance(item.GetRecord().GetType())!;
        emptyRecord.Save(saveOnline: false);
    }
}
