using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>What stays of a player's runs in events with a board: how far they came in the last ones.</summary>
[Stored("MatchmakingLastScores")]
public sealed class EventProgressData : PlayerEventData
{
    private const int MaxTrackedScores = 3;

    /// <summary>The oldest first.</summary>
    public Dictionary<EventName, List<int>> lastScoresByEvent = [];
    /// <summary>When the player first asked for a board, and for that of which run.</summary>
    [JsonProperty(ItemConverterType = typeof(NotAhead))]
    public Dictionary<EventName, DateTime> matchmakingEntryByEvent = [];
    public Dictionary<EventName, int> matchmakingEntryVersionByEvent = [];
    /// <summary>What held when the last run ended.</summary>
    public Dictionary<EventName, int> bucketingScoreAtFinishByEvent = [];

    public void AddScore(EventName of, int score)
    {
        var scores = lastScoresByEvent.TryGetValue(of, out var known) ? known : lastScoresByEvent[of] = [];
        scores.Add(score);
        while (scores.Count > MaxTrackedScores) scores.RemoveAt(0);
        Save();
    }

    /// <summary>One good run doesn't make a champion: it is a third, also of fewer than three.</summary>
    public int GetBucketingScore(EventName of) =>
        (lastScoresByEvent.GetValueOrDefault(of) ?? []).TakeLast(MaxTrackedScores).Sum() / MaxTrackedScores;

    /// <summary>A run is over. One without points doesn't count.</summary>
    public void RecordRunScoreOnce(EventName of, EventBaseDataLeaderboard run, int score)
    {
        if (run.scoreRecordedToHistory) return;
        bucketingScoreAtFinishByEvent[of] = GetBucketingScore(of);
        Save();
        if (score <= 0) return;
        AddScore(of, score);
        run.scoreRecordedToHistory = true;
    }

    internal int ScoreToTell(EventName of, bool atEnd) =>
        atEnd && bucketingScoreAtFinishByEvent.TryGetValue(of, out int score) ? score : GetBucketingScore(of);

    /// <summary>For a while after the player first asks, only a board of the own category will do.</summary>
    public bool IsWaitingToJoinMatchmaking(EventName of, int version)
    {
        if (MatchmakingConfig.Active is not { } config || !config.IsActiveFor(of)) return false;
        if (!matchmakingEntryByEvent.ContainsKey(of) || matchmakingEntryVersionByEvent.GetValueOrDefault(of) != version)
        {
            (matchmakingEntryByEvent[of], matchmakingEntryVersionByEvent[of]) = (Util.DateUtcNow, version);
            Save(saveOnline: false);
        }
        return (Util.DateUtcNow - matchmakingEntryByEvent[of]).TotalMinutes < config.WidenAfterMinutes;
    }

    // ---- the server keeps the scores alone
    internal override string ForServer() => JsonConvert.SerializeObject(lastScoresByEvent);

    internal override void TakeOver(string text)
    {
        if (JsonConvert.DeserializeObject<Dictionary<EventName, List<int>>>(text) is not { } scores) return;
        lastScoresByEvent = scores;
        Save(saveOnline: false);
    }
}
