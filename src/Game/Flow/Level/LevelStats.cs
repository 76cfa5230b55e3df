using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// The record of one attempt at a level. It is saved with a board that can be continued, and sent to analytics. The
/// save file uses the names of the fields.
/// <para>
/// Times are in seconds of play, but <see cref="timeStarted"/> is in ticks of the local clock. Both scores for lights
/// belong to the honey harvest, and are -1 if it isn't running. <c>limitedTime…Used</c> counts the free uses of a
/// booster; -1: it wasn't free in this level.
/// </para>
/// <para>
/// <see cref="dragsMade"/> counts moves, and <see cref="movesMade"/> the cells that were pressed in them. <see
/// cref="hotStreakAmount"/> is the coins that the hot streak adds. Nothing sets the values of the charger.
/// </para>
/// </summary>
public partial class LevelStats
{
    public int levelNumber;
    public bool replay;
    public string? levelVersion;
    public LevelType levelType;
    public GameMode gameMode;
    public int gridSize;
    public string? settingsID, timeStarted;
    public int timePlayed;
    public bool passed;
    public int dragsMade, movesMade, tilesFilledOnStart, totalTilesSolved, movesFillMade, movesCrossMade,
        mistakesMade, extraLivesAd, extraLivesPaid, extraLivesFree, boostersUsed, shovelBoostersUsed,
        rocketBoostersUsed, paintBoosterUsed, jarsCollectedInLevel, hedgesInLevel, hedgesSolved, goldSpent,
        goldEarnedInLevel, wormsInLevel, wormsSolvedSnapshot;
    public float chargerFillAmount;
    public int chargerCoins, chargerTimeFirst, chargerTimeSecond, timeFirstMove, bubblesInLevel, bubblesDestroyed,
        bubblesMistakes, bubblesClicked, shellsSolved, rewardedShellSolved, shellsFailed, shellTilesSolved,
        frostTilesInLevel, frostLayersInLevel, frostTilesSolved, frostLayersSolved, slimeTilesInLevel, slimeTime,
        slimesSolvedInLevel, beeSavedInLevel, beesInLevel, extraBeesFree, extraBeesPaid, movesCaptureBee,
        soapTilesInLevel, soapTilesSolved;
    public string? failReason, difficulty;
    public int helperShown;
    public bool helperActivated;
    public string? bossName;
    public int bossHealthRemaining, bossAbilitiesUsed;
    public bool noMistakeLevel;
    public int numberOfLives, score, hotStreakAmount, columnLightsScore = -1, tileLightsScore = -1, layerAmount,
        spiderBoss, hedgeBoss, spiderBossHealthRemaining, spiderBossAbilitiesUsed, hedgeBossHealthRemaining,
        hedgeBossAbilitiesUsed, iceBoss, iceBossHealthRemaining, iceBossAbilitiesUsed, continueLevelTries,
        hotStreakMultiplier, levelTries, iceCreamsCollectedInLevel, limitedTimeShovelUsed, limitedTimeRocketUsed,
        limitedTimePaintUsed, levelId, levelElo, playerEloBefore, playerEloAfter, eloMultiplier;
    public string? eloGameMode;
    public bool isSpikeTest, isSpike;
    public string? spikeType;
    public int spikeOffset;
    public List<LevelFeatures> levelFeatures = [];
    /// <summary>
    /// The part of goldSpent that paid for boosters. It isn't given back with the attempt, because the player keeps
    /// those boosters.
    /// </summary>
    public int goldSpentOnBoosters;

    /// <summary>Creates a record with what is known of the next level before it is played.</summary>
    public static LevelStats CreatePreview(LevelModel level) => new()
    {
        gridSize = level.levelPattern.GetLength(0), difficulty = level.difficulty,
        layerAmount = level.levelType == LevelType.Multilayered
            ? MultilayerComponent.LoadLayers(Game.CurrentContentLevel).Count : 0,
    };

    /// <summary>When the attempt began, in UTC. If that wasn't recorded, it is the current time.</summary>
    [JsonIgnore]
    public DateTime StartTime
    {
        get
        {
            var now = Util.DateUtcNow;
            if (!long.TryParse(timeStarted, CultureInfo.InvariantCulture, out long ticks)) return now;
            var start = new DateTime(ticks, DateTimeKind.Local).ToUniversalTime();
            // When summer time ends, an hour comes twice. The attempt began in the first one if the second is to come.
            return start > now ? start.AddHours(-1) : start;
        }
    }

    [JsonIgnore] public LevelMode Mode => LevelMode.Of(gameMode);
    public bool IsMode(GameMode mode) => gameMode == mode;
    public bool IsMode(List<GameMode> modes) => modes.Contains(gameMode);
    public bool IsType(LevelType type) => levelType == type;

    [JsonIgnore] public bool IsHardLevel => LevelModel.IsHard(difficulty);

    [JsonIgnore]
    public bool IsAnyIngredientInLevel =>
        hedgesInLevel > 0 || bubblesInLevel > 0 || shellsSolved > 0
        || frostTilesInLevel > 0 || slimeTilesInLevel > 0 || beesInLevel > 0
        || spiderBoss > 0 || hedgeBoss > 0 || iceBoss > 0;

    public string ToPrettyJson() => JsonConvert.SerializeObject(this, Formatting.Indented);
    public void LogSelf() => Log.Warn(JsonConvert.SerializeObject(this));
}
