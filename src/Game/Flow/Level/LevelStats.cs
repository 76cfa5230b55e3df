using System.Globalization;
using Newtonsoft.Json;

namespace Zimoweave;

/// <summary>
/// What happened in one attempt at a level. It is stored with a board that is to be resumed and sent with the
/// attempt's analytics, by the names of its fields.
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
    /// <summary>A part of what was spent: those boosters stay, whatever becomes of the level.</summary>
    public int goldSpentOnBoosters;

    /// <summary>What is known of the next level before it is played.</summary>
    public static LevelStats Ahead(LevelModel level) => new()
    {
        gridSize = level.levelPattern.GetLength(0), difficulty = level.difficulty,
        layerAmount = level.levelType == LevelType.Multilayered
            ? MultilayerComponent.LoadLayers(Game.CurrentContentLevel).Count : 0,
    };

    /// <summary>UTC. Where nobody has noted it, the level begins now.</summary>
    [JsonIgnore]
    public DateTime Begun => long.TryParse(timeStarted, CultureInfo.InvariantCulture, out long ticks)
        ? new DateTime(ticks, DateTimeKind.Local).ToUniversalTime() : Util.DateUtcNow;

    [JsonIgnore] public LevelMode Mode => LevelMode.Of(gameMode);
    public bool IsMode(GameMode mode) => gameMode == mode;
    public bool IsMode(List<GameMode> modes) => modes.Contains(gameMode);
    public bool IsType(LevelType type) => levelType == type;

    [JsonIgnore] public bool IsHardLevel => difficulty is "hard" or "very hard" or "super hard";

    [JsonIgnore]
    public bool IsAnyIngredientInLevel => hedgesInLevel > 0 || bubblesInLevel > 0 || shellsSolved > 0
        || frostTilesInLevel > 0 || slimeTilesInLevel > 0 || beesInLevel > 0 || spiderBoss > 0 || hedgeBoss > 0
            || iceBoss > 0;

    public string ToPrettyJson() => JsonConvert.SerializeObject(this, Formatting.Indented);
    public void LogSelf() => Log.Warn(JsonConvert.SerializeObject(this));
}
