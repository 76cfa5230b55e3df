namespace Zimoweave;

/// <summary>Which players meet on the boards of events: those with like scores in their last runs.</summary>
public sealed partial class MatchmakingConfig
{
    /// <summary>Not 0: each event goes by rules of its own.</summary>
    public int Killswitch;
    /// <summary>The lowest version of the game for which it holds.</summary>
    public int MinGameVersion;
    /// <summary>So long only players of the same strength are asked for.</summary>
    public int WidenAfterMinutes;
    public List<MatchmakingEventConfig> Events = [];
}

public sealed class MatchmakingEventConfig
{
    public EventName Event;
    public int Killswitch;
    /// <summary>For each group the score that its players exceed.</summary>
    public Dictionary<int, int> Buckets = [];
}
