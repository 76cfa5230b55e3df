namespace Zimoweave;

/// <summary>Tells analytics that the player got a piece.</summary>
/// <param name="milestone">The segment of the picture to which it belongs.</param>
public sealed class JigsawCollectedEvent(int piece, string source, int milestone, bool isGolden, bool isDuplicate,
    bool isActive, int version) : BaseAnalitycsEvent("jigsaw_collected", "1-0-2", 0,
    ("jigsaw_id", piece), ("source", source), ("milestone_number", milestone), ("is_gold", isGolden),
    ("is_duplicate", isDuplicate), ("active_bucket", isActive), ("event_db_version", version), PlayerElo);

/// <summary>Tells analytics that the player leaves the board after placing pieces.</summary>
public sealed class JigsawStateEvent(int placed, int added, JigsawPlayerData run) : BaseAnalitycsEvent("jigsaw_state",
    "1-0-2", 0,
    ("current_state", placed), ("jigsaws_added", added), ("duplicates_states", run.duplicates),
    ("event_db_version", run.version), PlayerElo);
