namespace Zimoweave;

/// <summary>
/// Tells analytics what the melting cones of a won level were worth, and how the player has taken them.
/// </summary>
public sealed class ZodedeDariduriV2LiveOpsAnalytics(ZodedeDariduriReworkPlayerData data,
    ZodedeDariduriReworkLiveOpsData statistics, int points, int multiplier, int coneCount)
    : BaseAnalitycsEvent("zodede_dariduri_v2",
    ("leaderboard_id", data.leaderboardId), ("level", Player.GetCurrentLevel()),
    ("event_db_version", data.version), ("cones_collected_state1", statistics.pointsState1),
    ("cones_collected_state2", statistics.pointsState2), ("cones_collected_state3", statistics.pointsState3),
    ("cones_collected", statistics.conesCollected), ("cones_appeared", coneCount), ("total_cones_collected", points),
    ("cones_collected_timed_boosters", statistics.collectedTimed),
    ("cones_collected_regular_moves", statistics.collectedRegular),
    ("cones_collected_boosters", statistics.collectedBoosters),
    ("cone_wrong_guess", statistics.coneWrongGuess), ("player_elo", EloAnalyticsFields.PlayerEloOrNull),
    ("level_id", EloAnalyticsFields.LevelIdOrNull), ("streak_multiplier", multiplier));
