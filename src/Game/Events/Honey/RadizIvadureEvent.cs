namespace Zimoweave;

/// <summary>Tells analytics what a won level has brought for one task of the honey harvest.</summary>
public sealed class RadizIvadureEvent(int collected, string task, int multiplier, int version, LevelStats stats)
    : BaseAnalitycsEvent("radiz_ivadure", "1-0-4", 0,
    ("collected_items", collected), ("task", task), ("multiplier", multiplier), ("level", stats.levelNumber),
    ("event_db_version", version), PlayerElo, ValueIf(stats.levelId > 0, "level_id", stats.levelId));
