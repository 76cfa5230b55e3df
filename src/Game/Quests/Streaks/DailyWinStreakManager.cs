using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The longest row of wins of one day, by the world's clock.</summary>
public sealed class DailyWinRecord
{
    public DateTime Date;
    public int MaxStreak;
}

/// <summary>The server keeps a copy of this.</summary>
public sealed class WinStreakRecord
{
    public List<DailyWinRecord> DailyMaxWinStreaks = [];
    /// <summary>Levels won in a row today.</summary>
    public int CurrentDailyStreak;
}

/// <summary>Remembers how well the player did on each day of the last month. Live events measure by it.</summary>
public sealed class DailyWinStreakManager : SaveData<DailyWinStreakManager>
{
    private const int SaveLastWinningStreakDays = 30;

    public WinStreakRecord WinStreakRecord = new();
    /// <summary>The server hasn't heard of the latest yet.</summary>
    public bool NewMaxToSync;

    private static DateTime Today => Util.DateUtcNow.Date;
    private List<DailyWinRecord> Days => WinStreakRecord.DailyMaxWinStreaks;
    private DailyWinRecord? Of(DateTime date) => Days.Find(day => day.Date.Date == date);

    public void OnBeforeEndGameFeatures(LevelStats stats)
    {
        if (!stats.IsMode(GameMode.Regular)) return;
        if (stats.passed) RecordDailyMaxWinStreak();
        else ResetSessionStreak();
    }

    private void RecordDailyMaxWinStreak()
    {
        int streak = ++WinStreakRecord.CurrentDailyStreak;
        if (Of(Today) is not { } today)
        {
            WinStreakRecord.CurrentDailyStreak = 1;
            Days.Add(new() { Date = Today, MaxStreak = 1 });
            TrimOldDailyWinRecords();
            NewMaxToSync = true;
        }
        else if (today.MaxStreak < streak) (today.MaxStreak, NewMaxToSync) = (streak, true);
        Save();
    }

    /// <summary>Tells the server of the latest, until it has heard of it.</summary>
    public void Sync()
    {
        var web = WebServiceController.Instance;
        if (NewMaxToSync) web.Request(web.Save(this), () => Player.DailyWinStreak.CheckSynced());
    }

    private void CheckSynced()
    {
        bool waits = !WebServiceController.HasServer || Buckets.Stats.Marks.Unsent.ContainsKey("dailyMaxWinStreaks");
        if (!NewMaxToSync || waits) return;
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

    /// <summary>Adds the server's copy: of each day the better row stays.</summary>
    public void DeserializeFromJson(string json) => Log.Guard(() =>
    {
        var copy = JsonConvert.DeserializeObject<WinStreakRecord>(json);
        if (copy?.DailyMaxWinStreaks is not { Count: > 0 } theirs) return;
        if (Days.Count == 0) WinStreakRecord = copy;
        else
            foreach (var day in theirs)
                if (Of(day.Date.Date) is { } mine) mine.MaxStreak = Math.Max(mine.MaxStreak, day.MaxStreak);
                else Days.Add(day);
        TrimOldDailyWinRecords();
        Save();
    }, nameof(DailyWinStreakManager));

    /// <summary>The mean over the last days on which a level was won; today isn't over and doesn't count.</summary>
    public float GetAverageMaxStreak(int days)
    {
        var best = Days.Where(day => day.Date < Today && day.Date >= Today.AddDays(-days) && day.MaxStreak > 0);
        return best.Select(day => (float)day.MaxStreak).DefaultIfEmpty().Average();
    }

    public bool HasAnyStreakInLastDays(int days) => GetAverageMaxStreak(days) > 0;
}
