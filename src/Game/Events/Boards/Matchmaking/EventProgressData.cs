using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>The player's scores in the last runs of events with a leaderboard. Matchmaking goes by them.</summary>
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
    /// <summary>The score by which matchmaking went when the last run ended.</summary>
    public Dictionary<EventName, int> bucketingScoreAtFinishByEvent = [];

    public void AddScore(EventName of, int score)
    {
        if (!lastScoresByEvent.TryGetValue(of, out var scores))
        {
            scores = [];
            lastScoresByEvent[of] = scores;
        }
        scores.Add(score);
        while (scores.Count > MaxTrackedScores) scores.RemoveAt(0);
        Save();
    }

    /// <summary>
    /// The average of the last three runs. Missing runs count as 0, so that a single good run doesn't bring a player
    /// among the champions.
    /// </summary>
    public int GetBucketingScore(EventName of) =>
        (lastScoresByEvent.GetValueOrDefault(of) ?? []).TakeLast(MaxTrackedScores).Sum() / MaxTrackedScores;

    /// <summary>Stores the score of a run that is over. A run without points doesn't count.</summary>
    public void RecordRunScoreOnce(EventName of, EventBaseDataLeaderboard run, int score)
    {
        if (run.scoreRecordedToHistory) return;
        bucketingScoreAtFinishByEvent[of] = GetBucketingScore(of);
        Save();
        if (score <= 0) return;
        AddScore(of, score);
        run.scoreRecordedToHistory = true;
    }

    internal int ScoreToReport(EventName of, bool atEnd) =>
        atEnd && bucketingScoreAtFinishByEvent.TryGetValue(of, out int score) ? score : GetBucketingScore(of);

    /// <summary>
    /// True for some minutes after the player has first asked for a leaderboard: until then only one of the player's
    /// own category will do.
    /// </summary>
    public bool IsWaitingToJoinMatchmaking(EventName of, int version)
    {
        if (MatchmakingConfig.Active is not { } config || !config.IsActiveFor(of)) return false;
        if (!matchmakingEntryByEvent.ContainsKey(of) || matchmakingEntryVersionByEvent.GetValueOrDefault(of) != version)
        {
            matchmakingEntryByEvent[of] = Util.DateUtcNow;
            matchmakingEntryVersionByEvent[of] = version;
            Save(saveOnline: false);
        }
        return (Util.DateUtcNow - matchmakingEntryByEvent[of]).TotalMinutes < config.WidenAfterMinutes;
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
