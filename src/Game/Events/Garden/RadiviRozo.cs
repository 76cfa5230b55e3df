namespace Zimoweave;

/// <summary>
/// The settings of the flower fest. Every won level gives flowers, and each win in a row multiplies them. Milestones on
/// the way give rewards, and at the end the best players of the ranking get prizes.
/// </summary>
public sealed class RadiviRozo : ZimoEventConfig
{
    private static readonly List<int> defaultPoints = [1, 2, 3, 4], defaultMultipliers = [1, 2, 3, 4, 5];

    /// <summary>The number of players in one ranking.</summary>
    public int MaxPlayers;
    /// <summary>Each prize is for exactly the rank that it names.</summary>
    public List<RankRewards>? PlacementRewards;
    /// <summary>The flowers for a won level of each kind: small, easy, hard, in layers.</summary>
    public List<int>? ScoringSystem;
    /// <summary>The multipliers for one, two and more levels won in a row.</summary>
    public List<int>? StreakMultipliers;
    /// <summary>The milestones, in the order in which they are reached.</summary>
    public List<RadiviRozoMilestone>? Milestones;

    internal override IEnumerable<IEnumerable<List<Reward>>> PrizeLists => [ToPrizeList(PlacementRewards)];

    /// <param name="category">The index of the kind of level in <see cref="ScoringSystem"/>.</param>
    public int GetPointsForCategory(int category)
    {
        var points = ScoringSystem?.Count > category ? ScoringSystem : defaultPoints;
        return points[category];
    }

    public List<int> GetStreakMultipliers => StreakMultipliers?.Count > 0 ? StreakMultipliers : defaultMultipliers;
    public int GetStreakMultiplier(int consecutiveWins) => GetStreakMultipliers[TierOf(consecutiveWins)];
    /// <summary>
    /// Returns the index of the present multiplier. A row of wins that is longer than the list keeps the last one.
    /// </summary>
    public int TierOf(int consecutiveWins) => Math.Clamp(consecutiveWins - 1, 0, GetStreakMultipliers.Count - 1);
}

public sealed class RadiviRozoMilestone
{
    /// <summary>The number of flowers since the fest began, not since the last milestone.</summary>
    public int ScoreRequired;
    public List<Reward> Rewards = [];
}

/// <summary>Tells analytics that a won level has brought flowers.</summary>
public sealed class RadiviRozoLiveOpsAnalytics(RadiviRozoPlayerData run, LevelStats level, int multiplier)
    : BaseAnalitycsEvent(RadiviRozoEventController.AnalyticsEventName, "1-0-1", 0,
    ("leaderboard_id", run.leaderboardId),
    ("level", level.levelNumber), ("event_db_version", run.version), ("multiplier", multiplier),
    ("level_id", EloAnalyticsFields.LevelIdOrNull), ("player_elo", EloAnalyticsFields.PlayerEloOrNull),
    ("flowers_earned", run.LastLevelBankedPoints), ("flowers_cumulative", run.Score),
    ("extra_life_used", level.extraLivesAd + level.extraLivesPaid + level.extraLivesFree),
    ("gold_spend", level.goldSpent));
