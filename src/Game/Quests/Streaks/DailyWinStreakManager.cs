using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The longest streak of wins on one day, in UTC.</summary>
public sealed class DailyWinRecord
{
    public DateTime Date;
    public int MaxStreak;
}

/// <summary>The part of the record that is copied to the server.</summary>
public sealed class WinStreakRecord
{
    public List<DailyWinRecord> DailyMaxWinStreaks = [];
    /// <summary>Levels won in a row today.</summary>
    public int CurrentDailyStreak;
}

/// <summary>Remembers the longest streak of each day of the last month, for live events that depend on it.</summary>
public sealed class DailyWinStreakManager : SaveData<DailyWinStreakManager>
{
    private const int SaveLastWinningStreakDays = 30;

    public WinStreakRecord WinStreakRecord = new();
    /// <summary>True if the server doesn't know the latest streak yet.</summary>
    public bool NewMaxToSync;

    private static DateTime Today => Util.DateUtcNow.Date;
    private List<DailyWinRecord> Days => WinStreakRecord.DailyMaxWinStreaks;
    private DailyWinRecord? FindDay(DateTime date) => Days.Find(day => day.Date.Date == date);

    public void OnBeforeEndGameFeatures(LevelStats stats)
    {
        if (!stats.IsMode(GameMode.Regular)) return;
        if (stats.passed) RecordDailyMaxWinStreak();
        else ResetSessionStreak();
    }

    private void RecordDailyMaxWinStreak()
    {
        WinStreakRecord.CurrentDailyStreak++;
        int streak = WinStreakRecord.CurrentDailyStreak;
        if (FindDay(Today) is not { } today)
        {
            WinStreakRecord.CurrentDailyStreak = 1;
            Days.Add(new() { Date = Today, MaxStreak = 1 });
            TrimOldDailyWinRecords();
            NewMaxToSync = true;
        }
        else if (today.MaxStreak < streak)
        {
            today.MaxStreak = streak;
            NewMaxToSync = true;
        }
        Save();
    }

    /// <summary>Sends the latest streak to the server, unless the server already has it.</summary>
    public void Sync()
    {
        var server = WebServiceController.Instance;
        if (NewMaxToSync) server.Request(server.Save(this), () => Player.DailyWinStreak.CheckSynced());
    }

    private void CheckSynced()
    {
        bool isUnsent = !WebServiceController.HasServer || Buckets.Stats.Marks.Unsent.ContainsKey("dailyMaxWinStreaks");
        if (!NewMaxToSync || isUnsent) return;
        NewMaxToSync = false;
        Save();
    }

    private void ResetSessionStreak()
    {
        if (WinStreakRecord.CurrentDailyStreak == 0) return;
        WinStreakRecord.CurrentDailyStreak = 0;
        Save();
    }

    private void TrimOldDailyWinRecords() =>
        Days.RemoveAll(day => day.Date < Today.AddDays(-SaveLastWinningStreakDays));

    /// <summary>Merges the server's copy. The longer streak of each day is kept.</summary>
    public void DeserializeFromJson(string json) => Log.Guard(() =>
    {
        var copy = JsonConvert.DeserializeObject<WinStreakRecord>(json);
        if (copy?.DailyMaxWinStreaks is not { Count: > 0 } theirDays) return;
        if (Days.Count == 0) WinStreakRecord = copy;
        else
        {
            foreach (var day in theirDays)
            {
                if (FindDay(day.Date.Date) is { } myDay) myDay.MaxStreak = Math.Max(myDay.MaxStreak, day.MaxStreak);
                else Days.Add(day);
            }
        }
        TrimOldDailyWinRecords();
        Save();
    }, nameof(DailyWinStreakManager));

    /// <summary>
    /// Returns the average of the longest streaks over the last days. Days without a win don't count, nor does today,
    /// which isn't over yet.
    /// </summary>
    public float GetAverageMaxStreak(int days)
    {
        var countedDays = Days.Where(day => day.Date < Today && day.Date >= Today.AddDays(-days) && day.MaxStreak > 0);
        return countedDays.Select(day => (float)day.MaxStreak).DefaultIfEmpty().Average();
    }

    public bool HasAnyStreakInLastDays(int days) => GetAverageMaxStreak(days) > 0;
}
