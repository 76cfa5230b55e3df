namespace Zimoweave;

/// <summary>
/// The flower fest: every won level gives flowers, and each win in a row more of them. On the way there are rewards,
/// and at the end the places on the board are paid.
/// </summary>
public sealed class RadiviRozo : ZimoEventConfig
{
    private static readonly List<int> usualPoints = [1, 2, 3, 4], usualMultipliers = [1, 2, 3, 4, 5];

    public int MaxPlayers;
    /// <summary>Each pays its very rank.</summary>
    public List<RankRewards>? PlacementRewards;
    /// <summary>Flowers by kind of level: small, easy, hard, in layers.</summary>
    public List<int>? ScoringSystem;
    /// <summary>By levels won in a row.</summary>
    public List<int>? StreakMultipliers;
    /// <summary>They are reached in this order.</summary>
    public List<RadiviRozoMilestone>? Milestones;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [Row(PlacementRewards)];

    public int GetPointsForCategory(int category) =>
        (ScoringSystem?.Count > category ? ScoringSystem : usualPoints)[category];

    public List<int> GetStreakMultipliers => StreakMultipliers is { Count: > 0 } own ? own : usualMultipliers;
    public int GetStreakMultiplier(int consecutiveWins) => GetStreakMultipliers[TierOf(consecutiveWins)];
    /// <summary>Which of the multipliers holds: a longer row keeps the last.</summary>
    public int TierOf(int consecutiveWins) => Math.Clamp(consecutiveWins - 1, 0, GetStreakMultipliers.Count - 1);
}

public sealed class RadiviRozoMilestone
{
    /// <summary>All flowers of the run, not only those since the last one.</summary>
    public int ScoreRequired;
    public List<Reward> Rewards = [];
}

public sealed class RadiviRozoLeaderboardSave() : EventLeaderboard<LeaderboardEntry>(EventName.RadiviRozo)
{
    /// <summary>Without any reply nobody knows how it ended.</summary>
    protected override Report Adapt(Report usual)
    {
        var told = base.Adapt(usual) with { Name = RadiviRozoEventController.AnalyticsEventName };
        return told.Step == "finish" && loadedVersion != GetVersion ? told with { Rank = 0 } : told;
    }

    protected override Tie Ties => Tie.ById;
}

/// <summary>A level was won, and brought flowers.</summary>
public sealed class RadiviRozoLiveOpsAnalytics(RadiviRozoPlayerData run, LevelStats level, int multiplier)
    : BaseAnalitycsEvent(RadiviRozoEventController.AnalyticsEventName, "1-0-1", 0, ("leaderboard_id", run.leaderboardId),
    ("level", level.levelNumber), ("event_db_version", run.version), ("multiplier", multiplier),
    ("level_id", EloAnalyticsFields.LevelIdOrNull), ("player_elo", EloAnalyticsFields.PlayerEloOrNull),
    ("flowers_earned", run.LastLevelBankedPoints), ("flowers_cumulative", run.Score),
    ("extra_life_used", level.extraLivesAd + level.extraLivesPaid + level.extraLivesFree),
    ("gold_spend", level.goldSpent));
