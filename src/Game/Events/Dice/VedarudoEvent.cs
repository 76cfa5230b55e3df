namespace Zimoweave;

/// <summary>Tells analytics that the player's token has landed on a tile.</summary>
public sealed class VedarudoEvent(VedarudoPlayerData run, int points, int multiplier, bool gift)
    : BaseAnalitycsEvent("jewel_rush_lo_event", "1-0-2", 0,
    ("points", points), ("multiplier", multiplier), ("lap_number", run.LapCount), ("current_score", run.CurrentScore),
    ("dice_stash", run.DiceRolls), ("last_submited_score", run.SubmittedScore),
    ("last_level_passed", Game.LastLevelCompleted), ("leaderboard_id", run.leaderboardId),
    ("event_db_version", run.version), ("reward_claimed", gift), PlayerElo);
