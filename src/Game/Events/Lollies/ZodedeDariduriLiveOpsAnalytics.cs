namespace Zimoweave;

/// <summary>
/// Tells analytics at the end of a level how many ice creams were taken, with what, and how far the player has come.
/// </summary>
public sealed class ZodedeDariduriLiveOpsAnalytics(ZodedeDariduriPlayerData data, ZodedeDariduri config,
    LevelStats stats, (int Milestone, int Score) progress) : BaseAnalitycsEvent("zodede_dariduri_lo",
    ("level", stats.levelNumber), ("event_db_version", data.version),
    ("tokens_on_start", config.GetNumberOfMovesPerGame(stats.gridSize)),
    ("tokens_collected_boosters", data.tokens_collected_boosters),
    ("tokens_collected_timed_boosters", data.tokens_collected_timed_boosters),
    ("tokens_collected_regular_moves", data.tokens_collected_regular_moves),
    ("tokens_collected_total", data.tokens_collected_total), ("current_milestone_score", progress.Score),
    ("cumulative_score", data.iceCreamsCollected), ("current_milestone", progress.Milestone),
    ("tokens_collected", stats.passed), ("leaderboard_id", data.leaderboardId),
    ("dynamic_moves", config.DynamicMoves), ("boosters_interaction", config.BoosterInteraction));
