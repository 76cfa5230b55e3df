/*
 * Builds the report of an ended attempt from its LevelStats, with helpers for the values that need
 * a decision. The chapter, the streak and the rush hour come from global state at construction, so
 * the event describes the moment when it is created and has to be created before that state moves
 * on. A quit counts as manual if either the caller says so or the fail reason is "quit". Lists for
 * skill and spike values are spread in at the end.
 */
namespace Zimoweave;

/// <summary>An attempt at a level has ended, or was given up.</summary>
public sealed class LevelPlayedEvent(LevelStats level, bool manualQuit = false, bool tutorialSkipped = false)
    : LevelEvent("level_played", "1-0-22",
[
    ("level", level.levelNumber), ("replay", level.replay), ("level_version", level.levelVersion), ("settings_id", ""),
    ("time_started", level.timeStarted), ("time_played", level.timePlayed), ("passed", level.passed),
    ("score", level.score), ("mistakes_made", level.mistakesMade), ("extra_lives_ad", level.extraLivesAd),
    ("extra_lives_free", level.extraLivesFree), ("extra_lives_paid", level.extraLivesPaid),
    ("boosters_used", level.boostersUsed), ("hedge", level.hedgesSolved), ("frost_tiles", level.frostTilesSolved),
    ("frost_layers", level.frostLayersSolved), ("slime_time", level.slimeTime),
    ("bubble_mistakes", level.bubblesMistakes), ("bubble_autofill", level.bubblesInLevel - level.bubblesClicked),
    ("charger_filled", null), ("charger_coins", null), ("time_firstmove", level.timeFirstMove),
    ("shells_completed", level.shellsSolved), ("shells_tiles", level.shellTilesSolved),
    ("level_type", ToLowerText(level.levelType)), ("game_mode", ToLowerText(level.gameMode)),
    ("gold_spent", level.goldSpent),
    ("manual_quit", manualQuit || level.failReason == "quit"), ("grid_size", level.gridSize),
    ("difficulty", level.difficulty), ("activated_helpers_slider", level.helperShown), ("boss_name", level.bossName),
    ("boss_health", level.bossHealthRemaining), ("boss_abilities", level.bossAbilitiesUsed),
    ("fail_reason", level.failReason), ("moves_capture_bee", level.movesCaptureBee), ("moves", level.dragsMade),
    ("extra_bees_free", level.extraBeesFree), ("extra_bees_paid", level.extraBeesPaid),
    ("column_lights_score", level.columnLightsScore), ("tile_lights_score", level.tileLightsScore),
    ("hotstreak_score", IsHotStreakActive(level) ? StreakController.Instance.LevelsPassedCount : null),
    ("hotstreak_coins", IsHotStreakActive(level) ? level.hotStreakAmount : null),
    ("hedge_boss", level.hedgeBoss), ("spider_boss", level.spiderBoss),
    ("hedge_boss_abilities", level.hedgeBossAbilitiesUsed), ("hedge_boss_health", level.hedgeBossHealthRemaining),
    ("spider_boss_abilities", level.spiderBossAbilitiesUsed), ("spider_boss_health", level.spiderBossHealthRemaining),
    ("ice_boss", level.iceBoss), ("ice_boss_abilities", level.iceBossAbilitiesUsed),
    ("ice_boss_health", level.iceBossHealthRemaining), ("continue_level_tries", level.continueLevelTries),
    ("lo_event_version", LiveEventVersion(level)),
    ("tiles_filled", level.movesFillMade), ("soap_tiles", level.soapTilesSolved),
    ("timed_shovel_used", level.limitedTimeShovelUsed), ("timed_paint_used", level.limitedTimePaintUsed),
    ("timed_rocket_used", level.limitedTimeRocketUsed), ("tiles_filled_with_x", level.movesCrossMade),
    ("chapter", Game.chapter), ("tutorial_skipped", tutorialSkipped), ("rush_hour_active", IsInRushHour),
    .. SkillValues(level), .. SpikeValues(level),
])
{
    // LevelStartedEvent uses the current group, while this event closes it, so anything that
    // should share the attempt's group has to be sent earlier.
    public override AnalyticGroupUsageType GroupUsage => AnalyticGroupUsageType.CloseGroupAfterEvent;

    // Decides over both hotstreak values. Where it is false they are null instead of 0, which
    // keeps "no streak running" apart from a streak of 0.
    private static bool IsHotStreakActive(LevelStats level) => HotStreakController.Instance.IsActiveOnGameMode(level);
    // The pattern also fails on null, so a missing controller counts as no rush hour. The event
    // must be in progress and the player must have started it.
    private static bool IsInRushHour =>
        EventsManager.Get<RushHourController>() is { IsInProgress: true, PlayerData.IsStarted: true };

    // The event of the game mode goes first, and the rush hour only fills the gap. With Zimodoku
    // at version 7 and a rush hour at version 3, a Zimodoku level gives 7 and an ordinary level
    // gives 3, or 0 once the rush hour is over. LevelStartedEvent reports EventVersion alone, so
    // an ordinary level can start with 0 and end with 3.
    private static int LiveEventVersion(LevelStats level)
    {
        int version = EventVersion(level);
        // EventVersion is also 0 when the mode's event can't be found, so such a level falls
        // through to the rush hour too.
        if (version > 0) return version;
        return IsInRushHour ? VersionOf(EventName.RushHour) : 0;
    }

    private static NamedValues SkillValues(LevelStats level)
    {
        // Both numbers must be set before the skill values mean anything. With a rating of 1200
        // before and an unset 0 after, elo_gained would come out as -1200.
        bool isKnown = level is { levelId: > 0, playerEloAfter: > 0 };
        return
        [
            ValueIf(isKnown, "level_id", level.levelId), ValueIf(isKnown, "player_elo_after", level.playerEloAfter),
            ValueIf(isKnown, "elo_gained", level.playerEloAfter - level.playerEloBefore),
            ValueIf(isKnown, "elo_multiplier", level.eloMultiplier),
            ValueIf(isKnown, "elo_game_mode", level.eloGameMode),
        ];
    }
}
