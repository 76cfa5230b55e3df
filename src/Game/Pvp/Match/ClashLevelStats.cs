namespace Zimoweave;

/// <summary>
/// The figures of a match for analytics. They are saved until the match has ended, even if that is on another day.
/// </summary>
public sealed class ClashLevelStats : SaveData<ClashLevelStats>
{
    public int event_db_version;
    /// <summary>Null for the tutorial.</summary>
    public string? match_id;
    /// <summary>In the player's local time. The default value means that there is no match to report.</summary>
    public DateTime match_start_time;
    /// <summary>True if the player had the first turn.</summary>
    public bool first_move;
    public string? result;
    /// <summary>The length of all turns of the player, in seconds.</summary>
    public float time_played;
    public int score;
    /// <summary>The moves that the player had in all their turns, used or not.</summary>
    public int moves;
    /// <summary>
    /// The cells solved in the player's turns, with those that were crossed out automatically, and the mistakes.
    /// </summary>
    public int tiles_user_solved, mistakes_made;
    /// <summary>How often the player used the shovel, the rocket and the paint roller.</summary>
    public int booster_1_used, booster_2_used, booster_3_used;
    public int gold_spend;
    /// <summary>True if the player has left the match.</summary>
    public bool quit;
    /// <summary>The player's next step in the climb, counted from 1. After a tie, the tower they stand on.</summary>
    public int step_reached;
    /// <summary>The number of the board.</summary>
    public int level;
    /// <summary>The number of turns whose time ran out.</summary>
    public int time_ran_out;
    public int moves_made;

    public void Count(Consumable booster)
    {
        if (booster == Consumable.BoosterShovel) booster_1_used++;
        else if (booster == Consumable.BoosterRocket) booster_2_used++;
        else booster_3_used++;
    }
}

public sealed class ClashLevelPlayed(ClashLevelStats match) : BaseAnalitycsEvent("clash_level_played",
    "1-0-1", 100,
    ("event_db_version", match.event_db_version), ("match_id", match.match_id),
    ("match_duration", (Util.DateNow - match.match_start_time).TotalSeconds), ("first_move", match.first_move),
    ("time_played", match.time_played), ("score", match.score), ("moves", match.moves),
    ("tiles_user_solved", match.tiles_user_solved), ("mistakes_made", match.mistakes_made),
    ("booster_1_used", match.booster_1_used), ("booster_2_used", match.booster_2_used),
    ("booster_3_used", match.booster_3_used), ("gold_spend", match.gold_spend), ("quit", match.quit),
    ("step_reached", match.step_reached), ("level", match.level), ("time_ran_out", match.time_ran_out),
    ("moves_made", match.moves_made), ("result", match.result));

/// <summary>Reports the end of a search, with or without a match.</summary>
public sealed class ClashLevelStarted(int version, string? matchId, int queueTime, int step)
    : BaseAnalitycsEvent("clash_level_started", "1-0-0", 100,
    ("event_db_version", version), ("match_id", matchId), ("queue_time", queueTime), ("step", step),
    ("matched", matchId != null));
