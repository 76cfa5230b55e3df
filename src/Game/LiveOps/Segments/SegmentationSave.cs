namespace Zimoweave;

/// <summary>How much and how well the player has played of late: events put equals together.</summary>
public sealed class SegmentationSave : SaveData<SegmentationSave>
{
    public LevelTracker levelTracker = new();
    public WinrateStats winRateStats = new();

    /// <summary>A level begins; its index counts from 0.</summary>
    public void AddWinRateLevelTry(int level)
    {
        winRateStats.AddLevelTry(level);
        Save();
    }

    public void RecordLevelCompletion()
    {
        levelTracker.RecordLevelCompletion();
        Save();
    }

    /// <summary>In percent: 100 for whoever wins each level at the first try. 1 when nothing is known.</summary>
    public int GetRecentWinRate()
    {
        var tries = winRateStats.LevelTries.Values;
        return tries.Count == 0 ? 1 : (int)MathF.Floor(tries.Sum(count => 100f / count) / tries.Count);
    }

    /// <summary>"LevelSuccessD7", by which events choose a board.</summary>
    public int GetPassedLevelsLast7Days() => levelTracker.GetPassedLevelsLast7Days();

    /// <summary>The levels won on each of the last seven days with a win, by the device's calendar.</summary>
    public sealed class LevelTracker
    {
        private const int Days = 7;

        public Dictionary<DateTime, int> CompletionDict = [];

        public void RecordLevelCompletion()
        {
            // Without a zone: stored as a key, the day stays the same wherever the player goes.
            var today = DateTime.SpecifyKind(App.Current.UtcNow.ToLocalTime().Date, DateTimeKind.Unspecified);
            if (!CompletionDict.ContainsKey(today))
                while (CompletionDict.Count >= Days) CompletionDict.Remove(CompletionDict.Keys.Min());
            CompletionDict[today] = CompletionDict.GetValueOrDefault(today) + 1;
        }

        public int GetPassedLevelsLast7Days() => CompletionDict.Values.Sum();
    }

    /// <summary>How often each of the highest levels was begun.</summary>
    public sealed class WinrateStats
    {
        private const int lastGames = 30;

        public SortedDictionary<int, int> LevelTries = [];

        public void AddLevelTry(int level)
        {
            LevelTries[level] = LevelTries.GetValueOrDefault(level) + 1;
            while (LevelTries.Count > lastGames) LevelTries.Remove(LevelTries.Keys.First());
        }
    }
}
