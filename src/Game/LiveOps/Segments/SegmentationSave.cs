namespace Zimoweave;

/// <summary>
/// Records how much and how well the player has played recently, so that events can bring similar players together.
/// </summary>
public sealed class SegmentationSave : SaveData<SegmentationSave>
{
    public LevelTracker levelTracker = new();
    public WinrateStats winRateStats = new();

    /// <summary>Counts a try at a level, when it begins.</summary>
    /// <param name="level">The index of the level, from 0.</param>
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

    /// <summary>
    /// Returns the recent win rate in percent: 100 if every level was won at the first try, 1 if nothing is known yet.
    /// </summary>
    public int GetRecentWinRate()
    {
        var tries = winRateStats.LevelTries.Values;
        return tries.Count == 0 ? 1 : (int)MathF.Floor(tries.Sum(count => 100f / count) / tries.Count);
    }

    /// <summary>Returns the value "LevelSuccessD7", by which events choose a leaderboard for the player.</summary>
    public int GetPassedLevelsLast7Days() => levelTracker.GetPassedLevelsLast7Days();

    /// <summary>The levels won on each of the last seven days with a win, by the device's calendar.</summary>
    public sealed class LevelTracker
    {
        private const int Days = 7;

        public Dictionary<DateTime, int> CompletionDict = [];

        public void RecordLevelCompletion()
        {
            // Stored without a time zone, so that the day stays the same when the player travels.
            var today = DateTime.SpecifyKind(App.Current.UtcNow.ToLocalTime().Date, DateTimeKind.Unspecified);
            if (!CompletionDict.ContainsKey(today))
                while (CompletionDict.Count >= Days) CompletionDict.Remove(CompletionDict.Keys.Min());
            CompletionDict[today] = CompletionDict.GetValueOrDefault(today) + 1;
        }

        /// <summary>
        /// Returns the number of levels won on the stored days. Days without a win aren't stored, so these may go back
        /// more than a week.
        /// </summary>
        public int GetPassedLevelsLast7Days() => CompletionDict.Values.Sum();
    }

    /// <summary>How often each of the 30 highest levels was started.</summary>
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
