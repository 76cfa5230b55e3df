namespace Zimoweave;

/// <summary>
/// Decides which players meet on the leaderboards of events: those with similar scores in their last runs.
/// </summary>
public sealed partial class MatchmakingConfig
{
    /// <summary>If this isn't 0, matchmaking is off, and each event uses its own rules.</summary>
    public int Killswitch;
    /// <summary>The lowest version of the game that uses this configuration.</summary>
    public int MinGameVersion;
    /// <summary>For so many minutes the game accepts only leaderboards with players of the same strength.</summary>
    public int WidenAfterMinutes;
    public List<MatchmakingEventConfig> Events = [];
}

public sealed class MatchmakingEventConfig
{
    public EventName Event;
    /// <summary>If this isn't 0, this event uses its own rules.</summary>
    public int Killswitch;
    /// <summary>For each bucket, the score that its players exceed.</summary>
    public Dictionary<int, int> Buckets = [];
}
