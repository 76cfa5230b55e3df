using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's scores in the last runs of events with a leaderboard. Matchmaking uses them.</summary>
[Stored("MatchmakingLastScores")]
public sealed class EventProgressData : PlayerEventData
{
    private const int MaxTrackedScores = 3;

    /// <summary>The last scores in each event, the oldest first.</summary>
    public Dictionary<EventName, List<int>> lastScoresByEvent = [];
    /// <summary>When the player first asked for a leaderboard, and in which run.</summary>
    [JsonProperty(ItemConverterType = typeof(PastTimeConverter))]
    public Dictionary<EventName, DateTime> matchmakingEntryByEvent = [];
    public Dictionary<EventName, int> matchmakingEntryVersionByEvent = [];
    /// <summary>The score that matchmaking used when the last run ended.</summary>
    public Dictionary<EventName, int> bucketingScoreAtFinishByEvent = [];

    public void AddScore(EventName eventName, int score)
    {
        if (!lastScoresByEvent.TryGetValue(eventName, out var scores))
        {
            scores = [];
            lastScoresByEvent[eventName] = scores;
        }
        scores.Add(score);
        while (scores.Count > MaxTrackedScores) scores.RemoveAt(0);
        Save();
    }

    /// <summary>
    /// The average of the last three runs. Missing runs count as 0, so that a single good run doesn't bring a player
    /// among the champions.
    /// </summary>
    public int GetBucketingScore(EventName eventName) =>
        (lastScoresByEvent.GetValueOrDefault(eventName) ?? []).TakeLast(MaxTrackedScores).Sum() / MaxTrackedScores;

    /// <summary>
    /// Stores the score of a run that is over. A run without points doesn't count. The caller saves the run.
    /// </summary>
    public void RecordRunScoreOnce(EventName eventName, EventBaseDataLeaderboard run, int score)
    {
        if (run.scoreRecordedToHistory) return;
        bucketingScoreAtFinishByEvent[eventName] = GetBucketingScore(eventName);
        Save();
        if (score <= 0) return;
        AddScore(eventName, score);
        run.scoreRecordedToHistory = true;
    }

    internal int GetScoreToReport(EventName eventName, bool atEnd)
    {
        if (atEnd && bucketingScoreAtFinishByEvent.TryGetValue(eventName, out int score)) return score;
        return GetBucketingScore(eventName);
    }

    /// <summary>
    /// True for some minutes after the player has first asked for a leaderboard. During this time, the player only
    /// joins one of their own category. The first call in each run stores the time.
    /// </summary>
    public bool IsWaitingToJoinMatchmaking(EventName eventName, int version)
    {
        if (MatchmakingConfig.Active is not { } config || !config.IsActiveFor(eventName)) return false;
        if (!matchmakingEntryByEvent.ContainsKey(eventName)
            || matchmakingEntryVersionByEvent.GetValueOrDefault(eventName) != version)
        {
            matchmakingEntryByEvent[eventName] = Util.DateUtcNow;
            matchmakingEntryVersionByEvent[eventName] = version;
            Save(saveOnline: false);
        }
        return (Util.DateUtcNow - matchmakingEntryByEvent[eventName]).TotalMinutes < config.WidenAfterMinutes;
    }

    // ---- the server stores only the scores
    internal override string WriteForServer() => JsonConvert.SerializeObject(lastScoresByEvent);

    internal override void MergeServerCopy(string text)
    {
        if (JsonConvert.DeserializeObject<Dictionary<EventName, List<int>>>(text) is not { } scores) return;
        lastScoresByEvent = scores;
        Save(saveOnline: false);
    }
}
