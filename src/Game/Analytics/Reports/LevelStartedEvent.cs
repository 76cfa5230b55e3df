namespace Zimoweave;

/// <summary>The base of the two events about an attempt at a level, with the values that they share.</summary>
public abstract class LevelEvent(string name, string schemaVersion, NamedValues parameters)
    : BaseAnalitycsEvent(name, schemaVersion, 100, parameters)
{
    protected static string ToLowerText(Enum value) => $"{value}".ToLowerInvariant();

    /// <summary>Returns the version of the live event to which the level belongs, or 0 for all other levels.</summary>
    protected static int EventVersion(LevelStats level) => level.gameMode switch
    {
        GameMode.NonStopZimo => VersionOf(EventName.NonStop),
        GameMode.Zimodoku => VersionOf(EventName.Zimodoku),
        _ => 0,
    };

    protected static int VersionOf(EventName name) => EventsManager.Instance.Find(name)?.ConfigVersion ?? 0;

    /// <summary>
    /// Returns the parameters of the spike test, in which some players get a harder or easier level now and then.
    /// </summary>
    protected static NamedValues SpikeValues(LevelStats level) =>
    [
        ValueIf(level.isSpikeTest, "is_spike", level.isSpike),
        ValueIf(level.isSpikeTest, "spike_type", level.spikeType ?? ""),
        ValueIf(level.isSpikeTest, "spike_offset", level.spikeOffset),
    ];
}

/// <summary>An attempt at a level begins.</summary>
public sealed class LevelStartedEvent(LevelStats level) : LevelEvent("level_started", "1-0-13",
[
    ("level", level.levelNumber), ("replay", level.replay), ("level_version", level.levelVersion),
    ("level_type", ToLowerText(level.levelType)), ("game_mode", ToLowerText(level.gameMode)),
    ("hedge", level.hedgesInLevel),
    ("frost_tiles", level.frostTilesInLevel), ("frost_layers", level.frostLayersInLevel),
    ("slime", level.slimeTilesInLevel), ("bubble", level.bubblesInLevel),
    ("charger", level.levelNumber >= ConfigVariables.ChargerBarUnlockLevel), ("boss_name", level.bossName),
    ("difficulty", level.difficulty), ("grid_size", level.gridSize), ("bee", level.beesInLevel), ("settings_id", null),
    ("bomb_level", level.noMistakeLevel), ("number_of_lives", level.numberOfLives), ("hedge_boss", level.hedgeBoss),
    ("spider_boss", level.spiderBoss), ("ice_boss", level.iceBoss), ("lo_event_version", EventVersion(level)),
    ("soap_tiles", level.soapTilesInLevel), ValueIf(level.levelId > 0, "level_id", level.levelId),
    ValueIf(level.levelId > 0, "level_elo", level.levelElo),
    ValueIf(level.levelId > 0, "player_elo_before", level.playerEloBefore),
    .. SpikeValues(level),
])
{
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.UseCurrentGroup;
}
