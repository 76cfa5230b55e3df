namespace Zimoweave;

/// <summary>A board that was left in the middle of its level.</summary>
public abstract class BaseSnapshot
{
    public int livesCount;
    public LevelStats levelStats = new();
}

public sealed class NonStopSnapshot : BaseSnapshot;
public sealed class ZimodokuSnapshot : BaseSnapshot;

/// <summary>
/// The level being played as it stood after the last move. Board positions count rows from the bottom; matrix positions
/// are rows and columns of the level file.
/// </summary>
public sealed partial class RegularSnapshot : BaseSnapshot
{
    public record struct SlimePosition(Vector2Int slimePosition, int slimePart);
    public record struct FrostPosition(Vector2Int frostPosition, int frostLayer);

    // ---- on the board
    public List<Vector2Int> completedTiles = [], incorrectTiles = [];
    public List<Vector2Int> bubblePositions = [], beePositions = [], failedShellTiles = [];

    /// <summary>Cells that a burst bubble was about to solve.</summary>
    public List<Vector2Int> jellyTargets = [];

    // ---- in the grids of the level file
    public List<SlimePosition> slimePositions = [];
    public List<Vector2Int> newHedgePositions = [];
    public List<FrostPosition> newFrostPositions = [];
    public List<Vector2Int> soapTiles = [];

    public int currentLevelTries, bonusLevelElements, currentSnapshotLevel, snapshotContentLevel, levelsPassedCount;
    public bool adFreeLifeWatched;
    /// <summary>The player chose to go on with it; the board has yet to take it over.</summary>
    public bool snapshotUsed;
    /// <summary>It may be offered at the next start.</summary>
    public bool canBeShown;

    // ---- bosses
    public bool isBossDead, iceBossInitialThrowDone, bossAttackPending;
    public int bossesKilled, webMoves, cobwebs, hedgeBossLives, iceBossLives;
    /// <summary>Moves, or solved cells, since its last attack, and how many bring the next one.</summary>
    public int bossAmountOfMoves, bossAttackThreshold, bossAmountOfTiles, bossTileThreshold;

    // ---- layers and live events
    public int layersCompleted, ftlScore, jarScore, iceCreamsCollectedInLevel;
    public bool allMllLayersLoaded;
    /// <summary>A level of several boards was then played as a single one, which is another puzzle.</summary>
    public bool isWithoutLayers;

    /// <summary>The next boss begins afresh.</summary>
    public void ForgetBoss()
    {
        (bossAttackPending, iceBossInitialThrowDone) = (false, false);
        bossAmountOfMoves = 0;
        bossAttackThreshold = 0;
        bossAmountOfTiles = 0;
        bossTileThreshold = 0;
        webMoves = 0;
        cobwebs = 0;
        hedgeBossLives = 0;
        iceBossLives = 0;
    }

    /// <summary>Takes over what no cell knows.</summary>
    public void HandleNonTileSave(RegularSnapshot stored)
    {
        failedShellTiles = stored.failedShellTiles;
        (layersCompleted, allMllLayersLoaded) = (stored.layersCompleted, stored.allMllLayersLoaded);
        (hedgeBossLives, iceBossLives) = (stored.hedgeBossLives, stored.iceBossLives);
        (webMoves, cobwebs) = (stored.webMoves, stored.cobwebs);
        (bossAmountOfMoves, bossAttackThreshold) = (stored.bossAmountOfMoves, stored.bossAttackThreshold);
        (bossAmountOfTiles, bossTileThreshold) = (stored.bossAmountOfTiles, stored.bossTileThreshold);
        (iceBossInitialThrowDone, bossAttackPending) = (stored.iceBossInitialThrowDone, stored.bossAttackPending);
        slimePositions = stored.slimePositions;
        adFreeLifeWatched |= stored.adFreeLifeWatched;
    }
}
