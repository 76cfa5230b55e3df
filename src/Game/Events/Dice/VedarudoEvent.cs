namespace Zimoweave;

/// <summary>Tells analytics that the player's token has landed on a tile.</summary>
public sealed class VedarudoEvent(VedarudoPlayerData data, int points, int multiplier, bool hasGift)
    : BaseAnalitycsEvent("jewel_rush_lo_event", "1-0-2", 0,
    ("points", points), ("multiplier", multiplier), ("lap_number", data.LapCount), ("current_score", data.CurrentScore),
    ("dice_stash", data.DiceRolls), ("last_submited_score", data.SubmittedScore),
    ("last_level_passed", Game.LastLevelCompleted), ("leaderboard_id", data.leaderboardId),
    ("event_db_version", data.version), ("reward_claimed", hasGift), PlayerElo);
