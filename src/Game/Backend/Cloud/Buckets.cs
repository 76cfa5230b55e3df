using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>What the server keeps of the player. A record that comes to it has a line here.</summary>
public static class Buckets
{
    /// <summary>A record that is one item, and whether the player has it already.</summary>
    /// <param name="Unites">Reading adds to what is here.</param>
    private sealed record Item(string Key, Func<SaveData> Record, Func<string> Write, Action<string> Read,
        Func<bool>? IsOpen = null, bool Unites = false);

    private static readonly Item[] progress =
    [
        new("levels", () => Player.Levels, () => Player.Levels.ToDatabaseFormat(),
            text => Player.Levels.FromDatabaseFormat(text)),
        new("chapters", () => Player.Chapters, () => Player.Chapters.ToDatabaseFormat(),
            text => Player.Chapters.FromDatabaseFormat(text)),
        new("tutorials", () => Player.Tutorials, () => Player.Tutorials.ToDatabaseFormat(),
            text => Player.Tutorials.FromDatabaseFormat(text),
            () => Player.Tutorials.completedTutorialsIds.Count > 0 || Player.GetCurrentLevel() == 0, Unites: true),
    ];

    /// <summary>How far the player has come.</summary>
    public static readonly Bucket Progress = new("progress", "savePlayerProgress", "loadPlayerProgress")
    {
        Stored = nameof(MyPlayer.LastProgressUpdate),
        Items = () => progress.Select(item => item.Key), Write = key => Write(progress, key),
        Read = copy => Read(progress, Progress!.Marks, copy), Record = key => Find(progress, key)?.Record(),
        Unites = key => Find(progress, key)?.Unites == true,
    };

    /// <summary>Who they are, and how they like the game.</summary>
    public static readonly Bucket Settings = new("settings", "savePlayerSettings", "loadPlayerSettings")
    {
        Stored = nameof(MyPlayer.LastSettingsUpdate), Packed = "settings",
        Items = () => Player.Settings.DatabaseItems,
        Write = item => Player.Settings.GetDatabaseValue(item) is { } text ? [(item, text)] : [],
        Grows = item => item is "collectedDeepLinks" or "infoPopupsData" or "purchaseHistory",
        Read = copy =>
        {
            Player.Settings.LoadFromDatabase(copy);
            Player.Settings.Save();
            AttributionManager.Instance.ApplyServerAttribution(copy);
        },
    };

    /// <summary>The wallet. An item is a thing that the player holds; "None" is all of them.</summary>
    public static readonly Bucket Stash = new("stash", "savePlayerStash", "loadPlayerStash")
    {
        Stored = nameof(MyPlayer.LastStashUpdate), Packed = "stash",
        Items = () => [nameof(Consumable.None)],
        Write = item => Player.Currencies.ToDatabaseFormat(Enum.Parse<Consumable>(item)).Select(i => (i.Key, i.Value))!,
        AddsUpFrom = item => item == nameof(Consumable.Energy) ? CurrenciesSave.EnergyByTime(Stash!.Marks)
            : item != nameof(Consumable.None) && CurrenciesSave.IsConsumable(item) ? 0 : null,
        Read = copy =>
        {
            Player.Currencies.FromDatabaseFormat(copy);
            Player.Currencies.Save();
        },
    };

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
            text => Player.CosmeticsSave.FromDatabaseFormat(text), Unites: true),
        new("dailyMaxWinStreaks", () => Player.DailyWinStreak,
            () => JsonConvert.SerializeObject(Player.DailyWinStreak.WinStreakRecord),
            text => Player.DailyWinStreak.DeserializeFromJson(text)),
    ];

    /// <summary>What they have done, and what is going on with them day by day.</summary>
    public static readonly Bucket Stats = new("stats", "savePlayerStats", "loadPlayerStats")
    {
        Stored = nameof(MyPlayer.LastStatsUpdate),
        Items = () => stats.Select(item => item.Key), Write = key => Write(stats, key),
        Record = key => Find(stats, key)?.Record(), Unites = key => Find(stats, key)?.Unites == true,
        Read = copy =>
        {
            Read(stats, Stats!.Marks, copy);
            foreach (var item in stats)             // what the player can't have yet, and the server doesn't know
                if (!copy.ContainsKey(item.Key) && item.IsOpen?.Invoke() == false) Empty(item);
        },
    };

    /// <summary>Their part in live events, by kind.</summary>
    public static readonly Bucket Events = new("events", "savePlayerEventData", "loadPlayerEventData")
    {
        Stored = nameof(MyPlayer.LastEventDataUpdate), Packed = "events", ComesPacked = true,
        Items = () => EventRecords.Kinds(timed: true), Write = EventRecords.Write, Read = EventRecords.Read,
        Record = EventRecords.Of,
    };

    /// <summary>The same of what has no end, such as the club.</summary>
    public static readonly Bucket NonTimedEvents =
        new("nonTimedEvents", "saveNonTimedEventsPlayerData", "loadNonTimedEventsPlayerData")
    {
        Stored = nameof(MyPlayer.LastNonTimedEventDataUpdate), Packed = "events", ComesPacked = true,
        Items = () => EventRecords.Kinds(timed: false), Write = EventRecords.Write, Read = EventRecords.Read,
        Record = EventRecords.Of,
    };

    /// <summary>In the order in which they are loaded.</summary>
    public static readonly Bucket[] All = [Progress, Settings, Stash, Stats, Events, NonTimedEvents];

    /// <summary>In which bucket a record travels, and as which item.</summary>
    internal static (Bucket Bucket, string Item) PlaceOf(SaveData record)
    {
        return Array.Find(progress, IsIts) is { } step ? (Progress, step.Key) : (Stats, stats.First(IsIts).Key);

        bool IsIts(Item item) => item.Record().GetType() == record.GetType();
    }

    private static IEnumerable<(string, string?)> Write(Item[] items, string key) =>
        items.Where(item => item.Key == key && item.IsOpen?.Invoke() != false)
            .Select(item => (key, (string?)item.Write()));

    private static Item? Find(Item[] items, string key) => Array.Find(items, item => item.Key == key);

    /// <summary>
    /// An empty text means that the player hasn't come to this yet; of what everybody has it says nothing. One that
    /// can't be read is logged, and the player's own stays.
    /// </summary>
    private static void Read(Item[] items, BucketMarks marks, Dictionary<string, string> copy)
    {
        foreach (var item in items)
            if (copy.TryGetValue(item.Key, out string? text)) Log.Guard(() =>
            {
                if (text != "")
                {
                    var mine = RecordText.Copy(item.Record());
                    item.Read(text);
                    mine.Join(item.Record(), marks.Tell(item.Key, item.Record()));
                }
                else if (item is { IsOpen: not null, Unites: false }) Empty(item);
            }, $"Couldn't resolve {Called(item.Key)} save");

        static string Called(string key) =>
            key switch { "cosmeticsSave" => "cosmetics", "dailyMaxWinStreaks" => "winStreak", _ => key };
    }

    private static void Empty(Item item) =>
        ((SaveData)Activator.CreateInstance(item.Record().GetType())!).Save(saveOnline: false);
}
