/*
 * Holds running totals that only grow. AddLevelStats adds one attempt, with AddWin for the part
 * that needs a win, while StatsSave and TotalTimeInGameTracker raise some other fields directly.
 * Nothing here saves; the callers do that afterwards.
 */
namespace Zimoweave;

/// <summary>Counts everything that the player has ever done.</summary>
public sealed class PlayerStats
{
    /// <summary>
    /// StatsSave sends these fields to the server as JSON, so a renamed field no longer finds its
    /// old value there.
    /// </summary>
    public int levelsPassed, levelsFailed, energySpent;
    /// <summary>Seconds in levels.</summary>
    public int timePlayed;
    /// <summary>Seconds in the game while its window was in front and no advert covered it.</summary>
    public int totalTimeInGame;
    /// <summary>
    /// Once this is set, TotalTimeInGameTracker stops watching without reporting again.
    /// </summary>
    public bool day0EngagementLogged;
    public int movesFillMade, movesCrossMade, regularTilesSolved, hedgeTilesSolved, frostTilesSolved, bubblesSolved,
        shellsCollected, slimesSolved, wormsSolved, mistakesMade, extraLivesAd, extraLivesPaid, extraLivesFree,
        shovelBoostersUsed, rocketBoostersUsed, paintBoostersUsed, goldSpent, goldEarnedInLevel, levelsWonOnFirstTry,
        levelsWonWithoutMistake, chargerFilled, daysEnteredOnStreak, claimedLeaderboardReward, rankOneLeaderboard,
        beeSaved, soapTilesSolved;

    /// <summary>Adds a finished attempt. Most solved cells and obstacles count only if the level was won.</summary>
    public void AddLevelStats(LevelStats level)
    {
        if (level.passed) AddWin(level);
        else
        {
            levelsFailed++;
            level.levelTries++;
        }
        // From here on, failed attempts count as much as won ones, soap tiles included.
        timePlayed += level.timePlayed;
        mistakesMade += level.mistakesMade;
        extraLivesAd += level.extraLivesAd;
        extraLivesPaid += level.extraLivesPaid;
        extraLivesFree += level.extraLivesFree;
        shovelBoostersUsed += level.shovelBoostersUsed;
        rocketBoostersUsed += level.rocketBoostersUsed;
        paintBoostersUsed += level.paintBoosterUsed;
        goldSpent += level.goldSpent;
        soapTilesSolved += level.soapTilesSolved;
    }

    private void AddWin(LevelStats level)
    {
        levelsPassed++;
        movesFillMade += level.movesFillMade;
        movesCrossMade += level.movesCrossMade;
        // Tiles that were filled at the start aren't the player's work: 100 solved with 20
        // prefilled add 80.
        regularTilesSolved += level.totalTilesSolved - level.tilesFilledOnStart;
        hedgeTilesSolved += level.hedgesInLevel;
        frostTilesSolved += level.frostLayersSolved;
        bubblesSolved += level.bubblesDestroyed;
        shellsCollected += level.shellsSolved;
        wormsSolved += level.wormsInLevel;
        goldEarnedInLevel += level.goldEarnedInLevel;
        beeSaved += level.beeSavedInLevel;
        // Counts won levels with slime, not slime tiles: 7 tiles add 1.
        if (level.slimeTilesInLevel >= 1) slimesSolved++;
        // The cast drops the fraction, so 0.99 doesn't count as full.
        if ((int)level.chargerFillAmount == 1) chargerFilled++;
        // This comes from the player's current state, not from the attempt, so it must still
        // belong to this level when the win is added.
        if (Player.CurrentLevelTries == 1) levelsWonOnFirstTry++;
        if (level.mistakesMade == 0) levelsWonWithoutMistake++;
    }
}
