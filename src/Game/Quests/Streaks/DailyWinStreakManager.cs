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
    /// <summary>
    /// The levels won in a row on the day of the last win; 0 after a lost level. The first win of another day begins
    /// with 1 again.
    /// </summary>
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

    /// <summary>
    /// Counts a won level, or ends the streak after one that was lost or left. Called at <see
    /// cref="GameManager.OnLevelOver"/>, not at the event of the same name.
    /// </summary>
    public void OnBeforeEndGameFeatures(LevelStats stats)
    {
        if (!stats.IsMode(GameMode.Regular)) return;
        if (stats.passed) RecordDailyMaxWinStreak();
        else ResetSessionStreak();
    }

    private void RecordDailyMaxWinStreak()
    {
        var today = FindDay(Today);
        int streak = today == null ? 1 : WinStreakRecord.CurrentDailyStreak + 1;
        WinStreakRecord.CurrentDailyStreak = streak;
        if (today == null)
        {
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
        // By the time of the reply, a download may have replaced this record, so it is looked up again.
        if (NewMaxToSync) server.Request(server.SendRecord(this), () => Player.DailyWinStreak.CheckSynced());
    }

    private void CheckSynced()
    {
        bool isUnsent = !WebServiceController.HasServer || Buckets.Stats.Marks.Unsent.ContainsKey("dailyMaxWinStreaks");
        if (!NewMaxToSync || isUnsent) return;
        NewMaxToSync = false;
        Save();
    }

    /// <summary>Ends the current streak. The longest one of the day stays.</summary>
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
