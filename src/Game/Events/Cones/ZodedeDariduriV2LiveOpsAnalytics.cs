namespace Zimoweave;

/// <summary>
/// Tells analytics what the melting cones of a won level were worth, and how the player has taken them.
/// </summary>
public sealed class ZodedeDariduriV2LiveOpsAnalytics(ZodedeDariduriReworkPlayerData data,
    ZodedeDariduriReworkLiveOpsData level, int points, int multiplier, int cones)
    : BaseAnalitycsEvent("zodede_dariduri_v2",
    ("leaderboard_id", data.leaderboardId), ("level", Player.GetCurrentLevel()),
    ("event_db_version", data.version), ("cones_collected_state1", level.pointsState1),
    ("cones_collected_state2", level.pointsState2), ("cones_collected_state3", level.pointsState3),
    ("cones_collected", level.conesCollected), ("cones_appeared", cones), ("total_cones_collected", points),
    ("cones_collected_timed_boosters", level.collectedTimed),
    ("cones_collected_regular_moves", level.collectedRegular), ("cones_collected_boosters", level.collectedBoosters),
    ("cone_wrong_guess", level.coneWrongGuess), ("player_elo", EloAnalyticsFields.PlayerEloOrNull),
    ("level_id", EloAnalyticsFields.LevelIdOrNull), ("streak_multiplier", multiplier));
